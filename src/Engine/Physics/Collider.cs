using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>A shape that can be touched. It belongs to the nearest body above it, or stands still without one.</summary>
public abstract class Collider : Component
{
    /// <summary>Overlaps are told, nothing is pushed.</summary>
    public bool IsTrigger { get; set => Set(ref field, value); }

    /// <summary>Rays and other queries find it, but nothing is pushed by it, and no contact told.</summary>
    public bool IsOnlySeen { get; init; }

    /// <summary>Of a trigger: steps from one look at who is inside to the next. A wide area round somebody needn't know at once.</summary>
    public int LooksEvery { get; set; } = 1;

    /// <summary>The step of its last look, and where it stood then.</summary>
    internal int LookedAt { get; set; } = int.MinValue / 2;

    /// <inheritdoc cref="LookedAt"/>
    internal (JVector Position, JQuaternion Turn) LookedFrom { get; set; }

    /// <summary>Of a trigger: the box round it, as it last stood. The solver doesn't know it.</summary>
    internal JBoundingBox Box { get; private set; }

    private (JVector Position, JQuaternion Turn)? surroundedAt;

    internal void Surround()
    {
        if (surroundedAt == (solid!.Position, solid.Orientation)) return;
        surroundedAt = (solid.Position, solid.Orientation);
        Box = BoxAt(solid);
    }

    /// <summary>Offset from the object, in its own space.</summary>
    public Vector3 Center { get; set => Set(ref field, value); }

    public Surface Surface { get; set => Set(ref field, value); } = Surface.Default;

    /// <summary>The body that carries it; still known when the collider has just been destroyed.</summary>
    public RigidBody? Body => solid is null && !IsDestroyed ? FindBody() : body;

    public Bounds Bounds
    {
        get
        {
            if (!IsInWorld) return new Bounds(Object.Position, Object.Position);
            var box = BoxAt(solid);
            return new Bounds(box.Min.ToGame(), box.Max.ToGame());
        }
    }

    private JBoundingBox BoxAt(Solid at)
    {
        var box = JBoundingBox.SmallBox;
        foreach (var shape in Shapes)
        {
            shape.CalculateBoundingBox(at.Orientation, at.Position, out var part);
            box = JBoundingBox.CreateMerged(box, part);
        }
        return box;
    }

    /// <summary>The point of the shape nearest to a point; that point itself when it is inside.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        if (!IsInWorld) return Object.Position;
        var (nearest, least) = (point, float.MaxValue);
        var dot = SupportPrimitives.CreatePoint();
        foreach (var shape in Shapes)
        {
            if (!NarrowPhase.Distance(dot, shape, JQuaternion.Identity, solid.Orientation, point.ToSolver(), solid.Position,
                out _, out var found, out _, out float distance)) return point;
            if (distance < least) (nearest, least) = (found.ToGame(), distance);
        }
        return nearest;
    }

    public bool Contains(Vector3 point)
    {
        if (!IsInWorld) return false;
        var turn = JMatrix.CreateFromQuaternion(solid.Orientation);
        foreach (var shape in Shapes)
            if (NarrowPhase.PointTest(shape, turn, solid.Position, point.ToSolver())) return true;
        return false;
    }

    /// <summary>The solver's shapes, in the space of their body.</summary>
    internal List<RigidBodyShape> Shapes { get; } = [];

    /// <summary>Fills <see cref="Shapes"/>, at a place within the body and at the object's size.</summary>
    private protected abstract void Build(Vector3 position, Quaternion rotation, Vector3 scale);

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isStale = true;
        Change();
    }

    // How a collider gets into the solver and follows its object there.

    private Solid? solid;
    private RigidBody? body;
    private HashSet<Collider>? ignored;
    private (Vector3 Position, Quaternion Rotation, Vector3 Scale, int Layer) fit;
    private bool isStale = true;
    private bool isWaiting;

    /// <summary>The solver's body that carries it: that of <see cref="Body"/>, or a still one of its own.</summary>
    internal Solid? Solid => solid;

    [MemberNotNullWhen(true, nameof(solid))]
    private bool IsInWorld
    {
        get
        {
            if (IsRunning) World.Current.Physics.Settle();
            return solid is not null;
        }
    }

    protected override void OnEnabled()
    {
        Object.MovedByGame += Change;
        Change();
    }

    protected override void OnDisabled()
    {
        Object.MovedByGame -= Change;
        Leave();
    }

    protected override void OnDestroyed()
    {
        if (ignored is null) return;
        foreach (var other in ignored) other.ignored?.Remove(this);
        ignored = null;
    }

    internal bool Ignores(Collider other) => ignored is not null && ignored.Contains(other);

    internal void Ignore(Collider other, bool ignore)
    {
        if (ignore) (ignored ??= []).Add(other);
        else ignored?.Remove(other);
        solid?.Release();
    }

    /// <summary>Somebody on the own object or on the one that carries the body wants to know of such news.</summary>
    internal bool Hears(Hook news) => (Object.Hooks & news) != 0 || (body is not null && (body.Object.Hooks & news) != 0);

    /// <summary>The layers whose colliders matter to those who hear this one's triggers.</summary>
    internal uint HeededLayers => body is null ? Object.Heeds : Object.Heeds | body.Object.Heeds;

    /// <summary>Tells a contact or a trigger to the own object and to the one that carries the body.</summary>
    internal void Hear<T>(World world, Hook kind, Action<Component, T> hook, T news)
    {
        if (IsDestroyed) return;
        Tell(Object, world, kind, hook, news);
        if (body.Exists() && body.Object != Object) Tell(body.Object, world, kind, hook, news);
    }

    private static void Tell<T>(SceneObject hearer, World world, Hook kind, Action<Component, T> hook, T news)
    {
        if ((hearer.Hooks & kind) == 0) return;
        var components = hearer.Components;
        for (int i = 0; i < components.Count && hearer.IsActive; i++)
            if ((components[i].Hooks & kind) != 0) world.Guard(components[i], hook, news);
    }

    /// <summary>Brings the solver up to date. A collider with a body only says so when the body must be rebuilt.</summary>
    internal void Settle(PhysicsWorld physics)
    {
        isWaiting = false;
        if (!IsRunning) return;
        var host = FindBody();
        if (solid is not null && host != body) Leave();
        body = host;

        TellWhomItHeeds(physics);
        if (solid is not null) physics.Stirrings.Place(solid);
        var now = FitIn(host?.Object ?? Object);
        if (solid is not null && !isStale && now == fit)
        {
            if (host is null) Place();
            return;
        }
        fit = now;
        isStale = false;
        if (host is not null)
        {
            solid = host.Solid;
            host.Carry(this);
            return;
        }
        if (solid is null)
        {
            solid = physics.Simulation.CreateRigidBody();
            solid.MotionType = MotionType.Static;
        }
        solid.WakeNeighbours();
        solid.ClearShapes(MassInertiaUpdateMode.Preserve);
        BuildAt(Vector3.Zero);
        solid.Friction = Surface.Friction;
        solid.Restitution = Surface.Bounce;
        Place();
        if (!IsTrigger) solid.AddShapes(Shapes, MassInertiaUpdateMode.Preserve);
        physics.Joined(this);
    }

    /// <summary>Builds the shapes for a body whose origin lies at a point of its object's space.</summary>
    internal void BuildAt(Vector3 origin)
    {
        Shapes.Clear();
        Build(fit.Position - origin + Vector3.Transform(Center * fit.Scale, fit.Rotation), fit.Rotation, fit.Scale);
        surroundedAt = null;
        TellWhomItHeeds(World.Current.Physics);
    }

    private const float Thin = 0.15f; // units

    /// <summary>Sweeping a fast body through a step, the solver loses sight of it.</summary>
    internal bool IsThin => this is not SphereCollider and not MeshCollider && Shapes.Count > 0 && Middle() is var (_, least) && least < Thin;

    /// <summary>A ball within the first shape: that is never lost.</summary>
    internal RigidBodyShape AddCore()
    {
        var (middle, least) = Middle();
        var core = new SolidShape(this, new SphereShape(least * 0.45f), middle, Quaternion.Identity) { HeededLayers = HeededLayers };
        Shapes.Add(core);
        return core;
    }

    /// <summary>Of the first shape, with its smallest width.</summary>
    private (Vector3 Middle, float Least) Middle()
    {
        Shapes[0].CalculateBoundingBox(JQuaternion.Identity, JVector.Zero, out var around);
        var size = around.Max - around.Min;
        return (around.Center.ToGame(), MathF.Min(size.X, MathF.Min(size.Y, size.Z)));
    }

    private void TellWhomItHeeds(PhysicsWorld physics)
    {
        uint heeded = HeededLayers;
        foreach (var shape in Shapes)
            if (shape is SolidShape one) one.HeededLayers = heeded;
        if (!IsTrigger) physics.Heed(heeded);
    }

    /// <summary>The body is gone: another one may take its place, or none.</summary>
    internal void Orphan()
    {
        if (solid is null) return;
        World.Current.Physics.Left(this);
        solid = null;
        isStale = true;
        Change();
    }

    private void Leave()
    {
        if (solid is null) return;
        solid.WakeNeighbours();
        if (body is null) World.Current.Physics.Simulation.Remove(solid);
        else body.Drop(this);
        World.Current.Physics.Left(this);
        solid = null;
        isStale = true;
    }

    internal void Change()
    {
        if (isWaiting || !IsRunning || World.Current.Physics.IsWriting) return;
        isWaiting = true;
        World.Current.Physics.Changed(this);
    }

    private void Place()
    {
        if (solid!.Position.ToGame() == Object.Position && solid.Orientation.ToGame() == Object.Rotation) return;
        solid.Position = Object.Position.ToSolver();
        solid.Orientation = Object.Rotation.ToSolver();
    }

    private RigidBody? FindBody()
    {
        for (var at = Object; at is not null; at = at.Parent)
            if (at.Get<RigidBody>() is { Solid: not null } found) return found;
        return null;
    }

    /// <summary>Where this object sits in the space of one above it. Taken from the local poses, so that it is exact.</summary>
    private (Vector3, Quaternion, Vector3, int) FitIn(SceneObject top)
    {
        var (position, rotation) = (Vector3.Zero, Quaternion.Identity);
        for (var at = Object; at != top; at = at.Parent!)
        {
            position = at.LocalPosition + Vector3.Transform(position * at.LocalScale, at.LocalRotation);
            rotation = at.LocalRotation * rotation;
        }
        return (position * top.Scale, rotation, Vector3.Abs(Object.Scale), Object.Layer);
    }
}

/// <summary>What a collider is made of: how it rubs and bounces. Compared by identity.</summary>
public sealed record Surface(string Name, float Friction = 0.6f, float Bounce = 0)
{
    public static readonly Surface Default = new("default");
}
