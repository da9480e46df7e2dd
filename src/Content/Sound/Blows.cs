namespace LastOrders.Content;

/// <summary>Bodies against bodies and floors. No two takes are alike.</summary>
internal static class Blows
{
    /// <summary>One beat of a heart that is heard from inside.</summary>
    /// <param name="seconds">Until the next.</param>
    public static float[] Heart(double seconds) => new Sketch(seconds)
        .Sine(0.02, 74, 48, 0.05, 0.012, 0.16, 1).Burst(0.02, 110, 1, 0.01, 0.07, 0.5)
        .Sine(0.02 + 0.27 * Math.Min(1, seconds), 88, 58, 0.04, 0.01, 0.12, 0.7).Faded().Loud(-22).Samples;

    /// <summary>A thump that sinks in pitch, flesh and cloth, the smack of skin.</summary>
    public static float[] OnBody(int take)
    {
        var s = new Sketch(0.35, take);
        // each layer for itself: thump, flesh, smack and cloth are never the same mixture
        double k = s.Noise.Range(0.82, 1.2), flesh = s.Noise.Range(0.8, 1.25), smack = s.Noise.Range(0.7, 1.5);
        return s.Sine(0, 190 * k, 72 * k, 0.022, 0.0015, s.Noise.Range(0.11, 0.2), s.Noise.Range(0.5, 1))
            .Burst(0, 330 * flesh, 0.6, 0.001, s.Noise.Range(0.08, 0.15), s.Noise.Range(1.1, 1.8))
            .Burst(0.001, 1500 * smack, 0.7, 0.0008, s.Noise.Range(0.03, 0.07), s.Noise.Range(0.4, 1.4))
            .Burst(s.Noise.Range(0.008, 0.03), 800 * smack, 0.8, 0.004, 0.10, s.Noise.Range(0.15, 0.8))
            .Driven(1.8).InRoom(0.25, 0.12, 0.15).Faded().Loud(-11).Samples;
    }

    /// <summary>Brighter than a body, with the click of jaw and knuckles.</summary>
    public static float[] OnFace(int take)
    {
        var s = new Sketch(0.32, take);
        double k = s.Noise.Range(0.82, 1.2), smack = s.Noise.Range(0.75, 1.35);
        s.Sine(0, 240 * k, 100 * k, 0.016, 0.001, s.Noise.Range(0.07, 0.14), s.Noise.Range(0.4, 0.9))
            .Burst(0, 1700 * smack, 0.6, 0.0005, s.Noise.Range(0.04, 0.09), s.Noise.Range(0.9, 1.5))
            .Burst(0.0015, 3300 * smack, 0.9, 0.0005, 0.03, s.Noise.Range(0.2, 0.9));
        for (int i = s.Noise.Below(4); i > 0; i--)
        {
            double at = 0.003 + 0.005 * i + s.Noise.Range(0, 0.002);
            s.Strike(at, s.Noise.Range(900, 1300) * k, 0.03, 0.30).Strike(at, s.Noise.Range(2100, 2700) * k, 0.018, 0.22);
        }
        return s.Driven(2).InRoom(0.25, 0.12, 0.15).Faded().Loud(-10).Samples;
    }

    public static float[] Slap(int take)
    {
        var s = new Sketch(0.2, take);
        double k = s.Noise.Range(0.92, 1.1);
        return s.Burst(0, 1250 * k, 0.7, 0.0003, 0.07, 1)
            .Burst(0, 2900 * k, 0.6, 0.0003, 0.045, 1.1)
            .Burst(0.0025, 2200 * k, 0.8, 0.0003, 0.05, 0.6)
            .Sine(0, 320, 190, 0.01, 0.0005, 0.05, 0.35)
            .Driven(2.2).InRoom(0.3, 0.15, 0.15).Faded().Loud(-12).Samples;
    }

    /// <summary>Bone on bone, dry and dull: a blow that was stopped.</summary>
    public static float[] Blocked(int take)
    {
        var s = new Sketch(0.22, take);
        double k = s.Noise.Range(0.9, 1.12);
        return s.Burst(0, 620 * k, 0.8, 0.0008, 0.075, 1.2)
            .Burst(0.001, 1900 * k, 1, 0.0006, 0.025, 0.35)
            .Strike(0, 245 * k, 0.07, 0.5).Strike(0, 410 * k, 0.05, 0.35)
            .Driven(1.6).InRoom(0.25, 0.1, 0.15).Faded().Loud(-13).Samples;
    }

    /// <summary>Hip, shoulder, arm and head meet the floor one after the other.</summary>
    public static float[] BodyFall(int take)
    {
        var s = new Sketch(0.9, take);
        double at = 0;
        foreach (var (later, weight) in new[] { (0, 0.55), (0.085, 1.0), (0.11, 0.5), (0.13, 0.3) })
        {
            at += later * s.Noise.Range(0.8, 1.25);
            s.Sine(at, 140 * s.Noise.Range(0.85, 1.1), 62, 0.03, 0.003, 0.20, 0.6 * weight)
                .Burst(at, 260, 0.6, 0.002, 0.16, 1.4 * weight)
                .Burst(at, 1000, 0.7, 0.002, 0.07, 0.7 * weight)
                .Strike(at, [118, 187, 268, 391], 0.16, 0.15 * weight);
        }
        return s.Burst(0.02, 3500, 0.6, 0.1, 0.45, 0.05).Driven(1.6).InRoom(0.35, 0.15, 0.2).Faded().Loud(-12).Samples;
    }

    /// <summary>Two skulls: hollow and a little comic.</summary>
    public static float[] TwoHeads(int take)
    {
        var s = new Sketch(0.4, take);
        double k = s.Noise.Range(0.94, 1.08);
        return s.Strike(0, 610 * k, 0.11, 0.9).Strike(0.002, 905 * k, 0.09, 0.7).Strike(0, 1480 * k, 0.05, 0.4)
            .Burst(0, 900, 0.7, 0.0006, 0.05, 0.9).Sine(0, 210, 110, 0.02, 0.001, 0.1, 0.5)
            .Driven(1.7).InRoom(0.3, 0.12, 0.15).Faded().Loud(-11).Samples;
    }

    /// <summary>Faster than sound for a moment: all of it in the first millisecond, then the room answers.</summary>
    public static float[] WhipCrack(int take)
    {
        var s = new Sketch(0.5, take);
        double k = s.Noise.Range(0.9, 1.12);
        return s.Burst(0, 5200 * k, 0.5, 0.0001, 0.0035, 2.4).Burst(0.0004, 2300 * k, 0.6, 0.0001, 0.008, 1.3).Burst(0.001, 950 * k, 0.7, 0.0002, 0.02, 0.7)
            .Driven(2.6).InRoom(0.5, 0.2, 0.35).Faded(0.0001, 0.1).Loud(-9).Samples;
    }

    /// <summary>Cloth and air around a fast arm.</summary>
    public static float[] Swing(int take)
    {
        var noise = new Noise(take);
        double length = noise.Range(0.28, 0.36), reach = noise.Range(900, 1300);
        Filter first = new(Band.Pass, 400, 1.1), second = new(Band.Pass, 400, 0.9);
        return new Sketch(length, take).Draw(0, length, t =>
        {
            double way = t / length, hertz = 260 + reach * Math.Pow(Math.Sin(Math.PI * Math.Pow(way, 0.85)), 1.5);
            first.Tune(Band.Pass, hertz, 1.1);
            second.Tune(Band.Pass, hertz, 0.9);
            return 2.2 * Math.Pow(Math.Sin(Math.PI * Math.Pow(way, 0.8)), 2.6) * second.Next(first.Next(noise.White()));
        }).Faded().Loud(-24).Samples;
    }

    /// <summary>The player's own head: low and close, with a ringing ear.</summary>
    public static float[] OnPlayer(int take)
    {
        var s = new Sketch(1.4, take);
        return s.Sine(0, 150, 45, 0.05, 0.001, 0.35, 1).Burst(0, 420, 0.6, 0.001, 0.18, 1.3).Burst(0, 1900, 0.7, 0.0005, 0.05, 0.6)
            .Driven(2.2).Sine(0.03, 3100, 3060, 0.6, 0.05, 1.3, 0.05).Faded(0.0005, 0.2).Loud(-8).Samples;
    }

    /// <summary>Lights out: the blow, then everything sinks.</summary>
    public static float[] KnockOut(int take)
    {
        var s = new Sketch(2.4, take);
        return s.Sine(0, 130, 38, 0.08, 0.001, 0.6, 1).Burst(0, 380, 0.6, 0.001, 0.25, 1.5).Burst(0, 1500, 0.6, 0.0005, 0.07, 0.7)
            .Driven(2.4).Sine(0.1, 330, 58, 0.5, 0.15, 2, 0.25).Sine(0.1, 333, 55, 0.5, 0.15, 2, 0.2)
            .InRoom(1.2, 0.3, 0.4).Faded(0.0005, 0.5).Loud(-8).Samples;
    }
}
