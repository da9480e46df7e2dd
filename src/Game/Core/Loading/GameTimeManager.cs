namespace LastOrders;

/// <summary>Counts the seconds that have been played, and drops hints on the street as they add up.</summary>
public sealed class GameTimeManager : Component
{
    private const string Key = "ZUP_PLAY_TIME";

    private static readonly (int From, NotificationTitle[] Hints)[] Hints =
    [
        (361, [NotificationTitle.GOAL]),
        (601, [NotificationTitle.SURROUNDINGS]),
        (3, [NotificationTitle.CAMERA]),
        (3601, [NotificationTitle.POTION, NotificationTitle.BARS]),
        (4801, [NotificationTitle.GRABENEMY]),
        (7201, [NotificationTitle.HEIGHT, NotificationTitle.OPTIONS, NotificationTitle.DISCORD]),
        (10801, [NotificationTitle.MUSIC]),
        (12001, [NotificationTitle.CREDITS]),
    ];

    public static GameTimeManager? instance;

    static GameTimeManager() => World.Renews(typeof(GameTimeManager));

    public int totalTime;

    private float sinceLastSecond;

    protected override void OnStart()
    {
        instance = this;
        totalTime = Preferences.GetInt(Key);
    }

    protected override void OnFrame()
    {
        if (!GameGlobeData.isGameManagerReady) return;
        sinceLastSecond += Time.Delta;
        if (sinceLastSecond < 1) return;
        sinceLastSecond--;
        totalTime++;
        if (GameGlobeData.currentScene != GameScene.MainMenu || NotificationsManager.instance.OrNull() is not { } notifications) return;
        foreach (var (from, hints) in Hints)
            if (totalTime >= from)
                foreach (var hint in hints) notifications.CallNotification(hint);
    }

    protected override void OnDestroyed() => Store();
    protected override void OnQuit() => Store();

    private void Store() => Preferences.Set(Key, totalTime);
}

/// <summary>Looks, when the player comes back to the street, whether any place is left that he hasn't beaten.</summary>
public sealed class GameFinishCheck : Component
{
    protected override void OnStart()
    {
        if (GameGlobeData.getAllBarsFinished()) ScoreManager.instance.OrNull()?.OnAllBarsClosed();
    }
}
