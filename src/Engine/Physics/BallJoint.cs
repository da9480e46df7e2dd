using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>Turns every way within limits: degrees around the own axes, from the pose at connecting. X is the twist.</summary>
public sealed class BallJoint : Joint
{
    private const float Free = 179;

    public Vector3 LowLimit { get; set => Alter(ref field, value); } = new(-180);
    public Vector3 HighLimit { get; set => Alter(ref field, value); } = new(180);

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        Make<BallSocket>(connected, own).Initialize(anchor.ToSolver());
        var (half, middle) = ((HighLimit - LowLimit) / 2, (HighLimit + LowLimit) / 2);
        var turn = own.Data.Orientation.ToGame();
        var axis = Vector3.Transform(Vector3.UnitX, turn).ToSolver();
        if (half.X < Free) Make<TwistAngle>(connected, own).Initialize(axis, axis, AngularLimit.FromDegree(LowLimit.X, HighLimit.X));
        if (half.Y >= Free && half.Z >= Free) return;

        // A lopsided range is a cone around a tilted axis.
        var tilt = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(middle.Y))
            * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(middle.Z));
        var cone = Vector3.Transform(Vector3.UnitX, turn * tilt).ToSolver();
        var up = Vector3.Transform(Vector3.UnitY, turn * tilt).ToSolver();
        Make<EllipticalConeLimit>(connected, own).Initialize(cone, axis, up, Within(half.Z), Within(half.Y));
    }

    private static AngularLimit Within(float degrees) => new(JAngle.FromDegree(0), JAngle.FromDegree(degrees));
}
