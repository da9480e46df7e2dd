namespace LastOrders.Engine;

/// <summary>A person's voice.</summary>
/// <param name="Pitch">Hz when calm: a big man 88, a woman 205.</param>
/// <param name="Throat">Size of the mouth's resonances: 0.92 is large, 1.16 small.</param>
/// <param name="Breath">Air beside the voice, 0 to 0.2.</param>
/// <param name="Rough">0 is clear, 0.3 hoarse.</param>
/// <param name="Nasal">0 to 1.</param>
public sealed record Speaker(double Pitch, double Throat = 1, double Breath = 0.05, double Rough = 0, double Rate = 1, double Nasal = 0, int Seed = 1);

/// <summary>How something is said.</summary>
/// <param name="Range">How far stressed sounds rise.</param>
/// <param name="Effort">0 is a murmur, 1 a shout.</param>
public sealed record Tone(
    double Pitch = 1, double Range = 0.2, double Rate = 1, double Effort = 0.45, double Breath = 0.05, double Rough = 0,
    double Tremble = 0, double OpenMouth = 1, double StressLength = 1, double Slur = 0, double Fall = 0)
{
    public static readonly Tone Casual = new();
    public static readonly Tone Angry = new(1.45, 0.42, 1.12, 0.95, 0.04, 0.35, OpenMouth: 1.13);
    public static readonly Tone Pain = new(1.75, 0.5, 0.85, 0.85, 0.16, 0.30, 0.06, 1.12, Fall: 0.45);
    public static readonly Tone Taunt = new(1.12, 0.60, 0.86, 0.55, 0.05, 0.05, StressLength: 1.35);
    public static readonly Tone Drunk = new(0.92, 0.40, 0.72, 0.35, 0.10, 0.12, 0.015, Slur: 0.5);
    public static readonly Tone Cheer = new(2.05, 0.35, 0.75, 1, 0.08, 0.25, OpenMouth: 1.18);
    public static readonly Tone Scared = new(1.65, 0.25, 1.2, 0.6, 0.2, 0.05, 0.07, 1.05);
}
