namespace LastOrders.Tests;

public sealed class AirportTests
{
    /// <summary>He has stood in the detector all morning, and leaves it on his own feet.</summary>
    [Fact]
    public void WhoeverHeldHisArmsOutAllMorningWalksOutOfAFightAndJoinsIt()
    {
        using var night = Night.In(GameScene.Airport, seed: 5);
        night.Run(3);
        var frame = Scenes.Find<MetalDetector>()!.Object.Position with { Y = 0 };
        var lou = night.Manager.currentAliveEnemies.MinBy(guest => Vector3.Distance(guest.animator!.Object.Position, frame))!;
        Assert.Equal("TPose", lou.animator!.State);
        Assert.Equal(1, lou.GetAnimatorLayerWeight("left fingers"));
        GameGlobeData.SetGodModeOn(true);
        night.Manager.StartCombat();
        night.Run(14);
        Assert.Equal("TPose", lou.animator.State); // nobody fights yet
        night.Manager.Quarrel.MakeEnemyAggressive(night.Manager.currentAliveEnemies.Find(guest => guest != lou && !guest.isFemale));
        for (float end = Time.Now + 14; Time.Now < end; night.World.RunFrames()) Assert.False(lou.isFallDown);
        Assert.Equal(EnemyState.Combat, lou.State);
        Assert.Equal(0, lou.GetAnimatorLayerWeight("left fingers"));
    }

    [Fact]
    public void TheTrolleyTakesItsCasesAlongUntilSomebodyWantsOne()
    {
        using var night = Night.In(GameScene.Airport, seed: 4);
        night.Run(2);
        night.SendEverybodyHome();
        var trolley = Scenes.Find("LuggageTrolley")!;
        var cases = Scenes.FindAll<FixedJoint>().Where(strap => strap.Connected == trolley.Get<RigidBody>()).Select(static strap => strap.Object).ToArray();
        Assert.Equal(2, cases.Length);
        night.Manager.transferPlayerPosition((trolley.Position - trolley.Forward * 3.5f) with { Y = 0 }, Rotations.Facing(trolley.Forward), true);
        night.LookAt(trolley.Position + Vector3.UnitY * 2 - trolley.Forward);
        night.Run(0.3);
        night.Tap(Key.E, then: 1);
        Assert.True(trolley.Get<objectController>()!.isGrabbed);
        var from = trolley.Position;
        night.LookAt(CameraRigs.cameraTransform!.Position + Vector3.UnitX);
        night.Run(0.5);
        night.Hold(0.6, Key.W);
        Assert.True(Vector3.Distance(from, trolley.Position) > 2, "It doesn't roll.");
        Assert.True(trolley.Up.Y > 0.98f);
        Assert.All(cases, load => Assert.InRange(trolley.ToLocal(load.Position).Y, 0.8f, 2.2f));

        PlayerBip.Local!.leftTEntityGrabber!.StartGrab(cases[1].Get<GrabbableEntity>()!);
        night.Run(0.5);
        Assert.True(Vector3.Distance(cases[1].Position, trolley.Position) > 1.5f, "It is tied to the trolley.");
    }

    /// <summary>What was left behind stays on its table: a mace at somebody's feet would begin the fight for him.</summary>
    [Fact]
    public void WhoeverOnlyLooksRoundIsLeftInPeace()
    {
        using var night = Night.In(GameScene.Airport, seed: 4);
        night.Run(30);
        Assert.DoesNotContain(night.Manager.currentAliveEnemies, static guest => guest.State == EnemyState.Combat);
        Assert.InRange(GrabbableEntity.Known.Where(static thing => thing.Object.Name == "Mace").Min(static mace => mace.Object.Position.Y), 2, 3);
    }

    [Fact]
    public void PatronsGoRoundARibbonUntilItIsTorn()
    {
        using var night = Night.In(GameScene.Airport, seed: 4);
        night.Run(1);
        var tape = Scenes.FindAll<RibbonManager>()[2];
        var (here, there) = (tape.Object.Position.AddZ(-2.5f) with { Y = 0 }, tape.Object.Position.AddZ(2.5f) with { Y = 0 });
        var guest = night.Manager.currentAliveEnemies.First(static one => one.seating is null);
        guest.WakeUp();
        Assert.InRange(Way(), 7, 14);
        Assert.False(tape.isReleased);
        tape.ReleaseRibbon();
        night.Run(1);
        Assert.InRange(Way(), 3, 6);

        float Way()
        {
            guest.agent!.Warp(here);
            guest.marionette!.Rebuild();
            guest.StartWalkToAim(there, "WalkF");
            float far = 0;
            for (var last = here; Vector3.Distance(last, there) > 1; last = guest.agent.Object.Position) // afterwards he may have other plans
            {
                night.Run(0.1);
                far += Vector3.Distance(last, guest.agent.Object.Position);
                Assert.InRange(far, 0, 20);
            }
            return far;
        }
    }

    /// <summary>Beyond the gate there is no floor for him, and in its curtain he would see nothing.</summary>
    [Fact]
    public void TheBeltTakesThePlayerToTheGateAndNoFurther()
    {
        using var night = Night.In(GameScene.Airport, seed: 5);
        night.Manager.transferPlayerPosition(new(27, 0, 0), Yaw.Turn(0), movePuppet: true);
        night.Run(seconds: 12);

        Assert.InRange(CameraRigs.cameraTransform!.Position.X, 30, 33.5f);
        Assert.True(night.Manager.PlayArea.IsWayFree(-Vector3.UnitX), "he can't walk back");
    }

    /// <summary>Behind its curtain nobody would see him.</summary>
    [Theory]
    [InlineData(27)]
    [InlineData(35)]
    public void WhoeverIsKnockedOutBeforeTheGateLiesBeforeTheGate(float x)
    {
        using var night = Night.In(GameScene.Airport, seed: 5);
        night.Run(1);
        night.Manager.transferPlayerPosition(new(x, 0, 0), Yaw.Turn(-MathF.PI / 2), movePuppet: true);
        night.Run(0.2);
        var striker = Sparring.Face(night.Manager.currentAliveEnemies[0], 2.2f);
        var player = night.Manager.playerBip!;
        var head = player.getBodyByName("head")!;
        new Blow(head, head.Object.Position, default, 0) { By = striker }.Land();
        night.Run(8);

        Assert.True(player.isFallDown);
        Assert.InRange(player.GetRootPosition().X, 22, 36);
        Assert.InRange(CameraRigs.cameraTransform!.Position.X, 10, 36);
    }

    /// <summary>The rollers push them on; whatever knocks against them, they leave the track only in somebody's hand.</summary>
    [Fact]
    public void TraysKeepToTheirTrackUntilSomebodyLiftsThem()
    {
        using var night = Night.In(GameScene.Airport, seed: 5);
        night.Run(2);
        var trays = GrabbableEntity.Known.Where(static thing => thing.Object.Name == "SecurityTray").ToList();
        Assert.NotEmpty(trays);
        var (tray, track) = (trays[0], trays[0].Object.Position.Z);
        var body = tray.Get<RigidBody>()!;
        foreach (float aside in (float[])[4, -4])
        {
            body.AddVelocity(new(0.5f, 0, aside));
            night.Run(0.5);
            Assert.Equal(track, tray.Object.Position.Z, 0.1f);
        }

        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(tray);
        night.Run(1);
        Assert.InRange(Vector3.Distance(tray.Object.Position, hand.Object.Position), 0, 1.5f);
    }

    /// <summary>The guest comes some seconds after the host, and sees the same case over the same head.</summary>
    [Fact]
    public void EverybodySeesSuitcasesAndPlaneInTheSamePlace()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Airport);
        table.Run(5);
        var seen = table.Seats.Select(static seat => seat.Ask(static () => Scenes.FindAll<MoveTo_Simple>().Select(static way => way.Object)
            .Concat(Scenes.FindAll<MovementAlongSpline>().Select(static way => way.Object)).Select(static thing => thing.Position).ToArray())).ToList();

        Assert.NotEmpty(seen[0]);
        Assert.All(seen[0].Zip(seen[1]), static pair => Assert.InRange(Vector3.Distance(pair.First, pair.Second), 0, 1));
    }

    /// <summary>It never lies still, and below the wheel it would never get back onto it.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhatGoesRoundOnTheCarouselDoesSoForEverybody(bool breaks)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Airport);
        table.Run(3);
        int box = table[0].Ask(static () => Peer.NumberOf("Strongbox"));
        table[1].Do(() =>
        {
            var mine = Peer.Thing(box)!;
            if (breaks) mine.Destroy();
            else mine.Get<RigidBody>()!.Teleport(mine.Position with { Y = 0.1f }, mine.Rotation);
        });
        table.Run(0.5);
        table.RunUntil(() => table[1].Ask(() => Peer.Thing(box) is not null)
            && Vector3.Distance(table[0].Ask(() => Peer.Thing(box)!.Position), table[1].Ask(() => Peer.Thing(box)!.Position)) < 0.6f, within: 12);
    }
}
