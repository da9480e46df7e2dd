namespace LastOrders;

/// <summary>For those who build the game: the key 9 lists the languages, and while the list stands F2 to F7 choose one and do nothing else.</summary>
public sealed class LanguageWindow : Component
{
    private const float Margin = 0.03f;

    private static readonly (Key Key, LanguageSetting Language)[] Choices =
    [
        (Key.F2, LanguageSetting.English), (Key.F3, LanguageSetting.French), (Key.F4, LanguageSetting.German),
        (Key.F5, LanguageSetting.Japanese), (Key.F6, LanguageSetting.Korean), (Key.F7, LanguageSetting.Spanish_MX),
    ];

    private GlassNote? list;
    private static float freeAt; // real seconds

    static LanguageWindow() => World.Renews(typeof(LanguageWindow));

    public static bool LanguageScreenOpen { get; private set; }

    /// <summary>The key that has just chosen a language means nothing else, either.</summary>
    public static bool TakesKeys => LanguageScreenOpen || Time.RealNow < freeAt;

    public static void Close()
    {
        const float Picture = 0.2f; // seconds: whoever draws asks for the same key only afterwards
        if (LanguageScreenOpen) freeAt = Time.RealNow + Picture;
        LanguageScreenOpen = false;
    }

    protected override void OnLateFrame()
    {
        if (!GameGlobeData.debugMode || Get<Glass>() is not { } glass) return;
        if (Input.WentDown(Key.Digit9) && PlayerBip.Local is not { isPhoneVisible: true }) LanguageScreenOpen = !LanguageScreenOpen;
        if (list is null && !LanguageScreenOpen) return;
        list ??= new GlassNote(glass, 0.06f, 1.4f, Vector4.One, 0.8f, "languages")
        {
            Align = Align.Left, Text = string.Join("<br>",
                Choices.Select(static choice => $"{choice.Language.ToString().Split('_')[0].ToUpperInvariant()} = {choice.Key}")),
        };
        list.Panel.SetActive(LanguageScreenOpen);
        list.At = new(Margin - glass.Edge + list.Size.X / 2, 0.5f);
        if (!LanguageScreenOpen) return;
        foreach (var (key, language) in Choices)
            if (Input.WentDown(key)) LocalizationManager.instance.OrNull()?.ChangeLanguage(language);
    }
}
