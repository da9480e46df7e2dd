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
        var tilt = Rotations.Around(Vector3.UnitY, middle.Y)
            * Rotations.Around(Vector3.UnitZ, middle.Z);
        var cone = Vector3.Transform(Vector3.UnitX, turn * tilt).ToSolver();
        var up = Vector3.Transform(Vector3.UnitY, turn * tilt).ToSolver();
        Make<EllipticalConeLimit>(connected, own).Initialize(cone, axis, up, Within(half.Z), Within(half.Y));
    }

    private static AngularLimit Within(float degrees) => new(JAngle.FromDegree(0), JAngle.FromDegree(degrees));
}

/// <summary>Holds both bodies as they were when connected.</summary>
public sealed class FixedJoint : Joint
{
    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        Make<BallSocket>(connected, own).Initialize(anchor.ToSolver());
        Make<FixedAngle>(connected, own).Initialize();
    }
}

/// <summary>Turns around one axis, like a door.</summary>
public sealed class HingeJoint : Joint
{
    /// <summary>In this object's space.</summary>
    public Vector3 Axis { get; set => Renew(ref field, value); } = Vector3.UnitY;

    /// <summary>Degrees from the pose at connecting.</summary>
    public (float Low, float High)? Limits { get; set => Alter(ref field, value); }

    private const float Firm = 0.0001f; // or a swing door that somebody runs into leans over

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        Make<BallSocket>(connected, own).Initialize(anchor.ToSolver());
        var axis = Vector3.Transform(Axis, own.Data.Orientation.ToGame()).ToSolver();
        var limit = Limits is { } range ? AngularLimit.FromDegree(range.Low, range.High) : AngularLimit.Full;
        var hinge = Make<HingeAngle>(connected, own);
        hinge.Initialize(axis, limit);
        hinge.Softness = Firm;
    }
}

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

/// <summary>Pulls the two anchors together as soon as they are farther apart than a distance.</summary>
public sealed class SpringJoint : Joint
{
    private DistanceLimit? pull;

    /// <summary>N/m.</summary>
    public float Spring { get; set { field = value; Tune(); } }

    public float Damper { get; set { field = value; Tune(); } }
    public float MaxDistance { get; set => Alter(ref field, value); }

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        pull = Make<DistanceLimit>(connected, own);
        pull.Initialize(anchor.ToSolver(), anchor.ToSolver(), new LinearLimit(0, MaxDistance));
        Tune();
    }

    private void Tune()
    {
        if (pull is not { IsValid: true }) return;
        (pull.Softness, pull.Bias) = SpringDamper.Linear(Spring, Damper);
    }
}

/// <summary>Pulls the connected body to this object's pose, along each axis and around two angular groups. Solved implicitly: stiff is stable.</summary>
public sealed class DriveJoint : Joint
{
    private readonly LinearAxisServo[] along = new LinearAxisServo[3];
    private AngularServo? around;

    public Drive X { get; set { field = value; Tune(); } }
    public Drive Y { get; set { field = value; Tune(); } }
    public Drive Z { get; set { field = value; Tune(); } }

    /// <summary>Around this object's x axis; the weaker of the two groups decides for all axes.</summary>
    public Drive AngularX { get; set { field = value; Tune(); } }

    public Drive AngularYZ { get; set { field = value; Tune(); } }

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        ReadOnlySpan<JVector> axes = [JVector.UnitX, JVector.UnitY, JVector.UnitZ];
        for (int i = 0; i < 3; i++)
        {
            along[i] = Make<LinearAxisServo>(own, connected);
            along[i].Initialize(JVector.Transform(axes[i], own.Data.Orientation), anchor.ToSolver(), anchor.ToSolver(), 0);
        }
        around = Make<AngularServo>(own, connected);
        around.Initialize();
        Tune();
    }

    private void Tune()
    {
        if (around is not { IsValid: true }) return;
        Tune(along[0], X);
        Tune(along[1], Y);
        Tune(along[2], Z);
        var drive = AngularX.Spring <= AngularYZ.Spring ? AngularX : AngularYZ;
        around.MaximumTorque = drive.MaxForce;
        (around.Softness, around.Bias) = SpringDamper.Angular(drive.Spring, drive.Damper);
        around.IsEnabled = drive.Spring + drive.Damper > 0;
    }

    private static void Tune(LinearAxisServo servo, Drive drive)
    {
        servo.MaximumForce = drive.MaxForce;
        (servo.Softness, servo.Bias) = SpringDamper.Linear(drive.Spring, drive.Damper);
        servo.IsEnabled = drive.Spring + drive.Damper > 0;
    }
}

/// <summary>Spring, damper and highest force (or torque) with which a drive pulls.</summary>
public readonly record struct Drive(float Spring, float Damper, float MaxForce = float.PositiveInfinity);

/// <summary>
/// Turns a spring (N/m or N·m/rad) and a damper into the solver's terms. The spring is then solved implicitly, so it stays
/// stable at any stiffness.
/// </summary>
internal readonly record struct SpringDamper(float Softness, float Bias)
{
    public static SpringDamper Linear(float spring, float damper) => Of(spring, damper, 1);

    /// <summary>The solver measures a turn by half its angle.</summary>
    public static SpringDamper Angular(float spring, float damper) => Of(spring, damper, 2);

    private static SpringDamper Of(float spring, float damper, float measure)
    {
        float softness = 1 / MathF.Max(1e-6f, damper + PhysicsWorld.SubstepSeconds * spring);
        return new SpringDamper(softness, measure * World.StepSeconds * spring * softness);
    }
}
