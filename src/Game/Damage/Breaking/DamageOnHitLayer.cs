namespace LastOrders;

/// <summary>Only strikes by things on certain layers count.</summary>
public class DamageOnHitLayer : DamageOnHitBase
{
    public uint desiredBreakLayerMask;

    protected override bool ShouldDealDamage(Contact contact) =>
        ZUPUtils.InLayerMask(contact.OtherObject, desiredBreakLayerMask) && base.ShouldDealDamage(contact);
}
