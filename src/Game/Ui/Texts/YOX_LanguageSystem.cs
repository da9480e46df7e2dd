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

    /// <summary>What stands on a sign in some place; there the English words are the id.</summary>
    public static string Sign(string english) => GetText(english, english);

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

/// <summary>
/// Reads the text table: a line a text, tab-separated, first its id, then the six languages. The first line of an id counts.
/// </summary>
public sealed class TSVLoader
{
    public const int LANGUAGE_AMOUNT = (int)LanguageSetting.Count;
    public const string PATH = "ZUP_TEXTS";

    /// <summary>What people say; there the English words are the id.</summary>
    private const string Spoken = "SPOKEN";

    public readonly Dictionary<LanguageSetting, Dictionary<string, string>> LanguageDictionary = [];

    /// <summary>Without a table the game speaks English: whoever asks for a text has one.</summary>
    public void InitializeData()
    {
        Read(TableOf(PATH));
        foreach (string line in TableOf(Spoken).Split('\n').Skip(1)) AddTextAndIDToDictionary($"{line.Split('\t')[0]}\t{line}");
    }

    private static string TableOf(string name)
    {
        try
        {
            string table = Resources.ReadText($"texts/{name}.tsv");
            if (table.Split('\n') is not [_, var first, ..]
                || !first.Contains('\t')) throw new InvalidDataException($"assets/texts/{name}.tsv is broken: there are no texts in it.");
            return table;
        }
        catch (InvalidDataException broken)
        {
            Log.Error("Texts", broken.Message);
            return "";
        }
    }

    public void Read(string table)
    {
        LanguageDictionary.Clear();
        for (int i = 0; i < LANGUAGE_AMOUNT; i++) LanguageDictionary[(LanguageSetting)i] = [];
        foreach (string line in table.Split('\n').Skip(1)) AddTextAndIDToDictionary(line);
    }

    private void AddTextAndIDToDictionary(string line)
    {
        string[] columns = line.Split('\r')[0].Split('\t');
        if (columns[0].Length == 0) return;
        for (int i = 1; i < columns.Length && i <= LANGUAGE_AMOUNT; i++)
            LanguageDictionary[(LanguageSetting)(i - 1)].TryAdd(columns[0], columns[i]);
    }
}
