namespace LastOrders.Content;

/// <summary>A corner store where every shelf is an armoury.</summary>
public sealed class WallMart : Bar
{
    public override GameScene Scene => GameScene.WallMart;
    public override Patron[] Guests => WallMartGuests.All;

    protected override VenueRules Rules => new() { crawlsAllTheWay = true };
}
