using Jitter2.Dynamics.Constraints;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>Turns around one axis, like a door.</summary>
public sealed class HingeJoint : Joint
{
    /// <summary>In this object's space.</summary>
    public Vector3 Axis { get; set => Renew(ref field, value); } = Vector3.UnitY;

    /// <summary>Degrees from the pose at connecting.</summary>
    public (float Low, float High)? Limits { get; set => Alter(ref field, value); }

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        Make<BallSocket>(connected, own).Initialize(anchor.ToSolver());
        var axis = Vector3.Transform(Axis, own.Data.Orientation.ToGame()).ToSolver();
        var limit = Limits is { } range ? AngularLimit.FromDegree(range.Low, range.High) : AngularLimit.Full;
        Make<HingeAngle>(connected, own).Initialize(axis, limit);
    }
}
