namespace LastOrders;

/// <summary>Tells others, by lists of its own, what happens in a minigame that it finds by number.</summary>
public sealed class MinigameActionsBinder : ItemComponent
{
    public MinigameID minigameID;

    public EventList onStart = new(), onWin = new(), onLose = new(), onScoreIncrease = new(), onReset = new();

    public MinigameControlComponent? minigameController { get; private set; }

    private string Game => $"{minigameController!.Object.Root.Name}(ID: {minigameID})";

    protected override void OnFrame() => Init();

    /// <summary>Tried in each frame until there is such a game.</summary>
    public void Init()
    {
        if (!MinigameManager.Find(minigameID, out var game)) return;
        minigameController = game;
        game.StartGame.Add(OnStartEvent);
        game.WinGame.Add(OnWinEvent);
        game.LoseGame.Add(OnLooseEvent);
        game.OnScoreIncrease.Add(OnScoreIncreaseEvent);
        game.ResetGame.Add(OnResetEvent);
        Enabled = false;
    }

    public void OnStartEvent() => Pass(onStart, "StartEvent");
    public void OnWinEvent() => Pass(onWin, "WinEvent");
    public void OnLooseEvent() => Pass(onLose, "LoseEvent");
    public void OnScoreIncreaseEvent() => Pass(onScoreIncrease, "ScoreEvent");
    public void OnResetEvent() => Pass(onReset, "ResetEvent");

    protected override void OnDestroyed() => DetachEvents();

    public void DetachEvents()
    {
        if (minigameController.OrNull() is not { } game) return;
        game.StartGame.Remove(OnStartEvent);
        game.WinGame.Remove(OnWinEvent);
        game.LoseGame.Remove(OnLooseEvent);
        game.OnScoreIncrease.Remove(OnScoreIncreaseEvent);
        game.ResetGame.Remove(OnResetEvent);
    }

    private void Pass(EventList list, string what)
    {
        list.Invoke();
        Log.Info("Minigame", $"{Game} is calling {what}");
    }
}

/// <summary>Counts whenever one of the parts on its list is switched on.</summary>
public sealed class ScoringComponent : CounterComponent
{
    public List<ItemComponent> ScoreAddingComponents = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var part in ScoreAddingComponents) part.activateEvents.Add(ActivateComponent);
    }
}
