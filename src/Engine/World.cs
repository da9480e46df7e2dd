namespace LastOrders.Engine;

/// <summary>
/// One running game: its clock, scenes, physics and everything in them. Static helpers (<see cref="Time"/>,
/// <see cref="Scenes"/>, <see cref="Physics"/>) speak for the current world. A process can host several, one after the other.
/// </summary>
public sealed partial class World : IDisposable
{
    private static World? current;
    private static readonly List<Action> fresh = [];
    private readonly List<EngineObject> dying = [];

    public World(int seed = 1)
    {
        if (current is not null) throw new InvalidOperationException("The last world is still running: dispose it first.");
        current = this;
        Seed = seed;
        Random = new Random(seed);
        foreach (var reset in fresh) reset();
    }

    public static World Current => current ?? throw new InvalidOperationException("No world is running.");
    public static bool IsRunning => current is not null;

    public int Seed { get; }

    /// <summary>Somebody watches: loads happen beside the picture instead of at once.</summary>
    public bool HasWindow { get; init; }

    /// <summary>Somebody in the game wants the program to end; the window obeys.</summary>
    public bool LeavingAsked { get; set; }

    /// <summary>Counts what hooks threw; a test can demand that it stays 0.</summary>
    public int Errors { get; private set; }

    internal Random Random { get; }
    internal HookLists Hooks { get; } = new();
    internal RoutineRunner Routines { get; } = new();
    internal MainThread MainThread { get; } = new();
    internal TweenRunner Tweens { get; } = new();
    internal SceneSet SceneSet { get; } = new();
    internal PhysicsWorld Physics { get; } = new();
    internal Views Views { get; } = new();
    internal InputState Input { get; } = new();
    internal TrackedDevice Device { get; } = new();
    internal SoundStage Sound { get; } = new();
    internal Crowd Crowd { get; } = new();

    /// <summary>
    /// Called at once and for every later world, for what a static field holds on to. The fields themselves begin anew by
    /// <see cref="Renews"/>.
    /// </summary>
    public static void OnFresh(Action reset)
    {
        fresh.Add(reset);
        reset();
    }

    public void Dispose()
    {
        if (current != this) return;
        MainThread.Enter();
        SceneSet.Clear();
        Physics.Dispose();
        MainThread.Leave();
        current = null;
    }

    public void Quit() => Hooks.Quit(this);
    public void Focus(bool focused) => Hooks.Focus(this, focused);

    /// <summary>Calls a hook; what it throws is logged and the rest of the frame goes on.</summary>
    internal void Guard(Component component, Action<Component> hook)
    {
        try { hook(component); }
        catch (Exception error) { Report(component, error); }
    }

    /// <inheritdoc cref="Guard(Component, Action{Component})"/>
    internal void Guard<T>(Component component, Action<Component, T> hook, T about)
    {
        try { hook(component, about); }
        catch (Exception error) { Report(component, error); }
    }

    internal void Report(object where, Exception error)
    {
        Errors++;
        Log.Error("World", $"{where}: {error}");
    }

    internal void DestroyLater(EngineObject thing, float after)
    {
        if (after <= 0) dying.Add(thing);
        else Routines.Start(new Routine(null, WaitThenDestroy(thing, after)));
    }

    private static IEnumerator<Wait> WaitThenDestroy(EngineObject thing, float after)
    {
        yield return Wait.Seconds(after);
        End(thing);
    }

    private void BuryTheDead()
    {
        for (int i = 0; i < dying.Count; i++) End(dying[i]);
        dying.Clear();
    }

    private static void End(EngineObject thing)
    {
        if (thing is SceneObject sceneObject) sceneObject.DestroyNow();
        else if (thing is Component component) component.DestroyNow();
    }
}
