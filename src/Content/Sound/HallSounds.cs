namespace LastOrders.Content;

/// <summary>What comes from under the roof of an airport.</summary>
internal static class HallSounds
{
    /// <summary>Three notes that fall: somebody has to go.</summary>
    public static readonly AudioClip Gong = new("Gong", 2.6f, static () =>
    {
        var s = new Sketch(2.6, 1);
        foreach (var (at, hertz) in ((double, double)[])[(0, 659.3), (0.42, 554.4), (0.84, 440)])
            foreach (var (partial, level, ring) in ((double, double, double)[])[(1, 1, 1.1), (2, 0.25, 0.6), (3.93, 0.3, 0.25)])
                s.Sine(at, hertz * partial, hertz * partial, 1, 0.004, ring, level);
        return s.InRoom(0.6, 0.3, 0.3).Faded(0.001, 0.2).Loud(-22).Samples;
    });

    public static readonly AudioClip MetalFound = new("MetalFound", 1.2f, static () =>
    {
        var s = new Sketch(1.2, 2);
        for (int i = 0; i < 4; i++) s.Sine(i * 0.25, 2350, 2350, 0.1, 0.002, 0.13, 1).Sine(i * 0.25, 2975, 2975, 0.1, 0.002, 0.13, 0.5);
        return s.Faded().Loud(-17).Samples;
    });

    /// <summary>Rollers, a chain, and a motor that has never been off.</summary>
    public static readonly AudioClip Belt = new("Belt", 2, static () =>
    {
        var s = new Sketch(2, 3).Sine(0, 50, 50, 2, 0.01, 60, 1).Sine(0, 150, 150, 2, 0.01, 60, 0.35);
        for (int i = 0; i < 6; i++) s.Burst(i / 3.0, 900, 1.2, 0.004, 0.05, 0.35).Strike(i / 3.0, 410, 0.05, 0.12);
        return s.Looped(0.2).Loud(-30).Samples;
    });

    public static readonly AudioClip LastCall = Lines.Recorded("Announcer", "Last call. That means you.");
}
