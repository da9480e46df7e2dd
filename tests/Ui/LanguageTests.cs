namespace LastOrders.Tests;

public sealed class LanguageTests
{
    /// <summary>Its keys mean other things as soon as it is gone, but not the one that has just chosen.</summary>
    [Fact]
    public void WhoeverHasChosenALanguageIsRidOfTheListAndStandsInTheStreet()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        GameGlobeData.debugMode = true;
        night.Tap(Key.Digit9, then: 0.1);
        Assert.True(LanguageWindow.LanguageScreenOpen);
        Input.Press(Key.F4);
        night.World.RunFrames();
        Assert.Equal((LanguageSetting.German, false, true),
            (YOX_LanguageSystem.languageSetting, LanguageWindow.LanguageScreenOpen, LanguageWindow.TakesKeys));
        Input.Release(Key.F4);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.MainMenu && !GameGlobeData.isLoading, within: 20);
        night.Tap(Key.F2, then: 0.1);
        Assert.Equal((LanguageSetting.German, false), (YOX_LanguageSystem.languageSetting, LanguageWindow.TakesKeys));
    }
}
