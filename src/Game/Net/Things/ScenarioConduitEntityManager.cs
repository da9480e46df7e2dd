namespace LastOrders;

/// <summary>Knows when everything is there that stands in a venue from the beginning.</summary>
public sealed class ScenarioConduitEntityManager : Component
{
    public static bool EverythingLoaded;

    static ScenarioConduitEntityManager() => World.Renews(typeof(ScenarioConduitEntityManager));

    protected override void OnCreated()
    {
        EverythingLoaded = true;
        GameManager.ServerScenarioConduitEntitysLoaded = !GameGlobeData.isNetwork;
    }

    protected override void OnStart()
    {
        if (Conduit.IsHost) GameManager.instance.OrNull()?.SendConduitEntitiesLimit();
    }
}
