using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>
/// How bodies move and lie in a brawl: feet that slide while they should stand, limbs that jump, people who tremble at rest, lie in the air or
/// lie there with a leg pointing upwards or a foot in the floor, or crawl away without their hips.
/// </summary>
internal sealed class Bodies
{
    private const float Longest = 150;                     // seconds of a night
    private const float Jumps = 0.5f;                      // units in a frame: faster than any blow sends a limb
    private const float Settled = 2.5f, Window = 1;        // seconds that he lies, seconds over which somebody trembles
    private const float Trembles = 1.2f, Still = 0.15f;    // units of way, and how far that has led
    private const float Floats = 1.3f, Points = 1.7f;      // units that hips and a foot are above whatever is below them
    private const float Sinks = 0.25f;                     // units below the floor
    private const float Touches = 0.04f;                   // units that heel or ball are above it
    private const float Left = 1.5f;                       // units from hips to where they should be

    private static readonly string[] seen = ["pelvis", "head", "lHand", "rHand", "lFoot", "rFoot"];

    /// <summary>Units in a step: faster than any blow sends a limb, or swings it.</summary>
    private static readonly float[] jumps = [0.45f, 0.55f, 1.1f, 1.1f, 0.8f, 0.8f];

    private readonly Dictionary<string, (float Way, float Asked, float Hips, float Time, int Steps)> gaits = [];
    private readonly Dictionary<string, List<string>> faults = [];
    private readonly Dictionary<EnemyBip, Memory> memories = [];

    private sealed class Memory
    {
        public Vector3[] Last = [], Began = [], Feet = [];
        public float[] Way = new float[seen.Length];
        public bool[] Stands = new bool[2];
        public float LastAt, Since, LiesSince = float.PositiveInfinity, Told = float.NegativeInfinity;
        public string State = "";
    }

    public static void Run(string venue, int nights, int first, string manner)
    {
        foreach (var place in Venues.All.Where(v => !v.IsClosed && v.Scene is not (GameScene.MainMenu or GameScene.DebugItems)
            && (venue == "all" || $"{v.Scene}" == venue)))
        {
            var bodies = new Bodies();
            for (int seed = first; seed < first + nights; seed++) bodies.Watch(place.Scene, seed, manner);
            bodies.Tell($"{place.Scene}, {nights} nights, {manner}");
        }
    }

    private void Watch(GameScene scene, int seed, string manner)
    {
        memories.Clear();
        WatchedBrawl.Watch(scene, seed, manner, Longest, frames: 1, (patron, when) =>
        {
            if (patron.isPuppetActive) Look(patron, when);
        });
    }

    private void Look(EnemyBip patron, string when)
    {
        var body = patron.animator!;
        if (!memories.TryGetValue(patron, out var memory)) memories[patron] = memory = new();
        var now = seen.Select(bone => body.Bone(bone).Position).ToArray();
        if (memory.Last.Length == 0 || Time.Now > memory.LastAt + 0.03f) (memory.Last, memory.Began, memory.Since) = (now, now, Time.Now); // he has slept
        memory.LastAt = Time.Now;
        if (now[0] == memory.Last[0]) return; // no step has fallen into this frame
        string who = $"{when}: {patron.realName} {patron.State} {body.State}";

        float farthest = 0;
        int most = 0;
        for (int i = 0; i < now.Length; i++)
        {
            float way = Vector3.Distance(now[i], memory.Last[i]);
            memory.Way[i] += way;
            if (way / jumps[i] > farthest) (farthest, most) = (way / jumps[i], i);
        }
        if (farthest > 1 && memory.State != "")
            Complain("jumps", memory, $"{who}: {seen[most]} by {farthest * jumps[most]:0.0} to {now[most]:0.0}, was {memory.State}");
        if (IsBelowFloor(now[4]) || IsBelowFloor(now[5]))
            Complain("a foot is below the floor", memory, $"{who}: {now[4]:0.0}, {now[5]:0.0}, hips {now[0]:0.0}");
        if (patron is { isWalkToAim: true, walkToAimAnimation: "Crawl" } && patron.HorizontalPuppetToColliderDistance() is > Left and var behind)
            Complain("crawls without his hips", memory, $"{who}: {behind:0.0} behind at {now[0]:0.0}");
        if (!patron.isFallDown && !patron.isHurting && !patron.isDragging && patron.marionette!.PinWeight > 0) Step(patron, memory, now);

        bool lies = patron.isFallDown && patron.getCurrentStateID() == (int)BipedalActions.fall_down && !patron.isDragging;
        if (!lies) memory.LiesSince = float.PositiveInfinity;
        else if (float.IsPositiveInfinity(memory.LiesSince)) memory.LiesSince = Time.Now;
        if (Time.Now > memory.LiesSince + Settled) LookAtRest(who, memory, now);

        if (Time.Now > memory.Since + Window)
        {
            for (int i = 0; i < now.Length; i++)
                if (memory.Way[i] > Trembles && Vector3.Distance(now[i], memory.Began[i]) < Still && Vector3.Distance(now[0], memory.Began[0]) < Still
                    && (lies || body.State is "Knockdown01GetUp" or "Crawl"))
                {
                    Complain("trembles", memory, $"{who}: {seen[i]} moves {memory.Way[i]:0.0} and stays at {now[i]:0.0}");
                    break;
                }
            (memory.Began, memory.Since) = (now, Time.Now);
            Array.Clear(memory.Way);
        }
        (memory.Last, memory.State) = (now, body.State);
    }

    /// <summary>A foot on the floor turns about its heel or its ball, which stands still.</summary>
    private void Step(EnemyBip patron, Memory memory, Vector3[] now)
    {
        var (body, muscles) = (patron.animator!, patron.marionette!.Muscles);
        var points = new Vector3[8]; // heel and ball, left and right: as seen, and as the movement has them
        for (int i = 0; i < 2; i++)
        {
            string side = i == 0 ? "l" : "r";
            var (foot, muscle) = (body.Bone(side + "Foot"), muscles.First(m => m.Name == side + "Foot"));
            var (heel, ball) = Sole(body.Skeleton, side);
            (points[2 * i], points[2 * i + 1]) = (At(heel, foot.Position, foot.Rotation), At(ball, foot.Position, foot.Rotation));
            var last = muscle.Last;
            (points[4 + 2 * i], points[5 + 2 * i]) = (At(heel, last.Position, last.Rotation), At(ball, last.Position, last.Rotation));
        }
        var before = memory.Feet;
        memory.Feet = points;
        float hips = ((now[0] - memory.Last[0]) with { Y = 0 }).Length();
        if (before.Length == 0 || hips > Jumps || Vector3.Distance(before[0], points[0]) > Jumps) return;
        string gait = patron.animator!.State;
        var sum = gaits.GetValueOrDefault(gait);
        for (int i = 0; i < 2; i++)
        {
            bool stood = memory.Stands[i];
            memory.Stands[i] = Slip(4 + 2 * i) is not null;
            if (Slip(4 + 2 * i) is not { } asked) continue;
            sum = (sum.Way + (Slip(2 * i) ?? asked), sum.Asked + asked, sum.Hips + hips, sum.Time + World.StepSeconds, sum.Steps + (stood ? 0 : 1));
        }
        gaits[gait] = sum;

        Vector3 At(Vector3 own, Vector3 place, Quaternion turn) => place + Vector3.Transform(own * body.Object.Scale.Y, turn);

        float? Slip(int from)
        {
            float least = float.PositiveInfinity;
            for (int i = from; i < from + 2; i++)
                if (points[i].Y - body.Object.Position.Y < Touches && before[i].Y - body.Object.Position.Y < Touches)
                    least = MathF.Min(least, ((points[i] - before[i]) with { Y = 0 }).Length());
            return float.IsFinite(least) ? least : null;
        }
    }

    private static (Vector3 Heel, Vector3 Ball) Sole(Skeleton skeleton, string side)
    {
        int foot = skeleton[side + "Foot"];
        var (ankle, back) = (skeleton.Rest.Positions[foot], Quaternion.Conjugate(skeleton.Rest.Rotations[foot]));
        return (Vector3.Transform(new Vector3(0, -ankle.Y, -0.15f), back),
            Vector3.Transform(skeleton.Rest.Positions[skeleton[side + "Toe"]] with { Y = 0 } - ankle, back));
    }

    private void LookAtRest(string who, Memory memory, Vector3[] now)
    {
        if (Above(now[0]) is var (height, what) && height > Floats) Complain("lies in the air", memory, $"{who}: {height:0.0} above {what} at {now[0]:0.0}");
        for (int i = 4; i < 6; i++)
            if (now[i].Y - now[0].Y > Points) Complain("a leg points up", memory, $"{who}: {seen[i]} {now[i].Y - now[0].Y:0.0} above the hips at {now[0]:0.0}");
    }

    private static bool IsBelowFloor(Vector3 foot) =>
        Physics.Ray(foot + Vector3.UnitY, -Vector3.UnitY, 1 - Sinks, out var floor, Layers.Mask(Layers.Scene)) && floor.Object.IsGround;

    private static (float Height, string What)? Above(Vector3 at) =>
        Physics.Ray(at, -Vector3.UnitY, 50, out var hit, Layers.Mask(Layers.Scene)) ? (hit.Distance, hit.Collider.Object.Name) : null;

    private void Complain(string fault, Memory memory, string what)
    {
        if (Time.Now < memory.Told + 3) return;
        memory.Told = Time.Now;
        if (!faults.TryGetValue(fault, out var list)) faults[fault] = list = [];
        list.Add(what);
    }

    private void Tell(string title)
    {
        Console.WriteLine($"{title}\n  how far a foot on the floor slides in each step, units (as the movement has it; hips a second; steps): "
            + string.Join(", ", gaits.Where(static g => g.Value.Steps > 4).OrderByDescending(static g => g.Value.Way).Take(16).Select(static g =>
                $"{g.Key} {g.Value.Way / g.Value.Steps:0.00} ({g.Value.Asked / g.Value.Steps:0.00}; {g.Value.Hips / g.Value.Time:0.0}; {g.Value.Steps})")));
        foreach (var (fault, list) in faults)
        {
            Console.WriteLine($"  {fault}: {list.Count}");
            foreach (string what in list.Take(14)) Console.WriteLine($"    {what}");
        }
    }
}
