namespace LastOrders;

/// <summary>How many bars the player has beaten, and what that unlocks. Lives as long as the program.</summary>
public sealed class PlayerProgressionManager : Component
{
    private const string BarsKey = "ZUP_BARS_BEATEN", EggKey = "Egg", ToldKey = "EggFirstUnlock";
    private const int easterEggsNumber = 8;
    public const int Everything = 42;

    public static PlayerProgressionManager? instance;

    static PlayerProgressionManager() => World.Renews(typeof(PlayerProgressionManager));

    public int barFinishCount;
    public bool unlockAllItems;

    /// <summary>Bars to beat for each thing, by the id of its name.</summary>
    public static readonly IReadOnlyDictionary<string, int> unlockableItemList = new Dictionary<string, int>
    {
        ["ID_UNLOCK_DART"] = 1, ["ID_UNLOCK_KAI"] = 2, ["ID_UNLOCK_RING1"] = 4, ["ID_UNLOCK_FIREEXT"] = 5, ["ID_UNLOCK_BRACE1"] = 6,
        ["ID_UNLOCK_BATS"] = 7, ["ID_UNLOCK_PEPPER"] = 9, ["ID_UNLOCK_BAND1"] = 11, ["ID_UNLOCK_BRACE2"] = 15,
        ["ID_UNLOCK_BOTTLEROCKET"] = 16, ["ID_UNLOCK_RING2"] = 17, ["ID_UNLOCK_TRACY"] = 18, ["ID_UNLOCK_CHARITYBOX"] = 22,
        ["ID_UNLOCK_DEFIB"] = 25, ["ID_UNLOCK_TASER"] = 26, ["ID_UNLOCK_ROMANCANDLE"] = 28, ["ID_UNLOCK_WATCH1"] = 29,
        ["ID_UNLOCK_PALOMA"] = 30, ["ID_UNLOCK_RING3"] = 31, ["ID_UNLOCK_PEEJAR"] = 32, ["ID_UNLOCK_AIRSOFT"] = 34,
        ["ID_UNLOCK_BAND3"] = 35, ["ID_UNLOCK_SYRINGE"] = 36, ["ID_UNLOCK_PAINTBALL"] = 39, ["ID_UNLOCK_WATCH2"] = 40,
        ["ID_UNLOCK_BRACE3"] = 41,
    };

    /// <summary>What reaching a count announces. It differs from the list above in four rows, as players know it.</summary>
    private static readonly Dictionary<int, string> announced = new()
    {
        [1] = "ID_UNLOCK_DART", [2] = "ID_UNLOCK_KAI", [4] = "ID_UNLOCK_RING1", [5] = "ID_UNLOCK_FIREEXT", [6] = "ID_UNLOCK_BRACE1",
        [7] = "ID_UNLOCK_BATS", [9] = "ID_UNLOCK_PEPPER", [11] = "ID_UNLOCK_BAND1", [15] = "ID_UNLOCK_BRACE2",
        [16] = "ID_UNLOCK_BOTTLEROCKET", [17] = "ID_UNLOCK_RING2", [18] = "ID_UNLOCK_TRACY", [19] = "ID_UNLOCK_CHARITYBOX",
        [22] = "ID_UNLOCK_BAND2", [23] = "ID_UNLOCK_DEFIB", [25] = "ID_UNLOCK_FIRECRACKER", [26] = "ID_UNLOCK_TASER",
        [28] = "ID_UNLOCK_ROMANCANDLE", [29] = "ID_UNLOCK_WATCH1", [30] = "ID_UNLOCK_PALOMA", [31] = "ID_UNLOCK_RING3",
        [32] = "ID_UNLOCK_PEEJAR", [34] = "ID_UNLOCK_AIRSOFT", [35] = "ID_UNLOCK_BAND3", [36] = "ID_UNLOCK_SYRINGE",
        [39] = "ID_UNLOCK_PAINTBALL", [40] = "ID_UNLOCK_WATCH2", [41] = "ID_UNLOCK_BRACE3",
    };

    /// <summary>The number of bars after which a player isn't a beginner any more.</summary>
    private const int Grown = 3;

    /// <summary>The game was started straight in a place, for a test or a look: the player counts as experienced.</summary>
    public bool knowsHisWay;

    /// <summary>The player's first evenings: he is spared a little. In company his friends lift him up.</summary>
    public static bool IsForBeginners => instance.OrNull() is { knowsHisWay: false, barFinishCount: < Grown } && GameManager.IsByHimself;

    public bool checkUnlockCondition(int requirement) =>
        unlockAllItems || barFinishCount >= requirement || Conduit.IsGuest;

    /// <summary>The id of what the last victory has unlocked.</summary>
    public string? justWon;

    /// <summary>One more bar beaten: stores it, and tells what that unlocks.</summary>
    public void updateBarFinish()
    {
        justWon = null;
        if (barFinishCount >= Everything) return;
        barFinishCount++;
        Preferences.Set(BarsKey, barFinishCount);

        if (NotificationsManager.instance.OrNull() is not { } notifications) return;
        NotificationTitle[] further = barFinishCount switch
        {
            1 => [NotificationTitle.ENDLESSMODE, NotificationTitle.BARCLOSED],
            3 => [NotificationTitle.CHARACTERS],
            11 => [NotificationTitle.CUSTOMIZE],
            _ => [],
        };
        foreach (var title in further) notifications.CallNotification(title);
        if (announced.TryGetValue(barFinishCount, out string? unlocked))
            notifications.CallNotification(MessageOf(justWon = unlocked));
        if (!GameGlobeData.getUsedCustomization() && barFinishCount > 1) notifications.CallNotification(NotificationTitle.NPCCUSTOMIZATION);
        notifications.saveNotifications();
    }

    /// <summary>By the ids of their names.</summary>
    public static IEnumerable<string> Prizes => announced.Values;

    public static Notification MessageOf(string prize, bool wasRead = false) => new()
    {
        notificationTitle = NotificationTitle.UNLOCK, TitleID = prize, DescriptionID = "ID_PHONE_UNLOCKED", NotificationType = NotificationType.Persistent,
        WasRead = wasRead, Locked = !wasRead,
    };

    /// <summary>As if nobody had ever played.</summary>
    public void Forget() => (barFinishCount, unlockAllItems) = (0, false);

    protected override void OnCreated()
    {
        if (instance.Exists())
        {
            Destroy();
            return;
        }
        instance = this;
        Scenes.KeepAcrossScenes(Object);
        Inherit("ZUP_BAR_FINISH_COUNT", BarsKey); // nights lost count there, too
        Inherit("ZUP_BarIsFinished10", "ZUP_BarIsFinished7"); // the fair once had the street's number
        barFinishCount = Preferences.GetInt(BarsKey, least: 0);
        for (int egg = 0; egg < easterEggsNumber; egg++) Preferences.Set(EggKey + egg, 0); // all in one sitting
    }

    /// <summary>What an older game stored under another name, until there is something newer.</summary>
    private static void Inherit(string from, string to)
    {
        if (!Preferences.Has(to)) Preferences.Set(to, Preferences.GetInt(from));
    }

    // The easter eggs: one in every venue. Who finds all of them since the program began has everything unlocked.

    public void updateUnlockEggProgress(int eggID)
    {
        Preferences.Set(EggKey + eggID, 1);
        if (GotAllEggs(easterEggsNumber)) UnlockAll();
    }

    public bool HasCollectedEgg(int eggID) => Preferences.GetInt(EggKey + eggID) == 1;

    public bool GotAllEggs(int maxEggs)
    {
        for (int egg = 0; egg < maxEggs; egg++) if (!HasCollectedEgg(egg)) return false;
        CheckIfIsEasterEggFirstUnlock();
        return true;
    }

    public void UnlockAll()
    {
        unlockAllItems = true;
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.UNLOCKALL);
    }

    /// <summary>Tells the player, once for ever, what it means to have found all the eggs.</summary>
    public void CheckIfIsEasterEggFirstUnlock()
    {
        if (Preferences.GetInt(ToldKey) != 0) return;
        CreateEasterEggNotification();
        Preferences.Set(ToldKey, 1);
    }

    public void CreateEasterEggNotification()
    {
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.EASTEREGG);
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.FOURPMP);
    }
}
