namespace LastOrders.Content;

/// <summary>What one hears of a good story at the next table: somebody has heard it before, and laughs all the same.</summary>
public static class Chuckles
{
    public static readonly AudioClip[] Men = [Of("ChuckleLow", 132, 5, 0.17), Of("ChuckleDry", 158, 3, 0.21)],
        Women = [Of("ChuckleHigh", 262, 5, 0.15), Of("ChuckleSoft", 228, 4, 0.17)];

    /// <param name="pitch">Hertz; it sinks as the breath runs out.</param>
    /// <param name="pause">Seconds from one "ha" to the next.</param>
    private static AudioClip Of(string name, double pitch, int times, double pause) => new(name, (float)(times * pause + 0.25), () =>
    {
        var s = new Sketch(times * pause + 0.25);
        for (int i = 0; i < times; i++)
        {
            double at = 0.05 + pause * i, hertz = pitch * (1 - 0.05 * i), fading = 1 / (1 + 0.35 * i);
            for (int overtone = 1; overtone < 14; overtone++)
            {
                double sung = hertz * overtone, open = Formant(sung, 720, 240) + 0.6 * Formant(sung, 1180, 260) + 0.2 * Formant(sung, 2500, 500) + 0.06;
                s.Sine(at, sung * 1.05, sung, 0.02, 0.012, pause * 0.75, 0.5 * open * fading);
            }
            s.Burst(at - 0.03, 1500, 0.8, 0.012, 0.05, 0.3 * fading);
        }
        return s.Driven(1.1).Faded().Loud(-22).Samples;
    });

    private static double Formant(double hertz, double middle, double wide) => Math.Exp(-Math.Pow((hertz - middle) / wide, 2));
}
