namespace LastOrders;

/// <summary>
/// Carries packets between this peer and those it is connected to: a host has up to three of them, a guest knows only the host.
/// Nothing in it knows what is said.
/// </summary>
public interface IPacketLine : IDisposable
{
    /// <summary>Seconds, whatever the game does meanwhile.</summary>
    double Now { get; }

    /// <summary>Bytes that one packet may have.</summary>
    int Largest { get; }

    /// <summary>What has happened since it was last asked, one by one and in order.</summary>
    bool Next(out LineNews news);

    /// <summary>It may be lost, or come after a later one.</summary>
    void Send(int peer, ReadOnlySpan<byte> packet);

    /// <summary>All of this moment has been written.</summary>
    void Flush();

    void Drop(int peer);
}

public enum LineEvent { Packet, Joined, Left, Refused, Unreachable }

/// <param name="Peer">The line's own number for whoever it is.</param>
public readonly record struct LineNews(LineEvent What, int Peer, byte[] Packet)
{
    public LineNews(LineEvent what, int peer) : this(what, peer, []) { }
}
