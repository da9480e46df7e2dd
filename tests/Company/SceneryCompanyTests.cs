using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>What somebody sets off is so for everybody, also for those who come later. Seat 0 is the host's.</summary>
public sealed class SceneryCompanyTests
{
    [Fact]
    public void ATornTapeIsTornForAllAndForWhoeverComesLater()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Airport);
        table.Run(1);
        // nobody is believed to have broken something from afar
        table[1].Do(static () => StandBefore(Scenes.FindAll<RibbonManager>()[2].Object.Position, away: 2));
        table.Run(0.5);
        table[1].Do(static () => Scenes.FindAll<RibbonManager>()[2].ReleaseRibbon());
        table.RunUntil(() => table[0].Ask(Torn) == "2", within: 0.3);

        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        table.RunUntil(() => late.Ask(Torn) == "2", within: 1);
        Assert.Equal("2", table[1].Ask(Torn));
    }

    [Fact]
    public void FriendsDanceOnTheSameColour()
    {
        using var table = Table.Of(1, Wire.Bad(), GameScene.RooftopBar);
        table.Run(1.7);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        for (int look = 0; look < 3; look++)
        {
            table.Run(1.3);
            Assert.Equal(table[0].Ask(Lit), late.Ask(Lit));
        }

        static int Lit() => Scenes.FindAll<GameLightGroup>().First(static floor => floor.keepsCommonTime).lamps.FindIndex(static lamp => lamp.lampState);
    }

    [Fact]
    public void ATornCordIsTornForAllAndForWhoeverComesLater()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.WallMart);
        table.Run(1);
        table[1].Do(static () => StandBefore(Scenes.Find<LiveWire>()!.Object.Position, away: 2));
        table.Run(0.5);
        table[1].Do(static () => Scenes.Find<LiveWire>()!.kordRope!.Tear());
        table[1].Do(static () => StandBefore(Scenes.Find<StorePhoneHandsetLogic>()!.Object.Position, away: 2));
        table.Run(0.5);
        table[1].Do(static () => Scenes.Find<StorePhoneHandsetLogic>()!.phoneCordRope.Tear());
        table.RunUntil(() => table[0].Ask(Whole) == 0, within: 0.3);

        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        table.RunUntil(() => late.Ask(Whole) == 0, within: 1);

        static int Whole() => Scenes.FindAll<Cord>().Count(static cord => !cord.IsSetOff) + (Scenes.Find<LiveWire>()!.alive ? 1 : 0);
    }

    /// <summary>A guest's copy of its rider took his seat with a kick, and woke them both.</summary>
    [Fact]
    public void TheBullAndItsRiderSleepOnWhenFriendsComeIn()
    {
        using var table = Table.Of(2, scene: GameScene.SaloonBar);
        for (int i = 0; i < 14; i++, table.Run(0.5))
            Assert.All(table.Seats, static seat => Assert.False(seat.Ask(static () => Scenes.Find<MechanicalBull>()!.IsBucking)));
    }

    /// <summary>He hung in the air where the saddle had held him, and the rope from the ceiling.</summary>
    [Fact]
    public void WhoeverJoinsLateFindsTheBullsRiderAndTheLampsRopeOnTheFloor()
    {
        using var table = Table.Of(2, scene: GameScene.SaloonBar);
        table.Run(1);
        table[0].Do(static () => Scenes.Find<MechanicalBull>()!.Annoy());
        table[0].Do(static () => Scenes.Find<ChandelierController>()!.SetOff());
        table.Run(15);
        table[0].Do(static () => Scenes.Find<ChandelierController>()?.Object.Destroy()); // it may have broken by then
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        table.Run(3);
        Assert.All(table.Seats, static seat => Assert.Equal(PositionOnGround.snapTo, seat.Ask(static () => Zeke.groundPositioning)));
        Assert.InRange(late.Ask(static () => Scenes.Find("strands")!.Get<Rope>()!.Net.At.Max(static at => at.Y)), 0, 5);
        Assert.InRange(late.Ask(static () => Zeke.animator!.Object.Position.Y) - table[0].Ask(static () => Zeke.animator!.Object.Position.Y), -0.3f, 0.3f);
    }

    private static EnemyBip Zeke => GameManager.instance!.currentAliveEnemies.First(static who => who.Object.Root.Name.Contains("Zeke"));

    /// <summary>The host draws which one: only he has the lamps' controller.</summary>
    [Fact]
    public void ThePartyLampsStrikeTheSameNoteForAll()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.RooftopBar);
        table.Run(2);
        for (int i = 0; i < 5; i++)
        {
            table[0].Do(static () => GameManager.instance!.ItemControllers.SendEventToController(Content.Toys.Lamps, true));
            table.Run(0.5);
            int note = table[0].Ask(Note);
            Assert.InRange(note, 0, 4);
            Assert.Equal(note, table[1].Ask(Note));
        }

        static int Note() => GameManager.instance!.ItemControllers.GetRandomIndexFromController(Content.Toys.Lamps);
    }

    /// <summary>He may see a patron fly into it harder than his host does.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void AStallThatFallsForOneFallsForBoth(int first)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.AlleyBar);
        table.Run(1.5);
        table[first].Do(static () => StandBefore(Scenes.Find<BreakableBuilding>()!.Object.Position, away: 2));
        table.Run(0.5);
        table[first].Do(static () => Scenes.Find<BreakableBuilding>()!.Run(Scenes.Find<BreakableBuilding>()!.BreakBuilding(default)));
        table.RunUntil(() => table[1 - first].Ask(static () => Scenes.Find<BreakableBuilding>()!.breaked), within: 0.5);
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.KnockOuts.Count) == 1, within: 1); // it was Mo's
        table[1].Do(static () => // somebody stumbles over a post here alone
        {
            foreach (var part in Scenes.FindAll<BuildingPart>().Take(3)) part.Get<RigidBody>()!.Velocity = new(9, 12, 0);
        });
        table.Run(3);
        Assert.All(table.Seats, static seat =>
            Assert.True(seat.Ask(static () => Scenes.Find("part.stall.sign") is not { Position.Y: > 4 }), "its sign hangs in the air"));
        table.Run(5);
        foreach (var (there, here) in table[0].Ask(Places).Zip(table[1].Ask(Places))) Assert.InRange(Vector3.Distance(there, here), 0, 0.7f);
        table.Run(15); // its rubble goes when neither of them looks
        Assert.Equal(table[0].Ask(Rubble), table[1].Ask(Rubble));

        static int Rubble() => Scenes.FindAll<BuildingPart>().Count;
        static Vector3[] Places() =>
            [.. Scenes.FindAll<BuildingPart>().OrderBy(static part => part.Get<ConduitEntity>()!.NetworkId).Select(static part => part.Object.Position)];
    }

    /// <summary>
    /// On a guest's screen the chair knocked out bricks while it only came into his host's hand; and bricks on the ground vanished for whoever looked elsewhere.
    /// </summary>
    [Fact]
    public void AWallHasTheSameBricksForAll()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.AlleyBar, seed: 3);
        table.Run(2);
        var brick = table[0].Ask(static () => Scenes.FindAll<DestructibleFragment>()[2].Object.Position);
        table[0].Do(() => StandBefore(brick with { Y = 0 }, away: 4));
        table.Run(0.3);
        int chair = table[0].Ask(() => Put(Content.Furniture.Chair, new Vector3(brick.X, 2, -1)));
        table.Run(0.2);
        table[0].Do(() => MyHand.StartGrab(Thing(chair)!.Get<GrabbableEntity>()!));
        table.Run(0.6);
        table[0].Do(() => LookAt(brick));
        table.Run(0.3);
        table[0].Do(static () => Input.Press(Key.E));
        table.Run(0.35);
        table[0].Do(static () => Input.Release(Key.E));
        table.Run(2);
        string seen = table[0].Ask(Bricks);
        Assert.Contains("lies", seen);
        Assert.Equal(seen, table[1].Ask(Bricks));
        table.Run(8);
        Assert.Equal(table[0].Ask(Bricks), table[1].Ask(Bricks));

        static string Bricks() => string.Join(", ", Scenes.FindAll<DestructibleFragment>().Select(static brick =>
            $"{brick.Get<ConduitEntity>()!.NetworkId} {(brick.hasExploded ? "lies" : "stands")}").Order());
    }

    /// <summary>Only his copy flew so fast, at somebody's who wasn't there, and the host wouldn't believe it.</summary>
    [Theory]
    [InlineData(GameScene.AlleyBar, "brick")]
    [InlineData(GameScene.RooftopBar, "ScaffoldFoot")]
    public void APatronWhoFliesIntoSomethingOnAGuestsScreenAloneBreaksNothing(GameScene place, string what)
    {
        using var table = Table.Of(2, Wire.Bad(), place);
        table.Run(2);
        table[1].Do(static () => StandBefore(GameManager.instance!.boundFightArea!.Position, away: 1));
        table[0].Do(static () => Floor(3));
        table.Run(0.7);
        table[1].Do(() =>
        {
            var goal = Scenes.FindAll<Collider>().First(part => part.Object.Root.Name == what).Bounds.Center;
            Assert.True(Vector3.Distance(PlayerBip.Local!.getPlayerHeadPosition(), goal) > 9, "he is believed there");
            foreach (var limb in Patron(3).cwRigidBodies)
            {
                limb.body!.Teleport(goal + new Vector3(0, 0.5f, 1.2f), limb.Object.Rotation);
                limb.body.Velocity = new(0, 0, -25);
            }
        });
        table.Run(1);
        Assert.All(table.Seats, static seat => Assert.Equal(0, seat.Ask(Broken)));

        static int Broken() => Scenes.FindAll<DestructibleFragment>().Count(static one => one.hasExploded)
            + Scenes.FindAll<GivesWay>().Count(static one => one.isLoose);
    }

    /// <summary>A guest whose game has stood still saw him take the short way, through it; and whoever stands beside it is believed.</summary>
    [Fact]
    public void APatronWhoWalksRoundAScaffoldLeavesItStandingForAGuest()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.RooftopBar);
        table.Run(2);
        var foot = table[0].Ask(static () => Scenes.FindAll<GivesWay>().First(static one => one.Object.Name == "ScaffoldFoot").Object.Position with { Y = 0 });
        table[1].Do(() => StandBefore(foot, away: 4));
        for (int i = 0; i < 8; i++)
        {
            int way = i % 2 == 0 ? 4 : -4;
            table[0].Do(() => Sparring.Stand(Patron(0), foot - new Vector3(0, 0, way)));
            table.Run(0.5);
            table[0].Do(() => Patron(0).StartWalkToAim(foot + new Vector3(0, 0, way), "Run"));
            table.Run(0.2 + 0.05 * i);
            table[1].HangsFor = 0.8; // then his copy takes the short way
            table.Run(2.5);
        }
        Assert.All(table.Seats, static seat => Assert.False(seat.Ask(static () => Scenes.FindAll<GivesWay>().Exists(static one => one.isLoose))));
    }

    /// <summary>It breaks when it lands: a guest's was still upright then, and its poles stayed so.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void AScaffoldTopplesAsFastForAFriend(int first)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.RooftopBar);
        table.Run(2);
        table[first].Do(static () => Scenes.Find<FallingScaffolding>()!.StartFall());
        table.Run(0.8);
        Assert.All(table.Seats, static seat => Assert.All(seat.Ask(static () =>
            Scenes.Find<FallingScaffolding>()!.storeys.Select(static storey => storey.Object.Up.Y).ToArray()), static up => Assert.InRange(up, 0, 0.85f)));
    }

    [Fact]
    public void ABalloonThatAGuestPuncturesFliesAwayForBoth()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.WallMart);
        table.Run(1);
        table[1].Do(static () => StandBefore(Scenes.Find<GiantInflatableBalloonLogic>()!.Object.Position, away: 2));
        table.Run(0.5);
        table[1].Do(static () => Scenes.Find<GiantInflatableBalloonLogic>()!.Puncture());
        table.RunUntil(() => table[0].Ask(static () => Scenes.Find<GiantInflatableBalloonLogic>()!.isDeflating), within: 0.3);
        for (int i = 0; i < 4; i++)
        {
            table.Run(0.8);
            Vector3[] places = [.. table.Seats.Select(static seat => seat.Ask(static () => Scenes.Find<GiantInflatableBalloonLogic>()!.Object.Position))];
            Assert.InRange(Vector3.Distance(places[0], places[1]), 0, 4); // on his way, by as much as the guest sees it later
        }
        table.RunUntil(() => table.All(static () => Scenes.Find<GiantInflatableBalloonLogic>() is null), within: 40);
    }

    /// <summary>Also some seconds later: the host's copy doesn't bring it back.</summary>
    [Fact]
    public void ABalloonThatAGuestPopsIsGoneForBoth()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[1].Do(static () => StandBefore(Scenes.Find<BalloonLogic>()!.Object.Position, away: 2));
        table.Run(0.5);
        int before = table[0].Ask(Balloons);
        Assert.Equal(table[0].Ask(Colours), table[1].Ask(Colours));
        table[1].Do(static () => Scenes.Find<BalloonLogic>()!.Get<objectController>()!.Burst());
        table.RunUntil(() => table[0].Ask(Balloons) == before - 1, within: 0.5);
        table.Run(8);
        Assert.All(table.Seats, seat => Assert.Equal(before - 1, seat.Ask(Balloons)));

        static int Balloons() => Scenes.FindAll<BalloonLogic>().Count();
        static string Colours() => string.Join(' ', Scenes.FindAll<BalloonLogic>().Select(static balloon => balloon.balloonColorType));
    }

    /// <summary>Up there nobody tells the guest that it is over.</summary>
    [Fact]
    public void ABalloonThatTheHostCutsOffItsPoleSailsAwayForBothUntilItPops()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.RooftopBar);
        table.Run(2);
        table[0].Do(static () => Scenes.FindAll<BalloonLogic>().First(static balloon => balloon.disableKord).BreakString());
        table.Run(2);
        Assert.Equal(1, table[0].Ask(Sailing));
        Assert.Equal(1, table[1].Ask(Sailing));
        table.RunUntil(() => table.All(static () => Sailing() == 0), within: 25);

        static int Sailing() => Scenes.FindAll<BalloonLogic>().Count(static balloon => balloon.stickyLogic is null);
    }

    /// <summary>What the host throws flies by itself on each screen, and meets the pane on the guest's alone, who stands far away.</summary>
    [Fact]
    public void APaneThatAFriendsThrowBreaksOnOneScreenBreaksForAll()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.PoliceStation);
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        int pane = host.Ask(static () => Scenes.FindAll<StaticDestructibleObject>().Where(static pane => pane.Object.Has<ConduitEntity>())
            .MaxBy(static pane => Vector3.Distance(pane.Object.Position, Friend.Object.Position))!.Get<ConduitEntity>()!.NetworkId);
        host.Do(() => StandBefore(Thing(pane)!.Position, away: 3));
        int bottle = host.Ask(static () => Put(Barware.BeerBottle, PlayerBip.Local!.getPlayerHeadPosition() - Vector3.UnitY));
        host.Do(() => MyHand.StartGrab(Thing(bottle)!.Get<GrabbableEntity>()!));
        table.Run(1);
        host.Do(() => LookAt(PlayerBip.Local!.getPlayerHeadPosition() * 2 - Thing(pane)!.Position));
        host.Do(static () => Input.Press(Key.E));
        table.Run(0.6);
        host.Do(static () => Input.Release(Key.E));
        table.Run(1.5);
        Assert.True(host.Ask(() => Thing(pane) is not null));

        guest.Do(() => Thing(pane)!.Get<StaticDestructibleObject>()!.Explode());
        table.RunUntil(() => host.Ask(() => Thing(pane)?.Get<StaticDestructibleObject>() is not { hasExploded: false }), within: 0.5);
    }

    [Fact]
    public void WhoeverComesLaterFindsWhatStoodBehindBrokenGlassFree()
    {
        using var table = Table.Of(1, Wire.Bad(), GameScene.PoliceStation);
        table.Run(3);
        table[0].Do(static () =>
        {
            Scenes.Find<FishtankLogic>()!.glass.Explode();
            Scenes.Find<EnableCollidersOnBreak>()!.Get<StaticDestructibleObject>()!.Explode();
        });
        table.Run(1);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        table.Run(3);
        Assert.True(late.Ask(static () => Scenes.Find<FishtankLogic>()!.isBroken), "the water stands there without its glass");
        Assert.True(late.Ask(static () => Scenes.FindAll<GrabbableEntity>().Where(static thing => thing.Object.Name == "BaseballBat")
            .All(static bat => bat.Object.GetAllBelow<Collider>().All(static part => part.Enabled))), "nobody but the others can take the bat");
    }

    private static string Torn() =>
        string.Join(' ', Scenes.FindAll<RibbonManager>().Index().Where(static tape => tape.Item.isReleased).Select(static tape => tape.Index));

    [Fact]
    public void TheFairTellsNextToNothingWhileNobodyPlays()
    {
        const int Seconds = 10;
        using var table = Table.Of(2, scene: GameScene.Carnival);
        table.Run(4);
        long before = table.Wire.Bytes(0, 1);
        table.Run(Seconds);
        Assert.InRange((table.Wire.Bytes(0, 1) - before) / 1000.0 / Seconds, 0, 6); // kB/s

        string[] ducks =
            [.. table.Seats.Select(static seat =>
                seat.Ask(static () => string.Join(' ', Scenes.FindAll<KnockTarget>().Take(40).Select(static duck => $"{duck.Object.Position:0.0}"))))];
        // of 120 figures, those that are just being rounded otherwise
        Assert.InRange(ducks[0].Split(' ').Zip(ducks[1].Split(' ')).Count(static pair => pair.First != pair.Second), 0, 40);
    }

    /// <summary>The host hasn't moved: both stand where they began.</summary>
    [Fact]
    public void TheFirstThatOneSeesOfAFriendIsAWholePersonBesideOneself()
    {
        using var table = Table.Of(1, Wire.Bad());
        table.Run(1);
        var friend = table.Join();
        string seen = "";
        for (int i = 0; i < 72 * 40 && seen == ""; i++)
        {
            table.Step();
            seen = table[0].Ask(FirstSight);
        }
        Assert.Equal("beside, whole", seen);
        Assert.NotEqual(table[0].Ask(static () => GameGlobeData.currentPlayerCharacterID), friend.Ask(static () => GameGlobeData.currentPlayerCharacterID));
    }

    /// <summary>The second guest had heard where the third one's head was before he had heard of that head, and saw it on the floor.</summary>
    [Theory, InlineData(GameScene.Carnival), InlineData(GameScene.ModernBar)]
    public void GuestsWhoCameTogetherAndStandStillAreSeenAtTheirFullHeight(GameScene place)
    {
        using var table = Table.Of(4, scene: place, seed: 5);
        table.Run(1);
        Assert.All(table.Seats, static seat => Assert.InRange(seat.Ask(static () => GameManager.instance!.players.Min(Height)), 4, 6));

        static float Height(PlayerBip player) => player.playerHeadController!.Object.Position.Y - GameGlobeData.planeLevel;
    }

    private static string FirstSight()
    {
        if (GameManager.instance.OrNull()?.players.Find(static player => player is { isNetworked: true, skin.IsShown: true }) is not { } friend) return "";
        var eye = CameraRigs.cameraTransform!.Position;
        float away = friend.marionette!.Muscles.Min(part => (part.Body.Object.Position - eye).Length());
        bool isWhole = friend.characterIsReady && friend.headIsShow && MathF.Abs(friend.getPlayerHeadPosition().Y - eye.Y) < 1.5f;
        return $"{(away > 1.2f ? "beside" : $"{away:0.0} away")}, {(isWhole ? "whole" : "in pieces")}";
    }

    [Fact]
    public void WhoeverIsPulledToHisFeetHasAllHisLifeBackForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1);
        table[1].Do(static () => PlayerBip.Local!.setLife(10, false));
        table[0].Do(static () => Friend.setLife(10, false));
        table[1].Do(static () =>
        {
            var me = PlayerBip.Local!;
            me.FallDown();
            me.EndFallDown();
        });
        table.Run(0.3);
        Assert.Equal(100, table[1].Ask(static () => (int)PlayerBip.Local!.life));
        Assert.Equal(100, table[0].Ask(static () => (int)Friend.life));
    }

    [Fact]
    public void AGuestsDrawersHoldWhatIsInThem()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.WallMart);
        table.Run(8);
        string[] held = [.. table.Seats.Select(static seat => seat.Ask(static () => string.Join(", ", Scenes.FindAll<DrawerTrigger>()
            .Select(static drawer =>
            string.Join('+', drawer.drawerItems.Select(static item => $"{item.Object.Name}{(item.isGrabbable ? " loose" : "")}").Order())))))];
        Assert.Equal("JoyBuzzer+WhoopeeCushion, AutoPistol", held[0]);
        Assert.Equal(held[0], held[1]);
    }

    /// <summary>Each copy decided for itself: a friend's saw no short jerk, and jerked alone when it hurried after a table that was pushed.</summary>
    [Theory, InlineData(5.5f, 0, false), InlineData(0, 2, true)]
    public void ACardTableLosesItsCardsForAllOrForNobody(float upward, float aside, bool keepsThem)
    {
        using var table = Table.Of(3, Wire.Bad(), GameScene.DebugItems);
        table.Run(2);
        int cards = table[0].Ask(static () => Put(Frontier.CardTable, new(0, 0.1f, 4)));
        table.Run(2);
        table[0].Do(() =>
        {
            var body = Thing(cards)!.Get<RigidBody>()!;
            body.Teleport(body.Object.Position + new Vector3(aside, 0, 0), body.Object.Rotation);
            body.Velocity = new(0, upward, 0);
        });
        table.Run(2);
        Assert.All(table.Seats, seat => Assert.Equal(keepsThem, seat.Ask(() => Thing(cards)!.Child("part.laid") is not null)));
    }

    /// <summary>Everybody bends his own: it was before the letters for one, and in the air for the other.</summary>
    [Theory, InlineData("SoftCube"), InlineData("SoftBall")]
    public void ASeatThatWasKickedAwayIsInTheSamePlaceForAll(string name)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.RooftopBar);
        table.Run(2.5);
        table[0].Do(() =>
        {
            var seat = Scenes.Find(name)!;
            seat.Get<BoneSphere>()?.StartSoftBodyPhysics();
            foreach (var part in seat.GetAllBelow<RigidBody>()) part.Velocity = new(9, 2, 4);
        });
        table.Run(4);
        var places = table.Seats.Select(seat => seat.Ask(() => Scenes.Find(name)!.GetBelow<SoftMiddle>()!.points[0].Position)).ToArray();
        Assert.True(Vector3.Distance(places[0], places[1]) < 1.2f, $"{places[0]} {places[1]}");
        Assert.True(Vector3.Distance(places[0], table[0].Ask(() => Scenes.Find(name)!.Position)) > 2, "nobody has kicked it");
        table.ExpectNoComplaints();
    }
}
