using LastOrders.Online;

namespace LastOrders.Desktop;

/// <summary>Where this player can meet others: always in his own network, and with a service if he has named one.</summary>
internal static class MeetingPoints
{
    private const string ServiceKey = "ZUP_Service", Nobodys = "none";

    public static IEnumerable<IMeetingPoint> For(Identity me, string? named)
    {
        if (named is not null) Preferences.Set(ServiceKey, named == Nobodys ? "" : named);
        if (Neighbours.Meet(me) is { } neighbours) yield return neighbours;
        if (Preferences.GetString(ServiceKey) is not { Length: > 0 } address) yield break;
        Service? service = null;
        try { service = new Service(me, new Uri(address)); }
        catch (Exception wrong) when (wrong is UriFormatException or ArgumentException) { Log.Warn("Online", $"No service: {wrong.Message}"); }
        if (service is null) yield break;
        if (SettingsManager.instance.remoteSwitchList == "") SettingsManager.instance.remoteSwitchList = TonightAt(address);
        yield return service;
    }

    /// <summary>The service also tells what is on in the bars: ws://here/x has it at http://here/x/zup/list.json.</summary>
    private static string TonightAt(string service) => "http" + service[2..].TrimEnd('/') + "/zup/list.json";
}
