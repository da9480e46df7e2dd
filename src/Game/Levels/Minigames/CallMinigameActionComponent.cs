namespace LastOrders;

/// <summary>Starts, ends or resets a minigame when its item switches it on.</summary>
public sealed class CallMinigameActionComponent : ItemComponent
{
    public MinigameID minigameID;
    public MinigameAction actionToCall;

    /// <summary>Guests leave it to the host.</summary>
    public bool OnlyHostAuthority;

    /// <summary>For some seconds after an action it sends no other one.</summary>
    public bool useTimeLock;
    public float reactivationDelay = 3;

    public bool locked { get; private set; }

    private bool IsLeftToHost => OnlyHostAuthority && Conduit.IsGuest;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (locked || IsLeftToHost) return;
        if (useTimeLock) baseItem!.Run(WaitRespawn());
        if (baseItem!.Object.IsActive) baseItem.Run(TryInvokeMinigameAction());
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (!IsLeftToHost) base.DeactivateComponent(fromNetwork);
    }

    private IEnumerator<Wait> WaitRespawn()
    {
        locked = true;
        yield return Wait.Seconds(reactivationDelay);
        locked = false;
    }

    private IEnumerator<Wait> TryInvokeMinigameAction()
    {
        MinigameControlComponent? minigame;
        while (!MinigameManager.Find(minigameID, out minigame)) yield return Wait.Frame;
        minigame.InvokeMinigameEvent(actionToCall);
    }
}

/// <summary>Is switched on the first time that something happens in a minigame.</summary>
public sealed class ReceiveMinigameActionComponent : ItemComponent
{
    public MinigameID minigameID;
    public MinigameAction actionToBindTo;

    /// <summary>Guests leave it to the host.</summary>
    public bool OnlyHostAuthority;

    public MinigameControlComponent? minigameControl { get; private set; }

    private EventList? List => actionToBindTo switch
    {
        MinigameAction.start => minigameControl?.StartGame,
        MinigameAction.reset => minigameControl?.ResetGame,
        MinigameAction.win => minigameControl?.WinGame,
        MinigameAction.lose => minigameControl?.LoseGame,
        _ => null,
    };

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!(OnlyHostAuthority && Conduit.IsGuest)) baseItem!.Run(WaitForMinigame());
    }

    private IEnumerator<Wait> WaitForMinigame()
    {
        MinigameControlComponent? found;
        while (!MinigameManager.Find(minigameID, out found)) yield return Wait.Frame;
        minigameControl = found;
        List?.Add(AttachEvent);
    }

    /// <summary>Every peer hears it of its own game.</summary>
    public void AttachEvent() => ActivateComponent(fromNetwork: true);

    public void DetachEvent() => List?.Remove(AttachEvent);

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        DetachEvent();
    }
}

/// <summary>The score on a board, from its first change on.</summary>
public sealed class MinigameScoreDisplay : Component
{
    public TextView? textMesh;
    public string DefaultText = "SCORE";
    public MinigameID minigameID;

    protected override void OnStart() => Run(Listen());

    private IEnumerator<Wait> Listen()
    {
        MinigameControlComponent? minigame;
        while (!MinigameManager.Find(minigameID, out minigame)) yield return Wait.Frame;
        minigame.OnChangeScore.Add(OnScoreUpdate);
    }

    public void OnScoreUpdate(int score)
    {
        if (textMesh is not null) textMesh.Text = $"{YOX_LanguageSystem.Sign(DefaultText)}\n{score}";
    }
}
