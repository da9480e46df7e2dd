using System.Buffers.Binary;
using System.Security.Cryptography;

namespace LastOrders;

/// <summary>Closes and opens the packets of one road. Each has a number, and none is taken twice.</summary>
internal sealed class Seal
{
    public const int Overhead = HeaderLength + TagLength;
    private const int HeaderLength = 9, TagLength = 16, Largest = 2048;
    private const ulong Remembered = 1024; // packets that may overtake one another

    [ThreadStatic] private static byte[]? text;

    private readonly AesGcm own, his;
    private readonly Lock closing = new(), opening = new();
    private readonly ulong[] seen = new ulong[Remembered / 64];
    private ulong next, newest;

    /// <param name="greetings">The guest's, then the host's, each with his name: nobody can pass on another's as his own.</param>
    public Seal(byte[] secret, byte[] greetings, bool isHost)
    {
        byte[] keys = HKDF.DeriveKey(HashAlgorithmName.SHA256, secret, 64, greetings, "last orders 1"u8.ToArray());
        var (guest, host) = (new AesGcm(keys.AsSpan(0, 32), TagLength), new AesGcm(keys.AsSpan(32), TagLength));
        (own, his) = isHost ? (host, guest) : (guest, host);
    }

    /// <param name="word">What the packet begins with.</param>
    /// <param name="into">May hold the plain text itself.</param>
    public void Close(byte word, ReadOnlySpan<byte> plain, Span<byte> into)
    {
        text ??= new byte[Largest];
        plain.CopyTo(text);
        Span<byte> nonce = stackalloc byte[12];
        lock (closing)
        {
            into[0] = word;
            BinaryPrimitives.WriteUInt64LittleEndian(into[1..], ++next);
            BinaryPrimitives.WriteUInt64LittleEndian(nonce, next);
            int length = plain.Length;
            own.Encrypt(nonce, text.AsSpan(0, length), into.Slice(HeaderLength, length), into.Slice(HeaderLength + length, TagLength), into[..HeaderLength]);
        }
    }

    /// <returns>How long the plain text is, which is now at the beginning; 0 if it is damaged, forged or has come before.</returns>
    public int Open(Span<byte> data, int length)
    {
        int count = length - Overhead;
        if (count <= 0 || count > Largest) return 0;
        text ??= new byte[Largest];
        ulong number = BinaryPrimitives.ReadUInt64LittleEndian(data[1..]);
        Span<byte> nonce = stackalloc byte[12];
        BinaryPrimitives.WriteUInt64LittleEndian(nonce, number);
        lock (opening)
        {
            if (number + Remembered <= newest || number <= newest && (seen[number / 64 % (ulong)seen.Length] >> (int)(number % 64) & 1) != 0) return 0;
            try
            {
                his.Decrypt(nonce, data.Slice(HeaderLength, count), data.Slice(HeaderLength + count, TagLength), text.AsSpan(0, count), data[..HeaderLength]);
            }
            catch (CryptographicException) { return 0; }
            Remember(number);
        }
        text.AsSpan(0, count).CopyTo(data);
        return count;
    }

    private void Remember(ulong number)
    {
        if (number > newest)
        {
            if (number - newest >= Remembered) Array.Clear(seen);
            else
                for (ulong i = newest + 1; i <= number; i++) seen[i / 64 % (ulong)seen.Length] &= ~(1ul << (int)(i % 64));
            newest = number;
        }
        seen[number / 64 % (ulong)seen.Length] |= 1ul << (int)(number % 64);
    }
}
