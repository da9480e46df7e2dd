namespace LastOrders;

/// <summary>Another peer, as this one is connected to it: what has been sent there, what of it has arrived, and what has come.</summary>
public sealed class Connection
{
    private const int Remembered = 256, Acknowledged = 32; // packets

    private readonly Sent[] sent = [.. Enumerable.Range(0, Remembered).Select(static _ => new Sent())];
    private ushort next = 1, newest;
    private uint before; // one bit for each packet before the newest that has come, too
    private long numbered;

    internal Connection(int peer, int slot) => (Peer, Slot) = (peer, slot);

    /// <summary>Its number in the game: 0 is the host.</summary>
    public int Slot { get; }

    /// <summary>It has built the place in which this peer is, and hears of everything there.</summary>
    public bool IsIn { get; internal set; }

    /// <summary>Seconds behind the newest that is known of it at which it is shown, and until it has answered.</summary>
    public float Delay => Clock.Delay;

    /// <inheritdoc cref="Delay"/>
    public float RoundTrip => Clock.RoundTrip;

    /// <summary>How the line names it.</summary>
    internal int Peer { get; }

    /// <summary>The scene that it said it has built.</summary>
    internal byte BuiltScene { get; set; }

    /// <summary>A sum over all that stands there.</summary>
    internal uint Standing { get; set; }

    /// <summary>When the host last asked it to come along.</summary>
    internal double InvitedAt { get; set; }

    internal Talk Talk { get; } = new();

    /// <summary>It has heard of everything that it has been told of so far: only then it can make something of what has changed there.</summary>
    internal bool KnowsAll => Talk.Heard >= introduced;

    /// <summary>The last message was one that it needs for that.</summary>
    internal void Introduced() => introduced = Talk.Said;

    private long introduced; // messages

    internal PeerClock Clock { get; } = new();

    /// <summary>Which fields of which entities a packet told, kept until it has arrived, or is lost and they have to be told again.</summary>
    internal sealed class Sent
    {
        public ushort Number;
        public double At;
        public long Tick;
        public readonly List<(ConduitEntity Entity, uint Fields)> Told = [];
    }

    /// <summary>Writes the packet's number and what has come from there, and remembers it.</summary>
    internal Sent Begin(Packet packet, long tick, double now)
    {
        packet.Put(next);
        packet.Put(newest);
        packet.Put(before);
        var note = sent[next % Remembered];
        (note.Number, note.At, note.Tick) = (next++, now, tick);
        note.Told.Clear();
        return note;
    }

    /// <summary>Reads what <see cref="Begin"/> wrote there. The answer grows with each newer packet.</summary>
    internal long Take(Packet packet, double now)
    {
        ushort number = packet.Get<ushort>(), heard = packet.Get<ushort>();
        uint others = packet.Get<uint>();
        for (int i = 0; i <= Acknowledged; i++)
            if (i == 0 || (others >> i - 1 & 1) != 0) Forget((ushort)(heard - i), now);
        return Note(number);
    }

    private void Forget(ushort number, double now)
    {
        var note = sent[number % Remembered];
        if (note.Number != number || note.At == 0) return;
        Clock.NoteAnswer(note.At, now);
        note.At = 0;
        foreach (var (entity, fields) in note.Told) entity.Settle(Slot, fields, note.Tick);
    }

    private long Note(ushort number)
    {
        int ahead = numbered == 0 ? 1 : (short)(number - newest);
        if (ahead > 0)
        {
            before = numbered == 0 || ahead >= Acknowledged ? 0 : before << ahead | 1u << ahead - 1;
            newest = number;
            return numbered += ahead;
        }
        if (ahead is < 0 and >= -Acknowledged) before |= 1u << -ahead - 1;
        return numbered + ahead;
    }
}

/// <summary>
/// Messages between two peers, each once and in order. Every packet brings all that haven't been heard yet: a lost packet costs the time
/// to the next one, not a round trip.
/// </summary>
internal sealed class Talk
{
    private const int Header = 5, Longest = 900;
    private const int AtOnce = 4000, ASecond = 100; // messages: who has just come says 120 in a second, and in a wild fight it is 50

    private readonly List<byte[]> unheard = [];
    private readonly List<Packet> coming = [];
    private ushort firstUnheard, hears;
    private Allowance patience;

    public int Unheard => unheard.Count;

    /// <summary>Messages, from the beginning.</summary>
    public long Said { get; private set; }

    /// <inheritdoc cref="Said"/>
    public long Heard => Said - unheard.Count;

    /// <summary>Something was said since the last packet: it doesn't wait for the next tick.</summary>
    public bool HasNews { get; private set; }

    public void Say(byte[] message)
    {
        if (message.Length > Longest) throw new InvalidOperationException($"{message.Length} bytes are more than a packet has room for.");
        unheard.Add(message);
        Said++;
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

    /// <summary>
    /// Reads a packet's messages, and returns those that weren't heard before; the list is valid until the next call. What is far more than a game
    /// has to say has to be said again later: passed on at once, it would keep the others from hearing anybody else.
    /// </summary>
    /// <param name="now">Seconds; null listens to everything.</param>
    public IReadOnlyList<Packet> Take(Packet from, double? now)
    {
        coming.Clear();
        int heard = (ushort)(from.Get<ushort>() - firstUnheard);
        ushort number = from.Get<ushort>(), next = hears;
        for (int count = from.Get<byte>(); count > 0; count--, number++)
        {
            var message = from.Part(from.Get<ushort>());
            if (number != next || now is { } moment && !patience.Take(moment, AtOnce, ASecond)) continue;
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

/// <summary>
/// How another peer's clock lies to this one's, and how long its poses wait until they are shown: the fastest packets of the last
/// seconds tell the first, the slow ones the second.
/// </summary>
internal sealed class PeerClock
{
    private const int Remembered = 150; // packets
    private const float LongestDelay = 0.25f;
    private const float Shrinks = 0.05f, Grows = 0.2f; // seconds a second: faster, one would see everybody hurry

    private readonly double[] ways = new double[Remembered], sorted = new double[Remembered];
    private int count;
    private double fastest, slowest;

    /// <summary>Seconds behind the newest pose at which it is shown.</summary>
    public float Delay { get; private set; }

    /// <summary>Seconds until this peer has the answer to something, with all waiting for ticks.</summary>
    public float RoundTrip { get; private set; } = 0.1f;

    public bool IsKnown => count > 0;

    /// <summary>A packet has come that was sent at this moment of the other one's time.</summary>
    public void Note(double sent, double now)
    {
        ways[count++ % Remembered] = now - sent;
        int known = Math.Min(count, Remembered);
        Array.Copy(ways, sorted, known);
        Array.Sort(sorted, 0, known);
        (fastest, slowest) = (sorted[0], sorted[(int)(known * 0.95)]);
    }

    public void NoteAnswer(double sent, double now) => RoundTrip += ((float)(now - sent) - RoundTrip) * 0.1f;

    public double ToOwn(double theirs) => theirs + fastest;
    public double ToTheirs(double own) => own - fastest;

    /// <summary>The moment there that is shown now.</summary>
    public double Shown(double now) => now - fastest - Delay;

    /// <param name="betweenTicks">Seconds.</param>
    public void Glide(float betweenTicks, float passed)
    {
        float wanted = Math.Min(LongestDelay, (float)(slowest - fastest) + betweenTicks * 1.2f);
        Delay = Delay == 0 ? wanted : Delay + Math.Clamp(wanted - Delay, -Shrinks * passed, Grows * passed);
    }
}
