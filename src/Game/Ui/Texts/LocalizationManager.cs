using System.Globalization;

namespace LastOrders;

/// <summary>Chooses the language: the system's at the start, another on request.</summary>
public sealed class LocalizationManager : Component
{
    public static LocalizationManager? instance;

    public LanguageSetting currentLanguage;

    /// <summary>Leaves the language as it is set here.</summary>
    public bool isDebug;

    public static LanguageSetting LanguageOf(CultureInfo system) => system.TwoLetterISOLanguageName switch
    {
        "fr" => LanguageSetting.French,
        "de" => LanguageSetting.German,
        "ja" => LanguageSetting.Japanese,
        "ko" => LanguageSetting.Korean,
        "es" => LanguageSetting.Spanish_MX,
        _ => LanguageSetting.English,
    };

    /// <summary>Changes the language and goes back to the street, where every screen is built anew. Not with guests.</summary>
    public void ChangeLanguage(LanguageSetting language)
    {
        if (GameGlobeData.isNetwork) return;
        Use(language);
        SceneLoader.LoadScene(GameScene.MainMenu, 0);
    }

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
        if (!isDebug && instance == this) Use(LanguageOf(CultureInfo.CurrentUICulture));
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
