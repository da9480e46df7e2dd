/*
 * Plays seeded brawls in the chosen open venues and adds up how long patrons have a limb in
 * another object. Run keeps one Stuck for each venue, so its sums cover all the seeds there. Watch
 * passes Look to WatchedBrawl as a callback; Look adds to the totals and keeps one open entry for
 * each patron in now, which End turns into a finished time. Tell prints the sums once the last
 * seed is through.
 */
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>Brawls in which nobody is thrown on purpose: who has a limb in furniture or a wall, for how long, and what he does meanwhile.</summary>
internal sealed class Stuck
{
    private const float Longest = 100, Told = 0.6f, Gap = 0.15f; // seconds of a night, of one time that is told, and that it may be interrupted

    private readonly Dictionary<string, float> states = [], woods = [];
    private readonly Dictionary<EnemyBip, (float Began, float Last, string What)> now = [];
    private readonly List<(float Seconds, string What)> times = [];
    private float watched, inside;

    public static void Run(string venue, int nights, int first, string manner)
    {
        foreach (var place in Venues.All.Where(v => !v.IsClosed && v.Scene is not (GameScene.MainMenu or GameScene.DebugItems)
            && (venue == "all" || venue.Split(',').Contains($"{v.Scene}"))))
        {
            var stuck = new Stuck();
            for (int seed = first; seed < first + nights; seed++) stuck.Watch(place.Scene, seed, manner);
            stuck.Tell($"{place.Scene}, {nights} nights, {manner}");
        }
    }

    private void Watch(GameScene scene, int seed, string manner)
    {
        WatchedBrawl.Watch(scene, seed, manner, Longest, frames: 2, Look);
        // Times still open when a brawl ends are closed here, or they would run on into the next
        // seed. The keys are copied because End removes from the dictionary.
        foreach (var patron in now.Keys.ToArray()) End(patron);
    }

    private void Look(EnemyBip patron, string when)
    {
        // Each call stands for two frames, as asked for by frames: 2 in Watch; the factor here and
        // below must change with it.
        watched += Time.Delta * 2;
        if (InTheWood.Limb(patron.marionette!) is not var (limb, wood))
        {
            // A limb that is free for no more than 0.15 s doesn't end the time: seen again after
            // 0.1 s, it goes on under the same entry.
            if (now.TryGetValue(patron, out var past) && Time.Now > past.Last + Gap) End(patron);
            return;
        }
        inside += Time.Delta * 2;
        string how = $"{patron.animator!.State}{(patron.marionette!.SlipsThrough ? " (slips)" : "")}{(patron.actingThroughPhysics ? " (limp)" : "")}";
        string kind = limb.IsArm ? "arm" : limb.IsLeg ? "leg" : "trunk";
        states[$"{how}: {kind}"] = states.GetValueOrDefault($"{how}: {kind}") + Time.Delta * 2;
        woods[wood.Object.Name] = woods.GetValueOrDefault(wood.Object.Name) + Time.Delta * 2;
        string what = now.TryGetValue(patron, out var before) ? before.What
            : $"{when}: {patron.realName} {patron.State} {how}: {limb.Name} in {wood.Object.Name} at {limb.Bone.Position:0.0}";
        // Without an entry before is all default, so a null What marks a new time. Otherwise the
        // beginning and the first description stay, and only the last sighting moves on.
        now[patron] = (before.What is null ? Time.Now : before.Began, Time.Now, what);
    }

    private void End(EnemyBip patron)
    {
        now.Remove(patron, out var past);
        times.Add((past.Last - past.Began, past.What));
    }

    private void Tell(string title)
    {
        Console.WriteLine($"{title}: {inside * 100 / watched:0.00} % of {watched:0} patron-seconds with a limb in something; {times.Count} times, "
            + $"{times.Count(static t => t.Seconds > Told)} longer than {Told} s");
        Console.WriteLine($"  {string.Join("; ", states.OrderByDescending(static s => s.Value).Take(14).Select(static s => $"{s.Key} {s.Value:0.0} s"))}");
        Console.WriteLine($"  {string.Join("; ", woods.OrderByDescending(static s => s.Value).Take(10).Select(static s => $"{s.Key} {s.Value:0.0} s"))}");
        foreach (var (seconds, what) in times.OrderByDescending(static t => t.Seconds).Take(16)) Console.WriteLine($"    {seconds:0.0} s {what}");
    }
}
