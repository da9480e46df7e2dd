namespace LastOrders;

/// <summary>
/// The clock by which everything is cleared away: it has lain long enough, and nobody has seen it for a moment. What friends have, too, its
/// owner clears away for everybody, and when none of them sees it.
/// </summary>
public class BaseCameraBehaviour : Component
{
    /// <summary>Seconds that it lies before anybody asks, between two looks, and unseen until it goes.</summary>
    public float timeToEnableDestruction = 10, customUpdateTick = 0.2f, offCameraTimeLimit = 0.5f;

    private Routine? _customUpdate, _offCameraTimeRoutine;

    public bool IsVisible => Sight.IsInView(Object);

    /// <summary>Nobody has it, and nothing needs it.</summary>
    protected virtual bool CanBeDestroyedOffCamera => true;

    private bool IsUnseen => Get<ConduitEntity>() is { IsAttached: true } shared ? shared.IsOwner && !Sight.IsSeen(Object) : !IsVisible;

    protected override void OnStart() => StartFloorTimer(null);

    /// <param name="target">Not used: item events pass one along.</param>
    public void StartFloorTimer(object? target)
    {
        ResetDestroyRoutines(null);
        if (Object.IsActive) _customUpdate = Run(Watch()); // what falls from a mouth because it has gone off is already away
    }

    /// <inheritdoc cref="StartFloorTimer"/>
    public void ResetDestroyRoutines(object? target)
    {
        _customUpdate?.Stop();
        StopCountdown();
    }

    private IEnumerator<Wait> Watch()
    {
        yield return Wait.Seconds(timeToEnableDestruction);
        while (true)
        {
            yield return Wait.Seconds(customUpdateTick);
            if (CanBeDestroyedOffCamera && IsUnseen) _offCameraTimeRoutine ??= After(offCameraTimeLimit, () => Object.Destroy());
            else StopCountdown();
        }
    }

    private void StopCountdown()
    {
        _offCameraTimeRoutine?.Stop();
        _offCameraTimeRoutine = null;
    }
}

/// <summary>An item's time runs from when it is dropped until it is taken again.</summary>
public sealed class ItemCameraBehaviour : BaseCameraBehaviour
{
    public BaseItem? baseItem;

    protected override bool CanBeDestroyedOffCamera => baseItem.OrNull() is { canBeDestroyedOffCamera: true } item && !item.IsGrabbed();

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
}
