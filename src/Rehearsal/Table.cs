namespace LastOrders.Rehearsals;

/// <summary>
/// Up to four whole games that are played together, in one process and one time, so that a night is the same each time it is played:
/// <c>using var table = Table.Of(2, Wire.Bad()); table[1].Do(static () => Input.Press(Key.MouseLeft)); table.Run(1);</c>
/// Seat 0 is the host.
/// </summary>
public sealed class Table : IDisposable
{
    private const double Frame = 1.0 / World.FramesPerSecond;

    private static readonly List<Seat> known = []; // loading a game takes a second, so a seat is used again

    private readonly List<Seat> seats = [];
    private readonly SortedSet<int> here = [];
    private readonly List<Queue<(int News, int From, byte[] Packet)>> letters = [];
    private readonly List<Queue<byte[]>> notes = [];
    private readonly GameScene scene;
    private readonly int seed;

    private Table(Wire wire, GameScene scene, int seed) => (Wire, this.scene, this.seed) = (wire, scene, seed);

    public Wire Wire { get; }
    public Seat this[int slot] => seats[slot];
    public IReadOnlyList<Seat> Seats => seats;

    /// <summary>Slots of those who haven't left. Whoever comes back gets a new one.</summary>
    public IReadOnlyCollection<int> Here => here;

    /// <summary>Everybody is there when it returns.</summary>
    /// <param name="alone">Everybody in his own game; they only hear of one another.</param>
    public static Table Of(int players, Wire? wire = null, GameScene scene = GameScene.ModernBar, int seed = 1, bool alone = false)
    {
        var table = new Table(wire ?? new Wire(), scene, seed);
        for (int i = 0; i < players; i++) table.Join(alone);
        table.RunUntil(() => table.seats.TrueForAll(static s => s.Ask(static () => Peer.IsReady)), within: 60);
        return table;
    }

    /// <summary>One more sits down. He isn't there yet when this returns.</summary>
    /// <param name="alone">He plays by himself, but hears of the others on his phone.</param>
    public Seat Join(bool alone = false)
    {
        int me = seats.Count, seatSeed = seed + me, luck = World.OtherLuck;
        var seat = known.Find(static s => !s.IsTaken);
        if (seat is null) known.Add(seat = new Seat());
        seat.IsTaken = true;
        Queue<(int, int, byte[])> mine = new();
        seats.Add(seat);
        here.Add(me);
        letters.Add(mine);
        Queue<byte[]> heard = new();
        notes.Add(heard);
        var where = scene;
        Func<double> now = () => Wire.Now;
        Action<int, byte[]> send = (to, packet) => Wire.Send(me, to, packet);
        Action<int, int> tell = (to, news) => Wire.Tell(me, to, (LineEvent)news);
        Action<byte[]> say = note =>
        {
            for (int i = 0; i < notes.Count; i++)
                if (i != me) notes[i].Enqueue(note);
        };
        string host = alone ? "" : me == 0 ? Peer.Host : Peer.Guest;
        seat.Do(() => World.OtherLuck = luck);
        seat.Do(() => Peer.Open(host, where, seatSeed, mine, now, send, tell, heard, say));
        return seat;
    }

    public void Run(double seconds)
    {
        for (double end = Wire.Now + seconds - Frame / 2; Wire.Now < end;) Step();
    }

    /// <summary>Fails when it doesn't come true in time.</summary>
    public void RunUntil(Func<bool> isSo, double within)
    {
        for (double end = Wire.Now + within; Wire.Now < end && !isSo();) Step();
        if (isSo()) return;
        throw new TimeoutException($"Not so after {within} s.{string.Concat(seats.Select(static s => "\n" + s.Ask(static () => Peer.Report())))}");
    }

    /// <summary>True when it is at every seat.</summary>
    public bool All(Func<bool> isSo) => seats.TrueForAll(seat => seat.Ask(isSo));

    /// <summary>Fails when a game has warned of something.</summary>
    public void ExpectNoComplaints()
    {
        string said = string.Join('\n', seats.SelectMany(static seat => seat.Ask(static () => Peer.Complaints)));
        if (said != "") throw new InvalidOperationException(said);
    }

    /// <summary>One frame of everybody.</summary>
    public void Step()
    {
        Wire.Now += Frame;
        while (Wire.Arrives(out var next)) letters[next.To].Enqueue((next.News, next.From, next.Packet));
        foreach (int slot in here)
        {
            var seat = seats[slot];
            if (seat.HangsFor > 0) seat.HangsFor -= Frame;
            else seat.Do(static () => Peer.Play(Frame));
        }
    }

    /// <summary>Somebody closes his window.</summary>
    public void Leave(int slot)
    {
        if (!here.Remove(slot)) return;
        seats[slot].Do(static () => Peer.Close());
        (seats[slot].IsTaken, seats[slot].HangsFor) = (false, 0);
    }

    public void Dispose()
    {
        for (int i = seats.Count - 1; i >= 0; i--) Leave(i);
    }
}
