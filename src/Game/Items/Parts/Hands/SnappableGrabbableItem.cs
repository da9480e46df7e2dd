namespace LastOrders;

/// <summary>Fits into a <see cref="SnapGrabbableItemComponent"/>: a bolt, a pebble.</summary>
public sealed class SnappableGrabbableItem : Component
{
    public GrabbableEntity? grabbableEntity;

    protected override void OnCreated() => grabbableEntity ??= Get<GrabbableEntity>();
}
