namespace LastOrders;

/// <summary>
/// Knows every fixed message and which of them the player has seen. A message stands at the edge of his view, and in chalk
/// on the nearest board; confirmed once, it stays silent for good.
/// </summary>
public sealed class NotificationsManager : Component
{
    private const string TitleKey = "Notification", ReadKey = "NotificationRead", ListKey = "NotificationList";

    public static NotificationsManager? instance;

    static NotificationsManager() => World.Renews(typeof(NotificationsManager));

    /// <summary>What the game can say, one for each title.</summary>
    public Notification[] assets = [];

    private readonly Dictionary<NotificationTitle, Notification> notificationDictionary = [];
    private readonly List<Notification> notificationList = [];

    /// <summary>The last one that came.</summary>
    public Notification? LastNotification;

    public IReadOnlyList<Notification> GetActiveNotifications() => notificationList;
    public Notification? GetNotificationsByType(NotificationTitle title) => notificationDictionary.GetValueOrDefault(title);

    public void CallNotification(NotificationTitle title) => CallNotification(GetNotificationsByType(title));

    public void CallNotification(Notification? notification)
    {
        if (notification is not { Locked: true, HasWords: true } || notificationList.Contains(notification)) return;
        ChalkBoard.Write(notification);
        notificationList.Add(notification);
        LastNotification = notification;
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

    /// <summary>Lets every message be shown again.</summary>
    public void resetNotifications()
    {
        foreach (var notification in notificationDictionary.Values)
        {
            (notification.Locked, notification.WasRead) = (true, false);
            Preferences.Set(TitleKeyOf(notification), 0);
            Preferences.Delete(ListKey + notification.TitleID);
        }
        notificationList.Clear();
        GameGlobeData.startGuideSetup = false;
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
    }

    private static string TitleKeyOf(Notification notification) => TitleKey + notification.notificationTitle;
}
