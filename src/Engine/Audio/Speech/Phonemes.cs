namespace LastOrders.Engine;

/// <summary>What lips and jaw do during a spoken sound, one shape after the other.</summary>
/// <param name="IsStop">The mouth is closed for most of its time, and then open.</param>
internal sealed record Phoneme(bool IsStop, params Phoneme.Shape[] Shapes)
{
    /// <param name="Jaw">0 is shut, 1 wide open.</param>
    /// <param name="Lips">1 is round, −1 wide.</param>
    public readonly record struct Shape(float Jaw, float Lips);
}

/// <summary>The sounds of English by their ARPAbet names.</summary>
internal static class Phonemes
{
    private static readonly Dictionary<string, Phoneme> Table = new()
    {
        ["IY"] = Held(0.2f, -0.8f),
        ["IH"] = Held(0.3f, -0.4f),
        ["EH"] = Held(0.5f, -0.3f),
        ["AE"] = Held(0.75f, -0.4f),
        ["AH"] = Held(0.5f, 0),
        ["AA"] = Held(0.95f, 0),
        ["AO"] = Held(0.7f, 0.6f),
        ["UH"] = Held(0.3f, 0.6f),
        ["UW"] = Held(0.2f, 1),
        ["ER"] = Held(0.35f, 0.35f),
        ["EY"] = Glides(0.5f, -0.4f, 0.25f, -0.8f),
        ["AY"] = Glides(0.95f, 0, 0.3f, -0.7f),
        ["OW"] = Glides(0.55f, 0.5f, 0.25f, 1),
        ["AW"] = Glides(0.95f, 0, 0.3f, 1),
        ["OY"] = Glides(0.6f, 0.8f, 0.3f, -0.5f),
        ["M"] = Held(0, 0.1f),
        ["N"] = Held(0.15f, 0),
        ["NG"] = Held(0.2f, 0),
        ["L"] = Held(0.3f, 0),
        ["R"] = Held(0.25f, 0.5f),
        ["W"] = Held(0.1f, 1),
        ["Y"] = Held(0.15f, -0.8f),
        ["HH"] = Held(0.4f, 0),
        ["S"] = Held(0.1f, -0.3f),
        ["Z"] = Held(0.1f, -0.3f),
        ["SH"] = Held(0.15f, 0.6f),
        ["ZH"] = Held(0.15f, 0.6f),
        ["F"] = Held(0.08f, -0.2f),
        ["V"] = Held(0.08f, -0.2f),
        ["TH"] = Held(0.2f, 0),
        ["DH"] = Held(0.2f, 0),
        ["P"] = Stops(0, 0, 0.3f, 0),
        ["T"] = Stops(0.1f, 0, 0.3f, 0),
        ["K"] = Stops(0.2f, 0, 0.3f, 0),
        ["B"] = Stops(0, 0, 0.1f, 0),
        ["D"] = Stops(0.1f, 0, 0.15f, 0),
        ["G"] = Stops(0.2f, 0, 0.25f, 0),
        ["CH"] = Stops(0.1f, 0.5f, 0.15f, 0.6f),
        ["JH"] = Stops(0.1f, 0.5f, 0.15f, 0.6f),
        ["_"] = Held(0.05f, 0),
    };

    public static Phoneme Of(string name) => Table.TryGetValue(name, out var phoneme) ? phoneme : throw new ArgumentException($"'{name}' is no ARPAbet sound.");

    private static Phoneme Held(float jaw, float lips) => new(false, new Phoneme.Shape(jaw, lips));
    private static Phoneme Glides(float jaw, float lips, float thenJaw, float thenLips) => new(false, new(jaw, lips), new(thenJaw, thenLips));
    private static Phoneme Stops(float jaw, float lips, float thenJaw, float thenLips) => new(true, new(jaw, lips), new(thenJaw, thenLips));
}
