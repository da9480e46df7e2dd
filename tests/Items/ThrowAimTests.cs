using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>For whom a throw is.</summary>
public sealed class ThrowAimTests
{
    /// <param name="aside">Units from the middle of his neck to the crosshair.</param>
    [Theory]
    [InlineData(2.6f, 0, true)]
    [InlineData(3.3f, 0.45f, true)]
    [InlineData(8, -0.45f, true)]
    [InlineData(3.3f, 1.2f, false)]
    [InlineData(8, 1.2f, false)]
    public void ABottleThrownAtTheEdgeOfACalmPatronHitsHim(float distance, float aside, bool hits)
    {
        using var night = Night.In(GameScene.SaloonBar);
        var man = LastIn(night);
        Sparring.Face(man, distance, fights: false);
        night.Give(Barware.BeerBottle, then: 1);
        Input.Press(Key.E);
        night.Run(0.45);
        var neck = man.getBodyByName("head")!.Get<Collider>()!.Bounds.Center - Vector3.UnitY * 0.35f;
        night.LookAt(neck + CameraRigs.cameraTransform!.Right * aside);
        Input.Release(Key.E);
        night.Run(1.5);
        Assert.Equal(hits, man.life < 100);
    }

    /// <summary>Thrown from two meters. What is large must get past the arm that has thrown it.</summary>
    [Theory]
    [InlineData("BeerBottle", false)]
    [InlineData("SaloonChair", true)]
    [InlineData("CashRegister", true)]
    [InlineData("RoundTable", true)]
    public void WhatIsHeavyFloorsWhomItMeets(string name, bool floors)
    {
        using var night = Night.In(GameScene.SaloonBar);
        var man = LastIn(night);
        night.Give(Catalogue.Named(name), then: 1);
        Sparring.Face(man, 6, fights: false);
        Input.Press(Key.E);
        night.Run(0.45);
        night.LookAt(man.getBodyByName("torso")!.Object.Position);
        Input.Release(Key.E);
        night.Run(1);
        Assert.Equal(floors, man.isFallDown);
        Assert.InRange(man.life, 0, 60);
    }

    /// <summary>From three meters: a long thing leaves from high above the hand, and a heavy one slowly.</summary>
    [Theory, InlineData("Mop"), InlineData("BaseballBat"), InlineData("CashRegister"), InlineData("PoolCue")]
    public void WhateverIsThrownAtSomebodyMeetsHim(string name)
    {
        using var night = Night.In(GameScene.ModernBar);
        var man = LastIn(night);
        night.Give(Catalogue.Named(name), then: 1);
        Assert.True(IsHitBy(Key.E, night, man, away: 9));
    }

    /// <summary>He reels into it, while it still tumbles beside him.</summary>
    [Theory, InlineData("PoolCue"), InlineData("StoolLeg")]
    public void OneThrowStrikesAManOnce(string name)
    {
        using var night = Night.In(GameScene.ModernBar);
        var man = LastIn(night);
        night.Give(Catalogue.Named(name), then: 1);
        Assert.True(IsHitBy(Key.E, night, man, away: 7, out int blows));
        Assert.Equal(1, blows);
    }

    /// <summary>Somebody has thrown it, and it still rolls about.</summary>
    [Theory, InlineData(1.5f, false), InlineData(5, true)]
    public void WhoeverRunsIntoWhatHasNearlyComeToRestIsNotStruck(float speed, bool strikes)
    {
        using var night = Night.In(GameScene.ModernBar);
        var man = LastIn(night);
        Sparring.Face(man, 6, fights: false);
        var (shin, ahead) = (man.getBodyByName("lLowerLeg")!, man.animator!.Object.Forward);
        var thing = Catalogue.Named("TrashCan").Make(shin.Object.Position + ahead * 3, Quaternion.Identity).Get<objectController>()!;
        thing.enableHit = true;
        thing.Get<RigidBody>()!.Velocity = -ahead * speed;
        night.World.RunFrames();
        thing.Meet(new(thing.Object.GetBelow<Collider>()!, shin.Get<Collider>()!, shin.Object.Position, -ahead, ahead * 9));
        Assert.Equal(strikes, man.life < 100);
    }

    [Fact]
    public void WhoeverHasABottleOutOfACrateThrowsTheCrateWithTheOtherHand()
    {
        using var night = Night.In(GameScene.ModernBar);
        var man = LastIn(night);
        var eye = CameraRigs.cameraTransform!;
        var crate = Toys.BeerCrate.Make(eye.Position with { Y = 0.1f } + MathLib.Direction(eye.Forward with { Y = 0 }) * 2.2f, Quaternion.Identity);
        night.Run(0.5);
        var player = night.Manager.playerBip!;
        foreach (var key in (ReadOnlySpan<Key>)[Key.E, Key.Q])
        {
            night.LookAt(crate.Position + Vector3.UnitY * 0.5f);
            night.Tap(key, then: 1.2);
        }
        Assert.Contains("Bottle", player.rightEntityGrabber!.GetCurrentGrabbableEntity()!.Object.Name);
        Assert.Equal(crate, player.leftTEntityGrabber!.GetCurrentGrabbableEntity()?.Object);
        Assert.True(IsHitBy(Key.Q, night, man, away: 6));
    }

    /// <summary>By what the hand throws that this key moves.</summary>
    private static bool IsHitBy(Key hand, Night night, EnemyBip man, float away) => IsHitBy(hand, night, man, away, out _);

    private static bool IsHitBy(Key hand, Night night, EnemyBip man, float away, out int blows)
    {
        Sparring.Face(man, away, fights: false);
        night.Run(0.3);
        Input.Press(hand);
        night.Run(0.45);
        night.LookAt(man.getBodyByName("torso")!.Object.Position);
        Input.Release(hand);
        blows = 0;
        for (float end = Time.Now + 1.5f, before = man.life; Time.Now < end; before = man.life)
        {
            night.World.RunFrames();
            if (man.life < before) blows++;
        }
        return blows > 0;
    }

    /// <summary>So far off only a patron's picture moves. The crosshair lies on his back, and he wears a hat.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData(Key.D)]
    public void ABottleMeetsWhoeverSitsAcrossTheRoomAlsoFromSomebodyWhoWalksAside(Key? walks)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        var hank = night.Manager.currentSceneEnemies.Find(static patron => patron.realName == "Hank")!;
        var (back, ahead) = (hank.getBodyByName("torso")!.Object, hank.animator!.Object.Forward with { Y = 0 });
        night.Manager.transferPlayerPosition((back.Position - Vector3.Normalize(ahead) * 15) with { Y = 0 }, Yaw.Turn(Yaw.Of(ahead)), true);
        night.Run(0.4);
        night.Give(Barware.BeerBottle);
        Assert.False(hank.Object.IsActive);
        Input.Press(Key.E);
        if (walks is { } key) Input.Press(key);
        night.Run(0.45);
        for (int i = 0; i < 2; i++) night.LookAt(back.Position);
        Input.Release(Key.E);
        night.Run(1.5);
        Assert.True(hank.life < 100);
    }

    /// <summary>Everybody else has gone, and the player stands where the fights are.</summary>
    private static EnemyBip LastIn(Night night)
    {
        night.Run(2.5);
        var man = night.Manager.currentAliveEnemies[0];
        foreach (var other in night.Manager.currentAliveEnemies.Skip(1).ToArray()) other.Object.Root.DestroyNow();
        night.Manager.transferPlayerPosition(night.Manager.boundFightArea!.Position with { Y = 0 }, Quaternion.Identity, true);
        night.Run(0.5);
        return man;
    }
}
