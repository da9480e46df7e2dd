namespace LastOrders;

/// <summary>Loads something else.</summary>
public sealed class SetProjectileComponent : ItemComponent
{
    public Template? projectile;
    public ProjectileEmitterComponent? targetEmitter;

    public override void ActivateComponent(bool fromNetwork)
    {
        if (projectile is not null) targetEmitter.OrNull()?.SetProjectile(projectile);
        base.ActivateComponent(fromNetwork);
    }
}
