namespace LastOrders.Content;

/// <summary>Everybody you beat is leaving, on one plane.</summary>
public sealed class Airport : Bar
{
    public override GameScene Scene => GameScene.Airport;
    public override Patron[] Guests => AirportGuests.All;
}
