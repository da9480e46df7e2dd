using System.Net;
using System.Net.Sockets;

namespace LastOrders.Tests;

/// <summary>A port that nobody has at the moment: other tests run beside this one.</summary>
internal static class FreePort
{
    public static int Udp()
    {
        using var probe = new UdpClient(0);
        return ((IPEndPoint)probe.Client.LocalEndPoint!).Port;
    }

    public static int Tcp()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
