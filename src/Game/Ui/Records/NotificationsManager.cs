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
        if (notification is not { Locked: true, HasWords: true } || notificationList.Exists(known => known.TitleID == notification.TitleID)) return;
        ChalkBoard.Write(notification);
        if (GameManager.instance.OrNull()?.playerBip.OrNull()?.SpawnPhoneMenu() is { } phone) phone.ReceiveNotification(notification);
        else AddActiveNotification(notification); // he has no hands yet: it waits for him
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
            if (Preferences.Has(ListKey + prize)) notificationList.Add(PlayerProgressionManager.MessageOf(prize, wasRead: Preferences.GetInt(ReadKey + prize) != 0));
    }

    /// <summary>Before the scene ends and its level manager could ask for it, this may be gone.</summary>
    protected override void OnDestroyed()
    {
        if (instance == this) saveNotifications();
    }

    private static string TitleKeyOf(Notification notification) => TitleKey + notification.notificationTitle;
}
