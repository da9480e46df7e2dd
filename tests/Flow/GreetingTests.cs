using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class GreetingTests
{
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.MouseLeft)]
    [InlineData(Key.PadSouth)]
    public void ANewPlayerReadsHisWayToTheStreet(Key key)
    {
        using var night = Night.FromTheStart(showPages: true);
        night.Run(3);
        Assert.Null(GameManager.instance);
        for (int page = 0; page < 2; page++)
        {
            Input.Press(key);
            night.Run(0.2);
            Input.Release(key);
            night.Run(0.2);
        }
        night.RunUntil(static () => GameManager.instance.Exists(), within: 10);
    }
}
