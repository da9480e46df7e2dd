using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What the keys that take something do, and what the player is shown before.</summary>
public sealed class GraspTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.DebugItems);

    public GraspTests() => night.Run(2.5);

    public void Dispose() => night.Dispose();

    private static SceneObject Eye => CameraRigs.cameraTransform!;
    private static GrabbableEntity[] Lit => [.. GrabbableEntity.Known.Where(static thing => thing.highlightViews.Any(static view => view.Highlight.W > 0))];

    [Theory]
    [InlineData(Key.E)]
    [InlineData(Key.Q)]
    public void WithNothingInReachTheHandGraspsAtAir(Key key)
    {
        night.LookAt(new(0, 9, 9));
        var hand = key == Key.E ? TrackedDevice.Current.Right : TrackedDevice.Current.Left;
        var rest = hand.Pose.Position;
        float farthest = 0;
        Input.Press(key);
        for (int i = 0; i < 24; i++)
        {
            if (i == 6) Input.Release(key);
            night.World.RunFrames();
            farthest = Math.Max(farthest, Vector3.Distance(hand.Pose.Position, rest));
        }
        Assert.True(farthest > 0.3f, $"{farthest}");
        Assert.True(Vector3.Distance(hand.Pose.Position, rest) < 0.15f);    // 0.4 s later
    }

    [Theory]
    [InlineData(3, 1)]
    [InlineData(7.5f, 0.25f)]
    [InlineData(14, 0)]
    public void OnlyWhatIsLookedAtHasALineRoundItAndAFaintOneFromAfar(float away, float plainness)
    {
        foreach (var thing in GrabbableEntity.Known.ToArray()) thing.Object.DestroyNow();
        var (eye, ahead) = (Eye.Position, Vector3.Normalize(Eye.Forward with { Y = 0 }));
        var middle = eye + ahead * away - Vector3.UnitY;
        foreach (int side in (int[])[-1, 0, 1])
        {
            var bottle = Barware.BeerBottle.Make(middle + Vector3.Cross(Vector3.UnitY, ahead) * side, Quaternion.Identity);
            bottle.Get<RigidBody>()!.IsKinematic = true;
        }
        night.LookAt(GrabbableEntity.Known[1].colliders[0].Bounds.Center);
        night.Run(0.2);
        Assert.Equal(plainness, Lit.Select(static thing => thing.highlightViews[0].Highlight.W).SingleOrDefault(), 0.01f);
    }

    [Theory]
    [InlineData(0.12f, "Magnet")]
    [InlineData(0.45f, "SecurityTray")]
    public void WhatLiesOnATrayIsMeantAndNotTheTray(float aside, string taken)
    {
        foreach (var thing in GrabbableEntity.Known.ToArray()) thing.Object.DestroyNow();
        var ahead = Vector3.Normalize(Eye.Forward with { Y = 0 });
        var middle = (Eye.Position + ahead * 2.2f) with { Y = 2.4f };
        foreach (var (template, up) in ((Template, float)[])[(Travel.SecurityTray, 0), (Toys.Magnet, 0.12f)])
            template.Make(middle + Vector3.UnitY * up, Quaternion.Identity).Get<RigidBody>()!.IsKinematic = true;
        night.Run(0.2);
        night.LookAt(GrabbableEntity.Known.Single(static thing => thing.Object.Name == "Magnet").grabPoints.GetGrabPoints(PlayerHand.RightHand)[0].Position
            + Vector3.Cross(Vector3.UnitY, ahead) * aside);
        night.Run(0.1);
        night.Tap(Key.E, then: 0.6);
        Assert.Equal(taken, night.Manager.playerBip!.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object.Name);
    }

    [Theory]
    [InlineData(false, 0.4f, 1)]
    [InlineData(false, 0.8f, 0)]
    [InlineData(true, 0.8f, 1)]
    public void InAFightAGlanceBesideTheBottleWillDo(bool isStruck, float aside, int lit)
    {
        foreach (var thing in GrabbableEntity.Known.ToArray()) thing.Object.DestroyNow();
        var ahead = Vector3.Normalize(Eye.Forward with { Y = 0 });
        var place = (Eye.Position + ahead * 2.6f) with { Y = 3.4f };
        Barware.RumBottle.Make(place, Quaternion.Identity).Get<RigidBody>()!.IsKinematic = true;
        if (isStruck) night.Manager.playerBip!.life--;
        night.LookAt(place + Vector3.Cross(Vector3.UnitY, ahead) * aside);
        night.Run(0.2);
        Assert.Equal(lit, Lit.Length);
    }

    /// <summary>His arm once stopped short of what stands on tables.</summary>
    [Fact]
    public void AVeryTallPlayerHasWhatLightsUp()
    {
        foreach (var thing in GrabbableEntity.Known.ToArray()) thing.Object.DestroyNow();
        var (hand, start, ahead) = (night.Manager.playerBip!.rightEntityGrabber!, Eye.Position with { Y = 0 }, Vector3.Normalize(Eye.Forward with { Y = 0 }));
        night.Manager.playerBip.heightController!.UpdateOffsetAndResizePuppet(100);
        night.Run(1.5);
        for (float away = 2; away < 5; away += 0.4f)
        {
            night.Manager.transferPlayerPosition(start, Yaw.Turn(Yaw.Of(ahead)), true);
            var bottle = Barware.BeerBottle.Make(start + ahead * away + Vector3.UnitY * 3, Quaternion.Identity);
            bottle.Get<RigidBody>()!.IsKinematic = true;
            night.LookAt(bottle.Get<GrabbableEntity>()!.colliders[0].Bounds.Center);
            night.Run(0.2);
            Assert.Equal(1, Lit.Single().highlightViews[0].Highlight.W);
            night.Tap(Key.E, then: 1);
            Assert.True(hand.GetCurrentGrabbableEntity()?.Object == bottle, $"from {away}");
            hand.OpenHand(ForceDropObject.force, true);
            bottle.DestroyNow();
        }
    }

    /// <summary>A small player ran into what he took, and a tall one stopped short of it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    [InlineData(100)]
    public void TheStepTowardsAThingIsAsLongAsThePlayerIsTall(int height)
    {
        foreach (var thing in GrabbableEntity.Known.ToArray()) thing.Object.DestroyNow();
        night.Manager.playerBip!.heightController!.UpdateOffsetAndResizePuppet(height);
        night.Run(1);
        float size = DesktopDevice.Size;
        var (start, ahead) = (Eye.Position, Vector3.Normalize(Eye.Forward with { Y = 0 }));
        var bottle = Barware.BeerBottle.Make(start + (ahead * 4.2f - Vector3.UnitY) * size, Quaternion.Identity);
        bottle.Get<RigidBody>()!.IsKinematic = true;
        night.Run(0.1);
        night.LookAt(bottle.Get<GrabbableEntity>()!.colliders[0].Bounds.Center);
        night.Run(0.2);
        night.Tap(Key.E, then: 0.8);
        Assert.True(bottle.Get<GrabbableEntity>()!.IsGrabbed);
        Assert.InRange(Vector3.Distance(start with { Y = 0 }, Eye.Position with { Y = 0 }) / size, 1, 1.2f);
    }

    [Fact]
    public void ABottleComesOutOfAShelfInWhichItIsWedged()
    {
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var ahead = Vector3.Normalize(Eye.Forward with { Y = 0 });
        var place = (Eye.Position + ahead * 2.6f) with { Y = 3.4f };
        var bottle = Barware.RumBottle.Make(place, Quaternion.Identity);
        bottle.Get<RigidBody>()!.UseGravity = false;
        Board(place + Vector3.UnitY * 0.24f, new(3, 0.1f, 1));
        Board(place + Vector3.UnitY * 0.08f, new(3, 0.1f, 1));
        Board(place + Vector3.UnitY * 0.28f - ahead * 0.34f, new(3, 0.35f, 0.1f));
        night.LookAt(place + Vector3.UnitY * 0.16f);
        night.Run(0.3);
        night.Tap(Key.E, then: 1);
        Assert.Equal(bottle, hand.GetCurrentGrabbableEntity()?.Object);
        Assert.True(Vector3.Dot(place - bottle.Position, ahead) > 1, $"It is stuck at {bottle.Position}, the hand at {hand.Object.Position}.");

        static void Board(Vector3 at, Vector3 size) =>
            Scenes.Add(new SceneObject("board", new BoxCollider { Size = size }) { Layer = Layers.Scene, LocalPosition = at });
    }

    [Fact]
    public void OutColdNothingIsOfferedToHim()
    {
        night.Manager.playerBip!.DealLethalDamage();
        night.Run(1);
        foreach (var thing in GrabbableEntity.Known.ToArray()) thing.Object.DestroyNow();
        Barware.BeerBottle.Make(Eye.Position + Eye.Forward * 4, Quaternion.Identity).Get<RigidBody>()!.IsKinematic = true;
        night.Run(0.1);
        Assert.Empty(Lit);
    }

    [Fact]
    public void ATapOnTheKeyIsASip()
    {
        night.Give(Barware.BeerBottle);
        night.Tap(Key.C, then: 2);
        Assert.Equal(1, night.Manager.playerBip!.MagicManager.totalConsumedDrinks);
    }

    [Fact]
    public void TheSameKeyOpensChampagneAndDrinksIt()
    {
        night.LookAt(Eye.Position + Vector3.Normalize(Eye.Forward with { Y = 0 }));
        var bottle = night.Give(Champagne.Bottle);
        Assert.NotNull(bottle.Child("jatBullet"));
        night.Hold(1.5, Key.C);
        Assert.Null(bottle.Child("jatBullet"));
        night.Run(4);
        night.Hold(2, Key.C);
        Assert.InRange(bottle.Get<objectController>()!.DrinkLeft, 0, 0.5f);
        Assert.Equal(1, night.Manager.playerBip!.MagicManager.totalConsumedDrinks);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-6)]
    public void AFullPintIsGoneTwoSecondsAfterTheKey(float lookUp)
    {
        night.LookAt(Eye.Position + Eye.Forward * 3 + Vector3.UnitY * lookUp);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var pint = Barware.Pint.Make(hand.Object.Position, Quaternion.Identity).Get<objectController>()!;
        hand.StartGrab(pint.Get<GrabbableEntity>()!);
        night.Run(0.8);
        night.Hold(1, Key.C);
        Assert.InRange(pint.DrinkLeft, 0.2f, 0.95f);
        pint.Object.DestroyNow();

        pint = Barware.Pint.Make(hand.Object.Position, Quaternion.Identity).Get<objectController>()!;
        hand.StartGrab(pint.Get<GrabbableEntity>()!);
        night.Run(0.8);
        night.Hold(2, Key.C);
        Assert.Equal(0, pint.DrinkLeft, 0.05f);
    }

    [Theory]
    [InlineData(Key.Q)]
    [InlineData(Key.E)]
    public void EitherHandTakesWhatHasLitUp(Key key)
    {
        foreach (var thing in GrabbableEntity.Known.ToArray()) thing.Object.DestroyNow();
        var ahead = Vector3.Normalize(Eye.Forward with { Y = 0 });
        var (middle, aside) = (Eye.Position + ahead * 2.4f - Vector3.UnitY, Vector3.Cross(Vector3.UnitY, ahead));
        foreach (float side in (float[])[-0.2f, 0.2f])
            Barware.BeerBottle.Make(middle + aside * side, Quaternion.Identity).Get<RigidBody>()!.IsKinematic = true;
        var body = night.Manager.playerBip!;
        var hand = (key == Key.Q ? body.leftTEntityGrabber : body.rightEntityGrabber)!;
        night.LookAt(middle - aside * 0.03f);
        night.Run(0.2);
        var lit = Assert.Single(Lit);
        night.LookAt(middle + aside * 0.03f); // a step or a blow moves his eyes just then, and the other one is nearer
        night.Tap(key, then: 0.6);
        Assert.Equal(lit, hand.GetCurrentGrabbableEntity());
    }

    [Theory]
    [InlineData(-0.15)]
    [InlineData(0.1)]
    public void WhoeverIsThrownBackHasWhatHasLitUpAllTheSame(double struckAfterTheKey)
    {
        foreach (var thing in GrabbableEntity.Known.ToArray()) thing.Object.DestroyNow();
        var (eye, ahead) = (Eye.Position, Vector3.Normalize(Eye.Forward with { Y = 0 }));
        var bottle = Barware.BeerBottle.Make(eye - Vector3.UnitY * 2 + ahead * 4.5f, Quaternion.Identity);
        bottle.Get<RigidBody>()!.IsKinematic = true;
        night.LookAt(bottle.Get<GrabbableEntity>()!.colliders[0].Bounds.Center);
        night.Run(0.2);
        Assert.Equal(1, Assert.Single(Lit).highlightViews[0].Highlight.W);

        var desk = Scenes.Find<DesktopDevice>()!;
        if (struckAfterTheKey < 0)
        {
            desk.Reel(-ahead * 100);
            night.Run(-struckAfterTheKey);
        }
        Input.Press(Key.E);
        night.Run(Math.Max(0.05, struckAfterTheKey));
        Input.Release(Key.E);
        if (struckAfterTheKey > 0) desk.Reel(-ahead * 100);
        night.Run(1.2);
        Assert.Equal(bottle, night.Manager.playerBip!.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object);
    }

    [Fact]
    public void NobodyDrinksFromAnEmptyGlassWhileHisOtherHandHasAFullOne()
    {
        var body = night.Manager.playerBip!;
        var (empty, full) = (Pour(body.leftTEntityGrabber!), Pour(body.rightEntityGrabber!));
        night.Run(0.8);
        empty.Left = 0;
        night.Hold(1, Key.C);
        Assert.InRange(full.Left, 0, 0.9f);
    }

    [Fact]
    public void WithADrinkInEachHandHeDrinksFromTheOneAndThenFromTheOther()
    {
        var body = night.Manager.playerBip!;
        var (left, right) = (Pour(body.leftTEntityGrabber!), Pour(body.rightEntityGrabber!));
        night.Run(0.8);
        night.Hold(0.8, Key.C);
        night.Run(0.6);
        float rest = right.Left;
        Assert.InRange(rest, 0.01f, 0.95f);
        Assert.Equal(1, left.Left, 0.02f);
        night.Hold(0.8, Key.C);
        night.Run(0.6);
        Assert.InRange(left.Left, 0.01f, 0.95f);
        Assert.Equal(rest, right.Left, 0.02f);
    }

    private static objectController Pour(EntityGrabber hand)
    {
        var pint = Barware.Pint.Make(hand.Object.Position, Quaternion.Identity).Get<objectController>()!;
        hand.StartGrab(pint.Get<GrabbableEntity>()!);
        return pint;
    }
}
