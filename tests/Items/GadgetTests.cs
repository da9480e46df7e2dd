using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What lies about in alleys, stores and offices, and what it does to people.</summary>
public sealed class GadgetTests
{
    private static PlayerBip Player => PlayerBip.Local!;

    private static SceneObject Give(Template thing, float fromAfar = 1)
    {
        var made = thing.Make(CameraRigs.cameraTransform!.Position + CameraRigs.cameraTransform.Forward * fromAfar, Quaternion.Identity);
        Player.rightEntityGrabber!.StartGrab(made.Get<GrabbableEntity>()!);
        return made;
    }

    private static void TouchHead(Night night, EnemyBip victim, Func<bool> isDone)
    {
        for (int tries = 0; tries < 6 && !isDone() && victim.getBodyByName("head") is { } head; tries++) // he steps about
        {
            Peer.LookAt(head.Object.Position);
            night.Hold(1, Key.MouseRight);
            night.Run(0.3);
        }
    }

    [Fact]
    public void ACanComesDownOverAHeadUntilSomebodyStrikesIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var can = Give(Gadgets.TrashCan);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        night.Run(0.6);
        TouchHead(night, otis, () => otis.reactionSystem.IsReacting);
        Assert.True(otis.reactionSystem.IsReacting);
        Assert.True(otis.isBucketOnHead);
        Assert.Equal(PropLocation.On(otis, PropLocation.LocationEnum.Hat), can.Parent);
        Assert.Null(Player.rightEntityGrabber!.GetCurrentGrabbableEntity());
        night.Run(0.5);
        Assert.True(can.Up.Y < -0.5f, "It doesn't lie upside down.");

        var head = otis.getBodyByName("head")!;
        float life = otis.life;
        new Blow(head, head.Object.Position, otis.animator!.Object.Forward * -60, 5) { By = Player }.Land();
        night.Run(1.5);
        Assert.Null(can.Parent);
        Assert.False(otis.isBucketOnHead);
        Assert.InRange(otis.life, 0, life - 20);
        Assert.False(can.Has<TrashCan>());
    }

    /// <summary>In the very step in which a hand snatched up the tray, it struck what lay loose in it: a phone flew through the airport's wall.</summary>
    [Theory, InlineData("TrashCan"), InlineData("SecurityTray")]
    public void WhatFallsOutFliesNoFasterThanAnythingThatIsThrown(string name)
    {
        using var night = Night.In(GameScene.DebugItems, seed: 3);
        night.Run(3);
        var hand = Player.rightEntityGrabber!;
        float fastest = 0;
        for (int turn = 0; turn < 12; turn++)
        {
            var upsideDown = Quaternion.CreateFromYawPitchRoll(turn, MathF.PI + MathF.Sin(turn), 0);
            var full = Catalogue.Named(name).Make(hand.Object.Position, upsideDown);
            hand.StartGrab(full.Get<GrabbableEntity>()!);
            for (int frame = 0; frame < 40; frame++)
            {
                night.World.RunFrames(1);
                fastest = Scenes.FindAll<Fragment>().Select(static piece => piece.Get<RigidBody>()!.Velocity.Length()).Append(fastest).Max();
            }
            foreach (var piece in Scenes.FindAll<Fragment>()) piece.Object.DestroyNow();
            full.DestroyNow();
        }
        Assert.InRange(fastest, 5, 25);
    }

    [Fact]
    public void ACanCostsEveryHeadTwentyLifeAndNoMore()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var guests = night.Manager.currentAliveEnemies.Take(10).ToArray();
        foreach (var guest in guests)
        {
            var can = Gadgets.TrashCan.Make(guest.animator!.Bone("head").Position + Vector3.UnitY, Quaternion.Identity);
            can.Get<objectController>()!.EnableHit(0f);
            night.Run(0.02);
            guest.WakeUp();
            guest.PlayReaction(can.Get<TrashCan>()!.reaction, can.Get<objectController>()!);
        }
        night.Run(8);
        Assert.True(guests.Length >= 5);
        Assert.All(guests, static guest => Assert.Equal(80, guest.life));
    }

    [Fact]
    public void WhoWearsALifebuoyGoesAlongForTenSecondsAndLosesNothing()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var guest = night.Manager.currentAliveEnemies[0];
        var ring = Toys.Lifebuoy.Make(guest.animator!.Bone("head").Position + Vector3.UnitY, Quaternion.Identity);
        guest.WakeUp();
        float life = guest.life;
        guest.PlayReaction(ring.Get<Lifebuoy>()!.reaction, ring.Get<objectController>()!);
        night.Run(8);
        Assert.NotNull(ring.Parent);
        night.Run(4);
        Assert.True(ring.Exists() && ring.Parent is null);
        Assert.Equal(life, guest.life);
        Assert.True(ring.Get<GrabbableEntity>()!.Enabled, "Nobody can take it any more.");
    }

    [Fact]
    public void ACartStandsUpAgainWhereItLooks()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var cart = Gadgets.ShoppingCart.Make(new(0, 1.5f, 4), Yaw.Turn(1) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 1.5f));
        night.Run(1.5);
        Assert.True(cart.Up.Y > 0.98f, $"It lies there: {cart.Up}.");
        cart.Get<RigidBody>()!.Velocity = cart.Forward * 6;
        var from = cart.Position;
        night.Run(0.5);
        Assert.InRange(Vector3.Distance(from, cart.Position), 1.5f, 3.2f);
    }

    /// <summary>It turns round, and then a box stands before it.</summary>
    [Fact]
    public void WhoeverTakesACartByItsFrontComesToStandBehindIt()
    {
        using var night = Night.In(GameScene.AlleyBar);
        night.Run(3);
        var cart = Scenes.FindAll<ShoppingCartLogic>().First().Object;
        night.Manager.transferPlayerPosition((cart.Position + cart.Forward * 3.2f) with { Y = 0 }, Rotations.Facing(-cart.Forward), true);
        night.Run(0.3);
        night.LookAt(cart.Position + Vector3.UnitY);
        night.Run(0.3);
        night.Tap(Key.E, then: 2);
        Assert.True(cart.Get<objectController>()!.isGrabbed);
        var eye = CameraRigs.cameraTransform!;
        float ahead = Vector3.Dot(cart.Position - eye.Position, Vector3.Normalize(eye.Forward with { Y = 0 }));
        Assert.True(ahead > 1.2f, $"He stands in it: {ahead}");
    }

    /// <summary>It used to tip over, and to stick to the floor until he let go.</summary>
    [Theory]
    [InlineData(110, 0)]
    [InlineData(-110, 0)]
    [InlineData(0, 1.5f)]
    [InlineData(0, -1.5f)]
    public void ACartThatIsHeldComesRoundWithHimOnItsWheels(float turned, float fallen)
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2);
        foreach (var other in GrabbableEntity.Known.ToArray()) other.Object.Root.Destroy();
        var eye = CameraRigs.cameraTransform!;
        var ahead = Vector3.Normalize(eye.Forward with { Y = 0 });
        var cart = Gadgets.ShoppingCart.Make(eye.Position with { Y = 0 } + ahead * 3, Yaw.Turn(Yaw.Of(ahead)));
        night.Run(0.5);
        night.LookAt(cart.Position + Vector3.UnitY * 2);
        night.Run(0.2);
        night.Tap(Key.E, then: 1);
        Assert.True(cart.Get<objectController>()!.isGrabbed);

        if (fallen != 0) cart.SetPose(cart.Position + Vector3.UnitY, Yaw.Turn(1) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, fallen));
        for (int i = 1; i <= 10; i++)
        {
            night.LookAt(eye.Position + Vector3.Transform(ahead, Yaw.Turn(float.DegreesToRadians(turned * i / 10))));
            night.Run(0.03);
        }
        night.Run(0.5);
        Assert.True(cart.Up.Y > 0.99f, $"It has tipped over: {cart.Up}");
        Assert.InRange(cart.Position.Y, -0.1f, 0.1f);
        Assert.True(Vector3.Dot(cart.Forward, Vector3.Normalize(eye.Forward with { Y = 0 })) > 0.97f, "It points elsewhere.");
    }

    [Theory]
    [InlineData("Boombox", 0)]
    [InlineData("TableFan", MathF.PI)]
    public void WhoeverPressesItsButtonDoesntTakeTheWholeThing(string name, float turned)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.SendEverybodyHome();
        var eye = CameraRigs.cameraTransform!;
        var ahead = MathLib.Direction(eye.Forward with { Y = 0 });
        var place = (eye.Position + ahead * 2.4f) with { Y = 2.4f };
        Scenes.Add(new SceneObject("table", new BoxCollider { Size = new(3, 0.1f, 1) }) { Position = place - Vector3.UnitY * 0.06f, Layer = Layers.Scene });
        var thing = Catalogue.Named(name).Make(place, Yaw.Turn(Yaw.Of(ahead) + turned));
        night.Run(1);
        var button = thing.GetBelow<PushButton>()!;
        night.LookAt(button.Object.Position);
        night.Run(0.3);
        night.Tap(Key.E);
        night.RunUntil(() => button.isMoving, within: 1);
        night.Run(1);
        Assert.False(thing.Get<GrabbableEntity>()!.IsGrabbed);
    }

    [Fact]
    public void APieHasOneFaceInIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var pie = Give(Gadgets.CreamPie);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 2.6f);
        night.Run(0.6);
        TouchHead(night, otis, () => pie.Get<SimpleModelSwapLogic>()!.swapComplete);
        Assert.True(pie.Get<SimpleModelSwapLogic>()!.swapComplete);
        Assert.False(pie.Child("part.full")!.IsActive);
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(2, false)]
    public void APieBurstsWhenItIsThrownAndNotWhenItIsDropped(float speed, bool bursts)
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var pie = Gadgets.CreamPie.Make(new(27, 0.5f, -7), Quaternion.Identity);
        night.Run(0.05);
        pie.Get<RigidBody>()!.Velocity = new(0, -speed, 0);
        night.Run(0.5);
        Assert.Equal(bursts, pie.Child("part.squashed")!.IsActive);
    }

    [Fact]
    public void WhomTheAlligatorBitesRunsForHisLife()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        Give(Gadgets.Alligator);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 2.6f);
        night.Run(0.6);
        TouchHead(night, otis, () => otis.State == EnemyState.GoingToBarExit);
        Assert.Equal(EnemyState.GoingToBarExit, otis.State);
    }

    /// <summary>Somebody who talks all the time.</summary>
    private sealed class Chatter : IDisposable
    {
        private readonly Timer speech;

        public Chatter(Action<ReadOnlySpan<float>> listen) => speech = new(_ => listen([0.3f, -0.3f, 0.2f]), null, 0, 5);
        public void Dispose() => speech.Dispose();
    }

    [Fact]
    public void WhoeverHasTheMegaphoneInHisEarsIsAnnoyed()
    {
        using var night = Night.In(GameScene.ModernBar);
        Microphone.Open = static listen => new Chatter(listen);
        night.Run(3);
        var megaphone = Give(Gadgets.Megaphone, fromAfar: 2.4f).Get<Megaphone>()!;
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 4, fights: false);
        night.Run(0.5);
        Peer.LookAt(otis.getBodyByName("head")!.Object.Position);
        night.Run(0.5);
        Assert.False(megaphone.isRecording);
        Input.Press(Key.C);
        for (int i = 0; i < 100 && !otis.reactionSystem.IsReacting; i++)
        {
            night.Run(0.05);
            Thread.Sleep(2); // he speaks on a thread of his own
        }
        Assert.True(megaphone.isRecording);
        Assert.True(otis.reactionSystem.IsReacting);
        Input.Release(Key.C);
        night.RunUntil(() => otis.State == EnemyState.Combat, within: 5);
    }

    [Fact]
    public void GlueHoldsABottleToATable()
    {
        using var night = Night.In(GameScene.ModernBar);
        var (table, glob) = Glue(night);
        var bottle = Barware.WineBottle.Make(glob.Position + Vector3.UnitY * 0.2f, Quaternion.Identity);
        night.RunUntil(() => table.Has<FixedJoint>(), within: 2);
        bottle.Get<RigidBody>()!.AddVelocity(new(4, 2, 0));
        night.Run(1.5);
        Assert.InRange(Vector3.Distance(bottle.Position, glob.Position), 0, 0.6f);
    }

    [Fact]
    public void GlueHoldsAHandForAWhile()
    {
        using var night = Night.In(GameScene.ModernBar);
        var (table, _) = Glue(night);
        var hand = Player.leftTEntityGrabber!;
        hand.StartGrab(table.Get<GrabbableEntity>()!);
        night.Run(1);
        hand.OpenHand(ForceDropObject.dontForce, true);
        Assert.NotNull(hand.GetCurrentGrabbableEntity());
        night.Run(8);
        hand.OpenHand(ForceDropObject.dontForce, true);
        Assert.Null(hand.GetCurrentGrabbableEntity());
    }

    private static (SceneObject Table, SceneObject Glob) Glue(Night night)
    {
        night.Run(3);
        var eye = CameraRigs.cameraTransform!;
        var table = Furniture.RoundTable.Make((eye.Position + eye.Forward * 3.6f) with { Y = 0.1f }, Quaternion.Identity);
        night.Run(1);
        Give(Gadgets.SuperGlue);
        Peer.LookAt(table.GetAllBelow<Collider>().MaxBy(static part => part.Bounds.Max.Y)!.Bounds.Center);
        night.Run(0.5);
        night.Hold(0.1, Key.MouseRight);
        night.RunUntil(static () => Scenes.Find<SuperGlueGlobLogic>() is { isSticked: true }, within: 2);
        return (table, Scenes.Find<SuperGlueGlobLogic>()!.Object);
    }

    [Fact]
    public void WhomASyringeHitsLiesDownAndSleeps()
    {
        using var night = Night.In(GameScene.ModernBar);
        var otis = Hit(night, Thrown.Syringe);
        night.RunUntil(() => otis.isFallDown, within: 5);
        night.Run(5);
        Assert.True(otis is { isFallDown: true, forceRagdoll: true }, "he doesn't sleep");
        night.RunUntil(() => !otis.isFallDown, within: 14); // he takes his time
    }

    [Fact]
    public void AJarMakesOneSick()
    {
        using var night = Night.In(GameScene.ModernBar);
        var otis = Hit(night, PeeJar.Jar);
        night.RunUntil(() => otis.reactionSystem.compareWithCurrentReaction(otis.vomitReaction!), within: 1);
    }

    /// <summary>Nothing and nobody gets into its way.</summary>
    private static EnemyBip Hit(Night night, Template thing)
    {
        night.Run(3);
        var victim = night.Manager.getEnemyWithID(0)!;
        foreach (var other in night.Manager.currentAliveEnemies.ToArray()) if (other != victim) other.Object.Root.DestroyNow();
        victim.drink!.Enabled = false; // he would drop it before his chest
        Sparring.Face(victim, 4);
        night.Run(0.5);
        var chest = victim.getBodyByName("torso")!.Object.Position;
        var from = Vector3.Lerp(chest, CameraRigs.cameraTransform!.Position, 0.4f);
        var thrown = thing.Make(from, Rotations.Facing(chest - from));
        thrown.Get<objectController>()!.EnableHit(0f);
        thrown.Get<DartGrab>()?.tossDarts(null);
        thrown.Get<RigidBody>()!.Velocity = Vector3.Normalize(chest - from) * 14;
        night.Run(0.3);
        return victim;
    }

    [Fact]
    public void BeingSickIntoACanIsAStunt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var can = Gadgets.TrashCan.Make(CameraRigs.cameraTransform!.Position with { Y = 0 } + CameraRigs.cameraTransform.Forward * 1.2f, Quaternion.Identity);
        night.Run(0.5);
        Peer.LookAt(can.Position + Vector3.UnitY * 1.3f);
        night.Run(0.5);
        night.Manager.After(0, static () => Player.MagicManager.SendBarf(0)); // in a frame of the game: what it awaits goes on there
        night.RunUntil(static () => DiscoveryManager.DiscoveredAchievements.Any(static stunt => stunt.ID == DiscoveryID.Headz), within: 4);
    }
}
