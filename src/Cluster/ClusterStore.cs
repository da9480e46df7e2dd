using System.Globalization;
using System.Text.Json;
using LastOrders.Online;

namespace LastOrders.Cluster;

/// <summary>
/// The same knowledge, spread over as many machines as there are: each player has a grain of his own, and one keeps the list of open rooms.
/// When a machine dies, its players are somewhere else with their next word.
/// </summary>
public sealed class ClusterStore(IGrainFactory grains) : IOnlineStore
{
    private static readonly TimeSpan Reminder = TimeSpan.FromSeconds(5);

    public async Task Note(Somebody who)
    {
        string text = JsonSerializer.Serialize(who);
        await Of(who.Id).Note(text);
        await RoomsOf("").Note(who.Id, who.Room is { IsFull: false, IsForStrangers: true } ? text : null);
        if (who.Room is { } room && Room.IsGroup(room.Name)) await RoomsOf(room.Name).Note(who.Id, room.IsFull ? null : text);
    }

    public async Task Forget(ulong id)
    {
        if ((await Find(id))?.Room is { } room && Room.IsGroup(room.Name)) await RoomsOf(room.Name).Note(id, null);
        await Of(id).Note(null);
        await RoomsOf("").Note(id, null);
    }

    public async Task<Somebody?> Find(ulong id) => Read(await Of(id).Find());
    public async Task<IReadOnlyList<Somebody>> OpenRooms(int most, string group = "") => [.. (await RoomsOf(group).Open(most)).Select(Read).OfType<Somebody>()];

    public async Task Befriend(ulong one, ulong other)
    {
        await Of(one).Wish(other);
        if (!await Of(other).Wishes(one)) return;
        await Of(one).Choose(other); // now that both have said it, it is kept
        await Of(other).Choose(one);
    }

    public async Task<IReadOnlyList<ulong>> FriendsOf(ulong id)
    {
        var friends = new List<ulong>();
        foreach (ulong other in await Of(id).Chosen())
            if ((await Of(other).Chosen()).Contains(id)) friends.Add(other);
        return friends;
    }

    public async Task<IAsyncDisposable> Listen(ulong id, Func<Note, Task> heard)
    {
        var ear = new Ear(heard);
        var reference = grains.CreateObjectReference<IEar>(ear);
        await Of(id).Listen(reference);
        var again = new Timer(_ => _ = Of(id).Listen(reference), null, Reminder, Reminder); // a grain that moved has forgotten
        return new Listening(async () =>
        {
            await again.DisposeAsync();
            await Of(id).Unlisten(reference);
            grains.DeleteObjectReference<IEar>(reference);
            GC.KeepAlive(ear); // the reference alone doesn't
        });
    }

    public Task<bool> Tell(ulong id, Note note) => Of(id).Tell(note.Written());

    private IPlayerGrain Of(ulong id) => grains.GetGrain<IPlayerGrain>((long)id);
    private IRoomsGrain RoomsOf(string group) => grains.GetGrain<IRoomsGrain>(group == "" ? -1 : long.Parse(group, CultureInfo.InvariantCulture));
    private static Somebody? Read(string? text) => text is null ? null : JsonSerializer.Deserialize<Somebody>(text);

    private sealed class Ear(Func<Note, Task> heard) : IEar
    {
        public Task Hear(byte[] note) => Online.Note.Read(note) is { } read ? heard(read) : Task.CompletedTask;
    }

    private sealed class Listening(Func<Task> end) : IAsyncDisposable
    {
        public async ValueTask DisposeAsync() => await end();
    }
}
