namespace LastOrders.Content;

/// <summary>How guns and fireworks sound: a crack, a body, and the room that answers.</summary>
internal static class Bangs
{
    public static readonly AudioClip Revolver = Shot("Revolver", 0.9, 900, 3200, 160, 0.16, -8);
    public static readonly AudioClip Pistol = Shot("Pistol", 0.5, 1300, 4200, 210, 0.07, -11);
    public static readonly AudioClip Shotgun = Shot("Shotgun", 1.3, 480, 2400, 105, 0.32, -6);
    public static readonly AudioClip Flare = Shot("FlareGun", 0.8, 420, 1500, 240, 0.10, -13);
    public static readonly AudioClip Cracker = Shot("Cracker", 1.6, 700, 3600, 120, 0.4, -5);
    public static readonly AudioClip Grenade = Shot("Grenade", 2, 300, 2200, 100, 0.55, -4);
    public static readonly AudioClip Ball = Shot("Ball", 0.7, 1100, 5200, 260, 0.08, -14);

    public static readonly AudioClip Click = new("Click", 0.1f, static () => new Sketch(0.12)
        .Strike(0, [2400, 3900, 6100], 0.012, 0.7).Burst(0, 3000, 0.8, 0.0002, 0.004, 1).Strike(0.035, 1700, 0.012, 0.6).Faded().Loud(-22).Samples);

    public static readonly AudioClip Pop = new("AirShot", 0.2f, static () => new Sketch(0.2)
        .Burst(0, 1500, 0.6, 0.0004, 0.03, 1.2).Sine(0, 420, 160, 0.02, 0.001, 0.04, 0.9).Burst(0.01, 5200, 0.7, 0.002, 0.05, 0.4).Faded().Loud(-17).Samples);

    public static readonly AudioClip Nail = new("NailShot", 0.35f, static () => new Sketch(0.35)
        .Burst(0, 1000, 0.5, 0.0002, 0.03, 1.6).Strike(0.004, [1900, 3100, 4700], 0.05, 0.5).Burst(0.05, 4800, 0.6, 0.01, 0.09, 0.5).Driven(1.8).Faded()
        .Loud(-13).Samples);

    /// <summary>A bulb bursts, and the battery whines as it gathers strength.</summary>
    public static readonly AudioClip Bulb = new("Bulb", 2.4f, static () => new Sketch(2.4)
        .Burst(0, 2600, 0.5, 0.0003, 0.05, 1.4).Strike(0.002, [3100, 5200], 0.05, 0.4).Sine(0.4, 1800, 6200, 1.8, 0.3, 1.6, 0.05).Faded().Loud(-16).Samples);

    public static readonly AudioClip Fuse = new("Fuse", 1, static () =>
    {
        var s = new Sketch(1.3).Burst(0, 5200, 0.5, 0.01, 30, 0.6);
        for (int i = 0; i < 120; i++) s.Burst(s.Noise.Next() * 1.2, s.Noise.Pitch(2000, 8000), 1.5, 0.0002, 0.008, s.Noise.Range(0.3, 1.4));
        return s.Looped(0.3).Loud(-19).Samples;
    });

    public static readonly AudioClip Gas = new("GasHiss", 0.8f, static () => new Sketch(1.1).Burst(0, 4600, 0.5, 0.01, 30, 1).Looped(0.3).Loud(-24).Samples);

    public static readonly AudioClip Roar = new("FlameRoar", 1.2f, static () =>
    {
        var s = new Sketch(1.6).Burst(0, 260, 0.4, 0.02, 30, 1.4).Burst(0, 1300, 0.4, 0.02, 30, 0.5);
        for (int i = 0; i < 40; i++) s.Burst(s.Noise.Next() * 1.5, s.Noise.Pitch(180, 900), 0.8, 0.01, 0.06, s.Noise.Range(0.3, 1));
        return s.Looped(0.4).Loud(-14).Samples;
    });

    public static readonly AudioClip Squirt = new("Squirt", 0.3f, static () => new Sketch(0.3)
        .Burst(0, 3800, 0.6, 0.01, 0.07, 1).Strike(0, 900, 0.02, 0.4).Faded().Loud(-21).Samples);

    public static readonly AudioClip Paper = new("Paper", 0.2f, static () => new Sketch(0.2)
        .Burst(0, 2600, 0.6, 0.002, 0.02, 1).Burst(0.03, 700, 0.8, 0.001, 0.03, 0.8).Faded().Loud(-20).Samples);

    /// <summary>A rocket leaves: the whistle climbs.</summary>
    public static readonly AudioClip Whistle = new("Whistle", 1.1f, static () => new Sketch(1.1)
        .Sine(0, 900, 3400, 0.5, 0.03, 0.9, 0.6).Burst(0, 1800, 0.4, 0.02, 0.7, 1.2, glideTo: 5200).Driven(1.4).InRoom(0.3, 0.2, 0.3).Faded()
        .Loud(-11).Samples);

    public static readonly AudioClip Woosh = new("Woosh", 0.4f, static () => new Sketch(0.55)
        .Burst(0, 700, 1.1, 0.09, 0.1, 1, glideTo: 1200).Burst(0.2, 900, 1.1, 0.08, 0.1, 0.9, glideTo: 600).Looped(0.12).Loud(-20).Samples);

    public static readonly AudioClip Splat = new("Splat", 0.3f, static () => new Sketch(0.3)
        .Burst(0, 900, 0.6, 0.0005, 0.04, 1.3).Bubble(0.01, 600, 0.7).Bubble(0.04, 900, 0.5).Burst(0.02, 2600, 0.7, 0.004, 0.06, 0.5).Faded()
        .Loud(-15).Samples);

    public static readonly AudioClip Pin = new("Pin", 0.5f, static () => new Sketch(0.5)
        .Burst(0, 4200, 0.8, 0.0005, 0.02, 0.7).Strike(0.01, [3300, 5100, 7900], 0.16, 0.6).Strike(0.09, [4100, 6300], 0.12, 0.35).Faded().Loud(-17).Samples);

    public static readonly AudioClip LidOpen = new("LidOpen", 0.3f, static () => new Sketch(0.3)
        .Strike(0, [2900, 4600, 7300], 0.07, 0.7).Burst(0, 3500, 0.8, 0.0003, 0.008, 0.8).Strike(0.05, 3700, 0.05, 0.4).Faded().Loud(-19).Samples);

    public static readonly AudioClip LidClosed = new("LidClosed", 0.2f, static () => new Sketch(0.2)
        .Strike(0, [1900, 3100, 5200], 0.035, 0.8).Burst(0, 1800, 0.8, 0.0003, 0.012, 1).Faded().Loud(-19).Samples);

    public static readonly AudioClip Lit = new("Lit", 0.4f, static () => new Sketch(0.4)
        .Burst(0, 4800, 0.7, 0.002, 0.03, 1).Burst(0.03, 700, 0.5, 0.02, 0.12, 0.8).Faded().Loud(-21).Samples);

    public static readonly AudioClip[] Rubber = Sounds.Takes("Rubber", 3, 0.25f, static take => new Sketch(0.25, take)
        .Sine(0, 230 + 40 * take, 120, 0.03, 0.001, 0.06, 1).Burst(0, 700, 0.9, 0.0005, 0.02, 0.6).Faded().Loud(-15).Samples);

    public static readonly AudioClip ClawOut = Claw("ClawOut", 0.9, 500, 1500, 30), ClawBack = Claw("ClawBack", 0.9, 1400, 500, 30),
        ClawPulls = Claw("ClawPulls", 1.1, 700, 300, 18);

    /// <summary>Compressed air, and teeth on a rail.</summary>
    private static AudioClip Claw(string name, double seconds, double from, double to, int teeth) => new(name, (float)seconds, () =>
    {
        var s = new Sketch(seconds).Burst(0, from, 0.5, 0.01, seconds, 0.7, glideTo: to).Burst(0, 3800, 0.6, 0.002, 0.08, 0.6);
        for (int i = 0; i < teeth; i++) s.Strike(seconds * i / teeth, [1700, 2900], 0.012, 0.35, 0.2);
        return s.Strike(seconds * 0.95, [420, 930, 2100], 0.05, 0.8, 0.1).Faded().Loud(-15).Samples;
    });

    private static AudioClip Shot(string name, double seconds, double body, double crack, double low, double tail, double loud) =>
        new(name, (float)seconds, () => new Sketch(seconds)
        .Burst(0, body, 0.4, 0.0002, tail * 0.4, 1.6).Burst(0, crack, 0.6, 0.0002, 0.02, 1.1).Sine(0, low, low * 0.35, 0.05, 0.001, tail, 1.1)
        .Driven(2.6).InRoom(0.6, 0.32, 0.5).Faded().Loud(loud).Samples);
}
