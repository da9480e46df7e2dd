namespace LastOrders.Engine;

/// <summary>What the engine calls. A hook costs nothing where it isn't overridden.</summary>
public abstract partial class Component
{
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
        public static readonly Action<Component> Seen = static c => c.OnVisible(true);
        public static readonly Action<Component> Unseen = static c => c.OnVisible(false);
        public static readonly Action<Component, Contact> ContactBegin = static (c, contact) => c.OnContactBegin(contact);
        public static readonly Action<Component, Contact> ContactStay = static (c, contact) => c.OnContactStay(contact);
        public static readonly Action<Component, Contact> ContactEnd = static (c, contact) => c.OnContactEnd(contact);
        public static readonly Action<Component, Collider> TriggerEnter = static (c, other) => c.OnTriggerEnter(other);
        public static readonly Action<Component, Collider> TriggerStay = static (c, other) => c.OnTriggerStay(other);
        public static readonly Action<Component, Collider> TriggerExit = static (c, other) => c.OnTriggerExit(other);
        public static readonly Action<Component, SceneObject> ParticleHit = static (c, other) => c.OnParticleHit(other);
    }
}
