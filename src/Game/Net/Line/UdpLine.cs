using System.Diagnostics;
using LiteNetLib;

namespace LastOrders;

/// <summary>Packets over UDP. Its own threads receive; the game takes what has come when it asks.</summary>
public sealed class UdpLine : IPacketLine
{
    public const int UsualPort = 7777;

    /// <summary>Whoever says something else plays another game, or another version of this one.</summary>
    private const string Password = "last orders 1";

    private const int MostGuests = Session.Most - 1;

    private readonly Stopwatch clock = Stopwatch.StartNew(); // the machine's own may run for weeks, more than a packet can say
    private readonly EventBasedNetListener listener = new();
    private readonly NetManager manager;
    private readonly Dictionary<int, NetPeer> peers = [];
    private readonly Queue<LineNews> news = new();

    private UdpLine()
    {
        manager = new NetManager(listener) { AutoRecycle = true, PingInterval = 250, DisconnectTimeout = 10_000, MaxFragmentsCount = 1 };
        listener.ConnectionRequestEvent += Answer;
        listener.PeerConnectedEvent += peer =>
        {
            peers[peer.Id] = peer;
            news.Enqueue(new(LineEvent.Joined, peer.Id));
        };
        listener.PeerDisconnectedEvent += (peer, why) => news.Enqueue(new(peers.Remove(peer.Id) ? LineEvent.Left
            : why.Reason == DisconnectReason.ConnectionRejected ? LineEvent.Refused : LineEvent.Unreachable, peer.Id));
        listener.NetworkReceiveEvent += (peer, reader, _, method) =>
        {
            if (method == DeliveryMethod.Unreliable) news.Enqueue(new(LineEvent.Packet, peer.Id, reader.GetRemainingBytes()));
        };
    }

    /// <summary>Lets guests in at a port, or calls a host at "address" or "address:port".</summary>
    public static UdpLine Host(int port = UsualPort)
    {
        var line = new UdpLine();
        return line.manager.Start(port) ? line : throw new IOException($"Port {port} is taken: try '--host {port + 1}'.");
    }

    /// <inheritdoc cref="Host"/>
    public static UdpLine Join(string address)
    {
        int colon = address.LastIndexOf(':');
        bool hasPort = colon > 0 && address.IndexOf(':') == colon || address.Contains("]:", StringComparison.Ordinal);
        int port = UsualPort;
        if (hasPort && !int.TryParse(address[(colon + 1)..], out port)) throw new IOException($"'{address}' isn't an address: try '192.168.0.5:{UsualPort}'.");
        var line = new UdpLine();
        line.manager.Start();
        try { line.manager.Connect(hasPort ? address[..colon] : address, port, Password); }
        catch (Exception unknown) when (unknown is ArgumentException or System.Net.Sockets.SocketException)
        {
            line.Dispose();
            throw new IOException($"Nobody knows '{address}': {unknown.Message}");
        }
        return line;
    }

    public double Now => clock.Elapsed.TotalSeconds;
    public int Largest => 1000;

    public bool Next(out LineNews first)
    {
        if (news.Count == 0) manager.PollEvents();
        return news.TryDequeue(out first);
    }

    public void Send(int peer, ReadOnlySpan<byte> packet) => peers.GetValueOrDefault(peer)?.Send(packet, DeliveryMethod.Unreliable);
    public void Flush() => manager.TriggerUpdate();
    public void Drop(int peer) => peers.GetValueOrDefault(peer)?.Disconnect();
    public void Dispose() => manager.Stop();

    private void Answer(ConnectionRequest asked)
    {
        if (manager.ConnectedPeersCount < MostGuests) asked.AcceptIfKey(Password);
        else asked.Reject();
    }
}
