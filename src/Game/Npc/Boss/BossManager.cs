namespace LastOrders;

/// <summary>Somebody big may come at the end: he is announced, made behind his door, let out, and beaten.</summary>
public sealed class BossManager : Component
{
    public static BossManager? instance;

    static BossManager() => World.Renews(typeof(BossManager));

    /// <summary>This venue ends with one.</summary>
    public bool activateBoss;

    /// <summary>1 once he has been called.</summary>
    public int bossCount;

    /// <summary>Where he is made, and where he walks to first.</summary>
    public SceneObject? bossSpawnPos, bossInitialWalkPos;

    public Template? bossPrefab;
    public EventList onBossAnticipation = new(), onBossIntroStart = new(), onBossFightStart = new(), onBossDefeat = new();
    public EventList<int> onBattleStageChange = new();

    private bool isOut, isBeaten;

    public SceneObject? bossObject { get; private set; }

    /// <summary>He, once he has been made; there may be other agents about.</summary>
    public static AIAgent? Boss => instance.OrNull()?.bossObject.OrNull()?.GetBelow<AIAgent>();

    /// <summary>What holds him together.</summary>
    public static BossActionController? Machine => Boss?.actionController as BossActionController;

    protected override void OnCreated()
    {
        if (instance.Exists() && instance != this)
        {
            Destroy();
            return;
        }
        instance = this;
        if (activateBoss) GameGlobeData.useBoss = true;
    }

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    /// <summary>He waits unseen. Played together, the host makes him for everybody.</summary>
    public void SpawnBoss()
    {
        if (bossPrefab is null || bossSpawnPos.OrNull() is not { } place || bossObject.Exists()) return;
        if (!GameGlobeData.isNetwork) bossObject = bossPrefab.Make(place.Position, place.Rotation);
        else
        {
            GameManager.instance.OrNull()?.BossStartFightMessage();
            if (Conduit.IsHost) bossObject = AINetworkController.Make(place.Position, place.Rotation);
        }
        Run(Hide());
    }

    private IEnumerator<Wait> Hide()
    {
        yield return Wait.Step;
        if (!isOut) bossObject.OrNull()?.SetActive(false);
    }

    /// <summary>Somebody comes up to his door.</summary>
    public void StartBossFightIntro() => onBossIntroStart.Invoke();

    /// <summary>His door is open.</summary>
    public void enableBoss()
    {
        if (!isOut) onBossFightStart.Invoke();
        isOut = true;
        if (!bossObject.Exists()) return;
        bossObject.SetActive(true);
        bossObject.GetBelow<AIAgent>()?.EnableAI();
    }

    public void CallBossDefeat()
    {
        if (isBeaten) return;
        isBeaten = true;
        GameManager.instance.OrNull()?.OnBossDefeat();
        onBossDefeat.Invoke();
    }

    /// <summary>Whatever becomes of him, the night goes on: hidden he is called back, and gone he is beaten.</summary>
    protected override void OnFrame()
    {
        if (!isOut || isBeaten || GameGlobeData.isNetwork) return;
        if (!bossObject.Exists()) CallBossDefeat();
        else if (!bossObject.ActiveSelf) bossObject.SetActive(true);
    }
}

/// <summary>Round the machine: whoever comes into it has been seen, and is watched from then on.</summary>
[Heeds(Layers.PlayerRole, Layers.Hands)]
public sealed class BossNearArea : Component
{
    public required AIAgent agent;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.IsPlayerCore && other.Object.Root.GetBelow<PlayerBip>() is { } player) agent.SeeEnemy(player);
    }
}

/// <summary>Before his door, as soon as he is announced: he hears who comes, and can't wait.</summary>
[Heeds(Layers.PlayerRole)]
public sealed class BossTrigger : Component
{
    protected override void OnStart()
    {
        BossManager.instance?.onBossAnticipation.Add(Arm);
        Get<Collider>()!.Enabled = false;
    }

    protected override void OnDestroyed() => BossManager.instance.OrNull()?.onBossAnticipation.Remove(Arm);

    private void Arm() => Get<Collider>()!.Enabled = true;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != Layers.PlayerRole || GameManager.instance.OrNull()?.GameState != GameState.BossAnticipation) return;
        BossManager.instance.OrNull()?.StartBossFightIntro();
        Get<Collider>()!.Enabled = false;
    }
}
