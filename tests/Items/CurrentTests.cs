using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What gives a shock, and who dances to it.</summary>
public sealed class CurrentTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public CurrentTests()
    {
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;
    private EnemyBip Otis => night.Manager.currentAliveEnemies[0];

    [Fact]
    public void WhoIsOnTheWiresDancesAndLiesDownAfterwards()
    {
        var taser = night.Give(Sparks.Taser).Get<TaserController>()!;
        var victim = Sparring.Face(Otis, 6);
        night.Run(0.2);
        night.LookAt(victim.getBodyByName("torso")!.Object.Position);
        night.Run(0.3);
        Input.Press(Key.MouseRight);
        night.Run(0.5);
        Assert.True(victim.reactionSystem.IsReacting && !victim.isFallDown);
        float way = 0;
        var hand = victim.getBodyByName("lHand")!.Object;
        for (int i = 0; i < 50; i++)
        {
            var before = hand.Position;
            night.Run(0.02);
            way += Vector3.Distance(before, hand.Position);
        }
        Assert.True(way > 4, $"his hand moved {way} in a second");
        Assert.Equal((4, 100), (taser.currentBulletCount, (int)victim.life));
        Input.Release(Key.MouseRight);
        night.Run(0.3);
        Assert.Equal((3, 50, true), (taser.currentBulletCount, (int)victim.life, victim.isFallDown));
    }

    [Fact]
    public void WhoHasBeenBeatenDancesOnTheFloorAndThenCrawlsHome()
    {
        night.Manager.Quarrel.hasAgressionString = false; // whoever is next would fight on top of him
        night.Give(Sparks.Taser);
        var victim = Sparring.Face(Otis, 5);
        night.Run(0.2);
        Sparring.Beat(victim);
        night.Run(1.2);
        Assert.True(victim is { isDead: true, isFallDown: true });
        var hand = victim.getBodyByName("lHand")!.Object;
        float way = 0;
        night.Manager.transferPlayerPosition(victim.GetRootPosition().SubtractZ(2) with { Y = 0 }, Quaternion.Identity, false);
        night.Run(0.3);
        night.LookAt(victim.getBodyByName("torso")!.Object.Position);
        night.Run(0.3);
        Input.Press(Key.MouseRight);
        night.Run(0.3);
        Assert.True(victim.reactionSystem.IsReacting, "he feels nothing any more");
        for (int i = 0; i < 50; i++)
        {
            var before = hand.Position;
            night.Run(0.02);
            way += Vector3.Distance(before, hand.Position);
        }
        Input.Release(Key.MouseRight);
        Assert.True(way > 3, $"his hand moved {way} in a second");
        night.RunUntil(() => !victim.Exists() || victim.animator!.State == "Crawl", within: 22);
    }

    [Fact]
    public void ThePaddlesAreFreeWhenTheGlassIsBrokenAndShockOnceForACharge()
    {
        foreach (var part in Sparks.Case(new(-14.8f, 4.1f, 3.66f), MathF.PI / 2)) Scenes.Add(part);
        var paddle = Scenes.Active.Roots.First(static root => root.Name == "Defibrillator").Get<Defibrillator>()!;
        var grip = paddle.Get<GrabbableEntity>()!;
        var before = paddle.Object.Position;
        CameraRigs.SetCameraTfm(new(before.X + 2.6f, 0, before.Z), Yaw.Turn(-MathF.PI / 2));
        night.Run(0.5);
        night.LookAt(before);
        Assert.False(grip.isEnabled);
        night.Tap(Key.MouseRight, then: 0.6);
        Assert.True(grip.isEnabled, "the glass is whole");
        night.LookAt(grip.grabPoints.GetGrabPoints(PlayerHand.RightHand)[0].Position);
        night.Tap(Key.E, then: 0.8);
        Assert.True(Hand.GetCurrentGrabbableEntity()?.Object.Name == "Defibrillator", $"he holds {Hand.GetCurrentGrabbableEntity()}");
        paddle = Hand.GetCurrentGrabbableEntity()!.Get<Defibrillator>()!;

        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
        var victim = Sparring.Face(Otis, 2.6f);
        night.Run(0.1);
        night.LookAt(victim.getBodyByName("torso")!.Object.Position);
        night.Tap(Key.F, then: 0.8);
        Assert.True(paddle.charge < 1 && victim.reactionSystem.IsReacting, $"{paddle.charge}");
        night.RunUntil(() => victim is { isFallDown: true, life: <= 85 }, within: 2);

        night.Run(2);
        var another = Sparring.Face(night.Manager.getEnemyWithID(2)!, 2.6f);
        night.Run(0.1);
        night.LookAt(another.getBodyByName("torso")!.Object.Position);
        night.Tap(Key.F, then: 0.8);
        Assert.StartsWith("Empty.", UseHint.Current!.Card?.Text);
        Assert.False(another.reactionSystem.IsReacting);
        another.ReturnToSpot();

        CameraRigs.SetCameraTfm(new(before.X + 2, 0, before.Z), Yaw.Turn(-MathF.PI / 2));
        night.Run(4);
        Assert.True(paddle.charge > 95, $"{paddle.charge}");

        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
        var next = Sparring.Face(night.Manager.getEnemyWithID(1)!, 2.6f);
        float life = next.life;
        night.Run(0.1);
        night.LookAt(next.getBodyByName("torso")!.Object.Position);
        night.Tap(Key.F, then: 0.8);
        Assert.True(paddle.charge < 1 && next.reactionSystem.IsReacting, $"{paddle.charge}");
        Assert.Equal(life, next.life); // charged again, it still isn't a club
    }

    [Fact]
    public void ALiveWireShocksOnlyFromAHandAndNotWhenItIsTorn()
    {
        var wire = night.Give(Sparks.LiveWire).Get<LiveWire>()!;
        var victim = Sparring.Face(Otis, 2.6f, fights: false);
        night.Run(0.1);
        night.LookAt(victim.getBodyByName("torso")!.Object.Position);
        night.Hold(0.8, Key.MouseRight);
        Assert.True(victim.reactionSystem.IsReacting && wire.dischargeNumber == 998);
        victim.FallDown();
        Assert.False(victim.isFallDown, "the current holds him");
        night.Run(3);
        Assert.True(victim is { life: <= 0, isFallDown: true }, $"{victim.life}");
    }

    [Fact]
    public void APlasmaLampReachesForPeopleAndNobodyHoldsItForLong()
    {
        var lamp = PlasmaLamp.Lamp.Make(new(0, 40, 0), Quaternion.Identity);
        (lamp.Get<RigidBody>()!.IsKinematic, lamp.Get<BaseItem>()!.isBreakable) = (true, false);
        var arcs = lamp.Get<LightingEffectControllerComponent>()!;
        night.Run(1);
        Assert.DoesNotContain(arcs.effects, static arc => arc.isActive);
        lamp.Position = Hand.Object.Position + Vector3.UnitZ * 1.5f;
        night.Run(0.3);
        Assert.Equal(2, arcs.effects.Count(static arc => arc.isActive));
        Hand.StartGrab(lamp.Get<GrabbableEntity>()!);
        night.Run(1);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
        lamp.Get<RigidBody>()!.Teleport(new(0, 40, 0), Quaternion.Identity);
        night.Run(0.1);
        Assert.True(!arcs.effects.Exists(static arc => arc.isActive), $"they reach to {lamp.Position}");
    }
}
