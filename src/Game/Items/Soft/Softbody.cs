namespace LastOrders;

/// <summary>Ties bodies together with springs. The settings of the last <see cref="Init"/> hold for all that follows.</summary>
public static class Softbody
{
    public enum ColliderShape { Box, Sphere }

    public static ColliderShape Shape;
    public static float ColliderSize, RigidbodyMass, Spring, Damper;
    public static Freeze Constraints;

    /// <summary>Draws a line along each spring.</summary>
    public static bool ViewLines;

    public static void Init(ColliderShape shape, float collidersize, float rigidbodymass, float spring, float damper, Freeze constraints,
        bool viewlines = false) =>
        (Shape, ColliderSize, RigidbodyMass, Spring, Damper, Constraints, ViewLines) =
            (shape, collidersize, rigidbodymass, spring, damper, constraints, viewlines);

    /// <summary>An edge for a box, a radius for a ball.</summary>
    public static RigidBody AddCollider(SceneObject go)
    {
        if (Shape == ColliderShape.Sphere) go.Add(new SphereCollider { Radius = ColliderSize });
        else if (Shape == ColliderShape.Box) go.Add(new BoxCollider { Size = new(ColliderSize) });
        return go.Add(new RigidBody { Mass = RigidbodyMass, AngularDamping = 10, Freeze = Constraints });
    }

    /// <summary>Keeps the two as they are to each other now.</summary>
    public static SpringJoint AddSpring(SceneObject go1, SceneObject go2)
    {
        if (ViewLines) AddLine(go1, go2);
        return go1.Add(new SpringJoint { Connected = go2.Get<RigidBody>(), Spring = Spring, Damper = Damper });
    }

    public static void AddLine(SceneObject go1, SceneObject go2) => go1.Add(new SpringLine { to = go2 });

    /// <summary>Large enough to be met they overlap, and would push each other apart.</summary>
    internal static void PassEachOther(SceneObject[] parts)
    {
        for (int i = 0; i < parts.Length; i++)
            for (int j = i + 1; j < parts.Length; j++) Physics.Ignore(parts[i].Get<Collider>()!, parts[j].Get<Collider>()!);
    }
}

/// <summary>A spring that one sees, also inside of what it holds together: for whoever builds soft things.</summary>
public sealed class SpringLine : Component
{
    private static readonly Vector4 Colour = new(1, 0.1f, 0.8f, 1);

    public required SceneObject to;

    protected override void OnLateFrame() => Overlay.Line(Object.Position, to.Position, Colour);
}

/// <summary>Eight corners on springs. A, B, F and E are one face; D, C, G and H lie opposite.</summary>
public sealed class BoneCube : Component
{
    public required SceneObject A, B, C, D, E, F, G, H;
    public float Spring = 100, Damper = 0.2f, ColliderSize = 0.002f, RigidbodyMass = 1;
    public Softbody.ColliderShape Shape = Softbody.ColliderShape.Box;

    /// <inheritdoc cref="Softbody.ViewLines"/>
    public bool ViewLines = GameGlobeData.debugMode;

    protected override void OnStart()
    {
        Softbody.Init(Shape, ColliderSize, RigidbodyMass, Spring, Damper, Freeze.None, ViewLines);
        SceneObject[] corners = [A, B, C, D, E, F, G, H];
        foreach (var corner in corners) Softbody.AddCollider(corner);
        Softbody.PassEachOther(corners);
        foreach (var (from, to) in (ReadOnlySpan<(SceneObject, SceneObject)>)
            [(A, D), (B, C), (F, G), (E, H), (A, G), (B, H), (F, D), (E, C), (A, B), (B, F), (F, E), (E, A), (D, C), (C, G), (G, H), (H, D)])
            Softbody.AddSpring(from, to);
    }
}

/// <summary>Six points on springs around a middle. It hangs as it is until somebody starts it.</summary>
public sealed class BoneSphere : Component
{
    public required SceneObject root, x, x2, y, y2, z, z2;
    public float Spring = 100, Damper = 0.2f, ColliderSize = 0.002f, RigidbodyMass = 1;
    public Softbody.ColliderShape Shape = Softbody.ColliderShape.Sphere;

    /// <inheritdoc cref="Softbody.ViewLines"/>
    public bool ViewLines = GameGlobeData.debugMode;

    private bool _canStartPhysics = true;

    public void StartSoftBodyPhysics()
    {
        if (!_canStartPhysics) return;
        _canStartPhysics = false;
        Softbody.Init(Shape, ColliderSize, RigidbodyMass, Spring, Damper, Freeze.Turn, ViewLines);
        SceneObject[] points = [root, x, x2, y, y2, z, z2];
        foreach (var point in points) Softbody.AddCollider(point);
        Softbody.PassEachOther(points);
        foreach (var point in points.Skip(1)) Softbody.AddSpring(point, root);
    }
}

/// <summary>Wakes a soft ball when somebody or something comes near.</summary>
[Heeds(Layers.PlayerRole, Layers.EnemyRole, Layers.PropsLayer)]
public sealed class StartsWhenTouched : Component
{
    public required BoneSphere bones;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer is Layers.PlayerRole or Layers.EnemyRole or Layers.PropsLayer) bones.StartSoftBodyPhysics();
    }
}

/// <summary>Bends a mesh between eight corners, ordered by x, then y, then z.</summary>
internal static class Lattice
{
    /// <param name="rest">Where the corners are when nothing is bent.</param>
    public static void Bend(Vertex[] source, Vertex[] bent, Bounds rest, ReadOnlySpan<Vector3> p)
    {
        // A polynomial of the cube: its start, three sides, their products. Its slopes turn the normals.
        Vector3 o = p[0], x = p[1] - o, y = p[2] - o, z = p[4] - o;
        Vector3 xy = p[3] - p[1] - p[2] + o, xz = p[5] - p[1] - p[4] + o, yz = p[6] - p[2] - p[4] + o;
        Vector3 xyz = p[7] - p[3] - p[5] - p[6] + p[1] + p[2] + p[4] - o;
        var scale = Vector3.One / rest.Size;
        for (int i = 0; i < bent.Length; i++)
        {
            var u = (source[i].Position - rest.Min) * scale;
            bent[i].Position = o + x * u.X + y * u.Y + z * u.Z + xy * (u.X * u.Y) + xz * (u.X * u.Z) + yz * (u.Y * u.Z) + xyz * (u.X * u.Y * u.Z);
            var dx = (x + xy * u.Y + xz * u.Z + xyz * (u.Y * u.Z)) * scale.X;
            var dy = (y + xy * u.X + yz * u.Z + xyz * (u.X * u.Z)) * scale.Y;
            var dz = (z + xz * u.X + yz * u.Y + xyz * (u.X * u.Y)) * scale.Z;
            var n = source[i].Normal;
            bent[i].Normal = Vector3.Normalize(Vector3.Cross(dy, dz) * n.X + Vector3.Cross(dz, dx) * n.Y + Vector3.Cross(dx, dy) * n.Z);
        }
    }

    /// <summary>One of the eight corners of a box.</summary>
    public static Vector3 Corner(Bounds box, int i) => box.Min + box.Size * new Vector3(i & 1, i >> 1 & 1, i >> 2);
}

/// <summary>Bends a mesh with the eight corners of a soft body: whatever is inside keeps its place between them.</summary>
/// <param name="corner">Where one is in the world: 0 to 7, by x, then y, then z.</param>
public sealed class SoftSkin(Mesh mesh, Func<int, Vector3> corner) : Component
{
    private readonly Vector3[] before = new Vector3[8], now = new Vector3[8], shown = new Vector3[8];
    private Bounds rest;
    private LiveView view = null!;

    protected override void OnCreated()
    {
        rest = new Bounds(Object.ToLocal(corner(0)), Object.ToLocal(corner(7)));
        view = Object.Add(new LiveView(mesh, Write));
        Follow();
        now.CopyTo(before, 0);
    }

    protected override void OnAfterSolver()
    {
        now.CopyTo(before, 0);
        Follow();
    }

    private void Follow()
    {
        for (int i = 0; i < 8; i++) now[i] = corner(i);
        var around = new Bounds(now[0], now[0]);
        foreach (var place in now) around = around.Including(place);
        view.Around = new Bounds(around.Min - rest.Size, around.Max + rest.Size);
    }

    private void Write(Vertex[] bent, float blend)
    {
        for (int i = 0; i < 8; i++) shown[i] = Vector3.Lerp(before[i], now[i], blend);
        Lattice.Bend(mesh.Vertices, bent, rest, shown);
    }
}
