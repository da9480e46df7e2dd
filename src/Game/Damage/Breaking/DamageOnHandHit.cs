namespace LastOrders;

/// <summary>Only blows by a player's hand count, as hard as they are.</summary>
public sealed class DamageOnHandHit : DamageOnHitBase
{
    protected override bool ShouldDealDamage(Contact contact) => contact.OtherObject.Get<HandPoint>()?.handVelocity.Length() > minVelocityForDamage;
    protected override int GetDamageVal(Contact contact) => (int)(contact.OtherObject.Get<HandPoint>()?.GetAttackDamage() ?? 1);
}
