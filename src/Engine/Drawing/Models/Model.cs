using System.Collections.Concurrent;

namespace LastOrders.Engine;

/// <summary>
/// What a model file holds: a tree of nodes, meshes, a skin and movements, all in the game's space (x right, y up, z forward).
/// Loads without a window too; each file is read once a process.
/// </summary>
public sealed partial class Model
{
    private static readonly ConcurrentDictionary<string, Lazy<Model>> loaded = new();

    internal Model(string name, IReadOnlyList<ModelNode> nodes) => (Name, Nodes) = (name, nodes);

    public string Name { get; }

    /// <summary>Parents stand before their children.</summary>
    public IReadOnlyList<ModelNode> Nodes { get; }

    /// <summary>Null for places and things.</summary>
    public Skin? Skin { get; internal init; }

    public IReadOnlyList<Clip> Clips { get; internal init; } = [];

    /// <summary>A file below the asset folder: "things/BeerBottle.glb". A missing or broken one gives a visible crate and a logged error.</summary>
    public static Model Load(string file) =>
        loaded.GetOrAdd(file, static name => new Lazy<Model>(() => ModelFile.Read(name))).Value;

    public ModelNode? Find(string name)
    {
        foreach (var node in Nodes)
            if (node.Name == name) return node;
        return null;
    }
}
