using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using LastOrders.Online;

namespace LastOrders;

/// <summary>
/// Who is about, whose bar is open, and how one gets in there. It hears of others in the own network, and from a service if the settings
/// name one; alone, nobody hears of this player but who asks.
/// </summary>
public sealed class Lobby : Component
{
    private const string FriendsKey = "ZUP_Friends";
    private const int MostFriends = 60;
    private const float Patience = 6, ServicePatience = 22; // seconds of silence after which somebody is gone
    private const float ASecond = 1, HeartBeat = 6, Acquainted = 20, ForAnswers = 2;

    public static Lobby? instance;

    /// <summary>Where others are met. The program sets it; without it nothing leaves this computer.</summary>
    public static Func<Identity, IEnumerable<IMeetingPoint>> Points = static _ => [];

    private static Identity? me;

    private readonly Dictionary<ulong, (Somebody Who, float Until)> about = [];
    private readonly Dictionary<ulong, string> ways = [];
    private readonly Dictionary<ulong, float> together = [];
    private IMeetingPoint[] points = [];
    private float saidAt = -HeartBeat, askedAt = -ASecond, lookingSince = float.NegativeInfinity;
    private string told = "";

    static Lobby() => World.Renews(typeof(Lobby));

    /// <summary>The player's own, kept beside his settings.</summary>
    public static Identity Me => me ??= Preferences.FileEndingIn("key") is { } file ? Identity.In(file) : Identity.New();

    /// <summary>Somebody has come, gone, opened his bar or closed it.</summary>
    public event Action? Changed;

    public IEnumerable<Somebody> People => about.Values.Select(static one => one.Who);
    public IEnumerable<Somebody> Hosts => People.Where(static who => who.Room is { IsFull: false });

    /// <summary>With whom the player has played before, whether they are about or not.</summary>
    public IReadOnlyList<Somebody> Friends { get; private set; } = [];

    public Somebody? Find(ulong id) => about.TryGetValue(id, out var found) ? found.Who : null;

    /// <summary>Asks who is about, once a second at most; to be called while somebody wants to know.</summary>
    public void Look()
    {
        if (Time.RealNow - askedAt < ASecond) return;
        if (Time.RealNow - askedAt > Patience) lookingSince = Time.RealNow;
        askedAt = Time.RealNow;
        Say(new WhoIsAbout(MultiplayerManager.GroupRoom));
    }

    /// <summary>The first ones may still answer.</summary>
    public bool HasJustAsked => Time.RealNow - lookingSince < ForAnswers;

    /// <summary>There is no network, or the service that the player has named doesn't answer.</summary>
    public bool IsCutOff => points.Length == 0 || Array.Exists(points, static point => point is Service { IsThere: false });

    public void Invite(ulong whom) => Say(new Invitation(whom, Myself()));

    public void Refuse(ulong host) => Say(new Refusal(host, Me.Id));

    /// <summary>How a host is reached from here; null while that isn't known, which is asked for.</summary>
    public string? WayTo(ulong host)
    {
        if (Find(host)?.Room is { Address: { Length: > 0 } straight }) return straight;
        if (ways.TryGetValue(host, out string? way)) return way;
        Say(new WayWanted(host, MultiplayerManager.GroupRoom));
        return null;
    }

    /// <summary>Somebody who is about, or a friend, by the name that he has given himself.</summary>
    public Somebody? Named(string name) => People.Concat(Friends).FirstOrDefault(who => string.Equals(who.Name, name, StringComparison.OrdinalIgnoreCase));

    /// <summary>What a friend in the same network has to type to come here.</summary>
    public static string OwnAddress
    {
        get
        {
            var own = NetworkInterface.GetAllNetworkInterfaces()
                .Where(static card => card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback)
                .Select(static card => card.GetIPProperties()).OrderByDescending(static card => card.GatewayAddresses.Count)
                .SelectMany(static card => card.UnicastAddresses)
                .FirstOrDefault(static one => one.Address.AddressFamily == AddressFamily.InterNetwork)?.Address;
            int port = (Session.Current?.Line as UdpLine)?.Port ?? UdpLine.UsualPort;
            return port == UdpLine.UsualPort ? $"{own ?? IPAddress.Loopback}" : $"{own ?? IPAddress.Loopback}:{port}";
        }
    }

    /// <summary>How lines are opened: to let others in, or to "address" or "id@address".</summary>
    /// <param name="port">That guests have to know, if they are told the address.</param>
    public static Func<string?, IPacketLine> Lines(int? port = null) => address =>
    {
        if (address is null) return UdpLine.Host(Me, port);
        int at = address.IndexOf('@');
        return UdpLine.Join(Me, address[(at + 1)..], at > 0 && ulong.TryParse(address[..at], out ulong wanted) ? wanted : 0);
    };

    protected override void OnCreated()
    {
        instance = this;
        points = [.. Points(Me)];
        Friends = ReadFriends(Preferences.GetString(FriendsKey));
    }

    protected override void OnDestroyed()
    {
        Say(new IAmGone(Me.Id));
        foreach (var point in points) point.Dispose();
        if (instance == this) instance = null;
    }

    protected override void OnFrame()
    {
        foreach (var point in points)
            while (point.Next(out var note)) Take(note, point);
        foreach (var (id, found) in about)
            if (Time.RealNow > found.Until) Forget(id);
        TellTheService();
        KnowEachOther();
    }

    private void Say(Note note)
    {
        foreach (var point in points) point.Say(note);
    }

    private void Take(Note note, IMeetingPoint from)
    {
        switch (note)
        {
            case WhoIsAbout when HasName: from.Say(new IAmHere(Myself())); break;
            case IAmHere { Who: var who }:
                bool isNews = !about.TryGetValue(who.Id, out var before) || before.Who != who;
                if (from is Service && before.Who?.Room?.Address.Length > 0) break; // the network knows the shorter way
                about[who.Id] = (who, Time.RealNow + (from is Service ? ServicePatience : Patience));
                if (isNews) Changed?.Invoke();
                break;
            case IAmGone { Id: var id }: Forget(id); break;
            case Way way when way.Host == Me.Id: SitAtTheRelay(way.Address); break;
            case Way { Address.Length: > 0 } way: ways[way.Host] = way.Address; break;
            case Invitation { From: var host }: MultiplayerManager.instance.OrNull()?.TakeInvitation(host); break;
            case Refusal { From: var guest }: MultiplayerManager.instance.OrNull()?.TakeRefusal(guest); break;
        }
    }

    private void Forget(ulong id)
    {
        ways.Remove(id);
        if (about.Remove(id)) Changed?.Invoke();
    }

    private Somebody Myself()
    {
        ulong host = !Conduit.IsGuest ? Me.Id : MultiplayerGlobal.Host is var his and > 0 ? his : ulong.TryParse(GameGlobeData.hostPlayerID, out ulong wanted)
            ? wanted : Me.Id;
        var room = host != Me.Id ? Find(host)?.Room
            : Conduit.IsHost && Session.Current is { } session
                ? new Room(MultiplayerManager.instance.OrNull()?.RoomName ?? "", session.Connections.Count + 1, Session.Most,
                $":{(session.Line as UdpLine)?.Port}")
            : null;
        return new(Me.Id, GameGlobeData.playerName, GameGlobeData.currentPlayerCharacterID, GameGlobeData.currentScene.ToString(), host, room);
    }

    /// <summary>Who is still being greeted is nobody whom one could call over.</summary>
    private static bool HasName => GameGlobeData.playerID > 0;

    /// <summary>A service can't ask everybody all the time: it is told, and when something has changed, at once.</summary>
    private void TellTheService()
    {
        if (!HasName || !Array.Exists(points, static point => point is Service { IsThere: true })) return;
        var now = Myself();
        string state = $"{now}";
        if (state == told && Time.RealNow - saidAt < HeartBeat || Time.RealNow - saidAt < ASecond) return;
        (told, saidAt) = (state, Time.RealNow);
        foreach (var point in points)
        {
            if (point is not Service service) continue;
            service.Say(new IAmHere(now));
            if (Conduit.IsHost && Session.Current?.Line is UdpLine { HasRelay: false }) service.Say(new WayWanted(Me.Id));
        }
    }

    private static void SitAtTheRelay(string address)
    {
        if (Session.Current?.Line is UdpLine line && Ticket.FromAddress(address) is { } seat) line.SitAt(seat.Relay, seat.Ticket);
    }

    // Who has spent some time in the same bar is remembered by both.

    private void KnowEachOther()
    {
        if (!Conduit.IsRunning || GameManager.instance.OrNull() is not { } night) return;
        foreach (var player in night.players)
        {
            if (player.OrNull() is not { isNetworked: true, network.state: { } his } || !ulong.TryParse(his.chatID, out ulong id) || id is 0 or 1
                || id == Me.Id) continue;
            float before = together.GetValueOrDefault(id);
            together[id] = before + Time.RealDelta;
            if (before >= Acquainted || before + Time.RealDelta < Acquainted) continue;
            Say(new Befriend(id));
            Friends = [new(id, his.nameString ?? "", his.characterID - 1, "", id), .. Friends.Where(friend => friend.Id != id).Take(MostFriends - 1)];
            Preferences.Set(FriendsKey,
                string.Join('\n', Friends.Select(static friend => string.Create(CultureInfo.InvariantCulture, $"{friend.Id}\t{friend.Face}\t{friend.Name}"))));
        }
    }

    /// <summary>Whoever has forgotten everything gets to know them anew.</summary>
    public void ForgetFriends()
    {
        Friends = [];
        together.Clear();
    }

    private static Somebody[] ReadFriends(string text) =>
    [
        .. from line in text.Split('\n')
           let parts = line.Split('\t')
           where parts.Length == 3 && ulong.TryParse(parts[0], out _) && int.TryParse(parts[1], out _)
           select new Somebody(ulong.Parse(parts[0]), parts[2], int.Parse(parts[1]), "", ulong.Parse(parts[0])),
    ];
}
