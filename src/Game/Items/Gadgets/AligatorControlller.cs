/*
 * Listens to the item's collision event while enabled and passes the patron it hits on to the
 * run-away component.
 */
namespace LastOrders;

/// <summary>Tells the item's flight which patron it has just bitten.</summary>
public sealed class AligatorControlller : Component
{
    public required EnemyRunAwayComponent _enemyRunAwayComponent;

    private BaseItem _baseItem = null!;

    protected override void OnCreated() => _baseItem = Get<BaseItem>()!;
    protected override void OnEnabled() => _baseItem.Event(ItemComponent.ActivationEventType.OnCollisionEnter).Add(Bite);
    protected override void OnDisabled() => _baseItem.Event(ItemComponent.ActivationEventType.OnCollisionEnter).Remove(Bite);

    private void Bite(object? met)
    {
        // Only the first object met counts. Another payload, an empty array or an object without
        // an existing enemyBip leaves the patron chosen before in place.
        if (met is not SceneObject[] { Length: > 0 } things || things[0].Get<GrabbableEntity>()?.enemyBip.OrNull() is not { } enemy) return;
        Log.Info("Item", $"Enemy aligator {enemy.Object.Root.Name}");
        _enemyRunAwayComponent.enemyBip = enemy;
    }
}
