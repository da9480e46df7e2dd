namespace LastOrders;

/// <summary>Which build this is.</summary>
public sealed class VersionData
{
    private static VersionData? _instance;

    public int versionNumber;
    public string versionName = "dev";

    static VersionData() => World.Renews(typeof(VersionData));

    public static VersionData? Instance => _instance ??= Resources.Load<VersionData>("VersionData");

    public override string ToString() => $"Version {versionNumber} {versionName}";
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
