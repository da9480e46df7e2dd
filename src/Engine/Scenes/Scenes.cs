namespace LastOrders.Engine;

/// <summary>The scenes of the current world: loading them, and finding things in all of them.</summary>
public static class Scenes
{
    private static SceneSet Set => World.Current.SceneSet;

    /// <summary>The scene that new objects go to.</summary>
    public static Scene Active => Set.Active ?? Set.Lasting;

    public static event Action<Scene> SceneLoaded { add => Set.SceneLoaded += value; remove => Set.SceneLoaded -= value; }

    /// <summary>Makes a scene known; content does this once for each world.</summary>
    public static void Register(SceneEntry entry) => Set.Register(entry);

    /// <summary>Loads at once. Alone, it replaces all loaded scenes.</summary>
    public static Scene Load(string name, bool additive = false) => Set.Enter(Set.Find(name), additive);

    /// <summary>Loads over some frames, so that a loading screen can move meanwhile.</summary>
    public static SceneLoad LoadSlowly(string name, bool additive = false) =>
        Set.Begin(Set.Find(name), additive, World.Current.HasWindow);

    /// <summary>Reads what a scene will need, at once.</summary>
    public static void Preload(string name) => Set.Find(name).Read();

    /// <summary>Lets a root object outlive its scene.</summary>
    public static void KeepAcrossScenes(SceneObject root) => Set.Lasting.Add(root.Root);

    /// <summary>Puts a built tree into the active scene.</summary>
    public static SceneObject Add(SceneObject root) => Active.Add(root);

    /// <summary>The first component of a class or interface in any loaded scene.</summary>
    public static T? Find<T>(bool inactive = false) where T : class
    {
        foreach (var root in Roots())
            if ((inactive || root.ActiveSelf) && root.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    public static List<T> FindAll<T>(bool inactive = false) where T : class
    {
        List<T> found = [];
        foreach (var root in Roots())
            if (inactive || root.ActiveSelf) root.Collect(found, inactive);
        return found;
    }

    /// <summary>The first active object of this exact name.</summary>
    public static SceneObject? Find(string name)
    {
        foreach (var root in Roots())
        {
            if (root.Name == name && root.IsActive) return root;
            if (root.Below(name) is { IsActive: true } found) return found;
        }
        return null;
    }

    private static IEnumerable<SceneObject> Roots()
    {
        foreach (var scene in Set.Loaded)
            foreach (var root in scene.Roots) yield return root;
        foreach (var root in Set.Lasting.Roots) yield return root;
    }
}
