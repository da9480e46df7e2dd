namespace LastOrders;

/// <summary>Lets something fall that has stood or hung as fast as a wall.</summary>
public sealed class UnKinematic : Component
{
    /// <summary>Unset, the body on its own object.</summary>
    public RigidBody? thisRb;

    public void UnKinematicMethod()
    {
        if ((thisRb ?? Get<RigidBody>()).OrNull() is { } body) body.IsKinematic = false;
    }
}
