namespace LastOrders.Engine;

[Flags]
public enum Freeze { None = 0, MoveX = 1, MoveY = 2, MoveZ = 4, TurnX = 8, TurnY = 16, TurnZ = 32, Move = 7, Turn = 56, All = 63 }

/// <summary>A body that moves by forces, or by being moved (kinematic) and then pushes others. Masses in kg.</summary>
public sealed class RigidBody : Component
{
    public float Mass { get; set; } = 1;
    public bool IsKinematic { get; set; }
    public bool UseGravity { get; set; } = true;
    public Vector3 Velocity { get; set; }

    /// <summary>Radians a second.</summary>
    public Vector3 AngularVelocity { get; set; }

    /// <summary>Share of the speed lost in a second.</summary>
    public float Damping { get; set; }

    public float AngularDamping { get; set; } = 0.05f;
    public Freeze Freeze { get; set; }

    /// <summary>In the object's space. Unset, it follows from the colliders.</summary>
    public Vector3? CenterOfMass { get; set; }

    public float MaxAngularSpeed { get; set; } = 60;
    public float MaxDepenetrationSpeed { get; set; } = 10;

    /// <summary>Sweeps through a step so that fast things don't pass thin walls.</summary>
    public bool IsContinuous { get; set; }

    public bool IsSleeping => false;

    /// <summary>The velocity before the solver changed it in the last step.</summary>
    public Vector3 VelocityBeforeStep => Velocity;

    public void Wake() { }
    public void Sleep() { }
    public Vector3 VelocityAt(Vector3 point) => Velocity;

    /// <summary>N, for the coming step.</summary>
    public void AddForce(Vector3 force) { }

    public void AddForceAt(Vector3 force, Vector3 point) { }

    /// <summary>N·s, at once.</summary>
    public void AddImpulse(Vector3 impulse) { }

    public void AddImpulseAt(Vector3 impulse, Vector3 point) { }
    public void AddTorque(Vector3 torque) { }
    public void AddAngularImpulse(Vector3 impulse) { }

    /// <summary>The same for any mass.</summary>
    public void AddVelocity(Vector3 change) { }

    public void AddAcceleration(Vector3 acceleration) { }

    /// <summary>Outward from a centre that is lowered by <paramref name="upward"/>; falls off to the radius, not at all with radius 0.</summary>
    public void AddExplosion(float strength, Vector3 center, float radius, float upward = 0) { }

    /// <summary>Moves a kinematic body within the coming step, so that it pushes what is in its way.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation) { }

    /// <summary>Puts the body elsewhere without pushing anything.</summary>
    public void Teleport(Vector3 position, Quaternion rotation) => Object.SetPose(position, rotation);
}
