namespace LastOrders.Tests;

/// <summary>What one has won is met in the next bar, not only where it was won: that one is closed.</summary>
public sealed class PrizeTests
{
    [Theory]
    [InlineData(GameScene.SaloonBar)]
    [InlineData(GameScene.AlleyBar)]
    [InlineData(GameScene.WallMart)]
    [InlineData(GameScene.RooftopBar)]
    [InlineData(GameScene.PoliceStation)]
    [InlineData(GameScene.Airport)]
    [InlineData(GameScene.Carnival)]
    public void TheNewestPrizeLiesInEveryBar(GameScene bar)
    {
        using var night = Night.In(GameScene.MainMenu);
        PlayerProgressionManager.instance!.barFinishCount = 26;
        SceneLoader.LoadScene(bar, 0);
        night.RunUntil(() => GameGlobeData.currentScene == bar && !GameGlobeData.isLoading, within: 20);
        night.Run(3);
        var taser = Scenes.FindAll<ObjectSpawner>().Select(static spawner => spawner.GetSpawnedObject()).FirstOrDefault(static thing => thing?.Name == "Taser");
        Assert.NotNull(taser);
        Assert.True(taser.Position.Y > 0.9f, "It has fallen off.");
    }
}
