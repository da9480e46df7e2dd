namespace LastOrders.Content;

/// <summary>What one hears on a roof, and from those who leave it.</summary>
internal static class RoofSounds
{
    // "aah"
    private static readonly (double Hertz, double Width, double Share)[] mouth = [(780, 110, 1), (1180, 130, 0.6), (2500, 220, 0.28), (3300, 300, 0.12)];

    public static readonly AudioClip Ding = new("LiftDing", 1.6f, static () =>
        new Sketch(1.6, 1).Sine(0, 1318, 1318, 1.2, 0.002, 0.3, 1).Sine(0, 2637, 2637, 0.8, 0.002, 0.12, 0.4).Sine(0.28, 1046, 1046, 1.3, 0.002, 0.4, 1).Faded()
            .Loud(-22).Samples);

    public static readonly AudioClip Rotor = new("Rotor", 1, static () =>
    {
        var blades = new Sketch(1, 1);
        for (int i = 0; i < 12; i++) blades.Burst(i / 12.0, 95, 0.8, 0.004, 0.05, 1).Burst(i / 12.0, 700, 0.5, 0.006, 0.03, 0.3);
        return blades.Loud(-22).Samples;
    });

    public static readonly AudioClip Splash = new("Plunge", 1.2f, static () =>
        new Sketch(1.2, 1).Burst(0, 500, 0.6, 0.004, 0.12, 1).Burst(0.03, 2200, 0.5, 0.01, 0.22, 0.7).Bubble(0.2, 420, 0.4).Bubble(0.33, 610, 0.3)
            .Bubble(0.5, 350, 0.3).Faded().Loud(-17).Samples);

    /// <summary>High and low, all the way down.</summary>
    public static readonly AudioClip[] Screams = [.. Enumerable.Range(0, 5).Select(static take => new AudioClip("Scream" + take, 2.5f, () => Scream(take)))];

    /// <summary>What things say on their way down.</summary>
    public static readonly AudioClip Whistle = new("FallsAway", 2.1f, static () =>
    {
        double phase = 0;
        var breath = new Noise(3);
        return new Sketch(2.1).Draw(0, 2.1, t =>
        {
            phase += (2050 * Math.Exp(-t * 0.62) + 12 * Math.Sin(t * 40)) / Sketch.Rate;
            return (Math.Sin(2 * Math.PI * phase) + 0.12 * Math.Sin(4 * Math.PI * phase) + 0.03 * breath.White()) * Math.Min(1, t * 20) * Math.Exp(-t * 0.8);
        }).Faded().Loud(-27).Samples;
    });

    /// <summary>Somebody's car, twenty-four metres further down.</summary>
    public static readonly AudioClip CarAlarm = new("CarAlarm", 4.2f, static () =>
    {
        var horn = new Sketch(4.2, 1);
        for (double at = 0; at < 4; at += 0.5)
            foreach (int h in (int[])[1, 2, 3])
                horn.Sine(at, 622 * h, 622 * h, 0.26, 0.01, 0.3, 0.5 / h).Sine(at + 0.25, 466 * h, 466 * h, 0.24, 0.01, 0.3, 0.5 / h);
        return horn.Faded().Loud(-30).Samples;
    });

    /// <summary>A voice that begins surprised, holds its "aah" and gets smaller with the way.</summary>
    private static float[] Scream(int take)
    {
        double top = 250 + 55 * take, phase = 0;
        return new Sketch(2.5, take + 1).Draw(0, 2.5, t =>
        {
            double hertz = top * (1 + 0.5 * Math.Min(1, t * 5)) * Math.Exp(-t * 0.22) * (1 + 0.03 * Math.Sin(t * 38)), sum = 0;
            phase += hertz / Sketch.Rate;
            for (int h = 1; h * hertz < 4200; h++)
            {
                double loud = 0.04;
                foreach (var (middle, width, share) in mouth) loud += share * Math.Exp(-Math.Pow((h * hertz - middle) / width / 1.6, 2));
                sum += loud * Math.Sin(2 * Math.PI * phase * h) / Math.Sqrt(h);
            }
            return sum * Math.Min(1, t * 18) * Math.Exp(-t * 1.1);
        }).Faded().Loud(-18).Samples;
    }
}
