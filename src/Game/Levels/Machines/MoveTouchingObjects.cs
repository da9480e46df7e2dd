namespace LastOrders;

/// <summary>A surface that pushes on whatever touches it, faster and faster: for short ways. Long ones are belts.</summary>
public sealed class MoveTouchingObjects : Component
{
    /// <summary>Only what is on these layers is pushed.</summary>
    public uint layerMask = Layers.Mask(Layers.PropsLayer, Layers.EnemyRole);

    /// <summary>In the surface's own axes.</summary>
    public Vector3 relativeForce;

    public ForceMode forceMode = ForceMode.VelocityChange;

    /// <summary>Whatever is slower than this (units a second) is stuck, and is pushed so much harder.</summary>
    public float lowVelocityThreshhold = 0.2f, lowVelocityForceModifier = 1.5f;

    public readonly List<RigidBody> touchingBodies = [];

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherBody is { } body && ZUPUtils.LayerMaskContainsLayer(layerMask, body.Object.Layer) && !touchingBodies.Contains(body))
            touchingBodies.Add(body);
    }

    protected override void OnContactEnd(Contact contact)
    {
        if (contact.OtherBody is { } body) touchingBodies.Remove(body);
    }

    protected override void OnStep()
    {
        touchingBodies.RemoveAll(static body => !body.Exists());
        var push = Vector3.Transform(relativeForce, Object.Rotation);
        foreach (var body in touchingBodies)
        {
            body.Wake();
            body.Push(body.Velocity.Length() < lowVelocityThreshhold ? push * lowVelocityForceModifier : push, forceMode);
        }
    }
}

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
