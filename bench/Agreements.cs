using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>
/// Three fight over a bad line, and then it gets quiet: is everything torn, loose or fallen for all of them, and does the rest lie in the same place?
/// </summary>
internal static class Agreements
{
    private const int Calm = 8; // seconds
    private const double Most = 0.2, Still = 0.02; // units

    public static bool Run(int seconds, string only, int seed)
    {
        bool agree = true;
        foreach (var venue in Venues.All.Where(v => !v.IsClosed && v.Scene is not (GameScene.MainMenu or GameScene.DebugItems)
            && (only == "" || $"{v.Scene}" == only)))
        {
            using var table = Table.Of(3, Wire.Bad(), venue.Scene, seed);
            foreach (var seat in table.Seats) seat.Do(static () => Reveller.Enter(isInvincible: true));
            table.Run(seconds);
            foreach (var seat in table.Seats) seat.Do(static () => Scenes.Find("reveller")?.Destroy());
            table.Run(Calm);
            var before = Places(table[0].Ask(Lying));
            table.Run(1);
            string[][] scenery = [.. table.Seats.Select(static seat => seat.Ask(Scenery).Split('\n'))];
            var lying = table.Seats.Select(seat => Places(seat.Ask(seat == table[0] ? Lying : (Func<string>)All))).ToArray();
            foreach (string number in lying[0].Keys)
                // it only turns round, in the air or on water
                if (!before.TryGetValue(number, out string[]? was) || Apart(was, lying[0][number]) > Still) lying[0].Remove(number);
            List<string> complaints = [];
            for (int guest = 1; guest < 3; guest++)
            {
                complaints.AddRange(scenery[0].Except(scenery[guest]).Select(what => $"{guest}: not so: {what}"));
                foreach (var (number, his) in lying[0])
                {
                    if (!lying[guest].TryGetValue(number, out string[]? hers)) complaints.Add($"{guest}: {his[1]} isn't there");
                    else if (Apart(his, hers) is var far and > Most)
                        complaints.Add($"{guest}: {his[1]} lies {far:0.00} apart ({his[5]} for the host, {hers[5]} for him)");
                }
            }
            Console.WriteLine($"{venue.Scene}: {lying[0].Count} things lie still, {complaints.Count} "
                + $"complaints{string.Concat(complaints.Take(25).Select(static said => "\n  " + said))}");
            agree &= complaints.Count == 0;
        }
        return agree;
    }

    private static Dictionary<string, string[]> Places(string lines) =>
        lines.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(static line => line.Split(' '))
            .ToDictionary(static part => part[0], static part => part);

    private static double Apart(string[] one, string[] other) =>
        Math.Sqrt(Enumerable.Range(2, 3).Sum(i => Math.Pow(double.Parse(one[i]) - double.Parse(other[i]), 2)));

    private static string Scenery() => string.Join('\n', Scenes.FindAll<ConduitEntity>().Where(static one => one.Object.Get<ISetOff>() is not null)
        .Select(static one => $"{one.Object.Name}#{one.NetworkId} {one.Object.Get<ISetOff>()!.IsSetOff}").Order());

    private static string Lying() => Things(slowerThan: 0.05f);
    private static string All() => Things(slowerThan: 1000);

    private static string Things(float slowerThan) =>
        string.Join('\n', Scenes.FindAll<ObjectNetwork>(inactive: slowerThan > 1)
            .Where(thing => slowerThan > 1 || thing is { isPart: false, rb: { } body } && body.Velocity.Length() < slowerThan
        && thing.Get<GrabbableEntity>() is { IsGrabbed: false, GrabType: GrabbableEntity.GrabbableType.Object }).Where(static thing => thing.entity is not null)
        .Select(static thing =>
        string.Create(System.Globalization.CultureInfo.InvariantCulture,
            $"{thing.entity!.NetworkId} {thing.Object.Name.Replace(' ', '_')} {thing.Object.Position.X} {thing.Object.Position.Y} "
            + $"{thing.Object.Position.Z} {How(thing)}")));

    private static string How(ObjectNetwork thing)
    {
        string[] ways =
        [
            thing.Get<Clinging>()?.Ground.OrNull() is { } ground ? $"in_{ground.Name}" : "", thing.Object.Parent is { } above ? $"on_{above.Name}" : "",
            thing.Object.IsActive ? "" : "hidden", thing.Get<GrabbableEntity>() is { IsGrabbed: true } ? "in_a_hand" : "",
            thing.rb is null ? "stiff" : thing.rb.IsKinematic ? "held" : thing.rb.IsSleeping ? "asleep" : "loose", thing.Object.Has<Joint>() ? "joined" : "",
            $"y{thing.Object.Position.Y:0.0}",
        ];
        return string.Join(',', ways.Where(static way => way != "")).Replace(' ', '_');
    }
}
