using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Tests;

/// <summary>What the parts of a minigame tell each other, whatever it looks like.</summary>
public sealed class MinigameTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.DebugItems);
    private readonly List<string> told = [];

    public void Dispose() => night.Dispose();

    private T Item<T>(T part) where T : ItemComponent
    {
        var item = new BaseItem();
        foreach (var type in (ItemComponent.ActivationEventType[])[OnGameStart, OnGameWin, OnGameLose, OnGameReset])
            item.Event(type).Add(_ => told.Add(type.ToString()));
        Scenes.Add(new SceneObject(typeof(T).Name, item, part));
        night.Run(0.1);
        return part;
    }

    private MinigameControlComponent Game(int wins = 0, DelayComponent? limit = null) => Item(new MinigameControlComponent
    {
        miniGameID = MinigameID.whackAMole, autoWinScore = wins == 0, winScore = wins, timeLimitComponent = limit, activationEventList = [OnGameStart],
    });

    [Fact]
    public void FiveMolesWorthTwoWinWithTheLastOne()
    {
        var game = Game();
        var board = new TextView();
        Scenes.Add(new SceneObject("board", board, new MinigameScoreDisplay { minigameID = MinigameID.whackAMole, textMesh = board }));
        MinigameScoreAddComponent[] moles =
            [.. Enumerable.Range(0, 5).Select(_ => Item(new MinigameScoreAddComponent { minigameID = MinigameID.whackAMole, scoreValue = 2 }))];
        game.WinGame.Add(() => told.Add("WinGame"));
        game.AddScore(20);
        Assert.Equal((10, 0, ""), (game.winScore, game.currentScore, board.Text)); // nobody plays yet

        game.InvokeMinigameEvent(MinigameAction.start);
        told.Clear();
        foreach (var mole in moles)
        {
            mole.ActivateComponent();
            mole.ActivateComponent(); // hit twice, it counts once
        }
        Assert.Equal(["OnGameWin", "WinGame"], told);
        Assert.Equal("SCORE\n10", board.Text);
    }

    [Fact]
    public void TimeEndsOnlyWhatIsPlayed()
    {
        var limit = Item(new DelayComponent { delay = 1, activationEventList = [OnStart] });
        var game = Game(wins: 2, limit);
        game.InvokeMinigameEvent(MinigameAction.start);
        game.AddScore(2);
        limit.onDelayFinishedEvents.Invoke();
        Assert.Equal(MinigameState.win, game.minigameState);

        game.InvokeMinigameEvent(MinigameAction.reset);
        game.AddScore();
        limit.onDelayFinishedEvents.Invoke();
        Assert.Equal(("OnGameLose", false), (told[^1], game.isActivated));
        game.AddScore();
        Assert.Equal(1, game.currentScore);

        game.InvokeMinigameEvent(MinigameAction.reset);
        Assert.Equal((0, 2, MinigameState.playing), (game.currentScore, game.winScore, game.minigameState));
    }

    [Fact]
    public void AReceiverHearsOnlyTheFirstResetAndALockedButtonIsDeaf()
    {
        var game = Game(wins: 1);
        var receiver = Item(new ReceiveMinigameActionComponent { minigameID = MinigameID.whackAMole, actionToBindTo = MinigameAction.reset });
        var button = Item(new CallMinigameActionComponent { minigameID = MinigameID.whackAMole, actionToCall = MinigameAction.reset, useTimeLock = true });
        int resets = 0;
        game.ResetGame.Add(() => resets++);
        foreach (float wait in (float[])[1, 2.5f, 0])
        {
            button.ActivateComponent();
            night.Run(wait);
        }
        Assert.Equal((2, 3, 1), (resets, button.Activations, receiver.Activations));
    }

    [Theory]
    [InlineData(LampsPattern.flip_flop, 2, "11 00 11")]
    [InlineData(LampsPattern.alternade, 5, "10101 01010 10101")]
    [InlineData(LampsPattern.wave, 3, "100 010 001 100")]
    [InlineData(LampsPattern.wave_pingpong, 4, "1000 0100 0010 0001 0010 0100 1000")]
    [InlineData(LampsPattern.progress, 4, "1110 1110")]
    public void LampsFollowTheirPattern(LampsPattern pattern, int count, string expected)
    {
        var lamps = Enumerable.Range(0, count).Select(static _ => new GameLightComponent { meshON = new("on"), meshOFF = new("off") }).ToList();
        var row = new SceneObject("row", new BaseItem());
        foreach (var lamp in lamps)
        {
            var place = row.Add(new SceneObject("lamp", lamp));
            place.Add(lamp.meshON!);
            place.Add(lamp.meshOFF!);
        }
        row.Add(new GameLightGroup { lamps = lamps, defaultPattern = pattern, timeBetweenStates = 1, progress = 0.5f, activationEventList = [OnStart] });
        Scenes.Add(row);
        night.Run(0.5);
        List<string> seen = [];
        for (int i = 0; i <= expected.Count(' '); i++, night.Run(1))
            seen.Add(string.Concat(lamps.Select(static l => l.meshON!.ActiveSelf && !l.meshOFF!.ActiveSelf ? 1 : 0)));
        Assert.Equal(expected, string.Join(' ', seen));
    }
}
