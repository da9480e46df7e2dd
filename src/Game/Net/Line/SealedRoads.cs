using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using LastOrders.Online;
using LiteNetLib;
using LiteNetLib.Layers;

namespace LastOrders;

/// <summary>
/// Below the network library: nobody but the two at its ends can read, change, repeat or forge a packet, or throw one of them out. A guest
/// calls with a fresh key under his signature, the host answers in kind, and from then on both seal what they send. Where there is no
/// straight way, the sealed packets go through a relay, until one is found.
/// </summary>
/// <param name="me">Whose signature others see.</param>
/// <param name="isHost">Only a host answers calls.</param>
internal sealed class SealedRoads(Identity me, bool isHost) : PacketLayerBase(Seal.Overhead + Relay.HeaderLength)
{
    private const byte Call = 0xC1, Answer = 0xC2, Sealed = 0xC3;
    private const byte Knock = 0xFE, Knocked = 0xFD; // within a seal: is there a straight way?
    private const int PointLength = 65, SignedLength = 1 + PointLength + Identity.KeyLength + Identity.SignatureLength;
    private const int Shares = 16, CallsASecond = 10; // for each share: together below a tenth of a core
    private const double Patience = 15; // seconds: longer than a guest knocks while the host still loads

    private static readonly byte[] FromGuest = "guest"u8.ToArray(), FromHost = "host"u8.ToArray();

    private readonly ConcurrentDictionary<Place, Road> roads = new(), promised = new();
    private readonly Allowance[] shares = new Allowance[Shares];
    private volatile RelayedPlace? relay;

    /// <summary>Carries what isn't the library's own.</summary>
    public NetManager? Carrier { get; set; }

    /// <summary>Whom a guest wants to find at the other end; with 0 whoever lives there.</summary>
    public ulong Wanted { get; init; }

    /// <summary>Who is at the other end of a road; 0 before he has proved it.</summary>
    public ulong WhoIsAt(IPEndPoint end) => roads.TryGetValue(new(end), out var road) ? road.Who : 0;

    /// <summary>An address, as a key that never changes.</summary>
    private readonly record struct Place(UInt128 Address, int Port)
    {
        public Place(IPEndPoint end) : this(NumberOf(end.Address), end.Port) { }

        private static UInt128 NumberOf(IPAddress address)
        {
            Span<byte> bytes = stackalloc byte[16];
            address.TryWriteBytes(bytes, out _);
            return BinaryPrimitives.ReadUInt128LittleEndian(bytes);
        }
    }

    private sealed record RelayedPlace(IPEndPoint At, Ticket Ticket);

    private sealed class Road(IPEndPoint end)
    {
        /// <summary>As the library knows it.</summary>
        public readonly IPEndPoint End = end;

        public readonly long Since = Stopwatch.GetTimestamp();

        public volatile Seal? Seal;
        public ulong Who;

        /// <summary>The greeting that opens the road, sent again until the other side has answered.</summary>
        public byte[] Words = [];

        public ECDiffieHellman? Key;
        public byte[] Point = [];

        /// <summary>Without the relay.</summary>
        public volatile IPEndPoint? Straight;
    }

    /// <summary>From now on, also by way of this relay. To be called every few seconds, or it forgets.</summary>
    public void SitAt(IPEndPoint at, Ticket ticket)
    {
        relay = new(at, ticket);
        Carrier!.SendUnconnectedMessage(ticket.Written(), at);
    }

    /// <summary>An address that stands for a seat at the relay.</summary>
    public static IPEndPoint SeatAddress(ushort seat) => new(new IPAddress([240, 0, (byte)(seat >> 8), (byte)seat]), 1);

    public override void ProcessOutBoundPacket(ref IPEndPoint end, ref byte[] data, ref int offset, ref int length)
    {
        if (data[offset] == (byte)PacketKind.Unconnected) // words of this layer's own
        {
            (offset, length) = (offset + 1, length - 1);
            PassOn(ref end, ref data, ref offset, ref length);
            return;
        }
        if (roads.TryGetValue(new(end), out var road) && road.Seal is { } seal)
        {
            seal.Close(Sealed, data.AsSpan(offset, length), data);
            (offset, length) = (0, length + Seal.Overhead);
            if (road.Straight is { } straight) end = straight;
            else PassOn(ref end, ref data, ref offset, ref length);
            return;
        }
        if (isHost || (data[offset] & PacketKindMask) != (byte)PacketKind.ConnectRequest)
        {
            length = 0;
            return;
        }
        road ??= Open(end);
        (data, offset, length) = ([.. road.Words, .. new byte[Relay.HeaderLength]], 0, road.Words.Length); // the library asks again until it is let in
        PassOn(ref end, ref data, ref offset, ref length);
    }

    public override void ProcessInboundPacket(ref IPEndPoint end, ref byte[] data, ref int length)
    {
        if (relay is { } through && length > 0 && end.Port == through.At.Port && end.Address.Equals(through.At.Address)
            && !Unpack(through, ref end, data, ref length))
        {
            length = 0;
            return;
        }
        switch (length == 0 ? 0 : data[0])
        {
            case Call when isHost && length == SignedLength:
                TakeCall(end, data.AsSpan(0, length));
                length = 0;
                break;
            case Answer when !isHost && length == SignedLength:
                TakeAnswer(end, data.AsSpan(0, length));
                length = 0;
                break;
            case Sealed:
                length = Unseal(ref end, data, length);
                break;
            default:
                length = 0;
                break;
        }
    }

    // How a road is opened.

    private Road Open(IPEndPoint end)
    {
        var road = new Road(new IPEndPoint(end.Address, end.Port)) { Key = ECDiffieHellman.Create(ECCurve.NamedCurves.nistP256) };
        road.Point = PointOf(road.Key);
        road.Words = [Call, .. road.Point, .. me.PublicKey, .. me.Sign(FromGuest, road.Point)];
        return roads[new(end)] = road;
    }

    /// <summary>Until something sealed comes back, an old road to the same place stays as it is: anybody can write a sender's address.</summary>
    private void TakeCall(IPEndPoint end, ReadOnlySpan<byte> words)
    {
        var place = new Place(end);
        byte[] hisPoint = words[1..][..PointLength].ToArray();
        if (!promised.TryGetValue(place, out var road) || !road.Point.AsSpan().SequenceEqual(hisPoint))
        {
            if (!MayAnswer(place) || Signer(words, FromGuest, hisPoint) is not { } who) return;
            using var key = ECDiffieHellman.Create(ECCurve.NamedCurves.nistP256);
            byte[] point = PointOf(key);
            if (Secret(key, hisPoint) is not { } secret) return;
            var seal = new Seal(secret, [.. Greeting(words), .. point, .. me.PublicKey], isHost);
            road = new Road(new IPEndPoint(end.Address, end.Port)) { Point = hisPoint, Who = who, Seal = seal };
            road.Words = [Answer, .. point, .. me.PublicKey, .. me.Sign(FromHost, hisPoint, point)];
            ForgetIdle(promised);
            promised[place] = road;
        }
        Carrier!.SendUnconnectedMessage(road.Words, end);
    }

    private void TakeAnswer(IPEndPoint end, ReadOnlySpan<byte> words)
    {
        if (!roads.TryGetValue(new(end), out var road) || road.Seal is not null) return;
        byte[] hisPoint = words[1..][..PointLength].ToArray();
        if (Signer(words, FromHost, road.Point, hisPoint) is not { } who || Wanted != 0 && who != Wanted) return;
        if (Secret(road.Key!, hisPoint) is not { } secret) return;
        (road.Who, road.Seal) = (who, new Seal(secret, [.. road.Point, .. me.PublicKey, .. Greeting(words)], isHost));
    }

    /// <summary>Whoever floods the host with calls uses up his own share.</summary>
    private bool MayAnswer(Place caller)
    {
        lock (shares) return shares[(uint)HashCode.Combine(caller.Address) % Shares].Take(Environment.TickCount64 / 1000.0, atOnce: CallsASecond, CallsASecond);
    }

    /// <summary>
    /// Whoever is in keeps his road. The others have left, were turned away, or never meant to come in. There are only as many of them as the shares let
    /// through meanwhile, so nobody has to make room for another.
    /// </summary>
    private void ForgetIdle(ConcurrentDictionary<Place, Road> among)
    {
        var inside = Carrier!.Select<NetPeer, Place>(static peer => new(peer)).ToHashSet();
        foreach (var at in among)
            if (Stopwatch.GetElapsedTime(at.Value.Since).TotalSeconds > Patience && !inside.Contains(new(at.Value.End))) among.TryRemove(at);
    }

    /// <summary>Fresh key and name, without the signature.</summary>
    private static ReadOnlySpan<byte> Greeting(ReadOnlySpan<byte> words) => words[1..^Identity.SignatureLength];

    private static ulong? Signer(ReadOnlySpan<byte> words, params ReadOnlySpan<byte[]> signed) =>
        Identity.Signer(words[(1 + PointLength)..][..Identity.KeyLength].ToArray(), words[^Identity.SignatureLength..], signed);

    private static byte[] PointOf(ECDiffieHellman key)
    {
        var q = key.ExportParameters(false).Q;
        return [4, .. q.X!, .. q.Y!];
    }

    private static byte[]? Secret(ECDiffieHellman own, byte[] hisPoint)
    {
        try
        {
            using var his =
                ECDiffieHellman.Create(new ECParameters { Curve = ECCurve.NamedCurves.nistP256, Q = new() { X = hisPoint[1..33], Y = hisPoint[33..] } });
            return own.DeriveRawSecretAgreement(his.PublicKey);
        }
        catch (CryptographicException) // no point of the curve
        {
            return null;
        }
    }

    // What goes along it.

    private int Unseal(ref IPEndPoint end, byte[] data, int length)
    {
        var place = new Place(end);
        if (promised.TryGetValue(place, out var newer) && newer.Seal!.Open(data, length) is > 0 and var first)
        {
            promised.TryRemove(place, out _);
            ForgetIdle(roads);
            roads[place] = newer;
            end = newer.End;
            return first;
        }
        if (!roads.TryGetValue(place, out var road) || road.Seal?.Open(data, length) is not (> 0 and var text)) return 0;
        if (text == 1 && data[0] is Knock or Knocked)
        {
            if (data[0] == Knocked && !new Place(road.End).Equals(place)) road.Straight = new IPEndPoint(end.Address, end.Port);
            else if (data[0] == Knock) KnockAt(road, end, Knocked);
            return 0;
        }
        end = road.End;
        return text;
    }

    private void KnockAt(Road road, IPEndPoint at, byte word)
    {
        byte[] knock = new byte[1 + Seal.Overhead];
        road.Seal!.Close(Sealed, [word], knock);
        Carrier!.SendUnconnectedMessage(knock, at);
    }

    /// <summary>A packet for a seat goes to the relay instead, with the numbers of the seats written before it.</summary>
    private void PassOn(ref IPEndPoint end, ref byte[] data, ref int offset, ref int length)
    {
        if (SeatOf(end) is not { } seat) return;
        if (relay is not { } through)
        {
            length = 0;
            return;
        }
        if (data.Length < length + Relay.HeaderLength)
        {
            data = [.. data.AsSpan(offset, length), .. new byte[Relay.HeaderLength]];
            offset = 0;
        }
        Buffer.BlockCopy(data, offset, data, Relay.HeaderLength, length);
        data[0] = (byte)RelayWord.Pass;
        BinaryPrimitives.WriteUInt64LittleEndian(data.AsSpan(1), through.Ticket.Room);
        BinaryPrimitives.WriteUInt16LittleEndian(data.AsSpan(9), through.Ticket.Seat);
        BinaryPrimitives.WriteUInt16LittleEndian(data.AsSpan(11), seat);
        (end, offset, length) = (through.At, 0, length + Relay.HeaderLength);
    }

    private bool Unpack(RelayedPlace through, ref IPEndPoint end, byte[] data, ref int length)
    {
        if (length < Relay.HeaderLength || BinaryPrimitives.ReadUInt64LittleEndian(data.AsSpan(1)) != through.Ticket.Room) return false;
        ushort seat = BinaryPrimitives.ReadUInt16LittleEndian(data.AsSpan(9));
        if (data[0] == (byte)RelayWord.Neighbour && length == 17)
        {
            var seen = new IPEndPoint(new IPAddress(data.AsSpan(11, 4)), BinaryPrimitives.ReadUInt16LittleEndian(data.AsSpan(15)));
            TryStraight(seat, seen);
            return false;
        }
        if (data[0] != (byte)RelayWord.Pass) return false;
        length -= Relay.HeaderLength;
        Buffer.BlockCopy(data, Relay.HeaderLength, data, 0, length);
        end = SeatAddress(seat);
        return true;
    }

    /// <summary>Both sides knock at the address that the relay sees: often two routers then let each other's packets in.</summary>
    private void TryStraight(ushort seat, IPEndPoint seen) => Task.Run(async () =>
    {
        var place = new Place(SeatAddress(seat));
        for (int i = 0; i < 20; i++)
        {
            if (roads.TryGetValue(place, out var road) && road.Seal is not null)
            {
                if (road.Straight is not null) return;
                roads[new(seen)] = road;
                KnockAt(road, seen, Knock);
            }
            await Task.Delay(500);
        }
    });

    private static ushort? SeatOf(IPEndPoint end)
    {
        if (end.Port != 1) return null;
        Span<byte> address = stackalloc byte[16];
        return end.Address.TryWriteBytes(address, out int count) && count == 4 && address[0] == 240 ? (ushort)(address[2] << 8 | address[3]) : null;
    }

    /// <summary>The library's own first bytes; the upper bits mean something else.</summary>
    private enum PacketKind : byte { ConnectRequest = 6, Unconnected = 9 }

    private const byte PacketKindMask = 0x1F;
}
