namespace LastOrders;

/// <summary>Only people who fly into it count.</summary>
public sealed class DamageOnPuppetHit : DamageOnHitBase
{
    public bool destructibleByEnemy = true, destructibleByPlayer;

    protected override bool ShouldDealDamage(Contact contact) => base.ShouldDealDamage(contact) && contact.OtherObject.Get<CWRigidBody>()?.ownerBipedal switch
    {
        PlayerBip => destructibleByPlayer,
        EnemyBip => destructibleByEnemy,
        _ => false,
    };
}
