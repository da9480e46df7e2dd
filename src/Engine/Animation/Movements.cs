using System.Text.Json.Nodes;

namespace LastOrders.Engine;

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
