namespace LastOrders;

/// <summary>What the player has reached in each venue, and what he wears.</summary>
public static partial class GameGlobeData
{
    private const int NoPlace = 10;
    private const int MostClothes = 100; // of a kind

    /// <summary>The number under which a venue's progress is stored.</summary>
    public static int getBarID(GameScene scene) => SceneLoader.LevelOf(scene)?.number ?? NoPlace;

    public static bool getBarIsFinished(GameScene scene) => getBarIsFinished(getBarID(scene));
    public static bool getBarIsFinished(int barId) => IsOn("ZUP_BarIsFinished" + barId, false);
    public static void setBarIsFinished(GameScene scene, bool isFinished) => setBarIsFinished(getBarID(scene), isFinished);
    public static void setBarIsFinished(int barId, bool isFinished) => Switch("ZUP_BarIsFinished" + barId, isFinished);

    public static void setBossIsFinished(GameScene scene, bool isFinished) => setBossIsFinished(getBarID(scene), isFinished);
    public static void setBossIsFinished(int barId, bool isFinished) => Switch("ZUP_BossIsFinished" + barId, isFinished);

    public static void setAllBarsFinished(bool isFinished = true)
    {
        foreach (var level in SceneLoader.Levels) setBarIsFinished(level.number, isFinished);
    }

    /// <summary>True when no venue with a fight in it is left open.</summary>
    public static bool getAllBarsFinished() =>
        SceneLoader.Levels.Where(static level => level.countsForTheEnd).All(static level => getBarIsFinished(level.number));

    /// <summary>Whom the player has chosen to be. In a friend's bar he may be somebody else for an evening.</summary>
    public static int currentSelectedCharacter
    {
        get => Preferences.GetInt(CharacterKey, 0, 0, Session.Most - 1);
        set => Preferences.Set(CharacterKey, value);
    }

    private const string CharacterKey = "ZUP_Character";

    /// <summary>The player is this one because he wants to be.</summary>
    public static bool HasChosen => Preferences.Has(CharacterKey);

    /// <summary>In his own bar the player is whom he has chosen. If he never has, he stays the one that his last friends knew.</summary>
    public static void BeOneself()
    {
        if (HasChosen) currentPlayerCharacterID = currentSelectedCharacter;
    }

    private const string VisitKey = "ZUP_Visit";

    /// <summary>Whom the player chose to be at this friend's, if that was his last visit; else -1.</summary>
    public static int ChosenAt(string host) => Preferences.GetString(VisitKey).Split(' ', 2) is [var id, var where] && where == host
        && int.TryParse(id, out int chosen) && chosen is >= 0 and < Session.Most ? chosen : -1;

    public static void ChooseAt(string host, int id) => Preferences.Set(VisitKey, $"{id} {host}");

    /// <summary>What the present character wears of a kind; -1 for nothing.</summary>
    public static int GetCurrentSelectItemID(CustomizationItemsType type) =>
        KeyOf(type) is { } key ? Preferences.GetInt(key + currentPlayerCharacterID, -1, -1, MostClothes) : -1;

    /// <param name="characterID">Not used: it is the present character whose wardrobe changes.</param>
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
