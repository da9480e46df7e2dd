using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Net.Sockets;

namespace LastOrders.Online;

/// <summary>
/// Players in the same network find one another without anybody's server: what one says, all hear. Each note is signed, so that nobody
/// speaks in another's name.
/// </summary>
public sealed class Neighbours : IMeetingPoint
{
    public const int UsualPort = 7776;

    private const int Largest = 1400, MostWaiting = 200;
    private static readonly byte[] Mark = "last orders 1\n"u8.ToArray();

    private readonly Identity me;
    private readonly Socket socket;
    private readonly ConcurrentQueue<Note> heard = new();
    private readonly IPEndPoint[] everybody;

    private Neighbours(Identity me, Socket socket, int port)
    {
        (this.me, this.socket) = (me, socket);
        everybody = [new(IPAddress.Broadcast, port), new(new IPAddress([127, 255, 255, 255]), port)]; // also other windows on this computer
        new Thread(Listen) { IsBackground = true, Name = "neighbours" }.Start();
    }

    /// <summary>Null where there is no network.</summary>
    public static Neighbours? Meet(Identity me, int port = UsualPort)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { EnableBroadcast = true };
        try
        {
            socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            socket.Bind(new IPEndPoint(IPAddress.Any, port));
            return new Neighbours(me, socket, port);
        }
        catch (SocketException)
        {
            socket.Dispose();
            return null;
        }
    }

    public void Say(Note note)
    {
        byte[] text = note.Written();
        byte[] packet = [.. Mark, .. me.PublicKey, .. me.Sign(Mark, text), .. text];
        if (packet.Length > Largest) return;
        foreach (var there in everybody)
        {
            try { socket.SendTo(packet, there); }
            catch (Exception alone) when (alone is SocketException or ObjectDisposedException) { }
        }
    }

    public bool Next([NotNullWhen(true)] out Note? note) => heard.TryDequeue(out note);
    public void Dispose() => socket.Dispose();

    private void Listen()
    {
        byte[] packet = new byte[Largest];
        while (true)
        {
            EndPoint from = new IPEndPoint(IPAddress.Any, 0);
            try
            {
                int length = socket.ReceiveFrom(packet, ref from);
                if (heard.Count < MostWaiting && Read(packet.AsSpan(0, length), ((IPEndPoint)from).Address) is { } note) heard.Enqueue(note);
            }
            catch (SocketException) when (socket.IsBound) { } // too long a packet, or somebody who is gone
            catch (Exception closed) when (closed is SocketException or ObjectDisposedException) { return; }
        }
    }

    private Note? Read(ReadOnlySpan<byte> packet, IPAddress from)
    {
        int textAt = Mark.Length + Identity.KeyLength + Identity.SignatureLength;
        if (packet.Length <= textAt || !packet.StartsWith(Mark)) return null;
        byte[] key = packet[Mark.Length..][..Identity.KeyLength].ToArray(), text = packet[textAt..].ToArray();
        if (key.AsSpan().SequenceEqual(me.PublicKey)) return null;
        if (Identity.Signer(key, packet[(Mark.Length + Identity.KeyLength)..textAt], Mark, text) is not { } who) return null;
        return Note.Read(text) switch
        {
            WhoIsAbout asked => asked,
            IAmHere here when here.Who?.Id == who && here.Who.IsPlausible => new IAmHere(Reached(here.Who, from)),
            IAmGone gone when gone.Id == who => gone,
            Invitation invitation when invitation.To == me.Id && invitation.From?.Id == who && invitation.From.IsPlausible =>
                invitation with { From = Reached(invitation.From, from) },
            Refusal refusal when refusal.To == me.Id && refusal.From == who => refusal,
            _ => null,
        };
    }

    /// <summary>He knows his port, and this side sees his address.</summary>
    private static Somebody Reached(Somebody who, IPAddress from) =>
        who.Room is { } room ? who with { Room = room with { Address = $"{from}:{room.Address[(room.Address.LastIndexOf(':') + 1)..]}" } } : who;
}
