namespace LastOrders;

/// <summary>A surface that pushes on whatever touches it, faster and faster: for short ways. Long ones are belts.</summary>
public sealed class MoveTouchingObjects : Component
{
    /// <summary>Only what is on these layers is pushed.</summary>
    public uint layerMask = Layers.Mask(Layers.PropsLayer, Layers.EnemyRole);

    /// <summary>In the surface's own axes.</summary>
    public Vector3 relativeForce;

    public ForceMode forceMode = ForceMode.VelocityChange;

    /// <summary>Whatever is slower than this (m/s) is stuck, and is pushed so much harder.</summary>
    public float lowVelocityThreshhold = 0.2f, lowVelocityForceModifier = 1.5f;

    public readonly List<RigidBody> touchingBodies = [];

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherBody is { } body && ZUPUtils.LayerMaskContainsLayer(layerMask, body.Object.Layer) && !touchingBodies.Contains(body)) touchingBodies.Add(body);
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
