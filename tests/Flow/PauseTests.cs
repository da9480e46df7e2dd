namespace LastOrders.Tests;

public sealed class PauseTests
{
    [Fact]
    public void TheStreetIsOneClickAwayAndNobodyIsFrozenThere()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        night.Tap(Key.Escape, then: 0.2);
        Assert.True(GameGlobeData.isGamePaused);
        Scenes.FindAll<Button>()[1].Clicked.Invoke();
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.MainMenu && !GameGlobeData.isLoading, within: 20);
        night.Run(2);
        Assert.False(GameGlobeData.isGamePaused);
        Assert.True(GameGlobeData.enableMovement);
        Assert.True(night.Manager.AllEntitiesLoaded());
    }

    [Theory]
    [InlineData("de", "LANG=de_DE.UTF-8")]
    [InlineData("fr", "LANG=de_DE.UTF-8", "LC_ALL=fr_CA")]
    [InlineData("ja", "LANG=en_US.UTF-8", "LANGUAGE=ja:en")]
    [InlineData("en", "LANG=C.UTF-8", "LANGUAGE=ja")]
    [InlineData("en")]
    [InlineData("ko", "LANG=", "LC_MESSAGES=ko_KR@x")]
    public void TheSystemsLanguageIsFound(string expected, params string[] variables) =>
        Assert.Equal(expected, SystemLanguage.From(name => variables.FirstOrDefault(v => v.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..]));
}
