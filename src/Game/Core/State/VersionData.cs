namespace LastOrders;

/// <summary>Which build this is.</summary>
public sealed class VersionData
{
    private static VersionData? _instance;

    public int versionNumber;
    public string versionName = "dev";

    static VersionData() => World.Renews(typeof(VersionData));

    public static VersionData? Instance => _instance ??= Resources.Load<VersionData>("VersionData");

    /// <param name="line">Number and name: <c>1 First Night</c>.</param>
    public static VersionData Of(string line)
    {
        string[] parts = line.Trim().Split(' ', 2);
        return int.TryParse(parts[0], out int number) ? new() { versionNumber = number, versionName = parts[^1] } : new();
    }

    /// <summary>Nobody needs to know it to play.</summary>
    public static VersionData In(string file)
    {
        try { return Of(Resources.ReadText(file)); }
        catch (InvalidDataException unknown)
        {
            Log.Error("Game", unknown.Message);
            return new();
        }
    }

    public override string ToString() => $"{YOX_LanguageSystem.GetText("ID_PHONE_VERSION", "Version")} {versionNumber} {versionName}";
}

/// <summary>Tells on a board which release this is, so that a player can say it when something is wrong.</summary>
public sealed class VersionDataDisplay : Component
{
    public TextView? thisText;
    public VersionData? versionDataFile;

    protected override void OnCreated()
    {
        if (thisText.Exists() && versionDataFile is { } version) thisText.Text = version.ToString();
    }
}
