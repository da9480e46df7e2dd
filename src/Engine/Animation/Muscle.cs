using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>One segment of a physical figure, and how strongly it is held to the bone that it follows.</summary>
/// <param name="above">The segment that it hangs on.</param>
/// <param name="middle">Where its weight lies, in its own space.</param>
public sealed class Muscle(RigidBody body, Muscle? above, Vector3 middle)
{
    private const float Sag = 0.035f; // radians that a limb may hang below its target at full weight
    private const float FarthestLead = 0.5f, WidestLead = 1, WidestPull = 0.35f; // seconds, radians, radians
    private const float SurelyNear = 0.985f; // above the cosine of half that

    private readonly MuscleJoint? joint = body.Get<MuscleJoint>();
    private float stiffness, friction;
    private bool isStale = true;

    public RigidBody Body => body;

    /// <summary>The name of the segment and of its bone.</summary>
    public string Name => body.Object.Name;

    /// <summary>The picture's bone that it moves.</summary>
    public SceneObject Bone { get; internal set; } = null!;

    /// <summary>0 lets go of the pose's place, 1 holds it; times that of the whole figure.</summary>
    public float PinWeight { get; set; } = 1;

    /// <summary>1 holds the limb's angle against gravity.</summary>
    public float MuscleWeight { get; set { field = value; isStale = true; } } = 1;

    /// <summary>1 comes to rest without swinging.</summary>
    public float MuscleDamper { get; set { field = value; isStale = true; } } = 1;

    /// <summary>How hard it may be pulled to its place (per second²), and how fast it may catch up (per second).</summary>
    public (float Acceleration, float Speed) Grip { get; set; } = (300, 6);

    /// <summary>Walls and furniture don't hold it while it follows the pose. Feet never are held.</summary>
    public bool PassesScenery { get; set; } = body.Object.Name.EndsWith("Foot", StringComparison.Ordinal);

    /// <summary>The picture shows the pose that it should have, until the figure is let go: nothing may come between eyes and shoulders.</summary>
    public bool ShowsPose { get; set; }

    /// <summary>Number of the bone's joint in the skeleton.</summary>
    internal int Joint { get; set; }

    /// <summary>Where the pose wants it after the last step, and after the coming one.</summary>
    internal (Vector3 Position, Quaternion Rotation) Last { get; set; }

    /// <inheritdoc cref="Last"/>
    internal (Vector3 Position, Quaternion Rotation) Next { get; set; }

    /// <summary>Something holds this limb back, so it lets go of all things until it is home again: a lash would follow otherwise.</summary>
    internal bool IsCaught { get; private set; }

    /// <summary>The segment that it hangs on.</summary>
    public Muscle? Above => above;

    internal Vector3 Middle => middle;

    /// <summary>From the shoulder outwards, or from the hip downwards.</summary>
    public bool IsArm { get; } = body.Object.Name[1..] is "UpperArm" or "LowerArm" or "Hand";

    /// <inheritdoc cref="IsArm"/>
    public bool IsLeg { get; } = body.Object.Name[1..] is "UpperLeg" or "LowerLeg" or "Foot";
    internal bool HasLimits { set { if (joint is not null) joint.HasLimits = value; } }

    /// <inheritdoc cref="MuscleJoint.Fastest"/>
    internal float Fastest { set { if (joint is not null) joint.Fastest = value; } }

    /// <summary>Works out how strong the muscle of a body of this size and weight must be.</summary>
    internal void Grow(List<Muscle> all)
    {
        var (load, inertia) = (0f, 0f);
        foreach (var muscle in all)
        {
            if (!muscle.HangsOn(this)) continue;
            float reach = Vector3.Distance(muscle.Body.Object.ToWorld(muscle.Middle), body.Object.Position);
            load += muscle.Body.Mass * Physics.Gravity * reach;
            inertia += muscle.Body.Mass * reach * reach + (muscle.Body.Inertia?.X ?? 0);
        }
        stiffness = load / Sag;
        friction = 2 * MathF.Sqrt(stiffness * inertia);
        isStale = true;
    }

    private bool HangsOn(Muscle other) => this == other || above is not null && above.HangsOn(other);

    /// <summary>Pulls to the pose's angle, and as far ahead of a moving pose as the damper would hold the limb back.</summary>
    /// <param name="isLed">He follows a clip: a limb that was caught on something comes back to it without a lash.</param>
    internal void Pull(float weight, bool weightChanged, bool isLed)
    {
        if (joint is null || above is null) return;
        float spring = stiffness * MuscleWeight * weight, damper = MathF.Max(0.001f, friction * MuscleDamper);
        if (isStale || weightChanged) joint.SetStrength(spring, damper);
        isStale = false;

        var from = Quaternion.Conjugate(above.Last.Rotation) * Last.Rotation;
        var pose = Quaternion.Conjugate(above.Next.Rotation) * Next.Rotation;
        var to = isLed ? FromHereTo(pose) : pose;
        var lead = Rotations.Between(from, pose) / World.StepSeconds * MathF.Min(FarthestLead, damper / MathF.Max(0.001f, spring));
        float angle = lead.Length();
        if (angle > 1e-4f) to = Quaternion.CreateFromAxisAngle(lead / angle, MathF.Min(WidestLead, angle)) * to;
        joint.Pull(Quaternion.Normalize(to));
    }

    private Quaternion FromHereTo(Quaternion pose)
    {
        var now = Quaternion.Conjugate(above!.Body.Object.Rotation) * body.Object.Rotation;
        if (MathF.Abs(Quaternion.Dot(now, pose)) > SurelyNear) return pose;
        var way = Rotations.Between(now, pose);
        float angle = way.Length();
        return angle <= WidestPull ? pose : Quaternion.CreateFromAxisAngle(way / angle, WidestPull) * now;
    }

    /// <summary>A shrug or a bent neck shifts the place where this segment hangs on the one above.</summary>
    internal void Hang()
    {
        if (joint is null || above is null) return;
        var place = Vector3.Transform(Next.Position - above.Next.Position, Quaternion.Conjugate(above.Next.Rotation));
        joint.Hang(above.Body.Object.Position + Vector3.Transform(place, above.Body.Object.Rotation));
    }

    /// <summary>Finds out whether it is caught. True when that has changed.</summary>
    internal bool FeelHold(bool isLed)
    {
        const float caught = 0.8f, home = 0.25f; // units
        if (!IsArm && !IsLeg) return false;
        bool before = IsCaught;
        IsCaught = isLed && Vector3.DistanceSquared(body.Object.Position, Last.Position) > (before ? home * home : caught * caught);
        return IsCaught != before;
    }

    /// <summary>
    /// Changes the body's velocity so that it reaches the pose: a correction instead of a force, so that nothing is left of it
    /// where the weight is 0. It is limited, or every return from a fall would be a jump.
    /// </summary>
    /// <param name="fastest">Units a second: whoever gets up doesn't whip his limbs home.</param>
    internal void Pin(float weight, float fastest)
    {
        const float caughtInAStep = 0.4f, spinGain = 1500, step = World.StepSeconds;
        weight *= PinWeight;
        if (weight <= 0) return;

        var missing = ((Last.Position - body.Object.Position) * (caughtInAStep / step)).AtMost(Grip.Speed);
        var speed = ((Next.Position - Last.Position) / step + missing).AtMost(fastest);
        var change = (speed - body.Velocity + Vector3.UnitY * Physics.Gravity * step) * weight;
        body.Velocity += change.AtMost(Grip.Acceleration * step * weight);

        float grip = Grip.Speed / 6, spin = MathF.Min(12, fastest); // a limb is about a unit long
        var turning = Rotations.Between(Last.Rotation, Next.Rotation) / step
            + (Rotations.Between(body.Object.Rotation, Last.Rotation) * (caughtInAStep / step)).AtMost(spin * grip);
        body.AngularVelocity += ((turning - body.AngularVelocity) * weight).AtMost(spinGain * grip * step * weight);
    }
}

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

    /// <summary>Bends as far as a hinge, but also aside, and twists.</summary>
    internal JointRange Loosened()
    {
        const float Aside = 40;
        if (Hinge is not var (low, high)) return this;
        float middle = float.DegreesToRadians((low + high) / 2);
        return new(new(0, MathF.Cos(middle), MathF.Sin(middle)), Vector3.UnitY, (high - low) / 2, Aside, 180);
    }
}

/// <summary>How a segment turns on the one above it.</summary>
public enum JointMotion
{
    /// <summary>As far as people can, and its muscle pulls.</summary>
    Limited,

    /// <summary>It stays as it is.</summary>
    Locked,

    /// <summary>Any way; a knee still doesn't bend forwards.</summary>
    Free,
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

    public JointMotion Motion
    {
        get;
        set
        {
            if (field == value) return;
            bool isOther = Range?.Hinge is not null && (field == JointMotion.Free || value == JointMotion.Free);
            locked = null;
            if (isOther) Alter(ref field, value); // a hinge has to give way to a cone
            else field = value;
            ApplyStrength();
            ApplyLimits();
        }
    }

    /// <summary>
    /// Sides that don't turn although others do: around its own x it bends, around y it twists, and around z it goes aside. They are held at the
    /// angle with which people are made, also while the body follows its movements.
    /// </summary>
    public (bool X, bool Y, bool Z) Held
    {
        get;
        set
        {
            if (field != value) Alter(ref field, value);
        }
    }

    private Quaternion? locked;

    /// <summary>Units a second: neither the pose nor what it was caught on flings the limb faster.</summary>
    internal float Fastest { get; set; } = float.PositiveInfinity;

    private Solid? limb;

    private protected override bool HasLimit => Fastest < float.PositiveInfinity;

    internal override void AfterSubstep()
    {
        base.AfterSubstep();
        if (Fastest == float.PositiveInfinity || socket is not { IsValid: true } || limb is null) return;
        float speed = limb.Data.Velocity.Length();
        if (speed > Fastest) limb.Data.Velocity *= Fastest / speed;
    }

    /// <summary>N·m per radian, and N·m·s.</summary>
    internal void SetStrength(float spring, float damper)
    {
        strength = SpringDamper.Angular(spring, damper);
        ApplyStrength();
    }

    /// <summary>The segment's rotation in the space of the one above it.</summary>
    internal void Pull(Quaternion to)
    {
        if (Motion == JointMotion.Locked) to = locked ??= to;
        if (pull is not null) pull.TargetRelativeOrientation = to.ToSolver();
    }

    /// <summary>Shoulders and neck shift the place where the next segment hangs. In the world.</summary>
    internal void Hang(Vector3 at)
    {
        if (socket is not null) socket.Anchor1 = at.ToSolver();
    }

    private protected override void Connect(Solid connected, Solid own, Vector3 anchor)
    {
        limb = own;
        socket = Make<BallSocket>(connected, own);
        socket.Initialize(anchor.ToSolver());
        pull = Make<AngularServo>(connected, own);
        pull.Initialize();
        pull.MaximumTorque = float.PositiveInfinity;
        if (Range is { } range) Limit(connected, own, Motion == JointMotion.Free ? range.Loosened() : range);
        if (Held != default) Hold(connected, own);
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

    private void Hold(Solid connected, Solid own)
    {
        const float firm = 0.00002f; // or a strong muscle bends it
        JVector Own(JVector axis) => JVector.Transform(axis, own.Orientation);
        var (length, right) = (Own(JVector.UnitY), AngularLimit.FromDegree(90, 90));
        switch (Held)
        {
            case (false, true, false):
                var twists = Make<TwistAngle>(connected, own);
                twists.Initialize(length, length);
                twists.Softness = firm;
                return;
            case (_, false, _) when Held.X != Held.Z: // its length stays in one plane
                var plane = Make<ConeLimit>(connected, own);
                plane.Initialize(Own(Held.X ? JVector.UnitZ : JVector.UnitX), length, right);
                plane.Softness = firm;
                return;
            default:
                var hinge = Make<HingeAngle>(connected, own);
                hinge.Initialize(Own(!Held.X ? JVector.UnitX : Held.Y ? JVector.UnitZ : JVector.UnitY), AngularLimit.Full);
                hinge.Softness = firm;
                return;
        }
    }

    private static AngularLimit Within(float degrees) => AngularLimit.FromDegree(0, degrees);

    private void ApplyStrength()
    {
        const float bone = 60_000, damps = 900; // N·m per radian, N·m·s: no weight bends it
        var now = Motion == JointMotion.Locked ? SpringDamper.Angular(bone, damps) : strength;
        if (pull is not null) (pull.Softness, pull.Bias) = (now.Softness, now.Bias);
    }

    private void ApplyLimits()
    {
        bool limits = HasLimits && (Motion != JointMotion.Free || Range?.Hinge is not null);
        if (swing is { IsValid: true }) swing.IsEnabled = limits;
        if (twist is { IsValid: true }) twist.IsEnabled = limits;
    }
}
