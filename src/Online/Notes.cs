using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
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

    private const int GroupDigits = 15;

    /// <summary>A group's room has no host's name but a number that only those can make who know the group's word.</summary>
    public static string NumberFor(string word)
    {
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(word.Trim().ToUpperInvariant()));
        return (BinaryPrimitives.ReadUInt64LittleEndian(hash) % 1_000_000_000_000_000).ToString($"D{GroupDigits}", CultureInfo.InvariantCulture);
    }

    public static bool IsGroup(string name) => name.Length == GroupDigits && name.All(char.IsAsciiDigit);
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
[JsonDerivedType(typeof(Refusal), "no")]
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
/// <param name="Group">Number of a group's room, which a service tells only to those who know it.</param>
public sealed record WhoIsAbout(string Group = "") : Note;

public sealed record IAmHere(Somebody Who) : Note;

public sealed record IAmGone(ulong Id) : Note;

/// <param name="From">With the room into which he invites.</param>
public sealed record Invitation(ulong To, Somebody From) : Note;

/// <summary>Whoever was invited would rather stay where he is.</summary>
/// <param name="To">Whose invitation it was.</param>
public sealed record Refusal(ulong To, ulong From) : Note;

/// <summary>Two who have played together want to find one another again.</summary>
public sealed record Befriend(ulong Whom) : Note;

/// <summary>A service is asked for a way to somebody's room, or by a host for one to his own.</summary>
/// <param name="Group">As in <see cref="WhoIsAbout"/>: who knows the number may come.</param>
public sealed record WayWanted(ulong Host, string Group = "") : Note;

/// <param name="Address">As <see cref="Room.Address"/>; empty when there is none.</param>
public sealed record Way(ulong Host, string Address) : Note;

/// <summary>A service's first words: who answers it with his key is who he says.</summary>
public sealed record Riddle(byte[] Words) : Note;

public sealed record Proof(byte[] PublicKey, byte[] Signature) : Note;
