using System.Diagnostics;

namespace LastOrders;

/// <summary>
/// A game that is played together: who is in it, and everything that they share. Guests hear of one another through the host.
/// It takes what has come at the beginning of each frame, and tells what has changed at the end of every second one.
/// <para>
/// <b>A new event</b> is a line in schema.txt, and in one of the classes in Net/Deeds a <c>Send</c>, which may be called at any time, with the
/// <c>OnEvent</c> below it that replays what the sender has already done. <b>A new thing</b> needs nothing:
/// what stands in a place is numbered, and what is made later goes through <see cref="Conduit.Spawn"/>, or through <see cref="Conduit.Share"/>
/// where every peer makes it for himself at once. <b>A new kind of entity</b> needs a number in <see cref="ConduitPrefabs"/>, its template in
/// Content/PeerPrefabs.cs, and a listener whose <c>Attached</c> binds its poses on the owner and builds a copy elsewhere.
/// </para>
/// </summary>
public sealed partial class Session : IDisposable
{
    public const int Most = 4;

    private const int FramesPerTick = 2; // 36 ticks a second
    private const float TickSeconds = FramesPerTick / (float)World.FramesPerSecond;

    public static Session? Current { get; private set; }

    private readonly List<Connection> connections = [];
    private readonly Packet message = new(room: 4096);
    private readonly SceneObject heart = new("Session", new SessionTaker(), new SessionTeller());
    private IPacketLine? line;
    private int frame, dropped;
    private long tick = 1;

    static Session() => World.Renews(typeof(Session));

    internal Session(PeerRole role, IPacketLine? line)
    {
        this.line = line;
        (Conduit.Role, Current) = (role, this);
        Slot = role == PeerRole.Host ? 0 : -1;
        Scenes.KeepAcrossScenes(heart);
    }

    /// <summary>This peer's number: 0 is the host, -1 a guest who hasn't been let in.</summary>
    public int Slot { get; private set; }

    public IReadOnlyList<Connection> Connections => connections;
    public IPacketLine? Line => line;
    public bool IsHost => Slot == 0;

    /// <summary>Seconds of the host's clock.</summary>
    public double SharedTime =>
        line is null || Slot < 0 ? 0 : IsHost ? line.Now : connections is [{ Clock.IsKnown: true } host, ..] ? host.Clock.ToTheirs(line.Now) : 0;

    /// <summary>What all of this has cost so far.</summary>
    public TimeSpan Spent { get; private set; }

    private double Now => line?.Now ?? 0;

    /// <summary>A guest reaches out for his host.</summary>
    internal void Call(IPacketLine host)
    {
        line?.Dispose();
        line = host;
    }

    public void Dispose()
    {
        if (Current != this) return;
        (Current, Conduit.Role) = (null, PeerRole.None);
        foreach (var entity in entities.Values) entity.IsAttached = false;
        connections.Clear();
        line?.Dispose();
        heart.Destroy();
    }

    internal void Measure(Action<Session> work)
    {
        long before = Stopwatch.GetTimestamp();
        work(this);
        Spent += Stopwatch.GetElapsedTime(before);
    }

    /// <summary>First in every frame.</summary>
    internal void Take()
    {
        HearOfShots();
        while (Current == this && line?.Next(out var news) == true) Take(news);
        if (Current != this) return;
        FollowTheHost();
        if (IsHost) DropWhoNeverComes();
        TakeOwnEvents();
        double now = Now;
        foreach (var entity in entities.Values)
            if (!entity.IsOwner && SpeakerOf(entity) is { } speaker) entity.State?.ShowPoses(speaker.Clock.Shown(now));
    }

    /// <summary>Last in every frame.</summary>
    internal void Tell()
    {
        foreach (var connection in connections) connection.Clock.Glide(TickSeconds, Time.RealDelta);
        bool isTick = ++frame % FramesPerTick == 0;
        if (isTick)
        {
            tick++;
            Introduce();
            ReturnMissed();
            foreach (var entity in entities.Values)
                if (entity.IsOwner || IsHost) entity.Collect(tick, Now);
        }
        foreach (var connection in connections)
            if (isTick || connection.Talk.HasNews) Write(connection, isTick);
        line?.Flush();
    }

    private void Take(LineNews news)
    {
        var from = connections.Find(c => c.Peer == news.Peer);
        switch (news.What)
        {
            case LineEvent.Joined: Greet(news.Peer); break;
            case LineEvent.Unreachable: Conduit.Tell(static listener => listener.ConnectFailed()); break;
            case LineEvent.Refused: Conduit.Tell(static listener => listener.ConnectRefused()); break;
            case LineEvent.Misunderstood: Conduit.Tell(static listener => listener.ConnectMisunderstood()); break;
            case LineEvent.Left when from is not null: Lose(from); break;
            case LineEvent.Packet when from is not null && VoicePacket.Read(news.Packet) is { } said: TakeVoice(from, said); break;
            case LineEvent.Packet when from is not null: Try(from, () => Read(from, new Packet(news.Packet))); break;
        }
    }

    /// <summary>What makes no sense is passed over, and whoever sent it stays: it may be the line's fault.</summary>
    private void Try(Connection from, Action read)
    {
        try { read(); }
        catch (Exception broken) when (broken is InvalidDataException or ArgumentException or IndexOutOfRangeException)
        {
            if (BitOperations.IsPow2(++dropped)) Log.Warn("Session", $"{dropped} times nonsense, the last from {from.Slot}: {broken.Message}");
        }
    }

    /// <summary>To everybody who is connected here.</summary>
    internal void Speak(VoicePacket said) => PassOn(said, null);

    /// <summary>Guests hear one another through the host, who knows which of them it is.</summary>
    private void TakeVoice(Connection from, VoicePacket said)
    {
        if (IsHost && said.Slot != from.Slot || said.Slot == Slot) return;
        VoiceChat.instance.OrNull()?.Hear(said);
        if (IsHost) PassOn(said, from);
    }

    private void PassOn(VoicePacket said, Connection? but)
    {
        byte[] packet = said.Written();
        foreach (var connection in connections)
            if (connection != but) line!.Send(connection.Peer, packet);
    }

    /// <summary>The lowest free number is a newcomer's for as long as he stays.</summary>
    private void Greet(int peer)
    {
        int slot = IsHost ? Enumerable.Range(1, Most - 1).FirstOrDefault(s => !connections.Exists(c => c.Slot == s)) : 0;
        if (IsHost && slot == 0)
        {
            line!.Drop(peer);
            return;
        }
        var newcomer = new Connection(peer, slot);
        connections.Add(newcomer);
        if (!IsHost) return;
        Invite(newcomer);
        if (isThere) TellThatWeAreThere(newcomer);
        Conduit.Tell(listener => listener.Connected(newcomer));
    }

    private void Lose(Connection gone)
    {
        connections.Remove(gone);
        Conduit.Tell(listener => listener.Disconnected(gone));
        if (!IsHost)
        {
            Conduit.Shutdown(); // without the host there is nothing left
            return;
        }
        foreach (var his in entities.Values.Where(e => e.Owner == gone.Slot).ToArray()) TakeAway(his);
    }

    /// <summary>Whose word counts for an entity here: a guest hears everything from the host.</summary>
    private Connection? SpeakerOf(ConduitEntity entity)
    {
        foreach (var connection in connections)
            if (!IsHost || connection.Slot == entity.Owner) return connection;
        return null;
    }

    /// <summary>The moment of its owner's time at which an entity is shown now.</summary>
    internal double Shown(ConduitEntity entity) => SpeakerOf(entity)?.Clock.Shown(Now) ?? 0;

    // What peers say to one another besides the game's own events.

    private enum Message : byte { Welcome, There, Make, End, Event }

    private Packet Say(Message what)
    {
        message.At = 0;
        message.Put((byte)what);
        return message;
    }

    private void Obey(Connection from, Packet said)
    {
        switch ((Message)said.Get<byte>())
        {
            case Message.Welcome when !IsHost: TakeWelcome(from, said); break;
            case Message.There: TakeThere(from, said.Get<byte>(), said.Get<uint>()); break;
            case Message.Make: TakeMade(from, said); break;
            case Message.End: TakeEnd(from, said.Get<ushort>()); break;
            case Message.Event: TakeEvent(from, said); break;
            default: throw new InvalidDataException("Nobody says that.");
        }
    }
}

/// <summary>Before everybody else in a frame.</summary>
[Order(-10_000)]
internal sealed class SessionTaker : Component
{
    protected override void OnFrame() => Session.Current?.Measure(static session => session.Take());
}

/// <summary>After everybody else in a frame.</summary>
[Order(10_000)]
internal sealed class SessionTeller : Component
{
    protected override void OnLateFrame() => Session.Current?.Measure(static session => session.Tell());
}
