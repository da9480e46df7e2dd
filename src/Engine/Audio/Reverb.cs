namespace LastOrders.Engine;

/// <summary>A room: eight delays that feed each other.</summary>
public sealed class Reverb
{
    private const int Lines = 8;
    private static readonly int[] Lengths = [1117, 1277, 1433, 1601, 1777, 1949, 2137, 2311];
    private readonly float[][] delays = new float[Lines][];
    private readonly int[] at = new int[Lines];
    private readonly float[] dull = new float[Lines], keep = new float[Lines];
    private readonly float brightness;

    /// <param name="seconds">Until the echo has fallen by 60 dB.</param>
    public Reverb(float size, float seconds, float damping = 0.35f)
    {
        brightness = 1 - damping;
        for (int k = 0; k < Lines; k++)
        {
            delays[k] = new float[(int)(Lengths[k] * size)];
            keep[k] = MathF.Pow(10, -3f * delays[k].Length / (AudioClip.Rate * seconds));
        }
    }

    /// <summary>Adds the echo of a signal to both sides.</summary>
    public void Add(ReadOnlySpan<float> signal, Span<float> left, Span<float> right, float share)
    {
        Span<float> heard = stackalloc float[Lines];
        for (int i = 0; i < signal.Length; i++)
        {
            float sum = 0, even = 0, odd = 0;
            for (int k = 0; k < Lines; k++)
            {
                dull[k] += (delays[k][at[k]] - dull[k]) * brightness;
                heard[k] = dull[k] * keep[k];
                sum += heard[k];
                if ((k & 1) == 0) even += heard[k];
                else odd += heard[k];
            }
            for (int k = 0; k < Lines; k++)
            {
                delays[k][at[k]] = signal[i] + heard[k] - sum * 0.25f;
                if (++at[k] == delays[k].Length) at[k] = 0;
            }
            left[i] += even * share * 0.5f;
            right[i] += odd * share * 0.5f;
        }
    }
}

/// <summary>How a place sounds: its walls answer everything but the music.</summary>
public sealed class RoomEcho : Component
{
    /// <summary>1 is a bar.</summary>
    public float size = 1;

    /// <summary>Until the echo has died away.</summary>
    public float seconds = 0.8f;

    /// <summary>How much of it is heard: 0 in the open.</summary>
    public float share = 0.12f;

    protected override void OnEnabled() => AudioMixer.Master.Enter(new Reverb(size, seconds), share);
}
