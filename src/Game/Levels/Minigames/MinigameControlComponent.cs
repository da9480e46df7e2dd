using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>
/// The rules that all minigames share: how it stands, what wins it, and how long one has. It tells its own listeners and, by its item's
/// events, the item's other components. Switched on, it is played.
/// </summary>
public sealed class MinigameControlComponent : ItemComponent
{
    public MinigameState minigameState;
    public int currentScore;

    /// <summary>The score that wins is what all its targets are worth together, and not <see cref="winScore"/>.</summary>
    public bool autoWinScore = true;

    public int winScore;

    /// <summary>Without one there is time for ever.</summary>
    public DelayComponent? timeLimitComponent;

    public MinigameID miniGameID;

    public EventList StartGame = new(), ResetGame = new(), WinGame = new(), LoseGame = new(), OnScoreIncrease = new();

    /// <summary>Gets the new total.</summary>
    public EventList<int> OnChangeScore = new();

    public bool IsPlaying => minigameState == MinigameState.playing;

    protected override void OnCreated()
    {
        if (autoWinScore) winScore = 0;
        base.OnCreated();
        timeLimitComponent?.onDelayFinishedEvents.Add(OnLoseGame);
        baseItem!.Run(RegisterMinigame());
    }

    private IEnumerator<Wait> RegisterMinigame()
    {
        while (!MinigameManager.instance.Exists()) yield return Wait.Frame;
        MinigameManager.instance.AddMinigame(this, (int)miniGameID);
    }

    public void InvokeMinigameEvent(MinigameAction action)
    {
        if (action != MinigameAction.start) CallAnalyticsEvent(action);
        switch (action)
        {
            case MinigameAction.start: SetMinigameState(MinigameState.starting); break;
            case MinigameAction.reset: CallResetGame(); break;
            case MinigameAction.win: SetMinigameState(MinigameState.win); break;
            case MinigameAction.lose: SetMinigameState(MinigameState.lose); break;
        }
    }

    public void SetMinigameState(MinigameState newMinigameState)
    {
        minigameState = newMinigameState;
        switch (newMinigameState)
        {
            case MinigameState.starting:
                StartGame.Invoke();
                Raise(OnGameStart);
                break;
            case MinigameState.win:
                Raise(OnGameWin);
                WinGame.Invoke();
                break;
            case MinigameState.lose:
                LoseGame.Invoke();
                Raise(OnGameLose);
                break;
        }
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        minigameState = MinigameState.playing;
    }

    /// <summary>Whoever comes in the middle of a game has no part in it: he plays the next one.</summary>
    internal override void FindOn() => SetComponentActivated(true);

    /// <summary>Targets that come back now announce again what they are worth.</summary>
    public void CallResetGame()
    {
        currentScore = 0;
        if (autoWinScore) winScore = 0;
        ResetGame.Invoke();
        Raise(OnGameReset);
        minigameState = MinigameState.playing;
    }

    public void AddScore() => AddScore(1);

    public void AddScore(int scoreVal)
    {
        if (!IsPlaying) return;
        currentScore += scoreVal;
        OnChangeScore.Invoke(currentScore);
        OnScoreIncrease.Invoke();
        CallAnalyticsEvent(MinigameAction.score);
        if (currentScore >= winScore) OnWinGame();
    }

    public void AddRequiredScore(int score)
    {
        if (autoWinScore) winScore += score;
    }

    public void OnWinGame()
    {
        if (!IsPlaying) return;
        SetMinigameState(MinigameState.win);
        Log.Info("Minigame", $"Victory on minigame {miniGameID}");
    }

    public void OnLoseGame()
    {
        if (!IsPlaying) return;
        SetMinigameState(MinigameState.lose);
        DeactivateComponent();
        Log.Info("Minigame", $"Defeat on minigame {miniGameID}");
    }

    public void CallAnalyticsEvent(MinigameAction action) => AnalyticsManager.Instance.OrNull()?.SendMinigameEvent(miniGameID, action);
}

public enum MinigameID { shootingRange, highStriker, bigTeeth, basketballStand, archeryRange, waterGun, whackAMole, baloonDart }

public enum MinigameState { idle, starting, playing, ending, win, lose }

public enum MinigameAction { start, reset, win, lose, score }

/// <summary>Where a venue's minigames are found: their parts know only what they belong to.</summary>
public sealed class MinigameManager : Component
{
    public readonly Dictionary<MinigameID, MinigameControlComponent> minigames = [];

    static MinigameManager() => World.Renews(typeof(MinigameManager));

    public static MinigameManager? instance { get; private set; }

    /// <summary>False while there is no such game, and when it is gone.</summary>
    public static bool Find(MinigameID id, [NotNullWhen(true)] out MinigameControlComponent? minigame) =>
        (minigame = instance.OrNull()?.minigames.GetValueOrDefault(id).OrNull()) is not null;

    protected override void OnCreated()
    {
        if (!instance.Exists()) instance = this;
    }

    public void AddMinigame(MinigameControlComponent minigame, int newID) => minigames[(MinigameID)newID] = minigame;
    public void AddScore(int score, int minigameID) => minigames.GetValueOrDefault((MinigameID)minigameID)?.AddScore(score);
    public void AddRequiredScore(int score, int minigameID) => Run(AddRequiredScoreRoutine(score, minigameID));

    /// <summary>Targets may be there before their game.</summary>
    public IEnumerator<Wait> AddRequiredScoreRoutine(int score, int minigameID)
    {
        var id = (MinigameID)minigameID;
        while (!minigames.ContainsKey(id)) yield return Wait.Frame;
        Log.Info("Minigame", $"Adding score binding to minigame{id}");
        minigames[id].AddRequiredScore(score);
    }
}
