using System.Buffers.Binary;
using System.Net;
using System.Security.Cryptography;

namespace LastOrders.Online;

/// <summary>Lets somebody use a relay for a while: a seat in a room, under the relay's own seal. The host sits on 0.</summary>
public readonly record struct Ticket(ulong Room, ushort Seat, uint Until, byte[] Seal)
{
    public const int Length = 31;
    private const int SealLength = 16;
    private const string Prefix = "relay/";

    public static Ticket Issue(byte[] key, ulong room, ushort seat, uint until) => new(room, seat, until, SealOf(key, room, seat, until));

    public bool IsGood(byte[] key, uint now) => now <= Until && CryptographicOperations.FixedTimeEquals(SealOf(key, Room, Seat, Until), Seal);

    public byte[] Written()
    {
        byte[] text = new byte[Length];
        text[0] = (byte)RelayWord.Sit;
        BinaryPrimitives.WriteUInt64LittleEndian(text.AsSpan(1), Room);
        BinaryPrimitives.WriteUInt16LittleEndian(text.AsSpan(9), Seat);
        BinaryPrimitives.WriteUInt32LittleEndian(text.AsSpan(11), Until);
        Seal.CopyTo(text, 15);
        return text;
    }

    public static Ticket? Read(ReadOnlySpan<byte> text) => text.Length != Length || text[0] != (byte)RelayWord.Sit ? null
        : new(BinaryPrimitives.ReadUInt64LittleEndian(text[1..]), BinaryPrimitives.ReadUInt16LittleEndian(text[9..]),
            BinaryPrimitives.ReadUInt32LittleEndian(text[11..]), text[15..].ToArray());

    /// <summary>As a room's address: where the relay is, and the ticket.</summary>
    public string AddressAt(IPEndPoint relay) => $"{Prefix}{relay}/{Convert.ToHexString(Written())}";

    public static (IPEndPoint Relay, Ticket Ticket)? FromAddress(string address)
    {
        if (!address.StartsWith(Prefix, StringComparison.Ordinal)) return null;
        string[] parts = address.Split('/');
        if (parts.Length != 3 || !IPEndPoint.TryParse(parts[1], out var relay) || parts[2].Length != Length * 2) return null;
        try { return Read(Convert.FromHexString(parts[2])) is { } ticket ? (relay, ticket) : null; }
        catch (FormatException) { return null; }
    }

    private static byte[] SealOf(byte[] key, ulong room, ushort seat, uint until)
    {
        Span<byte> what = stackalloc byte[14];
        BinaryPrimitives.WriteUInt64LittleEndian(what, room);
        BinaryPrimitives.WriteUInt16LittleEndian(what[8..], seat);
        BinaryPrimitives.WriteUInt32LittleEndian(what[10..], until);
        return HMACSHA256.HashData(key, what)[..SealLength];
    }
}
