namespace LastOrders;

/// <summary>
/// Messages between two peers, each once and in order. Every packet brings all that haven't been heard yet: a lost packet costs the time
/// to the next one, not a round trip.
/// </summary>
internal sealed class Talk
{
    private const int Header = 5, Longest = 900;

    private readonly List<byte[]> unheard = [];
    private readonly List<Packet> coming = [];
    private ushort firstUnheard, hears;

    public int Unheard => unheard.Count;

    /// <summary>Something was said since the last packet: it doesn't wait for the next tick.</summary>
    public bool HasNews { get; private set; }

    public void Say(byte[] message)
    {
        if (message.Length > Longest) throw new InvalidOperationException($"{message.Length} bytes are more than a packet has room for.");
        unheard.Add(message);
        HasNews = true;
    }

    /// <summary>Writes what there is room for, from a place in the row on, and answers where the next packet goes on.</summary>
    /// <param name="room">Bytes that the packet may have in the end.</param>
    public int Put(Packet to, int from, int room)
    {
        HasNews = false;
        int next = from, left = room - to.At - Header;
        while (next < unheard.Count && next - from < byte.MaxValue && (left -= unheard[next].Length + 2) >= 0) next++;
        to.Put(hears);
        to.Put((ushort)(firstUnheard + from));
        to.Put((byte)(next - from));
        foreach (var message in unheard[from..next])
        {
            to.Put((ushort)message.Length);
            to.Put(message);
        }
        return next;
    }

    /// <summary>What is new of a packet's messages; valid until the next one.</summary>
    public IReadOnlyList<Packet> Take(Packet from)
    {
        coming.Clear();
        int heard = (ushort)(from.Get<ushort>() - firstUnheard);
        ushort number = from.Get<ushort>(), next = hears;
        for (int count = from.Get<byte>(); count > 0; count--, number++)
        {
            var message = from.Part(from.Get<ushort>());
            if (number != next) continue;
            next++;
            coming.Add(message);
        }
        // Only a packet that could be read to here changes anything.
        hears = next;
        if (heard > unheard.Count) return coming;
        unheard.RemoveRange(0, heard);
        firstUnheard += (ushort)heard;
        return coming;
    }
}
