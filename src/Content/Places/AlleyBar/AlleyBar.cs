namespace LastOrders.Content;

/// <summary>Thirty metres to a red door, and forwards is the only way.</summary>
public sealed class AlleyBar : Bar
{
    public override GameScene Scene => GameScene.AlleyBar;
    public override Patron[] Guests => AlleyBarGuests.All;

    protected override VenueRules Rules => new() { crawlsToOwnPoint = true };
}
