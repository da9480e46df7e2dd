namespace LastOrders.Engine;

/// <summary>
/// One ability of a scene object. Its public fields are what content sets; the engine calls the hooks it overrides:
/// created, enabled, started, then every physics step and every frame, and at the end disabled and destroyed.
/// </summary>
public abstract partial class Component : EngineObject
{
    private SceneObject? host;
    private bool enabled = true;
    private bool created;
    private bool running;

    public SceneObject Object => host ?? throw new InvalidOperationException($"{GetType().Name} is not on an object yet.");

    /// <summary>Switched off, it gets no frame or step calls, but still contacts and triggers; its routines go on.</summary>
    public bool Enabled
    {
        get => enabled;
        set { enabled = value; RefreshEnabled(); }
    }

    /// <summary>Enabled, and its object active.</summary>
    public bool IsRunning => running;

    internal bool Started { get; set; }

    /// <summary>What it overrides.</summary>
    internal Hook Hooks { get; private set; }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Ends this component alone, when the frame is over or after some game seconds.</summary>
    public void Destroy(float after = 0)
    {
        if (IsDestroyed) return;
        if (host?.Scene is null) DestroyNow();
        else World.Current.DestroyLater(this, after);
    }

    public void DestroyNow()
    {
        if (IsDestroyed) return;
        End();
        host?.Forget(this);
    }

    internal void Attach(SceneObject owner)
    {
        if (host is not null) throw new InvalidOperationException($"{GetType().Name} already belongs to '{host}'.");
        host = owner;
        Hooks = HookSet.Of(this).Hooks;
    }

    internal void Begin()
    {
        Create();
        RefreshEnabled();
    }

    internal void Create()
    {
        if (created || IsDestroyed || !Object.IsActive) return;
        created = true;
        World.Current.Guard(this, Calls.Created);
    }

    internal void RefreshEnabled()
    {
        bool shouldRun = enabled && created && !IsDestroyed && Object.IsActive;
        if (shouldRun == running) return;
        running = shouldRun;
        if (running)
        {
            World.Current.Hooks.Add(this);
            World.Current.Guard(this, Calls.Enabled);
        }
        else
        {
            World.Current.Hooks.Remove(this);
            World.Current.Guard(this, Calls.Disabled);
        }
    }

    internal void End()
    {
        if (IsDestroyed) return;
        if (running)
        {
            running = false;
            World.Current.Hooks.Remove(this);
            World.Current.Guard(this, Calls.Disabled);
        }
        StopAll();
        if (created) World.Current.Guard(this, Calls.Destroyed);
        IsDestroyed = true;
    }

    public override string ToString() => $"{GetType().Name} on '{host}'";
}
