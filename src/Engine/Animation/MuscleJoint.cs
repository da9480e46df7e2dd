using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>
/// How far a segment may turn, in the space of the one above it. A hinge turns around x; everything else swings around a middle
/// direction and twists along its own length. All in degrees.
/// </summary>
/// <param name="Middle">Where the segment points in the middle of its range.</param>
/// <param name="Along">The direction in which it swings by <paramref name="Far"/>; across it swings by <paramref name="Near"/>.</param>
public sealed record JointRange(Vector3 Middle, Vector3 Along, float Far, float Near, float Twist)
{
    public (float Low, float High)? Hinge { get; private init; }

    public static JointRange Knee(float low, float high) => new(Vector3.UnitY, Vector3.UnitZ, 0, 0, 0) { Hinge = (low, high) };
}

/// <summary>Holds two segments of a body together, lets them turn as far as people can, and pulls them to an angle.</summary>
public sealed class MuscleJoint : Joint
{
    private BallSocket? socket;
    private AngularServo? pull;
    private Constraint? swing, twist;
    private SpringDamper strength;

    public JointRange? Range { get; init; }

    /// <summary>Off while the body follows its movements: they know better what people can do.</summary>
    public bool HasLimits { get; set { field = value; ApplyLimits(); } }

    /// <summary>N·m per radian, and N·m·s.</summary>
    internal void SetStrength(float spring, float damper)
    {
        strength = SpringDamper.Angular(spring, damper);
        ApplyStrength();
    }

    /// <summary>The segment's rotation in the space of the one above it.</summary>
    internal void Pull(Quaternion to)
    {
        if (pull is not null) pull.TargetRelativeOrientation = to.ToSolver();
    }

    /// <summary>Shoulders and neck shift the place where the next segment hangs. In the world.</summary>
    internal void Hang(Vector3 at)
    {
        if (socket is not null) socket.Anchor1 = at.ToSolver();
    }

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        socket = Make<BallSocket>(connected, own);
        socket.Initialize(anchor.ToSolver());
        pull = Make<AngularServo>(connected, own);
        pull.Initialize();
        pull.MaximumTorque = float.PositiveInfinity;
        if (Range is { } range) Limit(connected, own, range);
        ApplyStrength();
        ApplyLimits();
    }

    private void Limit(Solid connected, Solid own, JointRange range)
    {
        JVector Above(Vector3 direction) => JVector.Transform(Vector3.Normalize(direction).ToSolver(), connected.Orientation);
        if (range.Hinge is var (low, high))
        {
            var hinge = Make<HingeAngle>(connected, own);
            hinge.Initialize(Above(Vector3.UnitX), AngularLimit.FromDegree(low, high));
            (swing, twist) = (hinge, null);
            return;
        }
        var length = JVector.Transform(JVector.UnitY, own.Orientation);
        var cone = Make<EllipticalConeLimit>(connected, own);
        cone.Initialize(Above(range.Middle), length, Above(range.Along), Within(range.Far), Within(range.Near));
        (swing, twist) = (cone, null);
        if (range.Twist >= 180) return;
        var turn = Make<TwistAngle>(connected, own);
        turn.Initialize(length, length, AngularLimit.FromDegree(-range.Twist, range.Twist));
        twist = turn;
    }

    private static AngularLimit Within(float degrees) => AngularLimit.FromDegree(0, degrees);

    private void ApplyStrength()
    {
        if (pull is not null) (pull.Softness, pull.Bias) = (strength.Softness, strength.Bias);
    }

    private void ApplyLimits()
    {
        if (swing is { IsValid: true }) swing.IsEnabled = HasLimits;
        if (twist is { IsValid: true }) twist.IsEnabled = HasLimits;
    }
}
