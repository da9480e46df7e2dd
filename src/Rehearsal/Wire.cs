namespace LastOrders.Rehearsals;

/// <summary>
/// Carries packets between the seats of a table, in their own time. It can lose, delay and shuffle them, always in the same way.
/// </summary>
/// <param name="loss">Share of the packets that never arrive.</param>
/// <param name="delay">Seconds, one way.</param>
/// <param name="jitter">Up to this much more; what differs by more than a frame arrives in another order.</param>
public sealed class Wire(double loss = 0, double delay = 0, double jitter = 0)
{
    /// <summary>What UDP and its library put before each packet.</summary>
    private const int Envelope = 32;

    private readonly Random chance = new(7);
    private readonly PriorityQueue<(int From, int To, int News, byte[] Packet), (double When, long Order)> underWay = new();
    private readonly Dictionary<(int From, int To), long> bytes = [];
    private long order;

    /// <summary>Wireless, from the far end of the flat.</summary>
    public static Wire Bad() => new(loss: 0.1, delay: 0.025, jitter: 0.02);

    /// <summary>Seconds.</summary>
    public double Now { get; internal set; }

    /// <summary>Sees each packet before it leaves, and says what leaves instead.</summary>
    public Func<int, int, byte[], IEnumerable<byte[]>>? Forge { get; set; }

    public long Bytes(int from, int to) => bytes.GetValueOrDefault((from, to));

    internal void Send(int from, int to, byte[] packet)
    {
        bytes[(from, to)] = Bytes(from, to) + packet.Length + Envelope;
        foreach (byte[] leaving in Forge?.Invoke(from, to, packet) ?? [packet])
            if (chance.NextDouble() >= loss) Put(from, to, (int)LineEvent.Packet, leaving);
    }

    /// <summary>Connections come and go surely: the library repeats what it says about them.</summary>
    internal void Tell(int from, int to, LineEvent news) => Put(from, to, (int)news, []);

    internal bool Arrives(out (int From, int To, int News, byte[] Packet) next)
    {
        next = default;
        if (!underWay.TryPeek(out _, out var due) || due.When > Now) return false;
        next = underWay.Dequeue();
        return true;
    }

    private void Put(int from, int to, int news, byte[] packet) =>
        underWay.Enqueue((from, to, news, packet), (Now + delay + chance.NextDouble() * jitter, order++));
}
