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
        Assert.True(night.Manager.Waves.spawnEnemyWalkIn(id, false));
        var patron = night.Manager.currentAliveEnemies[^1];
        bool isHurt = false;
        patron.OnStartHurt.Add(() => isHurt = true);
        night.Run(1);
        night.RunUntil(() => patron.State == EnemyState.Hangingout || isHurt || patron.isFallDown, within: 30);
        Assert.False(isHurt || patron.isFallDown);
        Assert.True(patron.isInSpot());
    }

    /// <summary>The player stands in the door, and others beside the way: he used to stop before them and tread from one foot to the other.</summary>
    [Theory]
    [InlineData(GameScene.ModernBar, 5)]
    [InlineData(GameScene.AlleyBar, 8)]
    [InlineData(GameScene.Carnival, 8)]
    public void WhoeverComesInWalksPastThoseWhoStandThere(GameScene scene, int id)
    {
        const float Strolls = 1.8f; // units a second: he walks at 5
        using var night = Night.In(scene);
        night.Run(2);
        Assert.True(night.Manager.Waves.spawnEnemyWalkIn(id, false));
        night.Run(1);
        var patron = night.Manager.getEnemyWithID(id)!;
        for (var before = Place(); ; before = Place())
        {
            night.Run(1);
            if (patron.State != EnemyState.Coming || patron.agent!.Remaining < 2) break;
            Assert.True(Vector3.Distance(before, Place()) > Strolls, $"he dithers at {Place():0.0}");
        }

        Vector3 Place() => patron.animator!.Object.Position;
    }

    /// <summary>Her phone was shot through the whole place.</summary>
    [Fact]
    public void WhoeverComesInHasNothingInHerHandThatCouldFlyOutOfIt()
    {
        const int Chloe = 6;
        using var night = Night.In(GameScene.RooftopBar);
        night.Run(3);
        Assert.True(night.Manager.Waves.spawnEnemyWalkIn(Chloe, false));
        night.Run(3);
        Assert.Equal(EnemyState.Coming, night.Manager.getEnemyWithID(Chloe)!.State);
        Assert.Null(Scenes.Find("Mobile"));
    }

    /// <summary>Somebody has just put a chair in his way: he walks into it, and his arms swing.</summary>
    [Theory]
    [InlineData(0.6f)]
    [InlineData(-0.6f)]
    [InlineData(0)]
    public void WhoeverComesInPeaceTopplesNoChair(float aside)
    {
        const int Benny = 9;
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        Assert.True(night.Manager.Waves.spawnEnemyWalkIn(Benny, false));
        night.Run(2.5);
        var walker = night.Manager.getEnemyWithID(Benny)!.animator!.Object;
        var chair = Scenes.FindAll<Perch>().First(static seat => seat is { kind: PerchKind.chair, IsFree: true }).Object;
        chair.Position = walker.Position + walker.Forward * 2 + walker.Right * aside;
        var stood = chair.Position;
        night.Run(2);
        Assert.True(Vector3.Distance(chair.Position, stood) > 0.1f, "he missed it");
        Assert.InRange(chair.Up.Y, 0.9f, 1.1f);
    }
}
