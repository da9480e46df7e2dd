namespace LastOrders.Online;

/// <summary>
/// What a service knows: who is about, whose rooms are open, who knows whom. Everything is asked by a player's id and answered in small
/// records, so that it may just as well be spread over many machines.
/// </summary>
public interface IOnlineStore
{
    /// <summary>Seconds after which somebody who has said nothing is gone.</summary>
    const int Patience = 20;

    /// <summary>Of one player: friends, and others who haven't said it yet. They may not even exist, so they are forgotten after a while.</summary>
    const int MostFriends = 500, MostWishes = 50;

    /// <inheritdoc cref="MostWishes"/>
    static readonly TimeSpan WishesLast = TimeSpan.FromDays(1);

    /// <summary>He is about, and here is what he does. Said again every few seconds.</summary>
    Task Note(Somebody who);

    Task Forget(ulong id);

    Task<Somebody?> Find(ulong id);

    /// <summary>Rooms for strangers in which there is a place, any of them.</summary>
    /// <param name="group">Instead of those for strangers, the rooms of the group with this number.</param>
    Task<IReadOnlyList<Somebody>> OpenRooms(int most, string group = "");

    /// <summary>Both have to say it.</summary>
    Task Befriend(ulong one, ulong other);

    Task<IReadOnlyList<ulong>> FriendsOf(ulong id);

    /// <summary>From now on his notes go there, until what this returns is disposed.</summary>
    Task<IAsyncDisposable> Listen(ulong id, Func<Note, Task> heard);

    /// <returns>False when he isn't about.</returns>
    Task<bool> Tell(ulong id, Note note);
}
