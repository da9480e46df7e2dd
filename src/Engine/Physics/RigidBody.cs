using Jitter2.Dynamics;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>A body that moves by forces, or by being moved (kinematic) and then pushes others. Masses in kg.</summary>
public sealed partial class RigidBody : Component
{
    public float Mass { get; set { field = value; Reshape(); } } = 1;

    public bool IsKinematic { get => field || StaysKinematic; set => Hold(ref field, value); }

    /// <summary>Kinematic whatever <see cref="IsKinematic"/> is set to meanwhile: for who is frozen, or nailed down.</summary>
    public bool StaysKinematic { get; set => Hold(ref field, value); }

    /// <summary>The surface of a kinematic body runs at this speed while it stays where it is, and takes along what lies on it: a belt.</summary>
    public Vector3 SurfaceVelocity { get; set { field = value; Call(); } }

    public bool UseGravity
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Apply();
            Wake();     // asleep in the air it would stay there
        }
    } = true;

    public Vector3 Velocity
    {
        get => solid?.Velocity.ToGame() ?? startVelocity;
        set { if (solid is null) startVelocity = value; else solid.Velocity = value.ToSolver(); }
    }

    /// <summary>Radians a second.</summary>
    public Vector3 AngularVelocity
    {
        get => solid?.AngularVelocity.ToGame() ?? startSpin;
        set { if (solid is null) startSpin = value; else solid.AngularVelocity = value.ToSolver(); }
    }

    /// <summary>Share of the speed lost in a second.</summary>
    public float Damping { get; set { field = value; Apply(); } }

    public float AngularDamping { get; set { field = value; Apply(); } } = 0.05f;

    /// <summary>Spin lost in a second while it touches something, in radians a second: what rolls comes to rest.</summary>
    public float RollingResistance { get; set; }

    public Freeze Freeze { get; set { field = value; Apply(); } }

    /// <summary>In the object's space. Unset, it follows from the colliders.</summary>
    public Vector3? CenterOfMass { get; set { field = value; Reshape(); } }

    /// <summary>Where its mass has its middle now, in the world.</summary>
    public Vector3 Middle => Object.Position + (Settled is null ? default : Vector3.Transform(center, Object.Rotation));

    /// <summary>How hard it is to turn around each axis of the object, in kg·m². Unset, it follows from the colliders.</summary>
    public Vector3? Inertia { get; set { field = value; Reshape(); } }

    /// <summary>Every step and every impulse ends below this speed.</summary>
    public float MaxSpeed { get; set; } = float.PositiveInfinity;

    public float MaxAngularSpeed { get; set; } = 60;

    /// <summary>Sweeps through a step so that fast things don't pass thin walls. Costs as much as the step itself: for things in flight.</summary>
    public bool IsContinuous
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Apply();
            if (value && solid is not null && Front is { IsThin: true }) Reshape(); // to get its core, which it may keep
        }
    }

    /// <summary>Seconds of stillness until it sleeps, and costs nothing.</summary>
    public float SleepsAfter { get; set { field = value; Apply(); } } = 1;

    public bool IsSleeping => solid is { IsActive: false };

    /// <summary>Something solid touches it.</summary>
    public bool IsTouching => solid is { Contacts.Count: > 0 };

    /// <summary>The velocity before the solver changed it in the last step.</summary>
    public Vector3 VelocityBeforeStep { get; private set; }

    private void Hold(ref bool wish, bool value)
    {
        bool before = IsKinematic;
        wish = value;
        if (IsKinematic == before) return;
        (Velocity, AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        Apply();
        Call();
    }

    /// <summary>The next step has to ask for it, though it may be asleep.</summary>
    private void Call()
    {
        if (solid is not null) World.Current.Physics.Call(this);
    }

    private void Apply()
    {
        if (solid is null) return;
        var motion = IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        if (solid.MotionType != motion) solid.MotionType = motion;
        // The solver's flags name what is free, in the same order of bits.
        var free = (MotionAxes)(~Freeze & Freeze.All);
        if (solid.AllowedMotion != free) solid.AllowedMotion = free;
        solid.AffectedByGravity = UseGravity;
        solid.EnableCcd = IsContinuous;
        solid.DeactivationTime = TimeSpan.FromSeconds(SleepsAfter);
        solid.Damping = (LostInAStep(Damping), LostInAStep(AngularDamping));
    }

    private static float LostInAStep(float lostInASecond) => Math.Clamp(lostInASecond * World.StepSeconds, 0, 1);

    // What the colliders make of a body: its shape, its centre of mass and how hard it is to turn.

    /// <summary>A needle that spins around its own length would shake the solver.</summary>
    private const float LeastInertia = 0.04f;

    private void Build(Solid solid)
    {
        isStale = false;
        var before = center;
        solid.WakeNeighbours();
        solid.ClearShapes(MassInertiaUpdateMode.Preserve);
        center = (CenterOfMass ?? FindCenter()) * Object.Scale;
        foreach (var collider in colliders)
        {
            collider.BuildAt(center);
            if (!collider.IsTrigger) solid.AddShapes(collider.Shapes, MassInertiaUpdateMode.Preserve);
            World.Current.Physics.Joined(collider);
        }
        Weigh(solid);
        if (Front is { } first)
        {
            solid.Friction = first.Surface.Friction;
            solid.Restitution = first.Surface.Bounce;
            if (IsContinuous && first.IsThin) solid.AddShape(first.AddCore(), MassInertiaUpdateMode.Preserve);
        }
        if (center != before)
        {
            isMoved = true;
            World.Current.Physics.Recenter(this);
        }
        solid.SetActivationState(true);
    }

    private Collider? Front => colliders.Find(static c => !c.IsTrigger);

    private Vector3 FindCenter()
    {
        var (sum, total) = (Vector3.Zero, 0f);
        foreach (var collider in colliders)
        {
            if (collider.IsTrigger || collider is MeshCollider) continue;
            collider.BuildAt(Vector3.Zero);
            foreach (var shape in collider.Shapes)
            {
                shape.CalculateMassInertia(out _, out var middle, out float mass);
                sum += middle.ToGame() * mass;
                total += mass;
            }
        }
        return total > 0 ? sum / total / Object.Scale : Vector3.Zero;
    }

    private void Weigh(Solid solid)
    {
        var (sum, total) = (new JSymmetricMatrix(), 0f);
        foreach (var collider in colliders)
        {
            if (collider.IsTrigger || collider is MeshCollider) continue;
            foreach (var shape in collider.Shapes)
            {
                shape.CalculateMassInertia(out var inertia, out _, out float mass);
                sum += inertia;
                total += mass;
            }
        }
        if (Inertia is { } given) sum = new JSymmetricMatrix(given.X, 0, 0, given.Y, 0, given.Z);
        else if (total <= 0) sum = new JSymmetricMatrix(Mass * 0.1f, 0, 0, Mass * 0.1f, 0, Mass * 0.1f);
        else
        {
            sum *= Mass / total;
            float least = MathF.Max(sum.M11, MathF.Max(sum.M22, sum.M33)) * LeastInertia;
            sum.M11 = MathF.Max(sum.M11, least);
            sum.M22 = MathF.Max(sum.M22, least);
            sum.M33 = MathF.Max(sum.M33, least);
        }
        solid.SetMassInertia(sum, Mass, setAsInverse: false);
    }

    // Ways to push a body and to put it somewhere.

    public void Wake() => solid?.SetActivationState(true);

    public void Sleep()
    {
        (Velocity, AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        solid?.SetActivationState(false);
        Call();
    }

    /// <summary>The speed of the point of the body that is there now.</summary>
    public Vector3 VelocityAt(Vector3 point) =>
        Settled is { } at ? Velocity + Vector3.Cross(AngularVelocity, point - at.Position.ToGame()) : Velocity;

    /// <summary>How much speed a push of 1 N·s gives to a place on it, in the push's own direction.</summary>
    internal float LightnessAt(Vector3 point, Vector3 way)
    {
        if (IsKinematic || Settled is not { } at) return 0;
        var turn = Vector3.Cross(point - at.Position.ToGame(), way);
        return 1 / Mass + Vector3.Dot(turn, JVector.Transform(turn.ToSolver(), at.Data.InverseInertiaWorld).ToGame());
    }

    /// <summary>N, for the coming step.</summary>
    public void AddForce(Vector3 force) => AddImpulse(force * World.StepSeconds);

    public void AddForceAt(Vector3 force, Vector3 point) => AddImpulseAt(force * World.StepSeconds, point);

    /// <summary>N·s, at once.</summary>
    public void AddImpulse(Vector3 impulse)
    {
        if (IsKinematic) return;
        Velocity += impulse / Mass;
        LimitSpeed();
    }

    public void AddImpulseAt(Vector3 impulse, Vector3 point)
    {
        if (IsKinematic || Settled is not { } at) return;
        at.ApplyImpulse(impulse.ToSolver(), point.ToSolver());
        LimitSpeed();
    }

    /// <summary>N·m, for the coming step.</summary>
    public void AddTorque(Vector3 torque) => AddAngularImpulse(torque * World.StepSeconds);

    public void AddAngularImpulse(Vector3 impulse)
    {
        if (IsKinematic || Settled is not { } at) return;
        var own = JVector.ConjugatedTransform(impulse.ToSolver(), at.Orientation);
        at.AngularVelocity += JVector.Transform(JVector.Transform(own, at.InverseInertia), at.Orientation);
        LimitSpeed();
    }

    /// <summary>The same for any mass.</summary>
    public void AddVelocity(Vector3 change)
    {
        if (IsKinematic) return;
        Velocity += change;
        LimitSpeed();
    }

    public void AddAcceleration(Vector3 acceleration) => AddVelocity(acceleration * World.StepSeconds);

    /// <summary>Moves a kinematic body within the coming step, so that it pushes what is in its way.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation)
    {
        if (!IsKinematic || solid is null) Teleport(position, rotation);
        else if (IsPlace(position, rotation))
        {
            goal = (position, rotation);
            Call();
        }
    }

    /// <summary>Puts the body elsewhere without pushing anything; it keeps its velocity.</summary>
    public void Teleport(Vector3 position, Quaternion rotation)
    {
        goal = null;
        Object.SetPose(position, rotation);
        Object.Settle();
    }

    private void LimitSpeed()
    {
        if (Velocity.LengthSquared() > MaxSpeed * MaxSpeed) Velocity *= MaxSpeed / Velocity.Length();
        if (AngularVelocity.LengthSquared() > MaxAngularSpeed * MaxAngularSpeed) AngularVelocity *= MaxAngularSpeed / AngularVelocity.Length();
    }
}

/// <summary>Directions of the world in which a body doesn't move or turn.</summary>
[Flags]
public enum Freeze { None = 0, MoveX = 1, MoveY = 2, MoveZ = 4, TurnX = 8, TurnY = 16, TurnZ = 32, Move = 7, Turn = 56, All = 63 }
