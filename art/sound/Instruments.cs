namespace LastOrders.Art;

/// <summary>Notes by their physics: plucked strings, tines, bars, reeds, skins and cymbals.</summary>
internal static class Instruments
{
    private const int Rate = Sketch.Rate;

    /// <summary>Hz of a note as MIDI counts them; 69 is the A of 440.</summary>
    /// <summary>Half tones by which the whole band plays higher than written.</summary>
    public static int Higher { get; set; }

    public static double Hertz(double note) => 440 * Math.Pow(2, (note + Higher - 69) / 12);

    /// <summary>A string: noise that runs round and round and loses its edge.</summary>
    /// <param name="bright">0 is felt, 1 wire.</param>
    /// <param name="ring">Seconds until it has fallen by 60 dB.</param>
    /// <param name="pick">Where it is plucked, as a share of its length.</param>
    public static float[] Pluck(Noise noise, double hertz, double seconds, double bright, double ring, double pick = 0.13)
    {
        double softness = 0.5 - 0.42 * bright, period = Rate / hertz - softness;
        int length = (int)(period - 0.15);
        double fraction = period - length, tuning = (1 - fraction) / (1 + fraction), keep = Math.Pow(10, -3 / (hertz * ring));
        var loop = Excite(noise, hertz, length, bright, pick);

        const double release = 0.04;
        var samples = new float[(int)((seconds + release) * Rate)];
        int damped = (int)(seconds * Rate), at = 0;
        double last = 0, inBefore = 0, outBefore = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            double x = loop[at], y = keep * ((1 - softness) * x + softness * last);
            last = x;
            double tuned = tuning * y + inBefore - tuning * outBefore;
            (inBefore, outBefore) = (y, tuned);
            loop[at] = tuned;
            if (++at == length) at = 0;
            samples[i] = (float)(x * (i < damped ? 1 : 1 - (i - damped) / (release * Rate)));
        }
        return samples;
    }

    private static double[] Excite(Noise noise, double hertz, int length, double bright, double pick)
    {
        double pass = 1 - Math.Exp(-2 * Math.PI * hertz * (0.8 + 5 * bright * bright) / Rate), once = 0, twice = 0;
        var burst = new double[length];
        for (int i = 0; i < length; i++)
        {
            once += pass * (noise.White() - once);
            burst[i] = twice += pass * (once - twice);
        }
        double mean = burst.Average();
        double level = 0.35 / Math.Sqrt(burst.Sum(b => (b - mean) * (b - mean)) / length + 1e-9);
        int behind = Math.Max(1, (int)(length * pick));
        return [.. Enumerable.Range(0, length).Select(i => (burst[i] - burst[(i + length - behind) % length]) * level)];
    }

    /// <summary>Pulls a note up to its pitch and lets it tremble, as a finger does on a string.</summary>
    public static float[] Bend(float[] note)
    {
        var bent = new float[note.Length];
        double at = 0;
        for (int i = 0; i < bent.Length && at < note.Length - 2; i++)
        {
            int k = (int)at;
            double t = i / (double)Rate;
            bent[i] = (float)(note[k] + (note[k + 1] - note[k]) * (at - k));
            at += Math.Pow(2, (-Math.Exp(-t / 0.09) + 0.12 * Math.Min(1, t / 0.3) * Math.Sin(2 * Math.PI * 5.5 * t)) / 12);
        }
        return bent;
    }

    public static float[] Bass(double hertz, double seconds, double bright = 0.28)
    {
        return Shape(Pluck(new Noise((int)hertz), hertz, seconds, bright, 2.2, 0.22), (Band.Low, 1500, 0.707, 0), (Band.Peak, 100, 0.8, 4));
    }

    public static float[] ElectricPiano(double hertz, double seconds, double strength) => new Sketch(seconds + 0.12).Draw(0, seconds + 0.12, t =>
    {
        double w = 2 * Math.PI * hertz * t, body = Math.Exp(-1.6 * t) * Math.Min(1, t / 0.002) * Release(t, seconds, 0.12);
        double tine = Math.Exp(-9 * t) * strength * 1.3;
        return 0.55 * body * (Math.Sin(w + (0.8 + strength * 1.1) * Math.Exp(-1.6 * t) * Math.Sin(w)) + 0.35 * Math.Sin(w + tine * Math.Sin(14 * w)));
    }).Samples;

    public static float[] Organ(double hertz, double seconds) => new Sketch(seconds + 0.05).Draw(0, seconds + 0.05, t =>
    {
        double wobble = 0.004 * Math.Sin(2 * Math.PI * 6.3 * t) / 6.3 * hertz, sum = 0;
        foreach (var (drawbar, level) in new[] { (0.5, 0.5), (1, 1), (1.5, 0.45), (2, 0.6), (3, 0.25), (4, 0.18) })
            sum += level * Math.Sin(2 * Math.PI * drawbar * (hertz * t + wobble));
        return sum * 0.16 * (1 + 0.22 * Math.Sin(2 * Math.PI * 6.3 * t)) * Math.Min(1, t / 0.008) * Release(t, seconds, 0.05);
    }).Samples;

    public static float[] Vibraphone(double hertz) => new Sketch(1.6).Draw(0, 1.6, t =>
        0.5 * (1 + 0.35 * Math.Sin(2 * Math.PI * 5.2 * t)) * Math.Min(1, t / 0.002) * (
            Math.Exp(-2.4 * t) * Math.Sin(2 * Math.PI * hertz * t) + 0.13 * Math.Exp(-7 * t) * Math.Sin(2 * Math.PI * hertz * 3.99 * t)
            + 0.08 * Math.Exp(-22 * t) * Math.Sin(2 * Math.PI * hertz * 9.6 * t))).Faded(0, 0.08).Samples;

    /// <summary>Something blown: it slides into the note, and the vibrato comes late.</summary>
    public static float[] Reed(double hertz, double seconds, double bright)
    {
        var noise = new Noise((int)(hertz * 7));
        var horn = new Filter(Band.Pass, 1500, 0.8);
        double phase = 0;
        int partials = (int)Math.Min(14, 9000 / hertz);
        return new Sketch(seconds + 0.08).Draw(0, seconds + 0.08, t =>
        {
            double pitch = hertz * (1 - 0.04 * Math.Exp(-t / 0.045)) * (1 + 0.007 * Math.Min(1, t / 0.35) * Math.Sin(2 * Math.PI * 5.6 * t));
            phase += 2 * Math.PI * pitch / Rate;
            double sum = 0.06 * noise.White();
            for (int h = 1; h <= partials; h++) sum += Math.Sin(phase * h) * Math.Pow(h, -1 - (1 - bright) * 1.4);
            return (sum * 0.5 + horn.Next(sum) * 0.6) * 0.4 * Math.Min(1, t / 0.03) * Release(t, seconds, 0.08);
        }).Samples;
    }

    public static float[] Kick() => new Sketch(0.4).Sine(0, 150, 48, 0.018, 0.001, 0.32, 1).Burst(0, 3200, 1, 0.0003, 0.012, 0.25).Samples;

    public static float[] Snare(int take, double strength) => new Sketch(0.3, take + 9).Strike(0, 188, 0.20, 0.6).Strike(0, 331, 0.12, 0.4)
        .Burst(0, 3300, 0.4, 0.0004, 0.24, 0.62 * strength).Burst(0, 1400, 0.7, 0.0004, 0.13, 0.5).Samples;

    public static float[] Brush(int take, double strength) => new Sketch(0.25, take + 99)
        .Burst(0, 3300, 0.5, 0.012, 0.18, 0.7 * strength).Strike(0.004, 200, 0.06, 0.12 * strength).Samples;

    public static float[] ClosedHat(int take) => new Sketch(0.16, take + 3).Burst(0, 7800, 0.5, 0.0004, 0.12, 0.5, Band.High).Samples;

    /// <summary>A cymbal needs dozens of modes; with eight it whistles.</summary>
    public static float[] Ride(int take, double strength)
    {
        var s = new Sketch(1.5, take + 5);
        for (int i = 0; i < 70; i++)
        {
            double hertz = s.Noise.Pitch(2300, 13_500);
            s.Strike(0, hertz, s.Noise.Range(0.5, 2.2) * Math.Sqrt(4500 / hertz), 0.022 * strength * s.Noise.Range(0.4, 1));
        }
        return s.Burst(0, 7500, 0.7, 0.0003, 0.45, 0.16 * strength, Band.High).Burst(0, 4300, 1.5, 0.0002, 0.014, 0.35 * strength).Faded(0, 0.1).Samples;
    }

    public static float[] Crash(int take)
    {
        var s = new Sketch(2.2, take).Burst(0, 5200, 0.35, 0.002, 2.2, 0.8);
        for (int i = 0; i < 60; i++) s.Strike(0, s.Noise.Pitch(1200, 11_000), s.Noise.Range(0.6, 2.2), 0.03);
        return s.Faded(0, 0.2).Samples;
    }

    private static double Release(double t, double seconds, double release) => t > seconds ? Math.Max(0, 1 - (t - seconds) / release) : 1;

    private static float[] Shape(float[] samples, params (Band Band, double Hertz, double Q, double Decibels)[] bands)
    {
        foreach (var (band, hertz, q, decibels) in bands)
        {
            var filter = new Filter(band, hertz, q, decibels);
            for (int i = 0; i < samples.Length; i++) samples[i] = (float)filter.Next(samples[i]);
        }
        return samples;
    }
}
