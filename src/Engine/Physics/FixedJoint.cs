using Jitter2.Dynamics.Constraints;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>Holds both bodies as they were when connected.</summary>
public sealed class FixedJoint : Joint
{
    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        Make<BallSocket>(connected, own).Initialize(anchor.ToSolver());
        Make<FixedAngle>(connected, own).Initialize();
    }
}
