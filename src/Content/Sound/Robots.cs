namespace LastOrders.Content;

/// <summary>Sheet metal, motors, steam, and a voice from a loudspeaker.</summary>
internal static class Robots
{
    private static readonly double[] sheet = [212, 347, 518, 741, 1033, 1477, 2090, 2960];

    /// <summary>A fist on a steel drum.</summary>
    public static readonly AudioClip[] Clangs = Sounds.Takes("Clang", 4, 0.8f, Clang);

    /// <summary>Bolts, then the sheet rings, then glass.</summary>
    public static readonly AudioClip TearsOff = new("TearsOff", 1.5f, static () =>
    {
        var s = new Sketch(1.5, 1);
        for (int i = 0; i < 4; i++) s.Burst(0.02 * i, 2400, 1.2, 0.0004, 0.03, 0.9).Strike(0.02 * i, s.Noise.Range(1500, 3200), 0.05, 0.5);
        s.Burst(0.06, 1300, 2.5, 0.03, 0.22, 0.9, glideTo: 420);
        foreach (double hertz in sheet) s.Strike(0.1, hertz * s.Noise.Range(0.7, 0.9), 0.9, 0.35);
        for (int i = 0; i < 9; i++) s.Strike(s.Noise.Range(0.2, 0.7), s.Noise.Range(2800, 6500), 0.07, 0.16);
        return s.Driven(1.7).InRoom(0.4, 0.2, 0.25).Faded(0.0005, 0.1).Loud(-10).Samples;
    });

    public static readonly AudioClip Stomp = new("Stomp", 0.5f, static () => new Sketch(0.5, 1)
        .Sine(0, 120, 42, 0.03, 0.002, 0.25, 1).Burst(0, 240, 0.7, 0.001, 0.12, 1.2).Burst(0.002, 1500, 0.8, 0.001, 0.03, 0.4)
        .Strike(0.004, sheet.AsSpan(0, 3), 0.18, 0.2).Driven(1.7).InRoom(0.3, 0.12, 0.15).Faded().Loud(-14).Samples);

    /// <summary>A motor climbs, and one knows how long one has.</summary>
    public static readonly AudioClip WindUp = new("WindUp", 1.15f, static () => new Sketch(1.15, 1).Draw(0, 1.15, static t =>
    {
        const double Lowest = 90, Climbs = 5.5, Lasts = 1.15;
        double way = t / Lasts, rise = Math.Pow(Climbs, way);
        double motor = Math.Sin(2 * Math.PI * Lowest * Lasts / Math.Log(Climbs) * (rise - 1));
        return 0.22 * (0.3 + way) * Math.Tanh(2 * motor + 0.6 * Math.Sin(4.03 * Math.PI * Lowest * rise * t));
    }).Through(Band.Low, 2600).Faded(0.01, 0.02).Loud(-19).Samples);

    /// <summary>A relay that counts down, higher each time; the last one is a bell.</summary>
    public static readonly AudioClip[] Ticks = [.. Enumerable.Range(0, 7).Select(static i => new AudioClip("Tick" + i, 0.3f, () => i < 6
        ? new Sketch(0.3, i).Strike(0, [900 + 160 * i, 2300 + 240 * i], 0.02, 1, 0.3).Burst(0, 3600, 1, 0.0005, 0.01, 0.5).Faded().Loud(-15).Samples
        : new Sketch(0.3, i).Strike(0, [2093, 4186, 6270], 0.12, 1, 0.2).Faded().Loud(-10).Samples))];

    public static readonly AudioClip Steam = new("Steam", 3, static () => new Sketch(3, 1)
        .Burst(0, 4200, 0.5, 0.05, 3, 0.9, glideTo: 1800).Burst(0, 900, 0.8, 0.1, 1.6, 0.3).Faded(0.01, 0.4).Loud(-22).Samples);

    /// <summary>Rope runs off its drum.</summary>
    public static readonly AudioClip Winch = new("Winch", 0.9f, static () =>
    {
        var s = new Sketch(0.9, 1);
        for (int i = 0; i < 26; i++) s.Strike(0.02 + i * 0.03, 900 + 22 * i, 0.02, 0.3).Burst(0.02 + i * 0.03, 2600, 1, 0.0005, 0.012, 0.35);
        return s.Faded(0.001, 0.1).Loud(-18).Samples;
    });

    /// <summary>A chest that turns on its swivel, for as long as it does.</summary>
    public static readonly AudioClip Servo = new("Servo", 1, static () => new Sketch(1, 1).Draw(0, 1, static t =>
        0.2 * Math.Tanh(2 * Math.Sin(2 * Math.PI * 170 * t) + Math.Sin(2 * Math.PI * 510 * t))).Through(Band.Low, 1500).Loud(-27).Samples);

    /// <summary>Two tones without end; it is played faster as he gets angrier.</summary>
    public static readonly AudioClip Howl = new("Howl", 1, static () => new Sketch(1, 1).Draw(0, 1, static t =>
    {
        const double Low = 440, High = 620;
        double hertz = t < 0.5 ? Low : High;
        return 0.3 * Math.Tanh(2.5 * Math.Sin(2 * Math.PI * hertz * t));
    }).Through(Band.Low, 2400).Loud(-25).Samples);

    /// <summary>Fists on the inside of a steel door.</summary>
    public static readonly AudioClip Knock = new("DoorKnock", 1.4f, static () =>
    {
        var s = new Sketch(1.4, 3);
        foreach (double at in (ReadOnlySpan<double>)[0, 0.24, 0.52])
            s.Sine(at, 105, 48, 0.05, 0.001, 0.3, 1).Burst(at, 420, 0.8, 0.001, 0.08, 0.9).Strike(at, sheet.AsSpan(0, 5), 0.35, 0.25);
        return s.Driven(1.6).InRoom(0.5, 0.25, 0.3).Faded().Loud(-11).Samples;
    });

    public static readonly AudioClip DoorBursts = new("DoorBursts", 2.2f, static () =>
    {
        var s = new Sketch(2.2, 4);
        s.Sine(0, 130, 34, 0.12, 0.001, 0.6, 1.3).Burst(0, 600, 0.6, 0.001, 0.25, 1.3, glideTo: 160).Burst(0, 3000, 0.7, 0.0005, 0.12, 0.7);
        for (int i = 0; i < 12; i++) s.Strike(0.1 + s.Noise.Range(0, 1.1), sheet[i % sheet.Length] * s.Noise.Range(0.8, 1.2), 0.3, 0.25);
        return s.Driven(1.9).InRoom(0.6, 0.3, 0.3).Faded(0.0005, 0.2).Loud(-8).Samples;
    });

    private static float[] Clang(int take)
    {
        var s = new Sketch(0.8, take);
        double size = s.Noise.Range(0.85, 1.2);
        s.Sine(0, 160 * size, 70 * size, 0.02, 0.001, 0.16, 0.7).Burst(0, 900, 0.7, 0.0005, 0.05, 1).Burst(0, 3600, 0.9, 0.0004, 0.03, 0.5);
        for (int i = 0; i < sheet.Length; i++)
            s.Strike(0, sheet[i] * size * s.Noise.Range(0.98, 1.02), 0.55 / (1 + 0.35 * i), 0.5 / (1 + 0.25 * i));
        return s.Driven(1.8).InRoom(0.3, 0.12, 0.2).Faded().Loud(-11).Samples;
    }
}
