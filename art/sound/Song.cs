namespace LastOrders.Art;

/// <summary>
/// A piece of music that loops without a seam: whatever sounds past the end goes on at the beginning. Notes are written into
/// named tracks by their beat.
/// </summary>
/// <param name="swing">Where the off-beat falls: 0.5 is straight, 0.66 a shuffle.</param>
internal sealed class Song(double tempo, int beats, int seed, double swing = 0.5)
{
    private readonly Dictionary<string, float[]> tracks = [];
    private readonly Dictionary<string, (double Level, double Side, double Echo)> places = [];
    private readonly Dictionary<(string, int, int), float[]> played = [];

    public Noise Noise { get; } = new(seed);
    public int Length { get; } = (int)(beats * 60 / tempo * Sketch.Rate);
    public double SecondsPerBeat => 60 / tempo;

    public float[] Track(string name) => tracks.TryGetValue(name, out var track) ? track : tracks[name] = new float[Length];

    /// <summary>Where a track stands: level, −1 left to 1 right, share of echo.</summary>
    public void Place(string track, double level, double side, double echo) => places[track] = (level, side, echo);

    /// <summary>Plays a note; people are late or early by a few milliseconds.</summary>
    public void Play(string track, double beat, float[] note, double level, double loose = 0.004)
    {
        var samples = Track(track);
        int at = (int)((Seconds(beat) + Noise.White() * loose) * Sketch.Rate);
        at = (at % Length + Length) % Length;
        foreach (float sample in note)
        {
            samples[at] += (float)(sample * level);
            if (++at == Length) at = 0;
        }
    }

    /// <summary>Each pitch and strength is computed once.</summary>
    public float[] Note(string instrument, int note, int variant, Func<float[]> play) =>
        played.TryGetValue((instrument, note, variant), out var known) ? known : played[(instrument, note, variant)] = play();

    /// <summary>Filters a track round its loop, so that the seam stays inaudible.</summary>
    public void Filter(string track, Band band, double hertz, double q = 0.707, double decibels = 0) =>
        Filter(Track(track), new Filter(band, hertz, q, decibels));

    public void Overdrive(string track, double drive, double brightest, double middle)
    {
        Filter(track, Band.High, 95);
        Filter(track, Band.Peak, middle, 0.8, 5);
        var samples = Track(track);
        for (int i = 0; i < samples.Length; i++)
        {
            double x = samples[i] * drive;
            samples[i] = (float)(Math.Tanh(x + 0.18 * x * x / (1 + x * x)) * 0.6);
        }
        Filter(track, Band.High, 80);
        Filter(track, Band.Low, brightest, 0.9);
        Filter(track, Band.Low, brightest * 1.25, 0.6);
    }

    /// <summary>Mixes the tracks, adds the room, and brings the whole to the balance and loudness of a finished record.</summary>
    /// <param name="alike">How far each octave is pulled to where it lies on records.</param>
    public (float[] Left, float[]? Right) Master(double alike = 0.6)
    {
        float[] left = new float[Length], right = new float[Length], send = new float[Length];
        foreach (var (name, samples) in tracks)
        {
            var (level, side, echo) = places[name];
            var (sin, cos) = Math.SinCos((side + 1) * Math.PI / 4);
            for (int i = 0; i < Length; i++)
            {
                left[i] += (float)(samples[i] * level * cos * 1.414);
                right[i] += (float)(samples[i] * level * sin * 1.414);
                send[i] += (float)(samples[i] * level * echo);
            }
        }
        var room = new Reverb(1.1f, 0.9f);
        int tail = Math.Min(Length, 2 * Sketch.Rate);
        room.Add(send.AsSpan(Length - tail), new float[tail], new float[tail], 0);
        room.Add(send, left, right, 1.2f);
        Filter(left, new Filter(Band.High, 32));
        Filter(right, new Filter(Band.High, 32));
        Balance(left, right, alike);
        Level(left, right);
        return (left, right);
    }

    private double Seconds(double beat)
    {
        double whole = Math.Floor(beat), part = beat - whole;
        part = part < 0.5 ? part / 0.5 * swing : swing + (part - 0.5) / 0.5 * (1 - swing);
        return (whole + part) * 60 / tempo;
    }

    /// <summary>By 6 dB at most.</summary>
    private static void Balance(float[] left, float[] right, double alike)
    {
        double[] octaves = [63, 125, 250, 500, 1000, 2000, 4000, 8000], wanted = [-1, 0, -2, -4, -6, -9, -13, -18];
        var above = new double[octaves.Length];
        int heard = Math.Min(left.Length, 30 * Sketch.Rate);
        for (int k = 0; k < octaves.Length; k++)
        {
            var band = new Filter(Band.Pass, octaves[k], 1.41);
            double energy = 1e-12;
            for (int i = 0; i < heard; i++) energy += Math.Pow(band.Next((left[i] + right[i]) * 0.5), 2);
            above[k] = 10 * Math.Log10(energy) - wanted[k];
        }
        double usual = above.Average();
        for (int k = 0; k < octaves.Length; k++)
        {
            double decibels = Math.Clamp((usual - above[k]) * alike, -6, 6);
            Filter(left, new Filter(Band.Peak, octaves[k], 1.1, decibels));
            Filter(right, new Filter(Band.Peak, octaves[k], 1.1, decibels));
        }
    }

    private static void Level(float[] left, float[] right)
    {
        double energy = 1e-12;
        for (int i = 0; i < left.Length; i++) energy += left[i] * left[i] + right[i] * right[i];
        double gain = 0.1375 / Math.Sqrt(energy / (2.0 * left.Length));
        for (int i = 0; i < left.Length; i++)
        {
            left[i] = (float)(Math.Tanh(left[i] * gain) * 0.95);
            right[i] = (float)(Math.Tanh(right[i] * gain) * 0.95);
        }
    }

    private static void Filter(float[] loop, Filter filter)
    {
        for (int i = Math.Max(0, loop.Length - 9600); i < loop.Length; i++) filter.Next(loop[i]);
        for (int i = 0; i < loop.Length; i++) loop[i] = (float)filter.Next(loop[i]);
    }
}
