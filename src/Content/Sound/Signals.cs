namespace LastOrders.Content;

/// <summary>Sounds that tell the player something: buttons, bells, tips and magic.</summary>
internal static class Signals
{
    public static float[] Button(int take) => new Sketch(0.1, take)
        .Burst(0, 2600, 1.2, 0.0002, 0.01, 1).Strike(0, 1350, 0.012, 0.6)
        .Burst(0.045, 1900, 1.2, 0.0002, 0.008, 0.5).Strike(0.045, 980, 0.01, 0.3).Faded().Loud(-24).Samples;

    public static float[] Static(int take)
    {
        var s = new Sketch(1, take);
        for (int i = 0; i < 10; i++) s.Burst(i * 0.1, 1400 + 500 * (i * 7 % 5), 0.5, 0.02, 0.12, 0.8);
        return s.Faded(0.01, 0.02).Loud(-26).Samples;
    }

    /// <summary>Three strokes of the ring's bell: the countdown.</summary>
    public static float[] BoxingBell(int take)
    {
        var s = new Sketch(2.6, take);
        for (int i = 0; i < 3; i++)
            Bell(s, i * 0.28, 830, 1.6, (1, 0.7, 1), (1.52, 0.6, 0.8), (2.31, 0.8, 0.6), (3.12, 0.6, 0.4), (4.4, 0.4, 0.25), (5.93, 0.25, 0.15));
        return s.Faded().Loud(-12).Samples;
    }

    /// <summary>Who lies there alone is counted out in four seconds: a flat hand on the floor, and the bell.</summary>
    public static float[] CountToFour(int take)
    {
        var s = new Sketch(4, take);
        for (int i = 0; i < 4; i++)
            s.Burst(i * 0.85, 170, 0.9, 0.001, 0.09, 1.6).Burst(i * 0.85, 900, 0.6, 0.0005, 0.03, 0.7).Burst(i * 0.85 + 0.004, 3100, 0.7, 0.0003, 0.012, 0.35);
        Bell(s, 3.35, 830, 0.9, (1, 0.7, 1), (1.52, 0.6, 0.8), (2.31, 0.8, 0.6), (3.12, 0.6, 0.4), (4.4, 0.4, 0.25), (5.93, 0.25, 0.15));
        return s.Faded().Loud(-12).Samples;
    }

    public static float[] Tip(int take) => Notes(take, 0.5, (0, 880), (0.11, 1174.7), (0.22, 1760));

    /// <summary>A phone that wants to be heard in a brawl.</summary>
    public static float[] Ring(int take) => Notes(take, 0.12, (0, 1318.5), (0.05, 1760), (0.1, 1318.5), (0.15, 1760), (0.2, 1318.5), (0.25, 2093));

    public static float[] Stronger(int take) => Notes(take, 0.7, (0, 392), (0.09, 523.3), (0.18, 659.3), (0.27, 784), (0.36, 1046.5));
    public static float[] MagicOn(int take) => Notes(take, 0.9, (0, 523.3), (0.06, 698.5), (0.12, 932.3), (0.18, 1244.5), (0.24, 1661.2));
    public static float[] MagicOff(int take) => Notes(take, 0.9, (0, 1661.2), (0.06, 1244.5), (0.12, 932.3), (0.18, 698.5), (0.24, 523.3));

    private static float[] Notes(int take, double ring, params (double At, double Hertz)[] notes)
    {
        var s = new Sketch(notes[^1].At + ring * 1.2, take);
        foreach (var (at, hertz) in notes) Bell(s, at, hertz, ring, (1, 1, 1), (2, 0.3, 0.6), (4, 0.1, 0.3));
        return s.Faded(0.0005, 0.05).Loud(-20).Samples;
    }

    private static void Bell(Sketch s, double at, double hertz, double ring, params (double Partial, double Level, double Ring)[] partials)
    {
        foreach (var (partial, level, share) in partials) s.Sine(at, hertz * partial, hertz * partial, 1, 0.0015, ring * share, level);
    }
}
