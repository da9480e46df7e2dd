using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>
/// One ability of a scene object. Its public fields are what content sets; the engine calls the hooks it overrides:
/// created, enabled, started, then every physics step and every frame, and at the end disabled and destroyed.
/// </summary>
public abstract class Component : EngineObject
{
    private SceneObject? host;
    private bool enabled = true;
    private bool created;
    private bool running;

    public SceneObject Object => host ?? Nowhere();

    /// <summary>Apart, so that <see cref="Object"/> costs its askers no call.</summary>
    private SceneObject Nowhere() => throw new InvalidOperationException($"{GetType().Name} is not on an object yet.");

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

    /// <summary>Its place in the line of those who are called, and whether it is left out: see <see cref="Doze"/>.</summary>
    internal int PlaceInLine { get; set; }

    /// <inheritdoc cref="PlaceInLine"/>
    internal bool Dozes { get; private set; }

    /// <summary>
    /// Nothing happens here by itself: <see cref="OnFrame"/> isn't called until somebody says <see cref="Rouse"/>. For what a place has hundreds of.
    /// </summary>
    protected void Doze()
    {
        if (Dozes || !running) return;
        Dozes = true;
        World.Current.Hooks.Doze(this, true);
    }

    /// <summary>Its frames go on, in the same order as before.</summary>
    public void Rouse()
    {
        if (!Dozes) return;
        Dozes = false;
        if (running) World.Current.Hooks.Doze(this, false);
    }

    /// <summary>From now on it is roused whenever that object moves.</summary>
    protected void RouseWith(SceneObject thing) => thing.Moved += Rouse;

    /// <summary>The layers of colliders that its trigger hooks care for.</summary>
    internal uint Heeds { get; private set; }

    /// <summary>The same, where each one is told whom it shall care for: asked once, when it comes onto its object. See <see cref="HeedsAttribute"/>.</summary>
    protected virtual uint Heeded => Physics.AllLayers;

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
        (Hooks, _, Heeds) = HookSet.Of(this);
        Heeds &= Heeded;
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
        Dozes = false;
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

    private bool isSeen;

    private void TellWhetherSeen()
    {
        bool before = isSeen;
        isSeen = Get<View>() is { IsVisible: true };
        if (isSeen != before) OnVisible(isSeen);
    }

    // What the engine calls. A hook costs nothing where it isn't overridden.

    /// <summary>Once, when the object first becomes active in a scene. Neighbours exist, but may not be created yet.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Once, before the first step or frame in which the component is enabled; all of a scene have been created.</summary>
    protected virtual void OnStart() { }

    /// <summary>Every physics step (0.02 s), before the bodies are moved.</summary>
    protected virtual void OnStep() { }

    /// <summary>After all step calls and right before the solver runs: muscles and drives set their targets here.</summary>
    protected virtual void OnBeforeSolver() { }

    /// <summary>Right after the solver, before contacts are told.</summary>
    protected virtual void OnAfterSolver() { }

    /// <summary>Every game frame, 72 a second.</summary>
    protected virtual void OnFrame() { }

    /// <summary>Every game frame after the frame calls and routines: animators, then whatever bends their poses.</summary>
    protected virtual void OnAnimate() { }

    /// <summary>Every game frame after the animation.</summary>
    protected virtual void OnLateFrame() { }

    protected virtual void OnDisabled() { }
    protected virtual void OnDestroyed() { }

    /// <summary>The window gained or lost the focus.</summary>
    protected virtual void OnFocus(bool focused) { }

    protected virtual void OnQuit() { }

    /// <summary>Two solid colliders met, one of them on this object or its body. Told after the step, once per pair.</summary>
    protected virtual void OnContactBegin(Contact contact) { }

    protected virtual void OnContactStay(Contact contact) { }
    protected virtual void OnContactEnd(Contact contact) { }

    /// <summary>A collider entered a trigger on this object, or a collider of this object or its body entered that trigger.</summary>
    protected virtual void OnTriggerEnter(Collider other) { }

    protected virtual void OnTriggerStay(Collider other) { }

    /// <summary>Not told for a collider that was destroyed inside.</summary>
    protected virtual void OnTriggerExit(Collider other) { }

    /// <summary>A particle met a collider: told to the struck object with the emitter's object, and the other way round.</summary>
    protected virtual void OnParticleHit(SceneObject other) { }

    /// <summary>The object's picture came into the view of any camera, or left the last one.</summary>
    protected virtual void OnVisible(bool visible) { }

    /// <summary>The hooks as calls that the engine can make on any component.</summary>
    internal static class Calls
    {
        public static readonly Action<Component> Created = static c => c.OnCreated();
        public static readonly Action<Component> Enabled = static c => c.OnEnabled();
        public static readonly Action<Component> Start = static c => c.OnStart();
        public static readonly Action<Component> Step = static c => c.OnStep();
        public static readonly Action<Component> BeforeSolver = static c => c.OnBeforeSolver();
        public static readonly Action<Component> AfterSolver = static c => c.OnAfterSolver();
        public static readonly Action<Component> Frame = static c => c.OnFrame();
        public static readonly Action<Component> Animate = static c => c.OnAnimate();
        public static readonly Action<Component> LateFrame = static c => c.OnLateFrame();
        public static readonly Action<Component> Disabled = static c => c.OnDisabled();
        public static readonly Action<Component> Destroyed = static c => c.OnDestroyed();
        public static readonly Action<Component> Quit = static c => c.OnQuit();
        public static readonly Action<Component> Focused = static c => c.OnFocus(true);
        public static readonly Action<Component> Unfocused = static c => c.OnFocus(false);
        public static readonly Action<Component> Visible = static c => c.TellWhetherSeen();
        public static readonly Action<Component, Contact> ContactBegin = static (c, contact) => c.OnContactBegin(contact);
        public static readonly Action<Component, Contact> ContactStay = static (c, contact) => c.OnContactStay(contact);
        public static readonly Action<Component, Contact> ContactEnd = static (c, contact) => c.OnContactEnd(contact);
        public static readonly Action<Component, Collider> TriggerEnter = static (c, other) => c.OnTriggerEnter(other);
        public static readonly Action<Component, Collider> TriggerStay = static (c, other) => c.OnTriggerStay(other);
        public static readonly Action<Component, Collider> TriggerExit = static (c, other) => c.OnTriggerExit(other);
        public static readonly Action<Component, SceneObject> ParticleHit = static (c, other) => c.OnParticleHit(other);
    }

    // Sequences that run on a component and end with its object.

    private List<Routine>? routines;

    /// <summary>Starts a sequence; it runs at once up to its first wait, inside this call.</summary>
    public Routine Run(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (IsDestroyed || !Object.IsActive)
        {
            string what = steps.GetType().Name.Split('<', '>') is [_, { Length: > 0 } name, ..] ? name : "a routine";
            Log.Warn("Routine", $"{this} can't run {what} while its object is inactive.");
            routine.Stop();
            return routine;
        }
        (routines ??= []).Add(routine);
        World.Current.Routines.Start(routine);
        return routine;
    }

    /// <summary>Calls a method after some game seconds, unless its routine is stopped before.</summary>
    public Routine After(float seconds, Action call) => Run(CallLater(seconds, call));

    public void StopAll()
    {
        if (routines is null) return;
        foreach (var routine in routines.ToArray()) routine.Stop();
        routines.Clear();
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    private static IEnumerator<Wait> CallLater(float seconds, Action call)
    {
        yield return Wait.Seconds(seconds);
        call();
    }
}

/// <summary>What scene objects and components share: a name, an identity and an end.</summary>
public abstract class EngineObject
{
    private static int lastId;

    static EngineObject() => World.OnFresh(static () => lastId = 0); // who may look only in every third frame goes by his number

    public int Id { get; } = Interlocked.Increment(ref lastId);

    /// <summary>All that were made in this world, with their components.</summary>
    internal static int Made => lastId;

    /// <summary>True as soon as the object has left the game; ask through <see cref="Existence.Exists"/>.</summary>
    public bool IsDestroyed { get; internal set; }
}

/// <summary>
/// The one way to ask whether something is still there. A destroyed object stays referenced by static fields and lists
/// until somebody drops it, so a plain null test is not enough.
/// </summary>
public static class Existence
{
    /// <summary>Nearly all who are asked about are known to be engine objects: no look at their class is needed.</summary>
    [OverloadResolutionPriority(1)]
    public static bool Exists([NotNullWhen(true)] this EngineObject? thing) => thing is { IsDestroyed: false };

    public static bool Exists<T>([NotNullWhen(true)] this T? thing) where T : class =>
        thing is not null && thing is not EngineObject { IsDestroyed: true };

    /// <summary>Null once the thing is destroyed, so that <c>?.</c> and <c>??</c> can be used on it.</summary>
    public static T? OrNull<T>(this T? thing) where T : class => thing.Exists() ? thing : null;
}
