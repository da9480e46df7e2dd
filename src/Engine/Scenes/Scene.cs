namespace LastOrders.Engine;

/// <summary>A loaded place: the top objects that live and end with it.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> roots = [];

    internal Scene(string name, int index) => (Name, Index) = (name, index);

    public string Name { get; }
    public int Index { get; }
    public bool IsLoaded { get; internal set; } = true;
    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Puts a built tree into the scene as a root of its own; its components wake up.</summary>
    public SceneObject Add(SceneObject root)
    {
        if (root.Scene is { } other) other.roots.Remove(root);
        roots.Add(root);
        root.EnterScene(this);
        return root;
    }

    /// <summary>Adds many at once: all of them are created before any is enabled.</summary>
    public void Add(IReadOnlyList<SceneObject> group)
    {
        foreach (var root in group)
        {
            if (root.Scene is { } other) other.roots.Remove(root);
            roots.Add(root);
            root.JoinScene(this);
        }
        SceneObject.ActivateTogether(group);
    }

    internal void AddRoot(SceneObject root) => roots.Add(root);
    internal void RemoveRoot(SceneObject root) => roots.Remove(root);

    internal void Clear()
    {
        IsLoaded = false;
        while (roots.Count > 0) roots[^1].DestroyNow();
    }
}
