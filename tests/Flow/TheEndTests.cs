namespace LastOrders.Tests;

/// <summary>Whoever has beaten the whole town decides what becomes of it.</summary>
public sealed class TheEndTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.MainMenu);

    public TheEndTests()
    {
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        GameGlobeData.setAllBarsFinished();
        SceneLoader.LoadScene(GameScene.MainMenu, 0);
        night.Run(1);
        night.RunUntil(static () => ScoreManager.instance.OrNull()?.Scoreboard is [{ HasToldWaysOn: true }], within: 20);
    }

    public void Dispose() => night.Dispose();

    [Fact]
    public void OneKeyLeavesTheTownAsItIs()
    {
        night.Tap(Key.Enter, then: 3);
        Assert.True(GameGlobeData.getAllBarsFinished());
        Assert.False(ScoreManager.instance!.scoreMenuShown);
        night.Tap(Key.Tab, then: 0.5);
        Assert.True(night.Manager.playerBip!.isPhoneVisible);
        Assert.True(GameGlobeData.getAllBarsFinished());
    }

    [Fact]
    public void TheOtherOpensAllDoorsAnew()
    {
        var before = night.Manager;
        night.Tap(Key.Tab, then: 0.5);
        night.RunUntil(() => GameManager.instance.Exists() && GameManager.instance != before && !GameGlobeData.isLoading, within: 20);
        Assert.False(GameGlobeData.getBarIsFinished(GameScene.ModernBar));
        night.Run(3);
        Assert.False(ScoreManager.instance!.scoreMenuShown);
    }
}
