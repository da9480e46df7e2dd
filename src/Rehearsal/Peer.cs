using System.Diagnostics.CodeAnalysis;
using LastOrders.Content;
using LastOrders.Online;

namespace LastOrders.Rehearsals;

/// <summary>The game at one seat, seen from inside: each seat has this class for itself.</summary>
public static class Peer
{
    private static World world = null!;

    /// <summary>The night runs, and nothing hides it.</summary>
    public static bool IsReady => GameManager.instance.OrNull() is { GameState: >= GameState.OutSide } && !GameGlobeData.isLoading;

    /// <summary>What the game complained about.</summary>
    public static List<string> Complaints { get; } = [];

    /// <summary>How somebody begins, as the game understands it.</summary>
    internal static string Host => MultiplayerManager.StartMultiplayer;

    /// <inheritdoc cref="Host"/>
    internal static string Guest => $"{GameGlobeData.RoomInvitePrefix}_table";

    internal static void Open(string host, GameScene scene, int seed, Queue<(int News, int From, byte[] Packet)> letters, Func<double> now,
        Action<int, byte[]> send, Action<int, int> tell, Queue<byte[]> heard, Action<byte[]> say)
    {
        Complaints.Clear();
        Log.Writer = static (level, line) =>
        {
            if (level >= LogLevel.Warn) Complaints.Add(line);
        };
        Preferences.Open(null);
        world = new World(seed);
        SceneTable.Register();
        Conduit.Open = host => new TableLine(letters, now, send, tell, host is not null);
        Lobby.Points = _ => [new TablePoint(heard, say)];
        StartUp.Meet(host, scene);
        PlayerProgressionManager.instance!.knowsHisWay = true;
    }

    // Whom a test asks about, as this seat sees him.

    /// <summary>The hand that E opens.</summary>
    public static EntityGrabber MyHand => PlayerBip.Local!.rightEntityGrabber!;

    /// <summary>The first of those who play along.</summary>
    public static PlayerBip Friend => GameManager.instance!.players.First(static player => player.isNetworked);

    /// <summary>Numbers are those of the place's list.</summary>
    public static EnemyBip Patron(int id) => GameManager.instance!.getEnemyWithID(id)!;

    public static Vector3 HeadOf(int id) => Patron(id).getBodyByName("head")!.Object.Position;

    /// <summary>Lays him down; he gets up again.</summary>
    public static void Floor(int id) =>
        new Blow(Patron(id).getBodyByName("torso")!, HeadOf(id), new Vector3(0, 0, 250), 1) { Answer = BlowAnswer.Fall }.Land();

    // What a test asks of the player here, besides keys.

    /// <summary>Puts him before something, as near as he can stand, and lets him face it.</summary>
    public static void StandBefore(Vector3 thing, float away)
    {
        var floor = thing with { Y = GameGlobeData.planeLevel };
        NavMesh.Nearest(floor, 6, out var free, radius: 0.5f);
        var way = free - floor;
        if (way.Length() < 0.1f) way = Vector3.UnitX;
        if (way.Length() < away) NavMesh.Nearest(floor + Vector3.Normalize(way) * away, 2, out free, radius: 0.5f);
        GameManager.instance!.transferPlayerPosition(free, Yaw.Turn(Yaw.Of(floor - free)), false);
    }

    /// <summary>Turns his head by the mouse; it takes two frames.</summary>
    public static void LookAt(Vector3 place) => Gaze.LookAt(place);

    /// <summary>The same thing at every seat; null when it is gone.</summary>
    public static SceneObject? Thing(int number) => Session.Current?.Find((ushort)number)?.Object;

    /// <summary>Puts a new thing there for everybody, if this is the host's seat.</summary>
    /// <returns>Its number, for <see cref="Thing"/>.</returns>
    public static int Put(Template thing, Vector3 place) => Conduit.Spawn(thing, place, Quaternion.Identity)!.Get<ConduitEntity>()!.NetworkId;

    /// <summary>Of the first thing whose name begins so.</summary>
    public static int NumberOf(string name) =>
        Scenes.FindAll<ObjectNetwork>().First(thing => thing.Object.Name.StartsWith(name, StringComparison.Ordinal)).entity!.NetworkId;

    /// <summary>As short as a click gets.</summary>
    public static void Tap(Key key) => Input.Tap(key);

    /// <summary>What a lie could change: who is how well, what is still there, how the night goes.</summary>
    public static string Standing() => string.Join(' ', GameManager.instance!.currentAliveEnemies.Select(static e => $"{e.id}:{(int)e.life}"))
        + $", {Scenes.FindAll<ObjectNetwork>().Count} things, {Scenes.FindAll<ISetOff>().Count(static scenery => scenery.IsSetOff)} set off"
        + $", {GameManager.instance.GameState}, {ScoreManager.GameHits} hits";

    /// <summary>Where the player is, and what the game said last.</summary>
    internal static string Report() => $"{Conduit.Role} in {Scenes.Active.Name}: {GameManager.instance.OrNull()?.GameState}, "
        + $"{Conduit.Connections.Count} connected{(GameGlobeData.isLoading ? ", loading" : "")}\n  {string.Join("\n  ", Complaints.TakeLast(5))}";

    internal static void Play(double seconds) => world.Advance(seconds);

    /// <summary>The seat is kept for another game, but nothing of this one: with an empty world all static fields begin anew.</summary>
    internal static void Close()
    {
        world.Quit();
        world.Dispose();
        world = new World();
        world.Dispose();
    }

    /// <summary>Everybody at the table hears what one says. Whoever is reached, is reached by the table's line.</summary>
    private sealed class TablePoint(Queue<byte[]> heard, Action<byte[]> say) : IMeetingPoint
    {
        public void Say(Note note) => say(note.Written());

        public bool Next([NotNullWhen(true)] out Note? note)
        {
            note = heard.TryDequeue(out byte[]? written) ? Note.Read(written) : null;
            if ((note as Invitation)?.To is { } guest && guest != Lobby.Me.Id || (note as Refusal)?.To is { } host && host != Lobby.Me.Id)
                return Next(out note);
            return note is not null;
        }

        public void Dispose() { }
    }

    /// <summary>The seats' numbers are those of the line.</summary>
    private sealed class TableLine : IPacketLine
    {
        private readonly Queue<(int News, int From, byte[] Packet)> letters;
        private readonly Func<double> now;
        private readonly Action<int, byte[]> send;
        private readonly Action<int, int> tell;
        private readonly HashSet<int> others = [];

        public TableLine(Queue<(int News, int From, byte[] Packet)> letters, Func<double> now, Action<int, byte[]> send, Action<int, int> tell, bool isGuest)
        {
            (this.letters, this.now, this.send, this.tell) = (letters, now, send, tell);
            letters.Clear();
            if (isGuest) tell(0, (int)LineEvent.Joined);
        }

        public double Now => now();
        public int Largest => 1000;

        public bool Next(out LineNews news)
        {
            news = default;
            if (!letters.TryDequeue(out var letter)) return false;
            news = new((LineEvent)letter.News, letter.From, letter.Packet);
            if (news.What == LineEvent.Left) others.Remove(news.Peer);
            if (news.What != LineEvent.Joined) return true;
            if (!others.Add(news.Peer)) return Next(out news);
            tell(news.Peer, letter.News); // both have to know
            return true;
        }

        public void Send(int peer, ReadOnlySpan<byte> packet) => send(peer, packet.ToArray());
        public void Flush() { }

        public void Drop(int peer)
        {
            if (!others.Remove(peer)) return;
            tell(peer, (int)LineEvent.Left);
            letters.Enqueue(((int)LineEvent.Left, peer, []));
        }

        public void Dispose()
        {
            foreach (int peer in others.ToArray()) Drop(peer);
        }
    }
}
