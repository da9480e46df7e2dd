using System.Text.Json;

namespace LastOrders.Online;

/// <summary>
/// Who knows whom. Kept is what both have said, in a file that only grows: a line for each friendship. What only one has said, about
/// somebody who may not even exist, is forgotten after a day and never written.
/// </summary>
public sealed class FriendBook
{
    private readonly Dictionary<ulong, HashSet<ulong>> friends = [];
    private readonly Dictionary<ulong, Dictionary<ulong, long>> wishes = []; // by who has said it: of whom, and when
    private readonly List<(ulong One, ulong Other)> unwritten = [];
    private readonly string? file;
    private readonly Lock gate = new(), writing = new();

    /// <param name="file">Without one, friendships are forgotten with the process.</param>
    public FriendBook(string? file = null)
    {
        this.file = file;
        if (file is null || !File.Exists(file)) return;
        foreach (string line in File.ReadLines(file)) Read(line);
    }

    /// <summary>Why the newest friendships aren't on the disk; null when all are.</summary>
    public string? Trouble { get; private set; }

    public void Befriend(ulong one, ulong other)
    {
        lock (gate)
        {
            if (friends.GetValueOrDefault(one)?.Contains(other) == true || one == other) return;
            if (wishes.GetValueOrDefault(other)?.ContainsKey(one) != true)
            {
                if (!wishes.TryGetValue(one, out var his)) wishes[one] = his = [];
                if (his.Count < IOnlineStore.MostWishes) his[other] = Environment.TickCount64;
                return;
            }
            Unwish(other, one);
            Unwish(one, other);
            if (Know(one, other)) unwritten.Add((one, other));
        }
    }

    public ulong[] Of(ulong id)
    {
        lock (gate) return friends.TryGetValue(id, out var his) ? [.. his] : [];
    }

    /// <summary>Writes what is new, and forgets old wishes. What can't be written now is written next time.</summary>
    public void TidyUp()
    {
        lock (writing)
        {
            (ulong One, ulong Other)[] news;
            lock (gate)
            {
                foreach (var (one, his) in wishes)
                {
                    foreach (var (other, at) in his)
                        if (Environment.TickCount64 - at > IOnlineStore.WishesLast.TotalMilliseconds) his.Remove(other);
                    if (his.Count == 0) wishes.Remove(one);
                }
                news = [.. unwritten];
            }
            if (file is null || news.Length == 0) return;
            try
            {
                // Each line begins with its own break: half a line, left by a full disk, spoils nothing that follows.
                using var stream = new FileStream(file, FileMode.Append);
                stream.Write([.. news.SelectMany(static pair =>
                    (byte[])[(byte)'\n', .. JsonSerializer.SerializeToUtf8Bytes<ulong[]>([pair.One, pair.Other])])]);
                stream.Flush(flushToDisk: true);
                Trouble = null;
            }
            catch (Exception full) when (full is IOException or UnauthorizedAccessException)
            {
                Trouble = full.Message;
                return;
            }
            lock (gate) unwritten.RemoveRange(0, news.Length);
        }
    }

    private void Unwish(ulong one, ulong other)
    {
        if (wishes.TryGetValue(one, out var his) && his.Remove(other) && his.Count == 0) wishes.Remove(one);
    }

    private bool Know(ulong one, ulong other)
    {
        if (!friends.TryGetValue(one, out var his)) friends[one] = his = [];
        if (!friends.TryGetValue(other, out var theirs)) friends[other] = theirs = [];
        return his.Count < IOnlineStore.MostFriends && theirs.Count < IOnlineStore.MostFriends && his.Add(other) & theirs.Add(one);
    }

    private void Read(string line)
    {
        try
        {
            if (line.StartsWith('[') && JsonSerializer.Deserialize<ulong[]>(line) is [var one, var other]) Know(one, other);
            else if (line.StartsWith('{')) ReadChoices(JsonSerializer.Deserialize<Dictionary<ulong, HashSet<ulong>?>>(line)!);
        }
        catch (JsonException) { } // the disk was full in the middle of it
    }

    /// <summary>As the file once began: whom each has chosen, whether or not they have chosen him.</summary>
    private void ReadChoices(Dictionary<ulong, HashSet<ulong>?> chosen)
    {
        foreach (var (one, his) in chosen)
            foreach (ulong other in his ?? [])
                if (other > one && chosen.GetValueOrDefault(other)?.Contains(one) == true) Know(one, other);
    }
}
