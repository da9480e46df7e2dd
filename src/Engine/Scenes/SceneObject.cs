namespace LastOrders.Engine;

/// <summary>
/// A thing in a scene: a place in the tree, a pose, and components that do its work. The topmost object of a tree is an
/// identity: everything below one root belongs to the same character or prop.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<Component> components = [];
    private readonly List<SceneObject> children = [];
    private bool activeSelf = true;

    public SceneObject(string name = "", params ReadOnlySpan<Component> components)
    {
        Name = name;
        foreach (var component in components) Add(component);
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>0 to 31; decides who collides with whom and who is seen by a query.</summary>
    public int Layer { get; set { field = value; TellOfMove(); } }

    /// <summary>What any of its components overrides, for whoever has news.</summary>
    internal Hook Hooks { get; private set; }

    /// <summary>The layers of colliders that matter to any of its trigger hooks.</summary>
    internal uint Heeds { get; private set; }

    public SceneObject? Parent { get; private set; }
    public Listed<SceneObject> Children => new(children);
    public Listed<Component> Components => new(components);

    /// <summary>Null while the object is being built and belongs to no scene yet.</summary>
    public Scene? Scene { get; private set; }

    public SceneObject Root
    {
        get
        {
            var top = this;
            while (top.Parent is { } parent) top = parent;
            return top;
        }
    }

    public bool ActiveSelf => activeSelf;

    /// <summary>Active itself and below active parents only, in a scene.</summary>
    public bool IsActive { get; private set; }

    public void SetActive(bool active)
    {
        if (activeSelf == active || IsDestroyed) return;
        activeSelf = active;
        RefreshActivity();
    }

    /// <summary>Adds a component; in a scene its creation hook runs inside this call.</summary>
    public T Add<T>(T component) where T : Component
    {
        component.Attach(this);
        components.Add(component);
        Hooks |= component.Hooks;
        if ((Heeds | component.Heeds) != Heeds)
        {
            Heeds |= component.Heeds;
            MarkMoved(); // the colliders here and below keep what is heeded
        }
        if (IsActive) component.Begin();
        return component;
    }

    /// <summary>Puts an object below this one; by default at the local pose it was built with.</summary>
    public SceneObject Add(SceneObject child, bool keepWorldPose = false)
    {
        child.SetParent(this, keepWorldPose);
        return child;
    }

    public void SetParent(SceneObject? parent, bool keepWorldPose = true)
    {
        if (parent == Parent) return;
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"'{Name}' can't hang below itself ('{parent!.Name}').");

        var (position, rotation, scale) = (Position, Rotation, Scale);
        if (Parent is not null) Parent.children.Remove(this);
        else Scene?.RemoveRoot(this);
        Parent = parent;
        if (parent is not null) parent.children.Add(this);
        else Scene?.AddRoot(this);
        MarkMoved();
        if (keepWorldPose)
        {
            (Position, Rotation) = (position, rotation);
            LocalScale = parent is null ? scale : scale / parent.Scale;
        }
        Settle();
        if (parent?.Scene is { } scene && scene != Scene) EnterScene(scene);
        else RefreshActivity();
    }

    /// <summary>Ends the object and all below it: when this frame is over, or after some game seconds.</summary>
    public void Destroy(float after = 0)
    {
        if (IsDestroyed) return;
        if (Scene is null) DestroyNow();
        else World.Current.DestroyLater(this, after);
    }

    public void DestroyNow()
    {
        if (IsDestroyed) return;
        // What a hook does meanwhile may take others out of these lists.
        for (int i = children.Count; --i >= 0; i = Math.Min(i, children.Count)) children[i].DestroyNow();
        for (int i = components.Count; --i >= 0; i = Math.Min(i, components.Count)) components[i].End();
        components.Clear();
        IsActive = false;
        IsDestroyed = true;
        if (Parent is not null) Parent.children.Remove(this);
        else Scene?.RemoveRoot(this);
        Parent = null;
    }

    internal void Forget(Component component)
    {
        components.Remove(component);
        (Hooks, Heeds) = (Hook.None, 0);
        foreach (var left in components) (Hooks, Heeds) = (Hooks | left.Hooks, Heeds | left.Heeds);
    }

    internal void EnterScene(Scene scene)
    {
        JoinScene(scene);
        RefreshActivity();
    }

    internal void JoinScene(Scene scene)
    {
        Scene = scene;
        Settle();
        foreach (var child in children) child.JoinScene(scene);
    }

    /// <summary>Everything that becomes active is created first and only then enabled, so that neighbours find each other ready.</summary>
    internal static void ActivateTogether(IReadOnlyList<SceneObject> group)
    {
        var woken = idle.Get();
        foreach (var thing in group)
            if (thing.ShouldBeActive && !thing.IsActive) thing.Activate(woken);
        Begin(woken);
    }

    private static readonly Lists idle = new(); // lamps that blink switch something on in every second frame

    private sealed class Lists : BasePool<List<Component>>
    {
        protected override List<Component> Create() => [];
    }

    private static void Begin(List<Component> woken)
    {
        foreach (var component in woken) component.Create();
        foreach (var component in woken) component.RefreshEnabled();
        woken.Clear();
        idle.Return(woken);
    }

    private bool ShouldBeActive => activeSelf && Scene is not null && (Parent?.IsActive ?? true);

    private void RefreshActivity()
    {
        if (ShouldBeActive == IsActive) return;
        if (IsActive) Deactivate();
        else
        {
            var woken = idle.Get();
            Activate(woken);
            Begin(woken);
        }
    }

    private void Activate(List<Component> woken)
    {
        IsActive = true;
        woken.AddRange(components);
        foreach (var child in children)
            if (child.activeSelf) child.Activate(woken);
    }

    private void Deactivate()
    {
        IsActive = false;
        for (int i = components.Count; --i >= 0; i = Math.Min(i, components.Count))
        {
            var component = components[i];
            component.RefreshEnabled();
            component.StopAll();
        }
        for (int i = children.Count; --i >= 0; i = Math.Min(i, children.Count))
            if (children[i].IsActive) children[i].Deactivate();
    }

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";

    // Finding components by class or interface, and objects by name.

    /// <summary>The first component of this kind on the object itself.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T wanted) return wanted;
        return null;
    }

    public bool Has<T>() where T : class => Get<T>() is not null;

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add(new T());

    /// <summary>The first one on this object or below it, depth first. Inactive objects count only where asked.</summary>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
            if ((inactive || child.activeSelf) && child.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    /// <inheritdoc cref="GetBelow{T}"/>
    public bool HasBelow<T>(bool inactive = false) where T : class => GetBelow<T>(inactive) is not null;

    public List<T> GetAllBelow<T>(bool inactive = false) where T : class
    {
        List<T> found = [];
        Collect(found, inactive);
        return found;
    }

    /// <summary>The first one on this object or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>A direct child by its exact name.</summary>
    public SceneObject? Child(string name)
    {
        foreach (var child in children)
            if (child.Name == name) return child;
        return HasEveryPart ? MakePart(name) : null;
    }

    /// <summary>The first object of this exact name below this one, depth first, inactive ones included.</summary>
    public SceneObject? Below(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name) return child;
            if (child.Below(name) is { } found) return found;
        }
        return HasEveryPart ? MakePart(name) : null;
    }

    /// <summary>
    /// It stands in for a model that can't be read. Whoever asks for a part or a marker of that one finds it, as a crumb in the middle of the crate.
    /// </summary>
    internal bool HasEveryPart { get; init; }

    private SceneObject? MakePart(string name) =>
        name.StartsWith("part.", StringComparison.Ordinal) || name.StartsWith("marker.", StringComparison.Ordinal)
            ? Add(new SceneObject(name, new MeshView(Shapes.Missing)) { HasEveryPart = true, LocalScale = new(0.02f) }) : null;

    internal void Collect<T>(List<T> found, bool inactive) where T : class
    {
        foreach (var component in components)
            if (component is T wanted) found.Add(wanted);
        foreach (var child in children)
            if (inactive || child.activeSelf) child.Collect(found, inactive);
    }
}
