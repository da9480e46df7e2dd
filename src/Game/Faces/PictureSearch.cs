using System.Net;
using System.Net.Sockets;
using System.Text.RegularExpressions;

namespace LastOrders;

/// <summary>
/// Portraits from a picture search that the player has named in his settings; without one, nothing is ever asked. Addresses on its page
/// are a stranger's: only public hosts are called, over HTTPS, for a short time, and for a few pictures of a sensible size.
/// </summary>
public sealed partial class PictureSearch
{
    private const string AddressKey = "ZUP_Picture_Search";
    private const int Most = 20, LargestPage = 4_000_000, LargestPicture = 8_000_000;

    private static readonly HttpClient client = new(new SocketsHttpHandler { ConnectCallback = Connect, MaxAutomaticRedirections = 3 })
    {
        Timeout = TimeSpan.FromSeconds(10), DefaultRequestHeaders = { { "User-Agent", "LastOrders/1" } },
    };

    /// <summary>Null where there is none.</summary>
    public static Uri? Host =>
        Uri.TryCreate(Preferences.GetString(AddressKey), UriKind.Absolute, out var host) && host.Scheme == Uri.UriSchemeHttps ? host : null;

    /// <returns>Whether that can be one.</returns>
    public static bool Use(string address)
    {
        Preferences.Set(AddressKey, address.Trim());
        return Host is not null;
    }

    /// <summary>Files that were found, one after another, into an empty folder.</summary>
    public static async Task Find(string text, string folder)
    {
        if (Host is not { } host || await Get(new Uri(host, $"/images?q={Uri.EscapeDataString(text + " portrait")}&tbm=isch"), LargestPage) is not { } page)
            return;
        int number = 0;
        foreach (var address in AddressesIn(System.Text.Encoding.UTF8.GetString(page)).Take(Most))
            if (await Get(address, LargestPicture) is { } picture) await File.WriteAllBytesAsync(Path.Combine(folder, $"{++number:00}.jpg"), picture);
    }

    /// <summary>The first picture of such a page is its own sign.</summary>
    internal static IEnumerable<Uri> AddressesIn(string page) =>
        from tag in Pictures().Matches(page).Skip(1)
        let found = Address().Match(tag.Value)
        where found.Success && Uri.TryCreate(WebUtility.HtmlDecode(found.Groups[1].Value), UriKind.Absolute, out _)
        select new Uri(WebUtility.HtmlDecode(found.Groups[1].Value));

    /// <summary>Not this computer, nor another one in the same house.</summary>
    internal static bool IsPublic(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) address = address.MapToIPv4();
        if (IPAddress.IsLoopback(address) || address.IsIPv6LinkLocal || address.IsIPv6SiteLocal || address.IsIPv6UniqueLocal || address.IsIPv6Multicast)
            return false;
        return address.AddressFamily == AddressFamily.InterNetworkV6 ? !address.Equals(IPAddress.IPv6Any) : address.GetAddressBytes() switch
        {
            [0 or 10 or 127 or >= 224, ..] or [169, 254, ..] or [192, 168, ..] or [172, >= 16 and <= 31, ..] or [100, >= 64 and <= 127, ..] => false,
            _ => true,
        };
    }

    private static async Task<byte[]?> Get(Uri address, int most)
    {
        if (address.Scheme != Uri.UriSchemeHttps) return null;
        try
        {
            using var answer = await client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead);
            if (!answer.IsSuccessStatusCode || answer.Content.Headers.ContentLength > most) return null;
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(15));
            await using var stream = await answer.Content.ReadAsStreamAsync(patience.Token);
            var all = new MemoryStream();
            byte[] part = new byte[64 * 1024];
            for (int count; (count = await stream.ReadAsync(part, patience.Token)) > 0;)
            {
                all.Write(part, 0, count);
                if (all.Length > most) return null;
            }
            return all.ToArray();
        }
        catch (Exception gone) when (gone is HttpRequestException or OperationCanceledException or IOException)
        {
            Log.Warn("Pictures", $"{address.Host}: {gone.Message}");
            return null;
        }
    }

    /// <summary>Looks where a name leads before it goes there.</summary>
    private static async ValueTask<Stream> Connect(SocketsHttpConnectionContext wanted, CancellationToken patience)
    {
        var places = await Dns.GetHostAddressesAsync(wanted.DnsEndPoint.Host, patience);
        if (Array.Find(places, IsPublic) is not { } place) throw new HttpRequestException("not a public host");
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(place, wanted.DnsEndPoint.Port, patience);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    [GeneratedRegex("<img[^>]*>", RegexOptions.IgnoreCase)]
    private static partial Regex Pictures();

    [GeneratedRegex("(https://.*);", RegexOptions.IgnoreCase)]
    private static partial Regex Address();
}
