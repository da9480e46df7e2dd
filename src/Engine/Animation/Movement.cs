using System.Text.Json.Nodes;

namespace LastOrders.Engine;

/// <summary>A clip that any person can play, and what its author noted about it. Lengths are in game units, times in seconds.</summary>
public sealed class Movement
{
    private readonly Clip clip;
    private readonly (int Column, int Joint)[] turning;
    private readonly ClipTrack? rises; // of the hips
    private readonly ClipTrack? root;
    private readonly int hips;
    private readonly float hipHeight;
    private readonly float[] headBusy; // seconds: from, to, from, to
    private readonly bool isStill;

    internal Movement(Clip clip, JsonNode notes, Skeleton skeleton, float hipHeight)
    {
        Name = clip.Name.Split('.')[0];
        (this.clip, this.hipHeight, hips) = (clip, hipHeight, skeleton["pelvis"]);
        KeepsStance = (bool?)notes["upper"] ?? false;
        var taking = clip.Tracks.Where(t => !KeepsStance || !IsStance(t.Node.Name)).ToArray();
        root = taking.FirstOrDefault(static t => t.Node.Name == "root");
        turning = [.. taking.Where(t => t != root && t.Turns).Select(t => (t.Column, skeleton[t.Node.Name]))];
        rises = taking.FirstOrDefault(static t => t is { Moves: true, Node.Name: "pelvis" });
        float Seconds(string note) => (float?)notes[note] / Clip.Rate ?? 0;
        Loops = (bool?)notes["loop"] ?? false;
        IsHandShape = (bool?)notes["hand"] ?? false;
        Speed = (float?)notes["speed"] ?? 0;
        ImpactSeconds = Seconds("impact");
        Tip = (string?)notes["tip"] ?? "";
        Reach = (float?)notes["reach"] ?? 0;
        Glass = (string?)notes["glass"] ?? "";
        Seat = (string?)notes["seat"] ?? "";
        Guards = (bool?)notes["guards"] ?? false;
        headBusy = notes["busy"]?.AsArray().Select(static frame => (float)frame! / Clip.Rate).ToArray() ?? [];
    }

    /// <summary>The first picture of another one, held.</summary>
    internal Movement(string name, Movement beginning)
    {
        (Name, isStill, Loops, headBusy) = (name, true, true, beginning.headBusy);
        (clip, turning, rises, hips, hipHeight) = (beginning.clip, beginning.turning, beginning.rises, beginning.hips, beginning.hipHeight);
        (Tip, Glass, Seat) = ("", "", "");
    }

    /// <summary>Of the state that plays it: "ShuffleF" for the boxers' own "ShuffleF.Boxer", too.</summary>
    public string Name { get; }

    public float Seconds => MathF.Max(clip.Seconds, 1f / Clip.Rate);
    public bool Loops { get; }

    /// <summary>Bends fingers only: for the layers of the hands.</summary>
    public bool IsHandShape { get; }

    /// <summary>Plays above the hips, over whatever the legs were doing: somebody who reels needs them for his balance.</summary>
    public bool KeepsStance { get; }

    /// <summary>Of a gait on the spot: how fast the floor passes under somebody of middle height.</summary>
    public float Speed { get; }

    internal float SpeedFor(float hipsAt) => Speed * hipsAt / hipHeight;

    /// <summary>When a blow lands, with which joint, and how far from where it began.</summary>
    public float ImpactSeconds { get; }

    /// <inheritdoc cref="ImpactSeconds"/>
    public string Tip { get; }

    /// <inheritdoc cref="ImpactSeconds"/>
    public float Reach { get; }

    /// <summary>A small man has short arms, too.</summary>
    public float ReachFor(float hipsAt) => Reach * Math.Min(1, hipsAt / hipHeight);

    /// <summary>The hand that holds a glass: "l", "r" or none.</summary>
    public string Glass { get; }

    /// <summary>What one sits on: "stool", "chair" or nothing.</summary>
    public string Seat { get; }

    /// <summary>The arms are held before the face.</summary>
    public bool Guards { get; }

    /// <summary>The head drinks, sleeps or reads, and can't look at anybody.</summary>
    public bool NeedsHeadAt(float time)
    {
        if (Loops) time %= Seconds;
        for (int i = 0; i + 1 < headBusy.Length; i += 2)
            if (time >= headBusy[i] && time <= headBusy[i + 1]) return true;
        return false;
    }

    /// <summary>How far the whole body has come from where the clip began, for somebody with hips at this height.</summary>
    public Vector3 WayAt(float time, float hipsAt)
    {
        if (root is not { Moves: true }) return Vector3.Zero;
        float rounds = Loops ? MathF.Floor(time / Seconds) : 0;
        var way = root.PositionAt(time - rounds * Seconds);
        if (rounds > 0) way += (root.PositionAt(Seconds) - root.PositionAt(0)) * rounds;
        return way * (hipsAt / hipHeight);
    }

    /// <summary>Bends a pose as the clip does at a time; joints that it leaves alone keep what they have.</summary>
    internal void Apply(float time, BodyPose pose, float weight = 1, bool[]? joints = null)
    {
        if (Loops) time = isStill ? 0 : time % Seconds;
        clip.At(time, out var before, out var after, out float way);
        foreach (var (column, joint) in turning)
        {
            if (joints is not null && !joints[joint]) continue;
            var turn = Quaternion.Lerp(before[column], after[column], way); // so near each other that the arc is a line
            pose.Turns[joint] = weight >= 1 ? turn : Quaternion.Slerp(pose.Turns[joint], turn, weight);
        }
        // Bones keep their own lengths, only the hips go up and down.
        if (rises is not null && joints?[hips] != false)
            pose.Places[hips] = Vector3.Lerp(pose.Places[hips], rises.PositionAt(time) * (pose.Skeleton.Hips / hipHeight), MathF.Min(1, weight));
    }

    private static bool IsStance(string joint) =>
        joint is "root" or "pelvis" or "waist" or "torso" || joint.EndsWith("Leg", StringComparison.Ordinal)
        || joint.EndsWith("Foot", StringComparison.Ordinal)
        || joint.EndsWith("Toe", StringComparison.Ordinal);
}

/// <summary>All clips, by the names of the states that play them. Read once for everybody.</summary>
public sealed class Movements
{
    private static readonly Lazy<Movements> all = new(static () => new Movements("moves/moves", "moves/boss"));
    private readonly Dictionary<string, Movement> byName = [];
    private readonly HashSet<string> missed = [];

    /// <summary>A clip that can't be read is missing to those who play it; without any, people stand stiff.</summary>
    private Movements(params ReadOnlySpan<string> files)
    {
        foreach (string file in files) Read(file);
        Hold("LieOnBack", "Knockdown01GetUp");
        Hold("LieOnFront", "Knockdown02GetUp");
    }

    /// <summary>Whoever lies as his way up begins has no jump to make.</summary>
    private void Hold(string name, string beginning)
    {
        if (Find(beginning) is { } movement) byName[name] = new Movement(name, movement);
    }

    private void Read(string file)
    {
        try
        {
            var model = Model.Load(file + ".glb");
            var notes = Resources.Read(file + ".json", static path => JsonNode.Parse(File.ReadAllBytes(path))!);
            var skeleton = Skeleton.Of(model);
            foreach (var clip in model.Clips) Add(clip, notes, skeleton);
        }
        catch (InvalidDataException broken) { Log.Error("Movements", $"Nobody can move: {broken.Message}"); }
    }

    private void Add(Clip clip, JsonNode notes, Skeleton skeleton)
    {
        try { byName[clip.Name] = new Movement(clip, notes["clips"]![clip.Name]!, skeleton, (float)notes["hipHeight"]!); }
        catch (Exception broken) when (broken is NullReferenceException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            Log.Error("Movements", $"'{clip.Name}' is left out, the notes on it are broken: {broken.Message}");
        }
    }

    public static Movements All => all.Value;

    public Movement? Find(string name) => byName.GetValueOrDefault(name);

    /// <summary>Nobody has been told yet that it isn't there.</summary>
    internal bool IsNewlyMissed(string name) => missed.Add(name);

    public Movement this[string name] =>
        Find(name) ?? throw new KeyNotFoundException($"There is no movement '{name}' in assets/moves.");
}
