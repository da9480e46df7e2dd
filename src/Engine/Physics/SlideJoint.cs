using Jitter2.Dynamics.Constraints;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>Moves along one axis and never turns, like a drawer.</summary>
public sealed class SlideJoint : Joint
{
    /// <summary>In this object's space, of length 1.</summary>
    public Vector3 Axis { get; set => Renew(ref field, value); } = Vector3.UnitZ;

    /// <summary>How far it gets, backwards and forwards, from the pose at connecting.</summary>
    public (float Low, float High) Limits { get; set => Alter(ref field, value); }

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        var axis = Vector3.Transform(Axis, own.Data.Orientation.ToGame()).ToSolver();
        Make<PointOnLine>(connected, own).Initialize(axis, anchor.ToSolver(), anchor.ToSolver(), new LinearLimit(Limits.Low, Limits.High));
        Make<FixedAngle>(connected, own).Initialize();
    }
}
