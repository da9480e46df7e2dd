namespace LastOrders;

/// <summary>
/// Tells the other peers what happened in the course of the night. Whoever acts does the work and sends; the others replay it.
/// Alone, nothing is sent: every operation here may be called at any time.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>The host has made everything that stands in the venue from the beginning.</summary>
    public static bool ServerScenarioConduitEntitysLoaded;

    private static bool Alone => !GameGlobeData.isNetwork;

    public void sendGameFinishEvent()
    {
        if (!Alone) GameFinishEvent.Post(GlobalTargets.AllClients, (int)GameGlobeData.currentScene);
    }

    public void sendGameEndEvent()
    {
        if (!Alone) GameEndEvent.Post();
    }

    public void CallBossMessage()
    {
        if (!Alone) BossStartAnticipation.Post();
    }

    public void BossStartFightMessage()
    {
        if (!Alone) BossStartFight.Post();
    }

    public void sendAddHitScore()
    {
        if (!Alone) AddHitScore.Post(GlobalTargets.OnlyServer);
    }

    public void sendAddKOScore()
    {
        if (!Alone && GameGlobeData.multiPlayerRole == MultiPlayerRole.client) AddKOScore.Post(GlobalTargets.OnlyServer);
    }

    public void sendDiscoveryFound(int id)
    {
        if (!Alone) DiscoveryFoundEvent.Post(id);
    }

    public void SendScoreboardDownEvent()
    {
        if (!Alone) OnFinalScoreboardDown.Post();
    }

    public void SendWeaponsModeEvent(bool isWeaponsModeOn)
    {
        if (!Alone) SetWeaponsMode.Post(isWeaponsModeOn);
    }

    public void SendConduitEntitiesLimit()
    {
        if (Alone) return;
        ServerScenarioConduitEntitysLoaded = true;
        ScenarioEntity.Post(true);
    }

    public bool AllEntitiesLoaded() => ScenarioConduitEntityManager.EverythingLoaded && ServerScenarioConduitEntitysLoaded;

    /// <summary>The entity that stands for a thing: on its object, or on the nearest one above it.</summary>
    private static ConduitEntity? EntityOf(Component? thing) => thing.OrNull()?.Object.GetAbove<ConduitEntity>();
}
