namespace LastOrders;

/// <summary>For what only makes sense with others: it isn't there for a single player.</summary>
public sealed class HideObjectIfOffline : Component
{
    protected override void OnCreated()
    {
        if (!GameGlobeData.isNetwork) Object.Destroy();
    }
}
