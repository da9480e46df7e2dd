namespace LastOrders;

/// <summary>In here it matters to everybody, in every moment, where an item is.</summary>
public sealed class ItemNetworkSettingsArea : Component
{
    public bool ignoreMultiplayerIdle = true;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != Layers.PropsLayer) return;
        foreach (var item in other.Object.Root.GetAllBelow<ItemNetworkBehavior>(inactive: true)) item.SetIgnoreMultiplayerIdle(ignoreMultiplayerIdle);
    }
}
