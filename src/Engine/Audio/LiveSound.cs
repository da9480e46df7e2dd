namespace LastOrders.Engine;

/// <summary>
/// Sound that is only just being made: what one thread writes is heard a moment later, wherever an <see cref="AudioSource"/> plays its
/// clip. It waits until a little has come, so that what comes unevenly is heard evenly, and catches up if it falls behind.
/// </summary>
public sealed class LiveSound
{
    private const int Kept = AudioClip.Rate, Behind = AudioClip.Rate / 4; // samples: a second, and the most it may lag

    private readonly float[] samples = new float[Kept];
    private readonly int ahead;
    private readonly Lock gate = new();
    private long written, read;
    private bool flows;

    /// <param name="wait">Seconds that have to be there before it begins.</param>
    public LiveSound(string name, float wait = 0.06f)
    {
        ahead = (int)(wait * AudioClip.Rate);
        Clip = new AudioClip(name, this);
    }

    /// <summary>Never ends. One source plays it.</summary>
    public AudioClip Clip { get; }

    /// <param name="rate">Samples a second, a whole share of the mixer's.</param>
    public void Write(ReadOnlySpan<float> sound, int rate = AudioClip.Rate)
    {
        int times = AudioClip.Rate / rate;
        lock (gate)
        {
            float before = samples[(written + Kept - 1) % Kept];
            foreach (float now in sound)
            {
                for (int i = 1; i <= times; i++) samples[written++ % Kept] = before + (now - before) * i / times;
                before = now;
            }
            if (written - read > Behind + ahead) read = written - ahead;
        }
    }

    internal void Read(Span<float> into)
    {
        lock (gate)
        {
            flows = written - read >= (flows ? 1 : ahead);
            int count = flows ? (int)Math.Min(into.Length, written - read) : 0;
            for (int i = 0; i < count; i++) into[i] = samples[read++ % Kept];
            into[count..].Clear();
        }
    }
}
