using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>What the boards tell friends at the end of a night. Seat 0 is the host's.</summary>
public sealed class BoardCompanyTests
{
    private const int Otis = 0;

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
            night.Quarrel.hasAgressionString = false;
            night.defeatedEnemies = night.getTotalEnemiesToBeat() - 1;
            foreach (var guest in night.currentAliveEnemies) guest.isBucketOnHead = guest.id != Otis; // they sit this one out
        });
        table.Run(1.2);
        table[striker].Do(static () => Peer.StandBefore(HeadOf(Otis), away: 6));
        table.Run(0.3);
        table[striker].Do(static () => Strike(Otis, 5));
        table.Run(1);
        table[striker].Do(static () => Strike(Otis));
        // his friends take a moment to see that it is over
        table.RunUntil(() => table.All(static () => GameManager.instance!.GameState == GameState.GameEnd), within: 6);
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
            new Blow(Patron(id).getBodyByName("head")!, HeadOf(id), new Vector3(0, 20, 60), damage) { By = PlayerBip.Local, Scores = true }
                .Land();
    }

    /// <summary>In company nothing waits: his view moves on for the board, and the menu was left behind, askew and half out of the picture.</summary>
    [Fact]
    public void TheMenuHangsBesideTheBoardOfWhoeverLosesMeanwhile()
    {
        using var table = Table.Of(2);
        table.Run(2);
        table[0].Do(static () => GameManager.instance!.StartCombat());
        table[0].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table[1].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(0.5);
        table[1].Do(static () => Peer.Tap(Key.Escape));
        table.RunUntil(() => table[1].Ask(static () => ScoreManager.instance!.scoreMenuShown), within: 15);
        table.Run(2);
        var seen = table[1].Ask(static () => Camera.Main!.ToPicture(Scenes.Find("Pause")!.Position));
        Assert.True(seen is { Z: > 0, X: > 0.8f and < 0.9f, Y: > 0.45f and < 0.55f }, $"{seen}");
        table[1].Do(static () =>
        {
            var goOn = Camera.Main!.ToPicture(Scenes.Find("Pause")!.GetAllBelow<Button>()[0].Object.Position);
            Input.Pointer = new(goOn.X, goOn.Y);
        });
        table.Run(0.1);
        table[1].Do(static () => Peer.Tap(Key.MouseLeft));
        table.Run(0.3);
        Assert.Null(table[1].Ask(static () => Scenes.Find("Pause")?.Name));
    }

    /// <summary>Also the host's, and what a guest's victims do at the host's place.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(0, 1)]
    public void FriendsReadWhoseNewMoveItWas(int sees, int has)
    {
        using var table = Table.Of(2);
        table.Run(2);
        if (sees == has) table[sees].Do(static () => DiscoveryManager.DiscoveryFound(DiscoveryID.Batz, whose: PlayerBip.Local));
        else table[sees].Do(static () => DiscoveryManager.DiscoveryFound(DiscoveryID.Batz, whose: Friend));
        table.Run(0.5);
        string name = table[1 - has].Ask(static () => Friend.network!.state!.nameString!);
        Assert.StartsWith($"{name}: New move! Batz", table[1 - has].Ask(static () => Scenes.Find<NewMoves>()!.Card!.Text));
        Assert.StartsWith("New move! Batz", table[has].Ask(static () => Scenes.Find<NewMoves>()!.Card!.Text));
    }

    /// <summary>He would stand in a quiet bar, and wonder.</summary>
    [Fact]
    public void WhoeverComesWhenTheNightIsOverReadsHowItWent()
    {
        using var table = Table.Of(1);
        table.Run(2);
        table[0].Do(static () =>
        {
            GameManager.instance!.StartCombat();
            ScoreManager.GameHits = 7;
            PlayerBip.Local!.DealLethalDamage();
        });
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.GameState) == GameState.GameEnd, within: 30);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => ScoreManager.instance is { scoreMenuShown: true } night && night.Scoreboard[0].HasToldWaysOn), within: 60);
        var (hits, words, bars) = late.Ask(static () => (ScoreManager.instance!.Scoreboard[0].gameHitsLabel!.Text,
            ScoreManager.instance.Scoreboard[0].VictoryText!.Text, ScoreManager.TotalBarsConquered));
        Assert.Equal("Hits landed: 7", hits);
        Assert.StartsWith("This night was over before you came.", words);
        Assert.Equal(0, bars);
    }

    /// <summary>What was pulled off before he came, or came back, counts for him, too, even when all is lost in the end.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhoComesLateReadsTheSameSum(bool comesAfterTheEnd)
    {
        using var table = Table.Of(1);
        table.Run(2);
        table[0].Do(static () =>
        {
            GameManager.instance!.StartCombat();
            DiscoveryManager.DiscoveryFound(DiscoveryID.Batz);
            DiscoveryManager.DiscoveryFound(DiscoveryID.Hatz);
        });
        if (comesAfterTheEnd) Lose();
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
        table.Run(1);
        if (!comesAfterTheEnd) Lose();
        table.RunUntil(() => table.All(static () => ScoreManager.instance!.scoreMenuShown), within: 10);
        Assert.All(table.Seats, static seat => Assert.Equal((200, "moves 2 × 100"),
            seat.Ask(static () => (ScoreManager.BoardScore, ScoreManager.instance!.Scoreboard[0].sum!.Text.Split("  ")[1]))));

        void Lose() => table[0].Do(static () =>
        {
            GameManager.instance!.EndGame(false);
            GameManager.instance.sendGameEndEvent();
        });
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
        table.RunUntil(() => table.All(static () => Peer.IsReady), within: 60);
        table.Run(1);
        host.Do(static () => GameManager.instance!.StartCombat());
        table.Run(0.5);
        Assert.Equal((2, "New: Kai", "1 / 31", "Score so far: 100"), Won());
        table.ExpectNoComplaints();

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
        table.RunUntil(() => table.All(static () => ScoreManager.instance.OrNull()?.Scoreboard is [{ HasToldWaysOn: true }]),
            within: 60);
        guest.Do(static () => Peer.Tap(Key.Tab));
        table.Run(1);
        Assert.True(host.Ask(static () => GameGlobeData.getAllBarsFinished())); // the host decides
        guest.Do(static () => Peer.Tap(Key.Enter));
        table.RunUntil(() => !guest.Ask(static () => ScoreManager.instance!.scoreMenuShown), within: 5);
        Assert.True(host.Ask(static () => ScoreManager.instance!.scoreMenuShown));
        table.ExpectNoComplaints();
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
        foreach (var seat in table.Seats) seat.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(9);
        table[1].Do(static () => Peer.LookAt(CameraRigs.cameraTransform!.Position + new Vector3(5, 3, 1)));
        table.RunUntil(() => table.All(static () => ScoreManager.instance!.scoreMenuShown), within: 12);
        table.Run(1);
        foreach (var seat in table.Seats)
        {
            var (board, body) =
                seat.Ask(static () =>
                    (Camera.Main!.ToPicture(ScoreManager.instance!.ScoreMenu!.Position),
                        Camera.Main.ToPicture(PlayerBip.Local!.GetRootPosition())));
            Assert.True(board is { Z: > 0, X: > 0.2f and < 0.8f, Y: > 0 } && body is { Z: > 0, X: > 0.2f and < 0.8f, Y: < 1 } && body.Y > board.Y + 0.25f,
                $"{board}, {body}");
        }
    }
}
