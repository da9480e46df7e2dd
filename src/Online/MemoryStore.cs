using System.Collections.Concurrent;

namespace LastOrders.Online;

/// <summary>One process's own memory: enough for thousands of rooms. Whoever is about says so again within seconds.</summary>
/// <param name="friends">The only thing worth keeping.</param>
public sealed class MemoryStore(FriendBook friends) : IOnlineStore
{
    private readonly ConcurrentDictionary<ulong, (Somebody Who, long At)> about = new();
    private readonly ConcurrentDictionary<ulong, Func<Note, Task>> listeners = new();

    public Task Note(Somebody who)
    {
        about[who.Id] = (who, Environment.TickCount64);
        return Task.CompletedTask;
    }

    public Task Forget(ulong id)
    {
        about.TryRemove(id, out _);
        return Task.CompletedTask;
    }

    public Task<Somebody?> Find(ulong id) => Task.FromResult(about.TryGetValue(id, out var found) && IsFresh(found.At) ? found.Who : null);

    public Task<IReadOnlyList<Somebody>> OpenRooms(int most, string group = "")
    {
        var rooms = new List<Somebody>();
        foreach (var (who, at) in about.Values)
        {
            if (rooms.Count >= most) break;
            if (who.Room is { IsFull: false } room && (group == "" ? room.IsForStrangers : room.Name == group) && IsFresh(at)) rooms.Add(who);
        }
        return Task.FromResult<IReadOnlyList<Somebody>>(rooms);
    }

    public Task Befriend(ulong one, ulong other)
    {
        friends.Befriend(one, other);
        return Task.CompletedTask;
    }

    public Task<IReadOnlyList<ulong>> FriendsOf(ulong id) => Task.FromResult<IReadOnlyList<ulong>>(friends.Of(id));

    public Task<IAsyncDisposable> Listen(ulong id, Func<Note, Task> heard)
    {
        listeners[id] = heard;
        return Task.FromResult<IAsyncDisposable>(new Ear(() => listeners.TryRemove(new(id, heard))));
    }

    public async Task<bool> Tell(ulong id, Note note)
    {
        if (!listeners.TryGetValue(id, out var heard)) return false;
        await heard(note);
        return true;
    }

    /// <summary>Forgets who is long gone, and keeps new friendships. To be called every few seconds.</summary>
    public void TidyUp()
    {
        foreach (var (id, found) in about)
            if (!IsFresh(found.At)) about.TryRemove(new(id, found));
        friends.TidyUp();
    }

    private static bool IsFresh(long at) => Environment.TickCount64 - at < IOnlineStore.Patience * 1000;

    private sealed class Ear(Action close) : IAsyncDisposable
    {
        public ValueTask DisposeAsync()
        {
            close();
            return default;
        }
    }
}
