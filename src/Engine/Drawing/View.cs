namespace LastOrders.Engine;

/// <summary>Something drawn at its object's pose, smoothly between the states in which the game left it.</summary>
public abstract class View : Component
{
    private Material[]? materials;
    private readonly HashSet<string> hidden = [];

    /// <summary>Switched off, it isn't drawn and casts no shadow; a camera's hook can do so for that camera alone.</summary>
    public bool IsShown { get; set; } = true;

    public bool CastsShadow { get; set; } = true;

    /// <summary>Its shadow has its own outline: the box that otherwise stands for a thing would be seen, on the thing itself.</summary>
    public bool HasOwnShadow { get; set; }

    /// <summary>The colour of a line round it: something to grab. The alpha says how plain it is.</summary>
    public Vector4 Highlight { get; set; }

    /// <summary>Some camera has it in its field of view; walls don't count. As of the end of the last frame.</summary>
    public bool IsVisible => IsShown && IsRunning && World.Current.Views.IsSeen(Bounds);

    /// <summary>In the world, with room for any turn.</summary>
    public abstract Bounds Bounds { get; }

    public abstract Mesh? Mesh { get; set; }

    public IReadOnlyList<Material> Materials => materials ?? Mesh?.Materials ?? [];

    /// <summary>0 while it looks like every other object with this mesh.</summary>
    internal int LookVersion { get; private set; }

    internal bool HasOwnMaterials => materials is not null;

    /// <summary>Gives this object a material of its own, by name or the first one, and returns it for changes.</summary>
    public Material OwnMaterial(string? name = null)
    {
        int at = 0;
        while (name is not null && at < Materials.Count && Materials[at].Name != name) at++;
        return OwnMaterial(at, name);
    }

    /// <summary>The same by its place among them.</summary>
    public Material OwnMaterial(int at) => OwnMaterial(at, at);

    private Material OwnMaterial(int at, object? asked)
    {
        var shared = Mesh?.Materials ?? throw new InvalidOperationException($"{this} has no mesh.");
        materials ??= [.. shared];
        if (Mesh == Shapes.Missing) at = 0;
        if (at < 0 || at >= materials.Length)
            throw new ArgumentException($"{this} has no material '{asked}'. Known: {string.Join(", ", materials.Select(m => m.Name))}.");
        if (materials[at] == shared[at]) materials[at] = shared[at].Copy();
        LookVersion++;
        return materials[at];
    }

    /// <inheritdoc cref="OwnMaterial"/>
    public IEnumerable<Material> OwnMaterials() => (Mesh?.Materials ?? []).Select(shared => OwnMaterial(shared.Name)).ToArray();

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
    internal bool HidesSomething => hidden.Count > 0;

    protected override void OnEnabled() => World.Current.Views.Shown.Add(this);
    protected override void OnDisabled() => World.Current.Views.Shown.Remove(this);
}

/// <summary>Shows a stiff mesh: furniture, bottles, rooms.</summary>
public sealed class MeshView : View
{
    public MeshView() { }
    public MeshView(Mesh mesh) => Mesh = mesh;

    public override Mesh? Mesh { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (Mesh is null) return new Bounds(Object.Position, Object.Position);
            if (Mesh.HasBakedLight) return new Bounds(Object.ToWorld(Mesh.Bounds.Min), Object.ToWorld(Mesh.Bounds.Max)); // rooms never turn
            var reach = new Vector3((Mesh.Bounds.Size * Object.Scale).Length() / 2);
            var center = Object.ToWorld(Mesh.Bounds.Center);
            return new Bounds(center - reach, center + reach);
        }
    }
}

/// <summary>Shows a mesh whose corners are written anew for every picture: ropes, cloth, jelly.</summary>
/// <param name="mesh">As it lies at the beginning. Its triangles and materials stay.</param>
/// <param name="write">Fills the corners; told how far the picture is between the last two physics states, 0 to 1.</param>
public sealed class LiveView(Mesh mesh, Action<Vertex[], float> write) : View
{
    private readonly Vertex[] corners = [.. mesh.Vertices];
    private int picture = -1;

    public override Mesh? Mesh { get; set; } = mesh;

    /// <summary>Corners are written in the object's space, not in the world's.</summary>
    public bool isLocal;

    /// <summary>Where it is now, in the world, with room for a step. Whoever moves the corners keeps it up to date.</summary>
    public Bounds Around { get; set; } = mesh.Bounds;

    public override Bounds Bounds => Around;

    /// <summary>In the world, as the last step has left them.</summary>
    internal Vector3[] CornersNow()
    {
        Vertex[] now = [.. corners];
        write(now, 1);
        return Array.ConvertAll(now, corner => isLocal ? Object.ToWorld(corner.Position) : corner.Position);
    }

    /// <summary>Empty when this picture has them already: shadows and the eye share them.</summary>
    internal ReadOnlySpan<Vertex> Write(World world)
    {
        if (picture == world.Views.Picture) return default;
        picture = world.Views.Picture;
        write(corners, world.BodyBlend);
        return corners;
    }
}
