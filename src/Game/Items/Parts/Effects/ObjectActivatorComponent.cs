namespace LastOrders;

/// <summary>Shows something while it is on, and may hang it somewhere else as long. Either way can wait.</summary>
public sealed class ObjectActivatorComponent : BaseToggleComponent
{
    [Flags] public enum ActivatorType { None = 0, OnActived = 1, OnDeactivated = 2 }

    /// <summary>These wait: first until the item counts as switched, and then as long again until it is seen.</summary>
    public ActivatorType delayed;
    public float delaySecondsOnActived = 1, delaySecondsOnDeactivated = 1;

    public SceneObject? objectToActivate;

    /// <summary>While it is shown, this one hangs below the other.</summary>
    public SceneObject? transformToChange, newTransformParent;

    private Routine? switching, changing;
    private SceneObject? _startParent;

    protected override void OnCreated()
    {
        _startParent = transformToChange?.Parent;
        base.OnCreated();
    }

    public override void ActivateComponent(bool fromNetwork) => Switch(ActivatorType.OnActived, () => base.ActivateComponent(fromNetwork));
    public override void DeactivateComponent(bool fromNetwork) => Switch(ActivatorType.OnDeactivated, () => base.DeactivateComponent(fromNetwork));

    protected override void OnTargetSetActivate(bool val) => Later(ref changing, val ? ActivatorType.OnActived : ActivatorType.OnDeactivated, () => Change(val));

    /// <summary>What it had moved elsewhere goes with it.</summary>
    protected override void OnDestroyed()
    {
        if (transformToChange.Exists() && transformToChange.Parent != _startParent) transformToChange.Destroy();
    }

    private void Switch(ActivatorType way, Action now) => Later(ref switching, way, now);

    private void Later(ref Routine? pending, ActivatorType way, Action then)
    {
        pending?.Stop();
        if (!delayed.HasFlag(way) || baseItem is not { Object.IsActive: true } item) then();
        else pending = item.After(way == ActivatorType.OnActived ? delaySecondsOnActived : delaySecondsOnDeactivated, then);
    }

    private void Change(bool shown)
    {
        if (transformToChange.Exists() && newTransformParent is not null) transformToChange.SetParent(shown ? newTransformParent : _startParent);
        objectToActivate.OrNull()?.SetActive(shown);
    }
}
