namespace LastOrders.Engine;

/// <summary>
/// A sound, mono or stereo, at 48,000 samples a second. Its length is known from the start; the samples of a computed or
/// compressed one are made when somebody is going to hear it, so a game without a sound device never pays for them.
/// </summary>
public sealed class AudioClip
{
    public const int Rate = 48_000;

    private readonly Func<(float[] Left, float[]? Right)>? make;
    private readonly Func<OpusPackets>? load;
    private readonly Lock making = new();
    private Task? preparing;

    /// <summary>Silence of a given length.</summary>
    public AudioClip(string name, float seconds) => (Name, Seconds, Left) = (name, seconds, [0]);

    public AudioClip(string name, float[] left, float[]? right = null)
    {
        (Name, Seconds) = (name, (float)left.Length / Rate);
        Keep(left, right);
    }

    public AudioClip(string name, float seconds, Func<(float[] Left, float[]? Right)> make) =>
        (Name, Seconds, this.make) = (name, seconds, make);

    public AudioClip(string name, float seconds, Func<float[]> make) : this(name, seconds, () => (make(), null)) { }

    /// <summary>A long sound that is unpacked while it plays.</summary>
    internal AudioClip(string name, float seconds, Func<OpusPackets> load) => (Name, Seconds, this.load) = (name, seconds, load);

    internal AudioClip(string name, LiveSound live) => (Name, Seconds, Live) = (name, float.PositiveInfinity, live);

    public string Name { get; }
    public float Seconds { get; }
    internal bool IsStreamed => load is not null;
    internal LiveSound? Live { get; }

    /// <summary>Of a long sound, as soon as they are read.</summary>
    internal OpusPackets? Packets { get; private set; }

    /// <summary>Null as long as the samples aren't made; then the clip plays silently.</summary>
    internal short[]? Left { get; private set; }

    internal short[]? Right { get; private set; }

    /// <summary>Makes the samples now, unless they are there already.</summary>
    public void Prepare()
    {
        lock (making)
        {
            if (load is not null) Packets ??= load();
            if (Left is not null || make is null) return;
            var (left, right) = make();
            Keep(left, right);
        }
    }

    /// <summary>Makes the samples on another thread. A sound that can't be made stays silent.</summary>
    public void PrepareSoon()
    {
        if (Left is null && Packets is null) preparing ??= Task.Run(PrepareOrSaySo);
    }

    private void PrepareOrSaySo()
    {
        try { Prepare(); }
        catch (Exception error) { Log.Error("Sound", $"'{Name}' stays silent: {error.Message}"); }
    }

    private void Keep(float[] left, float[]? right)
    {
        Right = right is null ? null : Pack(right);
        Left = Pack(left);
    }

    private static short[] Pack(float[] samples)
    {
        var packed = new short[samples.Length];
        for (int i = 0; i < packed.Length; i++) packed[i] = (short)MathF.Round(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        return packed;
    }

    public override string ToString() => Name;
}

/// <summary>Recordings for people who measure or listen: 16 bit.</summary>
public static class WavFile
{
    /// <param name="samples">Of stereo left and right in turn.</param>
    public static void Write(string path, ReadOnlySpan<float> samples, int channels = 2, int rate = AudioClip.Rate)
    {
        using var writer = new BinaryWriter(File.Create(path));
        int bytes = samples.Length * 2;
        writer.Write("RIFF"u8);
        writer.Write(36 + bytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels);
        writer.Write(rate);
        writer.Write(rate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        foreach (float sample in samples) writer.Write((short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue));
    }
}
