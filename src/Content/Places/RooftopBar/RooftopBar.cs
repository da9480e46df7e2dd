namespace LastOrders.Content;

/// <summary>A wedding on a roof that nobody invited you to.</summary>
public sealed class RooftopBar : Bar
{
    public override GameScene Scene => GameScene.RooftopBar;
    public override Patron[] Guests => RooftopBarGuests.All;

    /// <summary>Beyond the parapet and below the front there is nothing.</summary>
    protected override VenueRules Rules => new() { isDrop = static at => at.X < -56.5f || at.Z > 0 };
}
