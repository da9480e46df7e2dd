namespace LastOrders;

/// <summary>Chooses the language: what the player has chosen before, else the system's.</summary>
public sealed class LocalizationManager : Component
{
    private const string ChoiceKey = "ZUP_Language";

    public static LocalizationManager? instance;

    public LanguageSetting currentLanguage;

    /// <summary>Leaves the language as it is set here.</summary>
    public bool isDebug;

    static LocalizationManager() => World.Renews(typeof(LocalizationManager));

    /// <param name="system">Two letters, as systems name it.</param>
    public static LanguageSetting LanguageOf(string system) => system switch
    {
        "fr" => LanguageSetting.French,
        "de" => LanguageSetting.German,
        "ja" => LanguageSetting.Japanese,
        "ko" => LanguageSetting.Korean,
        "es" => LanguageSetting.Spanish_MX,
        _ => LanguageSetting.English,
    };

    /// <summary>As those who speak it call it.</summary>
    public static string NameOf(LanguageSetting language) => language switch
    {
        LanguageSetting.French => "Français",
        LanguageSetting.German => "Deutsch",
        LanguageSetting.Spanish_MX => "Español",
        LanguageSetting.Japanese => "日本語",
        LanguageSetting.Korean => "한국어",
        _ => "English",
    };

    /// <summary>Changes the language and goes back to the street, where every screen is built anew. Not with guests.</summary>
    public void ChangeLanguage(LanguageSetting language)
    {
        if (GameGlobeData.isNetwork) return;
        Preferences.Set(ChoiceKey, language.ToString());
        LanguageWindow.Close();
        Use(language);
        if (GameManager.instance.Exists()) SceneLoader.LoadScene(GameScene.MainMenu, 0);
    }

    /// <summary>After the last comes the first.</summary>
    public void NextLanguage() => ChangeLanguage((LanguageSetting)(((int)currentLanguage + 1) % (int)LanguageSetting.Count));

    protected override void OnCreated()
    {
        if (instance.Exists())
        {
            Destroy();
            return;
        }
        instance = this;
        Scenes.KeepAcrossScenes(Object);
    }

    protected override void OnEnabled()
    {
        if (isDebug || instance != this) return;
        bool hasChosen = Enum.TryParse(Preferences.GetString(ChoiceKey), out LanguageSetting chosen) && chosen is >= 0 and < LanguageSetting.Count;
        Use(hasChosen ? chosen : LanguageOf(SystemLanguage.Code));
    }

    protected override void OnDestroyed()
    {
        if (instance == this) YOX_LanguageSystem.Clear();
    }

    private void Use(LanguageSetting language)
    {
        currentLanguage = language;
        YOX_LanguageSystem.ChangeLanguage(language);
    }
}

/// <summary>The languages in the order of the text table's columns.</summary>
public enum LanguageSetting { English, French, German, Spanish_MX, Japanese, Korean, Count }
