namespace LastOrders.Tests;

public sealed class PoliceVisitTests
{
    [Theory]
    [InlineData(GameScene.ModernBar)]
    [InlineData(GameScene.SaloonBar)]
    public void SomebodyGetsOutAndComesToTheWinner(GameScene place)
    {
        using var night = Night.In(place, seed: 7);
        night.Run(6);
        night.Manager.CallVictory();
        night.Run(6);
        var officer = night.Manager.currentAliveEnemies[^1];
        Assert.True(officer.GetRealName() is "Murphy" or "Barnes", $"{officer.GetRealName()} comes");
        night.RunUntil(() => officer.emotionSystem!.isDialogPlaying, within: 15);
        Assert.InRange(Vector3.Distance(officer.animator!.Object.Position, CameraRigs.cameraTransform!.Position with { Y = 0 }), 3, 8);
    }
}
