namespace LastOrders;

/// <summary>A puddle of particles: whoever steps into it loses his footing.</summary>
public sealed class PuddleController : Component
{
    public float slipForce = 200;

    protected override void OnParticleHit(SceneObject other)
    {
        if (GameGlobeData.multiPlayerRole == MultiPlayerRole.client) return;
        if (other.Get<GrabbableEntity>()?.enemyBip.OrNull() is not { isFallDown: false }) return;
        if (other.Get<DamageReceiver>() is not { } receiver) return;
        receiver.TryReceiveDamage(new Damage(other.Forward * slipForce, 0, Damage.DamageType.Explosion, Damage.SourceType.Item,
            Damage.SourceType.Enemy, Object.Position, Element.Water, Vector3.Zero));
    }
}
