namespace LastOrders.Engine;

/// <summary>Something drawn at its object's pose, smoothly between the states in which the game left it.</summary>
public abstract class View : Component
{
    private Material[]? materials;
    private readonly HashSet<string> hidden = [];

    /// <summary>Switched off, it isn't drawn and casts no shadow; a camera's hook can do so for that camera alone.</summary>
    public bool IsShown { get; set; } = true;

    public bool CastsShadow { get; set; } = true;

    /// <summary>Light around the edges: a hit, something to grab. The alpha is its strength.</summary>
    public Vector4 Highlight { get; set; }

    /// <summary>Some camera has it in its field of view; walls don't count.</summary>
    public bool IsVisible { get; internal set; }

    /// <summary>In the world, with room for any turn.</summary>
    public abstract Bounds Bounds { get; }

    public abstract Mesh? Mesh { get; set; }

    public IReadOnlyList<Material> Materials => materials ?? Mesh?.Materials ?? [];

    /// <summary>0 while it looks like every other object with this mesh.</summary>
    internal int LookVersion { get; private set; }

    /// <summary>Gives this object a material of its own, by name or the first one, and returns it for changes.</summary>
    public Material OwnMaterial(string? name = null)
    {
        var shared = Mesh?.Materials ?? throw new InvalidOperationException($"{this} has no mesh.");
        materials ??= [.. shared];
        int at = name is null ? 0 : Array.FindIndex(materials, m => m.Name == name);
        if (at < 0) throw new ArgumentException($"{this} has no material '{name}'. Known: {string.Join(", ", materials.Select(m => m.Name))}.");
        if (materials[at] == shared[at]) materials[at] = shared[at].Copy();
        LookVersion++;
        return materials[at];
    }

    /// <summary>Leaves out a part of the mesh, such as the "hair" under a hat.</summary>
    public void Hide(string part)
    {
        if (hidden.Add(part)) LookVersion++;
    }

    public void Show(string part)
    {
        if (hidden.Remove(part)) LookVersion++;
    }

    internal bool IsHidden(string part) => hidden.Contains(part);

    protected override void OnEnabled() => World.Current.Views.Shown.Add(this);
    protected override void OnDisabled() => World.Current.Views.Shown.Remove(this);
}
