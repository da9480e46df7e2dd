namespace LastOrders.Tests;

/// <summary>Who reads that a house opens later.</summary>
public sealed class OtherDoorTests
{
    /// <summary>The first bar's door is right behind the saloon's side wall.</summary>
    [Theory]
    [InlineData(-14, 20.4f, true)]
    [InlineData(-17, 19, true)]
    [InlineData(-12, 11, false)]
    [InlineData(-8, 9, false)]
    [InlineData(-5, 11, false)]
    [InlineData(2, 11, false)]
    public void OnlyWhoeverStandsBeforeItReadsWhenItOpens(float x, float z, bool isBefore)
    {
        using var night = Night.In(GameScene.SaloonBar);
        night.Run(2.5);
        var door = Scenes.FindAll<OtherDoor>().MaxBy(static door => door.Object.Position.X)!;
        CameraRigs.trackingBase!.Position += (new Vector3(x, 0, z) - CameraRigs.cameraTransform!.Position) with { Y = 0 };
        night.LookAt(door.Object.Position);
        Assert.Equal(isBefore, OtherDoor.IsBefore(PlayerBip.Local!));
    }
    /// <summary>Across the street, without a turn.</summary>
    [Fact]
    public void WhoeverWalksFromOneHouseToTheNextGetsThere()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        CameraRigs.trackingBase!.Position += (Scenes.Find("exit")!.Position - CameraRigs.cameraTransform!.Position) with { Y = 0 };
        night.LookAt(Scenes.Find("marker.glimpse.SaloonBar")!.Position);
        Input.Press(Key.W);
        night.RunUntil(() => GameGlobeData.currentScene == GameScene.SaloonBar, within: 30);
        Input.Release(Key.W);
    }
}
