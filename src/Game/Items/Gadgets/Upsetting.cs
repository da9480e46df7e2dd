namespace LastOrders;

/// <summary>Whoever is hit by it has more to bear than the blow.</summary>
public sealed class Upsetting : Component
{
    private const float Slowest = 4; // units a second

    public required ReactionData reaction;

    /// <summary>Only on the peer where the victim lives: others see what he does.</summary>
    public void Upset(Bipedal victim)
    {
        if (victim.isNetworked || victim.isDead) return;
        if (!victim.Object.IsActive) victim.WakeUp();
        victim.PlayReaction(reaction);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.RelativeVelocity.Length() >= Slowest && Blow.SegmentOf(contact.Other)?.ownerBipedal is Bipedal victim and not PlayerBip) Upset(victim);
    }
}
