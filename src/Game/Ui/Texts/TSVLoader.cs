namespace LastOrders;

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

    /// <summary>Without the table the game speaks English: whoever asks for a text has one.</summary>
    public void InitializeData()
    {
        try
        {
            Read(Resources.ReadText($"texts/{PATH}.tsv"));
            foreach (string line in Resources.ReadText($"texts/{Spoken}.tsv").Split('\n').Skip(1)) AddTextAndIDToDictionary($"{line.Split('\t')[0]}\t{line}");
        }
        catch (InvalidDataException broken)
        {
            Log.Error("Texts", broken.Message);
            Read("");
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
