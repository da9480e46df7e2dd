using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>A shape in the solver that knows the collider it stands for.</summary>
internal interface IColliderShape
{
    Collider Owner { get; }
}

internal sealed class SolidShape : TransformedShape, IColliderShape
{
    private readonly JVector middle;
    private readonly float radius;
    private readonly bool isBall;

    public SolidShape(Collider owner, RigidBodyShape shape, Vector3 offset, Quaternion turn)
        : base(shape, offset.ToSolver(), JMatrix.CreateFromQuaternion(turn.ToSolver()))
    {
        (Owner, IsTrigger) = (owner, owner.IsTrigger);
        isBall = shape is SphereShape;
        if (shape is SphereShape ball) (middle, radius) = (offset.ToSolver(), ball.Radius);
        else
        {
            CalculateBoundingBox(JQuaternion.Identity, JVector.Zero, out var box);
            (middle, radius) = (box.Center, (box.Max - box.Min).Length() / 2);
        }
    }

    public Collider Owner { get; }

    /// <summary>As its collider was when it was built; whoever changes that gets new shapes.</summary>
    public bool IsTrigger { get; }

    /// <summary>Whether two shapes overlap, as far as the balls round them can tell. Null: an exact test has to.</summary>
    public bool? Overlaps(SolidShape other, Solid own, Solid others)
    {
        float apart = (own.Position + JVector.Transform(middle, own.Orientation) - others.Position - JVector.Transform(other.middle, others.Orientation)).LengthSquared();
        float sum = radius + other.radius, difference = radius - other.radius;
        if (apart > sum * sum) return false;
        if (isBall && other.isBall) return true;
        bool isLargerOneBall = difference > 0 ? isBall : other.isBall;
        return isLargerOneBall && apart < difference * difference ? true : null;
    }
}
