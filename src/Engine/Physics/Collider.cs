using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>A shape that can be touched. It belongs to the nearest body above it, or stands still without one.</summary>
public abstract partial class Collider : Component
{
    /// <summary>Overlaps are told, nothing is pushed.</summary>
    public bool IsTrigger { get; set => Set(ref field, value); }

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
            var box = JBoundingBox.SmallBox;
            foreach (var shape in Shapes)
            {
                shape.CalculateBoundingBox(solid.Orientation, solid.Position, out var part);
                box = JBoundingBox.CreateMerged(box, part);
            }
            return new Bounds(box.Min.ToGame(), box.Max.ToGame());
        }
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
}
