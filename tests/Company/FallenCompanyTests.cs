using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>Somebody is out cold, and his friends may help him up. Seat 0 is the host's.</summary>
public sealed class FallenCompanyTests
{
    private const int Otis = 0, Mia = 2;

    [Theory]
    [InlineData(2.2f)]
    [InlineData(4.5f)] // a few steps away: he runs there by himself
    public void AFallenFriendIsPulledToHisFeet(float away)
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(
            CameraRigs.trackingBase!.Position + Vector3.UnitX * 5, CameraRigs.trackingBase.Rotation, true)); // room to stand face to face
        table.Run(1);
        (string, string) Bearings() => (guest.Ask(static () => BearingOf(PlayerBip.Local!)), host.Ask(static () => BearingOf(Friend)));
        var before = Bearings();
        int bottle = host.Ask(static () => Put(Barware.BeerBottle, Friend.getPlayerHeadPosition() + new Vector3(0, -1, 1.5f)));
        table.Run(0.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(bottle)!.Get<GrabbableEntity>()!));
        table.Run(0.3);
        guest.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(3);
        Assert.True(host.Ask(static () => Friend.isFallDown));

        host.Do(() => Peer.StandBefore(ChestOfAFriend, away));
        table.Run(1);
        host.Do(static () => Peer.LookAt(Friend.getBodyByName("rUpperLeg")!.Object.Position + new Vector3(0.5f, 0, 0))); // roughly at whatever of him one sees
        table.Run(0.2);
        host.Do(static () => Peer.Tap(Key.E));
        table.RunUntil(() => !guest.Ask(static () => PlayerBip.Local!.isFallDown), within: 6);
        table.RunUntil(() => !host.Ask(static () => Friend.isFallDown), within: 0.3);
        for (int i = 0; i < 10; i++) // he stands already, and doesn't crouch anew where he looked on from
        {
            Assert.All(table.Seats, static seat => Assert.InRange(seat.Ask(static () => Friend.GetRootPosition().Y - GameGlobeData.planeLevel), 2.3f, 3.3f));
            table.Run(0.05);
        }
        Assert.True(guest.Ask(static () => DiscoveryManager.DiscoveredAchievements.Any(static found => found.ID == DiscoveryID.Toughz)));
        Assert.Contains(": ", host.Ask(static () => Scenes.Find<NewMoves>()!.Card!.Text.Split("Toughz")[0])); // whose it was
        Assert.DoesNotContain(": ", guest.Ask(static () => Scenes.Find<NewMoves>()!.Card!.Text.Split("Toughz")[0]));
        Assert.Equal(before, Bearings()); // his legs kick nobody about, and his fists are fists
        Assert.All(table.Seats, static seat => // face to face, at arm's length
        {
            var way = seat.Ask(static () => Friend.getPlayerHeadPosition() - CameraRigs.cameraTransform!.Position);
            Assert.InRange(way.Length(), 2.6f, 4.2f);
            Assert.InRange(MathLib.Angle(way with { Y = 0 }, seat.Ask(static () => CameraRigs.cameraTransform!.Forward) with { Y = 0 }), 0, 25);
        });
        table.ExpectNoComplaints();
    }

    /// <summary>His fists were before his eyes, but nobody has seen them there, and he doesn't fly like a scarecrow.</summary>
    [Fact]
    public void AFriendWhoIsKnockedOutFliesWithHisArmsDown()
    {
        using var table = Table.Of(2);
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        guest.Do(static () => new Blow(PlayerBip.Local!.getBodyByName("head")!, PlayerBip.Local.getPlayerHeadPosition(), default, 0)
        { By = Patron(Otis) }.Land());
        for (int i = 0; i < 5; i++)
        {
            table.Run(0.05);
            Assert.InRange(host.Ask(static () => Raised(Friend)), 0, 60);
        }

        static float Raised(PlayerBip who) => "lr".Max(side => MathLib.Angle(who.getBodyByName(side + "LowerArm")!.Object.Position
            - who.getBodyByName(side + "UpperArm")!.Object.Position, who.GetRootPosition() - who.getPlayerHeadPosition())); // degrees
    }

    [Fact]
    public void AGuestTakesABeatenManByWhateverHeLooksAt()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        host.Do(static () => Sparring.Beat(Patron(Otis)));
        table.Run(1.3);
        guest.Do(static () => Peer.StandBefore(Patron(Otis).GetRootPosition(), 3.5f));
        table.Run(0.3);
        guest.Do(static () => Peer.LookAt(Patron(Otis).GetRootPosition()));
        table.Run(0.1);
        guest.Do(static () => Peer.Tap(Key.E));
        table.RunUntil(() => host.Ask(static () => Patron(Otis).isDragging), within: 2);
        Assert.True(guest.Ask(static () => MyHand.GetCurrentGrabbableEntity() is not null));
    }

    /// <summary>Whoever stands across the room presses it in vain, and is told so for as long as he does.</summary>
    [Fact]
    public void TheKeyThatHelpsAFriendIsNamedWhereItDoes()
    {
        using var table = WithSomebodyOutCold(1, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(() => Peer.StandBefore(ChestOfAFriend, 8)); // farther away there is a table before him, with things to take
        table.Run(1);
        host.Do(static () => Peer.LookAt(ChestOfAFriend));
        table.RunUntil(() => host.Ask(static () => Scenes.Find<Lessons>()!.Card?.Text.Contains("out cold") == true), within: 5);
        Assert.DoesNotContain("E ", host.Ask(Lesson));
        table.Run(0.3);
        host.Do(static () => Input.Press(Key.E));
        table.Run(3);
        Assert.Equal("Go nearer", host.Ask(static () => UseHint.Current!.Card?.Text));
        host.Do(static () => Input.Release(Key.E));

        host.Do(() => Peer.StandBefore(ChestOfAFriend, 3));
        table.Run(1);
        host.Do(static () => Peer.LookAt(ChestOfAFriend));
        table.Run(0.3);
        Assert.StartsWith("E ", host.Ask(Lesson));
        host.Do(static () => Peer.Tap(Key.E));
        table.RunUntil(() => host.Ask(static () => PlayerBip.Local!.HelpsSomebody), within: 1.5);

        static string Lesson() => Scenes.Find<Lessons>()!.Card?.Text ?? "";
    }

    /// <summary>It may have been the friend who now helps him. How that goes he knows after the first time.</summary>
    [Fact]
    public void WhoeverLiesThereReadsWhoDidItEachTime()
    {
        using var table = Table.Of(2);
        table.Run(1);
        string name = table[1].Ask(static () => Friend.network!.state!.nameString!);
        table[0].Do(static () => new Blow(Friend.getBodyByName("head")!, Friend.getPlayerHeadPosition(), new(40, 0, 0), 100) { By = PlayerBip.Local }.Land());
        table.RunUntil(() => Read() == $"{name} knocked you out. A friend can pull you up, but it takes longer each time.", within: 5);
        table[1].Do(static () => PlayerBip.Local!.timesPickedUpAfterFall++);
        table.RunUntil(() => Read() == $"{name} knocked you out.", within: 10);

        string? Read() => table[1].Ask(static () => Scenes.Find<Lessons>()?.Card?.Text);
    }

    /// <summary>The board stayed blank.</summary>
    [Fact]
    public void WhoeverLiesThereReadsWhoDidItAlsoWhenAFriendHasSentHimHome()
    {
        using var table = Table.Of(2);
        table.Run(1);
        string name = table[1].Ask(static () =>
        {
            new Blow(PlayerBip.Local!.getBodyByName("head")!, PlayerBip.Local.getPlayerHeadPosition(), new(40, 0, 0), 100) { By = Peer.Patron(0) }.Land();
            return Peer.Patron(0).Object.Root.Name;
        });
        table.Run(1);
        table[0].Do(static () => Peer.Patron(0).Object.Root.Destroy());
        table.RunUntil(() => table[1].Ask(static () => !PlayerBip.Local!.Winner.Exists()), within: 2);
        Assert.StartsWith($"{name} knocked you out.", table[1].Ask(static () => ScoreboardController.WaysOn(victory: false)));
    }

    /// <summary>His hand is full, but nobody shall throw his friend.</summary>
    [Fact]
    public void WhoeverHelpsAFriendReadsOfNothingElse()
    {
        using var table = Table.Of(2);
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        guest.Do(static () =>
        {
            PlayerBip.Local!.timesPickedUpAfterFall = 4; // it takes long
            PlayerBip.Local.DealLethalDamage();
        });
        table.Run(3);
        host.Do(static () => Peer.StandBefore(ChestOfAFriend, 2.2f));
        table.Run(1);
        Help(table, host);
        table.RunUntil(() => host.Ask(static () => PlayerBip.Local!.HelpsSomebody), within: 4);
        int helping = 0;
        for (; host.Ask(static () => PlayerBip.Local!.HelpsSomebody); helping++)
        {
            string read = host.Ask(static () => Scenes.Find<Lessons>()!.Card?.Text + Scenes.Find<Hints>()!.Card?.Text + UseHint.Current!.Card?.Text);
            Assert.True(read == "" || read.Contains("friend"), read);
            table.Run(0.1);
        }
        Assert.InRange(helping, 40, 200); // tenths of a second
    }

    /// <summary>His feet stick out from behind something: one steps past it by himself.</summary>
    [Fact]
    public void AFriendWhoLiesRoundACornerIsHelpedToo()
    {
        using var table = WithSomebodyOutCold();
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => // at his side: seen from his head or feet, all of him would be behind it
        {
            var lies = Friend.getPlayerHeadPosition() - Friend.GetRootPosition();
            var aside = MathLib.Direction(new(lies.Z, 0, -lies.X)) * 3.4f;
            var place = new[] { aside, -aside }.Select(static way => (Way: way, Free: Free(ChestOfAFriend + way)))
                .MinBy(static one => Vector3.Distance(one.Free, (ChestOfAFriend + one.Way) with { Y = one.Free.Y })).Free;
            GameManager.instance!.transferPlayerPosition(place, Yaw.Turn(Yaw.Of(ChestOfAFriend - place)), false);
        });
        table.Run(1);
        host.Do(static () =>
        {
            var eyes = CameraRigs.cameraTransform!;
            var way = MathLib.Direction((ChestOfAFriend - eyes.Position) with { Y = 0 });
            Scenes.Add(new SceneObject("post", new BoxCollider { Size = new(0.7f, 20, 0.1f) })
            { Position = eyes.Position + way, Rotation = Yaw.Turn(Yaw.Of(way)), Layer = Layers.Scene });
            Peer.LookAt(Friend.marionette!.Muscles.Select(static limb => limb.Body.Object.Position).First(limb => !DeskAim.IsHidden(eyes.Position, limb)));
        });
        table.Run(0.2);
        host.Do(static () => Peer.Tap(Key.E));
        table.RunUntil(() => !guest.Ask(static () => PlayerBip.Local!.isFallDown), within: 6);

        static Vector3 Free(Vector3 place)
        {
            NavMesh.Nearest(place with { Y = GameGlobeData.planeLevel }, 3, out var free, radius: 0.5f);
            return free;
        }
    }

    /// <summary>Flung half under a counter, he doesn't hang from its edge by his legs.</summary>
    [Fact]
    public void AFriendWhoseLegsAreCaughtComesUpAllTheSame()
    {
        using var table = WithSomebodyOutCold();
        var (host, guest) = (table[0], table[1]);
        var knees = guest.Ask(static () => PlayerBip.Local!.getBodyByName("rLowerLeg")!.Object.Position);
        Assert.All(table.Seats, seat => seat.Do(() => Scenes.Add(new SceneObject("edge", new BoxCollider { Size = new(5, 0.3f, 1) })
        { Position = knees + Vector3.UnitY * 0.9f, Layer = Layers.Scene })));
        host.Do(static () => Peer.StandBefore(ChestOfAFriend, away: 2.2f));
        table.Run(1);
        Help(table, host);
        table.RunUntil(() => !guest.Ask(static () => PlayerBip.Local!.isFallDown), within: 6);
    }

    /// <summary>By a second press. He falls back for both, and the next one helps him up.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void AFriendWhoIsLetGoHalfWayUpLiesAgainForBoth(int helping)
    {
        using var table = WithSomebodyOutCold(1 - helping, Wire.Bad());
        var (helper, fallen) = (table[helping], table[1 - helping]);
        helper.Do(static () => Peer.StandBefore(ChestOfAFriend, away: 2.2f));
        table.Run(1);
        Help(table, helper);
        table.RunUntil(() => fallen.Ask(static () => PlayerBip.Local!.isDragging), within: 3);
        table.Run(1);
        Help(table, helper);
        table.Run(3);
        var hips = fallen.Ask(static () => PlayerBip.Local!.GetRootPosition());
        Assert.InRange(hips.Y - fallen.Ask(static () => GameGlobeData.planeLevel), 0, 1.5f); // he may lie there in a heap; on his feet it is 2.9
        Assert.InRange(Vector3.Distance(hips, helper.Ask(static () => Friend.GetRootPosition())), 0, 0.3f);

        Help(table, helper);
        table.RunUntil(() => !fallen.Ask(static () => PlayerBip.Local!.isFallDown), within: 6);
        table.RunUntil(() => !helper.Ask(static () => Friend.isFallDown), within: 0.3);
        table.ExpectNoComplaints();
    }

    /// <summary>One of them may think better of it.</summary>
    [Theory, InlineData(-1), InlineData(0), InlineData(1)]
    public void AFriendAtWhomTwoPullStandsForAll(int letsGo)
    {
        using var table = Table.Of(3, Wire.Bad());
        table.Run(1);
        table[2].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(3);
        for (int i = 0; i < 2; i++)
        {
            float away = 2 + i * 0.3f;
            table[i].Do(() => Peer.StandBefore(Lying.GetRootPosition(), away));
        }
        table.Run(0.5);
        for (int i = 0; i < 2; i++)
        {
            table[i].Do(static () => MyHand.StartGrab(Lying.getBodyByName("torso")!.Get<GrabbableEntity>()!));
            table.Run(0.3);
        }
        if (letsGo >= 0) table[letsGo].Do(static () => MyHand.OpenHand(ForceDropObject.force, true));
        table.RunUntil(() => !table[2].Ask(static () => PlayerBip.Local!.isFallDown), within: 8);
        table.Run(1.5);
        foreach (var seat in table.Seats)
            Assert.False(seat.Ask(static () => GameManager.instance!.players.Exists(static player => player.isFallDown || player.isDragging)));
        for (int i = 0; i < 2; i++) Assert.True(table[i].Ask(static () => MyHand.GetCurrentGrabbableEntity() is null));
    }

    private static PlayerBip Lying => GameManager.instance!.players.Find(static player => player.network!.entity!.Owner == 2)!;

    [Theory, InlineData(0), InlineData(1)]
    public void WhoeverLiesThereWhenHisFriendsWinGetsUpForIt(int lying)
    {
        using var table = WithSomebodyOutCold(lying);
        var (host, fallen, other) = (table[0], table[lying], table[1 - lying]);
        host.Do(static () => GameManager.instance!.CallVictory());
        table.RunUntil(() => !fallen.Ask(static () => PlayerBip.Local!.isFallDown) && !other.Ask(static () => Friend.isFallDown), within: 1);
        table.Run(3);
        Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => GameManager.instance!.GameState == GameState.GameEnd
            && ScoreManager.instance!.IsRead && !Friend.isFallDown)));
        table.ExpectNoComplaints();
    }

    /// <summary>They laugh at a fallen guest on his own screen, and by then some may have turned to a fight.</summary>
    [Fact]
    public void WhoeverHasLaughedAtAGuestGoesOnAsAtTheHosts()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[0].Do(static () => GameManager.instance!.StartCombat());
        table[1].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => table[1].Ask(Doings).Contains("BarLaugh", StringComparison.Ordinal), within: 3);
        string laughs = table[1].Ask(Doings);
        table[0].Do(static () =>
        {
            foreach (var patron in GameManager.instance!.currentSceneEnemies.Where(static one => one.Hangingout.StartsWith("Bar", StringComparison.Ordinal)))
                patron.network!.state!.animation = "FightNotMe"; // told, and missed while he laughed
        });
        table.Run(6);
        Assert.DoesNotContain("BarLaugh", table[1].Ask(Doings));
        foreach (string one in laughs.Split(", ").Where(static one => one.EndsWith("BarLaugh", StringComparison.Ordinal)))
            Assert.Contains($"{one.Split(' ')[0]} FightNotMe", table[1].Ask(Doings).Split(", "));

        static string Doings() => string.Join(", ", GameManager.instance!.currentSceneEnemies.Where(static one => one.Exists() && one.State == EnemyState.Hangingout)
            .Select(static one => $"{one.id} {one.currentAnimation}").Order());
    }

    /// <summary>Whoever is beaten can be dragged away; but who wants that now?</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AFallenFriendIsMeantThoughAPatronLiesAcrossHim(bool isBeaten)
    {
        using var table = WithSomebodyOutCold();
        var host = table[0];
        host.Do(static () =>
        {
            Patron(Otis).leastLyingTime = 20;
            Sparring.Stand(Patron(Otis), CameraRigs.trackingBase!.Position); // where there is room to fall full length
            Peer.StandBefore(ChestOfAFriend, away: 2.2f);
        });
        table.Run(0.5);
        host.Do(() =>
        {
            if (isBeaten) Sparring.Beat(Patron(Otis));
            else Patron(Otis).FallDown();
        });
        table.Run(1.5);
        var above = host.Ask(static () => ChestOfAFriend + Vector3.UnitY);
        foreach (var seat in table.Seats) seat.Do(() => // at once: the copy of him that a friend sees would sweep that friend away on its way there
        {
            var way = above - MiddleOf(Patron(Otis));
            foreach (var limb in Patron(Otis).cwRigidBodies) limb.body!.Teleport(limb.Object.Position + way, limb.Object.Rotation);
        });
        table.Run(0.5);
        host.Do(static () => Peer.LookAt(MiddleOf(Patron(Otis))));
        table.Run(0.2);
        host.Do(static () => Peer.Tap(Key.E));
        table.RunUntil(() => host.Ask(static () => MyHand.GetCurrentGrabbableEntity() is not null), within: 2);
        Assert.True(host.Ask(static () => MyHand.GetCurrentGrabbableEntity()!.IsFriend));

        static Vector3 MiddleOf(EnemyBip patron) => patron.getBodyByName("torso")!.Object.ToWorld(new(0, 0.5f, 0));
    }

    /// <summary>What lies beside him can still be had.</summary>
    [Theory, InlineData(0, 0, true), InlineData(2.8f, 0, false), InlineData(2, 0.15f, true)]
    public void AFallenFriendIsMeantThoughAStoolLiesOnHim(float beside, float off, bool isFriendMeant)
    {
        using var table = WithSomebodyOutCold();
        var (host, guest) = (table[0], table[1]);
        int stool = host.Ask(() =>
        {
            var lies = Friend.getPlayerHeadPosition() - Friend.GetRootPosition();
            // at his left: on his right it would drop on his forearm, and slide away from him
            return Put(Furniture.BarStool, ChestOfAFriend + Vector3.UnitY + MathLib.Direction(new(-lies.Z, 0, lies.X)) * beside);
        });
        table.Run(2);
        host.Do(static () => Peer.StandBefore(ChestOfAFriend, away: 2.2f));
        table.Run(1);
        host.Do(() =>
        {
            var box = Peer.Thing(stool)!.GetAllBelow<Collider>().First(static solid => !solid.IsTrigger).Bounds;
            var aside = MathLib.Direction((ChestOfAFriend - box.Center) with { Y = 0 });
            var floor = (box.Center + aside * (box.Size.X / 2 + off)) with { Y = GameGlobeData.planeLevel }; // higher up, the stool may be behind it
            Peer.LookAt(off > 0 ? floor : box.Center);
        });
        table.Run(0.2);
        host.Do(static () => Peer.Tap(Key.E));
        table.RunUntil(() => host.Ask(static () => MyHand.GetCurrentGrabbableEntity() is not null), within: 2);
        Assert.Equal(isFriendMeant, host.Ask(static () => MyHand.GetCurrentGrabbableEntity()!.IsFriend));
    }

    /// <summary>They pushed him ahead of them, across the room.</summary>
    [Fact]
    public void WhoeverComesByWalksRoundAFallenFriend()
    {
        using var table = WithSomebodyOutCold();
        var host = table[0];
        var lies = host.Ask(static () => Friend.GetRootPosition());
        host.Do(static () =>
        {
            Vector3 hips = Friend.GetRootPosition(), home = Patron(Otis).OriginalPosition;
            NavMesh.Nearest(hips + MathLib.Direction((hips - home) with { Y = 0 }) * 3.5f, 2, out var beyond);
            Sparring.Stand(Patron(Otis), beyond);
            Patron(Otis).ReturnToSpot();
        });
        table.Run(4);
        Assert.InRange(Vector3.Distance(host.Ask(static () => Patron(Otis).GetRootPosition()), lies), 3, 20); // he has come by
        Assert.InRange(Vector3.Distance(host.Ask(static () => Friend.GetRootPosition()), lies), 0, 0.7f);
    }

    /// <summary>His place in the fight may be there.</summary>
    [Fact]
    public void NobodyStandsInAFallenFriend()
    {
        using var table = Table.Of(2);
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameGlobeData.SetGodModeOn(true));
        table.Run(1);
        host.Do(static () => GameManager.instance!.StartCombat());
        host.Do(static () => GameManager.instance!.Quarrel.MakeEnemyAggressive(Patron(Otis)));
        table.Run(4);
        guest.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(3);
        int within = 0;
        for (int i = 0; i < 40; i++)
        {
            if (i % 10 == 0) host.Do(static () => Patron(Otis).agent!.Warp(Friend.GetRootPosition() with { Y = 0 }));
            table.Run(0.2);
            if (host.Ask(static () => ((Patron(Otis).agent!.Object.Position - Friend.GetRootPosition()) with { Y = 0 }).Length()) < 0.7f) within++;
        }
        Assert.InRange(within, 0, 7); // he needs a moment each time; left to himself he is there three times as long
    }

    /// <summary>By the last blow that it can take: it is off his head before his friends hear of the blow.</summary>
    [Fact]
    public void WhoeverIsSavedByHisHelmetStandsForHisFriendsToo()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        int helmet = host.Ask(static () => Put(Catalogue.Named("RiotHelmet"), Friend.getPlayerHeadPosition()));
        table.Run(0.5);
        guest.Do(() => Peer.Thing(helmet)!.Get<HelmetProp>()!.hitPoints = 1);
        guest.Do(() => Peer.Thing(helmet)!.Get<HelmetProp>()!.PutOn(GameManager.instance!.playerBip!));
        table.Run(0.5);
        guest.Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.Run(1);
        Assert.False(guest.Ask(static () => GameManager.instance!.playerBip!.isFallDown));
        Assert.False(host.Ask(static () => Friend.isFallDown));
    }

    /// <summary>His friend's copy knew nothing of the blows, and was as good as new on the friend's head.</summary>
    [Fact]
    public void AHelmetThatHasHadEnoughProtectsNoFriendEither()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        int helmet = host.Ask(static () => Put(Catalogue.Named("RiotHelmet"), Friend.getPlayerHeadPosition()));
        table.Run(0.5);
        guest.Do(() => Peer.Thing(helmet)!.Get<HelmetProp>()!.PutOn(PlayerBip.Local!));
        table.Run(0.5);
        for (int left = 2; left >= 0; left--)
        {
            guest.Do(static () => PlayerBip.Local!.DealLethalDamage());
            table.Run(1);
            foreach (var seat in table.Seats) Assert.Equal(left, seat.Ask(() => Peer.Thing(helmet)!.Get<HelmetProp>()!.hitPoints));
        }
        table.Run(2);
        Assert.False(host.Ask(() => Peer.Thing(helmet)!.Get<HelmetProp>()!.canWear));
    }

    [Theory, InlineData(12, true), InlineData(3, false)]
    public void AFallenFriendIsFoundByHisName(float away, bool isShown)
    {
        using var table = WithSomebodyOutCold();
        table[0].Do(() => Peer.StandBefore(ChestOfAFriend, away));
        table.Run(0.5);
        Assert.Equal(isShown, table[0].Ask(static () => Scenes.Find<NameCard>()!.IsShown));
    }

    /// <summary>Friends who wait for one another box a little. The street isn't a bar where it goes on.</summary>
    [Fact]
    public void WhoIsPulledUpInTheStreetStartsNoFightThere()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.MainMenu);
        table.Run(1);
        foreach (var seat in table.Seats) seat.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => AreAll(GameState.PlayerKO), within: 10);
        table[1].Do(static () => PlayerBip.Local!.EndFallDown());
        table[1].Do(static () => GameManager.instance!.sendPlayerEndFalldown(GameManager.instance.playerBip!));
        table.RunUntil(() => AreAll(GameState.OutSide), within: 1);
        table.Run(3);
        Assert.True(AreAll(GameState.OutSide));

        bool AreAll(GameState state) => table.Seats.All(seat => seat.Ask(static () => GameManager.instance!.GameState) == state);
    }

    [Fact]
    public void WhoeverIsPulledUpByAFriendWhoLeavesLiesAsBefore()
    {
        using var table = WithSomebodyOutCold(0, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        guest.Do(static () => Peer.StandBefore(ChestOfAFriend, away: 2.2f));
        table.Run(0.5);
        guest.Do(static () => MyHand.StartGrab(Friend.getBodyByName("torso")!.Get<GrabbableEntity>()!));
        table.RunUntil(() => host.Ask(static () => PlayerBip.Local!.isDragging), within: 1);
        table.Leave(1);
        table.RunUntil(() => host.Ask(static () => PlayerBip.Local is { isDragging: false, isFallDown: true }), within: 1);
    }

    /// <summary>Out cold he can't hold his phone, and his friend may have left the room for a while.</summary>
    [Fact]
    public void WhoeverIsPulledUpByNobodyMayGoHome()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameGlobeData.SetGodModeOn(true));
        table.Run(1);
        guest.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(8);
        guest.Do(static () => Peer.Tap(Key.Enter)); // he hasn't been told yet
        table.Run(14);
        Assert.True(guest.Ask(static () => GameGlobeData.isNetwork));
        guest.Do(static () => Peer.Tap(Key.Enter));
        table.RunUntil(() => guest.Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu" && !GameGlobeData.isNetwork), within: 30);
        Assert.Equal("SP_ModernBar", host.Ask(static () => Scenes.Active.Name));
    }

    /// <summary>The taxi home and back is no way to get up.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhoeverComesBackToTheFightThatFelledHimLiesThereAgain(bool isSameFight)
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameGlobeData.SetGodModeOn(true));
        table.Run(1);
        host.Do(static () => GameManager.instance!.StartCombat());
        table.Run(2);
        guest.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => guest.Ask(static () => GameManager.instance!.KnockOut.CanLeave), within: 30);
        guest.Do(static () => Peer.Tap(Key.Enter));
        table.RunUntil(() => guest.Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu" && !GameGlobeData.isNetwork), within: 30);
        if (!isSameFight)
        {
            host.Do(static () => GameManager.instance!.RestartBar());
            table.Run(10);
            host.Do(static () => GameManager.instance!.StartCombat());
        }
        host.Do(static () => GameGlobeData.SetGodModeOn(false)); // or it would spare his friend, too
        guest.Do(static () => MultiplayerManager.instance!.connectHost($"{GameGlobeData.RoomInvitePrefix}_table"));
        table.RunUntil(() => guest.Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_ModernBar" && GameGlobeData.isNetwork), within: 30);
        table.Run(5);
        Assert.Equal(isSameFight, guest.Ask(static () => PlayerBip.Local!.isFallDown));
        Assert.Equal(isSameFight, host.Ask(static () => Friend.isFallDown));
    }

    [Fact]
    public void AHostWhomNobodyPullsUpTakesHisFriendsToTheStreet()
    {
        using var table = Table.Of(2, Wire.Bad());
        table[1].Do(static () => GameGlobeData.SetGodModeOn(true));
        table.Run(1);
        table[0].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.KnockOut.CanLeave), within: 30);
        table[0].Do(static () => Peer.Tap(Key.Enter));
        table.RunUntil(() => table.All(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu"), within: 30);
        Assert.True(table.All(static () => GameGlobeData.isNetwork && GameManager.instance!.players.Count == 2));
    }

    /// <summary>A press of the key that leads to the street would else skip the board, and the night would not have been.</summary>
    [Fact]
    public void OnceTheLastOneFallsNobodyIsOfferedTheWayHome()
    {
        using var table = Table.Of(2);
        table.Run(1);
        table[0].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.KnockOut.CanLeave), within: 30);
        table[1].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(0.5);
        Assert.False(table[0].Ask(static () => GameManager.instance!.KnockOut.CanLeave));
        table.RunUntil(() => table.All(static () => GameManager.instance!.KnockOut.Count is not null), within: 10);
    }

    private static string? LastWord => Scenes.Find<LastWord>()?.Card?.Text;

    [Fact]
    public void WhenAllLieThereTheHostNeedntHearTheCount()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1);
        foreach (var seat in table.Seats) seat.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => table.All(static () => GameManager.instance!.KnockOut.Count is not null), within: 10);
        table.Run(0.1);
        Assert.Equal([true, false], table.Seats.Select(static seat => seat.Ask(static () => LastWord!.Contains("Enter: end it now"))));
        table[0].Do(static () => Peer.Tap(Key.Enter));
        table.RunUntil(() => table.All(static () => GameManager.instance!.GameState == GameState.GameEnd), within: 2);
    }

    [Fact]
    public void WhoeverHoldsSomethingLetsGoOfItToHelpAFriend()
    {
        using var table = WithSomebodyOutCold();
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => Peer.StandBefore(ChestOfAFriend, 2.2f));
        int bottle = host.Ask(static () => Put(Barware.BeerBottle, MyHand.Object.Position));
        host.Do(() => MyHand.StartGrab(Peer.Thing(bottle)!.Get<GrabbableEntity>()!));
        table.Run(1);
        Help(table, host);
        table.RunUntil(() => host.Ask(static () => PlayerBip.Local!.HelpsSomebody), within: 2);
    }

    [Fact]
    public void AHostWhomNobodyVisitsTriesAgainAtOnce()
    {
        using var table = Table.Of(1);
        table[0].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.KnockOut.CanGiveUp), within: 10);
        int night = table[0].Ask(static () => GameManager.instance!.GetHashCode());
        table[0].Do(static () => Peer.Tap(Key.Tab));
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance.OrNull()?.GetHashCode() ?? 0) is var now && now != 0 && now != night, within: 10);
    }

    /// <summary>He is on his way back to his place meanwhile, and somebody whom they have beaten leaves: that looks like an empty room.</summary>
    [Fact]
    public void WhoeverHasFlooredAllOfThemHasNotLost()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[0].Do(static () =>
        {
            var night = GameManager.instance!;
            night.StartCombat();
            night.defeatedEnemies = night.getTotalEnemiesToBeat() - 1;
            foreach (var patron in night.currentAliveEnemies.Where(static patron => patron.id != Otis)) (patron.isDead, patron.hasScored) = (true, true);
            night.Quarrel.MakeEnemyAggressive(Patron(Otis));
        });
        table.Run(2);
        foreach (var seat in table.Seats) seat.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => table[0].Ask(static () => Patron(Otis).State) == EnemyState.ChangingSpot, within: 20);
        table[0].Do(static () => EnemyOutTheBarPosition.instance!.Remove(Patron(Mia)));
        Assert.Equal(GameState.PlayerKO, table[0].Ask(static () => GameManager.instance!.GameState));
    }

    /// <summary>He has seen nobody fall and nobody rise, and would stand there like somebody who is counted out.</summary>
    [Fact]
    public void WhoeverComesDuringTheCountEndsItAndFightsOn()
    {
        using var table = Table.Of(2, Wire.Bad());
        table[0].Do(static () => GameManager.instance!.StartCombat());
        foreach (var seat in table.Seats) seat.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.GameState) == GameState.PlayerKO, within: 10);
        var late = table.Join();
        table.RunUntil(() => table.All(static () => Peer.IsReady && GameManager.instance!.GameState == GameState.Fighting), within: 20);
        Assert.False(late.Ask(static () => PlayerBip.Local!.isFallDown));
    }

    [Fact]
    public void IfTheLastWhoStoodLeavesTheOthersAreCountedOut()
    {
        using var table = Table.Of(2);
        table.Run(1);
        table[0].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(5);
        table.Leave(1);
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.GameState) == GameState.GameEnd, within: 14);
    }

    [Fact]
    public void IfTheLastWhoStandsBecomesSomebodyElseNobodyIsCountedOut()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.MainMenu);
        table.Run(1);
        table[0].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(5);
        table[1].Do(static () => PlayerCharacterSelection.instance!.switchPlayerCharacter(GameGlobeData.currentPlayerCharacterID == 2 ? 1 : 2));
        for (int i = 0; i < 50; i++)
        {
            table.Run(0.1);
            Assert.Equal(GameState.OutSide, table[0].Ask(static () => GameManager.instance!.GameState));
        }
    }

    [Fact]
    public void FourLoseANightWhenNobodyStands()
    {
        using var table = Table.Of(4, Wire.Bad());
        table.Run(1);
        table[0].Do(static () => GameManager.instance!.StartCombat());
        table[0].Do(static () => ScoreManager.GameHits = 5);
        foreach (int one in (int[])[1, 3, 0]) table[one].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(18);
        Assert.All(table.Seats, static s => Assert.NotEqual(GameState.GameEnd, s.Ask(static () => GameManager.instance!.GameState)));

        table[0].HangsFor = 2; // the host drags his window
        table[2].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(12);
        Assert.All(table.Seats, static s => Assert.Equal(GameState.PlayerKO, s.Ask(static () => GameManager.instance!.GameState)));
        table.RunUntil(() => table.All(static () => GameManager.instance!.GameState == GameState.GameEnd), within: 6);
        table.Run(4);
        var boards = table.Seats.Select(static s => s.Ask(static () => 60 * ScoreManager.GameMinutes(false) + ScoreManager.GameSeconds(false))).ToArray();
        Assert.InRange(boards.Max() - boards.Min(), 0, 1);
        Assert.All(table.Seats, static s => Assert.EndsWith(" 5", s.Ask(static () => ScoreManager.instance!.Scoreboard[0].Score!.Text)));

        table[0].Do(static () => GameManager.instance!.RestartBar());
        table.RunUntil(() =>
            table.All(static () => Peer.IsReady && GameManager.instance!.players.Count(static p => !p.isFallDown) == 4), within: 30);
        table.ExpectNoComplaints();
    }

    private static Table WithSomebodyOutCold(int who = 1, Wire? wire = null)
    {
        var table = Table.Of(2, wire);
        table.Run(1);
        table[who].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(3);
        return table;
    }

    /// <summary>He stands before him already.</summary>
    private static void Help(Table table, Seat helper)
    {
        helper.Do(static () => Peer.LookAt(ChestOfAFriend));
        table.Run(0.2);
        helper.Do(static () => Peer.Tap(Key.E));
    }

    // Called at a seat.

    private static Vector3 ChestOfAFriend => Friend.getBodyByName("torso")!.Object.ToWorld(new Vector3(0, 0.9f, 0));

    /// <summary>What a knock-out takes from somebody.</summary>
    private static string BearingOf(PlayerBip body) =>
        $"{string.Join(' ', body.marionetteColliders.Where(static part => !part.IsTrigger).Select(static part => part.Object.Name))}, "
        + $"{body.marionette!.MuscleWeight}, {string.Join(' ', body.Grabbers.Select(hand => $"{hand.IsHandClosed} {body.GetHandGesture(hand.playerHand)}"))}";
}
