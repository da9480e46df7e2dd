namespace LastOrders.Engine;

/// <summary>The scene of the current world and what outlives it: loading, and finding things. There is one scene at a time.</summary>
public static class Scenes
{
    private static SceneSet Set => World.Current.SceneSet;

    /// <summary>The scene that new objects go to.</summary>
    public static Scene Active => Set.Active ?? Set.Lasting;

    public static event Action<Scene> SceneLoaded { add => Set.SceneLoaded += value; remove => Set.SceneLoaded -= value; }

    /// <summary>Makes a scene known; content does this once for each world.</summary>
    public static void Register(SceneEntry entry) => Set.Register(entry);

    /// <summary>Loads at once, in place of the present scene.</summary>
    public static Scene Load(string name) => Set.Enter(Set.Find(name));

    /// <summary>Loads over some frames, so that a loading screen can move meanwhile.</summary>
    public static SceneLoad LoadSlowly(string name) => Set.Begin(Set.Find(name), World.Current.HasWindow);

    /// <summary>Reads what a scene will need, at once.</summary>
    public static void Preload(string name) => Set.Find(name).Read();

    /// <summary>Lets a root object outlive its scene.</summary>
    public static void KeepAcrossScenes(SceneObject root) => Set.Lasting.Add(root.Root);

    /// <summary>Puts a built tree into the active scene.</summary>
    public static SceneObject Add(SceneObject root) => Active.Add(root);

    /// <summary>The first component of a class or interface in the scene.</summary>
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
        foreach (var root in Set.Active?.Roots ?? []) yield return root;
        foreach (var root in Set.Lasting.Roots) yield return root;
    }
}

/// <summary>A loaded place: the top objects that live and end with it.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }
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
        while (roots.Count > 0) roots[^1].DestroyNow();
    }
}

/// <summary>How a scene comes to be: its name, and what stands in it.</summary>
/// <param name="Preload">Reads what the scene will need, on another thread where there is a picture to keep moving.</param>
public sealed record SceneEntry(string Name, Action<Scene> Build, Action? Preload = null)
{
    /// <summary>It has files of its own, so others may be forgotten for it.</summary>
    public bool IsPlace => Preload is not null;

    internal void Read()
    {
        Library.BeginVisit();
        Preload?.Invoke();
    }
}

/// <summary>A scene on its way in. While it is held, the progress stays at 0.9.</summary>
public sealed class SceneLoad
{
    internal SceneLoad(SceneEntry entry, Task preload) => (Entry, Preload) = (entry, preload);

    internal SceneEntry Entry { get; }
    internal Task Preload { get; }

    public float Progress => IsDone ? 1 : Preload.IsCompleted ? 0.9f : 0.45f;
    public bool IsDone { get; internal set; }

    /// <summary>Switched off, the scene waits at 0.9 until it is switched on.</summary>
    public bool AllowActivation { get; set; } = true;

    public Scene? Scene { get; internal set; }
}

/// <summary>The scenes that are known, the one that is loaded, and what outlives it.</summary>
internal sealed class SceneSet
{
    private readonly List<SceneEntry> entries = [];
    private readonly List<SceneLoad> coming = [];

    public Scene Lasting { get; } = new("(lasting)");
    public Scene? Active { get; private set; }
    public event Action<Scene>? SceneLoaded;

    public void Register(SceneEntry entry) => entries.Add(entry);

    public SceneEntry Find(string name) =>
        entries.Find(e => e.Name == name)
            ?? throw new ArgumentException($"There is no scene '{name}'. Known: {string.Join(", ", entries.Select(e => e.Name))}.");

    /// <summary>The old scene ends, hooks and all, before the first object of the new one exists.</summary>
    public Scene Enter(SceneEntry entry)
    {
        Leave();
        var scene = Active = new Scene(entry.Name);
        World.Current.SceneStart = World.Current.GameNow;
        if (entry.IsPlace) World.Current.Views.Marks.All.Clear(); // they lay on another floor
        entry.Build(scene);
        if (entry.IsPlace)
        {
            World.Current.Views.Place++;
            Library.EndVisit();
        }
        SceneLoaded?.Invoke(scene);
        return scene;
    }

    public SceneLoad Begin(SceneEntry entry, bool inBackground)
    {
        var preload = !entry.IsPlace ? Task.CompletedTask : inBackground ? Task.Run(entry.Read) : Inline(entry.Read);
        var load = new SceneLoad(entry, preload);
        coming.Add(load);
        return load;
    }

    private static Task Inline(Action read)
    {
        try { read(); return Task.CompletedTask; }
        catch (Exception error) { return Task.FromException(error); }
    }

    public void Advance(World world)
    {
        for (int i = 0; i < coming.Count; i++)
        {
            var load = coming[i];
            if (!load.Preload.IsCompleted || !load.AllowActivation) continue;
            coming.RemoveAt(i--);
            if (load.Preload.Exception is { } error) world.Report($"scene '{load.Entry.Name}'", error.InnerException ?? error);
            try { load.Scene = Enter(load.Entry); }
            catch (Exception broken) { world.Report($"scene '{load.Entry.Name}'", broken); }
            load.IsDone = true;
        }
    }

    private void Leave()
    {
        Active?.Clear();
        Active = null;
    }

    public void Clear()
    {
        Leave();
        Lasting.Clear();
    }
}
