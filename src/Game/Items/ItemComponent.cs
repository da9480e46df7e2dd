namespace LastOrders;

/// <summary>One ability of an item, switched on and off by its events.</summary>
public abstract class ItemComponent : Component
{
    public enum ActivationEventType { OnGrab, OnDrop, OnTakeDamage, OnCauseDamage = 4 }
}
