using System.Buffers.Binary;

namespace LastOrders;

/// <summary>20 ms of somebody's voice. Lost ones are lost: a moment later nobody wants to hear them any more.</summary>
/// <param name="Slot">Who speaks.</param>
internal readonly record struct VoicePacket(int Slot, ushort Number, ReadOnlyMemory<byte> Sound)
{
    private const int Header = 7, Longest = 300;
    private static ReadOnlySpan<byte> Mark => "VOIX"u8; // no other packet's sum is likely to be that

    public byte[] Written()
    {
        byte[] packet = [.. Mark, (byte)Slot, 0, 0, .. Sound.Span];
        BinaryPrimitives.WriteUInt16LittleEndian(packet.AsSpan(5), Number);
        return packet;
    }

    public static VoicePacket? Read(byte[] packet) => packet.Length is <= Header + 2 or > Header + Longest || !packet.AsSpan().StartsWith(Mark) ? null
        : new(packet[4], BinaryPrimitives.ReadUInt16LittleEndian(packet.AsSpan(5)), packet.AsMemory(Header));
}
