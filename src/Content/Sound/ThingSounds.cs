namespace LastOrders.Content;

/// <summary>What stands, breaks and opens in a bar.</summary>
internal static class ThingSounds
{
    /// <summary>The crack, then seventy shards, each ringing by its size.</summary>
    public static float[] GlassBreaks(int take)
    {
        var s = new Sketch(1.1, take);
        s.Burst(0, 3800, 0.5, 0.0002, 0.05, 1.1).Burst(0, 6500, 0.707, 0.0003, 0.09, 0.55, Band.High)
            .Sine(0, 420, 260, 0.01, 0.0005, 0.04, 0.35).Strike(0.0005, [1480, 2630, 3910, 5240, 7020], 0.055, 0.3);
        for (int i = 0; i < 70; i++)
        {
            double at = 0.004 + 0.55 * Math.Pow(s.Noise.Next(), 2.4), size = s.Noise.Next();
            double hertz = s.Noise.Pitch(2300, 9500) * (1.2 - 0.35 * size);
            double level = (0.08 + 0.28 * size) * Math.Exp(-3.2 * at), ring = s.Noise.Range(0.02, 0.09) + 0.1 * size * s.Noise.Next();
            s.Strike(at, hertz, ring, level)
                .Strike(at, hertz * s.Noise.Range(1.45, 1.9), ring * 0.7, level * 0.7)
                .Strike(at, hertz * s.Noise.Range(2.2, 2.9), ring * 0.5, level * 0.45)
                .Burst(at, Math.Min(hertz * 1.3, 12_000), 1, 0.0002, 0.006, level * 0.8);
        }
        return s.Driven(1.3).InRoom(0.45, 0.12, 0.3).Faded().Loud(-11).Samples;
    }

    /// <summary>One great crack and two dozen small ones.</summary>
    public static float[] WoodBreaks(int take)
    {
        var s = new Sketch(0.8, take).Sine(0, 190, 110, 0.02, 0.001, 0.09, 0.3);
        for (int i = 0; i < 26; i++)
        {
            double at = i == 0 ? 0 : i < 9 ? s.Noise.Range(0, 0.07) : 0.05 + 0.4 * Math.Pow(s.Noise.Next(), 1.8);
            double level = i == 0 ? 1 : i < 9 ? s.Noise.Range(0.3, 0.8) : s.Noise.Range(0.06, 0.32) * Math.Exp(-2 * at);
            double hertz = s.Noise.Pitch(260, 900);
            foreach (double mode in new[] { 1, 1.62, 2.41, 3.57, 5.1 })
                s.Strike(at, hertz * mode * s.Noise.Range(0.95, 1.05), s.Noise.Range(0.016, 0.05) / Math.Sqrt(mode), level * 0.34 / Math.Sqrt(mode));
            s.Burst(at, hertz * 3.2, 0.6, 0.0002, 0.014, level * 0.9);
        }
        return s.Driven(1.7).InRoom(0.35, 0.14, 0.2).Faded().Loud(-12).Samples;
    }

    public static float[] GlassClinks(int take)
    {
        var s = new Sketch(0.5, take);
        double k = s.Noise.Range(0.9, 1.15);
        return s.Strike(0, 2150 * k, 0.35, 0.7).Strike(0, 4480 * k, 0.25, 0.5).Strike(0, 6950 * k, 0.15, 0.35).Strike(0, 9900 * k, 0.08, 0.2)
            .Burst(0, 6000, 1, 0.0002, 0.006, 0.5).Faded().Loud(-24).Samples;
    }

    /// <summary>A chair or a table leg meets something.</summary>
    public static float[] WoodKnocks(int take)
    {
        var s = new Sketch(0.3, take);
        double k = s.Noise.Range(0.88, 1.14);
        return s.Strike(0, [205 * k, 348 * k, 560 * k, 910 * k], 0.09, 0.4).Burst(0, 900, 0.7, 0.0004, 0.03, 0.9)
            .Sine(0, 150, 90, 0.02, 0.001, 0.08, 0.4).Driven(1.5).InRoom(0.3, 0.12, 0.15).Faded().Loud(-17).Samples;
    }

    /// <summary>Sheet steel: a short clack, then plates that ring on, none in tune with the other.</summary>
    public static float[] MetalKnocks(int take)
    {
        var s = new Sketch(0.65, take);
        double k = s.Noise.Range(0.8, 1.25);
        return s.Strike(0, [310 * k, 523 * k, 871 * k], 0.12, 0.34).Strike(0, [1290 * k, 1770 * k, 2310 * k, 3170 * k, 4420 * k], 0.42, 0.2)
            .Burst(0, 3400, 0.8, 0.0002, 0.012, 0.9).Sine(0, 170, 120, 0.02, 0.001, 0.05, 0.3)
            .Strike(0.055, [1380 * k, 2450 * k, 3600 * k], 0.2, 0.07).Driven(1.3).InRoom(0.35, 0.14, 0.2).Faded().Loud(-18).Samples;
    }

    /// <summary>It bursts open, and everything that was screwed to it lands one after the other.</summary>
    public static float[] MetalBreaks(int take)
    {
        var s = new Sketch(1.1, take).Sine(0, 210, 90, 0.03, 0.001, 0.12, 0.5).Burst(0, 1900, 0.5, 0.0002, 0.06, 1.3);
        for (int i = 0; i < 16; i++)
        {
            double at = i < 4 ? s.Noise.Range(0, 0.02) : 0.06 + 0.7 * Math.Pow(s.Noise.Next(), 1.5), level = i < 4 ? 0.5 : 0.3 * Math.Exp(-1.8 * at);
            double hertz = s.Noise.Pitch(420, 1700);
            foreach (double mode in new[] { 1, 1.59, 2.31, 3.37, 4.7 })
                s.Strike(at, hertz * mode * s.Noise.Range(0.97, 1.03), s.Noise.Range(0.08, 0.3) / Math.Sqrt(mode), level * 0.3 / Math.Sqrt(mode));
            s.Burst(at, hertz * 3, 0.8, 0.0002, 0.01, level * 0.7);
        }
        return s.Driven(1.6).InRoom(0.4, 0.16, 0.25).Faded().Loud(-12).Samples;
    }

    /// <summary>A hollow box with thin walls: short, and nothing rings on.</summary>
    public static float[] PlasticKnocks(int take)
    {
        var s = new Sketch(0.2, take);
        double k = s.Noise.Range(0.85, 1.2);
        return s.Sine(0, 470 * k, 340 * k, 0.008, 0.0005, 0.026, 1).Strike(0, [690 * k, 1180 * k, 1630 * k], 0.014, 0.3)
            .Burst(0, 1900 * k, 0.8, 0.0002, 0.009, 0.7)
            .Burst(0.034, 1500 * k, 1, 0.0003, 0.007, 0.22).InRoom(0.2, 0.08, 0.1).Faded().Loud(-18).Samples;
    }

    /// <summary>It snaps, and its bits patter down.</summary>
    public static float[] PlasticBreaks(int take)
    {
        var s = new Sketch(0.7, take).Burst(0, 2600, 0.6, 0.0002, 0.03, 1.3).Sine(0, 520, 260, 0.01, 0.0005, 0.05, 0.7);
        for (int i = 0; i < 22; i++)
        {
            double at = i < 6 ? s.Noise.Range(0, 0.045) : 0.05 + 0.45 * Math.Pow(s.Noise.Next(), 1.6), level = i < 6 ? 0.7 : 0.35 * Math.Exp(-2.5 * at),
                hertz = s.Noise.Pitch(600, 2100);
            s.Sine(at, hertz, hertz * 0.8, 0.004, 0.0004, 0.012, level * 0.6).Burst(at, hertz * 2.4, 0.9, 0.0002, 0.006, level);
        }
        return s.Driven(1.5).InRoom(0.3, 0.1, 0.18).Faded().Loud(-13).Samples;
    }

    /// <summary>Rubber, dough, cloth: nothing rings.</summary>
    public static float[] SoftThuds(int take)
    {
        var s = new Sketch(0.22, take);
        double k = s.Noise.Range(0.85, 1.2);
        return s.Sine(0, 190 * k, 95 * k, 0.02, 0.002, 0.09, 1).Burst(0, 420 * k, 0.7, 0.001, 0.05, 0.7).Burst(0, 1500, 0.6, 0.0008, 0.012, 0.2)
            .InRoom(0.25, 0.1, 0.1).Faded().Loud(-22).Samples;
    }

    /// <summary>Fingers close on it, and it answers a little.</summary>
    /// <param name="ring">Seconds.</param>
    public static float[] Taken(int take, ReadOnlySpan<double> hertz, double ring, double level)
    {
        var s = new Sketch(0.1 + ring, take);
        double k = s.Noise.Range(0.92, 1.1);
        s.Burst(0, 900 * k, 0.7, 0.004, 0.035, 0.8).Burst(0.018, 2300 * k, 0.6, 0.002, 0.02, 0.25).Sine(0, 170 * k, 120, 0.02, 0.003, 0.04, 0.4);
        foreach (double mode in hertz) s.Strike(0.012, mode * k, ring, level);
        return s.Faded().Loud(-29).Samples;
    }

    /// <summary>Feet of furniture that stick and slip; a loop.</summary>
    /// <param name="jerks">A second.</param>
    /// <param name="hard">0 is cloth, 1 is metal.</param>
    public static float[] Dragged(double hertz, int jerks, double hard)
    {
        var s = new Sketch(1.4, jerks);
        for (int i = 0; i < 1.4 * jerks; i++)
        {
            double at = (i + s.Noise.Range(-0.3, 0.3)) / jerks, level = s.Noise.Range(0.4, 1);
            if (at < 0) continue;
            s.Burst(at, hertz * s.Noise.Range(0.85, 1.2), 0.8, 0.3 / jerks, 1.6 / jerks, level)
                .Strike(at, [hertz * 0.6, hertz * 1.7, hertz * 2.9], 0.04, 0.12 * level * hard, 0.08);
        }
        return s.Looped(0.2).Loud(-24).Samples;
    }

    /// <summary>A heavy ball on boards; a loop.</summary>
    public static float[] Rolled()
    {
        var s = new Sketch(1.4, 3);
        for (int i = 0; i < 60; i++)
            s.Burst(i * 0.0225, 95 + 40 * (i * 7 % 5), 0.8, 0.01, 0.05, s.Noise.Range(0.5, 1)).Burst(i * 0.0225, 800, 0.6, 0.004, 0.02, 0.12);
        return s.Looped(0.2).Loud(-22).Samples;
    }

    public static float[] Step(int take)
    {
        var s = new Sketch(0.32, take);
        double toe = s.Noise.Range(0.055, 0.085);
        foreach (var (at, level) in new[] { (0, 1.0), (toe, 0.5) })
            s.Burst(at, 520, 0.8, 0.001, 0.05, 0.8 * level).Strike(at, [112, 188, 301, 452, 690], 0.06, 0.22 * level, 0.07)
                .Burst(at, 2400, 1, 0.0005, 0.014, 0.3 * level);
        return s.Burst(0.04, 3000, 0.6, 0.03, 0.09, 0.05).InRoom(0.3, 0.1, 0.15).Faded().Loud(-25).Samples;
    }

    /// <summary>Bubbles by the hundred and the glug of the bottle's neck; a loop.</summary>
    public static float[] Pouring(int take)
    {
        var s = new Sketch(2.6, take);
        for (double at = 0; at < 2.5; at -= Math.Log(1 - s.Noise.Next()) / 170)
        {
            double hertz = s.Noise.Pitch(480, 3600);
            s.Bubble(at, hertz, Math.Pow(s.Noise.Next(), 3) * Math.Sqrt(900 / hertz), s.Noise.Range(0.05, 0.25));
        }
        for (double at = 0; at < 2.5; at += s.Noise.Range(0.09, 0.17)) s.Bubble(at, s.Noise.Range(290, 420), 0.5, 0.35, 1.3);
        return s.Burst(0, 4200, 0.5, 0.01, 100, 0.035).Looped(0.3).Loud(-24).Samples;
    }

    public static float[] Gulp(int take)
    {
        var s = new Sketch(0.42, take).Burst(0, 700, 0.8, 0.02, 0.05, 0.12);
        double k = s.Noise.Range(0.9, 1.1);
        return s.Sine(0.02, 210 * k, 470 * k, 0.045, 0.012, 0.13, 1).Sine(0.024, 430 * k, 950 * k, 0.04, 0.01, 0.08, 0.25)
            .Burst(0.02, 500, 1.2, 0.008, 0.07, 0.35).Bubble(0.13, 620 * k, 0.35, 0.3).Bubble(0.155, 880 * k, 0.2, 0.3)
            .Sine(0.19, 130, 95, 0.03, 0.006, 0.09, 0.5).InRoom(0.2, 0.1, 0.1).Faded().Loud(-20).Samples;
    }

    /// <summary>Small change that has nowhere to go.</summary>
    public static float[] CoinsInADrawer(int take)
    {
        var s = new Sketch(0.8, take);
        for (int i = 0; i < 14; i++)
        {
            double at = 0.45 * s.Noise.Next() * s.Noise.Next(), hertz = s.Noise.Range(4200, 7600);
            s.Strike(at, hertz, 0.09, 0.3).Strike(at, hertz * 1.47, 0.05, 0.2).Burst(at, 5200, 1, 0.0003, 0.008, 0.2);
        }
        return s.Faded().Loud(-20).Samples;
    }

    public static float[] DoorCreaks(int take)
    {
        var noise = new Noise(take);
        var body = new[] { 430.0, 910, 1650, 2480, 3300 }.Select(f => new Filter(Band.Pass, f * noise.Range(0.95, 1.05), 14)).ToArray();
        double phase = 0, wander = 0;
        return new Sketch(1.3, take).Draw(0, 1.3, t =>
        {
            double way = t / 1.3;
            wander += 0.0008 * (noise.White() - wander * 0.02);
            phase += (70 + 95 * Math.Sin(Math.PI * Math.Pow(way, 0.7)) + 60 * wander + 9 * Math.Sin(way * 37)) / Sketch.Rate;
            double pulse = 0.01 * noise.White();
            if (phase >= 1)
            {
                phase -= 1;
                pulse += noise.Range(0.6, 1);
            }
            double sum = 0;
            for (int k = 0; k < body.Length; k++) sum += body[k].Next(pulse) * (k is 1 or 2 ? 1.3 : 0.8);
            return sum * Math.Pow(Math.Sin(Math.PI * way), 0.6);
        }).InRoom(0.4, 0.2, 0.2).Faded().Loud(-22).Samples;
    }

    public static float[] DoorShuts(int take)
    {
        var s = new Sketch(0.6, take).Strike(0, 2700, 0.02, 0.2).Burst(0, 3000, 1, 0.0003, 0.012, 0.35);
        return s.Sine(0.028, 150, 88, 0.02, 0.0015, 0.15, 0.5).Burst(0.028, 330, 0.6, 0.001, 0.13, 1.3).Burst(0.028, 1300, 0.7, 0.001, 0.05, 0.6)
            .Strike(0.028, [88, 143, 214, 330, 505], 0.16, 0.2).Burst(0.063, 2600, 1.2, 0.0003, 0.02, 0.25)
            .Driven(1.4).InRoom(0.5, 0.2, 0.25).Faded().Loud(-15).Samples;
    }

    /// <summary>Rises fast, falls slowly, twice; a loop.</summary>
    public static float[] Siren(int take)
    {
        double phase = 0;
        var horn = new Filter(Band.Pass, 1100, 0.7);
        return new Sketch(9, take).Draw(0, 9, t =>
        {
            double way = t / 4.5 % 1;
            double rise = way < 0.45 ? 1 - Math.Exp(-way / 0.45 * 3) : Math.Exp(-(way - 0.45) / 0.55 * 2.6) * 0.95;
            double hertz = 560 + 840 * rise, sum = 0;
            phase += hertz / Sketch.Rate;
            for (int h = 1; h <= 7 && hertz * h < 6500; h++)
                sum += Math.Sin(2 * Math.PI * phase * h) / h * Math.Clamp((6500 - hertz * h) / 1500, 0, 1);
            return Math.Tanh(sum * 1.6) * 0.6 + horn.Next(sum) * 0.8;
        }).Faded(0.01, 0.02).Loud(-18).Samples;
    }

    public static float[] NeonFlickers(int take)
    {
        var s = new Sketch(1.2, take);
        foreach (double at in new[] { 0, 0.13, 0.2, 0.55, 0.8 })
            s.Draw(at, s.Noise.Range(0.03, 0.11), static t =>
            {
                double sum = 0;
                for (int h = 1; h < 14; h++) sum += Math.Sin(2 * Math.PI * 120 * h * t) / Math.Pow(h, 0.6);
                return 0.2 * sum;
            }).Burst(at, 5000, 0.7, 0.0001, 0.008, 0.8);
        return s.Faded().Loud(-30).Samples;
    }
}
