namespace LastOrders.Tests;

/// <summary>What stands round the games of the fair, and what it does to people.</summary>
public sealed class FairSightsTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.Carnival);

    public FairSightsTests() => night.Run(3.5); // until piles may fall

    public void Dispose() => night.Dispose();

    [Fact]
    public void WhoeverIsThrownAtTheWheelTurnsWithItAndThenGoesOnFighting()
    {
        var wheel = Scenes.Find<TurningWheel>()!;
        var atlas = Fallen("Atlas", at: wheel.face.Position + wheel.face.Forward * 0.5f);
        night.RunUntil(() => wheel.IsTaken, within: 1);
        night.Run(4);
        var hips = atlas.GetRootPosition();
        Assert.True(Vector3.Distance(hips, wheel.face.Position) < 0.6f, $"he hangs {Vector3.Distance(hips, wheel.face.Position):F1} from the middle");
        var head = atlas.controller!.head.Object;
        var before = head.Position;
        night.Run(0.5);
        Assert.True(Vector3.Distance(before, head.Position) > 1, "it doesn't turn");
        night.RunUntil(() => !wheel.IsTaken, within: 8);
        night.RunUntil(() => !atlas.isFallDown, within: 30); // somebody may shove him where he lies
        Assert.True(atlas.GetRootPosition().Y is > 1 and < 5);
    }

    [Fact]
    public void BallsFlyOnceWhenSomebodyFallsIntoThem()
    {
        var pit = Scenes.Find<BallContainerLogic>()!;
        float Highest() => pit.balls.Max(static ball => ball.Position.Y);
        Assert.True(pit.balls.Count > 20 && Highest() < 2);
        Fallen("Bobo", at: pit.Object.Position + Vector3.UnitY);
        float top = 0;
        for (int i = 0; i < 30; i++, night.Run(0.05)) top = Math.Max(top, Highest());
        Assert.InRange(top, 3, 20);
        night.Run(3);
        Assert.True(pit.open);
    }

    [Fact]
    public void TheHillOfPrizesHoldsUntilSomethingHitsIt()
    {
        var pile = Scenes.Find<ToyPileLogic>()!;
        var top = pile.toys.MaxBy(static toy => toy.Position.Y)!;
        float high = top.Position.Y;
        Assert.Equal((false, high), (pile.isFall, top.Position.Y));

        var bottle = Content.Barware.BeerBottle.Make(top.Position.SubtractX(4), Quaternion.Identity);
        bottle.Get<RigidBody>()!.Velocity = new(16, 2, 0);
        night.Run(3);
        Assert.True(pile.isFall);
        Assert.True(pile.toys.Count(static toy => toy.Exists() && toy.Position.Y < 1.2f) > pile.toys.Count * 2 / 3, "they are still where they were");
        Assert.All(pile.toys, static toy => Assert.True(toy.Get<GrabbableEntity>()!.Enabled));
    }

    [Fact]
    public void WhoeverReachesForTheTopmostPrizeHasItAndTheRestComesDown()
    {
        var pile = Scenes.Find<ToyPileLogic>()!;
        var top = pile.toys.MaxBy(static toy => toy.Position.Y)!;
        var at = top.GetAllBelow<Collider>().First(static part => !part.IsTrigger).Bounds.Center;
        night.Manager.transferPlayerPosition((at - Vector3.UnitZ * 4.2f) with { Y = 0 }, Quaternion.Identity, true);
        night.Run(0.1);
        night.LookAt(at);
        night.Run(0.3);
        Assert.False(pile.isFall);
        night.Tap(Key.E, then: 1.3);
        Assert.True(pile.isFall);
        Assert.Contains(night.Manager.playerBip!.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object, pile.toys);
    }

    [Fact]
    public void TheSlateSaysSomethingElseWhenOneHasLookedAway()
    {
        var slate = Scenes.Find<Chalkboard>()!;
        List<int> seen = [];
        for (int i = 0; i < 4; i++)
        {
            night.LookAt(slate.Object.Position);
            night.Run(0.7);
            seen.Add(slate.Chalks.FindIndex(static drawing => drawing.ActiveSelf));
            night.LookAt(slate.Object.Position with { X = -slate.Object.Position.X });
            night.Run(0.7);
        }
        Assert.Equal([0, 1, 2, 0], seen);
    }

    [Fact]
    public void WhatOnePlaysWithComesBackHoweverItWasTaken()
    {
        var rack = Scenes.Find("stall of darts")!.Get<ToolRack>()!;
        SceneObject[] darts = [.. rack.Tools];
        Assert.Equal(6, darts.Length);
        for (int i = 0; i < darts.Length; i++)
            if (i % 2 == 0) darts[i].Destroy();
            else darts[i].Get<RigidBody>()!.Teleport(new(0, 1, -26), Quaternion.Identity);
        night.LookAt(new(0, 5, -60)); // neither the stall nor the square
        night.Run(12);
        Assert.Equal(6, rack.Tools.Count(tool => rack.places.Any(place => Vector3.Distance(place.Object.Position, tool.Position) < 0.7f)));
    }

    /// <summary>Nobody sees a wall there.</summary>
    [Fact]
    public void BetweenTwoStallsThePlayerStopsAndWhatHeThrowsFliesOn()
    {
        const float End = 15; // of the ground, behind the counters
        night.Manager.transferPlayerPosition(new(-1.2f, 0, 11), Quaternion.Identity, true);
        night.Run(0.5);
        var mallet = Content.Fair.Mallet.Make(new(-1.2f, 6, 12), Quaternion.Identity);
        mallet.Get<RigidBody>()!.Velocity = new(0, 1, 20);
        night.LookAt(new(-1.2f, 5, 30));
        night.Hold(3, Key.W);
        Assert.InRange(CameraRigs.cameraTransform!.Position.Z, 12, End);
        Assert.True(mallet.Position.Z > End + 4, $"it came back from the air, to {mallet.Position:0.0}");
        Assert.DoesNotContain(World.Current.Views.Marks.All, static mark => mark.Point.Y > 0.5f);
    }

    private EnemyBip Fallen(string name, Vector3 at)
    {
        var patron = night.Manager.currentAliveEnemies.First(enemy => enemy.realName == name);
        patron.WakeUp();
        night.Run(0.5);
        patron.FallDown();
        night.Run(0.1);
        var way = at - patron.GetRootPosition();
        foreach (var part in patron.cwRigidBodies) part.body!.Teleport(part.Object.Position + way, part.Object.Rotation);
        return patron;
    }
}
