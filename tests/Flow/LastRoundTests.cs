namespace LastOrders.Tests;

public sealed class LastRoundTests
{
    /// <summary>Knocked out, counted out, and then the choice: the body that lay on the floor must not follow the player.</summary>
    [Theory]
    [InlineData(Key.Enter, GameScene.MainMenu)]
    [InlineData(Key.Tab, GameScene.ModernBar)]
    public void WhoeverIsCountedOutGoesHomeOrTriesAgain(Key choice, GameScene where)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        night.Hold(4, Key.W);
        Assert.Equal(GameState.Fighting, night.State);

        night.Manager.playerBip!.FallDown();
        night.RunUntil(() => night.State == GameState.PlayerKO, within: 10);
        night.RunUntil(() => night.State == GameState.GameEnd, within: 20);
        var lost = night.Manager;
        night.RunUntil(() => ScoreManager.instance!.Scoreboard[0].HasToldWaysOn, within: 4); // a key counts as soon as it is written

        night.Tap(choice, then: 1);
        night.RunUntil(() => GameManager.instance.Exists() && GameManager.instance != lost && !GameGlobeData.isLoading, within: 10);
        Assert.Equal(where, GameGlobeData.currentScene);
        Assert.False(night.Manager.playerBip!.isFallDown);
        Assert.Equal(0, night.World.Errors);
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(4.5)] // the count has just ended: what stood there all the time still holds
    public void WhoeverIsAloneNeedntHearTheCount(double later)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        night.Manager.StartCombat();
        night.Manager.playerBip!.FallDown();
        night.RunUntil(() => night.State == GameState.PlayerKO, within: 10);
        night.Run(later);
        var lost = night.Manager;
        night.Tap(Key.Tab, then: 0.1);
        night.RunUntil(() => GameManager.instance.Exists() && GameManager.instance != lost && !GameGlobeData.isLoading, within: 5);
        Assert.Equal(GameScene.ModernBar, GameGlobeData.currentScene);
        Assert.Equal(1, ScoreManager.TotalBarsConquered);
    }
}
