namespace LastOrders;

/// <summary>Somebody big may come at the end. He isn't in town yet.</summary>
public sealed class BossManager : Component
{
    public static BossManager? instance;

    static BossManager() => World.Renews(typeof(BossManager));

    public bool activateBoss;
    public int bossCount;
    public EventList onBossAnticipation = new();

    protected override void OnCreated() => instance = this;

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }
}
