namespace LastOrders.Art;

/// <summary>Somebody's voice.</summary>
/// <param name="Reader">Whose manner of speaking he has: rms or awb (men), slt (a woman).</param>
/// <param name="Pitch">Hz when calm.</param>
/// <param name="Throat">All resonances of his mouth: 0.86 is a huge man, 1.2 a small woman.</param>
/// <param name="Jaw">The first resonance beside that, <paramref name="Tongue"/> the second: 0.92 to 1.08.</param>
/// <param name="Melody">How far the voice moves: 0.4 is a drone, 1.6 sings.</param>
/// <param name="Rough">0 is clear, 1 a rasp.</param>
/// <param name="Breath">0 to 1.</param>
/// <param name="Nose">0 to 1.</param>
/// <param name="Bright">dB more or less at 4 kHz.</param>
public sealed record Person(
    string Name, string Reader, double Pitch, double Throat, double Jaw = 1, double Tongue = 1, double Pace = 1, double Melody = 1,
    double Rough = 0, double Breath = 0, double Nose = 0, double Bright = 0)
{
    public bool IsMachine { get; init; }

    /// <summary>Speaks through <see cref="Horn"/>.</summary>
    public bool HasHorn { get; init; }
}
