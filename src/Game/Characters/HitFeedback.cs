namespace LastOrders;

/// <summary>A hit, as the balance of a figure feels it.</summary>
public sealed class HitFeedback
{
    public CWRigidBody? feedbackARB;
    public Vector3 worldPos, localPos;
    public Vector3 force;
    public float damage;
    public float bodySpringKp, bodySpringKd, rootExternalForceKp, rootExternalForceKd, rootExternalTorqueKp, rootExternalTorqueKd;
    public bool hasHit, isBlocked, isPush;

    public HitFeedback Copy() => (HitFeedback)MemberwiseClone();
}
