using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whole nights, played with keys and mouse from the street to the boards.</summary>
public sealed class FirstNightTests
{
    [Fact]
    public void WhoGuardsInTimeClearsTheBar()
    {
        using var night = Night.FromTheStart(seed: 3);
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
        night.RunUntil(static () => GameManager.instance.OrNull()?.GameState == GameState.GameEnd, within: 430);

        Assert.Equal(1, PlayerProgressionManager.instance!.barFinishCount);
        Assert.InRange(ScoreManager.GameKOs, 8, 40);
        Assert.Equal(0, night.World.Errors);
    }

    [Fact]
    public void WhoOnlyWatchesGoesHomeOnHisBack()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        var careless = new Rehearsal { alertness = 0, boldness = 0 };
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", careless));
        night.RunUntil(() => night.State == GameState.GameEnd, within: 120);
        Assert.Equal(0, PlayerProgressionManager.instance!.barFinishCount);
        Assert.Equal(1, ScoreManager.TotalBarsConquered);
    }
}
