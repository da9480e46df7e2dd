using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Things that hold each other, and people.</summary>
public sealed class HungTests
{
    [Fact]
    public void WhoeverIsThrownAgainstACoatHookHangsThereUntilItLetsHimGo()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var middle = night.Manager.boundFightArea!.Position with { Y = 0 };
        var hook = Toys.CoatHook.Make(middle with { Y = 5.5f }, Quaternion.Identity).Child("marker.hook")!;
        var patron = Sparring.Stand(night.Manager.currentAliveEnemies[0], middle + hook.Forward * 1.5f);
        night.Run(1);
        Assert.False(patron.IsAttached); // who only stands there isn't meant
        GameGlobeData.SetGodModeOn(true); // the others stand up for him
        Sparring.Beat(patron);
        foreach (var muscle in patron.marionette!.Muscles) muscle.Body.Velocity = hook.Forward * -6 + Vector3.UnitY * 7;
        night.RunUntil(() => patron.IsAttached, within: 2);
        var shin = patron.getBodyByName("lLowerLeg")!;
        float kicks = 0;
        for (int i = 0; i < 7; i++)
        {
            for (int step = 0; step < 10; step++, night.Run(0.1)) kicks = MathF.Max(kicks, shin.getCMVelocity().Length());
            Assert.True(patron.IsAttached && patron.getBodyByName("lFoot")!.Object.Position.Y > 0.3f,
                $"{patron.IsAttached} {patron.getBodyByName("lFoot")!.Object.Position.Y}");
        }
        Assert.True(kicks > 1, $"His legs hang still: {kicks:0.0} a second.");
        night.RunUntil(() => !patron.IsAttached, within: 3);
        night.RunUntil(() => patron.getBodyByName("torso")!.Object.Position.Y < 3, within: 2);
    }

    /// <summary>The first one reeled about for the rest of the night, and it had no end.</summary>
    [Fact]
    public void WhoeverComesOffAPlungerFallsThoughItHasTheNextOneAlready()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var plunger = Toys.Plunger.Make(new(0, 8, 0), Quaternion.Identity);
        night.Run(0.1);
        var victims = night.Manager.currentAliveEnemies.Take(2).ToArray();
        foreach (var victim in victims)
        {
            victim.WakeUp();
            night.Run(0.2);
            var chest = victim.getBodyByName("torso")!.Object;
            plunger.Get<RigidBody>()!.Teleport(chest.Position + victim.animator!.Object.Forward * 1.2f, Quaternion.Identity);
            plunger.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCollisionTriggerEnter, new[] { chest });
            Assert.True(victim.IsAttached);
            Scenes.Find<JointManager>()!.BreakThisJoint();
            night.Run(0.5);
            Assert.True(victim.isDragging);
        }
        night.Run(2.5);
        Assert.All(victims, static victim => Assert.False(victim.isDragging));
    }

    [Fact]
    public void ASkyHookHangsWhereItIsLetGoAndSoDoesWhoeverIsThrownAgainstIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var middle = night.Manager.boundFightArea!.Position with { Y = 0 };
        var thing = Toys.SkyHook.Make(middle with { Y = 3 }, Quaternion.Identity);
        night.Run(0.5);
        Assert.Equal(3, thing.Position.Y, 0.01);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(thing.Get<GrabbableEntity>()!);
        night.Run(0.5);
        Assert.True(Vector3.Distance(hand.Object.Position, thing.Position) < 1);
        hand.OpenHand(ForceDropObject.force, true);
        var place = thing.Position;
        night.Run(1);
        Assert.True(Vector3.Distance(place, thing.Position) < 0.1f, $"It has gone from {place} to {thing.Position}.");

        thing.Position = middle with { Y = 5.5f };
        thing.Rotation = Quaternion.Identity;
        var hook = thing.Child("marker.hook")!;
        var patron = Sparring.Stand(night.Manager.currentAliveEnemies[0], middle + hook.Forward * 1.5f);
        night.Run(1);
        Sparring.Beat(patron);
        foreach (var muscle in patron.marionette!.Muscles) muscle.Body.Velocity = hook.Forward * -6 + Vector3.UnitY * 7;
        night.RunUntil(() => patron.IsAttached, within: 2);
        night.Run(4);
        Assert.True(patron.IsAttached && patron.getBodyByName("lFoot")!.Object.Position.Y > 0.3f);
        Assert.True(thing.Position.Y > 5.3f, $"He pulls it down to {thing.Position.Y}.");
    }

    [Fact]
    public void ACassettePlaysUntilItIsPulledOut()
    {
        using var night = Night.In(GameScene.RooftopBar);
        night.Run(1);
        var place = night.Manager.RadioPlayer!.radioMusicSource!;
        var eye = CameraRigs.cameraTransform!;
        var box = Wedding.Boombox.Make(eye.Position with { Y = 0.1f } + eye.Forward * 2, Quaternion.Identity);
        night.Run(0.5);
        var (slot, hand) = (box.Get<CassetteSlot>()!, night.Manager.playerBip!.rightEntityGrabber!);
        var tape = Wedding.Cassette.Make(hand.Object.Position, Quaternion.Identity);
        hand.StartGrab(tape.Get<GrabbableEntity>()!);
        night.Run(0.5);
        night.LookAt(slot.socket.socket!.Position);
        night.Hold(1, Key.MouseRight);
        Assert.True(slot.IsFull);
        night.Run(0.5);
        Assert.True(Vector3.Distance(tape.Position, slot.socket.socket.Position) < 0.1f);
        Assert.Equal("Radio_Strut2", slot.boombox.radioMusicSource!.Clip!.Name);
        Assert.True(slot.boombox.radioMusicSource.IsPlaying);

        hand.StartGrab(tape.Get<GrabbableEntity>()!);
        night.Run(1);
        Assert.False(slot.IsFull);
        Assert.Equal(place.Clip!.Name, slot.boombox.radioMusicSource.Clip.Name);
        Assert.Equal(tape, hand.GetCurrentGrabbableEntity()?.Object);
    }

    [Fact]
    public void AnAlarmClockThatRingsWhenOneLeavesRingsOnInTheNextPlaceUntilItIsTaken()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        var clock = Scenes.Find("AlarmClock")!;
        clock.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnFirstTimeThreshold);
        Assert.True(IsRinging());
        SceneLoader.LoadScene(GameScene.ModernBar, 0);
        night.RunUntil(static () => Scenes.Active.Name.Contains("ModernBar") && !GameGlobeData.isLoading, within: 30);
        night.Run(1);
        Assert.True(clock.Exists() && IsRinging());
        Assert.True(Vector3.Distance(clock.Position, CameraRigs.cameraTransform!.Position) < 6);
        PlayerBip.Local!.rightEntityGrabber!.StartGrab(clock.Get<GrabbableEntity>()!);
        night.Run(0.2);
        Assert.False(IsRinging());

        bool IsRinging() => clock.GetAllBelow<AudioSource>().Exists(static source => source is { IsPlaying: true, Loop: true });
    }

    [Fact]
    public void ATableRaisesDustWhereItFalls()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        var eye = CameraRigs.cameraTransform!;
        var table = Furniture.RoundTable.Make(eye.Position with { Y = 4 } + eye.Forward * 3, Quaternion.Identity);
        night.Run(2);
        Assert.InRange(table.Get<KnockEffects>()!.Shown, 1, 4);
    }

    [Fact]
    public void WhatIsPushedOverTheFloorIsHeardAsLongAsItMoves()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        var eye = CameraRigs.cameraTransform!;
        var chair = Furniture.Chair.Make(eye.Position with { Y = 0.02f } + eye.Forward * 2, Quaternion.Identity);
        night.Run(0.5);
        var sound = chair.Get<MovementSoundController>()!;
        Assert.False(sound.IsHeard);
        for (int i = 0; i < 10; i++)
        {
            chair.Get<RigidBody>()!.Velocity = eye.Forward * 4;
            night.Run(0.05);
        }
        Assert.True(sound.IsHeard);
        night.Run(3);
        Assert.False(sound.IsHeard);
    }
}
