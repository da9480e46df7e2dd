namespace LastOrders;

/// <summary>
/// Knows every fixed message and which of them the player has seen. A message comes to his phone, where it waits to be read, and stands in
/// chalk on the nearest board meanwhile; read once, it stays silent for good.
/// </summary>
public sealed class NotificationsManager : Component
{
    private const string TitleKey = "Notification", ReadKey = "NotificationRead", ListKey = "NotificationList";

    public static NotificationsManager? instance;

    static NotificationsManager() => World.Renews(typeof(NotificationsManager));

    /// <summary>What the game can say, one for each title.</summary>
    public Notification[] assets = [];

    private readonly Dictionary<NotificationTitle, Notification> notificationDictionary = [];

    private const float Pause = 3, AfterArrival = 4; // real seconds between two that open the phone, and until an old one comes back

    /// <summary>What opens the phone by itself waits here until the player has time for it, also across places.</summary>
    private static List<NotificationTitle> notificationQueue = [];

    /// <summary>The id of a message that the player still had before him when he left the last place.</summary>
    public static string? CurrentDisplayingNotification;

    private float nextAt;

    /// <summary>What stands on the phone, the oldest first.</summary>
    public readonly List<Notification> notificationList = [];

    /// <summary>The last one that came to the phone.</summary>
    public Notification? LastNotification;

    public void AddActiveNotification(Notification notification)
    {
        notificationList.Add(notification);
        LastNotification = notification;
    }
    public Notification? GetNotificationsByType(NotificationTitle title) => notificationDictionary.GetValueOrDefault(title);

    public void CallNotification(NotificationTitle title) => CallNotification(GetNotificationsByType(title));

    public void CallNotification(Notification? notification)
    {
        if (notification is not { Locked: true }) return;
        foreach (var known in notificationList) if (known.TitleID == notification.TitleID) return;
        if (!notification.HasWords) return;
        if (notification.OpensThePhone)
        {
            AddNotificationToQueue(notification);
            return;
        }
        if (!PlayerBip.KnowsHisPhone && notification.notificationTitle != NotificationTitle.TOVIEWPHONE) CallNotification(NotificationTitle.TOVIEWPHONE);
        ChalkBoard.Write(notification);
        if (PlayerBip.Local?.SpawnPhoneMenu() is { } phone) phone.ReceiveNotification(notification);
        else AddActiveNotification(notification); // the player has no hands yet: it waits for him
    }

    /// <summary>Whether it has been read or not, and in either way.</summary>
    public void Ring(Notification notification, NotificationType type)
    {
        notification.NotificationType = type;
        Repeat(notification.notificationTitle);
    }

    public static void AddNotificationToQueue(Notification notification)
    {
        if (!notificationQueue.Contains(notification.notificationTitle)) notificationQueue.Add(notification.notificationTitle);
    }

    /// <summary>Sends a message once more, as if it were new, to a player who hasn't done what it says.</summary>
    public void Repeat(NotificationTitle title)
    {
        if (GetNotificationsByType(title) is not { } notification) return;
        notificationList.Remove(notification);
        if (LastNotification == notification) LastNotification = null;
        (notification.Locked, notification.WasRead) = (true, false);
        CallNotification(notification);
    }

    public bool IsNotificationLocked(Notification? notification) => notification is not null && Preferences.GetInt(TitleKeyOf(notification)) == 0;
    public bool IsNotificationLocked(NotificationTitle title) => GetNotificationsByType(title) is { Locked: true };

    public void SetNotificationAsViewed(Notification notification)
    {
        (notification.Locked, notification.WasRead) = (false, true);
        Preferences.Set(TitleKeyOf(notification), 1);
        Preferences.Set(ReadKey + notification.TitleID, 1);
    }

    public void saveNotifications()
    {
        foreach (var notification in notificationList) Preferences.Set(ListKey + notification.TitleID, 0);
        Preferences.Save();
    }

    /// <summary>No hint comes any more.</summary>
    public void unlockAllNotifications()
    {
        foreach (var notification in notificationDictionary.Values)
        {
            notification.Locked = false;
            Preferences.Set(TitleKeyOf(notification), 1);
        }
        saveNotifications();
    }

    /// <summary>Lets every message be shown again.</summary>
    public void resetNotifications()
    {
        foreach (var notification in notificationDictionary.Values)
        {
            (notification.Locked, notification.WasRead) = (true, false);
            Preferences.Set(TitleKeyOf(notification), 0);
            Preferences.Delete(ListKey + notification.TitleID);
        }
        foreach (string prize in PlayerProgressionManager.Prizes) Preferences.Delete(ListKey + prize);
        notificationList.Clear();
        LastNotification = null;
        Lessons.Forget();
        saveNotifications();
    }

    protected override void OnCreated()
    {
        if (instance.Exists())
        {
            Destroy();
            return;
        }
        instance = this;
        foreach (var asset in assets)
        {
            asset.Locked = Preferences.GetInt(TitleKeyOf(asset)) == 0;
            asset.WasRead = Preferences.GetInt(ReadKey + asset.TitleID) != 0;
            if (notificationDictionary.TryAdd(asset.notificationTitle, asset) && Preferences.Has(ListKey + asset.TitleID))
                notificationList.Add(asset);
        }
        // Prizes are won at the end of a night, and read in the next place.
        foreach (string prize in PlayerProgressionManager.Prizes)
            if (Preferences.Has(ListKey + prize)) notificationList.Add(PlayerProgressionManager.MessageOf(prize,
                wasRead: Preferences.GetInt(ReadKey + prize) != 0));
    }

    protected override void OnStart()
    {
        nextAt = Time.RealNow + Pause;
        if (GameGlobeData.currentScene == GameScene.MainMenu && CurrentDisplayingNotification is { } old) Run(DisplayOldNotification(old));
    }

    protected override void OnFrame()
    {
        if (notificationQueue.Count == 0 || Time.RealNow < nextAt || !AppReady.IsReady || Fray.IsOn || Fray.IsWithTheBoss || IsBusy) return;
        var next = GetNotificationsByType(notificationQueue[0]);
        notificationQueue.RemoveAt(0);
        nextAt = Time.RealNow + Pause;
        if (next is null) return;
        ChalkBoard.Write(next);
        PlayerBip.Local?.SpawnPhoneMenu()?.ReceiveNotification(next);
    }

    /// <summary>The player reads the last one, or writes: the next one would take that from him.</summary>
    private static bool IsBusy =>
        PlayerBip.Local is { isPhoneVisible: true, phoneMenu: { currentMenu: PhoneMenuType.Alert or PhoneMenuType.Typing } };

    /// <summary>As soon as the player has looked about in the street.</summary>
    private IEnumerator<Wait> DisplayOldNotification(string id)
    {
        yield return Wait.Until(static () => !GameGlobeData.isLoading);
        yield return Wait.Seconds(AfterArrival);
        CurrentDisplayingNotification = null;
        if (notificationList.Find(message => message.TitleID == id) is { Locked: true } old) LastNotification = old;
    }

    /// <summary>Before the scene ends and its level manager could ask for it, this may be gone.</summary>
    protected override void OnDestroyed()
    {
        if (instance == this) saveNotifications();
    }

    private static string TitleKeyOf(Notification notification) => TitleKey + notification.notificationTitle;
}
