namespace LastOrders.Content;

/// <summary>The town makes peace and sells tickets.</summary>
public sealed class Carnival : Bar
{
    public override GameScene Scene => GameScene.Carnival;
    public override Patron[] Guests => CarnivalGuests.All;
}
