using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>Blows that friends strike, catch and see, over a bad line. Seat 0 is the host's.</summary>
public sealed class FightCompanyTests
{
    private const int Otis = 0;

    [Fact]
    public void AGuestsBlowIsFeltAtOnceAndCostsLifeOnce()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        guest.Do(static () => Peer.StandBefore(HeadOf(Otis), away: 2.6f));
        table.Run(1);
        float before = host.Ask(static () => Patron(Otis).life);

        guest.Do(static () => Peer.LookAt(HeadOf(Otis)));
        table.Run(0.1);
        guest.Do(static () => Peer.Tap(Key.MouseLeft));
        table.RunUntil(() => guest.Ask(static () => Patron(Otis).isHurting), within: 0.4);
        double struck = table.Wire.Now;
        table.RunUntil(() => host.Ask(static () => Patron(Otis).isHurting), within: 0.15);
        table.RunUntil(() => (int)host.Ask(static () => Patron(Otis).life) == (int)guest.Ask(static () => Patron(Otis).life), within: 0.3);

        float lost = before - host.Ask(static () => Patron(Otis).life);
        Assert.InRange(lost, 5, 45);
        table.Run(1);
        Assert.Equal(before - lost, host.Ask(static () => Patron(Otis).life));
        Assert.Equal(1, host.Ask(static () => ScoreManager.GameHits));
        table.ExpectNoComplaints();
    }

    /// <summary>A copy hears only after the blow how bad it was.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void BothSeeHowBadlyHeWasStruck(int striker)
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[striker].Do(static () => Peer.StandBefore(HeadOf(Otis), away: 2.6f));
        table.Run(0.5);
        table[striker].Do(static () =>
        {
            var chest = Patron(Otis).getBodyByName("torso")!;
            new Blow(chest, chest.Object.Position, default, 80) { By = PlayerBip.Local, Met = chest, Scores = true }.Land();
        });
        table.Run(1);
        Assert.All(table.Seats, static seat => Assert.Equal(2, seat.Ask(static () => Patron(Otis).Object.Root.GetBelow<SkinView>()!.Bruises)));
    }

    /// <summary>He strikes on, as he does when the host strikes him, and it costs him as much.</summary>
    [Fact]
    public void AGuestsFistCostsWhoeverIsJustStriking()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        guest.Do(static () => Peer.StandBefore(HeadOf(Otis), away: 2.6f));
        host.Do(static () => GameManager.instance!.Quarrel.MakeEnemyAggressive(Patron(Otis)));
        host.Do(static () => Patron(Otis).SetTargetPlayer(Friend));
        table.RunUntil(() => guest.Ask(static () => Patron(Otis).isAttacking), within: 30);
        float before = host.Ask(static () => Patron(Otis).life);
        guest.Do(static () =>
        {
            var chest = Patron(Otis).getBodyByName("torso")!;
            new Blow(chest, chest.Object.Position, default, 20) { By = PlayerBip.Local, Met = chest, Scores = true }.Land();
        });
        table.RunUntil(() => host.Ask(static () => Patron(Otis).life) < before, within: 0.3);
        Assert.All(table.Seats, static seat => Assert.False(seat.Ask(static () => Patron(Otis).isHurting)));
        table.Run(0.3);
        Assert.Equal(before - 3, host.Ask(static () => Patron(Otis).life), 0.1f);
        Assert.Equal(1, host.Ask(static () => ScoreManager.GameHits));
    }

    /// <summary>A foe comes by himself, a friend doesn't.</summary>
    [Fact]
    public void InABrawlOneIsToldThatAFriendIsTooFarAway()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[0].Do(static () =>
        {
            GameManager.instance!.Quarrel.MakeEnemyAggressive(Patron(Otis));
            Peer.StandBefore(Friend.getPlayerHeadPosition(), away: 6);
        });
        table.Run(0.5);
        for (int blow = 0; blow < 3; blow++)
        {
            Assert.Null(table[0].Ask(static () => UseHint.Current!.Card?.Text));
            table[0].Do(static () =>
            {
                Patron(Otis).SetTargetPlayer(PlayerBip.Local);
                Peer.LookAt(Friend.getPlayerHeadPosition());
            });
            table.Run(0.1);
            table[0].Do(static () => Peer.Tap(Key.MouseRight));
            table.Run(0.4);
        }
        Assert.Equal("Go nearer", table[0].Ask(static () => UseHint.Current!.Card?.Text));
    }

    /// <summary>As for the host himself.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void ARoomOnlyBoosForAWomanWhomAGuestHasMeant(bool isMeant)
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        int mia = table[0].Ask(static () => GameManager.instance!.currentAliveEnemies.First(static who => who.isFemale).id);
        table[1].Do(() => Peer.StandBefore(HeadOf(mia), away: 2.6f));
        table.Run(0.5);
        table[1].Do(() =>
        {
            PlayerBip.Local!.rightEntityGrabber!.GetHandPoint()!.meant = Patron(isMeant ? mia : Otis);
            new Blow(Patron(mia).getBodyByName("head")!, HeadOf(mia), default, 5) { By = PlayerBip.Local }.Land();
        });
        table.Run(0.5);
        Assert.Equal(isMeant, table[0].Ask(static () => GameManager.instance!.Quarrel.getFightingEnemyCount() > 0));
    }

    [Fact]
    public void EverybodyReadsWhoIsBeatenAndHowManyAreLeft()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1.5);
        int all = table[0].Ask(static () => GameManager.instance!.KnockOutsToGo);
        table[0].Do(static () => GameManager.instance!.StartCombat());
        table.Run(0.5);
        foreach (int left in (int[])[all - 1, all - 2, all - 3])
        {
            if (left == all - 3) ComeLate();
            table[0].Do(static () => Sparring.Beat(GameManager.instance!.currentAliveEnemies.First(static one =>
                !one.isDead && GameManager.instance!.EnemyCountsScore(one))));
            table.RunUntil(() => table.Seats.All(seat => seat.Ask(Read).Contains($" {left}.")), within: 6);
            Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => Scenes.Find<KnockOutMarks>()!.Marks.Count > 0)));
        }

        // he finds nobody there who was beaten
        void ComeLate()
        {
            table[0].Do(static () => GameManager.instance!.currentAliveEnemies.Where(static one => one.isDead).ToList()
                .ForEach(static one => one.Object.Root.Destroy()));
            table.Join();
            table.RunUntil(() => table.All(static () => Peer.IsReady && GameManager.instance!.GameState == GameState.Fighting), within: 60);
        }

        static string Read() => Scenes.Find<Tally>()?.Card?.Text ?? "";
    }

    /// <summary>He brings points like everybody, but doesn't bring the end nearer.</summary>
    [Fact]
    public void WhoeverBeatsTheBarmanReadsThatOthersCount()
    {
        using var table = Table.Of(2);
        table.Run(1.5);
        int all = table[0].Ask(static () => GameManager.instance!.KnockOutsToGo);
        table[0].Do(static () =>
        {
            GameManager.instance!.StartCombat();
            Sparring.Beat(GameManager.instance.currentAliveEnemies.First(static one => one.role == EnemyRole.Bartender));
        });
        table.RunUntil(() => table.All(() => Scenes.Find<Tally>()?.Card?.Text is { } text && text.Contains("Only men who came to fight count") && text.Contains($" {all}.")),
            within: 14);
    }

    /// <summary>Friends win with one less, but not while he stands before them.</summary>
    [Fact]
    public void TheLastOneInTheRoomIsStillToGoForFriends()
    {
        using var table = Table.Of(2);
        table.Run(1.5);
        table[0].Do(static () =>
        {
            GameManager.instance!.StartCombat();
            GameManager.instance.Waves.CurrentPhase = GameManager.instance.Waves.getEnemiesIDsList().Length; // nobody else comes
        });
        table.RunUntil(() => table[0].Ask(static () => Standing().TrueForAll(static one => one.State != EnemyState.Coming)), within: 20);
        table[0].Do(static () => GameManager.instance!.defeatedEnemies = GameManager.instance.getTotalEnemiesToBeat() - Standing().Count);
        table.Run(0.5);
        for (int left = table[0].Ask(static () => Standing().Count) - 1; left > 0; left--)
        {
            table[0].Do(static () => Sparring.Beat(Standing()[0]));
            table.RunUntil(() => table.All(() => Scenes.Find<Tally>()?.Card?.Text.Contains($" {left}.") == true), within: 3);
        }
        table[0].Do(static () => Sparring.Beat(Standing()[0]));
        table.RunUntil(() => table.All(static () => Scenes.Find<Tally>()?.Card?.Text.Contains("the last one") == true), within: 3);

        static List<EnemyBip> Standing() =>
            GameManager.instance!.currentAliveEnemies.FindAll(static one => !one.isDead && GameManager.instance!.EnemyCountsScore(one));
    }

    /// <summary>Who was beaten before he came, and whoever thinks better of it and is beaten once more, count for him, too.</summary>
    [Fact]
    public void WhoComesLateReadsHowManyAreLeft()
    {
        using var table = Table.Of(2);
        var host = table[0];
        table.Run(1.5);
        host.Do(static () => GameManager.instance!.StartCombat());
        table.Run(0.5);
        for (int i = 0; i < 3; i++)
        {
            host.Do(static () => Sparring.Beat(First()));
            table.Run(0.5);
        }
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
        table.Run(2);
        Assert.All(table.Seats, seat => Assert.Equal(Left(host), Left(seat)));
        Assert.DoesNotContain("is out", late.Ask(static () => Scenes.Find<Tally>()!.Card?.Text ?? "")); // that is no news any more

        int fallen = host.Ask(static () => GameManager.instance!.currentAliveEnemies.First(static one =>
            one.isDead && GameManager.instance.EnemyCountsScore(one)).id);
        host.Do(() => Patron(fallen).ComeBack());
        table.Run(1);
        host.Do(() => Sparring.Beat(Patron(fallen)));
        table.Run(1);
        Assert.All(table.Seats, seat => Assert.Equal(Left(host), Left(seat)));

        static EnemyBip First() => GameManager.instance!.currentAliveEnemies.First(static one => !one.isDead && GameManager.instance.EnemyCountsScore(one));
        static int Left(Seat seat) => seat.Ask(static () => GameManager.instance!.KnockOutsToGo);
    }

    /// <summary>Whoever hears of the blow after the fall would let him reel there, half a step above the floor.</summary>
    [Fact]
    public void WhoeverTheHostFloorsLiesThereForFriendsToo()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1.5);
        table[0].Do(static () => GameManager.instance!.getEnemyWithID(2)!.WakeUp());
        table.Run(1);
        table[0].Do(static () =>
        {
            var chest = GameManager.instance!.getEnemyWithID(2)!.getBodyByName("torso")!;
            new Blow(chest, chest.Object.Position, new(0, 20, 60), 10)
            {
                Answer = BlowAnswer.Fall, Kind = BlowKind.Thing, By = PlayerBip.Local,
            }.Land();
        });
        for (int i = 0; i < 3; i++)
        {
            table.Run(0.4);
            Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => GameManager.instance!.getEnemyWithID(2)!.isFallDown)));
        }
        Assert.StartsWith("LieOn", table[1].Ask(static () => GameManager.instance!.getEnemyWithID(2)!.animator!.State));
    }

    /// <summary>Else they stay where he last caught himself, and he leans over them for the rest of the night.</summary>
    [Fact]
    public void WhoeverHasReeledHasHisFeetBelowHimForFriendsToo()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[1].Do(static () => Peer.StandBefore(HeadOf(Otis), away: 2.6f));
        table.Run(1);
        table[0].Do(static () => GameManager.instance!.Quarrel.MakeEnemyAggressive(Patron(Otis)));
        table.Run(3);
        table[0].Do(static () => new Blow(Patron(Otis).getBodyByName("torso")!, HeadOf(Otis), new Vector3(90, 0, 130), 2).Land());
        table.RunUntil(() => table[1].Ask(static () => Patron(Otis).bipedIK!.LeftFoot.PositionWeight > 0), within: 1);
        table.RunUntil(() =>
            table.All(static () => Patron(Otis) is { isHurting: false, isFallDown: false, marionette.PinWeight: > 0 }),
                within: 15);
        table.Run(0.5);
        Assert.All(table.Seats,
            static seat =>
            Assert.Equal((0, 0),
                seat.Ask(static () => ((int)Patron(Otis).bipedIK!.LeftFoot.PositionWeight, (int)Patron(Otis).bipedIK!.RightFoot.PositionWeight))));
        table.ExpectNoComplaints();
    }

    /// <summary>Where the host reckons, too: hands that only hang before a guest would make him safe.</summary>
    [Fact]
    public void OnlyAGuardCatchesABlowThatIsMeantForAFriend()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        Assert.Null(table[0].Ask(static () => Friend.RaisedHand?.bodyName));
        table[1].Do(static () => Input.Press(Key.Space));
        table.RunUntil(() => table[0].Ask(static () => Friend.RaisedHand?.bodyName) is not null, within: 0.8);
        table[1].Do(static () => Input.Release(Key.Space));
        table.RunUntil(() => table[0].Ask(static () => Friend.RaisedHand?.bodyName) is null, within: 0.8);

        table[0].Do(static () => GameManager.instance!.Quarrel.MakeEnemyAggressive(Patron(Otis)));
        table[0].Do(static () => Patron(Otis).SetTargetPlayer(Friend));
        table.RunUntil(() => table[1].Ask(static () => PlayerBip.Local!.isFallDown), within: 60);
    }

    [Fact]
    public void AFriendsFistEndsOnAGuardAndMovesAHeadWithoutOne()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[1].Do(static () => Input.Press(Key.Space));
        table.RunUntil(() => table[0].Ask(static () => Friend.isGuarding), within: 0.8);
        table[0].Do(StrikeFriend);
        table.Run(0.5);
        Assert.All(table.Seats, static seat => Assert.Equal(100, seat.Ask(static () => GameManager.instance!.players.Min(static player => player.life))));

        table[1].Do(static () => Input.Release(Key.Space));
        table.RunUntil(() => table[0].Ask(static () => !Friend.isGuarding), within: 0.8);
        var before = table[0].Ask(static () => Friend.getPlayerHeadPosition());
        table[0].Do(StrikeFriend);
        table.Run(0.1);
        Assert.True(Vector3.Distance(before, table[0].Ask(static () => Friend.getPlayerHeadPosition())) > 0.2f, "He stands like a post.");
        table.Run(0.4);
        Assert.All(table.Seats, static seat => Assert.Equal(90, seat.Ask(static () => GameManager.instance!.players.Min(static player => player.life))));

        static void StrikeFriend()
        {
            var (head, from) = (Friend.getBodyByName("head")!, Friend.animator!.Object.Forward with { Y = 0 });
            new Blow(head, head.Object.Position, from * -60, 10) { By = PlayerBip.Local }.Land();
        }
    }

    /// <summary>A smaller one looks at his friend's chin, and would think that he misses.</summary>
    [Fact]
    public void AFistMeetsAFriendWhoseChinOneLooksAt()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new(1, 0, 0), Yaw.Turn(MathF.PI / 2), true));
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(new(3, 0, 0), Yaw.Turn(-MathF.PI / 2), true));
        table.Run(1);
        guest.Do(static () => Peer.LookAt(Friend.getBodyByName("head")!.Object.Position - Vector3.UnitY * 0.2f));
        table.Run(0.3);
        guest.Do(static () => Peer.Tap(Key.MouseRight));
        table.RunUntil(() => host.Ask(static () => PlayerBip.Local!.life) < 100, within: 1);
    }

    [Fact]
    public void WhoeverIsFelledByAFriendFliesAwayFromHim()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new(1, 0, 0), Yaw.Turn(MathF.PI / 2), true));
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(new(3.4f, 0, 0), Yaw.Turn(-MathF.PI / 2), true));
        table.Run(1.5);
        var before = guest.Ask(static () => PlayerBip.Local!.GetRootPosition());
        host.Do(static () =>
            new Blow(Friend.getBodyByName("head")!, Friend.getPlayerHeadPosition(), new(40, 0, 0), 100) { By = PlayerBip.Local }.Land());
        table.Run(2.5);
        Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => GameManager.instance!.players.Any(static player => player.isFallDown))));
        Assert.InRange(Vector3.Distance(before with { Y = 0 }, guest.Ask(static () => PlayerBip.Local!.GetRootPosition()) with { Y = 0 }), 1.5f,
            9);
        table.ExpectNoComplaints();
    }

    [Fact]
    public void AGuestIsWarnedOfTheBlowBehindHim()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new(-12, 0, -5), Quaternion.Identity, true));
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(new(4, 0, -2), Yaw.Turn(MathF.PI / 2), true));
        table.Run(1.5);
        host.Do(static () =>
        {
            var otis = Patron(Otis);
            Sparring.Face(otis, 3).SetTargetPlayer(Friend, true);
            otis.agent!.Warp(new(1, 0, -2));
        });
        table.Run(0.7);
        host.Do(static () => Patron(Otis).actions.startPunch(Patron(Otis).Offense[0], true));
        host.Do(static () => Patron(Otis).network!.SendStartPunch(Patron(Otis).Offense[0].name, Patron(Otis).Offense[0].range, Patron(Otis).Offense[0].body));
        table.RunUntil(() => guest.Ask(static () => Camera.Main!.Object.Child("glass")!.Children.Any(static c => c.Name == "threat" && c.IsActive)),
            within: 0.5);
        Assert.False(host.Ask(static () => Camera.Main!.Object.Child("glass")!.Children.Any(static c => c.Name == "threat" && c.IsActive)));
    }

    /// <summary>When he strikes, and when he flies.</summary>
    [Fact]
    public void WhatAPatronShoutsIsTheSameForFriends()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        host.Do(static () => Sparring.Face(Patron(Otis), 3));
        for (int blow = 0; blow < 3; blow++)
        {
            table.Run(0.5);
            host.Do(static () => Patron(Otis).StartAttack(static _ => true));
            table.Run(2);
        }
        host.Do(static () =>
            new Blow(Patron(Otis).getBodyByName("torso")!, HeadOf(Otis), new Vector3(0, 500, 700), 1) { Answer = BlowAnswer.Fall }.Land());
        table.Run(3);
        string heard = host.Ask(Heard);
        Assert.True(heard.Count(static line => line == '1') > 2, heard);
        Assert.Equal(heard, guest.Ask(Heard));

        static string Heard() => string.Concat(Patron(Otis).emotionSystem!.expression.AllLines.Select(static line => Hearsay.IsNews(line) ? '0' : '1'));
    }

    [Fact]
    public void AGuestFlingsAPatronThroughTheRoom()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        host.Do(static () =>
        {
            foreach (var other in GameManager.instance!.currentAliveEnemies.ToArray()) if (other.id != Otis) other.Object.Root.DestroyNow(); // in his way
        });
        host.Do(static () => Floor(Otis));
        host.Do(static () => Patron(Otis).enableDrag());
        host.Do(static () => Patron(Otis).leastLyingTime = 100);
        table.Run(1);
        guest.Do(static () => Peer.StandBefore(Patron(Otis).getBodyByName("torso")!.Object.Position, away: 2));
        table.Run(1);
        guest.Do(static () => MyHand.StartGrab(Patron(Otis).getBodyByName("torso")!.Object.Get<GrabbableEntity>()!));
        table.Run(1.5);
        guest.Do(static () => Peer.LookAt(FindRoom().AddY(7)));
        table.Run(0.5);
        guest.Do(static () => Input.Press(Key.E));
        table.Run(0.8);
        var from = host.Ask(static () => Patron(Otis).GetRootPosition());
        guest.Do(static () => Input.Release(Key.E));
        table.Run(0.3); // he has left his hand
        var stood = guest.Ask(static () => CameraRigs.trackingBase!.Position);
        table.RunUntil(() =>
        {
            guest.Do(static () => Peer.LookAt(Patron(Otis).GetRootPosition()));
            guest.Do(static () => Peer.Tap(Key.E));
            return Vector3.Distance(from, host.Ask(static () => Patron(Otis).GetRootPosition())) > 5;
        }, within: 1.5);
        Assert.InRange(Vector3.Distance(stood, guest.Ask(static () => CameraRigs.trackingBase!.Position)), 0, 0.3f); // nor runs after him
        table.ExpectNoComplaints();
    }

    /// <summary>Where the player has most of the floor before him.</summary>
    private static Vector3 FindRoom()
    {
        const float Far = 20; // units
        var feet = PlayerBip.Local!.GetRootPosition() with { Y = 0 };
        return Enumerable.Range(0, 16).Select(i => feet + Vector3.Transform(Vector3.UnitZ, Yaw.Turn(i * MathF.Tau / 16)) * Far)
            .MaxBy(place => NavMesh.Ray(feet, place, out var end) ? end.Distance : Far);
    }

    /// <summary>In the alley only those near a player get angry; his host may still stand at its beginning.</summary>
    [Fact]
    public void WhoeverGoesAheadAloneIsTakenOnToo()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.AlleyBar);
        table.Run(2);
        Assert.False(table[0].Ask(IsOttoNear));
        table[1].Do(static () =>
            GameManager.instance!.transferPlayerPosition(Otto.GetRootPosition() with { Y = 0 } + Vector3.UnitX * 5, Quaternion.Identity, true));
        table.RunUntil(() => table[0].Ask(IsOttoNear), within: 1);

        static bool IsOttoNear() => GameManager.instance!.Quarrel.IsEnemyOnRange(Otto);
    }

    /// <summary>In the alley somebody picks a quarrel with strangers: at the host's, where he lives, and nowhere else.</summary>
    [Fact]
    public void AGuestsCopiesPickNoQuarrelsOfTheirOwn()
    {
        using var table = Table.Of(2, scene: GameScene.AlleyBar);
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        host.Do(static () => GameManager.instance!.GameState = GameState.OutSide); // nobody there begins anything
        host.Do(static () => GameManager.instance!.currentAliveEnemies.ForEach(static patron => patron.setLife(40, false)));
        guest.Do(static () => (GameManager.instance!.GameState, GameManager.instance.Quarrel.aggressionMaxDistance) = (GameState.Starting, 200));
        guest.Do(static () => GameManager.instance!.StartCombat()); // he has walked up to somebody first
        table.Run(30);
        Assert.All(table.Seats, static seat =>
            Assert.Equal(40, seat.Ask(static () => GameManager.instance!.currentAliveEnemies.Max(static patron => patron.life))));
    }

    /// <summary>Friends box one another before it begins, and everybody has to reckon with the same life afterwards.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void EverybodyBeginsAFightUnhurt(int beginner)
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        foreach (var seat in table.Seats)
        {
            seat.Do(static () => GameManager.instance!.GameState = GameState.Starting);
            seat.Do(static () => GameManager.instance!.players.ForEach(static player => player.setLife(20, false)));
        }
        table[beginner].Do(static () => GameManager.instance!.StartCombat());
        if (beginner > 0) table[0].Do(static () => GameManager.instance!.StartCombat()); // he has come near somebody there, too
        table.Run(1);
        Assert.All(table.Seats, static seat => Assert.Equal(100, seat.Ask(static () => GameManager.instance!.players.Min(static player => player.life))));
    }

    /// <summary>Of two who stand before him he has chosen one. There alone arms count: a guard would fail, and hanging hands would save somebody.</summary>
    [Fact]
    public void FriendsSeeWhomAPatronMeans()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        foreach (var seat in table.Seats) seat.Do(static () => GameGlobeData.SetGodModeOn(true));
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new(0, 0, 0), Quaternion.Identity, true));
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(new(4, 0, 0), Quaternion.Identity, true));
        table.Run(1.5);
        host.Do(static () => Sparring.Face(Patron(Otis), 3));
        table.RunUntil(() => guest.Ask(static () => Patron(Otis).targetPlayer == Friend), within: 2);
        host.Do(static () => Patron(Otis).SetTargetPlayer(Friend));
        table.RunUntil(() => guest.Ask(static () => Patron(Otis).targetPlayer == PlayerBip.Local), within: 2);
    }

    [Fact]
    public void FriendsSeeTheGlassInTheHandThatThrowsIt()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        host.Do(static () => Sparring.Face(Patron(Otis), 3));
        table.Run(1);
        Assert.False(guest.Ask(HasGlass));
        host.Do(static () => Patron(Otis).switchAnimationFixedFade(HeldDrink.Throwing, (int)BipedalActions.stand_defense, true, 0, 0));
        table.RunUntil(() => guest.Ask(HasGlass), within: 0.5);
        table.RunUntil(() => !guest.Ask(HasGlass), within: 2);

        static bool HasGlass() => Patron(Otis).animator!.Bone("rHand").Child("drink") is { IsActive: true };
    }

    /// <summary>Whoever is struck in the middle of his blow turns to the other one. The first one's fists have to meet him all the same.</summary>
    [Fact]
    public void FistsDontPassThroughWhoeverHasTurnedToAFriend()
    {
        using var table = Table.Of(2);
        var host = table[0];
        table.Run(2);
        host.Do(static () => GameGlobeData.SetGodModeOn(true));
        host.Do(static () => Sparring.Face(Patron(Otis), 3).SetTargetPlayer(PlayerBip.Local));
        table.Run(0.5);
        host.Do(static () => Patron(Otis).StartAttack(static _ => true));
        table.RunUntil(() => host.Ask(Passes), within: 1);
        host.Do(static () => Patron(Otis).SetTargetPlayer(Friend));
        table.Run(3);
        Assert.False(host.Ask(Passes));

        static bool Passes() =>
            Physics.IsIgnored(PlayerBip.Local!.getBodyByName("rHand")!.Get<Collider>()!, Patron(Otis).getBodyByName("head")!.Get<Collider>()!);
    }

    private static EnemyBip Otto => GameManager.instance!.currentAliveEnemies.First(static patron => patron.realName == "Otto");

    [Fact]
    public void WhoeverHasFlooredOneOfThemFightsTheNext()
    {
        using var table = Table.Of(2);
        table.Run(2);
        table[0].Do(static () => GameManager.instance!.Quarrel.MakeEnemyAggressive(Patron(Otis)));
        table.Run(2);
        table[0].Do(static () => Patron(Otis).SetTargetPlayer(PlayerBip.Local));
        table[0].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => table[0].Ask(static () => Patron(Otis).targetPlayer == Friend), within: 15);
    }
}
