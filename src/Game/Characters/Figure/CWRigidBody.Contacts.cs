namespace LastOrders;

/// <summary>What the segment touches.</summary>
public partial class CWRigidBody
{
    public delegate void CollisionFeedbackHandler(HitFeedback feedback, ContactPointInfo cp);
    public delegate void ParticleFeedbackHandler(CWRigidBody segment, SceneObject particles);

    /// <summary>The latest contact with anything but the own body; none or one.</summary>
    public readonly List<ContactPointInfo> contactPoints = [];

    public event CollisionFeedbackHandler? onCollisionEnterHandler;
    public event ParticleFeedbackHandler? onParticleCollisionHandler;

    protected override void OnContactBegin(Contact contact)
    {
        if (IsOwn(contact)) return;
        Note(contact); // a quick blow may touch for a single step
        if (onCollisionEnterHandler is null) return;
        float speed = contact.RelativeVelocity.Length();
        var hit = new HitFeedback
        {
            feedbackARB = this,
            localPos = getLocalCoordinatesPoint(contact.Point),
            force = contact.RelativeVelocity,
            bodySpringKp = Math.Clamp(580 - 19 * speed, 10, 200),
            bodySpringKd = Math.Clamp(20 - 0.5f * speed, 5, 10),
            rootExternalTorqueKp = Math.Clamp(60 - 2 * speed, 0.0001f, 10),
            rootExternalTorqueKd = Math.Clamp(300 - 10 * speed, 0.0001f, 100),
            damage = Math.Clamp(6.7f * speed - 100, 0, 100),
        };
        onCollisionEnterHandler(hit, Describe(contact));
    }

    protected override void OnContactStay(Contact contact)
    {
        if (!IsOwn(contact)) Note(contact);
    }

    protected override void OnContactEnd(Contact contact) => contactPoints.Clear();
    protected override void OnParticleHit(SceneObject other) => onParticleCollisionHandler?.Invoke(this, other);

    private void Note(Contact contact)
    {
        contactPoints.Clear();
        contactPoints.Add(Describe(contact));
    }

    private bool IsOwn(Contact contact) => contact.Other.Object.Root == Object.Root;

    private static ContactPointInfo Describe(Contact contact) =>
        new(contact.Point, contact.Normal, contact.RelativeVelocity, contact.Own, contact.Other);
}
