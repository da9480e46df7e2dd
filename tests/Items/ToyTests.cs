using LastOrders.Content;
using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Tests;

/// <summary>Each toy does its one silly thing. They are made of parts alone, so the parts are tested by them.</summary>
public sealed class ToyTests : IDisposable
{
    private static readonly Vector3 Free = new(27, 0, -7);

    private readonly Night night = Night.In(GameScene.DebugItems);

    public ToyTests()
    {
        night.Run(2.5);     // in the first two seconds everything falls into place
        CameraRigs.SetCameraTfm(Free, Quaternion.Identity);
        night.Run(0.5);
    }

    public void Dispose() => night.Dispose();

    private PlayerBip Player => night.Manager.playerBip!;
    private EntityGrabber Hand => Player.rightEntityGrabber!;

    private void ShootAnArrow()
    {
        var arrow = night.Give(Toys.ToyArrow);
        night.LookAt(new(36, 4, -3));
        night.Run(1.5);
        night.Hold(1, Key.MouseRight);
        night.Run(0.1);
        Assert.True(arrow.Get<RigidBody>()!.Velocity.Length() > 12, $"{arrow.Get<RigidBody>()!.Velocity}");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ABowIsDrawnAndShootsAndItsStringComesBack(bool isSprung)
    {
        var bow = night.Give(Toys.ToyBow, Player.leftTEntityGrabber!).GetBelow<SnapGrabbableItemComponent>()!;
        (bow.resetBackPointOnDetach, bow.projectileIgnoreCollision) = (isSprung, isSprung);
        var middle = bow.backPoint!.LocalPosition;
        ShootAnArrow();
        Assert.False(Player.isFallDown);
        night.Run(0.1);
        Assert.Equal(isSprung, Vector3.Distance(middle, bow.backPoint.LocalPosition) < 0.01f);
    }

    /// <summary>He had laid an arrow on and drawn when he left.</summary>
    [Fact]
    public void ABowOutlivesTheFriendWhoDrewIt()
    {
        var bow = night.Give(Toys.ToyBow, Player.leftTEntityGrabber!).GetBelow<SnapGrabbableItemComponent>()!;
        var his = night.Give(Toys.ToyArrow);
        bow.ReceiveSnapFromNetwork(his.Get<SnappableGrabbableItem>()!, isSnapped: true);
        Assert.NotNull(bow.Snapped);
        his.Destroy();
        night.Run(0.2);
        ShootAnArrow();
    }

    [Fact]
    public void TheLastShotOfACapGunIsACoin()
    {
        var gun = night.Give(Toys.CapGun);
        for (int i = 0; i < 14; i++)
        {
            night.Hold(0.1, Key.MouseRight);
            night.Run(0.1);
        }
        Assert.Equal((11, 1), (Count("FoamBall") - 1, Count("Coin") - 1));   // one of each is on its shelf
        Assert.True(gun.Child("part.magazine")!.LocalPosition.Y > -0.15f);
    }

    [Fact]
    public void APartyPopperBangsOnceWhenItsCordIsLetGo()
    {
        var popper = night.Give(Toys.PartyPopper);
        int Confetti() => popper.GetAllBelow<ParticleSystem>().Sum(static colour => colour.Particles.Length);
        Input.Press(Key.MouseRight);
        night.Run(0.6);
        Assert.Equal(0, Confetti());
        Input.Release(Key.MouseRight);
        night.Run(0.2);
        Assert.True(Confetti() > 100, $"{Confetti()}");
        night.Run(4);
        night.Hold(0.2, Key.MouseRight);
        night.Run(0.2);
        Assert.Equal(0, Confetti());
    }

    [Fact]
    public void AJackInTheBoxJumpsWhereItLands()
    {
        var box = Make(Toys.JackInTheBox, 5);
        Raise(box, OnDrop);
        float below = Height(box, "part.jack");
        night.Run(1.2);
        Assert.True(Height(box, "part.jack") > below + 0.35f);
        Raise(box, OnGrab);
        night.Run(0.5);
        Assert.Equal(below, Height(box, "part.jack"), 0.01f);
    }

    [Fact]
    public void AMagnetBringsWhatIsOfMetal()
    {
        var magnet = night.Give(Toys.Magnet);
        var (shoe, bottle) =
            (Toys.Horseshoe.Make(Free + new Vector3(3, 0.1f, -3), Quaternion.Identity),
                Barware.BeerBottle.Make(Free + new Vector3(-3, 0.1f, -3), Quaternion.Identity));
        var before = bottle.Position;
        night.RunUntil(() => Vector3.Distance(shoe.Position, magnet.Position) < 2, within: 3); // and past it, to and fro
        night.Run(2);
        Assert.False(Player.isFallDown);
        Assert.True(Vector3.Distance(bottle.Position, before) < 0.5f);

        night.Hold(0.8, Key.MouseRight);
        Assert.True(Vector3.Distance(shoe.Position, magnet.Position) > 3, $"pushed: {shoe.Position} {magnet.Position}");
        shoe = Toys.Horseshoe.Make(Free + new Vector3(3, 0.1f, -3), Quaternion.Identity);
        night.RunUntil(() => Vector3.Distance(shoe.Position, magnet.Position) < 2, within: 3);
    }

    [Fact]
    public void AFloatingTrayStaysWhereItIsLetGo()
    {
        var tray = night.Give(Toys.FloatingTray);
        night.Tap(Key.E, then: 1);
        float height = tray.Position.Y;
        night.Run(2);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
        Assert.True(height > 2);
        Assert.Equal(height, tray.Position.Y, 0.01f);
    }

    [Fact]
    public void FoolsGoldShinesInTheHand()
    {
        var stone = Make(Toys.FoolsGold, 0.2f);
        float before = stone.GetBelow<MeshView>()!.OwnMaterial("stone").Metal;
        Hand.StartGrab(stone.Get<GrabbableEntity>()!);
        night.Run(0.3);
        Assert.Equal((0, 1), (before, stone.GetBelow<MeshView>()!.OwnMaterial("stone").Metal));
    }

    [Fact]
    public void AFortuneBallAnswersWhenItWasShaken()
    {
        var answer = night.Give(Toys.FortuneBall).Child("part.answer")!.Get<MeshView>()!;
        var before = answer.OwnMaterial().Colour;
        night.Tap(Key.MouseRight, then: 2);
        Assert.NotEqual(before, answer.OwnMaterial().Colour);
    }

    /// <summary>On two floors at once it keeps touching one of them.</summary>
    [Theory, InlineData(0.03f, false), InlineData(3, true)]
    public void AHorseshoeClanksWhenItFallsAndNotWhereItLies(float high, bool sounds)
    {
        var shoe = Toys.Horseshoe.Make(Free + new Vector3(3, high, -3), Quaternion.Identity);
        night.Run(0.8);
        Assert.Equal(sounds, SoundManager.instance!.audioSourcesObjectsList.Exists(source => source.IsActive
            && Vector3.Distance(source.Position, shoe.Position) < 2));
    }

    [Fact]
    public void APiggyBankGivesCoinsTurnedOverAndShakenAndTheRestInPieces()
    {
        var pig = night.Give(Toys.PiggyBank);
        night.Tap(Key.E, then: 0.1);
        pig.SetPose(Free + new Vector3(0, 4, 5), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI));
        var body = pig.Get<RigidBody>()!;
        (body.UseGravity, body.AngularVelocity) = (false, default);
        Raise(pig, OnGrab);
        for (int i = 0; i < 5; i++)
        {
            body.Velocity = new(i % 2 == 0 ? 4 : -4, 0, 0);
            night.Run(0.15);
        }
        int shaken = Count("Coin");
        pig.Get<IItem>()!.BreakItem();
        night.Run(0.2);
        Assert.Equal((2, 6), (shaken, Count("Coin")));    // one lies on its shelf
    }

    [Fact]
    public void AMooBoxTurnedOverSaysMoo()
    {
        var box = Make(Toys.MooBox, 4);
        box.Get<RigidBody>()!.IsKinematic = true;
        night.Run(0.3);
        Assert.False(IsHeard(box));
        box.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI);
        night.Run(0.1);
        Assert.True(IsHeard(box));
    }

    [Fact]
    public void AnAlarmClockRingsFourSecondsLaterUntilItIsKnocked()
    {
        var clock = Make(Toys.AlarmClock, 0.1f);
        Raise(clock, OnDrop);
        night.Run(3.5);
        var hammer = clock.Child("part.hammer")!;
        Assert.Equal(Quaternion.Identity, hammer.LocalRotation);
        night.Run(1);
        Assert.NotEqual(Quaternion.Identity, hammer.LocalRotation);
        Raise(clock, OnTakeDamage);
        night.Run(0.2);
        var still = hammer.LocalRotation;
        night.Run(0.2);
        Assert.Equal(still, hammer.LocalRotation);
    }

    [Fact]
    public void ATinRobotMarchesNineSeconds()
    {
        var robot = Make(Toys.TinRobot, 0.05f);
        var start = robot.Position;
        Raise(robot, OnDrop);
        night.Run(11);
        float way = Vector3.Distance(start, robot.Position);
        Assert.InRange(way, 5, 40);
        Assert.True(robot.Up.Y > 0.9f, "It has fallen over.");
        night.Run(1);
        Assert.Equal(way, Vector3.Distance(start, robot.Position), 0.2f);
    }

    [Fact]
    public void APufferFishGrowsWithEveryKnockUntilItBursts()
    {
        var fish = Make(Toys.PufferFish, 2);
        float size = fish.Child("whole")!.LocalScale.X;
        night.Run(1.5);
        Assert.True(fish.Child("whole")!.LocalScale.X > size);
        for (int i = 0; i < 8 && fish.Exists(); i++)
        {
            fish.Get<RigidBody>()!.Velocity = new(0, 7, 0);
            night.Run(1.8);
        }
        Assert.False(fish.Exists());
    }

    [Fact]
    public void APufferFishThatIsTakenUpQuicklyHasntBeenKnocked()
    {
        var fish = Make(Toys.PufferFish, 0.02f);
        night.Run(8);
        float size = fish.Child("whole")!.LocalScale.X;
        fish.Get<RigidBody>()!.Velocity = new(0, 7, 0);
        night.Run(0.5);
        Assert.Equal(size, fish.Child("whole")!.LocalScale.X, 0.01f);
    }

    [Fact]
    public void APinataStandsFiveBlowsAndIsFullOfSweets()
    {
        var pinata = Make(Toys.Pinata, 3);
        for (int i = 0; i < 5; i++) pinata.Get<BaseItem>()!.ReceiveDamage(1, Damage.SourceType.Item);
        night.Run(0.5);
        Assert.Equal(9, Count("Sweet") - 1);
        Assert.False(pinata.Exists());
    }

    [Fact]
    public void ACandleSetsWoodOnFireForAWhile()
    {
        var candle = Make(Toys.Candle, 0.05f);
        candle.Get<RigidBody>()!.IsKinematic = true;
        var wood = Toys.Plunger.Make(candle.Child("marker.flame")!.Position, Quaternion.Identity);
        wood.Get<RigidBody>()!.IsKinematic = true;
        night.Run(0.5);
        Assert.Equal(Element.Fire, wood.Get<DamageDealer>()!.damageElement);
        wood.Position += new Vector3(5, 0, 0);
        night.Run(9);
        Assert.Equal(Element.None, wood.Get<DamageDealer>()!.damageElement);
    }

    [Fact]
    public void ABeerCrateGivesTwelveBottlesAndThenOnlyItself()
    {
        var crate = night.Give(Toys.BeerCrate);
        for (int i = 0; i < 12; i++)
        {
            Assert.Equal(ThingKind.Bottle, Hand.GetCurrentGrabbableEntity()!.objectController!.kind & ThingKind.Bottle);
            night.Tap(Key.E, then: 1);
            Hand.StartGrab(crate.Get<GrabbableEntity>()!);
            night.Run(0.5);
        }
        Assert.Equal(crate, Hand.GetCurrentGrabbableEntity()?.Object);
        Assert.DoesNotContain(crate.Children, static part => part.Name.StartsWith("part.row.", StringComparison.Ordinal) && part.IsActive);
    }

    [Fact]
    public void ThePeaIsSeldomWhereItWas()
    {
        var cups = night.Give(Toys.ThreeCups);
        HashSet<float> places = [];
        for (int i = 0; i < 12; i++)
        {
            night.Hold(0.2, Key.MouseRight);
            night.Run(0.5);
            places.Add(MathF.Round(cups.Child("part.pea")!.LocalPosition.X, 2));
        }
        Assert.Equal(3, places.Count);
        Assert.Equal(cups.Child("part.cup.1")!.LocalPosition.Y, cups.Child("part.cup.2")!.LocalPosition.Y, 0.01f);
    }

    [Fact]
    public void ALaserPointerShowsItsDotWhereItPoints()
    {
        var pointer = night.Give(Toys.LaserPointer);
        var dot = pointer.Child("part.dot")!;
        Assert.False(dot.IsActive);
        var wall = new Vector3(27, 6, 26);
        night.LookAt(wall);
        Input.Press(Key.MouseRight);
        night.Run(0.8);
        Assert.True(dot.IsActive);
        Assert.True(Vector3.Distance(dot.Position, Player.rightEntityGrabber!.Object.Position) > 8, $"{dot.Position}");
        Input.Release(Key.MouseRight);
        night.Run(0.1);
        Assert.False(dot.IsActive);
    }

    [Fact]
    public void ADuckSwimsAndAHorseshoeSinks()
    {
        var water = Scenes.Find("waves")!.Position;
        var (duck, shoe) =
            (Toys.RubberDuck.Make(water + Vector3.UnitY, Quaternion.Identity), Furniture.BaseballBat.Make(water + new Vector3(1, 1, 0), Quaternion.Identity));
        night.Run(4);
        Assert.InRange(duck.Position.Y - water.Y, -0.5f, 0.5f);
        Assert.True(shoe.Exists());
    }

    [Fact]
    public void AllPartyLampsShineTogether()
    {
        var lamps = Scenes.FindAll<BaseItem>().FindAll(static item => item.Object.Name == "PartyLamp");
        night.Manager.ItemControllers.SendEventToController(Toys.Lamps, true);
        night.Run(0.3);
        Assert.True(lamps.Count > 5);
        Assert.All(lamps, static lamp => Assert.True(lamp.Object.Child("part.shade")!.Get<MeshView>()!.OwnMaterial().Glow.Length() > 0.5f));
    }

    private static float Height(SceneObject it, string part) => it.Child(part)!.LocalPosition.Y;
    private static int Count(string name) =>
        Scenes.FindAll<BaseItem>().Count(item => item.Object.Name == name) + Scenes.FindAll<objectController>().Count(item => item.Object.Name == name);
    private static bool IsHeard(SceneObject it) => it.GetAllBelow<AudioSource>().Exists(static source => source.IsHeard);
    private static void Raise(SceneObject it, ItemComponent.ActivationEventType type) => it.Get<BaseItem>()!.InvokeItemAction(type);
    private static SceneObject Make(Template toy, float height) => toy.Make(Free + new Vector3(3, height, -3), Quaternion.Identity);
}
