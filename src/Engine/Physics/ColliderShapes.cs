using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>A shape in the solver that knows the collider it stands for.</summary>
internal interface IColliderShape
{
    Collider Owner { get; }
}

internal sealed class SolidShape(Collider owner, RigidBodyShape shape, Vector3 offset, Quaternion turn)
    : TransformedShape(shape, offset.ToSolver(), JMatrix.CreateFromQuaternion(turn.ToSolver())), IColliderShape
{
    public Collider Owner => owner;
}
