namespace LastOrders.Tests;

public sealed class ArrivalTests
{
    /// <summary>A sleeper, one who had been on stilts, and a barkeeper whose way leads past a scaffold.</summary>
    [Theory]
    [InlineData(GameScene.PoliceStation, 4)]
    [InlineData(GameScene.Carnival, 0)]
    [InlineData(GameScene.RooftopBar, 4)]
    public void WhoeverComesOnceMoreWalksToHisPlaceAndNothingHappensToHim(GameScene scene, int id)
    {
        using var night = Night.In(scene);
        night.Run(3);
        night.SendEverybodyHome();
        night.Run(0.2);
        night.Manager.currentAliveEnemies.Clear();
        Assert.True(night.Manager.spawnEnemyWalkIn(id, false));
        var patron = night.Manager.currentAliveEnemies[^1];
        bool isHurt = false;
        patron.OnStartHurt.Add(() => isHurt = true);
        night.Run(1);
        night.RunUntil(() => patron.State == EnemyState.Hangingout || isHurt || patron.isFallDown, within: 30);
        Assert.False(isHurt || patron.isFallDown);
        Assert.True(patron.isInSpot());
    }

    /// <summary>Her phone was shot through the whole place.</summary>
    [Fact]
    public void WhoeverComesInHasNothingInHerHandThatCouldFlyOutOfIt()
    {
        const int Chloe = 6;
        using var night = Night.In(GameScene.RooftopBar);
        night.Run(3);
        Assert.True(night.Manager.spawnEnemyWalkIn(Chloe, false));
        night.Run(3);
        Assert.Equal(EnemyState.Coming, night.Manager.getEnemyWithID(Chloe)!.State);
        Assert.Null(Scenes.Find("Mobile"));
    }
}
