namespace LastOrders;

/// <summary>Scenery that is there in company, alone, or alone under a condition.</summary>
public sealed class ScenarioSpawner : Component
{
    public required SceneObject[] scenario;
    public bool spawnOnMultiplayer = true, spawnAlone = true;

    /// <summary>Victories that it takes alone; friends all have the same room.</summary>
    public int UnlockCondition;

    protected override void OnCreated()
    {
        bool isThere = GameGlobeData.isNetwork ? spawnOnMultiplayer
            : spawnAlone && (UnlockCondition == 0 || PlayerProgressionManager.instance.OrNull()?.checkUnlockCondition(UnlockCondition) == true);
        if (isThere) return;
        foreach (var part in scenario) part.Destroy();
    }
}

/// <summary>A piece of scenery that isn't meant for this machine: it is gone before its first frame.</summary>
public sealed class ScenarioDeletePc : Component
{
    protected override void OnStart() => Object.Destroy();
}

/// <summary>Only there for friends.</summary>
public sealed class HideObjectIfOffline : Component
{
    protected override void OnCreated()
    {
        if (!GameGlobeData.isNetwork) Object.Destroy();
    }
}
