namespace LastOrders;

/// <summary>Knows which bodies touch it, or are inside.</summary>
public abstract class SimpleCollisionBehaviour : Component
{
    public enum CollisionType { Collision, Trigger }

    public CollisionType collisionType;

    /// <summary>Each once, however many of its colliders are in here.</summary>
    public readonly List<RigidBody> Rigidbodies = [];

    protected override void OnContactBegin(Contact contact) => Enter(contact.OtherBody, CollisionType.Collision);
    protected override void OnContactEnd(Contact contact) => Leave(contact.OtherBody, CollisionType.Collision);
    protected override void OnTriggerEnter(Collider other) => Enter(other.Body, CollisionType.Trigger);
    protected override void OnTriggerExit(Collider other) => Leave(other.Body, CollisionType.Trigger);

    protected override void OnStep() => TreatRigidbodies();

    /// <summary>Forgets those that are gone.</summary>
    protected void TreatRigidbodies() => Rigidbodies.RemoveAll(static body => !body.Exists());

    protected virtual void Left(RigidBody body) { }

    private void Enter(RigidBody? body, CollisionType how)
    {
        if (how == collisionType && body is { IsKinematic: false } && !Rigidbodies.Contains(body)) Rigidbodies.Add(body);
    }

    private void Leave(RigidBody? body, CollisionType how)
    {
        if (how == collisionType && body is not null && Rigidbodies.Remove(body)) Left(body);
    }
}
