namespace LastOrders.Engine;

/// <summary>
/// A mono sound that is drawn stroke by stroke: sines that glide, bursts of filtered noise, struck modes. Times in seconds,
/// pitches in Hz; a decay is the time until a stroke has fallen by 60 dB.
/// </summary>
public sealed class Sketch(double seconds, int seed = 1)
{
    public const int Rate = AudioClip.Rate;
    private const double SixtyDecibels = 6.9078;

    public float[] Samples { get; private set; } = new float[Math.Max(4, (int)(seconds * Rate))];
    public Noise Noise { get; } = new(seed);

    public static double Envelope(double t, double attack, double decay) =>
        t < 0 ? 0 : t < attack ? t / attack : Math.Exp(-SixtyDecibels * (t - attack) / decay);

    /// <summary>A damped sine that glides from one pitch to another; <paramref name="glide"/> is its time constant.</summary>
    public Sketch Sine(double at, double from, double to, double glide, double attack, double decay, double level)
    {
        double phase = 0;
        var (start, end) = Stretch(at, decay * 1.1 + attack);
        for (int i = start; i < end; i++)
        {
            double t = i / (double)Rate - at;
            Samples[i] += (float)(level * Envelope(t, attack, decay) * Math.Sin(phase));
            phase += 2 * Math.PI * (to + (from - to) * Math.Exp(-t / glide)) / Rate;
        }
        return this;
    }

    /// <summary>A burst of noise in a band. The level means the same in every band.</summary>
    public Sketch Burst(double at, double hertz, double q, double attack, double decay, double level, Band band = Band.Pass, double glideTo = 0)
    {
        var filter = new Filter(band, hertz, q);
        double evened = 0.6 * (band == Band.Pass ? Math.Sqrt(Rate / 4 / (hertz / Math.Max(q, 0.3))) : 1);
        var (start, end) = Stretch(at, decay * 1.1 + attack);
        for (int i = start; i < end; i++)
        {
            double t = i / (double)Rate - at;
            if (glideTo > 0 && (i & 31) == 0)
                filter.Tune(band, hertz * Math.Pow(glideTo / hertz, Math.Min(1, t / (decay + attack))), q);
            Samples[i] += (float)(level * Envelope(t, attack, decay) * filter.Next(Noise.White()) * evened);
        }
        return this;
    }

    /// <summary>One resonance of a struck thing.</summary>
    public Sketch Strike(double at, double hertz, double decay, double level)
    {
        if (hertz > Rate * 0.45) return this;
        double fade = Math.Exp(-SixtyDecibels / (decay * Rate)), w = 2 * Math.PI * hertz / Rate;
        double b = 2 * fade * Math.Cos(w), c = fade * fade, y1 = 0, y2 = -level * Math.Sin(w) / fade;
        var (start, end) = Stretch(at, decay * 1.1);
        for (int i = start; i < end; i++)
        {
            double y = b * y1 - c * y2;
            Samples[i] += (float)y;
            (y2, y1) = (y1, y);
        }
        return this;
    }

    /// <summary>Several resonances at once, each slightly off so that no two blows are alike.</summary>
    public Sketch Strike(double at, ReadOnlySpan<double> hertz, double decay, double level, double spread = 0.05)
    {
        foreach (double f in hertz) Strike(at, f * Noise.Range(1 - spread, 1 + spread), decay, level);
        return this;
    }

    /// <summary>A bubble of air in a liquid; its pitch rises as it nears the surface.</summary>
    public Sketch Bubble(double at, double hertz, double level, double rise = 0.12, double ring = 1)
    {
        double damping = (0.13 * hertz + 0.0072 * Math.Pow(hertz, 1.5)) / ring, phase = 0;
        var (start, end) = Stretch(at, SixtyDecibels / damping);
        for (int i = start; i < end; i++)
        {
            double t = i / (double)Rate - at;
            Samples[i] += (float)(level * Math.Min(1, t * 2000) * Math.Exp(-damping * t) * Math.Sin(phase));
            phase += 2 * Math.PI * hertz * (1 + rise * damping * t) / Rate;
        }
        return this;
    }

    /// <summary>Calls back for every sample of a stretch, with the time since its start: for strokes that nothing else draws.</summary>
    public Sketch Draw(double at, double length, Func<double, double> sample)
    {
        var (start, end) = Stretch(at, length);
        for (int i = start; i < end; i++) Samples[i] += (float)sample(i / (double)Rate - at);
        return this;
    }

    public Sketch Through(Band band, double hertz, double q = 0.707, double decibels = 0)
    {
        var filter = new Filter(band, hertz, q, decibels);
        for (int i = 0; i < Samples.Length; i++) Samples[i] = (float)filter.Next(Samples[i]);
        return this;
    }

    /// <summary>Presses it together, as a loud blow does to the ear.</summary>
    public Sketch Driven(double drive)
    {
        double whole = Math.Tanh(drive);
        for (int i = 0; i < Samples.Length; i++) Samples[i] = (float)(Math.Tanh(Samples[i] * drive) / whole);
        return this;
    }

    /// <summary>Sets it into a small room, and makes it longer by the echo's tail.</summary>
    public Sketch InRoom(double echo, double share, double tail)
    {
        var dry = Samples;
        Samples = new float[dry.Length + (int)(tail * Rate)];
        dry.CopyTo(Samples, 0);
        var signal = (float[])Samples.Clone();
        var other = new float[Samples.Length];
        new Reverb(1, (float)echo, 0.4f).Add(signal, Samples, other, (float)share * 2);
        return Faded(0, 0.03);
    }

    public Sketch Faded(double start = 0.0005, double end = 0.01)
    {
        int from = Math.Min(Samples.Length, (int)(start * Rate)), until = Math.Min(Samples.Length, (int)(end * Rate));
        for (int i = 0; i < from; i++) Samples[i] *= i / (float)from;
        for (int i = 0; i < until; i++) Samples[^(i + 1)] *= i / (float)until;
        return this;
    }

    /// <summary>Makes it a loop without a seam: its end fades over its beginning.</summary>
    public Sketch Looped(double overlap)
    {
        int fade = (int)(overlap * Rate), length = Samples.Length - fade;
        var loop = Samples[..length];
        for (int i = 0; i < fade; i++)
        {
            double t = i / (double)fade;
            loop[i] = (float)(Samples[i] * Math.Sqrt(t) + Samples[length + i] * Math.Sqrt(1 - t));
        }
        Samples = loop;
        return this;
    }

    /// <summary>
    /// Brings it to a loudness as the ear judges it (the loudest 50 ms, without the bass that small speakers swallow), in dB.
    /// Equal peaks are not equally loud.
    /// </summary>
    public Sketch Loud(double decibels)
    {
        float highest = Samples.Max(Math.Abs);
        double gain = Math.Pow(10, (decibels - Loudness(Samples)) / 20);
        gain = Math.Min(gain, 0.98 / (highest + 1e-9));
        for (int i = 0; i < Samples.Length; i++) Samples[i] *= (float)gain;
        return this;
    }

    public static double Loudness(ReadOnlySpan<float> samples)
    {
        var ear = new Filter(Band.High, 100);
        var presence = new Filter(Band.Peak, 2500, 0.7, 4);
        const int window = Rate / 20;
        double sum = 0, loudest = 1e-12;
        var squares = new double[window];
        for (int i = 0; i < samples.Length; i++)
        {
            double y = presence.Next(ear.Next(samples[i]));
            sum += y * y - squares[i % window];
            squares[i % window] = y * y;
            loudest = Math.Max(loudest, sum / window);
        }
        return 10 * Math.Log10(loudest);
    }

    private (int Start, int End) Stretch(double at, double length)
    {
        int start = Math.Max(0, (int)Math.Ceiling(at * Rate));
        return (start, Math.Min(Samples.Length, start + (int)(length * Rate)));
    }
}

public enum Band { Low, High, Pass, Peak }

/// <summary>A second-order filter whose settings may change while it runs.</summary>
public struct Filter
{
    private double b0, b1, b2, a1, a2, z1, z2;

    public Filter(Band band, double hertz, double q = 0.707, double decibels = 0) => Tune(band, hertz, q, decibels);

    public void Tune(Band band, double hertz, double q = 0.707, double decibels = 0)
    {
        double w = 2 * Math.PI * Math.Clamp(hertz, 10, AudioClip.Rate * 0.45) / AudioClip.Rate;
        double cos = Math.Cos(w), alpha = Math.Sin(w) / (2 * q), gain = Math.Pow(10, decibels / 40), a0 = 1 + alpha;
        (b0, b1, b2) = band switch
        {
            Band.Low => ((1 - cos) / 2, 1 - cos, (1 - cos) / 2),
            Band.High => ((1 + cos) / 2, -(1 + cos), (1 + cos) / 2),
            Band.Pass => (alpha, 0, -alpha),
            _ => (1 + alpha * gain, -2 * cos, 1 - alpha * gain),
        };
        (a1, a2) = (-2 * cos, 1 - alpha);
        if (band == Band.Peak) (a0, a2) = (1 + alpha / gain, 1 - alpha / gain);
        b0 /= a0;
        b1 /= a0;
        b2 /= a0;
        a1 /= a0;
        a2 /= a0;
    }

    public double Next(double x)
    {
        double y = b0 * x + z1;
        z1 = b1 * x - a1 * y + z2;
        z2 = b2 * x - a2 * y;
        return y;
    }
}

/// <summary>Random numbers for sounds: the same seed gives the same sound on every thread and in every world.</summary>
public sealed class Noise
{
    private ulong state;

    public Noise(int seed)
    {
        state = (ulong)(seed * 2654435761L) ^ 0x9E3779B97F4A7C15UL;
        for (int i = 0; i < 4; i++) Next();
    }

    /// <summary>0 to 1.</summary>
    public double Next()
    {
        state ^= state << 13;
        state ^= state >> 7;
        state ^= state << 17;
        return (state >> 11) * (1.0 / (1UL << 53));
    }

    /// <summary>−1 to 1: white noise, sample by sample.</summary>
    public double White() => Next() * 2 - 1;

    public double Range(double from, double to) => from + (to - from) * Next();

    /// <summary>Evenly spread over octaves rather than over Hz.</summary>
    public double Pitch(double from, double to) => from * Math.Pow(to / from, Next());

    public int Below(int count) => (int)(Next() * count);
    public bool Chance(double probability) => Next() < probability;
    public T Pick<T>(IReadOnlyList<T> choices) => choices[Below(choices.Count)];
}
