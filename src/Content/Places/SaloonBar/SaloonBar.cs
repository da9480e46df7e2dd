namespace LastOrders.Content;

/// <summary>Westerners who have never been west of the bus stop.</summary>
public sealed class SaloonBar : Bar
{
    public override GameScene Scene => GameScene.SaloonBar;
    public override Patron[] Guests => SaloonBarGuests.All;
}
