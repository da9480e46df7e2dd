using System.Collections.Concurrent;
using System.Net;
using System.Net.WebSockets;
using System.Security.Cryptography;

namespace LastOrders.Online;

/// <summary>Where a service's relay stands, as players reach it, and the key that it shares with the service.</summary>
public sealed record RelayDesk(IPEndPoint At, byte[] Key)
{
    private const uint Valid = 12 * 3600; // seconds: the longest night

    public string TicketFor(ulong room, ushort seat) => Ticket.Issue(Key, room, seat, Relay.Now + Valid).AddressAt(At);
}

/// <summary>
/// Speaks with one player for as long as he is connected. Whoever he says he is he has to prove; what he says is checked, counted, and
/// never repeated to anybody who didn't ask for it or doesn't know him.
/// </summary>
public sealed class Reception(IOnlineStore store, RelayDesk? relay)
{
    private const int MostShown = 50;
    private const int MostLines = 64, FriendshipsADay = 300; // for one address: a whole hall of residence plays behind it
    private const double Burst = 40, ASecond = 8; // notes
    private static readonly TimeSpan ForProof = TimeSpan.FromSeconds(10), ForAWord = TimeSpan.FromSeconds(IOnlineStore.Patience * 2);

    private readonly Share lines = new(MostLines), friendships = new(FriendshipsADay, TimeSpan.FromDays(1));

    /// <summary>Before the words of a riddle, so that a signature is good for nothing else.</summary>
    public static readonly byte[] Purpose = "last orders: I am who I say"u8.ToArray();

    /// <param name="from">Null when it isn't known: then lines aren't counted, and all who come like that share one day's friendships.</param>
    public async Task Serve(WebSocket socket, IPAddress? from)
    {
        if (from is not null && !lines.Take(from)) return;
        try { await Greet(new NoteLine(socket), from); }
        finally
        {
            if (from is not null) lines.GiveBack(from);
        }
    }

    private async Task Greet(NoteLine line, IPAddress? from)
    {
        byte[] words = RandomNumberGenerator.GetBytes(32);
        await line.Say(new Riddle(words));
        if (await line.Hear(ForProof) is not Proof { PublicKey: { } key, Signature: { } signature }
            || Identity.Signer(key, signature, Purpose, words) is not { } id) return;

        var called = new ConcurrentDictionary<ulong, bool>(); // to whose rooms, perhaps by another guest: his friend needn't know the host
        await using var ear = await store.Listen(id, note =>
        {
            if (note is Invitation { From.Host: var host }) called[host] = true;
            return line.Say(note);
        });
        double left = Burst;
        long last = Environment.TickCount64;
        try
        {
            while (await line.Hear(ForAWord) is { } note)
            {
                long now = Environment.TickCount64;
                (left, last) = (Math.Min(Burst, left + (now - last) / 1000.0 * ASecond) - 1, now);
                if (left < 0) return;
                await Answer(line, id, from, note, called.Keys);
            }
        }
        finally
        {
            await store.Forget(id);
        }
    }

    private async Task Answer(NoteLine line, ulong id, IPAddress? from, Note note, ICollection<ulong> called)
    {
        switch (note)
        {
            case IAmHere { Who: { IsPlausible: true } who } when who.Id == id:
                await store.Note(who with { Room = who.Room is { } room ? room with { Address = AddressOf(room, from) } : null });
                break;
            case WhoIsAbout { Group: var group }:
                foreach (var somebody in await WhoMatters(id, group, called)) await line.Say(new IAmHere(Shown(somebody)));
                break;
            case Invitation { From: { IsPlausible: true } host } invitation when host.Id == id && (await store.FriendsOf(id)).Contains(invitation.To)
                && (host.Host == id || await WayTo(host.Host, id, null, called) != ""): // nobody opens a door that is shut for him
                await store.Tell(invitation.To, invitation with { From = Shown(host) });
                break;
            case Refusal { From: var guest } refusal when guest == id && (await store.FriendsOf(id)).Contains(refusal.To):
                await store.Tell(refusal.To, refusal);
                break;
            case Befriend { Whom: var other } when other != id && friendships.Take(from ?? IPAddress.None):
                await store.Befriend(id, other);
                break;
            case WayWanted { Host: var host, Group: var group }:
                await line.Say(new Way(host, await WayTo(host, id, group, called)));
                break;
        }
    }

    private async Task<IEnumerable<Somebody>> WhoMatters(ulong id, string? group, ICollection<ulong> called)
    {
        var found = new Dictionary<ulong, Somebody>();
        foreach (ulong friend in await store.FriendsOf(id))
            if (await store.Find(friend) is { } about) found[friend] = about;
        foreach (var host in await store.OpenRooms(MostShown)) found.TryAdd(host.Id, host);
        if (group is not null && Room.IsGroup(group))
            foreach (var host in await store.OpenRooms(MostShown, group)) found.TryAdd(host.Id, host);
        foreach (ulong host in called)
            if (await store.Find(host) is { Room: not null } about) found.TryAdd(host, about);
        found.Remove(id);
        return found.Values;
    }

    /// <summary>Nobody learns another's address before he asks for the way.</summary>
    private static Somebody Shown(Somebody who) => who with { Room = who.Room is { } room ? room with { Address = "" } : null };

    private async Task<string> WayTo(ulong host, ulong asker, string? group, ICollection<ulong> called)
    {
        if (host == asker) return relay?.TicketFor(host, 0) ?? "";
        if ((await store.Find(host))?.Room is not { } room) return "";
        bool mayCome = room.IsForStrangers || Room.IsGroup(room.Name) && room.Name == group || called.Contains(host)
            || (await store.FriendsOf(asker)).Contains(host);
        if (!mayCome) return "";
        return relay?.TicketFor(host, (ushort)RandomNumberGenerator.GetInt32(1, ushort.MaxValue)) ?? room.Address;
    }

    private static string AddressOf(Room room, IPAddress? from) =>
        from is not null && int.TryParse(room.Address[(room.Address.LastIndexOf(':') + 1)..], out int port) && port is > 0 and <= ushort.MaxValue
            ? $"{new IPEndPoint(from, port)}" : "";
}
