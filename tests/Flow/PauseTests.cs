namespace LastOrders.Tests;

public sealed class PauseTests
{
    /// <summary>Before the first blow, as most people do.</summary>
    [Fact]
    public void WhoeverHasLookedAtHisPhoneStillFloorsPeople()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        night.Tap(Key.Tab, then: 2);
        Assert.True(GameGlobeData.isGamePaused);
        night.Tap(Key.Tab, then: 1.5);
        Assert.Equal((GameState.Starting, false), (night.State, GameGlobeData.isGamePaused));

        var victim = night.Manager.currentAliveEnemies.First(night.Manager.EnemyCountsScore);
        var head = victim.controller!.head!;
        for (int blow = 0; blow < 4; blow++)
        {
            new Blow(head, head.Object.Position, new Vector3(300, 0, 0), 30) { By = night.Manager.playerBip }.Land();
            night.Run(0.4);
        }
        Assert.True(victim.isFallDown);
        Assert.InRange(head.Object.Position.Y, 0, 2);
    }

    [Fact]
    public void NobodyComesInDuringAPauseAndItDoesntCountAsFighting()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        night.Manager.StartCombat();
        float began = Time.RealNow;
        night.Tap(Key.Tab, then: 2);
        int here = night.Manager.currentAliveEnemies.Count;
        night.Run(6);
        Assert.Equal((true, here), (GameGlobeData.isGamePaused, night.Manager.currentAliveEnemies.Count));
        night.Tap(Key.Tab);
        night.RunUntil(() => night.Manager.currentAliveEnemies.Count > here, within: 5);
        Assert.InRange(Time.RealNow - ScoreManager.StartGameTime, 0, Time.RealNow - began - 6);
    }

    /// <summary>Many do something else while they wait for it.</summary>
    [Fact]
    public void APlaceThatOpensInTheBackgroundWaitsForThePlayer()
    {
        using var night = Night.FromTheStart();
        SceneLoader.LoadScene(GameScene.ModernBar, 0);
        night.Run(0.3);
        night.World.Focus(false);
        night.RunUntil(() => GameManager.instance.OrNull()?.GameState == GameState.Starting && !GameGlobeData.isLoading, within: 15);
        night.Run(1.5);
        Assert.True(GameGlobeData.isGamePaused);
        night.World.Focus(true);
        night.Run(0.1);
        Assert.Equal((false, true), (GameGlobeData.isGamePaused, GameGlobeData.enableMovement));
    }

    [Theory]
    [InlineData("de", "LANG=de_DE.UTF-8")]
    [InlineData("fr", "LANG=de_DE.UTF-8", "LC_ALL=fr_CA")]
    [InlineData("ja", "LANG=en_US.UTF-8", "LANGUAGE=ja:en")]
    [InlineData("en", "LANG=C.UTF-8", "LANGUAGE=ja")]
    [InlineData("en")]
    [InlineData("ko", "LANG=", "LC_MESSAGES=ko_KR@x")]
    public void TheSystemsLanguageIsFound(string expected, params string[] variables) =>
        Assert.Equal(expected,
            SystemLanguage.From(name => variables.FirstOrDefault(v => v.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..]));
}
