namespace LastOrders.Tests;

public sealed class NavigationTests
{
    [Fact]
    public void NobodyGetsStuckInRandomEvenings()
    {
        List<string> stuck = [];
        for (int seed = 0; seed < 12; seed++)
        {
            using var evening = new Evening(seed);
            evening.Run(60);
            stuck.AddRange(evening.Stuck.Select(s => $"evening {seed}: {s}"));
            Assert.Equal(0, evening.Errors);
            Assert.True(evening.Trips.Count > 5, $"only {evening.Trips.Count} trips in evening {seed}");
        }
        Assert.Empty(stuck);
    }

    [Fact]
    public void AWayLeadsOverStairsToTheFloorThatWasMeant()
    {
        using var world = new World();
        PracticeBar.Build();
        var agent = new NavAgent { Speed = 7 };
        Scenes.Add(new SceneObject("patron", agent) { Position = PracticeBar.Street });
        world.RunFrames();

        foreach (var goal in new[] { PracticeBar.Gallery, PracticeBar.Gallery with { Y = 1, X = -9 }, PracticeBar.Stage })
        {
            agent.Destination = goal;
            for (int i = 0; i < 40 && !agent.HasArrived; i++) world.RunFrames(36);
            Assert.Equal(NavPathStatus.Complete, agent.Status);
            Assert.InRange(Vector3.Distance(agent.Object.Position, goal), 0, 0.7f);
        }
    }

    [Fact]
    public void OfTwoWhoMeetTheOneWithoutTheRightOfWayGoesRound()
    {
        using var world = new World();
        Scenes.Add(new SceneObject("floor", new BoxCollider { Size = new(30, 1, 20), Center = new(0, -0.5f, 0) }));
        Scenes.Add(new SceneObject("mesh", new NavMesh { insideTheDoor = new(6, 0, 6) }));
        NavAgent first = new() { Priority = 1 }, second = new() { Priority = 9 };
        Scenes.Add(new SceneObject("first", first) { Position = new(-9, 0, 0) });
        Scenes.Add(new SceneObject("second", second) { Position = new(9, 0, 0) });
        world.RunFrames();
        (first.Destination, second.Destination) = (new(9, 0, 0), new(-9, 0, 0));
        float straight = 0, round = 0;
        for (int i = 0; i < 400; i++)
        {
            world.RunFrames();
            straight = MathF.Max(straight, MathF.Abs(first.Object.Position.Z));
            round = MathF.Max(round, MathF.Abs(second.Object.Position.Z));
        }
        Assert.True(first.HasArrived && second.HasArrived);
        Assert.True(round > 2 * straight, $"{straight} and {round}");
    }

    [Fact]
    public void LungesNeverLeaveTheFloorOrCrossAWall()
    {
        using var world = new World(5);
        PracticeBar.Build();
        var agent = new NavAgent { Radius = 0.8f };
        Scenes.Add(new SceneObject("fighter", agent) { Position = PracticeBar.Inside });
        world.RunFrames();

        for (int i = 0; i < 20_000; i++)
        {
            var (sin, cos) = MathF.SinCos(Chance.Range(0, MathF.Tau));
            var before = agent.Object.Position;
            float length = Chance.Range(0, 3f);
            agent.Move(new Vector3(sin, 0, cos) * length);
            var after = agent.Object.Position;
            Assert.True(NavMesh.RoomAt(after) > 0.6f, $"{before} to {after} ended too near an edge");
            Assert.True(Vector3.Distance(before, after) < length * 1.5f + 0.3f, $"{before} to {after} is farther than {length}");
        }
    }

    [Fact]
    public void ADoorHoldsWhileShutAndAChairIsPushedPast()
    {
        using var world = new World();
        PracticeBar.Build();
        var agent = new NavAgent { Speed = 7 };
        var barrier = new NavObstacle { Radius = 0, HalfSize = new(1.6f, 0.2f), Holds = true };
        Scenes.Add(new SceneObject("patron", agent) { Position = PracticeBar.Inside });
        var door = Scenes.Add(new SceneObject("door", barrier) { Position = new(-8, 0, -12.75f) });
        world.RunFrames(50);

        agent.Destination = PracticeBar.Street;
        world.RunFrames(400);
        Assert.Equal(NavPathStatus.Partial, agent.Status);
        Assert.True(agent.Object.Position.Z > -12.75f);

        barrier.Holds = false; // now only something in the way
        door.SetActive(false);
        door.SetActive(true);
        agent.Destination = PracticeBar.Street + Vector3.UnitX;
        world.RunFrames(400);
        Assert.True(agent.HasArrived && agent.Object.Position.Z < -16, $"stands at {agent.Object.Position}");
    }

    /// <summary>Rays and nearest points against a round table in an empty room, where the right answers are plain sums.</summary>
    [Fact]
    public void RaysAndNearestPointsAgreeWithTheTrueDistances()
    {
        using var world = new World(3);
        Scenes.Add(new SceneObject("floor", new BoxCollider { Size = new(20, 1, 20), Center = new(0, -0.5f, 0) }));
        Scenes.Add(new SceneObject("table", new BoxCollider { Size = new(4, 2, 4), Center = new(0, 1, 0) }));
        Scenes.Add(new SceneObject("mesh", new NavMesh { insideTheDoor = new(6, 0, 6) }));
        world.RunFrames();

        const float Radius = 0.8f;
        for (int i = 0; i < 500; i++)
        {
            float z = Chance.Range(-1.9f, 1.9f);
            Assert.True(NavMesh.Ray(new(7, 0, z), new(-7, 0, z), out var hit, Radius));
            Assert.Equal(2 + Radius, hit.Point.X, 0.05f);
            Assert.Equal(1, hit.Normal.X, 0.1f);
            Assert.False(NavMesh.Ray(new(7, 0, 3.1f + z / 9), new(-7, 0, 3.1f + z / 9), out _, Radius));

            Assert.True(NavMesh.Nearest(new(1.5f, 0, z / 2), 3, out var near, radius: Radius));
            Assert.InRange(Vector3.Distance(near, new(2 + Radius, 0, z / 2)), 0, 0.35f);
            Assert.False(NavMesh.Nearest(new(1.5f, 0, z / 2), 1.2f, out _, radius: Radius));
        }
    }
}
