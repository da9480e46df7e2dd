namespace LastOrders.Engine;

/// <summary>Ties the body of this object to another body, or to the world.</summary>
public abstract partial class Joint : Component
{
    /// <summary>Null ties to the world. Both ends keep the pose to each other that their objects have at this moment.</summary>
    public RigidBody? Connected { get; set => Renew(ref field, value); }

    /// <summary>In this object's space.</summary>
    public Vector3 Anchor { get; set => Renew(ref field, value); }

    /// <summary>In the connected body's space. Unset, it is taken from the pose at the moment of connecting.</summary>
    public Vector3? ConnectedAnchor { get; set => Renew(ref field, value); }

    /// <summary>N.</summary>
    public float BreakForce { get; set; } = float.PositiveInfinity;

    /// <summary>N·m.</summary>
    public float BreakTorque { get; set; } = float.PositiveInfinity;

    public bool CollideConnected { get; set => Alter(ref field, value); }

    /// <summary>Pulled apart. The joint has switched itself off; enabled again, it ties the two anew.</summary>
    public event Action? Broken;

    /// <summary>N, on average over the last step. Measured only where too much of it breaks the joint.</summary>
    public float Force => pull / World.StepSeconds;

    /// <inheritdoc cref="Force"/>
    /// <remarks>N·m.</remarks>
    public float Torque => twist / World.StepSeconds;

    private bool CanBreak => BreakForce < float.PositiveInfinity || BreakTorque < float.PositiveInfinity;
}
