namespace LastOrders.Engine;

/// <summary>How a scene comes to be: its fixed index, its name, and what stands in it.</summary>
/// <param name="Preload">Reads what the scene will need, on another thread where there is a picture to keep moving.</param>
public sealed record SceneEntry(int Index, string Name, Action<Scene> Build, Action? Preload = null)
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
    internal SceneLoad(SceneEntry entry, bool additive, Task preload) => (Entry, Additive, Preload) = (entry, additive, preload);

    internal SceneEntry Entry { get; }
    internal bool Additive { get; }
    internal Task Preload { get; }

    public float Progress => IsDone ? 1 : Preload.IsCompleted ? 0.9f : 0.45f;
    public bool IsDone { get; internal set; }

    /// <summary>Switched off, the scene waits at 0.9 until it is switched on.</summary>
    public bool AllowActivation { get; set; } = true;

    public Scene? Scene { get; internal set; }
}

internal sealed class SceneSet
{
    private readonly List<SceneEntry> entries = [];
    private readonly List<Scene> loaded = [];
    private readonly List<SceneLoad> coming = [];

    public Scene Lasting { get; } = new("(lasting)", -1);
    public Scene? Active { get; private set; }
    public IReadOnlyList<Scene> Loaded => loaded;
    public event Action<Scene>? SceneLoaded;
    public event Action<Scene>? ActiveChanged;

    public void Register(SceneEntry entry) => entries.Add(entry);

    public SceneEntry Find(string name) =>
        entries.Find(e => e.Name == name) ?? throw new ArgumentException($"There is no scene '{name}'. Known: {string.Join(", ", entries.Select(e => e.Name))}.");

    /// <summary>The old scene ends, hooks and all, before the first object of the new one exists.</summary>
    public Scene Enter(SceneEntry entry, bool additive)
    {
        if (!additive) Clear(keepLasting: true);
        var scene = new Scene(entry.Name, entry.Index);
        loaded.Add(scene);
        bool first = !additive || Active is null;
        if (first)
        {
            Active = scene;
            World.Current.SceneStart = World.Current.GameNow;
        }
        entry.Build(scene);
        if (entry.IsPlace)
        {
            World.Current.Views.Place++;
            Library.EndVisit();
        }
        if (first) ActiveChanged?.Invoke(scene);
        SceneLoaded?.Invoke(scene);
        return scene;
    }

    public SceneLoad Begin(SceneEntry entry, bool additive, bool inBackground)
    {
        var preload = !entry.IsPlace ? Task.CompletedTask : inBackground ? Task.Run(entry.Read) : Inline(entry.Read);
        var load = new SceneLoad(entry, additive, preload);
        coming.Add(load);
        return load;
    }

    private static Task Inline(Action read)
    {
        try { read(); return Task.CompletedTask; }
        catch (Exception error) { return Task.FromException(error); }
    }

    public void Unload(Scene scene)
    {
        scene.Clear();
        loaded.Remove(scene);
        if (Active == scene) Active = loaded.LastOrDefault();
    }

    public void Advance(World world)
    {
        for (int i = 0; i < coming.Count; i++)
        {
            var load = coming[i];
            if (!load.Preload.IsCompleted || !load.AllowActivation) continue;
            coming.RemoveAt(i--);
            if (load.Preload.Exception is { } error) world.Report($"scene '{load.Entry.Name}'", error.InnerException ?? error);
            try { load.Scene = Enter(load.Entry, load.Additive); }
            catch (Exception broken) { world.Report($"scene '{load.Entry.Name}'", broken); }
            load.IsDone = true;
        }
    }

    public void Clear(bool keepLasting = false)
    {
        foreach (var scene in loaded.ToArray()) Unload(scene);
        if (!keepLasting) Lasting.Clear();
    }
}
