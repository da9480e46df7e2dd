namespace LastOrders;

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
        if (!(OnlyHostAuthority && IsGuest)) baseItem!.Run(WaitForMinigame());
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
