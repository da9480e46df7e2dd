namespace LastOrders;

/// <summary>What the player has reached in each venue, and what he wears.</summary>
public static partial class GameGlobeData
{
    /// <summary>The number under which a venue's progress is stored.</summary>
    public static int getBarID(GameScene scene) => scene switch
    {
        GameScene.ModernBar => 0,
        GameScene.SaloonBar => 1,
        GameScene.RooftopBar => 2,
        GameScene.AlleyBar => 3,
        GameScene.WallMart => 4,
        GameScene.PoliceStation => 5,
        GameScene.Airport => 6,
        GameScene.DebugItems => 100,
        _ => 10,
    };

    public static int getCurrentBarID() => getBarID(currentScene);
    public static int getBarCount() => Enum.GetValues<GameScene>().Length - 2;

    public static bool getBarIsFinished(GameScene scene) => getBarIsFinished(getBarID(scene));
    public static bool getBarIsFinished(int barId) => IsOn("ZUP_BarIsFinished" + barId, false);
    public static void setBarIsFinished(GameScene scene, bool isFinished) => setBarIsFinished(getBarID(scene), isFinished);
    public static void setBarIsFinished(int barId, bool isFinished) => Switch("ZUP_BarIsFinished" + barId, isFinished);

    public static bool getBossIsFinished(GameScene scene) => getBossIsFinished(getBarID(scene));
    public static bool getBossIsFinished(int barId) => IsOn("ZUP_BossIsFinished" + barId, false);
    public static void setBossIsFinished(GameScene scene, bool isFinished) => setBossIsFinished(getBarID(scene), isFinished);
    public static void setBossIsFinished(int barId, bool isFinished) => Switch("ZUP_BossIsFinished" + barId, isFinished);

    public static void setAllBarsFinished(bool isFinished = true)
    {
        foreach (var scene in Enum.GetValues<GameScene>()) setBarIsFinished(scene, isFinished);
    }

    /// <summary>True when no venue with a fight in it is left open.</summary>
    public static bool getAllBarsFinished() =>
        Enum.GetValues<GameScene>().Except(SettingsManager.instance.scenesToIgnoreOnFinish).All(getBarIsFinished);

    /// <summary>What the present character wears of a kind; -1 for nothing.</summary>
    public static int GetCurrentSelectItemID(CustomizationItemsType type) =>
        KeyOf(type) is { } key ? Preferences.GetInt(key + currentPlayerCharacterID, -1) : -1;

    /// <summary>Callers pass the present character, and it is his wardrobe that changes.</summary>
    public static void SetCurrentItem(CustomizationItemsType type, int characterID, int id)
    {
        if (KeyOf(type) is { } key) Preferences.Set(key + currentPlayerCharacterID, id);
    }

    public static bool getUsedCustomization() => IsOn("ZUP_HasUsedCusto", false);
    public static void setUsedCustomization(bool isUsed) => Switch("ZUP_HasUsedCusto", isUsed);

    private static string? KeyOf(CustomizationItemsType type) => type switch
    {
        CustomizationItemsType.bracelet => "ZUP_Current_Bracelet",
        CustomizationItemsType.ring => "ZUP_Current_Ring",
        CustomizationItemsType.watch => "ZUP_Current_Watch",
        CustomizationItemsType.bandage => "ZUP_Current_Bandage",
        CustomizationItemsType.tatto => "ZUP_Current_Tatto",
        _ => null,
    };
}
