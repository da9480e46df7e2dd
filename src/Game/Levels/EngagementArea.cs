namespace LastOrders;

/// <summary>Whoever walks in here is asking for it.</summary>
[Heeds(Layers.PlayerRole)]
public sealed class EngagementArea : Component
{
    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer == Layers.PlayerRole) GameManager.instance.OrNull()?.StartCombat();
    }
}
