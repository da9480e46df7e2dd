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

    internal Talk Talk { get; } = new();
    internal PeerClock Clock { get; } = new();

    /// <summary>What one packet told of which entities: forgotten as soon as it has arrived.</summary>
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
