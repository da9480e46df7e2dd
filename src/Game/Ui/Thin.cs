namespace LastOrders;

// The faces of the record keepers, until they stand in files of their own.
#pragma warning disable CA1822

public enum NotificationTitle
{
    WELCOME, TOVIEWPHONE, PHONERINGING, SURROUNDINGS, PLAYERDONTMOVE, GRABITEM, POTION, CHARACTERS, CUSTOMIZE, BARS, PICKUP, OPTIONS,
    DISCORD, GOAL, DISCOVERABLE, HITGIRL, GRABENEMY, HEIGHT, MUSIC, LOSE, GRAB, UNLOCKALL, LOCALSOCIAL, CAMERA, EASTEREGG, CREDITS,
    FOURPMP, BOSS, BOSSDEFEAT, ENDLESSMODE, BARCLOSED, UNLOCK, NPCCUSTOMIZATION,
}

public sealed class NotificationsManager : Component
{
    public static NotificationsManager? instance;
    public void CallNotification(NotificationTitle title) { }
    public bool IsNotificationLocked(NotificationTitle title) => false;
    public void saveNotifications() { }
}

public sealed class ScoreManager : Component
{
    public static ScoreManager? instance;
    public void NewGame() { }
    public void AddHit() { }
    public void BarFinished(bool playerWon) { }
    public void OnAllBarsClosed() { }
}

public sealed class PlayerProgressionManager : Component
{
    public static PlayerProgressionManager? instance;
    public void updateBarFinish() { }
}

public static class YOX_LanguageSystem
{
    public static string GetText(string ID, string placeHolder) => placeHolder;
}

public enum DiscoveryID
{
    Stitchz, Nutz, Splinterz, Coconutz, Ballz, Bullzeye, Shardz, Salutz, Cheapz, Tunez, Comboz, Toughz, Collateralz, Powerupz,
    Giantz, Buttz, Highz, Skillz, Batz, Hatz, Boomz, Chunkz, Bluez, Headz, Devoz, Gustz, Lightz, Bubbliez, Antiquez, Dropz, Tossz,
}

public static class DiscoveryManager
{
    public static void DiscoveryFound(DiscoveryID id, bool sendNetwork = true) { }
}
