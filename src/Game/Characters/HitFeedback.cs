namespace LastOrders;

/// <summary>A hit, as the balance of a figure feels it.</summary>
public sealed class HitFeedback
{
    public Vector3 force;
    public float damage;
    public float bodySpringKp, bodySpringKd, rootExternalForceKp, rootExternalForceKd, rootExternalTorqueKp, rootExternalTorqueKd;
}
