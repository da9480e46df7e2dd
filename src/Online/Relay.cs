using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace LastOrders.Online;

/// <summary>What a relay's packets begin with.</summary>
public enum RelayWord : byte
{
    /// <summary>Somebody shows his <see cref="Ticket"/>; repeated, which also keeps his router's door open.</summary>
    Sit = 0xE0,

    /// <summary>Room, seat it comes from, seat it goes to, and what only those two can read.</summary>
    Pass = 0xE1,

    /// <summary>Room, somebody's seat, and the address under which the relay sees him: perhaps there is a straight way.</summary>
    Neighbour = 0xE2,
}

/// <summary>
/// For players whose routers let nobody in: hands their packets on, and can neither read nor forge them. It knows no rooms but those
/// whose tickets it is shown, and any number of relays may stand side by side.
/// </summary>
public sealed class Relay : IDisposable
{
    public const int HeaderLength = 13;
    private const int Largest = 1500, MostInARoom = 16;
    private const int MostSeats = 64, MostInOneRoom = 6; // for one address
    private const long Patience = 30_000; // milliseconds without a ticket

    private readonly byte[] key;
    private readonly Socket socket;
    private readonly ConcurrentDictionary<ulong, List<Sitter>> rooms = new();
    private readonly Share seats = new(MostSeats);

    private sealed record Sitter(ushort Seat, SocketAddress At)
    {
        public long Seen = Environment.TickCount64;
    }

    /// <param name="key">Shared with the service that issues the tickets.</param>
    public Relay(byte[] key, int port)
    {
        this.key = key;
        socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { ReceiveBufferSize = 4 << 20, SendBufferSize = 4 << 20 };
        socket.Bind(new IPEndPoint(IPAddress.Any, port));
        new Thread(HandOn) { IsBackground = true, Name = "relay" }.Start();
    }

    public int Port => ((IPEndPoint)socket.LocalEndPoint!).Port;

    /// <summary>Packets so far.</summary>
    public long Passed { get; private set; }

    public static uint Now => (uint)DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    public void Dispose() => socket.Dispose();

    /// <summary>Empty rooms are forgotten. To be called every few seconds.</summary>
    public void TidyUp()
    {
        foreach (var (number, room) in rooms)
            lock (room)
            {
                Leave(room, static sitter => Environment.TickCount64 - sitter.Seen > Patience);
                if (room.Count == 0) rooms.TryRemove(number, out _);
            }
    }

    private void HandOn()
    {
        byte[] packet = new byte[Largest];
        var from = new SocketAddress(AddressFamily.InterNetwork);
        while (true)
        {
            try
            {
                int length = socket.ReceiveFrom(packet, SocketFlags.None, from);
                if (length < HeaderLength) continue;
                if (packet[0] == (byte)RelayWord.Pass) Pass(packet.AsSpan(0, length), from);
                else if (Ticket.Read(packet.AsSpan(0, length)) is { } ticket && ticket.IsGood(key, Now)) Sit(ticket, from);
            }
            catch (SocketException) when (socket.IsBound) { }
            catch (Exception closed) when (closed is SocketException or ObjectDisposedException) { return; }
        }
    }

    private void Pass(ReadOnlySpan<byte> packet, SocketAddress from)
    {
        ushort sender = BinaryPrimitives.ReadUInt16LittleEndian(packet[9..]), taker = BinaryPrimitives.ReadUInt16LittleEndian(packet[11..]);
        if (!rooms.TryGetValue(BinaryPrimitives.ReadUInt64LittleEndian(packet[1..]), out var room)) return;
        SocketAddress? to = null;
        bool isHis = false;
        lock (room)
            foreach (var sitter in room)
            {
                if (sitter.Seat == taker) to = sitter.At;
                if (sitter.Seat == sender) isHis = sitter.At.Equals(from);
            }
        if (to is null || !isHis) return;
        socket.SendTo(packet, SocketFlags.None, to);
        Passed++;
    }

    private void Sit(Ticket ticket, SocketAddress from)
    {
        var room = rooms.GetOrAdd(ticket.Room, static _ => []);
        lock (room)
        {
            if (rooms.GetValueOrDefault(ticket.Room) != room) return; // forgotten a moment ago: he shows his ticket again soon
            if (room.Find(sitter => sitter.Seat == ticket.Seat) is { } known && known.At.Equals(from))
            {
                known.Seen = Environment.TickCount64;
                return;
            }
            Leave(room, sitter => sitter.Seat == ticket.Seat);
            var address = PointOf(from).Address;
            if (room.Count >= MostInARoom || room.Count(other => PointOf(other.At).Address.Equals(address)) >= MostInOneRoom || !seats.Take(address)) return;
            var at = new SocketAddress(AddressFamily.InterNetwork);
            from.Buffer.CopyTo(at.Buffer);
            var newcomer = new Sitter(ticket.Seat, at);
            room.Add(newcomer);
            foreach (var other in room)
                if (other != newcomer && (other.Seat == 0 || newcomer.Seat == 0))
                {
                    Introduce(ticket.Room, newcomer, other);
                    Introduce(ticket.Room, other, newcomer);
                }
        }
    }

    private void Leave(List<Sitter> room, Func<Sitter, bool> isGone) => room.RemoveAll(sitter =>
    {
        if (!isGone(sitter)) return false;
        seats.GiveBack(PointOf(sitter.At).Address);
        return true;
    });

    private static IPEndPoint PointOf(SocketAddress address) => (IPEndPoint)new IPEndPoint(IPAddress.Any, 0).Create(address);

    private void Introduce(ulong room, Sitter who, Sitter to)
    {
        var at = PointOf(who.At);
        Span<byte> word = stackalloc byte[17];
        word[0] = (byte)RelayWord.Neighbour;
        BinaryPrimitives.WriteUInt64LittleEndian(word[1..], room);
        BinaryPrimitives.WriteUInt16LittleEndian(word[9..], who.Seat);
        at.Address.TryWriteBytes(word[11..], out _);
        BinaryPrimitives.WriteUInt16LittleEndian(word[15..], (ushort)at.Port);
        socket.SendTo(word, SocketFlags.None, to.At);
    }
}
