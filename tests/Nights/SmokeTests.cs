using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>The quickest word on whether the game still runs at all: street, bar, a fight, and one of everything.</summary>
public class SmokeTests
{
    [Fact]
    public void ABrawlBeginsInTheFirstBar()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
        night.RunUntil(() => night.State == GameState.Fighting, within: 40);
        night.Run(5);
        Assert.Equal(0, night.World.Errors);
    }

    [Fact]
    public void EverythingInTheCatalogueCanBeMade()
    {
        using var night = Night.In(GameScene.DebugItems);
        foreach (var thing in Catalogue.All) Assert.True(Scenes.Add(thing.Build()).Exists(), thing.Name);
        night.Run(1);
        Assert.Equal(0, night.World.Errors);
    }
}
