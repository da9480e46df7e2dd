using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LastOrders.Online;
using LiteNetLib;

namespace LastOrders;

/// <summary>Packets over UDP, sealed on their way. Its own threads receive; the game takes what has come when it asks.</summary>
public sealed class UdpLine : IPacketLine
{
    public const int UsualPort = 7777;

    /// <summary>Whoever says something else plays another game, or another version of this one. The number changes with how packets are written.</summary>
    private static string Version => $"last orders 4 {ConduitNetworkInternal_User.Version} {ConduitPrefabs.Version}";

    private const int MostGuests = Session.Most - 1;
    private const double TicketSeconds = 5; // between two looks at the relay
    private const double SilentSeconds = 5; // then nobody lives at an address

    private readonly Stopwatch clock = Stopwatch.StartNew(); // the machine's own may run for weeks, more than a packet can say
    private readonly EventBasedNetListener listener = new();
    private readonly SealedRoads roads;
    private readonly NetManager manager;
    private readonly Dictionary<int, NetPeer> peers = [];
    private readonly Queue<LineNews> news = new();
    private (IPEndPoint At, Ticket Ticket)? relay;
    private double shownAt = double.MinValue;
    private NetPeer? called;
    private bool calls; // and nobody has answered yet

    private UdpLine(SealedRoads roads)
    {
        this.roads = roads;
        manager = roads.Carrier = new NetManager(listener, roads)
        {
            // a host may still be loading
            AutoRecycle = true, PingInterval = 250, DisconnectTimeout = 10_000, MaxFragmentsCount = 1, ReconnectDelay = 100, MaxConnectAttempts = 120,
        };
        listener.ConnectionRequestEvent += Answer;
        listener.PeerConnectedEvent += peer =>
        {
            peers[peer.Id] = peer;
            news.Enqueue(new(LineEvent.Joined, peer.Id));
        };
        listener.PeerDisconnectedEvent += (peer, why) =>
        {
            calls = false;
            if (peer is null) // nobody knows that name
            {
                news.Enqueue(new(LineEvent.Unreachable, -1));
                return;
            }
            news.Enqueue(new(peers.Remove(peer.Id) ? LineEvent.Left : why.Reason != DisconnectReason.ConnectionRejected ? LineEvent.Unreachable
                : why.AdditionalData is { AvailableBytes: > 0 } ? LineEvent.Refused : LineEvent.Misunderstood, peer.Id));
        };
        listener.NetworkReceiveEvent += (peer, reader, _, method) =>
        {
            if (method == DeliveryMethod.Unreliable) news.Enqueue(new(LineEvent.Packet, peer.Id, reader.GetRemainingBytes()));
        };
    }

    /// <summary>Lets guests in: at a certain port, or at the usual one if it is free, and else at any.</summary>
    public static UdpLine Host(Identity me, int? port = null)
    {
        var line = new UdpLine(new SealedRoads(me, isHost: true));
        if (line.manager.Start(port ?? UsualPort) || port is null && line.manager.Start(0)) return line;
        throw new IOException($"Port {port} is taken: try '--host {port + 1}'.");
    }

    /// <summary>Calls a host.</summary>
    /// <param name="address">"address", "address:port", or a relay's ticket.</param>
    /// <param name="wanted">Whom he has to be; 0 for whoever lives there.</param>
    public static UdpLine Join(Identity me, string address, ulong wanted = 0)
    {
        var line = new UdpLine(new SealedRoads(me, isHost: false) { Wanted = wanted });
        line.manager.Start();
        try
        {
            if (Ticket.FromAddress(address) is { } seat)
            {
                line.SitAt(seat.Relay, seat.Ticket);
                line.manager.Connect(SealedRoads.SeatAddress(0), Version);
                return line;
            }
            if (!TryRead(address, out string place, out int port)) throw new IOException($"'{address}' isn't an address: try '192.168.0.5:{UsualPort}'.");
            line.calls = true;
            line.called = line.manager.Connect(place, port, Version);
            return line;
        }
        catch (Exception unknown) when (unknown is ArgumentException or SocketException or IOException)
        {
            line.Dispose();
            throw unknown as IOException ?? new IOException($"Nobody knows '{address}': {unknown.Message}");
        }
    }

    /// <summary>Somebody may live there; one learns it by asking.</summary>
    public static bool IsAddress(string text) => TryRead(text, out _, out _);

    private static bool TryRead(string address, out string place, out int port)
    {
        int colon = address.LastIndexOf(':');
        bool hasPort = colon > 0 && address.IndexOf(':') == colon || address.Contains("]:", StringComparison.Ordinal);
        (place, port) = (hasPort ? address[..colon] : address, UsualPort);
        return Uri.CheckHostName(place) != UriHostNameType.Unknown && (!hasPort || int.TryParse(address[(colon + 1)..], out port) && port is > 0 and < 65536);
    }

    /// <summary>Two ends on this computer meet and part again, so that all they need is at hand when a friend calls.</summary>
    internal static void GreetOnce()
    {
        try
        {
            using var host = Host(Identity.New(), 0);
            using var guest = Join(Identity.New(), $"{IPAddress.Loopback}:{host.Port}");
            for (var end = Stopwatch.StartNew(); end.Elapsed.TotalSeconds < 1 && host.peers.Count == 0; Thread.Sleep(2))
            {
                host.Next(out _);
                guest.Next(out _);
            }
        }
        catch (Exception alone) when (alone is IOException or SocketException) { }
    }

    public int Port => manager.LocalPort;
    public bool HasRelay => relay is not null;
    public double Now => clock.Elapsed.TotalSeconds;
    public int Largest => 980;

    /// <summary>Also reached through a relay.</summary>
    public void SitAt(IPEndPoint at, Ticket ticket) => (relay, shownAt) = ((at, ticket), double.MinValue);

    public ulong WhoIs(int peer) => peers.TryGetValue(peer, out var his) ? roads.WhoIsAt(his) : 0;

    public bool Next(out LineNews first)
    {
        if (news.Count == 0)
        {
            ShowTicket();
            GiveUpSilence();
            manager.PollEvents();
        }
        return news.TryDequeue(out first);
    }

    public void Send(int peer, ReadOnlySpan<byte> packet) => peers.GetValueOrDefault(peer)?.Send(packet, DeliveryMethod.Unreliable);
    public void Flush() => manager.TriggerUpdate();
    public void Drop(int peer) => peers.GetValueOrDefault(peer)?.Disconnect();
    public void Dispose() => manager.Stop();

    /// <summary>A host's line answers at once, also while his game still loads.</summary>
    private void GiveUpSilence()
    {
        if (!calls || Now < SilentSeconds) return;
        calls = false;
        if (called is null) news.Enqueue(new(LineEvent.Unreachable, -1)); // still looking the name up
        else if (roads.WhoIsAt(called) == 0) called.Disconnect();
    }

    private void ShowTicket()
    {
        if (relay is not { } there || Now - shownAt < TicketSeconds) return;
        shownAt = Now;
        roads.SitAt(there.At, there.Ticket);
    }

    /// <summary>Another version is turned away without a word, as older games do it, too; want of room is said.</summary>
    private void Answer(ConnectionRequest asked)
    {
        if (manager.ConnectedPeersCount < MostGuests) asked.AcceptIfKey(Version);
        else asked.Reject([0]);
    }
}

/// <summary>
/// Carries packets between this peer and those it is connected to: a host has up to three of them, a guest knows only the host.
/// Nothing in it knows what is said.
/// </summary>
public interface IPacketLine : IDisposable
{
    /// <summary>Seconds, whatever the game does meanwhile.</summary>
    double Now { get; }

    /// <summary>Bytes that one packet may have.</summary>
    int Largest { get; }

    /// <summary>What has happened since it was last asked, one by one and in order.</summary>
    bool Next(out LineNews news);

    /// <summary>It may be lost, or come after a later one.</summary>
    void Send(int peer, ReadOnlySpan<byte> packet);

    /// <summary>All of this moment has been written.</summary>
    void Flush();

    void Drop(int peer);
}

/// <remarks>Refused for want of room; misunderstood for another version of the game.</remarks>
public enum LineEvent { Packet, Joined, Left, Refused, Misunderstood, Unreachable }

/// <param name="Peer">The line's own number for whoever it is.</param>
public readonly record struct LineNews(LineEvent What, int Peer, byte[] Packet)
{
    public LineNews(LineEvent what, int peer) : this(what, peer, []) { }
}
