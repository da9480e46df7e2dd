using System.Text.Json.Nodes;

namespace LastOrders.Engine;

/// <summary>All clips, by the names of the states that play them. Read once for everybody.</summary>
public sealed class Movements
{
    private static readonly Lazy<Movements> all = new(static () => new Movements("moves/moves"));
    private readonly Dictionary<string, Movement> byName = [];

    private Movements(string file)
    {
        var model = Model.Load(file + ".glb");
        var notes = JsonNode.Parse(Resources.ReadText(file + ".json"))!;
        var skeleton = Skeleton.Of(model);
        foreach (var clip in model.Clips)
            byName[clip.Name] = new Movement(clip, notes["clips"]![clip.Name]!, skeleton, (float)notes["hipHeight"]!);
    }

    public static Movements All => all.Value;

    public IEnumerable<string> Names => byName.Keys;

    public Movement? Find(string name) => byName.GetValueOrDefault(name);

    public Movement this[string name] =>
        Find(name) ?? throw new KeyNotFoundException($"There is no movement '{name}' in moves/moves.glb.");
}
