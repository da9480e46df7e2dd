namespace LastOrders;

/// <summary>The object's own colliders pass through everything below it.</summary>
public sealed class IgnoreCollisionWithAllChildren : Component
{
    protected override void OnCreated() =>
        ZUPUtils.IgnoreCollisionBetweenColliderArray(Object.Components.OfType<Collider>(), Object.GetAllBelow<Collider>(inactive: true), true);
}
