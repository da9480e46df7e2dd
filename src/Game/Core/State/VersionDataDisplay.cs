namespace LastOrders;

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
