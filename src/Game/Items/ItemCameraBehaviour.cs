namespace LastOrders;

/// <summary>An item's time runs from when it is dropped until it is taken again.</summary>
public sealed class ItemCameraBehaviour : BaseCameraBehaviour
{
    public BaseItem? baseItem;

    protected override bool BlockOffCameraDestruction => IsVisible || baseItem.OrNull()?.IsGrabbed() == true;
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
