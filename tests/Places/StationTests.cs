using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What the police station keeps in its drawers, and with what it watches.</summary>
public sealed class StationTests
{
    private const string Evidence = "Revolver";

    private static GrabbableEntity Gun => GrabbableEntity.Known.First(static thing => thing.Object.Name == Evidence);

    /// <summary>It lies in the second one.</summary>
    private static DeskDrawer Drawer => Scenes.FindAll<DeskDrawer>()[1];

    /// <summary>Nobody is in the way.</summary>
    private static void StandBeforeIt()
    {
        foreach (var patron in GameManager.instance!.currentAliveEnemies.ToArray()) patron.Object.Root.DestroyNow();
        Peer.StandBefore(Drawer.startPoint.Position, away: 2.8f);
    }

    private static void LookAtItsHandle() => Peer.LookAt(Drawer.drawerTrigger.GetGrabbableEntity().grabPoints.GetGrabPoints(PlayerHand.RightHand)[0].Position);
    private static void LookAtTheGun() => Peer.LookAt(Gun.colliders[0].Bounds.Center);

    [Fact]
    public void ADrawerIsPulledOutByItsHandleAndGivesWhatLiesInIt()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        var drawer = Drawer;
        Assert.Contains(Gun, drawer.drawerTrigger.drawerItems);
        Assert.False(Gun.isGrabbable, "it can be had through the wood");
        StandBeforeIt();
        night.Run(1);
        LookAtItsHandle();
        night.Run(0.1);
        var (shut, lay) = (drawer.Object.Position, Gun.Object.Position);
        Peer.Tap(Key.E);
        night.Run(1.2);
        Assert.True(drawer.isOpen, $"it is {Vector3.Distance(drawer.Object.Position, shut)} out");
        Assert.True(Vector3.Distance(Gun.Object.Position - lay, drawer.Object.Position - shut) < 0.1f,
            $"the drawer went {drawer.Object.Position - shut}, the gun {Gun.Object.Position - lay}");

        Peer.Tap(Key.E);
        night.Run(0.5);
        LookAtTheGun();
        night.Run(0.1);
        Peer.Tap(Key.E);
        night.Run(1);
        Assert.True(Gun is { IsGrabbed: true, rigidbody.IsKinematic: false });
        Assert.Empty(drawer.drawerTrigger.drawerItems);
    }

    /// <summary>Its boards, and whatever lies beside it, were in the way.</summary>
    [Fact]
    public void OutOfAnOpenDrawerTheFirstPressGetsWhatOneLooksAt()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        List<string> wrong = [];
        foreach (var drawer in Scenes.FindAll<DeskDrawer>())
        {
            foreach (var thing in drawer.drawerTrigger.drawerItems.ToArray())
            {
                night.SendEverybodyHome();
                drawer.Get<RigidBody>()!.Teleport(drawer.endPoint.Position, drawer.endPoint.Rotation);
                night.Manager.transferPlayerPosition(drawer.endPoint.Position with { Y = 0 } - Vector3.UnitZ * 2, Quaternion.Identity, true);
                night.Run(0.2);
                night.LookAt(thing.GetPhysicalColliders().First().Bounds.Center);
                night.Run(0.1);
                night.Tap(Key.E, then: 1);
                string had = hand.GetCurrentGrabbableEntity()?.Object.Name ?? "nothing";
                if (had != thing.Object.Name) wrong.Add($"{thing.Object.Name}: had {had}"); // one donut is as good as the other
                hand.OpenHand(ForceDropObject.force, true);
                night.Run(0.3);
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>The boards tore it off, and it shot through the room and back.</summary>
    [Fact]
    public void AGrenadeThatLiesInADrawerKeepsItsPin()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        var grenade = Scenes.FindAll<GrenadeController>().First(static one => one.Object.Parent is not null);
        var drawer = Scenes.FindAll<DeskDrawer>().First(desk => desk.drawerTrigger.drawerItems.Contains(grenade.Get<GrabbableEntity>()));
        drawer.Get<RigidBody>()!.Teleport(drawer.endPoint.Position, drawer.endPoint.Rotation);
        for (int i = 0; i < 20; i++)
        {
            night.Run(0.05);
            Assert.InRange(Vector3.Distance(grenade.OtherGrip!.Object.Position, grenade.Object.Position), 0, 1.6f); // it comes after
        }
    }

    [Fact]
    public void WhatAGuestTakesOutOfADrawerIsInHisHandForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.PoliceStation);
        table.Run(2);
        table[0].Do(static () => { foreach (var patron in GameManager.instance!.currentAliveEnemies.ToArray()) patron.Object.Root.DestroyNow(); });
        table[1].Do(StandBeforeIt);
        Reach(LookAtItsHandle);
        Assert.True(table[0].Ask(static () => Drawer.isOpen), "the host sees it shut");
        Reach(LookAtItsHandle); // lets go
        Reach(LookAtTheGun);
        Assert.True(table[1].Ask(static () => Gun.IsGrabbed));
        Assert.True(table[0].Ask(static () => Gun.IsGrabbed), "the host sees it in the drawer");

        void Reach(Action look)
        {
            table.Run(1);
            table[1].Do(look);
            table.Run(0.2);
            table[1].Do(static () => Peer.Tap(Key.E));
            table.Run(1);
        }
    }

    [Fact]
    public void TheBatForArgumentsHangsBehindItsGlass()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        var pane = Scenes.Find<EnableCollidersOnBreak>()!;
        var bat = pane.collidersToEnable[0].Object.Root;
        Assert.True(Vector3.Distance(bat.Position with { Y = 0 }, pane.Object.Position with { Y = 0 }) < 0.3f, $"{bat.Position}, {pane.Object.Position}");
        Assert.True(bat.Up.Y > 0.99f, "it leans");
    }

    [Fact]
    public void ACameraThatIsKnockedDownSeesNothingAnyMore()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(2.5);
        var camera = Scenes.FindAll<CCTVcamera>()[0];
        float before = camera.yaw;
        night.Run(1);
        Assert.NotEqual(before, camera.yaw);
        Assert.True(camera.cam!.IsActive);

        var bottle = Barware.BeerBottle.Make(camera.Object.ToWorld(new(0, 0.3f, 3)), Quaternion.Identity);
        bottle.Get<RigidBody>()!.Velocity = camera.Object.Forward * -16 + Vector3.UnitY;
        night.Run(2);
        Assert.True(camera.Object.Position.Y < 2, "it still hangs");
        Assert.False(camera.cam.IsActive);
        Assert.Equal(Quaternion.Identity, camera.CameraObj.LocalRotation);
    }

    [Fact]
    public void AMonitorThatWasCarriedOffIsDarkForWhoeverComesLate()
    {
        using var table = Table.Of(2, new Wire(), GameScene.PoliceStation);
        table.Run(2.5);
        table[0].Do(static () => Monitor.Get<RigidBody>()!.Teleport(new(-14, 1, 0), Quaternion.Identity));
        table.Run(2);
        var late = table.Join();
        table.Run(6);
        Assert.False(late.Ask(static () => Monitor.Get<CRTmonitor>()!.monitorRender!.Object.ActiveSelf));
    }

    private static SceneObject Monitor => Scenes.Find("SecurityMonitor")!;

    /// <summary>Else he could be teased from there all night: he doesn't reach over it.</summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(-3, -2)]
    [InlineData(0, 3)]
    public void WhoeverStandsBehindTheCounterComesRoundIt(float player, float patron)
    {
        using var night = Night.In(GameScene.PoliceStation, seed: 3);
        night.Run(1);
        GameGlobeData.SetGodModeOn(true);
        night.Manager.transferPlayerPosition(new(-11.6f, 0, player), Yaw.Turn(MathF.PI / 2), movePuppet: true);
        var pip = Sparring.Stand(night.Manager.currentAliveEnemies.First(static who => !who.isFemale), new(-6.9f, 0, patron));
        night.Manager.StartCombat();
        night.Manager.Quarrel.MakeEnemyAggressive(pip);
        night.RunUntil(() => pip.animator!.Object.Position.X < -9.5f, within: 15);
    }

    /// <summary>One sees through it, but no fist goes through.</summary>
    [Fact]
    public void TheGlassOnTheCounterStopsAFistAndRings()
    {
        const float Glass = -9.6f;
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(2);
        foreach (var patron in night.Manager.currentAliveEnemies.ToArray()) patron.Object.Root.DestroyNow();
        night.Manager.transferPlayerPosition(new(Glass - 1.8f, 0, 0.3f), Yaw.Turn(MathF.PI / 2), movePuppet: true);
        night.Run(0.5);
        Peer.LookAt(new(Glass, 4.3f, 0.3f));
        night.Run(0.2);
        var fist = night.Manager.playerBip!.getBodyByName("rHand")!.Object;
        float farthest = float.MinValue;
        bool rings = false;
        var knocks = Scenes.Find("counter glass")!.Get<DamageOnHitBase>()!.nonBreakableHitSound;
        Input.Tap(Key.MouseRight);
        for (float end = Time.Now + 0.6f; Time.Now < end;)
        {
            night.World.RunFrames();
            farthest = MathF.Max(farthest, fist.Position.X);
            rings |= Scenes.FindAll<AudioSource>().Any(voice => voice is { IsPlaying: true, Clip: { } clip } && knocks.Contains(clip));
        }
        Assert.True(rings, $"it got to {farthest}, and nothing was heard");
        Assert.InRange(farthest, Glass - 1.2f, Glass);
    }
}
