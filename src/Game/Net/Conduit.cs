namespace LastOrders;

public enum PeerRole { None, Host, Guest }

/// <summary>
/// The networking layer, as the rest of the game sees it. Alone, it never runs, and what is sent ends here.
/// </summary>
public static class Conduit
{
    /// <summary>What this peer is in a running game.</summary>
    public static PeerRole Role { get; internal set; }

    /// <summary>How others are reached: by an address, or without one as their host.</summary>
    public static Func<string?, IPacketLine> Open = Lobby.Lines();

    /// <summary>Sees what is sent, before it goes back to its pool.</summary>
    internal static Action<NetworkEvent>? Sent;

    private static List<GlobalEventListener> listeners = [];

    static Conduit() => World.Renews(typeof(Conduit));

    public static bool IsRunning => Role != PeerRole.None;
    /// <summary>Others play in this player's game, or may come.</summary>
    public static bool IsHost => Role == PeerRole.Host;
    /// <summary>
    /// Another peer decides what happens to things and patrons: from the moment the player sets out for that game until he is back in his own.
    /// </summary>
    public static bool IsGuest => GameGlobeData.multiPlayerRole == MultiPlayerRole.client;
    public static IReadOnlyList<Connection> Connections => Session.Current?.Connections ?? [];

    /// <summary>Seconds, the same on every peer; 0 until they agree.</summary>
    public static float ServerTime => (float)(Session.Current?.SharedTime ?? 0);

    public static void StartHost() => Start(PeerRole.Host, static () => Open(null));

    /// <summary>Ready to <see cref="Join"/>.</summary>
    public static void StartGuest() => Start(PeerRole.Guest, static () => null);

    public static void Join(string host)
    {
        try { Session.Current?.Call(Open(host)); }
        catch (IOException nobody)
        {
            Log.Warn("Conduit", nobody.Message);
            Tell(static listener => listener.ConnectFailed());
        }
    }

    public static void Shutdown()
    {
        if (Session.Current is not { } session) return;
        Tell(static listener => listener.ConduitShutdownBegin());
        session.Dispose();
    }

    /// <summary>Only the host leads: every peer follows him into the scene, and whoever comes later, too.</summary>
    public static void LoadScene(string name) => Session.Current?.Lead(name);

    /// <summary>Makes something that every peer shall have. This peer speaks for it.</summary>
    /// <param name="prefab">One of <see cref="ConduitPrefabs"/>.</param>
    public static SceneObject Instantiate(ushort prefab, Vector3 position, Quaternion rotation) =>
        Session.Current!.Make(prefab, position, rotation);

    /// <summary>
    /// Makes a thing of the catalogue in the middle of the game. Played together, the host makes it for everybody; a guest, on whose side
    /// the same happens, gets nothing, for the host's is on its way. What isn't in the catalogue everybody makes for himself.
    /// </summary>
    public static SceneObject? Spawn(Template thing, Vector3 position, Quaternion rotation)
    {
        if (Session.Current is null || ConduitPrefabs.NumberOf(thing) is not { } number) return thing.Make(position, rotation);
        return IsHost ? Instantiate(number, position, rotation) : null;
    }

    /// <summary>
    /// What every peer has just made for himself, like a friend's shot, is one thing for all from now on, if it is in the catalogue. Nobody needs to
    /// be told: each reckons the same number.
    /// </summary>
    /// <param name="source">What it came out of.</param>
    /// <param name="count">How many have come out of that.</param>
    public static void Share(SceneObject made, SceneObject source, int count)
    {
        if (source.GetAbove<ConduitEntity>() is { IsAttached: true } known && ConduitPrefabs.NumberOf(made.Name) is > 0 and var number)
            Session.Current?.Share(made, number, known, count);
    }

    /// <summary>Numbers all that has a body in a place, in the order in which it was built: the same on every peer.</summary>
    public static void Number(IEnumerable<SceneObject> place) => Session.Current?.AdoptPlace(place);

    internal static void Send(NetworkEvent sent)
    {
        Sent?.Invoke(sent);
        if (Session.Current is { } session) session.Send(sent);
        else sent.Meta.Return(sent);
    }

    internal static ConduitEntity? Find(in NetworkValue value) => (value.Thing as ConduitEntity ?? Session.Current?.Find((ushort)value.Whole)).OrNull();

    /// <summary>From now on it hears news that concerns the whole session, as long as it is enabled.</summary>
    internal static void Enlist(GlobalEventListener listener)
    {
        listeners.RemoveAll(static l => l.IsDestroyed); // they would keep their whole place in memory
        listeners.Add(listener);
    }

    internal static void Tell(Action<GlobalEventListener> news)
    {
        foreach (var listener in listeners.ToArray())
            if (listener.IsRunning) news(listener);
    }

    private static void Start(PeerRole role, Func<IPacketLine?> open)
    {
        if (IsRunning) return;
        try
        {
            _ = new Session(role, open());
            Tell(static listener => listener.ConduitStartDone());
        }
        catch (IOException failed)
        {
            Log.Error("Conduit", failed.Message);
            Tell(static listener => listener.ConduitStartFailed());
        }
    }
}
