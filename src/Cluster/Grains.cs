using LastOrders.Online;

namespace LastOrders.Cluster;

/// <summary>What a player's game hears through the machine that it is connected to.</summary>
public interface IEar : IGrainObserver
{
    Task Hear(byte[] note);
}

/// <summary>One player; its key is his id.</summary>
public interface IPlayerGrain : IGrainWithIntegerKey
{
    Task Note(string? who);
    Task<string?> Find();
    Task Wish(ulong friend);
    Task<bool> Wishes(ulong friend);
    Task Choose(ulong friend);
    Task<ulong[]> Chosen();
    Task Listen(IEar ear);
    Task Unlisten(IEar ear);
    Task<bool> Tell(byte[] note);
}

/// <summary>Open rooms, all for strangers in one list; a group's have its number as their key.</summary>
public interface IRoomsGrain : IGrainWithIntegerKey
{
    Task Note(ulong host, string? who);
    Task<string[]> Open(int most);
}

[GenerateSerializer]
public sealed class Friendships
{
    [Id(0)]
    public HashSet<ulong> Chosen { get; set; } = [];
}

internal sealed class PlayerGrain([PersistentState("friends", PlayerGrain.Storage)] IPersistentState<Friendships> friends) : Grain, IPlayerGrain
{
    public const string Storage = "friends";

    private readonly Dictionary<ulong, long> wishes = []; // with the time of each; perhaps they are about people who don't exist
    private string? who;
    private long notedAt;
    private IEar? ear;

    public Task Note(string? now)
    {
        (who, notedAt) = (now, Environment.TickCount64);
        return Task.CompletedTask;
    }

    public Task<string?> Find() => Task.FromResult(Environment.TickCount64 - notedAt < IOnlineStore.Patience * 1000 ? who : null);

    public Task Wish(ulong friend)
    {
        foreach (var (whom, at) in wishes)
            if (Environment.TickCount64 - at > IOnlineStore.WishesLast.TotalMilliseconds) wishes.Remove(whom);
        if (!friends.State.Chosen.Contains(friend) && wishes.Count < IOnlineStore.MostWishes) wishes[friend] = Environment.TickCount64;
        return Task.CompletedTask;
    }

    public Task<bool> Wishes(ulong friend) => Task.FromResult(wishes.ContainsKey(friend) || friends.State.Chosen.Contains(friend));

    public async Task Choose(ulong friend)
    {
        if (friends.State.Chosen.Count >= IOnlineStore.MostFriends || !friends.State.Chosen.Add(friend)) return;
        try { await friends.WriteStateAsync(); }
        catch
        {
            friends.State.Chosen.Remove(friend); // not kept, so not known: it is said again
            throw;
        }
        wishes.Remove(friend);
    }

    public Task<ulong[]> Chosen() => Task.FromResult<ulong[]>([.. friends.State.Chosen]);

    public Task Listen(IEar his)
    {
        ear = his;
        return Task.CompletedTask;
    }

    public Task Unlisten(IEar his)
    {
        if (Equals(ear, his)) ear = null;
        return Task.CompletedTask;
    }

    public async Task<bool> Tell(byte[] note)
    {
        if (ear is null) return false;
        await ear.Hear(note);
        return true;
    }
}

internal sealed class RoomsGrain : Grain, IRoomsGrain
{
    private readonly Dictionary<ulong, (string Who, long At)> open = [];

    public Task Note(ulong host, string? who)
    {
        if (who is null) open.Remove(host);
        else open[host] = (who, Environment.TickCount64);
        return Task.CompletedTask;
    }

    public Task<string[]> Open(int most)
    {
        long oldest = Environment.TickCount64 - IOnlineStore.Patience * 1000;
        foreach (var (host, room) in open)
            if (room.At < oldest) open.Remove(host);
        return Task.FromResult<string[]>([.. open.Values.Take(most).Select(static room => room.Who)]);
    }
}
