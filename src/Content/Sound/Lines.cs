using System.Collections.Concurrent;

namespace LastOrders.Content;

/// <summary>
/// What patrons say, each in his own words and voice. art/voices records it; beside the kinds of dialogue a recording may be for
/// "Strike", what goes with a blow, or "Sent", what somebody says who was sent for.
/// </summary>
public static class Lines
{
    private static readonly ConcurrentDictionary<string, ILookup<string, SpokenLine>> learned = new();

    /// <summary>All that he knows, by kind.</summary>
    /// <param name="wasSent">Then he has something to say about that first.</param>
    public static Dialog[] Of(string name, bool wasSent) =>
    [
        .. from kind in Enum.GetValues<DialogType>()
           let lines = For(name, kind.ToString())
           where lines.Length > 0
           select new Dialog(kind, kind == DialogType.Casual && wasSent ? [.. For(name, "Sent"), .. lines] : lines),
    ];

    /// <summary>What he shouts with a blow.</summary>
    public static SpokenLine[] Strikes(string name) => For(name, "Strike");

    /// <summary>The bare sound of a line, for machines: they have no lips.</summary>
    public static AudioClip Recorded(string name, string words) =>
        learned.GetOrAdd(name, Read)["Duty"].FirstOrDefault(line => line.Text == words)?.Clip ?? new AudioClip(words, 1);

    /// <summary>What escapes him when he is struck.</summary>
    public static SpokenLine[] Cries(string name) => For(name, nameof(DialogType.BeingHit));

    /// <summary>All of it in one row, the same for all peers.</summary>
    public static SpokenLine[] All(string name) => [.. learned.GetOrAdd(name, Read).SelectMany(static lines => lines)];

    private static SpokenLine[] For(string name, string occasion) => [.. learned.GetOrAdd(name, Read)[occasion]];

    private static ILookup<string, SpokenLine> Read(string name)
    {
        string file = Assets.PathOf($"voices/{name}.voice");
        try
        {
            if (File.Exists(file)) return VoiceFile.Read(file);
            Log.Warn("Sound", $"{name} has no voice yet, and stays silent"); // somebody new may come before it is recorded
        }
        catch (Exception error) // whatever is in that file
        {
            Log.Error("Sound", $"{name} stays silent: {error.Message}");
        }
        return Enumerable.Empty<SpokenLine>().ToLookup(static _ => "");
    }
}
