using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class StateTests : IDisposable
{
    private readonly World world = new();

    public StateTests()
    {
        Preferences.Open(null);
        SceneTable.Register();
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void OnlyPlacesWithAFightCountForTheEndOfItAll()
    {
        foreach (var scene in Enum.GetValues<GameScene>().Except([GameScene.MainMenu, GameScene.DebugItems]))
        {
            Assert.False(GameGlobeData.getAllBarsFinished());
            GameGlobeData.setBarIsFinished(scene, true);
        }
        Assert.True(GameGlobeData.getAllBarsFinished());
        GameGlobeData.setAllBarsFinished(false);
        Assert.False(GameGlobeData.getBarIsFinished(GameScene.Airport));
    }

    [Fact]
    public void ALostConnectionIsNotHiddenByLeaving()
    {
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.error);
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.intentional);
        Assert.True(GameGlobeData.HadConnectionError());
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.none);
        Assert.False(GameGlobeData.HadConnectionError());
    }

    [Fact]
    public void EachCharacterHasHisOwnRings()
    {
        GameGlobeData.SetCurrentItem(CustomizationItemsType.ring, 0, 3);
        GameGlobeData.currentPlayerCharacterID = 2;
        Assert.Equal(-1, GameGlobeData.GetCurrentSelectItemID(CustomizationItemsType.ring));
        GameGlobeData.currentPlayerCharacterID = 0;
        Assert.Equal((3, -1),
            (GameGlobeData.GetCurrentSelectItemID(CustomizationItemsType.ring), GameGlobeData.GetCurrentSelectItemID((CustomizationItemsType)9)));
    }

    [Fact]
    public void ANewWorldKnowsNothingOfTheLast()
    {
        GameGlobeData.loseGameCount = 3;
        world.Dispose();
        using var next = new World();
        Assert.Equal(0, GameGlobeData.loseGameCount);
    }
}
