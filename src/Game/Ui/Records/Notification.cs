namespace LastOrders;

public enum NotificationTitle
{
    WELCOME, TOVIEWPHONE, PHONERINGING, SURROUNDINGS, PLAYERDONTMOVE, GRABITEM, POTION, CHARACTERS, CUSTOMIZE, BARS, PICKUP, OPTIONS,
    DISCORD, GOAL, DISCOVERABLE, HITGIRL, GRABENEMY, HEIGHT, MUSIC, LOSE, GRAB, UNLOCKALL, LOCALSOCIAL, CAMERA, EASTEREGG, CREDITS,
    FOURPMP, BOSS, BOSSDEFEAT, ENDLESSMODE, BARCLOSED, UNLOCK, NPCCUSTOMIZATION,
}

public enum NotificationType { Persistent, Discrete }

/// <summary>A short message to the player. It is shown only as long as it is locked, that is, until it has been seen.</summary>
public sealed class Notification
{
    public string TitleID = "", DescriptionID = "";
    public NotificationTitle notificationTitle;
    public NotificationType NotificationType = NotificationType.Discrete;
    public bool Locked = true, WasRead;

    /// <summary>It rings until the player looks. What has been won waits for him quietly.</summary>
    public bool OpensThePhone => NotificationType == NotificationType.Persistent && notificationTitle != NotificationTitle.UNLOCK;

    /// <summary>Who writes it: one of the bar's people, by the name of his picture.</summary>
    public string sender = "Walt";

    /// <summary>All its words are in the table. Half a message says nothing, and would wipe out what stands on the slate.</summary>
    public bool HasWords => GetTranslatedTitle() != "" && (DescriptionID == "" || GetTranslatedDescription() != "");

    public string GetTranslatedTitle() => YOX_LanguageSystem.GetText(TitleID, "");
    public string GetTranslatedDescription() => DeskKeys.WithKeys(YOX_LanguageSystem.GetText(DescriptionID, ""));
}
