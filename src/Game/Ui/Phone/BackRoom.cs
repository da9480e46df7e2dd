using static LastOrders.CellphoneColorSchemeType;
using static LastOrders.PhoneParts;

namespace LastOrders;

/// <summary>For those who build the game, and for the curious.</summary>
internal static class BackRoom
{
    public static SceneObject Build(CellphoneController phone) => PhonePages.Page(phone, Say("ID_PHONE_DEBUG", "Back room"),
        Card(
            Row(Sticker(Icon.Lock, Red), Say("ID_DEBUG_UNLOCKALL", "Unlock everything"),
                pressed: static () => PlayerProgressionManager.instance!.barFinishCount = PlayerProgressionManager.Everything),
            Row(Sticker(Icon.Bell, Yellow), Say("ID_DEBUG_SHOWUNLOCKS", "Ring for every prize"), pressed: phone.ShowAllUnlocks),
            Row(Sticker(Icon.Bubble, Blue), Say("ID_DEBUG_RESETHINTS", "All hints as new"),
                pressed: static () => NotificationsManager.instance.OrNull()?.resetNotifications()),
            Row(Sticker(Icon.Tick, Green), Say("ID_DEBUG_READHINTS", "All hints read"),
                pressed: static () => NotificationsManager.instance.OrNull()?.unlockAllNotifications())),
        Card(
            Row(Sticker(Icon.Ruler, Grey), Say("ID_DEBUG_TOOLS", "Tools"), GameGlobeData.debugMode ? Say("ID_DEBUG_TOOLS_ON", "The builders' keys work") : null,
                GameGlobeData.debugMode ? Sign(Icon.Tick, 24, selected) : null, pressed: phone.TapTools),
            Row(Sticker(Icon.Globe, Teal), Say("ID_DEBUG_ANALYTICS", "Who hears what you do"), WhoListens, Sign(Icon.Next, 20, aux2),
                pressed: phone.NextListener)),
        Heading("ID_DEBUG_RING", "Ring for one message: quietly, or until you look"),
        Card([.. Enum.GetValues<NotificationTitle>().Where(static title => NotificationsManager.instance.OrNull()?.GetNotificationsByType(title) is not null)
            .Select(Message)]));

    private static string WhoListens => AnalyticsManager.Listener switch
    {
        "" => Say("ID_DEBUG_NOBODY", "Nobody"),
        AnalyticsManager.ToFile => Say("ID_DEBUG_FILE", "A file beside your settings"),
        var address => address,
    };

    private static SceneObject Message(NotificationTitle title)
    {
        var notification = NotificationsManager.instance!.GetNotificationsByType(title)!;
        return Beside(58, 8, Text(notification.GetTranslatedTitle(), 22, room: 50), Ring(Icon.Bubble, NotificationType.Discrete),
            Ring(Icon.Bell, NotificationType.Persistent));

        SceneObject Ring(Icon icon, NotificationType type) =>
            Press(Plate(44, 14, aux3, Sign(icon, 26, aux1)).Width(48), () => NotificationsManager.instance.OrNull()?.Ring(notification, type));
    }
}
