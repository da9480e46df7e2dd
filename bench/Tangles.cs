/*
 * Finds places beside furniture and, for each place and fitting manner, starts a fresh night,
 * leaves one patron alive and lets him fall there. Try picks the pairs, Places finds the floor and
 * the direction to the piece, and Throw sets him up, knocks him over and watches him for up to
 * twelve seconds. Throw adds to the lists and counters of the instance, which Run makes anew for
 * each venue and Tell prints at the end. The player is in god mode meanwhile.
 */
namespace LastOrders.Bench;

/// <summary>
/// Patrons who are knocked, driven and thrown against furniture from all its sides: how long a limb stands in the wood until they are on their feet
/// beside it, by what they are doing meanwhile.
/// </summary>
internal sealed class Tangles
{
    /// <summary>
    /// Low and High bound the height of a piece's top, Smallest is its least full width on the
    /// floor, and Away is how far from its side he is put.
    /// </summary>
    private const float Longest = 12, Low = 0.8f, High = 4.5f, Smallest = 0.7f, Away = 1.3f; // seconds, units

    /// <summary>
    /// A hurt that starts later than Lands counts as a new blow, not as part of the throw. Stands
    /// is how long he must be up before it counts, and HipsOn the height of his root above which a
    /// fallen man is taken to lie on something.
    /// </summary>
    private const float Lands = 1.5f, Stands = 1, HipsOn = 1.7f; // seconds, seconds, units

    private static readonly string[] manners = ["knocked", "driven", "thrown", "dropped", "astride"];
    private static readonly string[] house = ["wall", "sill", "leaf", "bound", "ceiling", "column", "front", "kerb"];

    private readonly Dictionary<string, float> states = [];
    private readonly List<(float Seconds, string What)> worst = [];
    private readonly List<float> each = [], ups = [], onIt = [];
    private int stuck, outCold, struckAgain;
    private string only = "";

    /// <param name="furniture">Part of its name; empty for everything between a step's and a man's height.</param>
    /// <param name="manner">Only this one of them; "astride" comes only when asked for.</param>
    public static void Run(string venues, string furniture, int first, string manner)
    {
        foreach (string venue in venues.Split(','))
        {
            var tangles = new Tangles { only = manner };
            tangles.Try(Enum.Parse<GameScene>(venue), furniture, first);
            tangles.Tell($"{venue} {furniture}");
        }
    }

    private void Try(GameScene venue, string furniture, int first)
    {
        // This first night only tells how many places there are and which are gaps. Each throw
        // later looks them up again in its own night and takes the one at index i, so the search
        // must give the same order both times.
        bool[] isGap = [.. Places(venue, furniture, first).Select(static place => place.Name.EndsWith("gap", StringComparison.Ordinal))];
        for (int i = 0; i < isGap.Length; i++)
            foreach (string manner in manners)
            {
                // A gap gets only "dropped", and free floor all but that, since the comparison
                // skips a pair when just one side is true. "astride" ignores the kind of place and
                // needs its exact name. An empty filter lets the other four through, as every
                // string contains it.
                if (manner == "astride" ? only != manner : manner == "dropped" != isGap[i] || !manner.Contains(only)) continue;
                using var night = Night.In(venue, first + i);
                Log.Lowest = LogLevel.Error;
                night.Run(2);
                GameGlobeData.SetGodModeOn(true);
                var patron = night.Manager.currentAliveEnemies[0];
                foreach (var other in night.Manager.currentAliveEnemies.ToArray())
                    if (other != patron) other.Object.Root.DestroyNow();
                var (name, at, way) = Places(furniture)[i];
                Throw(night, patron, at, way, manner, $"{first + i} {name} {manner} at {at:0.0} to {way:0.0}");
            }
    }

    private static List<(string Name, Vector3 At, Vector3 Way)> Places(GameScene venue, string furniture, int seed)
    {
        using var night = Night.In(venue, seed);
        Log.Lowest = LogLevel.Error;
        night.Run(2);
        return Places(furniture);
    }

    /// <summary>Free floor beside each side of each piece, and the way to it.</summary>
    private static List<(string Name, Vector3 At, Vector3 Way)> Places(string furniture)
    {
        List<(string, Vector3, Vector3)> places = [];
        foreach (var box in Scenes.FindAll<BoxCollider>())
        {
            // What can be pushed about is left out: a box passes only without a body or with a
            // kinematic one.
            if (box.Object.Layer != Layers.Scene || box.IsTrigger || !box.Object.Name.Contains(furniture) || box.Body is { IsKinematic: false }
                || box.Object.IsGround || house.Any(box.Object.Name.Contains)) continue;
            var room = box.Bounds;
            // The top must lie between 0.8 and 4.5 and the underside no higher than 0.5, so a lamp
            // or shelf that starts at 1.5 drops out.
            if (room.Max.Y is < Low or > High || room.Min.Y > 0.5f) continue;
            var (middle, half) = ((room.Min + room.Max) / 2, (room.Max - room.Min) / 2);
            if (half.X < Smallest / 2 || half.Z < Smallest / 2) continue;
            foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
            {
                // The dot product picks the half width along this side's axis: a piece 2 units
                // wide in X gives 1 + 1.3 = 2.3 from its middle. The way is the opposite of the
                // side, back towards the piece.
                var at = (middle + side * (MathF.Abs(Vector3.Dot(half, side)) + Away)) with { Y = GameGlobeData.planeLevel };
                string name = box.Object.Name;
                // Walkable floor may be up to 0.5 from the point, and the found spot is used.
                // Failing that, a point 0.8 nearer, thus 0.5 from the side, is tried as a gap.
                if (NavMesh.Nearest(at, 0.5f, out var free, NavMesh.Walkable) && !NavMesh.IsForOthers(free, 0.5f)) places.Add((name, free, -side));
                else if (IsGap(at - side * (Away - 0.5f))) places.Add((name + " gap", at - side * (Away - 0.5f), -side));
            }
        }
        return places;
    }

    /// <summary>No way leads there, but there is floor, and room enough to fall into.</summary>
    private static bool IsGap(Vector3 at)
    {
        // The sphere spans 0.45 to 1.15 above the floor, so anything of the scene at that height
        // rules the place out, while lower things don't.
        List<Collider> near = [];
        Physics.OverlapSphere(at + Vector3.UnitY * 0.8f, 0.35f, near, Layers.Mask(Layers.Scene));
        return near.Count == 0 && NavMesh.Nearest(at, 3, out _, NavMesh.Walkable);
    }

    /// <summary>
    /// Sets the patron at the place, brings him down in the given manner, then counts frame by
    /// frame until the time is over or he is gone. The text in what is also read: " gap " in it
    /// tells the astride case how far the edge is.
    /// </summary>
    private void Throw(Night night, EnemyBip patron, Vector3 at, Vector3 way, string manner, string what)
    {
        Sparring.Face(patron, 4);
        patron.agent!.Warp(at);
        // A random turn, so that he doesn't meet the piece with the same side of his body each
        // time.
        patron.animator!.Object.Rotation = Yaw.Turn(Yaw.Of(way) + Chance.Range(0, MathF.Tau));
        patron.marionette!.Rebuild();
        night.Run(0.3);
        var (head, torso) = (patron.getBodyByName("head")!, patron.getBodyByName("torso")!);
        switch (manner)
        {
            case "knocked": new Blow(head, head.Object.Position, way * 150, 5) { By = night.Manager.playerBip, Answer = BlowAnswer.Fall }.Land(); break;
            case "driven": new Blow(torso, torso.Object.Position, way * 300, 5) { By = night.Manager.playerBip }.Land(); break;
            case "dropped":
                patron.FallDown();
                night.Run(0.04);
                // One shift for all limbs, measured from his root, brings him 3 units above the
                // place without changing his pose.
                var up = at + Vector3.UnitY * 3 - patron.GetRootPosition();
                foreach (var limb in patron.cwRigidBodies) limb.body!.Teleport(limb.Object.Position + up, limb.Object.Rotation);
                break;
            case "astride": // a leg on each side of its edge
                // Both distances end 0.1 inside the piece: free floor is about 1.3 from its side
                // and a gap 0.5, so the steps are 1.4 and 0.6.
                var edge = at + way * (what.Contains(" gap ") ? 0.6f : Away + 0.1f);
                if (Physics.Ray(edge with { Y = High + 1 }, -Vector3.UnitY, High, out var top, Layers.Mask(Layers.Scene))) edge.Y = top.Point.Y;
                // A quarter turn to either side makes him face along the edge, with one leg over
                // the piece and one beside it.
                patron.animator.Object.Rotation = Yaw.Turn(Yaw.Of(way) + (Chance.Of(0.5f) ? 1 : -1) * MathF.PI / 2);
                patron.marionette.Rebuild();
                night.Run(0.1);
                patron.FallDown();
                night.Run(0.04);
                var over = edge + Vector3.UnitY * 1.2f - patron.GetRootPosition();
                foreach (var limb in patron.cwRigidBodies) limb.body!.Teleport(limb.Object.Position + over, limb.Object.Rotation);
                break;
            default:
                patron.FallDown();
                night.Run(0.04);
                patron.Fling(way * 9 + Vector3.UnitY * 4);
                break;
        }
        float began = Time.Now, upSince = Time.Now, inside = 0, upAfter = Longest, hangs = 0;
        bool struck = false;
        // Hurts in the first 1.5 s belong to the throw itself; only later ones mark him as struck
        // again.
        patron.OnStartHurt.Add(() => struck |= Time.Now > began + Lands);
        Dictionary<string, float> seen = [];
        while (Time.Now < began + Longest)
        {
            night.World.RunFrames();
            if (!patron.Exists()) break;
            // While he is down or hurt upSince moves along, so afterwards it holds the moment he
            // got up. Up at 4 s and still up past 5 s, he gets 4; the minimum keeps that if he
            // falls again later. Without a full second on his feet it stays at 12.
            if (patron.isFallDown || patron.isHurting) upSince = Time.Now;
            else if (Time.Now > upSince + Stands) upAfter = MathF.Min(upAfter, upSince - began);
            if (patron.isFallDown && Time.Now > began + Lands && patron.GetRootPosition().Y > HipsOn) hangs += Time.Delta;
            if (InTheWood.Limb(patron.marionette!) is not var (muscle, wood)) continue;
            string limb = $"{muscle.Name} in {wood.Object.Name}";
            inside += Time.Delta;
            string how = $"{patron.animator!.State}{(patron.marionette!.SlipsThrough ? " (slips)" : "")}{(patron.actingThroughPhysics ? " (limp)" : "")}";
            seen[$"{how}: {limb}"] = seen.GetValueOrDefault($"{how}: {limb}") + Time.Delta;
            states[how] = states.GetValueOrDefault(how) + Time.Delta;
        }
        bool isOut = !patron.Exists() || patron.isDead;
        // Only throws after which he never stood long enough are counted, each in one counter:
        // dead or gone comes first, then struck again, and stuck is what remains.
        if (upAfter >= Longest) (isOut ? ref outCold : ref struck ? ref struckAgain : ref stuck)++;
        each.Add(inside);
        onIt.Add(hangs);
        ups.Add(upAfter);
        var limbs = seen.OrderByDescending(static s => s.Value).Take(5).Select(static s => $"{s.Key} {s.Value:0.0}");
        worst.Add((inside + hangs, $"{what}, on it {hangs:0.0}, up after {upAfter:0.0}: {string.Join(", ", limbs)}"));
    }

    private void Tell(string title)
    {
        if (each.Count == 0)
        {
            Console.WriteLine($"{title}: nothing to fall against");
            return;
        }
        // Who never got up enters the average with the full 12 s, so it understates how long such
        // patrons lie.
        Console.WriteLine($"{title}: {each.Count} throws {only}; a limb in it {each.Average():0.00} s on average, longer than half a second in "
            + $"{each.Count(static s => s > 0.5f)}, than 1.5 in {each.Count(static s => s > 1.5f)}; "
            + $"up after {ups.Average():0.0} s, {stuck} not within {Longest}, "
            + $"{struckAgain} more were struck again meanwhile, {outCold} knocked out");
        // Divided by all throws, not by those in which the state occurred: 6 s over 24 throws
        // prints as 0.25.
        foreach (var (state, seconds) in states.OrderByDescending(static s => s.Value).Take(12))
            Console.WriteLine($"  {state}: {seconds / each.Count:0.00} s");
        foreach (var (_, what) in worst.OrderByDescending(static w => w.Seconds).Take(12)) Console.WriteLine($"    {what}");
    }
}
