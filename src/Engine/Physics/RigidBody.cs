using Jitter2.Dynamics;

namespace LastOrders.Engine;

/// <summary>A body that moves by forces, or by being moved (kinematic) and then pushes others. Masses in kg.</summary>
public sealed partial class RigidBody : Component
{
    public float Mass { get; set { field = value; Reshape(); } } = 1;

    public bool IsKinematic
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            (Velocity, AngularVelocity) = (Vector3.Zero, Vector3.Zero);
            Apply();
        }
    }

    public bool UseGravity { get; set { field = value; Apply(); } } = true;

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
    public Freeze Freeze { get; set { field = value; Apply(); } }

    /// <summary>In the object's space. Unset, it follows from the colliders.</summary>
    public Vector3? CenterOfMass { get; set { field = value; Reshape(); } }

    /// <summary>How hard it is to turn around each axis of the object, in kg·m². Unset, it follows from the colliders.</summary>
    public Vector3? Inertia { get; set { field = value; Reshape(); } }

    /// <summary>Every step and every impulse ends below this speed.</summary>
    public float MaxSpeed { get; set; } = float.PositiveInfinity;

    public float MaxAngularSpeed { get; set; } = 60;

    /// <summary>Sweeps through a step so that fast things don't pass thin walls. Costs as much as the step itself: for things in flight.</summary>
    public bool IsContinuous { get; set { field = value; Apply(); } }

    /// <summary>Seconds of stillness until it sleeps, and costs nothing.</summary>
    public float SleepsAfter { get; set { field = value; Apply(); } } = 1;

    public bool IsSleeping => solid is { IsActive: false };

    /// <summary>Something solid touches it.</summary>
    public bool IsTouching => solid is { Contacts.Count: > 0 };

    /// <summary>The velocity before the solver changed it in the last step.</summary>
    public Vector3 VelocityBeforeStep { get; private set; }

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
}
