namespace LastOrders.Tests;

public sealed class StreetTests
{
    /// <summary>The guest comes some seconds after the host, and sees the same step.</summary>
    [Fact]
    public void TheDancerOnTheRoofIsInStepForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.MainMenu);
        table.Run(5);
        var seen = table.Seats.Select(static seat => seat.Ask(static () => Scenes.Find<SyncAnimator>()!.animator!.Bone("rHand").Position)).ToList();
        Assert.InRange(Vector3.Distance(seen[0], seen[1]), 0, 0.4f);
    }
}
