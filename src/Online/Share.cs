using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace LastOrders.Online;

/// <summary>How much one address may have of something at once, so that no stranger takes it from everybody else. This machine is no stranger.</summary>
/// <param name="refill">After which all is given back that wasn't before; without it only <see cref="GiveBack"/> does.</param>
public sealed class Share(int most, TimeSpan? refill = null)
{
    private readonly ConcurrentDictionary<IPAddress, int> taken = new();
    private long refilledAt = Environment.TickCount64;

    public bool Take(IPAddress address)
    {
        if (IPAddress.IsLoopback(address)) return true;
        if (refill is { } pause && Environment.TickCount64 - refilledAt > pause.TotalMilliseconds)
        {
            refilledAt = Environment.TickCount64;
            taken.Clear();
        }
        var home = Home(address);
        if (taken.AddOrUpdate(home, 1, static (_, had) => had + 1) <= most) return true;
        GiveBack(home);
        return false;
    }

    public void GiveBack(IPAddress address)
    {
        if (IPAddress.IsLoopback(address)) return;
        var home = Home(address);
        if (taken.AddOrUpdate(home, 0, static (_, had) => had - 1) <= 0) taken.TryRemove(new(home, 0));
    }

    /// <summary>One household has as many long addresses as it likes, all with the same first half.</summary>
    private static IPAddress Home(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) return address.MapToIPv4();
        if (address.AddressFamily != AddressFamily.InterNetworkV6) return address;
        byte[] bytes = address.GetAddressBytes();
        bytes.AsSpan(8).Clear();
        return new(bytes);
    }
}
