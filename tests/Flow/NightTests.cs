using LastOrders.Engine;

namespace LastOrders.Tests.Flow;

public sealed class NightTests
{
    [Fact]
    public void TheProgramLeadsToTheStreetAndADoorIntoTheBar()
    {
        using var night = Night.FromTheStart();
        Assert.Equal(GameScene.MainMenu, GameGlobeData.currentScene);

        List<GameState> states = [];
        Scenes.SceneLoaded += _ => { if (GameManager.instance.Exists()) GameManager.instance.onGameChangeState += states.Add; };
        SceneLoader.LoadScene(GameScene.ModernBar, 0);
        night.RunUntil(() => states.Contains(GameState.Starting), within: 10);

        Assert.Equal([GameState.Loading, GameState.Loading, GameState.OutSide, GameState.Starting], states);
    }
}
