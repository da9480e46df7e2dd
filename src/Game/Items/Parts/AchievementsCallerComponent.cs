namespace LastOrders;

/// <summary>Reports stunts when its event fires.</summary>
public sealed class AchievementsCallerComponent : ItemComponent
{
    public List<DiscoveryID> discoveries = [];

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        foreach (var id in discoveries) DiscoveryManager.DiscoveryFound(id, whose: PlayerBip.WhoMoved(Object));
    }
}
