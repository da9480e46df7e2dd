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

    private bool IsLeftToHost => OnlyHostAuthority && IsGuest;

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
