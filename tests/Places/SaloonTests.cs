using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What the saloon has to throw at people, and people at it.</summary>
public sealed class SaloonTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.SaloonBar, seed: 4);

    public SaloonTests() => night.Run(2.5); // until things may break

    public void Dispose() => night.Dispose();

    [Fact]
    public void AChairInTheRopeBringsTheChandelierDownOnWhoeverStandsBelow()
    {
        var lamp = Scenes.Find("Chandelier")!;
        var below = Stand(night.Manager.currentAliveEnemies[0], lamp.Position with { Y = 0 });
        Throw(Frontier.SaloonChair, from: Scenes.Find("rope")!.Position - new Vector3(2.5f, 2, 0), new(12, 1, 0));
        night.Run(3);

        Assert.True(!lamp.Exists() || lamp.Position.Y < 6, $"the chandelier still hangs at {lamp}");
        Assert.True(!lamp.Exists() || lamp.Get<ChandelierController>()!.chandelierHasFell, "it doesn't know that it fell");
        Assert.True(below.isDead, $"it leaves him {below.life}");
        Assert.Contains(DiscoveryManager.DiscoveredAchievements, static found => found.ID == DiscoveryID.Lightz);
        Assert.Equal(0, night.World.Errors);
    }

    [Fact]
    public void WhoeverLetsTheChandelierFallOnThePlayersOfCardsHasToFight()
    {
        Throw(Frontier.SaloonChair, from: Scenes.Find("rope")!.Position - new Vector3(2.5f, 2, 0), new(12, 1, 0));
        night.RunUntil(() => night.Manager.KnockOuts.Count == 1, within: 3);
        night.RunUntil(() => night.Manager.Quarrel.getFightingEnemyCount() > 0, within: 8);
    }

    [Fact]
    public void WhoeverCrossesTheRingGoesRoundTheBull()
    {
        var bull = Scenes.Find("part.bull")!.Position with { Y = 0 };
        var walker = Stand(night.Manager.currentAliveEnemies[0], bull + Vector3.UnitX * 4.5f);
        walker.StartWalkToAim(bull - Vector3.UnitX * 4.5f, "Run");
        float nearest = float.PositiveInfinity;
        night.RunUntil(() =>
        {
            var hips = walker.GetRootPosition() with { Y = 0 };
            nearest = MathF.Min(nearest, Vector3.Distance(hips, bull));
            return hips.X < bull.X - 3;
        }, within: 8);
        Assert.True(nearest > 1.5f, $"he passes {nearest} from its post");
    }

    /// <summary>It lay there like a hat.</summary>
    [Theory, InlineData(0), InlineData(1.5f)]
    public void TheChandelierComesDownToTheFloorAlsoWhereThePlayerStands(float aside)
    {
        var lamp = Scenes.Find("Chandelier")!;
        night.SendEverybodyHome();
        foreach (var chair in Scenes.FindAll<GrabbableEntity>().Where(static one => one.Object.Name == "SaloonChair").ToArray())
            chair.Object.DestroyNow(); // or it leans on one for a while
        night.Manager.transferPlayerPosition(lamp.Position.AddZ(aside) with { Y = 0 }, Quaternion.Identity, false);
        night.Run(0.5);
        lamp.Get<ChandelierController>()!.SetOff();
        night.Run(2);
        Assert.True(!lamp.Exists() || lamp.Position.Y < 5.2f, $"it lies on his head at {lamp.Position}");
        Assert.Equal(100, night.Manager.playerBip!.life);
    }

    /// <summary>The board says so.</summary>
    [Theory]
    [InlineData(-2, 0, 0)]
    [InlineData(0.7f, 2, 0)]
    [InlineData(0.7f, 2, 0.7f)] // the post itself
    public void AFistAtTheRopeOrItsPostBringsTheChandelierDown(float x, float z, float aside)
    {
        night.SendEverybodyHome();
        var (lamp, rope) = (Scenes.Find("Chandelier")!, Scenes.Find("rope")!.Position with { Y = 4.7f });
        night.Manager.transferPlayerPosition((rope + new Vector3(x, 0, z)) with { Y = 0 }, Quaternion.Identity, true);
        night.Run(0.5);
        night.LookAt(rope.AddX(aside));
        night.Run(0.5);
        night.Tap(Key.MouseRight, then: 2);
        Assert.True(!lamp.Exists() || lamp.Position.Y < 6, $"the chandelier still hangs at {lamp.Position}");
        night.Run(3);
        Assert.InRange(Scenes.Find("strands")!.Get<Rope>()!.Net.At.Max(static at => at.Y), 0, 5); // or it hangs over the gallery
    }

    /// <summary>The post is at the other end of the room: he has his back to it.</summary>
    [Fact]
    public void WhoeverStrikesTheRopeCanTurnRoundBeforeTheChandelierFallsAndFindsItOnTheFloor()
    {
        var lamp = Scenes.Find("Chandelier")!;
        float hung = lamp.Position.Y;
        lamp.Get<ChandelierController>()!.SetOff();
        night.Run(0.8);
        Assert.Equal(hung, lamp.Position.Y, 0.1f);
        night.Run(5);
        Assert.True(lamp.Exists() && lamp.Position.Y < 6, lamp.Exists() ? $"it lies at {lamp.Position}" : "it is gone");
    }

    [Fact]
    public void TheWhipBringsTheChandelierDownAndItsRopeWithIt()
    {
        night.SendEverybodyHome();
        var (lamp, rope) = (Scenes.Find("Chandelier")!, Scenes.Find("strands")!.Get<Rope>()!);
        night.Manager.transferPlayerPosition(lamp.Position.SubtractZ(4) with { Y = 0 }, Quaternion.Identity, false);
        night.Run(1);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(Ropes.Whip.Make(hand.Object.Position, Quaternion.Identity).Get<GrabbableEntity>()!);
        night.Run(1.5);
        night.LookAt(lamp.Position - Vector3.UnitY * 2);
        night.Tap(Key.MouseRight, then: 2);

        Assert.True(!lamp.Exists() || lamp.Position.Y < 6, $"the chandelier still hangs at {lamp.Position}");
        Assert.Single(rope.Pins);
        night.Run(3);
        Assert.True(rope.Net.At.Min(static at => at.Y) > -0.5f, "it falls through the floor");
    }

    [Fact]
    public void TheChandeliersRopeHangsStillAroundItsRollers()
    {
        var rope = Scenes.Find("strands")!.Get<Rope>()!;
        night.RunUntil(() => rope.IsStill, within: 6);
        Assert.InRange(rope.Net.At.Max(static at => at.Y), 16, 17.2f); // below the beams
    }

    [Fact]
    public void TheBullThrowsWhoeverComesNearWhenSomebodyAnnoysIt()
    {
        var bull = Scenes.Find<MechanicalBull>()!;
        Throw(Barware.BeerBottle, from: bull.Object.Position + new Vector3(-3, 1, 0), new(14, 1, 0));
        night.Run(0.5);

        Assert.True(bull.IsBucking, "it minds nothing");
        var rider = Stand(night.Manager.currentAliveEnemies[0], bull.Object.Position.AddX(2.2f) with { Y = 0 });
        bool thrown = false;
        for (int i = 0; i < 80 && !thrown; i++, night.Run(0.1)) thrown = rider.isFallDown;
        Assert.True(thrown, $"{rider.realName} stands beside it at {rider.animator!.Object.Position}");
        night.RunUntil(() => !bull.IsBucking, within: 15);
    }

    [Fact]
    public void WhomTheBullThrowsCanBeDraggedAboutByALegAndThenGoesForThePlayer()
    {
        var zeke = Scenes.Find<NPCControllerComponent>()!.EnemyBip!;
        var shin = zeke.grabbableBodyController!.grabbableEntities.First(static limb => limb.Object.Name == "rLowerLeg");
        Scenes.Find<MechanicalBull>()!.Annoy();
        night.RunUntil(() => zeke.isFallDown && zeke.GetRootPosition().Y < 1, within: 6);
        NavMesh.Nearest(shin.Object.Position.AddX(1.6f) with { Y = 0 }, 3, out var beside);
        night.Manager.transferPlayerPosition(beside, Quaternion.Identity, false);
        night.Run(0.4);
        night.LookAt(shin.Object.Position);
        night.Tap(Key.E, then: 0.9);
        Assert.True(shin.IsGrabbed);
        night.Hold(1, Key.S);
        night.Tap(Key.E);
        night.RunUntil(() => zeke.isAttacking, within: 25);
    }

    [Fact]
    public void WhoeverHasSeenTheBullBuckGoesRoundItAndLetsItRest()
    {
        var bull = Scenes.Find<MechanicalBull>()!;
        bull.Annoy();
        night.RunUntil(() => !bull.IsBucking, within: 15);
        night.Run(3);
        var away = new Vector3(4.5f, 0, 0);
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            var guest = Stand(night.Manager.currentAliveEnemies[0], bull.Object.Position with { Y = 0 } + away * side);
            guest.StartWalkToAim(bull.Object.Position with { Y = 0 } - away * side, "Walk");
            float nearest = 99;
            for (int i = 0; i < 60; i++, night.Run(0.1))
                nearest = MathF.Min(nearest, ((guest.animator!.Object.Position - bull.Object.Position) with { Y = 0 }).Length());
            Assert.InRange(nearest, 2.6f, 4.4f);
        }
        Assert.False(bull.IsBucking, "somebody has walked into it");
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(25, false)] // its horns are as high as his eyes
    [InlineData(90, false)]
    [InlineData(250, true)]
    public void TheBullStandsInThePlayersWayAndShovesHimOffItsRingWhenItBucks(float degrees, bool bucks)
    {
        night.SendEverybodyHome();
        var (bull, eye) = (Scenes.Find<MechanicalBull>()!, CameraRigs.cameraTransform!);
        float Away() => ((eye.Position - bull.Object.Position) with { Y = 0 }).Length();
        var side = Vector3.Transform(bull.Object.Forward, Yaw.Turn(float.DegreesToRadians(degrees)));
        CameraRigs.SetCameraTfm((bull.Object.Position + side * 4.2f) with { Y = 0 }, Quaternion.Identity);
        night.LookAt(bull.Object.Position);
        if (bucks) bull.Annoy();
        Input.Press(Key.W);
        var (nearest, fastest, last) = (99f, 0f, eye.Position);
        for (int i = 0; i < 300; i++, last = eye.Position)
        {
            night.Run(0.02);
            if (!bucks || i > 50) nearest = MathF.Min(nearest, Away()); // it takes a second to get going
            fastest = MathF.Max(fastest, Vector3.Distance(last, eye.Position) / 0.02f);
        }
        Input.Release(Key.W);
        Assert.InRange(nearest, bucks ? 3.9f : 1, bucks ? 4.3f : 3.9f);
        Assert.True(fastest < 14, $"it flings him at {fastest}");
        night.RunUntil(() => !bull.IsBucking, within: 15);
        night.LookAt(bull.Object.Position);
        night.Hold(1.5, Key.S);
        Assert.True(Away() > 4, $"it keeps him at {eye.Position - bull.Object.Position}");
    }

    /// <summary>It took him round twice, and he saw walls.</summary>
    [Fact]
    public void WhoeverStandsOnTheBullsRingIsSoonBesideItAndSeesItBuck()
    {
        night.SendEverybodyHome();
        var (bull, eye) = (Scenes.Find<MechanicalBull>()!, CameraRigs.cameraTransform!);
        CameraRigs.SetCameraTfm((bull.Object.Position + bull.Object.Right * 2.5f) with { Y = 0 }, Quaternion.Identity);
        night.LookAt(bull.Object.Position + Vector3.UnitY * 1.2f);
        night.Run(0.5);
        var before = eye.Position;
        bull.Annoy();
        night.Run(1.5);
        var off = (eye.Position - bull.Object.Position) with { Y = 0 };
        Assert.InRange(off.Length(), 3.9f, 4.6f);
        Assert.InRange(Vector3.Distance(before, eye.Position), 1, 3);
        var stands = eye.Position;
        night.Run(5);
        Assert.True(bull.IsBucking);
        Assert.InRange(Vector3.Distance(stands, eye.Position), 0, 0.3f);
    }

    [Theory]
    [InlineData(2.5f)]
    [InlineData(3.4f)]
    public void AHandThatGoesOutForTheBullWakesIt(float away)
    {
        night.SendEverybodyHome();
        var bull = Scenes.Find<MechanicalBull>()!;
        CameraRigs.SetCameraTfm((bull.Object.Position + bull.Object.Right * away) with { Y = 0 }, Quaternion.Identity);
        night.LookAt(bull.Object.Position + Vector3.UnitY * 1.2f);
        night.Run(0.5);
        Assert.False(bull.IsBucking);
        night.Tap(Key.E, then: 0.5);
        Assert.True(bull.IsBucking);
    }

    /// <summary>Whoever walks up to it looks ahead, over its back.</summary>
    [Theory]
    [InlineData(3.2f, 0, 1.2f)]
    [InlineData(4.6f, 0, 1.2f)]
    [InlineData(4.6f, 90, 2.6f)]
    [InlineData(4.6f, 180, 2.6f)]
    [InlineData(4.6f, 270, 1.9f)]
    public void HeReadsHowToWakeTheBullFromTheEdgeOfItsRing(float away, float degrees, float looksAt)
    {
        night.SendEverybodyHome();
        var bull = Scenes.Find<MechanicalBull>()!.Object;
        var side = Vector3.Transform(bull.Forward, Yaw.Turn(float.DegreesToRadians(degrees)));
        CameraRigs.SetCameraTfm((bull.Position + side * away) with { Y = 0 }, Quaternion.Identity);
        night.LookAt(bull.Position + Vector3.UnitY * looksAt);
        night.Run(0.5);
        Assert.Equal("E: wake it", UseHint.Current!.Card?.Text);
        night.LookAt(CameraRigs.cameraTransform!.Position + side);
        night.Run(0.5);
        Assert.Null(UseHint.Current!.Card);
    }

    [Fact]
    public void AHorseshoeThatFliesOverThePegDropsOntoItUntilAHandTakesIt()
    {
        var peg = Scenes.Find<ThrowTargetComponent>()!.Object;
        Assert.True(peg.Right.Z > 0.9f, $"{peg.Right}");
        foreach (var other in GrabbableEntity.Known.Where(thing => Vector3.Distance(thing.Object.Position, peg.Position) < 4).ToArray())
            other.Object.Root.Destroy();
        night.Run(0.1);
        var shoe = Toys.Horseshoe.Make(peg.Position + new Vector3(0.3f, 2.4f, -4), Quaternion.Identity);
        shoe.Get<RigidBody>()!.Velocity = new(0, 3, 12);
        night.Run(1.5);
        Assert.True(Vector3.Distance(shoe.Position, peg.Child("marker.ring")!.Position) < 0.15f, $"{shoe.Position - peg.Position}");
        night.Manager.playerBip!.rightEntityGrabber!.StartGrab(shoe.Get<GrabbableEntity>()!);
        night.Run(1);
        Assert.True(Vector3.Distance(shoe.Position, peg.Position) > 1);
    }

    [Fact]
    public void AHorseshoeThatAHandBringsToThePegStaysThere()
    {
        var ring = Scenes.Find<ThrowTargetComponent>()!.Object.Child("marker.ring")!;
        var shoe = Toys.Horseshoe.Make(ring.Position.AddY(3), Quaternion.Identity);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(shoe.Get<GrabbableEntity>()!);
        night.Run(0.5);
        CameraRigs.trackingBase!.Position += ring.Position - shoe.Position; // as if he bowed
        night.RunUntil(() => hand.GetCurrentGrabbableEntity() is null, within: 1);
        night.Run(1);
        Assert.True(Vector3.Distance(shoe.Position, ring.Position) < 0.15f, $"{shoe.Position - ring.Position}");
    }

    [Theory]
    [InlineData("a bottle at the bull")]
    [InlineData("a blow at him")]
    [InlineData("a fright")]
    public void WhoeverSleepsOnTheBullIsThrownByWhateverWakesHim(string how)
    {
        var (bull, zeke) = (Scenes.Find<MechanicalBull>()!, night.Manager.getEnemyWithID(3)!);
        Assert.Equal("RideAsleep", zeke.animator!.State);
        Assert.True(zeke.GetRootPosition().Y > 3.5f, $"his hips are at {zeke.GetRootPosition()}");
        Assert.False(bull.IsBucking, "he wakes it himself");
        Scenes.Find("CoatHook")!.Destroy(); // some fly that far, and hang there

        if (how == "a fright") zeke.PlayReaction(new SimpleReactionData { AnimationName = "Cover", AnimationDuration = 1.4f });
        else if (how == "a blow at him")
            new Blow(zeke.controller!.torso, zeke.controller.torso.Object.Position, new Vector3(60, 0, 0), 5) { Kind = BlowKind.Thing }.Land();
        else Throw(Barware.BeerBottle, from: bull.Object.Position + new Vector3(-3, 1, 0), new(14, 1, 0));
        night.RunUntil(() => zeke.GetRootPosition().Y < 2, within: 4);
        night.RunUntil(() => !zeke.isFallDown && zeke.headTransform!.Position.Y is > 2 and < 6, within: 25);
    }

    [Fact]
    public void AStrokeAtTheRailingSendsItDownOnWhoeverStandsBelow()
    {
        var railing = Scenes.FindAll<GivesWay>()[2].Object;
        var below = Stand(night.Manager.currentAliveEnemies[0], railing.Position.SubtractX(1.8f) with { Y = 0 });
        Throw(Barware.BeerBottle, from: railing.Position + new Vector3(-4, 2, 0), new(12, 1, 0));
        night.Run(4);
        Assert.True(!railing.Exists() || railing.Position.Y < 5, $"it still stands at {railing}");
        Assert.True(below.life < 100, "it fell on nobody");
        Assert.Equal(0, night.World.Errors);
    }

    /// <summary>Half-way up he would be stopped by nothing, and fall through the banister.</summary>
    [Theory, InlineData(12), InlineData(13), InlineData(14)]
    public void ARopeKeepsThePlayerFromTheStairs(float z)
    {
        night.Manager.transferPlayerPosition(new(-1.5f, 0, z), Yaw.Turn(MathF.PI / 2), false);
        night.Run(0.3);
        night.Hold(3, Key.W);
        var ends = CameraRigs.cameraTransform!.Position;
        Assert.True(ends.X < 1.3f || ends.Z < 11.2f, $"{ends}");
    }

    [Fact]
    public void SwingDoorsSwingBack()
    {
        var door = Scenes.Find("part.door.left")!;
        float rest = Yaw.Of(door.Forward);
        float Off() => MathF.Abs(MathF.IEEERemainder(Yaw.Of(door.Forward) - rest, MathF.Tau));
        door.Get<RigidBody>()!.AddAngularImpulse(new(0, 25, 0));
        night.Run(0.3);
        Assert.True(Off() > 0.3f, "it doesn't open");
        night.Run(6);
        Assert.True(Off() < 0.15f, "it stays open");
    }

    [Fact]
    public void WhoeverBreaksTheJarHasFoundTheEgg()
    {
        var progress = Scenes.Add(new SceneObject("progress", new PlayerProgressionManager())).Get<PlayerProgressionManager>()!;
        night.Run(0.1);
        Assert.False(progress.HasCollectedEgg(1));
        Scenes.Find("PickledEgg")!.Get<objectController>()!.ExplodeActivate(null);
        night.Run(0.1);
        Assert.True((PlayerProgressionManager.instance.OrNull() ?? progress).HasCollectedEgg(1));
    }

    /// <summary>They hang on it by nothing; as long as it stands they stay.</summary>
    [Fact]
    public void WhoeverTearsUpACardTableSendsItsCardsAndChipsFlying()
    {
        var table = Frontier.CardTable.Make(night.Manager.playerBip!.rightEntityGrabber!.Object.Position + new Vector3(0, -3, 4), Quaternion.Identity);
        table.Get<RigidBody>()!.IsKinematic = true;
        night.Run(1);
        Assert.Equal(0, Flown());
        table.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 1);
        night.Run(0.1);
        Assert.True(Flown() > 20 && table.Child("part.laid") is null);

        static int Flown() => Scenes.FindAll<Fragment>().Count(static piece => piece.Object.Name.StartsWith("loose.", StringComparison.Ordinal));
    }

    /// <summary>They are light, and it is heavy: they went through floor and walls.</summary>
    [Fact]
    public void TheCardsOfATableThatIsThrownStayInTheRoom()
    {
        night.SendEverybodyHome();
        var table = Scenes.Find("CardTable")!;
        Peer.StandBefore(table.Position, away: 1.8f);
        night.Run(0.5);
        night.Manager.playerBip!.rightEntityGrabber!.StartGrab(table.Get<GrabbableEntity>()!);
        night.Run(0.8);
        night.Hold(0.7, Key.E);
        night.Run(3);
        var cards = Scenes.FindAll<Fragment>().Where(static piece => piece.Object.Name.StartsWith("loose.", StringComparison.Ordinal)).ToArray();
        Assert.True(cards.Length > 20);
        Assert.All(cards, static card => Assert.InRange(card.Object.Position.Y, -0.5f, 30));
    }

    private EnemyBip Stand(EnemyBip patron, Vector3 at)
    {
        Sparring.Stand(patron, at);
        night.Run(1);
        return patron;
    }

    private static void Throw(Template thing, Vector3 from, Vector3 velocity)
    {
        var thrown = thing.Make(from, Quaternion.Identity);
        thrown.Get<objectController>()!.enableHit = true; // it comes out of a hand
        thrown.Get<RigidBody>()!.Velocity = velocity;
    }
}
