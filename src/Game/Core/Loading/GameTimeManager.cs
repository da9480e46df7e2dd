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
        totalTime = Preferences.GetInt(Key, least: 0);
    }

    protected override void OnFrame()
    {
        if (!GameGlobeData.isGameManagerReady) return;
        sinceLastSecond += Time.Delta;
        if (sinceLastSecond < 1) return;
        sinceLastSecond--;
        totalTime++;
        RemindOfTheSettings();
        if (GameGlobeData.currentScene != GameScene.MainMenu || NotificationsManager.instance.OrNull() is not { } notifications) return;
        foreach (var (from, hints) in Hints)
            if (totalTime >= from)
                foreach (var hint in hints)
                    if (hint != NotificationTitle.CAMERA || PauseMenu.CameraSways) notifications.CallNotification(hint);
    }

    /// <summary>Once, if the player has never looked at them.</summary>
    private void RemindOfTheSettings()
    {
        const int TwoHours = 7200 + 60; // seconds; a minute after the player has heard of them for the first time
        const string ToldKey = "ZUP_Settings_Reminder";
        if (totalTime < TwoHours || GameGlobeData.settingsClicked || Preferences.GetInt(ToldKey) != 0) return;
        Preferences.Set(ToldKey, 1);
        NotificationsManager.instance.OrNull()?.Repeat(NotificationTitle.OPTIONS);
    }

    protected override void OnDestroyed() => Store();
    protected override void OnQuit() => Store();

    private void Store() => Preferences.Set(Key, totalTime);
}

/// <summary>Looks, when the player comes back to the street, whether any place is left that he hasn't beaten.</summary>
public sealed class GameFinishCheck : Component
{
    private const float Looks = 1.5f; // seconds in which the player looks about first

    protected override void OnStart()
    {
        if (GameGlobeData.getAllBarsFinished() && !Conduit.IsGuest) Run(ShowTheEnd());
    }

    private static IEnumerator<Wait> ShowTheEnd()
    {
        yield return Wait.Until(static () => AppReady.IsReady && (!Conduit.IsHost || Conduit.Connections.All(static friend => friend.IsIn)));
        yield return Wait.Seconds(Looks);
        yield return Wait.Until(static () => AppReady.IsReady && PlayerBip.Local is { isPhoneVisible: false });
        ScoreManager.instance.OrNull()?.OnAllBarsClosed();
    }
}
