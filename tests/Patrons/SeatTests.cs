namespace LastOrders.Tests;

/// <summary>Stools and chairs are things like all others, even below somebody.</summary>
public sealed class SeatTests
{
    [Fact]
    public void WhoeverLosesHisStoolFallsGetsUpAndIsAngry()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(3);
        var otis = night.Manager.getEnemyWithID(0)!;
        var stool = Scenes.FindAll<Perch>().Single(p => p.Sitter == otis);
        Assert.Equal("BarSitStool", otis.animator!.State);

        stool.Get<RigidBody>()!.Velocity = new(0, 0, -8); // kicked from under him
        night.RunUntil(() => otis.isFallDown, within: 2);
        Assert.Null(stool.Sitter);
        night.RunUntil(() => otis.isInCombat() && !otis.isFallDown, within: 12);
    }

    [Fact]
    public void WhoeverJumpsUpAndLosesHisStoolDoesntGoOnDrinkingInTheAir()
    {
        using var night = Night.In(GameScene.SaloonBar, seed: 1);
        night.Run(2);
        var dex = night.Manager.currentSceneEnemies.Single(static p => p.Object.Root.Name == "Dex");
        var stool = Scenes.FindAll<Perch>().Single(p => p.Sitter == dex).Object;
        Patience.Crash(stool); // as when the lamp comes down
        night.Run(0.3);
        stool.Destroy();
        for (int i = 0; i < 20; i++)
        {
            night.Run(0.1);
            Assert.True(dex.seating!.IsSitting || Movements.All.Find(dex.animator!.State) is not { Seat.Length: > 0 }, "he sits on nothing");
        }
    }

    [Fact]
    public void WhoeverSitsStaysThereWhenSomebodySqueezesPast()
    {
        using var night = Night.In(GameScene.SaloonBar, seed: 1);
        night.Run(2);
        var walker = night.Manager.currentSceneEnemies.First(static p => p.seating is not { IsSitting: true });
        foreach (string name in (string[])["Axel", "Hank", "Walt"])
        {
            var sitter = night.Manager.currentSceneEnemies.Single(p => p.Object.Root.Name == name);
            var seat = Scenes.FindAll<Perch>().Single(p => p.Sitter == sitter).Object.Position with { Y = 0 };
            foreach (float turn in (float[])[MathF.PI / 2, MathF.PI])
            {
                var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(turn));
                var beside = seat + new Vector3(way.Z, 0, -way.X) * 0.9f;
                Assert.True(NavMesh.Nearest(beside - way * 4, 1.5f, out var from) & NavMesh.Nearest(beside + way * 4, 1.5f, out var to));
                Sparring.Stand(walker, from);
                walker.StartWalkToAim(to, "WalkF");
                night.Run(4);
                Assert.True(sitter.seating!.IsSitting, $"{name} was pushed off his chair");
            }
        }
    }

    [Fact]
    public void WhoeverComesInSitsDownAndLeavesTheTableAlone()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(1);
        var plates = Scenes.FindAll<objectController>().Where(static thing => thing.Object.Name == "Plate")
            .ToDictionary(static thing => thing, static thing => thing.Object.Position);
        foreach (int patron in (int[])[8, 10]) night.Manager.Waves.spawnEnemyWalkIn(patron, false);
        night.RunUntil(() => Scenes.FindAll<Perch>().Count(static p => p.Sitter.Exists()) == 4, within: 25);
        night.Run(15);
        Assert.Equal(4, Scenes.FindAll<Perch>().Count(static p => p.Sitter.Exists()));
        Assert.All(plates, static plate => Assert.True(Vector3.Distance(plate.Key.Object.Position, plate.Value) < 0.3f, "somebody has cleared a table"));
    }

    [Fact]
    public void WhoeverJumpsUpFightsLikeEverybody()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(1);
        var otis = night.Manager.getEnemyWithID(0)!;
        night.Manager.StartCombat();
        night.Manager.Quarrel.MakeEnemyAggressive(otis);
        night.Run(1.5);
        Assert.False(otis.isFallDown);
        Assert.DoesNotContain(Scenes.FindAll<Perch>(), p => p.Sitter == otis);
        Assert.True(otis.GetRootPosition().Y > 2.4f, "he still sits, on nothing");
    }
}
