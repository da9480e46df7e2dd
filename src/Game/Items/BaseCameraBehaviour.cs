namespace LastOrders;

/// <summary>
/// Removes what has lain long enough and is then out of the player's view. A countdown runs only while it is unseen; a look at
/// it or a hand stops it.
/// </summary>
public class BaseCameraBehaviour : Component
{
    /// <summary>Seconds on the floor before anybody asks, between two looks, and unseen until it goes.</summary>
    public float timeToEnableDestruction = 10, customUpdateTick = 0.2f, offCameraTimeLimit = 0.5f;

    private Routine? _customUpdate, _offCameraTimeRoutine;

    public bool IsVisible => Sight.IsInView(Object);

    protected virtual bool BlockOffCameraDestruction => IsVisible;
    protected virtual bool CanBeDestroyedOffCamera => true;

    /// <param name="target">Not used: item events pass one along.</param>
    public virtual void StartFloorTimer(object? target) => WatchAfter(timeToEnableDestruction);

    /// <inheritdoc cref="StartFloorTimer"/>
    public void ResetDestroyRoutines(object? target)
    {
        _customUpdate?.Stop();
        StopCountdown();
    }

    protected void WatchAfter(float seconds)
    {
        ResetDestroyRoutines(null);
        if (Object.IsActive) _customUpdate = Run(Watch(seconds)); // what falls from a mouth because it has gone off is already away
    }

    private IEnumerator<Wait> Watch(float later)
    {
        yield return Wait.Seconds(later);
        while (true)
        {
            yield return Wait.Seconds(customUpdateTick);
            if (BlockOffCameraDestruction || !CanBeDestroyedOffCamera) StopCountdown();
            else _offCameraTimeRoutine ??= After(offCameraTimeLimit, Remove);
        }
    }

    private void StopCountdown()
    {
        _offCameraTimeRoutine?.Stop();
        _offCameraTimeRoutine = null;
    }

    /// <summary>In company whoever owns it clears it away for everybody: hidden here, it would be in a friend's hand and not be seen.</summary>
    private void Remove()
    {
        if (Object.GetAbove<ConduitEntity>() is not { IsOwner: false }) Object.Destroy();
    }
}

/// <summary>An item's time runs from when it is dropped until it is taken again.</summary>
public sealed class ItemCameraBehaviour : BaseCameraBehaviour
{
    public BaseItem? baseItem;

    protected override bool BlockOffCameraDestruction => Sight.IsSeen(Object) || baseItem.OrNull()?.IsGrabbed() == true;
    protected override bool CanBeDestroyedOffCamera => baseItem.OrNull()?.canBeDestroyedOffCamera == true;

    protected override void OnCreated()
    {
        baseItem ??= Get<BaseItem>();
        if (baseItem is not null) baseItem.CameraBehaviour = this;
    }

    protected override void OnStart()
    {
        baseItem.OrNull()?.Event(ItemComponent.ActivationEventType.OnGrab).Add(ResetDestroyRoutines);
        baseItem.OrNull()?.Event(ItemComponent.ActivationEventType.OnDrop).Add(StartFloorTimer);
    }

    public override void StartFloorTimer(object? target)
    {
        if (CanBeDestroyedOffCamera) base.StartFloorTimer(target);
    }
}
