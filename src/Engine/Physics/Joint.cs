namespace LastOrders.Engine;

/// <summary>Ties the body of this object to another body, or to the world.</summary>
public abstract class Joint : Component
{
    /// <summary>Null ties to the world.</summary>
    public RigidBody? Connected { get; set; }

    /// <summary>In this object's space.</summary>
    public Vector3 Anchor { get; set; }

    /// <summary>In the connected body's space. Unset, it is taken from the pose at the moment of connecting.</summary>
    public Vector3? ConnectedAnchor { get; set; }

    public float BreakForce { get; set; } = float.PositiveInfinity;
    public float BreakTorque { get; set; } = float.PositiveInfinity;
    public bool CollideConnected { get; set; }
    public event Action? Broken;

    protected void TellBroken() => Broken?.Invoke();
}

/// <summary>Holds both bodies as they were when connected.</summary>
public sealed class FixedJoint : Joint;

/// <summary>Angles in degrees around the joint's own axes, from the pose at connecting.</summary>
public sealed class BallJoint : Joint
{
    public Vector3 LowLimit { get; set; } = new(-180);
    public Vector3 HighLimit { get; set; } = new(180);
}

public sealed class HingeJoint : Joint
{
    public Vector3 Axis { get; set; } = Vector3.UnitY;

    /// <summary>Degrees from the pose at connecting.</summary>
    public (float Low, float High)? Limits { get; set; }
}

public sealed class SpringJoint : Joint
{
    /// <summary>N/m.</summary>
    public float Spring { get; set; }

    public float Damper { get; set; }
    public float MaxDistance { get; set; }
}

/// <summary>Spring, damper and highest force (or torque) with which a drive pulls.</summary>
public readonly record struct Drive(float Spring, float Damper, float MaxForce = float.PositiveInfinity);

/// <summary>Pulls the connected body to this object's pose, along each axis and around two angular groups. Solved implicitly: stiff is stable.</summary>
public sealed class DriveJoint : Joint
{
    public Drive X { get; set; }
    public Drive Y { get; set; }
    public Drive Z { get; set; }
    public Drive AngularX { get; set; }
    public Drive AngularYZ { get; set; }
}
