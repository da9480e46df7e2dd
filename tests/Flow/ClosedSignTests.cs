namespace LastOrders.Tests;

public sealed class ClosedSignTests
{
    /// <summary>It shuts the door only until a fist is in it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ABeatenBarIsClosedUntilSomebodyBreaksTheSign(bool isBeaten)
    {
        using var night = Night.FromTheStart();
        GameGlobeData.setBarIsFinished(GameScene.ModernBar, isBeaten);
        night.Manager.ReturnToMainMenu();
        night.Run(3);
        Assert.Equal(isBeaten, Scenes.Find("ClosedSign").Exists());

        Input.Press(Key.W);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.ModernBar, within: 12);
        Assert.False(GameGlobeData.getBarIsFinished(GameScene.ModernBar));
    }
}
