using LastOrders.Content;
using LastOrders.Rehearsals;

namespace LastOrders.Tests;

/// <summary>Nights that are played together over a bad line. Seat 0 is the host's.</summary>
public sealed class CompanyTests
{
    private const int Otis = 0, Mia = 2;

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
        Content(table);
    }

    /// <summary>The blow was told after the fall, and on his friends' screens he reeled there, half a step above the floor.</summary>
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
                Answer = BlowAnswer.Fall, Kind = BlowKind.Thing, By = GameManager.instance!.playerBip,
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
        table[0].Do(static () => GameManager.instance!.MakeEnemyAggressive(Patron(Otis)));
        table.Run(3);
        table[0].Do(static () => new Blow(Patron(Otis).getBodyByName("torso")!, HeadOf(Otis), new Vector3(90, 0, 130), 2).Land());
        table.RunUntil(() => table[1].Ask(static () => Patron(Otis).bipedIK!.LeftFoot.PositionWeight > 0), within: 1);
        table.RunUntil(() =>
            table.Seats.All(static seat => seat.Ask(static () => Patron(Otis) is { isHurting: false, isFallDown: false, marionette.PinWeight: > 0 })),
                within: 15);
        table.Run(0.5);
        Assert.All(table.Seats,
            static seat =>
            Assert.Equal((0, 0),
                seat.Ask(static () => ((int)Patron(Otis).bipedIK!.LeftFoot.PositionWeight, (int)Patron(Otis).bipedIK!.RightFoot.PositionWeight))));
        Content(table);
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

        table[0].Do(static () => GameManager.instance!.MakeEnemyAggressive(Patron(Otis)));
        table[0].Do(static () => Patron(Otis).SetTargetPlayer(Friend));
        table.RunUntil(() => table[1].Ask(static () => GameManager.instance!.playerBip!.isFallDown), within: 60);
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
            new Blow(head, head.Object.Position, from * -60, 10) { By = GameManager.instance!.playerBip }.Land();
        }
    }

    [Fact]
    public void WhoeverHasFlooredOneOfThemFightsTheNext()
    {
        using var table = Table.Of(2);
        table.Run(2);
        table[0].Do(static () => GameManager.instance!.MakeEnemyAggressive(Patron(Otis)));
        table.Run(2);
        table[0].Do(static () => Patron(Otis).SetTargetPlayer(GameManager.instance!.playerBip));
        table[0].Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.RunUntil(() => table[0].Ask(static () => Patron(Otis).targetPlayer == Friend), within: 15);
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
            night.MakeEnemyAggressive(Patron(Otis));
        });
        table.Run(2);
        foreach (var seat in table.Seats) seat.Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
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
        foreach (var seat in table.Seats) seat.Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.GameState) == GameState.PlayerKO, within: 10);
        var late = table.Join();
        table.RunUntil(() => table.Seats.All(static seat => seat.Ask(static () => Peer.IsReady && GameManager.instance!.GameState == GameState.Fighting)), within: 20);
        Assert.False(late.Ask(static () => GameManager.instance!.playerBip!.isFallDown));
    }

    /// <summary>Nobody lifts him up yet.</summary>
    [Fact]
    public void ABeginnerWhoWaitsForFriendsHasHisHelmetAndTheySeeIt()
    {
        using var table = Table.Of(1, Wire.Bad());
        table[0].Do(static () => PlayerProgressionManager.instance!.knowsHisWay = false);
        table[0].Do(static () => GameManager.instance!.RestartBar());
        table.Run(4);
        table.RunUntil(() => table[0].Ask(static () => Peer.IsReady && BaseWearable.Of(GameManager.instance!.playerBip!).Any()), within: 60);
        var friend = table.Join();
        table.RunUntil(() => friend.Ask(static () => Peer.IsReady && BaseWearable.Of(Friend).Any()), within: 60);
        Assert.False(friend.Ask(static () => BaseWearable.Of(GameManager.instance!.playerBip!).Any()));
    }

    [Fact]
    public void AHostWhomNobodyVisitsTriesAgainAtOnce()
    {
        using var table = Table.Of(1);
        table[0].Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.KnockOut.CanGiveUp), within: 10);
        int night = table[0].Ask(static () => GameManager.instance!.GetHashCode());
        table[0].Do(static () => Peer.Tap(Key.Tab));
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance.OrNull()?.GetHashCode() ?? 0) is var now && now != 0 && now != night, within: 10);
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

        static bool IsOttoNear() => GameManager.instance!.IsEnemyOnRange(Otto);
    }

    private static EnemyBip Otto => GameManager.instance!.currentAliveEnemies.First(static patron => patron.realName == "Otto");

    /// <summary>Nothing happens there, and he would try every door of the street.</summary>
    [Fact]
    public void AGuestInADoorReadsThatHisHostGoesFirst()
    {
        using var table = Table.Of(2, scene: GameScene.MainMenu);
        table[1].Do(static () => GameManager.instance!.transferPlayerPosition(
            Scenes.FindAll<BarLoader>().First(static door => door is { isLocked: false, destination: GameScene.ModernBar }).Object.Position with { Y = 0 },
            Quaternion.Identity, false));
        table.RunUntil(() => table[1].Ask(static () => Scenes.Find<Lessons>()?.Card is { } card && card.Text.Contains("Your host")), within: 30);
        Assert.Equal(GameScene.MainMenu, table[1].Ask(static () => GameGlobeData.currentScene));
    }

    [Fact]
    public void OneReadsWhoComesAndGoesButNotWhoGoesOnWithEverybody()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.RunUntil(() => table[0].Ask(static () => Read().Contains("is here")), within: 5);
        table.RunUntil(() => table.Seats.All(static seat => seat.Ask(static () => Read() == "")), within: 10);
        table[0].Do(static () => SceneLoader.LoadScene(GameScene.SaloonBar, 0));
        double arrived = double.MaxValue;
        table.RunUntil(() =>
        {
            Assert.All(table.Seats, static seat => Assert.Equal("", seat.Ask(Read)));
            if (arrived > table.Wire.Now && table.Seats.All(static seat => seat.Ask(static () => Peer.IsReady && GameGlobeData.currentScene == GameScene.SaloonBar)))
                arrived = table.Wire.Now;
            return table.Wire.Now > arrived + 3;
        }, within: 60);
        table.Leave(1);
        table.RunUntil(() => table[0].Ask(static () => Read().Contains("has left")), within: 3);

        static string Read() => Scenes.Find<Comings>()?.Card?.Text ?? "";
    }

    [Fact]
    public void TheHostsRulesHoldForWhoeverComesLaterAndOnlyThere()
    {
        using var table = Table.Of(1);
        table[0].Do(static () => GameGlobeData.SetWeaponsModeOn(true));
        var guest = table.Join();
        table.RunUntil(() => guest.Ask(static () => Peer.IsReady && GameGlobeData.GetWeaponsModeOn()), within: 60);
        guest.Do(static () => SceneLoader.Instance.DisconnectAndReturnToMenu());
        table.RunUntil(() => guest.Ask(static () => !Conduit.IsRunning && Peer.IsReady), within: 60);
        Assert.False(guest.Ask(GameGlobeData.GetWeaponsModeOn));
    }

    /// <summary>It would end the fight for all of them.</summary>
    [Fact]
    public void AHostInTheDoorIsAskedBeforeHeTakesHisFriendsAlong()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[0].Do(static () => GameManager.instance!.transferPlayerPosition(Scenes.Find("exit")!.Position with { Y = 0 }, Quaternion.Identity, false));
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.playerBip!.phoneMenu.OrNull() is
        { currentMenu: PhoneMenuType.Alert, currAlertType: AlertType.Teleport }), within: 3);
        table.Run(3);
        Assert.All(table.Seats, static seat => Assert.Equal(GameScene.ModernBar, seat.Ask(static () => GameGlobeData.currentScene)));
        table[0].Do(static () => GameManager.instance!.playerBip!.phoneMenu!.ButtonYes());
        table.RunUntil(() => table.Seats.All(static seat => seat.Ask(static () => Peer.IsReady && GameGlobeData.currentScene == GameScene.MainMenu)), within: 60);
    }

    /// <summary>A changed program could send that message at any time.</summary>
    [Fact]
    public void OnlyAfterTheNightCanAGuestAskForAnotherGo()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => DiscoveryManager.DiscoveryFound(DiscoveryID.Batz));
        table.Run(2);
        Assert.True(guest.Ask(static () => DiscoveryManager.DiscoveredAchievements.Any(static found => found.ID == DiscoveryID.Batz)));
        int night = host.Ask(static () => GameManager.instance!.GetHashCode());
        guest.Do(static () => GameManager.instance!.sendRestartEvent(true));
        table.Run(3);
        Assert.Equal(night, host.Ask(static () => GameManager.instance!.GetHashCode()));

        host.Do(static () => GameManager.instance!.CallVictory());
        table.RunUntil(() => guest.Ask(static () => ScoreManager.instance!.Scoreboard[0].HasToldWaysOn), within: 10);
        guest.Do(static () => Peer.Tap(Key.Tab));
        table.RunUntil(() => host.Ask(static () => GameManager.instance.OrNull()?.GetHashCode() ?? 0) is var now && now != 0 && now != night, within: 30);
        table.RunUntil(() => table.Seats.All(static seat => seat.Ask(static () => Peer.IsReady)), within: 60);
        Content(table);
    }

    /// <summary>He has fought for it as his host has.</summary>
    [Fact]
    public void AGuestsNightsCountAsBeatenAndTheNextBeginsAtNothing()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameManager.instance!.StartCombat());
        table.Run(0.5);
        guest.Do(static () => DiscoveryManager.DiscoveryFound(DiscoveryID.Batz));
        Assert.Equal((1, "New: Darts", "Batz", "Score so far: 100"), Won());

        host.Do(static () => GameManager.instance!.RestartBar());
        table.Run(3);
        table.RunUntil(() => table.Seats.All(static seat => seat.Ask(static () => Peer.IsReady)), within: 60);
        table.Run(1);
        host.Do(static () => GameManager.instance!.StartCombat());
        table.Run(0.5);
        Assert.Equal((2, "New: Kai", "1 / 31", "Score so far: 100"), Won());
        Content(table);

        (int, string, string, string) Won()
        {
            host.Do(static () => GameManager.instance!.CallVictory());
            table.RunUntil(() => guest.Ask(static () => GameManager.instance!.GameState) == GameState.GameEnd, within: 1);
            return guest.Ask(static () =>
            {
                var board = ScoreManager.instance!.Scoreboard[0];
                return (PlayerProgressionManager.instance!.barFinishCount, board.newPrize!.Text, board.newDiscoverables!.Text, board.Score!.Text);
            });
        }
    }

    [Fact]
    public void TheLastBoardHangsForFriendsToo()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.MainMenu);
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameGlobeData.setAllBarsFinished());
        host.Do(static () => SceneLoader.LoadScene(GameScene.MainMenu, 0));
        table.Run(2);
        table.RunUntil(() => table.Seats.All(static seat => seat.Ask(static () => ScoreManager.instance.OrNull()?.Scoreboard is [{ HasToldWaysOn: true }])),
            within: 60);
        guest.Do(static () => Peer.Tap(Key.Tab));
        table.Run(1);
        Assert.True(host.Ask(static () => GameGlobeData.getAllBarsFinished())); // the host decides
        guest.Do(static () => Peer.Tap(Key.Enter));
        table.RunUntil(() => !guest.Ask(static () => ScoreManager.instance!.scoreMenuShown), within: 5);
        Assert.True(host.Ask(static () => ScoreManager.instance!.scoreMenuShown));
        Content(table);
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

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void TheLastBlowStandsOnEveryBoard(int striker)
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[0].Do(static () =>
        {
            var night = GameManager.instance!;
            night.StartCombat();
            night.hasAgressionString = false;
            night.defeatedEnemies = night.getTotalEnemiesToBeat() - 1;
            foreach (var guest in night.currentAliveEnemies) guest.isBucketOnHead = guest.id != Otis; // they sit this one out
        });
        table.Run(1.5);
        table[striker].Do(static () => Strike(Otis, 5));
        table.Run(1);
        table[striker].Do(static () => Strike(Otis));
        // his friends take a moment to see that it is over
        table.RunUntil(() => table.Seats.All(static s => s.Ask(static () => GameManager.instance!.GameState) == GameState.GameEnd), within: 6);
        Assert.All(table.Seats, static seat => Assert.Equal(("Hits landed: 2", "KOs: 1"), seat.Ask(Board)));

        table[0].Do(static () => Strike(Otis));
        table.Run(1.5);
        Assert.All(table.Seats, static seat => Assert.Equal(("Hits landed: 2", "KOs: 1"), seat.Ask(Board)));

        static (string, string) Board()
        {
            var board = ScoreManager.instance!.Scoreboard[0];
            return (board.gameHitsLabel!.Text, board.gameKOsLabel!.Text);
        }

        static void Strike(int id, int damage = 100) =>
            new Blow(Patron(id).getBodyByName("head")!, HeadOf(id), new Vector3(0, 20, 60), damage) { By = GameManager.instance!.playerBip, Scores = true }
                .Land();
    }

    [Fact]
    public void NobodysBoardHangsBehindTheFriendBeforeHim()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new(-2, 0, -2.5f), Quaternion.Identity, true));
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(new(-2, 0, 0), Yaw.Turn(MathF.PI), true));
        table.Run(1);
        host.Do(static () => GameManager.instance!.StartCombat());
        table.Run(0.5);
        host.Do(static () => GameManager.instance!.CallVictory());
        table.Run(3);
        foreach (var seat in table.Seats)
        {
            var (board, friend) = seat.Ask(static () => (Ahead(ScoreManager.instance!.ScoreMenu!.Position), Ahead(Friend.GetRootPosition())));
            Assert.InRange(friend, 1.5f, 3.5f);
            Assert.InRange(board, 0.3f, friend - 0.5f);
        }

        static float Ahead(Vector3 place) => Vector3.Dot(place - Camera.Main!.Object.Position, Vector3.Normalize(Camera.Main.Object.Forward with { Y = 0 }));
    }

    /// <summary>By then he may have looked about, or was dragged elsewhere: the view comes back for it.</summary>
    [Fact]
    public void TheBoardComesDownAboveWhoeverLies()
    {
        using var table = Table.Of(2);
        table.Run(2);
        foreach (var seat in table.Seats) seat.Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.Run(9);
        table[1].Do(static () => Peer.LookAt(CameraRigs.cameraTransform!.Position + new Vector3(5, 3, 1)));
        table.RunUntil(() => table.Seats.All(static s => s.Ask(static () => ScoreManager.instance!.scoreMenuShown)), within: 12);
        table.Run(1);
        foreach (var seat in table.Seats)
        {
            var (board, body) =
                seat.Ask(static () =>
                    (Camera.Main!.ToPicture(ScoreManager.instance!.ScoreMenu!.Position),
                        Camera.Main.ToPicture(GameManager.instance!.playerBip!.GetRootPosition())));
            Assert.True(board is { Z: > 0, X: > 0.2f and < 0.8f, Y: > 0 } && body is { Z: > 0, X: > 0.2f and < 0.8f, Y: < 1 } && body.Y > board.Y + 0.25f,
                $"{board}, {body}");
        }
    }

    [Fact]
    public void WhoeverIsFelledByAFriendFliesAwayFromHim()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new(1, 0, 0), Yaw.Turn(MathF.PI / 2), true));
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(new(3.4f, 0, 0), Yaw.Turn(-MathF.PI / 2), true));
        table.Run(1.5);
        var before = guest.Ask(static () => GameManager.instance!.playerBip!.GetRootPosition());
        host.Do(static () =>
            new Blow(Friend.getBodyByName("head")!, Friend.getPlayerHeadPosition(), new(40, 0, 0), 100) { By = GameManager.instance!.playerBip }.Land());
        table.Run(2.5);
        Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => GameManager.instance!.players.Any(static player => player.isFallDown))));
        Assert.InRange(Vector3.Distance(before with { Y = 0 }, guest.Ask(static () => GameManager.instance!.playerBip!.GetRootPosition()) with { Y = 0 }), 1.5f,
            9);
        Content(table);
    }

    [Theory]
    [InlineData(2.2f)]
    [InlineData(4.5f)] // a few steps away: he runs there by himself
    public void AFallenFriendIsPulledToHisFeet(float away)
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        (string, string) Bearings() => (guest.Ask(static () => BearingOf(GameManager.instance!.playerBip!)), host.Ask(static () => BearingOf(Friend)));
        var before = Bearings();
        int bottle = host.Ask(static () =>
            (int)Conduit.Spawn(Barware.BeerBottle, Friend.getPlayerHeadPosition() + new Vector3(0, -1, 1.5f), Quaternion.Identity)!
                .Get<ConduitEntity>()!.NetworkId);
        table.Run(0.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(bottle)!.Get<GrabbableEntity>()!));
        table.Run(0.3);
        guest.Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.Run(3);
        Assert.True(host.Ask(static () => Friend.isFallDown));

        host.Do(() => Peer.StandBefore(ChestOfAFriend, away));
        table.Run(1);
        host.Do(static () => Peer.LookAt(Friend.getBodyByName("rUpperLeg")!.Object.Position + new Vector3(0.5f, 0, 0))); // roughly at whatever of him one sees
        table.Run(0.2);
        host.Do(static () => Peer.Tap(Key.E));
        table.RunUntil(() => !guest.Ask(static () => GameManager.instance!.playerBip!.isFallDown), within: 6);
        table.RunUntil(() => !host.Ask(static () => Friend.isFallDown), within: 0.3);
        Assert.True(guest.Ask(static () => DiscoveryManager.DiscoveredAchievements.Any(static found => found.ID == DiscoveryID.Toughz)));
        table.Run(0.5);
        Assert.Equal(before, Bearings()); // his legs kick nobody about, and his fists are fists
        Content(table);
    }

    /// <summary>Out cold he can't hold his phone, and his friend may have left the room for a while.</summary>
    [Fact]
    public void WhoeverIsPulledUpByNobodyMayGoHome()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameGlobeData.SetGodModeOn(true));
        table.Run(1);
        guest.Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.Run(8);
        guest.Do(static () => Peer.Tap(Key.Enter)); // he hasn't been told yet
        table.Run(14);
        Assert.True(guest.Ask(static () => GameGlobeData.isNetwork));
        guest.Do(static () => Peer.Tap(Key.Enter));
        table.RunUntil(() => guest.Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu" && !GameGlobeData.isNetwork), within: 30);
        Assert.Equal("SP_ModernBar", host.Ask(static () => Scenes.Active.Name));
    }

    [Fact]
    public void AGuestFlingsAPatronThroughTheRoom()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        host.Do(static () => Floor(Otis));
        host.Do(static () => Patron(Otis).enableDrag());
        host.Do(static () => Patron(Otis).leastLyingTime = 100);
        table.Run(1);
        guest.Do(static () => Peer.StandBefore(Patron(Otis).getBodyByName("torso")!.Object.Position, away: 2));
        table.Run(1);
        guest.Do(static () => MyHand.StartGrab(Patron(Otis).getBodyByName("torso")!.Object.Get<GrabbableEntity>()!));
        table.Run(1.5);
        guest.Do(static () => Peer.LookAt(new(0, 7, 0)));
        table.Run(0.5);
        guest.Do(static () => Input.Press(Key.E));
        table.Run(0.8);
        var from = host.Ask(static () => Patron(Otis).GetRootPosition());
        guest.Do(static () => Input.Release(Key.E));
        table.RunUntil(() => Vector3.Distance(from, host.Ask(static () => Patron(Otis).GetRootPosition())) > 5, within: 1.5);
        Content(table);
    }

    /// <summary>Or nobody could ever take it again, and whoever he dragged would never get up.</summary>
    [Fact]
    public void WhoeverLeavesLetsGoOfThingsAndPeople()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        guest.Do(static () => Peer.StandBefore(HeadOf(Otis), away: 2.2f));
        table.Run(1);
        int stool = host.Ask(static () =>
            (int)Conduit.Spawn(Furniture.BarStool, Friend.getPlayerHeadPosition() + new Vector3(0, -2, 1.5f),
                Quaternion.Identity)!.Get<ConduitEntity>()!.NetworkId);
        host.Do(static () => Floor(Otis));
        host.Do(static () => Patron(Otis).enableDrag());
        table.Run(0.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(stool)!.Get<GrabbableEntity>()!));
        guest.Do(static () => MyHand.otherHandEntityGrabber!.StartGrab(Patron(Otis).getBodyByName("torso")!.Get<GrabbableEntity>()!));
        table.RunUntil(() => host.Ask(() => Patron(Otis).isDragging && Peer.Thing(stool)!.Get<GrabbableEntity>()!.IsGrabbed), within: 1);
        table.Leave(1);
        table.RunUntil(() => host.Ask(() => !Patron(Otis).isDragging && !Peer.Thing(stool)!.Get<GrabbableEntity>()!.IsGrabbed), within: 1);
    }

    [Fact]
    public void IfTheLastWhoStoodLeavesTheOthersAreCountedOut()
    {
        using var table = Table.Of(2);
        table.Run(1);
        table[0].Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.Run(5);
        table.Leave(1);
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.GameState) == GameState.GameEnd, within: 14);
    }

    [Fact]
    public void WhoeverIsPulledUpByAFriendWhoLeavesLiesAsBefore()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        host.Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.Run(3);
        guest.Do(static () => Peer.StandBefore(ChestOfAFriend, away: 2.2f));
        table.Run(0.5);
        guest.Do(static () => MyHand.StartGrab(Friend.getBodyByName("torso")!.Get<GrabbableEntity>()!));
        table.RunUntil(() => host.Ask(static () => GameManager.instance!.playerBip!.isDragging), within: 1);
        table.Leave(1);
        table.RunUntil(() => host.Ask(static () => GameManager.instance!.playerBip is { isDragging: false, isFallDown: true }), within: 1);
    }

    /// <summary>Made to measure on the body that the others see, a moment later; and taken off again.</summary>
    [Fact]
    public void WhatSomebodyPutsOnIsSeenByHisFriend()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        host.Do(static () => GameManager.instance!.playerBip!.costumization!.SelectCustomizeItem(CustomizationItemsType.bracelet, 0));
        host.Do(static () => GameManager.instance!.playerBip!.costumization!.SelectCustomizeItem(CustomizationItemsType.tatto, 0));
        table.RunUntil(() => guest.Ask(static () => Wears("row") && Wears("tattoo")), within: 5);
        host.Do(static () => GameManager.instance!.playerBip!.costumization!.SelectCustomizeItem(CustomizationItemsType.bracelet, -1));
        table.RunUntil(() => guest.Ask(static () => !Wears("row") && Wears("tattoo")), within: 5);

        static bool Wears(string name) =>
            Friend.Object.Root.GetAllBelow<View>(inactive: true).Any(view => view.Object.Name == name || view.Object.Parent?.Name == name);
    }

    [Fact]
    public void WhoComesLaterSeesWhatHisFriendHasOnHisHead()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.SaloonBar);
        table.Run(2);
        table[1].Do(static () => Scenes.FindAll<HatProp>().First(static hat => !hat.isBeingWorn).PutOn(GameManager.instance!.playerBip!));
        table.RunUntil(() => table[0].Ask(static () => BaseWearable.Of(Friend).Any()), within: 1);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
        table.RunUntil(() => late.Ask(static () => GameManager.instance!.players.Exists(static player => BaseWearable.Of(player).Any())), within: 5);
    }

    /// <summary>Bodies that nobody plays tonight are out for a drink. Two of one kind, and nobody would know which is his friend.</summary>
    [Fact]
    public void NobodyMeetsHisFriendsTwin()
    {
        using var table = Table.Of(3, Wire.Bad(), GameScene.Carnival);
        table.Run(3);
        foreach (var seat in table.Seats) Assert.Equal("Kai, Paloma, Todd | Tracy", seat.Ask(Doubles));

        static string Doubles()
        {
            string[] bodies = [.. PlayerCharacterSelection.instance!.characters.Select(static one => one.characterPrefab.Name)];
            var patrons = Bipedal.Known.OfType<EnemyBip>().Where(static one => one.Exists()).Select(static one => one.realName);
            return string.Join(", ", GameManager.instance!.players.Select(static player => player.network!.Object.Name).Order())
                + " | " + string.Join(", ", patrons.Where(bodies.Contains).Order());
        }
    }

    /// <summary>Some systems open one that isn't there, and never hand on a sound.</summary>
    [Fact]
    public void WhoeverHasNoMicrophoneIsntShownToSpeak()
    {
        using var table = Table.Of(2);
        table[1].Do(static () => Microphone.Open = static _ => new MemoryStream());
        table.Run(2);
        Assert.False(table[1].Ask(static () => VoiceChat.instance!.IsOpen));
        Assert.False(table[0].Ask(static () => Friend.isTalking));
    }

    /// <summary>From where his head is, and only while he wants to be heard.</summary>
    [Fact]
    public void AGuestIsHeardByHisFriends()
    {
        using var table = Table.Of(3, Wire.Bad(), GameScene.MainMenu);
        var (host, guest, other) = (table[0], table[1], table[2]);
        guest.Do(static () => Microphone.Open = static listen => new Hummer(listen));
        guest.Do(static () => GameGlobeData.SetMultiplayerChatSettingOn(true));
        foreach (var seat in (Seat[])[host, other]) Assert.True(Comes(() => seat.Ask(static () => Loudness()) is > 0.05f and < 0.6f));
        Assert.True(Comes(() => host.Ask(static () => Hertz()) is > 180 and < 230));
        guest.Do(static () => GameManager.instance!.playerBip!.Voice!.Pitch = 1.7f); // he has breathed something
        Assert.True(Comes(() => host.Ask(static () => Hertz()) is > 310 and < 390));
        guest.Do(static () => GameGlobeData.SetMultiplayerChatSettingOn(false));
        Assert.True(Comes(() => host.Ask(static () => Loudness()) == 0));

        // Sound is packed and unpacked on threads of their own, and gathers before it is played.
        bool Comes(Func<bool> isSo)
        {
            for (int i = 0; i < 30; i++)
            {
                table.Run(1);
                Thread.Sleep(20);
                if (isSo()) return true;
            }
            return false;
        }

        static float Loudness() => Heard().Max();

        static float Hertz()
        {
            var heard = Heard();
            return heard.Zip(heard.Skip(1))
                .Count(static pair => pair.First < 0 && pair.Second >= 0) * (float)AudioClip.Rate
                / Math.Max(1, Array.FindLastIndex(heard, static sample => sample != 0));
        }

        static float[] Heard()
        {
            var samples = new float[24_000];
            foreach (var live in GameManager.instance!.players.Select(static player => player.Voice!.Clip?.Live).OfType<LiveSound>()) live.Read(samples);
            return samples;
        }
    }

    /// <summary>A microphone that hears somebody hum.</summary>
    private sealed class Hummer : IDisposable
    {
        private readonly Timer timer;
        private int at;

        public Hummer(Action<ReadOnlySpan<float>> listen) => timer = new(_ =>
        {
            float[] hum = new float[320];
            lock (this)
            {
                for (int i = 0; i < hum.Length; i++) hum[i] = 0.3f * MathF.Sin(at++ * 0.08f);
                listen(hum);
            }
        }, null, 0, 5);

        public void Dispose() => timer.Dispose();
    }

    /// <summary>Somebody plays alone, sees an open bar on his phone, and stands in it a moment later.</summary>
    [Fact]
    public void AnyFightIsFoundAndJoined()
    {
        using var table = Table.Of(1, scene: GameScene.MainMenu);
        var alone = table.Join(alone: true);
        table.RunUntil(() => alone.Ask(static () => Peer.IsReady), within: 30);
        alone.Do(static () => MultiplayerManager.instance!.CallJoinRandomRoomRoutine());
        table.RunUntil(() => alone.Ask(static () => Conduit.IsGuest && Peer.IsReady && Conduit.Connections.Count == 1), within: 30);
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.players.Count) == 2, within: 10);
    }

    /// <summary>Whoever invites opens his bar for it; the other's phone rings, and Yes is enough.</summary>
    [Fact]
    public void AnInvitationLeadsToTheFriendsBar()
    {
        using var friends = Table.Of(2, scene: GameScene.MainMenu, alone: true);
        var (ann, bob) = (friends[0], friends[1]);
        bob.Do(static () => Lobby.instance!.Look());
        ann.Do(static () => Lobby.instance!.Look());
        friends.RunUntil(() => ann.Ask(static () => Lobby.instance!.People.Count()) == 1, within: 3);
        ann.Do(static () => MultiplayerManager.instance!.inviteFriend(Lobby.instance!.People.First().Id));
        friends.RunUntil(() => bob.Ask(static () => GameManager.instance!.playerBip!.isPhoneVisible), within: 30);
        bob.Do(static () => GameManager.instance!.playerBip!.phoneMenu!.ButtonYes());
        friends.RunUntil(() => bob.Ask(static () => Conduit.IsGuest && Peer.IsReady && Conduit.Connections.Count == 1), within: 40);
    }

    [Fact]
    public void AThrownBottleBreaksForBoth()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        int bottle = host.Ask(static () =>
            (int)Conduit.Spawn(Barware.BeerBottle, Friend.getPlayerHeadPosition() + new Vector3(0, -1.5f, 0),
                Quaternion.Identity)!.Get<ConduitEntity>()!.NetworkId);
        table.RunUntil(() => guest.Ask(() => Peer.Thing(bottle) is not null), within: 0.3);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(bottle)!.Get<GrabbableEntity>()!));
        table.Run(1);
        Assert.True(host.Ask(() => Peer.Thing(bottle)!.Get<GrabbableEntity>()!.IsGrabbed));
        Assert.InRange(Vector3.Distance(host.Ask(() => Peer.Thing(bottle)!.Position), guest.Ask(() => Peer.Thing(bottle)!.Position)), 0, 0.3f);

        guest.Do(static () => Peer.LookAt(CameraRigs.cameraTransform!.Position - Vector3.UnitY + CameraRigs.cameraTransform.Forward * 3));
        table.Run(0.2);
        guest.Do(static () => Input.Press(Key.E));
        table.Run(0.6);
        guest.Do(static () => Input.Release(Key.E));
        table.RunUntil(() => guest.Ask(() => Peer.Thing(bottle) is null), within: 3);
        table.RunUntil(() => host.Ask(() => Peer.Thing(bottle) is null), within: 0.3);
        Content(table);
    }

    [Fact]
    public void AGuestsShotIsFiredByEverybodyAndHitsOnce()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        int gun = host.Ask(static () =>
            (int)Conduit.Spawn(Guns.Revolver, Friend.getPlayerHeadPosition() - Vector3.UnitY, Quaternion.Identity)!.Get<ConduitEntity>()!.NetworkId);
        table.RunUntil(() => guest.Ask(() => Peer.Thing(gun) is not null), within: 0.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(gun)!.Get<GrabbableEntity>()!));
        guest.Do(static () => Peer.StandBefore(HeadOf(Otis), away: 6)); // she stands alone
        table.Run(1);
        guest.Do(static () => Peer.LookAt(HeadOf(Otis)));
        table.Run(0.4);
        guest.Do(static () => Peer.LookAt(HeadOf(Otis)));
        table.Run(0.1);
        guest.Do(static () => Input.Press(Key.MouseRight));
        table.Run(0.1);
        guest.Do(static () => Input.Release(Key.MouseRight));
        table.RunUntil(() => host.Ask(static () => Patron(Otis).isFallDown), within: 0.7);
        table.Run(0.5);
        foreach (var seat in table.Seats) Assert.Equal(5, seat.Ask(() => Peer.Thing(gun)!.Get<GunController>()!.currentBulletCount));
        Content(table);
    }

    [Fact]
    public void WhatAGuestDoesWithAThingHappensOnceForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        int gun = host.Ask(static () =>
            (int)Conduit.Spawn(Catalogue.Named("CapGun"), Friend.getPlayerHeadPosition() - Vector3.UnitY,
                Quaternion.Identity)!.Get<ConduitEntity>()!.NetworkId);
        table.RunUntil(() => guest.Ask(() => Peer.Thing(gun) is not null), within: 0.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(gun)!.Get<GrabbableEntity>()!));
        table.Run(0.5);
        Assert.True(host.Ask(() => Peer.Thing(gun)!.Get<GrabbableEntity>()!.IsGrabbed));

        guest.Do(static () => MyHand.OnTriggerInputDown());
        table.Run(0.5);
        foreach (var seat in table.Seats) Assert.Equal(1, seat.Ask(() => Peer.Thing(gun)!.GetBelow<ProjectileEmitterComponent>()!.Activations));

        // a crate gives out bottles: the host makes them, and they come into the hand that asked
        int crate = host.Ask(static () => (int)Conduit.Spawn(Catalogue.Named("BeerCrate"),
            Friend.getPlayerHeadPosition() with { Y = 0.1f } + Vector3.UnitX * 2, Quaternion.Identity)!.Get<ConduitEntity>()!.NetworkId);
        table.RunUntil(() => guest.Ask(() => Peer.Thing(crate) is not null), within: 0.5);
        guest.Do(() => Peer.StandBefore(Peer.Thing(crate)!.Position, away: 1.8f));
        table.Run(0.6);
        guest.Do(() => Peer.LookAt(Peer.Thing(crate)!.Position + Vector3.UnitY * 0.5f));
        table.Run(0.2);
        guest.Do(static () => Peer.Tap(Key.Q));
        table.RunUntil(() =>
            guest.Ask(static () => GameManager.instance!.playerBip!.leftTEntityGrabber!.GetCurrentGrabbableEntity()?.Object.Name.Contains("Bottle") == true),
                within: 2);
        Content(table);
    }

    [Fact]
    public void WhoComesLaterSeesTheNightAsItIs()
    {
        using var table = Table.Of(2, Wire.Bad());
        var host = table[0];
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new Vector3(-25, 0, 0), Yaw.Turn(MathF.PI / 2), true));
        host.Do(static () => GameGlobeData.SetGodModeOn(true)); // Otis won't let the blow pass
        table.Run(2);
        int glass = host.Ask(static () => Peer.NumberOf("Pint")), bottle = host.Ask(static () => Peer.NumberOf("Beer"));
        host.Do(() => Peer.Thing(glass)!.Get<objectController>()!.ExplodeActivate(null));
        host.Do(() => Peer.Thing(bottle)!.Get<RigidBody>()!.Teleport(new Vector3(0, 0.05f, 2), Quaternion.Identity));
        host.Do(static () => Hurt(Otis));
        host.Do(static () => ScoreManager.instance!.AddHit());
        table.Run(6);

        table[1].Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());

        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => GameManager.instance.Exists()), within: 30); // on his way, and nobody tells him anything
        host.Do(static () => Patron(Mia).SetMarionetteActivated(true, false)); // where so many are awake, no blow wakes one more
        host.Do(static () => Floor(Mia));
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 30);
        late.Do(static () => GameGlobeData.SetGodModeOn(true));
        table.RunUntil(() => late.Ask(static () => GameManager.instance!.getEnemyWithID(Mia) is { isFallDown: true }), within: 1);
        table.Run(3);
        Assert.True(late.Ask(() => Peer.Thing(glass) is null));
        // somebody's foot may just have sent it across the floor: it ends where the host's does
        table.RunUntil(() => host.Ask(() => Peer.Thing(bottle)!.Get<RigidBody>()!.Velocity.Length()) < 0.1f
            && Vector3.Distance(late.Ask(() => Peer.Thing(bottle)!.Position), host.Ask(() => Peer.Thing(bottle)!.Position)) < 0.2f, within: 8);
        Assert.Equal(host.Ask(static () => GameManager.instance!.GameState), late.Ask(static () => GameManager.instance!.GameState));
        Assert.Equal(host.Ask(static () => ScoreManager.GameHits), late.Ask(static () => ScoreManager.GameHits));
        Assert.Equal((int)host.Ask(static () => Patron(Otis).life), (int)late.Ask(static () => Patron(Otis).life));
        Assert.InRange(Vector3.Distance(late.Ask(static () => Patron(Otis).GetRootPosition()), host.Ask(static () => Patron(Otis).GetRootPosition())), 0, 1);
        Assert.InRange(Vector3.Distance(late.Ask(static () => Patron(Mia).GetRootPosition()), host.Ask(static () => Patron(Mia).GetRootPosition())), 0, 0.6f);
        Assert.All(table.Seats, static seat => Assert.Equal("Otis", seat.Ask(static () => Patron(Otis).Object.Root.Name)));
        Assert.Equal(3, late.Ask(static () => GameManager.instance!.players.Count));
        Assert.Single(late.Ask(static () => GameManager.instance!.players.Where(static p => p.isFallDown).Select(static p => p.GetRootPosition().Y < 1)
            .ToArray()), true);
        Content(table);

        table.Leave(1);
        table.Run(1);
        Assert.Equal(2, host.Ask(static () => GameManager.instance!.players.Count(static p => p.Exists())));
        Assert.Equal(2, late.Ask(static () => GameManager.instance!.players.Count(static p => p.Exists())));
    }

    [Fact]
    public void EverybodyFollowsTheHostAndGoesHomeWithoutHim()
    {
        using var table = Table.Of(3, Wire.Bad());
        table.Run(1);
        table[0].Do(static () => GameManager.instance!.CallVictory());
        table.RunUntil(() => table.Seats.All(static s => s.Ask(static () => GameManager.instance!.GameState) == GameState.GameEnd), within: 0.5);

        table[0].Do(static () => SceneLoader.LoadScene(GameScene.MainMenu, 0));
        // nobody to wait for
        table.RunUntil(() => table.Seats.All(static s => s.Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu")), within: 8);
        table[0].Do(static () => SceneLoader.LoadScene(GameScene.DebugItems, 0));
        table.RunUntil(() => table.Seats.All(static s => s.Ask(static () => Peer.IsReady && Scenes.Active.Name == "ItemTestScene")), within: 30);
        table.RunUntil(() => table.Seats.All(static s => s.Ask(static () => GameManager.instance!.players.Count) == 3), within: 3);
        Content(table);

        table.Leave(0);
        foreach (int guest in (int[])[1, 2])
        {
            table.RunUntil(() => table[guest].Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu" && !GameGlobeData.isNetwork), within: 30);
            Assert.Equal("Todd", table[guest].Ask(static () => GameManager.instance!.playerBip!.Object.Root.Name)); // as before he was somebody's guest
        }
    }

    /// <summary>From the street, where they came after another night.</summary>
    [Fact]
    public void TheTaxiTakesFriendsToANightThatBegins()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1);
        table[0].Do(static () => GameManager.instance!.ReturnToMainMenu());
        table.RunUntil(() => table.Seats.All(static seat => seat.Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu")), within: 60);
        table[0].Do(static () => SceneLoader.LoadScene(GameScene.ModernBar, 0));
        table.RunUntil(() => table.Seats.All(static seat => seat.Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_ModernBar")), within: 60);
        table.Run(1);
        table[0].Do(static () => GameManager.instance!.StartCombat());
        table.RunUntil(() => table.Seats.All(static seat => seat.Ask(static () => GameManager.instance!.GameState) == GameState.Fighting), within: 1);
    }

    /// <summary>He has just left another one, and still sees a loading screen.</summary>
    [Fact]
    public void AHostWhoClosesWhileSomebodyComesInDoesntLeaveHimInTheDark()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1);
        var guest = table[1];
        guest.Do(static () => MultiplayerManager.instance!.connectHost($"{GameGlobeData.RoomInvitePrefix}_table"));
        table.RunUntil(() => guest.Ask(static () => Conduit.Connections.Count == 0), within: 5);
        table.RunUntil(() => guest.Ask(static () => Conduit.Connections.Count == 1), within: 10);
        table.Leave(0);
        table.RunUntil(() => guest.Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu" && !GameGlobeData.isNetwork), within: 60);
    }

    [Fact]
    public void FourLoseANightWhenNobodyStands()
    {
        using var table = Table.Of(4, Wire.Bad());
        table.Run(1);
        table[0].Do(static () => GameManager.instance!.StartCombat());
        table[0].Do(static () => ScoreManager.GameHits = 5);
        foreach (int one in (int[])[1, 3, 0]) table[one].Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.Run(18);
        Assert.All(table.Seats, static s => Assert.NotEqual(GameState.GameEnd, s.Ask(static () => GameManager.instance!.GameState)));

        table[0].HangsFor = 2; // the host drags his window
        table[2].Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.Run(12);
        Assert.All(table.Seats, static s => Assert.Equal(GameState.PlayerKO, s.Ask(static () => GameManager.instance!.GameState)));
        table.RunUntil(() => table.Seats.All(static s => s.Ask(static () => GameManager.instance!.GameState) == GameState.GameEnd), within: 6);
        table.Run(4);
        var boards = table.Seats.Select(static s => s.Ask(static () => 60 * ScoreManager.GameMinutes(false) + ScoreManager.GameSeconds(false))).ToArray();
        Assert.InRange(boards.Max() - boards.Min(), 0, 1);
        Assert.All(table.Seats, static s => Assert.EndsWith(" 5", s.Ask(static () => ScoreManager.instance!.Scoreboard[0].Score!.Text)));

        table[0].Do(static () => GameManager.instance!.RestartBar());
        table.RunUntil(() =>
            table.Seats.All(static s => s.Ask(static () => Peer.IsReady && GameManager.instance!.players.Count(static p => !p.isFallDown) == 4)), within: 30);
        Content(table);
    }

    [Fact]
    public void NobodyBelievesALiar()
    {
        using var table = Table.Of(3);
        var (host, friend, liar) = (table[0], table[1], table[2]);
        table.Run(2);
        string lives = host.Ask(static () => Peer.Standing()).Split(',')[0]; // the evening goes on meanwhile
        table.Wire.Forge = static (from, _, packet) => from == 2 ? [packet, .. Liar.Damage(packet, copies: 10)] : [packet];
        for (int i = 0; i < 150; i++)
        {
            liar.Do(static () => Liar.Speak(20));
            table.Step();
        }
        table.Wire.Forge = null;
        table.Run(2);
        string standing = host.Ask(static () => Peer.Standing());
        Assert.StartsWith(lives + ",", standing, StringComparison.Ordinal);
        Assert.Equal(standing, friend.Ask(static () => Peer.Standing()));
        Assert.Equal(2, host.Ask(static () => Conduit.Connections.Count));
        Assert.DoesNotContain(host.Ask(static () => Peer.Complaints), static line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    private static void Content(Table table)
    {
        string said = string.Join('\n', table.Seats.SelectMany(static seat => seat.Ask(static () => Peer.Complaints)));
        Assert.True(said == "", said);
    }

    // Called at a seat.

    private static EnemyBip Patron(int id) => GameManager.instance!.getEnemyWithID(id)!;
    private static void Hurt(int id) => new Blow(Patron(id).getBodyByName("head")!, HeadOf(id), new Vector3(0, 20, 60), 40).Land();
    private static void Floor(int id) =>
        new Blow(Patron(id).getBodyByName("torso")!, HeadOf(id), new Vector3(0, 0, 250), 1) { Answer = BlowAnswer.Fall }.Land();

    private static Vector3 HeadOf(int id) => Patron(id).getBodyByName("head")!.Object.Position;
    private static EntityGrabber MyHand => GameManager.instance!.playerBip!.rightEntityGrabber!;
    private static PlayerBip Friend => GameManager.instance!.players.First(static p => p.isNetworked);
    private static Vector3 ChestOfAFriend => Friend.getBodyByName("torso")!.Object.ToWorld(new Vector3(0, 0.9f, 0));

    /// <summary>What a knock-out takes from somebody.</summary>
    private static string BearingOf(PlayerBip body) =>
        $"{string.Join(' ', body.marionetteColliders.Where(static part => !part.IsTrigger).Select(static part => part.Object.Name))}, "
        + $"{body.marionette!.MuscleWeight}, {string.Join(' ', body.Grabbers.Select(hand => $"{hand.IsHandClosed} {body.GetHandGesture(hand.playerHand)}"))}";
}
