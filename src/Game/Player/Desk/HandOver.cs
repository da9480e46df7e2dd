namespace LastOrders;

/// <summary>
/// Friends ask one another for what they hold: a hand that goes out for it tells its owner so, and has it if he lets go in time.
/// </summary>
internal sealed class HandOver(DesktopDevice desk)
{
    /// <summary>Seconds in which the owner can let go.</summary>
    public const float Offers = 5;

    private GrabbableEntity? wanted;
    private DeskHand? by;
    private float until;

    public void AskFor(GrabbableEntity held, DeskHand hand)
    {
        (wanted, by, until) = (held, hand, Time.RealNow + Offers);
        if (desk.GrabberOf(hand.Which)?.GetPlayerControllerNetworkPoint() is { } reaching) HandDeeds.SendThingWanted(reaching, held);
        if (NameOf(held.GetCurrentEntityGrabber()!) is { } friend) UseHint.Current?.TellWhoWasAsked(friend);
    }

    /// <summary>What the friend has let go of for this hand.</summary>
    public GrabbableEntity? HandedTo(DeskHand hand)
    {
        if (by != hand || wanted is { IsDestroyed: false, IsGrabbed: true } && Time.RealNow < until) return null;
        var given = Time.RealNow < until && wanted.OrNull() is { } thing && desk.CanReach(thing.Object.Position) ? thing : null;
        (wanted, by) = (null, null);
        return given;
    }

    /// <summary>A friend's hand went out for what this player may hold.</summary>
    public void NoticeWish(EntityGrabber friend, ConduitEntity wish)
    {
        foreach (var hand in (ReadOnlySpan<PlayerHand>)[PlayerHand.RightHand, PlayerHand.LeftHand])
        {
            if (desk.GrabberOf(hand)?.GetCurrentGrabbableEntity() is not { } thing || thing.Object.GetAbove<ConduitEntity>() != wish) continue;
            if (NameOf(friend) is { } name) UseHint.Current?.TellWhoWantsIt(name, desk.GrabKey(hand), () => thing.IsGrabbed);
            return;
        }
    }

    private static string? NameOf(EntityGrabber friend) => friend.playerBip?.network.OrNull()?.state?.nameString is { Length: > 0 } name ? name : null;
}
