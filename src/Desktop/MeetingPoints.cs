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
        if (service is not null) yield return service;
    }
}
