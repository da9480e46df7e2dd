namespace LastOrders;

/// <summary>Every text on every screen is looked up here by its id, in the language of the moment.</summary>
public static class YOX_LanguageSystem
{
    private static TSVLoader? tsvSource;

    static YOX_LanguageSystem() => World.Renews(typeof(YOX_LanguageSystem));

    public static LanguageSetting languageSetting { get; private set; }

    /// <summary>The text, or what the caller would show in English where the table has none.</summary>
    public static string GetText(string? id, string placeHolder) =>
        !string.IsNullOrEmpty(id) && GetDictionary(languageSetting).TryGetValue(id, out string? text) ? text : placeHolder;

    public static string? GetText(string? id, LanguageSetting language) =>
        string.IsNullOrEmpty(id) ? null : GetDictionary(language).GetValueOrDefault(id);

    /// <summary>A text with its numbers filled in. One with stray braces is shown as it stands.</summary>
    public static string Format(string id, string placeHolder, params ReadOnlySpan<object?> values)
    {
        string text = GetText(id, placeHolder);
        try { return string.Format(text, values); }
        catch (FormatException) { return text; }
    }

    /// <summary>One line a language; those that lack the text are left out.</summary>
    public static List<string> GetTextInAllLanguages(string id) =>
    [
        .. from language in GetDictionary()
           where language.Value.ContainsKey(id)
           select $"{language.Key}: {language.Value[id]}",
    ];

    public static void ChangeLanguage(LanguageSetting language) => languageSetting = language;

    /// <summary>Drops the table; the next lookup reads it anew.</summary>
    public static void Clear() => tsvSource = null;

    public static Dictionary<LanguageSetting, Dictionary<string, string>> GetDictionary()
    {
        if (tsvSource is null)
        {
            tsvSource = new TSVLoader();
            tsvSource.InitializeData();
        }
        return tsvSource.LanguageDictionary;
    }

    public static Dictionary<string, string> GetDictionary(LanguageSetting language) => GetDictionary()[language];

    public static IReadOnlyCollection<string> GetAllIDs() => GetDictionary(LanguageSetting.English).Keys;
}
