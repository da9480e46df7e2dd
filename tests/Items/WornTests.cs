using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Hats, glasses and masks: on the player's own head and on others'.</summary>
public sealed class WornTests
{
    private static PlayerBip Player => PlayerBip.Local!;

    private static BaseWearable Give(Template thing)
    {
        var made = thing.Make(CameraRigs.cameraTransform!.Position + CameraRigs.cameraTransform.Forward, Quaternion.Identity);
        Player.rightEntityGrabber!.StartGrab(made.Get<GrabbableEntity>()!);
        return made.Get<BaseWearable>()!;
    }

    private static void Hold(Night night, Key key, double seconds, double then = 0.8)
    {
        Input.Press(key);
        night.Run(seconds);
        Input.Release(key);
        night.Run(then);
    }

    [Fact]
    public void OneKeyPutsOnWhatIsHeldAndTakesItOffAgain()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        foreach (var thing in (Template[])[Worn.CowboyHat, Catalogue.Named("Earl.Hat"), Worn.Sunglasses, Worn.PigMask, Worn.Cigarette])
        {
            var worn = Give(thing);
            night.Run(0.5);
            Hold(night, Key.C, 1);
            Assert.True(worn.isBeingWorn && !worn.Get<GrabbableEntity>()!.IsGrabbed, $"{thing.Name} wasn't put on.");
            var (sits, way) = (worn.Object.LocalPosition, worn.Object.LocalRotation);
            worn.SwitchPropPositionOnDeath();
            worn.SwitchPropPositionOnStand();
            Assert.Equal((sits, way), (worn.Object.LocalPosition, worn.Object.LocalRotation));
            Hold(night, Key.C, 0.1, then: 1.5);
            Assert.True(!worn.isBeingWorn && worn.Get<GrabbableEntity>()!.IsGrabbed, $"{thing.Name} wasn't taken off.");
            worn.Object.Destroy();
            night.Run(0.2);
        }
    }

    /// <summary>Neither does its wearer get it back at once, nor anybody else.</summary>
    [Fact]
    public void AHelmetThatHasJustComeOffRestsForAMoment()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        var helmet = (HelmetProp)Give(Catalogue.Named("RiotHelmet"));
        night.Run(0.5);
        Assert.True(helmet.CanBeWorn(null));
        helmet.PutOn(Player);
        helmet.TakeItOff();
        Player.rightEntityGrabber!.StartGrab(helmet.Get<GrabbableEntity>()!);
        night.Run(helmet.cooldownToWearAgain - 0.2);
        Assert.False(helmet.CanBeWorn(null));
        night.Run(0.3);
        Assert.True(helmet.CanBeWorn(null));
    }

    /// <summary>A head lamp hangs on the player's eyes, and they go on to the next place: it lay there, too, and in every place after that.</summary>
    [Fact]
    public void WhatWasTakenOffStaysInItsPlace()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        var lamp = Catalogue.Named("HeadLamp").Make(Player.getPlayerHeadPosition(), Quaternion.Identity).Get<BaseWearable>()!;
        lamp.PutOn(Player);
        night.Run(0.2);
        lamp.TakeItOff();
        night.Run(0.2);
        Assert.Same(Scenes.Active, lamp.Object.Scene);
        Assert.False(lamp.Get<RigidBody>()!.IsKinematic);
    }

    [Fact]
    public void WhoseBottleIsStruckOutOfHisHandKeepsHisHelmetOn()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var helmet = RiotGear.Helmet.Make(Player.getPlayerHeadPosition(), Quaternion.Identity).Get<BaseWearable>()!;
        helmet.PutOn(Player);
        night.Give(Barware.BeerBottle).DestroyNow();
        night.Run(0.2);
        Hold(night, Key.C, 0.5);
        Assert.True(helmet.isBeingWorn);
        night.Run(2.5);
        Hold(night, Key.C, 0.5);
        Assert.False(helmet.isBeingWorn);
    }

    [Fact]
    public void WhatIsKnockedOffHisOwnHeadIsNotSeenUntilItHasLeftHisEyes()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var helmet = RiotGear.Helmet.Make(Player.getPlayerHeadPosition(), Quaternion.Identity).Get<BaseWearable>()!;
        helmet.PutOn(Player);
        night.Run(0.5);
        helmet.TakeItOff();
        Assert.DoesNotContain(helmet.Object.GetAllBelow<MeshView>(), static view => view.IsShown);
        night.Run(2);
        Assert.All(helmet.Object.GetAllBelow<MeshView>(), static view => Assert.True(view.IsShown));
    }

    [Fact]
    public void WhoWearsGlassesStillTakesWhatHeLooksAt()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        foreach (var thing in (Template[])[Worn.Sunglasses, Toys.ClownNose]) thing.Make(new(0, 1, 0), Quaternion.Identity).Get<BaseWearable>()!.PutOn(Player);
        var eye = CameraRigs.cameraTransform!;
        var wanted = Barware.BeerBottle.Make(eye.Position + eye.Forward * 2.5f, Quaternion.Identity).Get<GrabbableEntity>()!;
        wanted.rigidbody!.IsKinematic = true;
        night.LookAt(wanted.Object.Position);
        night.Tap(Key.E, then: 0.8);
        Assert.Same(wanted, Player.rightEntityGrabber!.GetCurrentGrabbableEntity());
    }

    [Fact]
    public void AHatTouchesAPatronsHeadAndStaysUntilSomebodyKnocksItOff()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var hat = Give(Worn.TopHat);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        night.Run(0.6);
        for (int tries = 0; tries < 4 && !hat.isBeingWorn; tries++) // he steps about
        {
            Peer.LookAt(otis.getBodyByName("head")!.Object.Position);
            Hold(night, Key.MouseRight, 1, then: 0.3);
        }
        Assert.Equal(otis, hat.currentCharacter);
        Assert.InRange(Vector3.Distance(hat.Object.Position, otis.getBodyByName("head")!.Object.Position), 0, 1);

        var head = otis.getBodyByName("head")!;
        new Blow(head, head.Object.Position, otis.animator!.Object.Forward * -150, 20) { By = Player }.Land();
        night.Run(0.5);
        Assert.False(hat.isBeingWorn);
        Assert.True(Vector3.Distance(hat.Object.Position, head.Object.Position) > 0.7f, "The hat has only slipped.");
    }

    /// <summary>What the fall does to the picture takes the tint away.</summary>
    [Fact]
    public void WhoIsPulledUpLooksThroughHisSunglassesAgain()
    {
        using var table = Table.Of(2);
        table.Run(2);
        var guest = table[1];
        static Vector4 Tint() => CameraRigs.instance!.colorOverlay!.Colour;
        guest.Do(static () => Worn.Sunglasses.Make(Player.getPlayerHeadPosition(), Quaternion.Identity).Get<BaseWearable>()!.PutOn(Player));
        var through = guest.Ask(Tint);
        Assert.True(through.W > 0.5f);
        guest.Do(static () => Player.DealLethalDamage());
        table.Run(3);
        Assert.True(guest.Ask(Tint).W < 0.1f);
        guest.Do(static () => Player.EndFallDown());
        table.Run(1);
        Assert.Equal(through, guest.Ask(Tint));
    }

    [Fact]
    public void AFriendSeesWhatAGuestHasOn()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        int hat = host.Ask(static () => Peer.Put(Worn.CowboyHat, new(-20, 3, 0)));
        table.RunUntil(() => guest.Ask(() => Peer.Thing(hat) is not null), within: 0.5);
        guest.Do(() => Player.rightEntityGrabber!.StartGrab(Peer.Thing(hat)!.Get<GrabbableEntity>()!));
        table.Run(0.8);
        guest.Do(static () => Input.Press(Key.C));
        table.Run(1);
        guest.Do(static () => Input.Release(Key.C));
        table.Run(0.5);
        Assert.True(guest.Ask(() => Peer.Thing(hat)!.Get<BaseWearable>()!.isBeingWorn));
        Assert.InRange(host.Ask(() => Vector3.Distance(Peer.Thing(hat)!.Position, GameManager.instance!.players[1].getPlayerHeadPosition())), 0, 1);

        guest.Do(static () => Peer.Tap(Key.C));
        table.Run(1.5);
        Assert.False(host.Ask(() => Peer.Thing(hat)!.Get<BaseWearable>()!.isBeingWorn));
    }
}
