namespace LastOrders.Tests;

public sealed class AirportTests
{
    /// <summary>Beyond the gate there is no floor for him: he would stand there for ever.</summary>
    [Fact]
    public void TheBeltTakesThePlayerToTheGateAndNoFurther()
    {
        using var night = Night.In(GameScene.Airport, seed: 5);
        night.Manager.transferPlayerPosition(new(27, 0, 0), Yaw.Turn(0), movePuppet: true);
        night.Run(seconds: 12);

        Assert.InRange(CameraRigs.cameraTransform!.Position.X, 31, 37.5f);
        Assert.True(night.Manager.IsWayFree(-Vector3.UnitX), "he can't walk back");
    }
}
