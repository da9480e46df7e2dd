using System.Text.Json;
using System.Text.Json.Serialization;

namespace LastOrders.Online;

/// <summary>A game that others may enter.</summary>
/// <param name="Name">The host's prefix, which tells whether strangers are welcome, an underscore and his id.</param>
/// <param name="Address">How it is reached from where this was read; a relay's ticket where there is no straight way.</param>
public sealed record Room(string Name, int Players, int Most, string Address)
{
    /// <summary>Rooms for everybody, and rooms for whoever is invited.</summary>
    public const string Open = "DOCFQR", ForFriends = "DOCIQR";

    [JsonIgnore]
    public bool IsFull => Players >= Most;

    [JsonIgnore]
    public bool IsForStrangers => Name.Contains(Open, StringComparison.Ordinal);
}

/// <summary>A player who is about.</summary>
/// <param name="Face">Number of the person he plays.</param>
/// <param name="Place">Name of the scene he is in.</param>
/// <param name="Host">Whose game he is in: his own id while he plays alone or is the host.</param>
public sealed record Somebody(ulong Id, string Name, int Face, string Place, ulong Host, Room? Room = null)
{
    public const int LongestName = 24, LongestWord = 64;

    /// <summary>As long as others let it be: what comes from outside is shown to a player.</summary>
    [JsonIgnore]
    public bool IsPlausible => Name is { Length: <= LongestName } && Place is { Length: <= LongestWord } && !Name.Any(char.IsControl)
        && Room is null or { Name.Length: <= LongestWord, Address.Length: <= 400, Players: >= 0 and <= 16, Most: >= 0 and <= 16 };
}

/// <summary>What players' games say to one another before they play together, in a network or through a service.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "is")]
[JsonDerivedType(typeof(WhoIsAbout), "who")]
[JsonDerivedType(typeof(IAmHere), "here")]
[JsonDerivedType(typeof(IAmGone), "gone")]
[JsonDerivedType(typeof(Invitation), "invite")]
[JsonDerivedType(typeof(Befriend), "friend")]
[JsonDerivedType(typeof(WayWanted), "way?")]
[JsonDerivedType(typeof(Way), "way")]
[JsonDerivedType(typeof(Riddle), "riddle")]
[JsonDerivedType(typeof(Proof), "proof")]
public abstract record Note
{
    public const int Longest = 4000; // bytes

    public byte[] Written() => JsonSerializer.SerializeToUtf8Bytes(this);

    /// <summary>Null for whatever isn't one.</summary>
    public static Note? Read(ReadOnlySpan<byte> text)
    {
        if (text.Length > Longest) return null;
        try { return JsonSerializer.Deserialize<Note>(text); }
        catch (Exception nonsense) when (nonsense is JsonException or NotSupportedException) { return null; }
    }
}

/// <summary>Whoever hears it answers with <see cref="IAmHere"/>.</summary>
public sealed record WhoIsAbout : Note;

public sealed record IAmHere(Somebody Who) : Note;

public sealed record IAmGone(ulong Id) : Note;

/// <param name="From">With the room into which he invites.</param>
public sealed record Invitation(ulong To, Somebody From) : Note;

/// <summary>Two who have played together want to find one another again.</summary>
public sealed record Befriend(ulong Whom) : Note;

/// <summary>A service is asked for a way to somebody's room, or by a host for one to his own.</summary>
public sealed record WayWanted(ulong Host) : Note;

/// <param name="Address">As <see cref="Room.Address"/>; empty when there is none.</param>
public sealed record Way(ulong Host, string Address) : Note;

/// <summary>A service's first words: who answers it with his key is who he says.</summary>
public sealed record Riddle(byte[] Words) : Note;

public sealed record Proof(byte[] PublicKey, byte[] Signature) : Note;
