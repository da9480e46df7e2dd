namespace LastOrders.Engine;

/// <summary>A touch between two solid colliders, as seen by the one that is told.</summary>
/// <param name="Point">The first point of contact.</param>
/// <param name="Normal">Points toward the receiver: up for somebody on the floor.</param>
/// <param name="RelativeVelocity">The other's minus the own velocity, from before the solver; afterwards every hit looks weak.</param>
public readonly record struct Contact(Collider Own, Collider Other, Vector3 Point, Vector3 Normal, Vector3 RelativeVelocity)
{
    public SceneObject OtherObject => OtherBody?.Object ?? Other.Object;
    public RigidBody? OtherBody => Other.Body;
}
