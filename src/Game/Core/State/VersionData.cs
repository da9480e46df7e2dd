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
