namespace LastOrders.Content;

/// <summary>What the game can tell the player, and who writes it. Their words are in the table of texts, the title and then the text.</summary>
internal static class Messages
{
    public static readonly Template All = new("Messages", static () => new SceneObject("", new NotificationsManager
    {
        assets =
        [
            From("Walt", NotificationTitle.WELCOME, 1),
            From("Hank", NotificationTitle.SURROUNDINGS, 3),
            From("Rico", NotificationTitle.PLAYERDONTMOVE, 5),
            From("Roxy", NotificationTitle.GRABITEM, 7),
            From("Earl", NotificationTitle.POTION, 9),
            From("Mia", NotificationTitle.CHARACTERS, 11),
            From("Gus", NotificationTitle.PICKUP, 13),
            From("Benny", NotificationTitle.OPTIONS, 15),
            From("Lou", NotificationTitle.DISCORD, 17),
            From("Walt", NotificationTitle.GOAL, 19),
            From("Axel", NotificationTitle.DISCOVERABLE, 21),
            From("Dolores", NotificationTitle.HITGIRL, 23),
            From("Roxy", NotificationTitle.GRABENEMY, 25),
            From("Vince", NotificationTitle.HEIGHT, 27),
            From("Otis", NotificationTitle.MUSIC, 29),
            From("Gus", NotificationTitle.LOSE, 31),
            From("Walt", NotificationTitle.UNLOCKALL, 33, NotificationType.Persistent),
            From("Lou", NotificationTitle.LOCALSOCIAL, 35, NotificationType.Persistent),
            From("Hank", NotificationTitle.CAMERA, 37),
            From("Earl", NotificationTitle.EASTEREGG, 39, NotificationType.Persistent),
            From("Dolores", NotificationTitle.CREDITS, 41),
            From("Axel", NotificationTitle.FOURPMP, 53, NotificationType.Persistent),
            From("Otis", NotificationTitle.ENDLESSMODE, 43),
            From("Walt", NotificationTitle.BARCLOSED, 45),
            From("Mia", NotificationTitle.CUSTOMIZE, 49),
            From("Earl", NotificationTitle.BARS, 51),
            From("Mia", NotificationTitle.NPCCUSTOMIZATION, 47),
            From("Hank", NotificationTitle.BOSS, 55),
            From("Walt", NotificationTitle.BOSSDEFEAT, 57, NotificationType.Persistent),
            From("Lou", NotificationTitle.TOVIEWPHONE, 59),
        ],
    }));

    private static Notification From(string sender, NotificationTitle title, int number, NotificationType type = NotificationType.Discrete) => new()
    {
        sender = sender,
        notificationTitle = title,
        NotificationType = type,
        TitleID = "ID_CELLPHONE_NOTIFICATION_" + number,
        DescriptionID = "ID_CELLPHONE_NOTIFICATION_" + (number + 1),
    };
}
