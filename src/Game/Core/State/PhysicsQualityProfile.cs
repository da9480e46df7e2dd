namespace LastOrders;

/// <summary>What the bodies of characters are allowed.</summary>
public sealed record PhysicsQualityProfile
{
    public float puppetBodyMaxVelocity = 20;
    public float puppetBodyHighQualityCollisionTreshhold;
    public float puppetBodyNormalQualityCollisionTreshhold;
    public float puppetMaxDepenetrationVelocity = 10000;
}
