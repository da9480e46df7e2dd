using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What flies and goes off, in the hand of somebody at a desk.</summary>
public sealed class GunTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public GunTests()
    {
        night.Run(2.5);     // in the first two seconds everything falls into place
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
    }

    public void Dispose() => night.Dispose();

    private PlayerBip Player => night.Manager.playerBip!;
    private EntityGrabber Hand => Player.rightEntityGrabber!;

    /// <summary>A nail falls a man's height on its way across the room, and is aimed so much higher.</summary>
    [Theory]
    [InlineData("NailGun")]
    [InlineData("PaintballGun")]
    public void WhatFliesInAnArcComesDownWhereOneLooks(string name)
    {
        night.Give(Catalogue.Named(name));
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 16, fights: false);
        AimAt(victim);
        night.Hold(0.05, Key.MouseRight);
        night.RunUntil(() => victim.life < 100, within: 1);
    }

    [Fact]
    public void WhoIsLookedAtIsHitAndLiesDown()
    {
        var gun = night.Give(Guns.Revolver).Get<GunController>()!;
        var patrons = night.Manager.currentAliveEnemies.Take(5).ToArray();
        foreach (var victim in patrons)
        {
            Sparring.Face(victim, 10);
            AimAt(victim);
            night.Hold(0.05, Key.MouseRight);
            night.Run(0.2);
            Assert.True(victim.life < 70 && victim.isFallDown, $"{victim}: {victim.life}");
            victim.Object.Root.DestroyNow();
            night.LookAt(new(0, 4, 9));
            night.Run(0.8);
        }
        Assert.Equal(gun.bulletCount - patrons.Length, gun.currentBulletCount);
    }

    [Fact]
    public void AnEmptyGunClicksAndCanBeThrown()
    {
        var gun = night.Give(Guns.AutoPistol).Get<GunController>()!;
        night.Hold(4, Key.MouseRight);
        Assert.Equal(0, gun.currentBulletCount);
        int shots = 0;
        gun.shootDelegate += () => shots++;
        for (int pull = 0; pull < 3; pull++) night.Tap(Key.MouseRight, then: 0.4);
        Assert.Equal(0, shots);
        Assert.True(gun.isGrabbed);
        night.Hold(0.5, Key.E);
        night.Run(0.1);
        Assert.True(gun.Object.Get<RigidBody>()!.Velocity.Length() > 8);
    }

    [Theory]
    [InlineData("AutoPistol")]
    [InlineData("Revolver")]
    [InlineData("GraffitiSpray")]
    [InlineData("Revolver", false)] // one button both holds and shoots
    public void TheShortestPullIsAShot(string name, bool hasTwoButtons = true)
    {
        SettingsManager.instance.UseSeparateGrabGrip = hasTwoButtons;
        int shots = 0;
        night.Give(Catalogue.All.Single(kind => kind.Name == name)).Get<GunController>()!.shootDelegate += () => shots++;
        night.Run(0.5);
        night.Hold(0.05, Key.MouseRight);
        night.Run(0.6);
        Assert.Equal(1, shots);
    }

    [Fact]
    public void ACanPuffsWhenTappedAndStopsWhenLetGo()
    {
        var can = night.Give(Gadgets.PepperSpray).Get<ParticleEmitterObject>()!;
        foreach (double pressed in (ReadOnlySpan<double>)[0.03, 1])
        {
            night.Run(0.5);
            night.Hold(pressed, Key.MouseRight);
            night.Run(0.05);
            Assert.True(can.IsBlowing);
            night.Run(0.25);
            Assert.False(can.IsBlowing);
        }
    }

    [Fact]
    public void AFirecrackerLitAtACandleClearsTheTableAndFellsWhoStandsThere()
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 8);
        var (cracker, candle) =
            (Fireworks.Firecracker.Make(Spot.AddY(0.1f), Quaternion.Identity),
                Toys.Candle.Make(Spot + new Vector3(3, 0.1f, 0), Quaternion.Identity));
        var bottle = Barware.NapkinBox.Make(Spot + new Vector3(1, 0.1f, 0), Quaternion.Identity);
        night.Run(0.5);
        Assert.Equal(FireworksState.initial, cracker.Get<Firework>()!.state);
        cracker.Position = candle.Below("marker.flame")!.Position;
        night.Run(0.2);
        Assert.Equal(FireworksState.burning, cracker.Get<Firework>()!.state);
        cracker.Position = Spot + Vector3.UnitY * 0.2f;
        night.Run(2.6);
        Sparring.Face(victim, 8);
        bool fell = false;
        float fastest = 0;
        for (int i = 0; i < 40; i++)
        {
            night.Run(0.02);
            fell |= victim.isFallDown;
            if (bottle.Exists()) fastest = Math.Max(fastest, bottle.Get<RigidBody>()!.Velocity.Length());
        }
        Assert.False(cracker.Exists());
        Assert.True(fell, "nobody fell");
        Assert.True(fastest > 6 || !bottle.Exists(), $"{fastest}");
    }

    [Fact]
    public void AFuseIsLitByTouchingACandleWithItOrByTheOtherHandsLighter()
    {
        var candle = Toys.Candle.Make(new(0, 2.6f, -1.6f), Quaternion.Identity);
        candle.Get<RigidBody>()!.IsKinematic = true;
        var cracker = night.Give(Fireworks.Firecracker);
        night.LookAt(candle.Below("marker.flame")!.Position);
        night.Run(0.2);
        night.Hold(0.8, Key.MouseRight);
        Assert.Equal(FireworksState.burning, cracker.Get<Firework>()!.state);

        candle.DestroyNow();
        var rocket = night.Give(Fireworks.BottleRocket);
        night.Give(Fireworks.StormLighter, Player.leftTEntityGrabber!);
        night.Run(0.6);
        Assert.Equal(FireworksState.initial, rocket.Get<Firework>()!.state);
        night.Hold(0.2, Key.MouseLeft);
        Assert.Equal(FireworksState.burning, rocket.Get<Firework>()!.state);
        night.Run(2.2);
        Assert.NotEqual(rocket, Hand.GetCurrentGrabbableEntity()?.Object);     // it has flown out of the hand
        night.Run(1.2);
        Assert.False(rocket.Exists());
    }

    [Fact]
    public void ARomanCandleShootsTenBallsThatGoOff()
    {
        var candle = night.Give(Fireworks.RomanCandle);
        night.LookAt(new(0, 4, 9));
        candle.Get<Firework>()!.Ignite(Hand);
        int bangs = 0;
        HashSet<SceneObject> seen = [];
        for (int i = 0; i < 600; i++)
        {
            night.Run(0.02);
            foreach (var root in Scenes.Active.Roots) if (root.Name == "BallBang" && seen.Add(root)) bangs++;
        }
        Assert.Equal((10, FireworksState.explode), (bangs, candle.Get<Firework>()!.state));
    }

    [Theory, InlineData(Key.Q), InlineData(Key.Digit8)]
    public void AGrenadeIsHarmlessUntilItsPinIsPulled(Key key)
    {
        var grenade = night.Give(Fireworks.Grenade);
        var logic = grenade.Get<GrenadeController>()!;
        logic.ExplodeActivate(null);
        Assert.True(grenade.Exists() && logic.isPinAttached);
        night.Tap(key, then: 1.2);
        Assert.False(logic.isPinAttached);
        night.LookAt(new(0, 3, 9));
        night.Hold(0.5, Key.MouseRight);
        night.Run(2.5);
        Assert.False(grenade.Exists());
    }

    /// <summary>For a friend who comes in it is where the host has it; its holder goes on to the next bar.</summary>
    [Fact]
    public void AGrenadeThatIsPutElsewhereStaysThereWithItsRing()
    {
        var grenade = Fireworks.Grenade.Make(new(0, 0.5f, 0), Quaternion.Identity);
        night.Run(1);
        var ring = grenade.Get<GrenadeController>()!.OtherGrip!.Object;
        var (apart, place) = (Vector3.Distance(ring.Position, grenade.Position), grenade.Position + new Vector3(15, 0.1f, 0));
        grenade.Get<RigidBody>()!.Teleport(place, grenade.Rotation);
        for (int i = 0; i < 5; i++)
        {
            night.Run(0.05);
            Assert.InRange(Vector3.Distance(ring.Position, grenade.Position), apart - 0.05f, apart + 0.05f);
        }
        Assert.InRange(Vector3.Distance(place, grenade.Position), 0, 0.5f);
    }

    [Fact]
    public void WhoeverReachesForTheRingOfAGrenadeThatLiesThereHasTheGrenade()
    {
        var eye = CameraRigs.cameraTransform!;
        var grenade = Fireworks.Grenade.Make(eye.Position with { Y = 0.5f } + Vector3.Normalize(eye.Forward with { Y = 0 }) * 2, Quaternion.Identity);
        night.Run(1);
        night.LookAt(grenade.Get<GrenadeController>()!.OtherGrip!.colliders[0].Bounds.Center);
        night.Tap(Key.E, then: 1);
        Assert.True(grenade.Get<GrenadeController>() is { isGrabbed: true, isPinAttached: true });
    }

    [Fact]
    public void ADartStaysInWhomItHitsGoesAlongAndComesOffInAHand()
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 6);
        night.Run(0.1);
        var torso = victim.getBodyByName("torso")!.Object;
        var dart = Thrown.Dart.Make(torso.Position - Vector3.UnitZ * 2, Quaternion.Identity);
        dart.Get<DartGrab>()!.tossDarts(null);
        dart.Get<RigidBody>()!.Velocity = Vector3.UnitZ * 20;
        night.Run(0.4);
        var hold = dart.Get<Clinging>()!;
        Assert.True(hold.Ground?.GetAbove<EnemyBip>() == victim || hold.Ground?.Get<CWRigidBody>()?.ownerBipedal == victim, $"in {hold.Ground}");
        float away = Vector3.Distance(dart.Position, hold.Ground!.Position);
        night.Run(2);
        Assert.Equal(away, Vector3.Distance(dart.Position, hold.Ground.Position), 0.05f);
        Hand.StartGrab(dart.Get<GrabbableEntity>()!);
        night.Run(0.2);
        Assert.False(hold.IsStuck);
    }

    [Fact]
    public void ABoomerangComesBackIntoTheHand()
    {
        var boomerang = night.Give(Thrown.Boomerang);
        night.LookAt(new(0, 5, 9));
        night.Hold(0.5, Key.MouseRight);
        night.Run(0.5);
        Assert.True(Vector3.Distance(boomerang.Position, Hand.Object.Position) > 4);
        night.Run(3);
        Assert.Equal(boomerang, Hand.GetCurrentGrabbableEntity()?.Object);
    }

    /// <summary>At seven units, by holding the button for a moment. He may step aside, but not three times.</summary>
    [Theory]
    [InlineData("Shotgun", 85, true)]
    [InlineData("AutoPistol", 95, true)]
    [InlineData("AirsoftGun", 90, false)]
    [InlineData("PaintballGun", 90, false)]
    [InlineData("NailGun", 95, false)]
    [InlineData("FlareGun", 90, false)]
    [InlineData("Flamethrower", 90, false)]
    [InlineData("FlashGun", 100, false)]
    public void WhatAShotDoes(string name, float lifeAtMost, bool floors)
    {
        var victim = night.Manager.currentAliveEnemies[0];
        night.Give(Catalogue.Named(name));
        Sparring.Face(victim, 7);
        AimAt(victim);
        bool fell = false, reacted = false;
        for (int i = 0; i < 360 && (i % 45 != 0 || i == 0 || victim.life > lifeAtMost); i++)
        {
            if (i % 45 == 0) Input.Press(Key.MouseRight);
            night.LookAt(victim.getBodyByName("head")!.Object.Position);
            night.Run(0.02);
            if (i % 45 == 22) Input.Release(Key.MouseRight);
            fell |= victim.isFallDown;
            reacted |= victim.reactionSystem.IsReacting;
        }
        Assert.True(victim.life <= lifeAtMost && fell | !floors, $"{victim.life}, fell: {fell}");
        Assert.True(reacted || name is not ("FlashGun" or "AirsoftGun" or "PaintballGun"), "He doesn't mind.");
    }

    [Theory, InlineData("Revolver"), InlineData("AirsoftGun"), InlineData("PaintballGun")]
    public void WhateverIsShotAtAWindowBreaksIt(string name)
    {
        var pane = Panes.Window.Make(new(0, 2.5f, 3), Quaternion.Identity);
        night.Give(Catalogue.Named(name));
        night.LookAt(pane.Position + Vector3.UnitY * 2);
        night.Hold(0.3, Key.MouseRight);
        night.Run(0.4);
        Assert.False(pane.Exists());
    }

    [Fact]
    public void ANoteStaysOnWhoeverItIsPressedOnto()
    {
        var note = night.Give(Thrown.StickyNote);
        night.Run(2);
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 2.2f, fights: false);
        night.Run(0.1);
        night.LookAt(victim.getBodyByName("torso")!.Object.Position);
        night.Hold(0.8, Key.MouseRight);
        Assert.Same(victim, note.Get<Clinging>()!.Ground?.Get<CWRigidBody>()?.ownerBipedal);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
    }

    [Fact]
    public void ANoteThatIsThrownUpSailsDown()
    {
        var note = Thrown.StickyNote.Make(new(0, 5, 0), Yaw.Turn(1));
        note.Get<RigidBody>()!.Velocity = new(1, 6, 0);
        night.Run(12);
        Assert.InRange(note.Position.Y, -0.5f, 3.5f);
    }

    [Fact]
    public void ANoteOnABareWallStaysThereUntilAHandTakesIt()
    {
        Physics.Ray(new(8.4f, 4, -5), -Vector3.UnitZ, 60, out var wall, Layers.Mask(Layers.Scene));
        var note = Thrown.StickyNote.Make(wall.Point + wall.Normal * 0.03f, Rotations.Facing(-wall.Normal));
        night.Run(3);
        Assert.Equal(4, note.Position.Y, 0.1f);
        Hand.StartGrab(note.Get<GrabbableEntity>()!);
        night.Run(1);
        Hand.OpenHand(ForceDropObject.force, true);
        night.Run(6);
        Assert.True(note.Position.Y < 1);
    }

    [Fact]
    public void AGamepadShootsThrowsAndPullsThePin()
    {
        night.LookAt(new(0, 3, 9));
        var gun = night.Give(Guns.Revolver).Get<GunController>()!;
        night.Hold(0.1, Key.PadRightTrigger);
        night.Run(0.3);
        Assert.Equal(gun.bulletCount - 1, gun.currentBulletCount);
        gun.Object.DestroyNow();

        var grenade = night.Give(Fireworks.Grenade);
        night.Tap(Key.PadLeftShoulder, then: 1.2);
        Assert.False(grenade.Get<GrenadeController>()!.isPinAttached);
        night.Hold(0.5, Key.PadRightTrigger);
        night.Run(0.1);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
        Assert.True(grenade.Get<RigidBody>()!.Velocity.Length() > 8);
    }

    [Fact]
    public void PaintStaysOnWhoeverItHitsAndGoesWhereHeGoes()
    {
        night.Give(Guns.PaintballGun);
        var victim = night.Manager.currentAliveEnemies[0];
        Coat? coat = null;
        for (int shots = 0; shots < 5 && coat is null; shots++)     // he steps aside
        {
            Sparring.Face(victim, 6);
            AimAt(victim);
            night.Hold(0.05, Key.MouseRight);
            night.Run(0.6);
            coat = World.Current.Views.Marks.Coats.Find(c => c.View == victim.animator!.View);
        }
        Assert.NotNull(coat);
        night.Run(1);
        Sparring.Face(victim, 12);
        night.Run(1);
        World.Current.Views.Picture++;      // as if one had been drawn
        var skin = victim.animator!.View;
        var place = coat.Place(World.Current, person => [.. person.Bones.Select((bone, i) => skin.Skin.Rest[i] * bone.DrawnMatrix(World.Current))])[0];
        Assert.True(Vector3.Distance(place, victim.GetRootPosition()) < 3.5f, $"{place}, he is at {victim.GetRootPosition()}");
    }

    private static Vector3 Spot => new(0, 0, 4);

    private void AimAt(EnemyBip victim)
    {
        for (int i = 0; i < 10; i++)
        {
            night.LookAt(victim.getBodyByName("head")!.Get<Collider>()!.Bounds.Center);
            night.Run(0.04);
        }
    }
}
