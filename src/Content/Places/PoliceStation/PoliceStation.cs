namespace LastOrders.Content;

/// <summary>Everybody you ever hit has come to complain.</summary>
public sealed class PoliceStation : Bar
{
    public override GameScene Scene => GameScene.PoliceStation;
    public override Patron[] Guests => PoliceStationGuests.All;
}
