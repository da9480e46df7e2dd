namespace LastOrders;

/// <summary>A thing that does something, by the components that hang on its events.</summary>
public class BaseItem : Component
{
    public void InvokeItemAction(ItemComponent.ActivationEventType eventType, object? argument) { }
}
