namespace LastOrders;

/// <summary>What makes an item open to an effect. Effects and filters ask for the very same one, so there is one of each.</summary>
public class BaseItemProperty;

/// <summary>Something that one item can do to another for a while.</summary>
public abstract class EffectData
{
    /// <summary>It takes hold of items with one of these.</summary>
    public BaseItemProperty[] InteractiveProperties = [];

    public bool canApplyWhileGrabbed;

    /// <summary>It lasts for some seconds more after it was taken away.</summary>
    public bool persistAfterEffectRemoved;
    public float timeToPersist = 3;

    public bool InteractsWithProperty(BaseItemProperty property) => InteractiveProperties.Contains(property);

    public abstract EffectInstance GetNewEffectInstance(BaseItem? owner);
}
