namespace LastOrders;

/// <summary>How a thing was at the moment it was let go.</summary>
public struct GrabbableEntityReleaseState
{
    public Vector3 position, velocity, angularVelocity;
    public Quaternion rotation;
}
