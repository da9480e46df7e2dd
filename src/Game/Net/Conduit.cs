namespace LastOrders;

public enum PeerRole { None, Host, Guest }

/// <summary>Another peer, as this one is connected to it.</summary>
public sealed class Connection;

/// <summary>
/// The networking layer, as the rest of the game sees it. Nobody can be reached yet: it never runs, and what is sent ends here.
/// </summary>
public static class Conduit
{
    static Conduit() => World.Renews(typeof(Conduit));

    /// <summary>What this peer is in a running game.</summary>
    public static PeerRole Role { get; internal set; }

    public static bool IsRunning => Role != PeerRole.None;
    public static IReadOnlyList<Connection> Connections => [];

    /// <summary>Sees what is sent, before it goes back to its pool.</summary>
    internal static Action<NetworkEvent>? Sent;

    internal static void Send(NetworkEvent sent)
    {
        Sent?.Invoke(sent);
        sent.Meta.Return(sent);
    }
}
