using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What the store does to those who touch it.</summary>
public sealed class StoreTests
{
    [Fact]
    public void BrokenGlassTurnsTheSprinklersOnOnceAndNobodyStaysDry()
    {
        using var night = Night.In(GameScene.WallMart);
        var glass = Scenes.Find<FireAlarmGlass>()!;
        var sprinklers = Scenes.Find<FireSupression>()!;
        glass.shouldExplode = false;
        glass.Explode();
        Assert.False(glass.hasExploded);

        night.Run(1.5f);
        glass.ActivateCollision();
        glass.Explode();
        night.Run(1);
        var first = sprinklers.Spray;
        Assert.NotNull(first);
        night.RunUntil(() => night.Manager.currentAliveEnemies.Exists(static guest => guest.reactionSystem.IsReacting), within: 12);

        sprinklers.OnFireSupressionCollision();
        night.Run(0.5f);
        Assert.Same(first, sprinklers.Spray);
        night.RunUntil(() => !first.Exists(), within: 32);
    }

    [Theory, InlineData(0), InlineData(1)]
    public void WhoeverBreaksTheGlassEverybodyGetsWetOnce(int seat)
    {
        using var table = Table.Of(2, scene: GameScene.WallMart);
        table.Run(2);
        table[seat].Do(static () => Peer.StandBefore(Scenes.Find<FireAlarmGlass>()!.Object.Position, away: 2));
        table.Run(0.5);
        table[seat].Do(static () => Scenes.Find<FireAlarmGlass>()!.Explode());
        table.Run(1.5);
        Assert.All(table.Seats, static seat => Assert.Equal(1, seat.Ask(static () => Scenes.Find<FireSupression>()!.Object.Children.Count)));

        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        table.Run(1);
        Assert.True(late.Ask(static () => Scenes.Find<FireAlarmGlass>() is null), "whoever joins later can let it rain again");
        Assert.True(table.All(static () => Scenes.Find<FireSupression>()!.Spray.Exists()), "whoever joins while it rains stays dry");
        table.RunUntil(() => !table[0].Ask(static () => Scenes.Find<FireSupression>()!.Spray.Exists()), within: 30);
        table.Run(1);
        Assert.False(late.Ask(static () => Scenes.Find<FireSupression>()!.Spray.Exists()));
    }

    /// <summary>From where he could strike a man, too.</summary>
    [Theory, InlineData(0.9f), InlineData(2), InlineData(3.4f)]
    public void AFistBreaksTheGlassThatThePlayerLooksAt(float away)
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(3);
        var glass = Scenes.Find<FireAlarmGlass>()!;
        var middle = glass.Object.GetBelow<Collider>()!.Bounds.Center;
        night.Manager.transferPlayerPosition((middle - glass.Object.Forward * away) with { Y = 0 }, glass.Object.Rotation, movePuppet: false);
        night.Run(0.5);
        Peer.LookAt(middle);
        night.Run(0.1);
        Assert.False(glass.hasExploded);
        Peer.Tap(Key.MouseRight);
        night.Run(0.5);
        Assert.True(glass.hasExploded);
    }

    [Fact]
    public void TheCageKeepsItsBallsUntilSomebodyFallsAgainstIt()
    {
        using var night = Night.In(GameScene.WallMart);
        var cage = Scenes.Find<BallCage>()!;
        var before = cage.balls.Select(static ball => ball.Position).ToArray();
        night.Run(4);
        Assert.Equal(before, cage.balls.Select(static ball => ball.Position));

        cage.Open();
        night.Run(3);
        Assert.True(cage.balls.Zip(before).Count(static pair => Vector3.Distance(pair.First.Position, pair.Second) > 4) > cage.balls.Length / 2);
    }

    [Fact]
    public void TheHeapOfToysLiesStillUntilSomethingHitsItAndThenTheyCanBeTaken()
    {
        using var night = Night.In(GameScene.WallMart);
        var heap = Scenes.Find<ToyPileLogic>()!;
        var before = heap.toys.Select(static toy => toy.Position).ToArray();
        night.Run(5);
        Assert.Equal(before, heap.toys.Select(static toy => toy.Position));

        var bottle = Barware.BeerBottle.Make(heap.Object.Position + new Vector3(4, 1.5f, 0), Quaternion.Identity);
        bottle.Get<RigidBody>()!.Velocity = new(-14, 1, 0);
        night.Run(3);
        Assert.True(heap.isFall);
        Assert.All(heap.toys, static toy => Assert.True(toy.Get<GrabbableEntity>()!.Enabled && toy.Position.Y is > -0.3f and < 3));
        Assert.True(heap.toys.Zip(before).Count(static pair => Vector3.Distance(pair.First.Position, pair.Second) > 0.5f) > before.Length / 2,
            "they are still where they were");
    }

    [Fact]
    public void WhoeverWalksIntoTheHeapBringsItDownForEverybody()
    {
        using var table = Table.Of(2, scene: GameScene.WallMart);
        table.Run(3.5);
        table[1].Do(static () =>
        {
            GameManager.instance!.transferPlayerPosition(Scenes.Find<ToyPileLogic>()!.Object.Position + Vector3.UnitZ * 6, Yaw.Turn(MathF.PI),
                movePuppet: false);
            Input.Press(Key.W);
        });
        table.Run(2);
        Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => Scenes.Find<ToyPileLogic>()!.isFall)));
    }

    [Fact]
    public void AFridgeBreathesWhileItIsOpen()
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(2);
        var seals = Scenes.FindAll<StoreFridgeHandleLogic>();
        Assert.DoesNotContain(seals, static seal => seal.isTurnedOn);

        var seal = seals.Single(static seal => seal.Object.Name == "fridgeSeal.3");
        Scenes.Find("part.fridge.3")!.Get<RigidBody>()!.AddAngularImpulse(new(0, 25, 0));
        night.Run(0.4f);
        Assert.True(seal.isTurnedOn, "it doesn't open");
        night.Run(8);
        Assert.False(seal.isTurnedOn, "it stays open");
    }

    [Fact]
    public void WhoeverCrawlsOutIsAnUnexpectedItem()
    {
        using var night = Night.In(GameScene.WallMart);
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
        night.RunUntil(static () => Scenes.Find<TillVoice>()!.Announced > 0, within: 90);
        Assert.True(Scenes.Find<TillVoice>()!.Announced > 0, "the till lets everybody pass");
    }

    [Fact]
    public void TheFuseBoxDoesntLikeTheSprinklers()
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(2.5);
        var box = Scenes.Find<EletricExplosion>()!;
        var bottle = Barware.BeerBottle.Make(box.Object.Position - new Vector3(2, 3, 0), Quaternion.Identity);
        night.Run(0.5);
        Scenes.Find<FireSupression>()!.OnFireSupressionCollision();
        night.RunUntil(() => box.played, within: 3);
        night.Run(0.1);
        Assert.True(!bottle.Exists() || bottle.Get<RigidBody>()!.Velocity.Length() > 4);
    }

    /// <summary>It has some slack.</summary>
    [Fact]
    public void TheLiveWireCanBeCarriedToSomebodyBeforeItTears()
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(1);
        var wire = Scenes.Find<LiveWire>()!;
        Peer.StandBefore(wire.Object.Position, 2);
        night.Run(0.3);
        night.LookAt(wire.Object.Position);
        night.Tap(Key.E, then: 1);
        Assert.True(wire.onHand);
        night.LookAt(new(0, 4, 0));
        night.Hold(1, Key.W);
        Assert.True(wire.alive);
        night.Hold(3, Key.W);
        Assert.True(wire is { alive: false, onHand: true });
        night.Run(2);
        Assert.True(wire.kordRope!.Net.At.Max(static at => at.Y) < 6, "it still hangs from the ceiling");
    }
}
