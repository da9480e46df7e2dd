namespace LastOrders;

/// <summary>Only heavy things count, thrown or swung in earnest.</summary>
public sealed class DamageOnItemHit : DamageOnHitBase
{
    private const float InHand = 0.75f; // seconds; before, it is still on its way into the hand

    /// <summary>kg; and kg·m²/s².</summary>
    public float minMassForBreak = 5, minForceForBreak;

    protected override bool ShouldDealDamage(Contact contact) =>
        contact.OtherObject.Get<objectController>() is { } thing && contact.OtherBody is { } body && !(thing.isGrabbed && thing.currentGrabTime <= InHand)
        && body.Mass > minMassForBreak && body.Mass * contact.RelativeVelocity.LengthSquared() > minForceForBreak && base.ShouldDealDamage(contact);

    protected override int GetDamageVal(Contact contact) => (int)(contact.OtherObject.Get<objectController>()?.GetCollisionDamageVal(contact) ?? 1);
}
