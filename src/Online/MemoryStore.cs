using System.Collections.Concurrent;
using System.Text.Json;

namespace LastOrders.Online;

/// <summary>
/// One process's own memory: enough for thousands of rooms. Only friendships are worth keeping, in a small file; whoever is about says so
/// again within seconds.
/// </summary>
public sealed class MemoryStore : IOnlineStore
{
    private const int MostFriends = 500;

    private readonly ConcurrentDictionary<ulong, (Somebody Who, long At)> about = new();
    private readonly ConcurrentDictionary<ulong, Func<Note, Task>> listeners = new();
    private readonly Dictionary<ulong, HashSet<ulong>> chosen = [];
    private readonly string? file;
    private readonly Lock writing = new();
    private bool isKept = true;

    /// <param name="file">For friendships; without one they are forgotten with the process.</param>
    public MemoryStore(string? file = null)
    {
        this.file = file;
        if (file is null || !File.Exists(file)) return;
        try { chosen = JsonSerializer.Deserialize<Dictionary<ulong, HashSet<ulong>>>(File.ReadAllText(file)) ?? []; }
        catch (JsonException) { File.Move(file, file + ".broken", overwrite: true); }
    }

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

    public Task<IReadOnlyList<Somebody>> OpenRooms(int most)
    {
        var rooms = new List<Somebody>();
        foreach (var (who, at) in about.Values)
        {
            if (rooms.Count >= most) break;
            if (who.Room is { IsFull: false, IsForStrangers: true } && IsFresh(at)) rooms.Add(who);
        }
        return Task.FromResult<IReadOnlyList<Somebody>>(rooms);
    }

    public Task Befriend(ulong one, ulong other)
    {
        lock (chosen)
        {
            if (!chosen.TryGetValue(one, out var his)) chosen[one] = his = [];
            if (his.Count < MostFriends && his.Add(other)) isKept = false;
        }
        return Task.CompletedTask;
    }

    public Task<IReadOnlyList<ulong>> FriendsOf(ulong id)
    {
        lock (chosen)
            return Task.FromResult<IReadOnlyList<ulong>>(chosen.TryGetValue(id, out var his)
                ? [.. his.Where(other => chosen.TryGetValue(other, out var theirs) && theirs.Contains(id))] : []);
    }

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
        if (file is null) return;
        string text;
        lock (chosen)
        {
            if (isKept) return;
            isKept = true;
            text = JsonSerializer.Serialize(chosen);
        }
        lock (writing)
        {
            File.WriteAllText(file + ".new", text);
            File.Move(file + ".new", file, overwrite: true); // never half a file
        }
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
