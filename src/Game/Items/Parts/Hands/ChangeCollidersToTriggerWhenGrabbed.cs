namespace LastOrders;

/// <summary>Passes through everything while it is held: a magnifying glass, a long pole.</summary>
public sealed class ChangeCollidersToTriggerWhenGrabbed : Component
{
    public GrabbableEntity? grabbableEntity;
    public List<Collider> bodyColliders = [];

    protected override void OnStart()
    {
        if ((grabbableEntity ??= Get<GrabbableEntity>()) is not { } grip) return;
        grip.OnApplyGrab += () => SetFelt(true);
        grip.OnReleaseEntity += () => SetFelt(false);
    }

    private void SetFelt(bool value) => bodyColliders.ForEach(c => c.IsTrigger = value);
}
