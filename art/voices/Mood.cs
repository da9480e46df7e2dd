namespace LastOrders.Art;

/// <summary>How something is said.</summary>
/// <param name="Lift">How far stressed vowels rise, <paramref name="Fall"/> how far the whole line sinks, in semitones.</param>
/// <param name="Draw">How much longer stressed vowels are, <paramref name="Last"/> the last one.</param>
/// <param name="Effort">0 is a murmur, 0.4 talk, 1 a shout.</param>
/// <param name="Sway">
/// A drunk's wandering pitch and tempo, and his thick S; <paramref name="Shake"/> is a trembling, <paramref name="Laugh"/> a laughter under the words.
/// </param>
public sealed record Mood(
    double Pitch = 1, double Pace = 1, double Melody = 1, double Lift = 1, double Fall = 2, double Draw = 1, double Last = 1,
    double Effort = 0.4, double Rough = 0, double Breath = 0, double Nose = 0, double Sway = 0, double Shake = 0, double Laugh = 0)
{
    public static readonly Dictionary<string, Mood> All = new()
    {
        ["calm"] = new(),
        ["shouting"] = new(1.55, 0.96, 1.15, 3, 1.5, 1.2, 1.2, Effort: 1, Rough: 0.3),
        ["threatening"] = new(0.94, 0.88, 1.1, 2.5, 4, 1.15, 1.1, Effort: 0.7, Rough: 0.4),
        ["taunting"] = new(1.15, 0.94, 1.4, 4, 1, 1.25, 1.25, Effort: 0.6),
        ["whining"] = new(1.4, 0.88, 0.9, 3.5, 5, 1.3, 1.4, Effort: 0.45, Breath: 0.1, Nose: 0.6, Shake: 0.25),
        ["laughing"] = new(1.3, 0.9, 1.2, 3, 2, 1.2, 1.4, Effort: 0.5, Breath: 0.15, Laugh: 1),
        ["hurt"] = new(1.45, 0.92, 0.9, 2, 7, 1.2, 1.35, Effort: 0.8, Rough: 0.35, Breath: 0.1, Shake: 0.25),
        ["groaning"] = new(0.9, 0.8, 0.6, 1, 5, 1.2, 1.5, Effort: 0.35, Rough: 0.6, Breath: 0.25),
        ["drunk"] = new(0.97, 0.85, 1.2, 3, 3, 1.2, 1.4, Effort: 0.4, Rough: 0.15, Breath: 0.1, Sway: 0.5),
        ["scared"] = new(1.55, 1.02, 0.7, 1.5, 0, 1, 1.2, Effort: 0.6, Breath: 0.2, Shake: 0.6),
    };
}
