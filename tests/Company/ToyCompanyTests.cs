using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>Toys with a will of their own end the same way on both screens, whoever plays with them.</summary>
public sealed class ToyCompanyTests : IDisposable
{
    private readonly Table table = Table.Of(2, Wire.Bad());

    public ToyCompanyTests() => table.Run(2);

    private Seat Host => table[0];
    private Seat Guest => table[1];

    public void Dispose() => table.Dispose();

    [Fact]
    public void AStrongboxThatAGuestOpensIsOpenForBoth()
    {
        int box = Put("Strongbox", 0.1f);
        Take(box);
        for (int i = 0; i < 3; i++)
        {
            foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Gape(box)) < 0.2f, $"{i} buttons are enough.");
            Guest.Do(static () => Peer.Tap(Key.MouseRight));
            if (i < 2) table.Run(0.6);
        }
        table.Run(1);
        foreach (var seat in table.Seats) seat.Do(() => Shut(box));
        table.Run(1.5);
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Gape(box)) > 1, "It stays shut.");
    }

    [Fact]
    public void ADonutThatAGuestHasEatenStaysEaten()
    {
        int donut = Put("Donut", 1);
        Take(donut);
        Guest.Do(static () => Input.Press(Key.C));
        table.RunUntil(() => Host.Ask(() => Peer.Thing(donut)?.Child("whole") is { IsActive: false }), within: 3); // his friends see each bite
        table.RunUntil(() => Guest.Ask(() => Peer.Thing(donut) is null), within: 7);
        Guest.Do(static () => Input.Release(Key.C));
        table.Run(4); // in which he would get it back
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Peer.Thing(donut) is null));
    }

    [Fact]
    public void ADonutThatAFriendHoldsOutToAGuestIsEatenForBoth()
    {
        var face = Guest.Ask(static () => PlayerBip.Local!.getPlayerHeadPosition());
        Host.Do(() => Peer.StandBefore(face with { Y = 0 }, away: 3));
        int donut = Put("Donut", 1);
        Host.Do(() => MyHand.StartGrab(Peer.Thing(donut)!.Get<GrabbableEntity>()!));
        table.Run(1);
        Guest.Do(() => Peer.Thing(donut)!.Get<FoodObject>()!.OnEating(PlayerBip.Local!.MagicManager));
        table.RunUntil(() => Guest.Ask(() => Peer.Thing(donut) is null), within: 7);
        table.RunUntil(() => Host.Ask(() => Peer.Thing(donut) is null), within: 0.5);
        Assert.True(Host.Ask(static () => MyHand.GetCurrentGrabbableEntity() is null));
    }

    [Fact]
    public void AGuestsStinkBombTakesAPatronsBreathAway()
    {
        int bomb = Put("StinkBomb", 1);
        Take(bomb);
        Guest.Do(static () => Peer.StandBefore(Patron(0).GetRootPosition(), away: 3));
        table.Run(1.5);
        Guest.Do(static () => MyHand.OpenHand(ForceDropObject.force, true));
        Guest.Do(() =>
        {
            var way = (Patron(0).GetRootPosition() with { Y = 0 } - Peer.Thing(bomb)!.Position) * 0.7f;
            Peer.Thing(bomb)!.Get<RigidBody>()!.Velocity = way with { Y = -9 };
            MyHand.TellFlight();
        });
        table.Run(0.02);
        Host.HangsFor = 0.5; // he hears that it has landed before he sees it
        table.RunUntil(() => Host.Ask(static () => Patron(0).IsReacting), within: 4);
    }

    [Fact]
    public void AGuestsJackJumpsOutOfItsBoxForBoth()
    {
        int box = Put("JackInTheBox", 1);
        Take(box);
        Guest.Do(static () => MyHand.OpenHand(ForceDropObject.force, true));
        table.Run(0.02);
        Host.HangsFor = 0.5;
        table.Run(1.5);
        foreach (var seat in table.Seats) Assert.InRange(seat.Ask(() => Peer.Thing(box)!.Child("part.jack")!.LocalPosition.Y), 0.4f, 0.6f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APieThatBurstIsSquashedForBothAndForWhoeverComesLater(bool bursts)
    {
        int pie = Put("CreamPie", 0.5f);
        Take(pie);
        Guest.Do(() =>
        {
            var it = Peer.Thing(pie)!;
            if (bursts) it.Get<SimpleModelSwapLogic>()!.Swap(it.GetBelow<Collider>()!, it.Position);
        });
        table.Run(2);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
        table.Run(2);
        foreach (var seat in table.Seats)
            Assert.Equal(bursts, seat.Ask(() => Peer.Thing(pie)!.Child("part.squashed")!.IsActive));
    }

    [Fact]
    public void OfWhatAGuestHasEatenBothSeeThePaper()
    {
        int food = Put("OldFood", 1);
        Take(food);
        Guest.Do(static () => Input.Press(Key.C));
        table.Run(7);
        Guest.Do(static () => Input.Release(Key.C));
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Peer.Thing(food)!.Get<EatableComponent>()!.GetIsFinished()));
    }

    /// <summary>Each has eaten some of it.</summary>
    [Fact]
    public void OnlyWhoeverHasHadTheLastBiteIsSick()
    {
        int food = Put("HotDog", 1);
        Host.Do(() => Peer.Thing(food)!.Get<EatableComponent>()!.OnEating(PlayerBip.Local!.MagicManager));
        table.Run(1);
        Host.Do(() => Peer.Thing(food)!.Get<EatableComponent>()!.OnEatStopped());
        table.Run(0.3);
        Take(food);
        Guest.Do(static () => Input.Press(Key.C));
        table.RunUntil(() => Guest.Ask(static () => PlayerBip.Local!.MagicManager.IsSick), within: 7);
        Guest.Do(static () => Input.Release(Key.C));
        for (int i = 0; i < 10; i++)
        {
            table.Run(0.1);
            Assert.False(Host.Ask(static () => PlayerBip.Local!.MagicManager.IsSick));
        }
    }

    [Fact]
    public void AGluedTrayHangsAtTheSameSpotForBoth()
    {
        int tray = Put("FloatingTray", 2.5f);
        Take(tray);
        Guest.Do(static () => Peer.Tap(Key.E));
        table.Run(1);
        Guest.Do(() => Scenes.Add(new SceneObject("drop", new SphereCollider { Radius = 0.05f }, new RigidBody { UseGravity = false })
        {
            LocalPosition = Peer.Thing(tray)!.Position - Vector3.UnitY * 0.15f, Layer = Layers.PropsLayer, Tag = "glue",
        }));
        table.Run(1);
        Vector3 hung = Guest.Ask(() => Peer.Thing(tray)!.Position);
        Host.Do(() => Peer.Thing(tray)!.Get<RigidBody>()!.AddVelocity(new(0, -8, 0)));
        table.Run(2);
        foreach (var seat in table.Seats)
        {
            Assert.InRange(Vector3.Distance(hung, seat.Ask(() => Peer.Thing(tray)!.Position)), 0, 0.05f);
            Assert.False(seat.Ask(() => Peer.Thing(tray)!.Get<GrabbableEntity>()!.isGrabbable));
        }
    }

    [Fact]
    public void ABottleBankPaysOneCoinForThreeBottlesToBoth()
    {
        int bank = Put("BottleBank", 0.05f);
        int[] before = [.. table.Seats.Select(static seat => seat.Ask(Coins))];
        table.Run(1);
        for (int i = 0; i < 3; i++)
        {
            int bottle = Host.Ask(() => Peer.Put(Barware.BeerBottle, Peer.Thing(bank)!.Child("marker.mouth")!.Position));
            table.Run(0.3);
            table.RunUntil(() => Host.Ask(() => Peer.Thing(bottle) is null) && Guest.Ask(() => Peer.Thing(bottle) is null), within: 4);
        }
        table.Run(1);
        for (int i = 0; i < 2; i++) Assert.Equal(before[i] + 1, table[i].Ask(Coins));
    }

    /// <summary>He saw it go in while it stood before the bank at his host's, and never saw it again.</summary>
    [Fact]
    public void ABottleThatGoesIntoTheBankOnAGuestsScreenAloneIsStillThere()
    {
        int bank = Put("BottleBank", 0.05f);
        table.Run(1);
        int bottle = Host.Ask(() => Peer.Put(Barware.BeerBottle, Peer.Thing(bank)!.Position + Peer.Thing(bank)!.Forward * 3));
        table.Run(1);
        Guest.Do(() => Peer.Thing(bottle)!.Get<RigidBody>()!.Teleport(Peer.Thing(bank)!.Child("marker.mouth")!.Position, Quaternion.Identity));
        table.Run(3);
        var places = table.Seats.Select(seat => seat.Ask(() => Peer.Thing(bottle) is { IsActive: true, Position: var place } ? place : default)).ToArray();
        Assert.NotEqual(default, places[0]);
        Assert.InRange(Vector3.Distance(places[0], places[1]), 0, 0.2f);
    }

    /// <summary>And each can take them: they are the same things.</summary>
    [Theory, InlineData("MarbleBag", "Marble", 14), InlineData("FishBowl", "Goldfish", 1), InlineData("PiggyBank", "Coin", 4)]
    public void WhatComesOutOfABrokenThingLiesThereForBoth(string whole, string part, int count)
    {
        int[] before = [.. table.Seats.Select(seat => seat.Ask(() => Shared(part)))];
        Put(whole, 2.5f);
        table.Run(2);
        for (int i = 0; i < 2; i++) Assert.Equal(before[i] + count, table[i].Ask(() => Shared(part)));
    }

    /// <summary>The chair flies on one screen only: there it sweeps the glass away, and the other sees it burst, too.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void WhatAChairSweepsAwayIsInPiecesForBoth(int thrower)
    {
        int chair = Put("BarStool", 0.1f);
        Host.Do(() => Peer.Thing(chair)!.Get<RigidBody>()!.Teleport(Peer.Thing(chair)!.Position.AddZ(4), Quaternion.Identity));
        int glass = Put("Pint", 0.1f);
        table.Run(3);
        int[] before = [.. table.Seats.Select(static seat => seat.Ask(Shards))];
        table[thrower].Do(() =>
        {
            var stool = Peer.Thing(chair)!;
            stool.Get<objectController>()!.enableHit = true;
            stool.Get<ObjectNetwork>()!.LeaveAlone(); // as after a throw
            stool.Get<RigidBody>()!.Teleport(Peer.Thing(glass)!.Position + new Vector3(0, 0.2f, 1.6f), Quaternion.Identity);
            stool.Get<RigidBody>()!.Velocity = new(0, 0, -14);
        });
        table.Run(0.8);
        for (int i = 0; i < 2; i++)
        {
            Assert.True(table[i].Ask(() => Peer.Thing(glass) is null), $"It still stands at {i}.");
            Assert.True(table[i].Ask(Shards) > before[i], $"Nothing is left of it at {i}.");
        }
    }

    /// <summary>The copy in his hand jerks about at the others', as their wire is bad.</summary>
    [Fact]
    public void ChampagneGoesOffForBothWhenAGuestShakesItAndNotBefore()
    {
        int bottle = Put("ChampagneBottle", 2);
        Take(bottle);
        for (int i = 0; i < 60; i++)
        {
            var jerk = new Vector3(0, i % 2 == 0 ? 8 : -8, 0);
            Host.Do(() => Peer.Thing(bottle)!.Get<RigidBody>()!.Velocity = jerk);
            table.Step();
        }
        table.Run(0.5);
        foreach (var seat in table.Seats) Assert.False(seat.Ask(() => Sprays(bottle)));
        Guest.Do(static () => Input.Press(Key.R));
        for (int i = 0; i < 100; i++)
        {
            int way = i / 8 % 2 == 0 ? 40 : -40;
            Guest.Do(() => Input.MoveMouse(0, way));
            table.Step();
        }
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Sprays(bottle)));
    }

    /// <summary>Each peer's clock runs out by itself, and the other one tells of his: that is one ring, and one march.</summary>
    [Fact]
    public void WhatAClockSetsOffHappensOnce()
    {
        int robot = Put("TinRobot", 2);
        Take(robot);
        Guest.Do(static () => MyHand.TryEndGrab());
        table.Run(3);
        foreach (var seat in table.Seats) Assert.Equal(1, seat.Ask(() => Peer.Thing(robot)!.GetBelow<LoopComponent>()!.Activations));
    }

    /// <summary>Its clock ran out long ago, and doesn't begin again with each friend who looks in.</summary>
    [Fact]
    public void AToyStaysAsItIsWhenSomebodyComesLater()
    {
        int robot = Put("TinRobot", 2);
        Take(robot);
        Guest.Do(static () => MyHand.TryEndGrab());
        table.Run(11);
        string before = Host.Ask(() => Turns(robot));
        var late = table.Join();
        table.RunUntil(() => late.Ask(() => Peer.IsReady && Peer.Thing(robot) is not null), within: 40);
        table.Run(12);
        foreach (var seat in table.Seats) Assert.Equal(before, seat.Ask(() => Turns(robot)));
    }

    [Theory, InlineData("Revolver Pint PepperSpray Flashlight CapGun ChampagneBottle OldFood")]
    public void WhatIsUsedUpIsSoForWhoeverComesLater(string names)
    {
        int[] things = [.. names.Split(' ').Select(name => Put(name, 1))];
        Host.Do(() => { foreach (int thing in things) foreach (var supply in Supplies(thing)) supply.Left = 0; });
        var late = table.Join();
        table.RunUntil(() => late.Ask(() => Peer.IsReady && things.All(static thing => Peer.Thing(thing) is not null)), within: 40);
        table.Run(1);
        Assert.All(things, thing => Assert.Equal(0, late.Ask(() => Supplies(thing).Min(static supply => supply.Left))));
        Assert.Equal(1, Guest.Ask(() => Supplies(things[0]).Min(static supply => supply.Left))); // he sees for himself
    }

    /// <summary>Also where the guest's are nearer to somebody else.</summary>
    [Fact]
    public void BeesGoForTheSameHeadOnBothScreens()
    {
        int hive = Put("BeeHive", 1);
        Host.Do(() => Peer.Thing(hive)!.Get<objectController>()!.ExplodeActivate(null));
        table.RunUntil(() => table.All(static () => Scenes.Find<BeeSwarmLogic>() is not null), within: 1);
        Guest.Do(static () => Scenes.Find<BeeSwarmLogic>()!.Object.Position += Vector3.UnitX * 20);
        table.RunUntil(() => table.All(static () => Victim() >= 0), within: 5);
        Assert.Equal(Host.Ask(Victim), Guest.Ask(Victim));

        static int Victim() => Scenes.Find<BeeSwarmLogic>()?._bip is EnemyBip patron ? patron.id : -1;
    }

    [Fact]
    public void WhatAGuestHasShotIsGoneForHisFriendToo()
    {
        int gun = Put("CapGun", 1);
        Take(gun);
        for (int shot = 0; shot < 3; shot++)
        {
            Guest.Do(static () => Peer.Tap(Key.MouseRight));
            table.Run(0.5);
        }
        foreach (var seat in table.Seats) Assert.Equal(9, seat.Ask(() => Peer.Thing(gun)!.Get<GunTriggerComponent>()!.uses));
    }

    [Fact]
    public void ThePeaIsUnderTheSameCupForEverybody()
    {
        int cups = Put("ThreeCups", 1);
        Take(cups);
        HashSet<float> places = [];
        for (int i = 0; i < 10; i++)
        {
            Guest.Do(static () => Peer.Tap(Key.MouseRight));
            table.Run(0.8);
            places.Add(Pea(Host));
            Assert.Equal(Pea(Host), Pea(Guest));
            if (places.Count > 1 && Pea(Host) != 0) break;
        }
        Assert.NotEqual(0, Pea(Host));
        var late = table.Join();
        table.RunUntil(() => late.Ask(() => Peer.IsReady && Peer.Thing(cups) is not null), within: 40);
        table.Run(1);
        Assert.Equal(Pea(Host), Pea(late));

        float Pea(Seat seat) => seat.Ask(() => MathF.Round(Peer.Thing(cups)!.Child("part.pea")!.LocalPosition.X, 1));
    }

    [Fact]
    public void AFriendsStomachIsHisOwn()
    {
        Host.Do(static () => PlayerBip.Local!.MakeDrunk(new SceneObject("beer"), isSelf: true));
        Guest.Do(static () => PlayerBip.Local!.MagicManager.SendBarf(0));
        table.Run(1);
        Assert.True(Host.Ask(static () => CameraRigs.GetDrunkEffect()!.IsOn));
    }

    /// <summary>Each screen counts blows of its own; only those of whoever struck them wear the chain out.</summary>
    [Fact]
    public void AChainTearsWhereItIsSwungAndThenForEverybody()
    {
        Take(Put("Nunchaku", 1));
        table.Run(1);
        Host.Do(WearOut);
        table.Run(1);
        foreach (var seat in table.Seats) Assert.False(seat.Ask(IsTorn));
        Guest.Do(WearOut);
        table.RunUntil(() => Host.Ask(IsTorn), within: 0.5);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady && Scenes.Find<FlyingEnd>() is not null && IsTorn()), within: 40);

        static void WearOut() => Scenes.Find<NunchakuDamage>()!.hitsToBreak = 0;
        static bool IsTorn() => Scenes.Find<FlyingEnd>()!.Chain is { IsTorn: true };
    }

    /// <summary>On a guest's screen somebody may step into it who walks past it at the host's.</summary>
    [Fact]
    public void OnlyTheHostKnowsWhoHasFallenIntoAHole()
    {
        int hole = Put("PortableHole", 0.5f);
        Take(hole);
        Guest.Do(static () => MyHand.TryEndGrab());
        table.Run(2);
        int man = Host.Ask(static () => Victim.Object.GetAbove<ConduitEntity>()!.NetworkId);
        Guest.Do(() => StepInto(hole));
        table.Run(2);
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Peer.Thing(man) is not null));
        Host.Do(() => StepInto(hole));
        table.Run(2);
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Peer.Thing(man) is null)); // there may be another Otis by now
        Assert.Equal(Host.Ask(static () => ScoreManager.GameKOs), Guest.Ask(static () => ScoreManager.GameKOs));
    }

    /// <summary>Else each would see it in the other's hand and have it in his own, or it would fall between them.</summary>
    [Theory, InlineData("CapGun"), InlineData("Revolver")]
    public void OfTwoWhoReachForAThingAtOnceOneHasIt(string name)
    {
        int thing = Put(name, 3.5f);
        foreach (var seat in table.Seats) seat.Do(() => MyHand.StartGrab(Peer.Thing(thing)!.Get<GrabbableEntity>()!));
        table.Run(1);
        Assert.Equal("True True", string.Join(' ', table.Seats.Select(static seat => seat.Ask(static () =>
            GameManager.instance!.players.Count(static player => player.rightEntityGrabber!.GetCurrentGrabbableEntity() is not null) == 1))));
        Assert.True(Host.Ask(static () => MyHand.GetCurrentGrabbableEntity() is not null));
        Assert.True(Guest.Ask(static () => MyHand.GetCurrentGrabbableEntity() is null));
    }

    /// <summary>Wherever the host looks; and once nobody does, it is gone for both.</summary>
    [Theory, InlineData("StoolLeg"), InlineData("RubberDuck")]
    public void WhatAGuestLooksAtIsntClearedAway(string name)
    {
        foreach (var seat in table.Seats) seat.Do(static () => GameGlobeData.SetGodModeOn(true)); // whoever is knocked out sees it from elsewhere
        int thing = Put(name, 1);
        Take(thing);
        Guest.Do(static () => MyHand.OpenHand(ForceDropObject.force, true));
        table.Run(1);
        Host.Do(() => Look(thing, away: true));
        for (int i = 0; i < 31; i++, table.Run(1)) // so long one may come back for what one dropped
            Guest.Do(() => Look(thing, away: false)); // somebody may kick it along
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Peer.Thing(thing) is { IsActive: true }));
        Guest.Do(() => Look(thing, away: true));
        table.RunUntil(() => Host.Ask(() => Peer.Thing(thing) is null) && Guest.Ask(() => Peer.Thing(thing) is null), within: 3);
    }

    private static void Look(int thing, bool away)
    {
        var (eye, it) = (CameraRigs.cameraTransform!.Position, Peer.Thing(thing)!.Position);
        Peer.LookAt(away ? eye + (eye - it) with { Y = 0 } : it);
    }

    private static EnemyBip Victim => GameManager.instance!.currentSceneEnemies.First(static patron => patron.Exists() && patron.realName == "Otis");
    private static void StepInto(int hole) => Peer.Thing(hole)!.Get<BaseItem>()!
        .InvokeItemAction(ItemComponent.ActivationEventType.OnCollisionTriggerEnter, new[] { Victim.controller!.belly.Object });

    /// <summary>By the host, beside the guest.</summary>
    [Theory]
    [InlineData("ToyBow", "ToyArrow")]
    [InlineData("Slingshot", "Marble")]
    public void WhatAGuestShootsFliesForBoth(string weapon, string shot)
    {
        int bow = Put(weapon, 4), arrow = Put(shot, 4);
        Guest.Do(() => MyHand.otherHandEntityGrabber!.StartGrab(Peer.Thing(bow)!.Get<GrabbableEntity>()!));
        Take(arrow);
        Guest.Do(static () => Peer.LookAt(new(0, 5, 30)));
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.Run(2);
        var from = At(Host, arrow);
        Guest.Do(static () => Input.Release(Key.MouseRight));
        table.RunUntil(() => table.Seats.All(seat => Vector3.Distance(from, At(seat, arrow)) > 6), within: 0.8);
    }

    /// <summary>One shoots or breaks it, the other picks up what lies about, and throws it.</summary>
    [Theory]
    [InlineData("CapGun", "FoamBall", 0), InlineData("CapGun", "FoamBall", 1)]
    [InlineData("Pinata", "Sweet", 0), InlineData("Pinata", "Sweet", 1)]
    public void WhatFliesOutOfAToyIsOneThingForBoth(string toy, string shot, int taker)
    {
        var (one, other) = (table[taker], table[1 - taker]);
        Host.Do(static () => Peer.StandBefore(Friend.getPlayerHeadPosition(), away: 4));
        table.Run(0.5);
        int it = Put(toy, 3.5f);
        int[] before = [.. table.Seats.Select(seat => seat.Ask(() => Shared(shot)))];
        other.Do(() => MyHand.StartGrab(Peer.Thing(it)!.Get<GrabbableEntity>()!));
        table.Run(1);
        for (int i = 0; i < 3; i++, table.Run(0.5)) other.Do(static () => Peer.Tap(Key.MouseRight));
        other.Do(() => Peer.Thing(it)!.Get<BaseItem>()!.BreakItem()); // or he only lets go of it
        table.Run(3);
        for (int i = 0; i < 2; i++) Assert.Equal(before[i] + (toy == "CapGun" ? 3 : 9), table[i].Ask(() => Shared(shot)));

        int piece = one.Ask(() => Scenes.FindAll<ObjectNetwork>().Last(thing => thing.Object.Name == shot).entity!.NetworkId);
        one.Do(() => Peer.StandBefore(Peer.Thing(piece)!.Position, away: 2));
        table.Run(0.7);
        one.Do(() => MyHand.StartGrab(Peer.Thing(piece)!.Get<GrabbableEntity>()!));
        table.Run(1);
        Assert.True(other.Ask(() => Friend.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object == Peer.Thing(piece)));
        one.Do(static () => Input.Press(Key.E));
        table.Run(0.6);
        one.Do(static () => Input.Release(Key.E));
        table.Run(4);
        Assert.InRange(Vector3.Distance(At(Host, piece), At(Guest, piece)), 0, 0.1f);
        table.RunUntil(() => Host.Ask(() => Peer.Thing(piece) is null) && Guest.Ask(() => Peer.Thing(piece) is null), within: 30);
        table.ExpectNoComplaints();
    }

    /// <summary>However fast one clicks. The other pulls them out of the wall.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void NailsAreInTheSameWallForBothAndForWhoeverComesLater(int shooter)
    {
        var (one, other) = (table[shooter], table[1 - shooter]);
        int gun = Put("NailGun", 3.5f);
        one.Do(() => MyHand.StartGrab(Peer.Thing(gun)!.Get<GrabbableEntity>()!));
        table.Run(1);
        one.Do(static () => Peer.LookAt(new(8.4f, 8, -20))); // over everybody's head
        table.Run(0.3);
        for (int click = 0; click < 30; click++, table.Run(0.14)) one.Do(static () => Peer.Tap(Key.MouseRight));
        table.Run(2);
        Assert.InRange(Host.Ask(Nails).Length, 4, 6);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
        one.Do(static () => Peer.Tap(Key.MouseRight));
        table.Run(2);
        int[] nails = Host.Ask(Nails);
        foreach (int nail in nails)
            foreach (var seat in table.Seats)
                Assert.InRange(Vector3.Distance(At(Host, nail), At(seat, nail)), 0, 0.1f);
        foreach (var seat in table.Seats) Assert.Equal(nails, seat.Ask(Nails));

        other.Do(() => Peer.StandBefore(Peer.Thing(nails[0])!.Position, away: 2));
        table.Run(0.7);
        other.Do(() => MyHand.StartGrab(Peer.Thing(nails[0])!.Get<GrabbableEntity>()!));
        table.Run(1);
        foreach (var seat in table.Seats)
            Assert.True(seat.Ask(() => Peer.Thing(nails[0])!.Get<GrabbableEntity>()!.IsGrabbed && !Peer.Thing(nails[0])!.Get<DartGrab>()!.IsStuck));
        table.ExpectNoComplaints();

        static int[] Nails() => [.. Scenes.FindAll<DartGrab>().Where(static one => one.Object.Name == "Nail" && one.IsStuck)
            .Select(static one => (int)one.Get<ConduitEntity>()!.NetworkId).Order()];
    }

    private static Vector3 At(Seat seat, int thing) => seat.Ask(() => Peer.Thing(thing)!.Position);

    private int Put(string name, float high)
    {
        int thing = Host.Ask(() => Peer.Put(Catalogue.Named(name), Friend.getPlayerHeadPosition() with { Y = high } + Vector3.UnitX * 2));
        table.RunUntil(() => Guest.Ask(() => Peer.Thing(thing) is not null), within: 0.5);
        return thing;
    }

    private void Take(int thing)
    {
        Guest.Do(() => MyHand.StartGrab(Peer.Thing(thing)!.Get<GrabbableEntity>()!));
        table.Run(1);
    }

    // Called at a seat.
    private static IEnumerable<ISupply> Supplies(int thing) => Peer.Thing(thing)!.Components.OfType<ISupply>();
    private static float Gape(int box) => Rotations.Between(Peer.Thing(box)!.Rotation, Peer.Thing(box)!.Child("part.lid")!.Rotation).Length();
    private static void Shut(int box) =>
        Peer.Thing(box)!.Child("part.lid")!.Get<RigidBody>()!.AngularVelocity = Vector3.Transform(Vector3.UnitX, Peer.Thing(box)!.Rotation) * -15;
    private static int Shared(string name) => Scenes.FindAll<ObjectNetwork>().Count(thing => thing.Object.Name == name);
    private static int Shards() => Scenes.FindAll<Fragment>().Count();
    private static bool Sprays(int bottle) => Peer.Thing(bottle)!.Get<objectController>()!.IsBlowing;
    private static string Turns(int toy) =>
        string.Join(' ', Peer.Thing(toy)!.Get<BaseItem>()!.componentsList.Select(static part => $"{part.GetType().Name} {part.Activations}"));
    private static int Coins() => Scenes.FindAll<GrabbableEntity>().Count(static thing => thing.Object.Name == "Coin");

    /// <summary>Whoever has stuck it there tells the others, and whoever takes it off does so for all.</summary>
    [Fact]
    public void ANoteSticksToTheSameChestForEverybody()
    {
        table.Run(1);
        Host.Do(static () => Note.ComeOff()); // from where it hangs all evening
        table.Run(0.5);
        Guest.Do(static () =>
        {
            var chest = Chest();
            Note.Object.SetPose(chest.Position + new Vector3(0, 0.2f, 0.4f), Quaternion.Identity);
            Note.StickTo(chest);
        });
        Host.Do(static () => Note.Get<RigidBody>()!.Teleport(Chest().Position + Vector3.UnitZ, Quaternion.Identity)); // his friend's hand let go of it there
        table.Run(1);
        foreach (var seat in table.Seats)
            Assert.InRange(seat.Ask(static () => Note.Ground == Chest() ? Vector3.Distance(Note.Object.Position, Chest().Position) : -1), 0.4f, 0.5f);
        Host.Do(static () => Note.ComeOff());
        table.Run(1);
        Assert.False(Guest.Ask(static () => Note.IsStuck));
    }

    /// <summary>Whatever the others saw of it: a moment earlier he had it in his hand, where it doesn't stick.</summary>
    [Fact]
    public void FlyPaperThatOnlyAGuestSawStickHangsThereForBoth()
    {
        int paper = Host.Ask(static () => Peer.Put(Toys.FlyPaper, Chest().Position + Otis.animator!.Object.Forward * 2));
        Host.Do(static () => Otis.WakeUp());
        table.Run(2);
        Guest.Do(() => Peer.Thing(paper)!.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCustomActionThree, new[] { Otis.nosePoint }));
        table.Run(1);
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Peer.Thing(paper)!.Get<Clinging>()!.Ground == Otis.nosePoint));
        Host.Do(() => MyHand.StartGrab(Peer.Thing(paper)!.Get<GrabbableEntity>()!));
        table.Run(1);
        Assert.False(Guest.Ask(() => Peer.Thing(paper)!.Get<Clinging>()!.IsStuck), "it can't be taken off him");
    }

    /// <summary>One saw it on his back and the other on his nose. Held by both it carried him off, through the ceiling.</summary>
    [Fact]
    public void FlyPaperThatEachSawStickElsewhereCarriesNobodyAway()
    {
        int paper = Host.Ask(static () => Peer.Put(Toys.FlyPaper, Chest().Position - 2 * Otis.animator!.Object.Forward));
        Host.Do(static () => Otis.WakeUp());
        table.Run(0.5);
        var before = Host.Ask(static () => Otis.GetRootPosition());
        Host.Do(() => Peer.Thing(paper)!.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCustomActionOne,
            new[] { Otis.getBodyByName("torso")!.Object }));
        Guest.Do(() => Peer.Thing(paper)!.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCustomActionThree, new[] { Otis.nosePoint }));
        table.Run(4);
        foreach (var seat in table.Seats)
        {
            Assert.True(seat.Ask(() => Peer.Thing(paper)!.Get<Clinging>()!.Ground == Otis.nosePoint));
            Assert.InRange(Vector3.Distance(before, seat.Ask(static () => Otis.GetRootPosition())), 0, 1.5f);
        }
    }

    [Fact]
    public void ANotePressedToAFriendsBackHangsThereForBoth()
    {
        int note = Put("StickyNote", 3);
        Take(note);
        Guest.Do(static () =>
        {
            var (head, ahead) = (Friend.getPlayerHeadPosition(), MathLib.Direction(Friend.playerHeadController!.Object.Forward with { Y = 0 }));
            GameManager.instance!.transferPlayerPosition((head - ahead * 2.6f) with { Y = 0 }, Yaw.Turn(Yaw.Of(ahead)), true);
        });
        table.Run(1.5);
        Guest.Do(static () => Peer.LookAt(Friend.getPlayerHeadPosition() - Vector3.UnitY * 1.2f));
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.Run(0.5);
        Guest.Do(static () => Input.Release(Key.MouseRight));
        table.Run(1);
        Assert.True(Guest.Ask(() => Wearer(note) == Friend), "it doesn't stick");
        Assert.True(Host.Ask(() => Wearer(note) == PlayerBip.Local), "he doesn't wear it himself");
    }

    [Theory]
    [InlineData("torso", true)]
    [InlineData("rHand", false)]
    public void ADartStaysInAFriendAndNotInHisHand(string limb, bool stays)
    {
        int dart = Host.Ask(() =>
        {
            var goal = Friend.getBodyByName(limb)!.Get<Collider>()!.Bounds.Center;
            var way = stays ? MathLib.Direction(Friend.playerHeadController!.Object.Forward with { Y = 0 }) : Vector3.UnitY; // beyond it is the floor
            int made = Peer.Put(Thrown.Dart, goal + way * 1.5f);
            var it = Peer.Thing(made)!;
            it.Get<RigidBody>()!.Teleport(it.Position, Rotations.Facing(-way));
            it.Get<DartGrab>()!.tossDarts(null);
            it.Get<RigidBody>()!.Velocity = way * -20;
            return made;
        });
        table.Run(1);
        foreach (var seat in table.Seats)
            Assert.Equal(stays, seat.Ask(() =>
                Peer.Thing(dart)!.Get<Clinging>()!.Ground?.Get<CWRigidBody>() is { ownerBipedal: PlayerBip } part && part.IsHand != stays));
    }

    [Theory, InlineData(0), InlineData(1)]
    public void ADartPopsTheBalloonInAFriendsHandForBoth(int thrower)
    {
        var (one, other) = (table[thrower], table[1 - thrower]);
        one.Do(static () => Peer.StandBefore(Friend.getPlayerHeadPosition(), away: 5));
        int gum = Put("Balloon", 3), dart = Put("Dart", 4);
        other.Do(() => MyHand.StartGrab(Peer.Thing(gum)!.Get<GrabbableEntity>()!));
        one.Do(() => MyHand.StartGrab(Peer.Thing(dart)!.Get<GrabbableEntity>()!));
        table.Run(1.5);
        one.Do(() =>
        {
            MyHand.OpenHand(ForceDropObject.force, true);
            var goal = Above(gum)!.colliders[0].Bounds.Center;
            var way = MathLib.Direction((PlayerBip.Local!.getPlayerHeadPosition() - goal) with { Y = 0 });
            Peer.Thing(dart)!.Get<RigidBody>()!.Teleport(goal + way * 1.5f, Rotations.Facing(-way));
            Peer.Thing(dart)!.Get<RigidBody>()!.Velocity = way * -20;
            MyHand.TellFlight();
        });
        table.RunUntil(() => Host.Ask(() => Above(gum) is null) && Guest.Ask(() => Above(gum) is null), within: 0.5);
        table.ExpectNoComplaints();
    }

    /// <summary>Not because one takes it with both hands, but when they pull it apart.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void ABalloonsStringThatOneTearsIsTornForBothAndForWhoeverComesLater(int who)
    {
        var one = table[who];
        int gum = Put("Balloon", 3);
        one.Do(() => Peer.StandBefore(Peer.Thing(gum)!.Position, away: 2));
        one.Do(() => MyHand.StartGrab(Peer.Thing(gum)!.Get<GrabbableEntity>()!));
        table.Run(1);
        one.Do(static () => Peer.Tap(Key.Q));
        table.Run(1.5);
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Above(gum) is { IsGrabbed: true } && !IsTorn(gum)));
        one.Do(static () => Input.Press(Key.R));
        for (int i = 0; i < 60; i++, table.Step()) one.Do(static () => Input.MoveMouse(-25, 0));
        one.Do(static () => Input.Release(Key.R));
        table.Run(0.3);
        var late = table.Join();
        table.RunUntil(() => late.Ask(() => Peer.IsReady && Peer.Thing(gum) is not null), within: 60);
        table.Run(0.5);
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Above(gum) is { IsGrabbed: true } && IsTorn(gum)));
        one.Do(static () => MyHand.otherHandEntityGrabber!.OpenHand(ForceDropObject.force, true));
        table.Run(2);
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Above(gum)!.Object.Position.Y > 6), "It doesn't sail away.");
        table.ExpectNoComplaints();
    }

    [Theory, InlineData(0), InlineData(1)]
    public void WhoeverWalksOffWithABalloonTearsItFromAPatronForBoth(int who)
    {
        var one = table[who];
        one.Do(static () => Peer.StandBefore(Patron(0).GetRootPosition(), away: 2.5f));
        table.Run(0.6);
        int gum = Host.Ask(static () => Peer.Put(Balloons.Balloon, Patron(0).getBodyByName("torso")!.Object.ToWorld(new(0, 0.3f, 0))));
        table.Run(2);
        one.Do(() => MyHand.StartGrab(Above(gum)!));
        table.Run(1);
        foreach (var seat in table.Seats) Assert.False(seat.Ask(() => IsTorn(gum)));
        one.Do(static () => Input.Press(Key.S));
        table.Run(1.5);
        one.Do(static () => Input.Release(Key.S));
        foreach (var seat in table.Seats)
            Assert.True(seat.Ask(() => IsTorn(gum) && Above(gum)!.IsGrabbed && Peer.Thing(gum)!.Get<SimpleStickyObjectLogic>()!.enemyBip == Patron(0)));
    }

    /// <summary>Also if the friend stands in its way.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void WhoeverWalksOffWithABalloonTearsItFromAFriendForBoth(int who)
    {
        var (one, other) = (table[who], table[1 - who]);
        int gum = Put("Balloon", 3);
        other.Do(() => Peer.StandBefore(Peer.Thing(gum)!.Position, away: 2));
        one.Do(() => Peer.StandBefore(Peer.Thing(gum)!.Position, away: 2.5f));
        table.Run(0.5);
        other.Do(() => MyHand.StartGrab(Peer.Thing(gum)!.Get<GrabbableEntity>()!));
        table.Run(1);
        one.Do(() => MyHand.StartGrab(Above(gum)!));
        table.Run(1);
        one.Do(static () => Input.Press(Key.S));
        table.Run(2);
        one.Do(static () => Input.Release(Key.S));
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => IsTorn(gum) && Above(gum)!.IsGrabbed));
    }

    private static GrabbableEntity? Above(int gum) => GrabbableEntity.Known.FirstOrDefault(end => end.otherEndOf is { } tip && tip == Peer.Thing(gum));
    private static bool IsTorn(int gum) => Above(gum)!.Object.Child("string")!.Get<Rope>()!.IsTorn;

    /// <summary>Whoever breaks it before a friend; and they fall out again.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void ACactusLeavesItsSpinesInAFriendForBoth(int thrower)
    {
        var one = table[thrower];
        int cactus = Put("Cactus", 3.5f);
        one.Do(static () => Peer.StandBefore(Friend.getPlayerHeadPosition(), away: 4));
        one.Do(() => MyHand.StartGrab(Peer.Thing(cactus)!.Get<GrabbableEntity>()!));
        table.Run(1);
        one.Do(() => Peer.Thing(cactus)!.Get<BaseItem>()!.BreakItem());
        table.Run(1.5);
        string[] pricked = [.. table.Seats.Select(static seat => seat.Ask(Pricked))];
        Assert.Contains(one.Ask(static () => Friend.Object.Root.Name), pricked[0]);
        Assert.DoesNotContain(one.Ask(static () => PlayerBip.Local!.Object.Root.Name), pricked[0]);
        Assert.Equal(pricked[0], pricked[1]);
        table.RunUntil(() => table.All(static () => Pricked() == ""), within: 7);

        static string Pricked() => string.Join(' ', Scenes.FindAll<StickInPlayer>().OrderBy(static spine => spine.Get<ConduitEntity>()!.NetworkId)
            .Select(static spine => spine.Get<Clinging>()!.Ground).Where(static limb => limb.Exists()).Select(static limb => $"{limb!.Root.Name}/{limb.Name}"));
    }

    private static Bipedal? Wearer(int note) => Peer.Thing(note)!.Get<Clinging>()!.Ground?.Get<CWRigidBody>()?.ownerBipedal;

    private static Clinging Note => Scenes.FindAll<PostIt>().MinBy(static note => note.Get<ConduitEntity>()!.NetworkId)!.Get<Clinging>()!;
    private static EnemyBip Otis => GameManager.instance!.currentSceneEnemies.First(static guest => guest.realName == "Otis");
    private static SceneObject Chest() => Otis.animator!.Bone("torso");
}
