using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set => Set(ref field, value); } = Vector3.One;

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Shapes.Add(new SolidShape(this, new BoxShape(Vector3.Max(Vector3.Abs(Size * scale), new(1e-3f)).ToSolver()), position, rotation));
}

public sealed class SphereCollider : Collider
{
    public float Radius { get; set => Set(ref field, value); } = 0.5f;

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Shapes.Add(new SolidShape(this, new SphereShape(Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z))), position, rotation));
}

/// <summary>Along its own y axis; the height includes both round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius { get; set => Set(ref field, value); } = 0.5f;
    public float Height { get; set => Set(ref field, value); } = 2;
    public Quaternion Turn { get; set => Set(ref field, value); } = Quaternion.Identity;

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        float radius = Radius * MathF.Max(scale.X, scale.Z);
        float straight = MathF.Max(1e-3f, Height * scale.Y - 2 * radius);
        Shapes.Add(new SolidShape(this, new CapsuleShape(radius, straight), position, rotation * Turn));
    }
}

/// <summary>Along its own y axis, with flat ends to stand on.</summary>
public sealed class CylinderCollider : Collider
{
    public float Radius { get; set => Set(ref field, value); } = 0.5f;
    public float Height { get; set => Set(ref field, value); } = 1;

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Shapes.Add(new SolidShape(this, new CylinderShape(Height * scale.Y, Radius * MathF.Max(scale.X, scale.Z)), position, rotation));
}

/// <summary>The tightest body without dents around some points (a few dozen at most).</summary>
public sealed class ConvexCollider : Collider
{
    public IReadOnlyList<Vector3> Points { get; set => Set(ref field, value); } = [];

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Shapes.Add(new SolidShape(this, new HullShape([.. Points.Select(p => (p * scale).ToSolver())]), position, rotation));
}

/// <summary>A shape in the solver that knows the collider it stands for.</summary>
internal interface IColliderShape
{
    Collider Owner { get; }
}

internal static class ColliderShapes
{
    // Asked hundreds of times a step: a look at the class is quicker than a call through the interface.

    public static Collider OwnerOf(IDynamicTreeProxy proxy) => proxy is SolidShape solid ? solid.Owner : ((MeshFace)proxy).Owner;

    public static Solid? BodyOf(IDynamicTreeProxy proxy) => proxy is SolidShape solid ? solid.RigidBody : ((MeshFace)proxy).RigidBody;

    /// <summary>One bit for the layer on which its collider was when it was built; whoever changes that gets new shapes.</summary>
    public static uint LayerOf(IDynamicTreeProxy proxy) => proxy is SolidShape solid ? solid.Layer : ((MeshFace)proxy).Layer;

    public static uint HeededBy(IDynamicTreeProxy proxy) => proxy is SolidShape solid ? solid.HeededLayers : ((MeshFace)proxy).Owner.HeededLayers;
}

internal sealed class SolidShape : TransformedShape, IColliderShape
{
    private readonly JVector middle;
    private readonly float radius;
    private readonly bool isBall, holdsMiddle;
    private readonly JVector? half; // of a box's size
    private readonly (float Half, float Radius)? bar; // of a capsule: half its straight part

    public SolidShape(Collider owner, RigidBodyShape shape, Vector3 offset, Quaternion turn)
        : base(shape, offset.ToSolver(), JMatrix.CreateFromQuaternion(turn.ToSolver()))
    {
        (Owner, Layer) = (owner, 1u << owner.Object.Layer);
        (isBall, holdsMiddle) = (shape is SphereShape, shape is SphereShape or BoxShape or CapsuleShape or CylinderShape);
        if (shape is BoxShape box) half = box.Size * 0.5f;
        if (shape is CapsuleShape capsule) bar = (capsule.Length / 2, capsule.Radius);
        if (shape is SphereShape ball) (middle, radius) = (offset.ToSolver(), ball.Radius);
        else
        {
            CalculateBoundingBox(JQuaternion.Identity, JVector.Zero, out var around);
            (middle, radius) = (around.Center, (around.Max - around.Min).Length() / 2);
        }
    }

    public Collider Owner { get; }

    /// <inheritdoc cref="ColliderShapes.LayerOf"/>
    public uint Layer { get; }

    /// <summary>What its collider said when something about it last changed: see <see cref="Collider.HeededLayers"/>.</summary>
    public uint HeededLayers { get; set; }

    /// <summary>The solver would search for the place; boxes, such as floors, and balls can tell it at once.</summary>
    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var (from, way) = (JVector.TransposedTransform(origin - Translation, Transformation), JVector.TransposedTransform(direction, Transformation));
        bool hits = OriginalShape.LocalRayCast(from, way, out normal, out lambda);
        normal = JVector.Transform(normal, Transformation);
        return hits;
    }

    /// <summary>Whether two shapes overlap, as far as boxes and the balls round them can tell. Null: an exact test has to.</summary>
    public bool? Overlaps(SolidShape other, Solid own, Solid others)
    {
        JVector here = own.Position + JVector.Transform(middle, own.Orientation), there = others.Position + JVector.Transform(other.middle, others.Orientation);
        float apart = (here - there).LengthSquared(), sum = radius + other.radius, difference = radius - other.radius;
        if (apart > sum * sum) return false;
        if (isBall && other.isBall) return true;
        bool isLargerOneBall = difference > 0 ? isBall : other.isBall;
        if (isLargerOneBall && apart < difference * difference) return true;
        return Holds(other, there, own) ?? other.Holds(this, here, others);
    }

    /// <summary>Whether a ball touches it. Null: an exact test has to tell.</summary>
    public bool? Touches(in JVector ball, float size, Solid own)
    {
        if (half is null && bar is null && !isBall) return null;
        var local = ToLocal(ball, own);
        if (half is { } box) return JVector.Max(JVector.Abs(local) - box, JVector.Zero).LengthSquared() <= size * size;
        var (straight, thick) = bar ?? (0, radius);
        local.Y -= Math.Clamp(local.Y, -straight, straight);
        return local.LengthSquared() <= (thick + size) * (thick + size);
    }

    private JVector ToLocal(in JVector place, Solid own) =>
        JVector.TransposedTransform(JVector.ConjugatedTransform(place - own.Position, own.Orientation) - Translation, Transformation);

    /// <summary>A box knows at once how far a place is from it.</summary>
    private bool? Holds(SolidShape other, in JVector place, Solid own)
    {
        if (bar is not null && other.isBall) return Touches(place, other.radius, own);
        if (half is not { } size) return null;
        var local = ToLocal(place, own);
        var beyond = JVector.Max(JVector.Abs(local) - size, JVector.Zero);
        float away = beyond.LengthSquared();
        if (away > other.radius * other.radius) return false;
        return away == 0 && other.holdsMiddle ? true : other.isBall ? true : null;
    }
}

/// <summary>
/// The convex body around some points. The solver's own would measure its mass to the last gram, which takes longer than a whole
/// step: too long when a bottle bursts into a dozen of them. This one weighs like the box around it.
/// </summary>
internal sealed class HullShape : RigidBodyShape
{
    private readonly VertexSupportMap points;
    private readonly JBoundingBox box;

    public HullShape(ReadOnlySpan<JVector> corners)
    {
        points = new VertexSupportMap(corners);
        box = JBoundingBox.SmallBox;
        foreach (var corner in corners) JBoundingBox.AddPointInPlace(ref box, corner);
    }

    public override void SupportMap(in JVector direction, out JVector result) => points.SupportMap(direction, out result);
    public override void GetCenter(out JVector point) => point = box.Center;

    public override void CalculateMassInertia(out JSymmetricMatrix inertia, out JVector com, out float mass)
    {
        var size = JVector.Max(box.Max - box.Min, new JVector(0.01f));
        new TransformedShape(new BoxShape(size), box.Center).CalculateMassInertia(out inertia, out com, out mass);
    }
}
