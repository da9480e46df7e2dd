namespace LastOrders;

/// <summary>Tells listeners of its own what happens in a minigame, wherever that one is.</summary>
public sealed class MinigameActionsBinder : ItemComponent
{
    public MinigameID minigameID;
    public EventList onStart = new(), onWin = new(), onLose = new(), onScoreIncrease = new(), onReset = new();

    public MinigameControlComponent? minigameController { get; private set; }

    /// <summary>Until the game is there.</summary>
    protected override void OnFrame() => Init();

    public void Init()
    {
        if (minigameID < 0 || !MinigameManager.Find(minigameID, out var game)) return;
        minigameController = game;
        game.StartGame.Add(OnStartEvent);
        game.WinGame.Add(OnWinEvent);
        game.LoseGame.Add(OnLooseEvent);
        game.OnScoreIncrease.Add(OnScoreIncreaseEvent);
        game.ResetGame.Add(OnResetEvent);
        Enabled = false;
    }

    public void DetachEvents()
    {
        if (minigameController.OrNull() is not { } game) return;
        game.StartGame.Remove(OnStartEvent);
        game.WinGame.Remove(OnWinEvent);
        game.LoseGame.Remove(OnLooseEvent);
        game.OnScoreIncrease.Remove(OnScoreIncreaseEvent);
        game.ResetGame.Remove(OnResetEvent);
    }

    protected override void OnDestroyed() => DetachEvents();

    public void OnStartEvent() => Tell(onStart, "StartEvent");
    public void OnWinEvent() => Tell(onWin, "WinEvent");
    public void OnLooseEvent() => Tell(onLose, "LoseEvent");
    public void OnScoreIncreaseEvent() => Tell(onScoreIncrease, "ScoreEvent");
    public void OnResetEvent() => Tell(onReset, "ResetEvent");

    private void Tell(EventList list, string name)
    {
        list.Invoke();
        Log.Info("Minigame", $"{minigameController!.Object.Root.Name}(ID: {minigameID}) is calling {name}");
    }
}
