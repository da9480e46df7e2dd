namespace LastOrders.Engine;

/// <summary>
/// Makes a voice higher or lower while it is being spoken, and no faster: two ears listen to the last moment at another speed, and take
/// turns before they run out of it.
/// </summary>
/// <param name="rate">Samples a second.</param>
public sealed class PitchShifter(int rate)
{
    private const float Moment = 0.05f; // seconds: shorter hums, longer echoes

    private readonly int moment = (int)(rate * Moment);
    private readonly CircleBuffer<float> last = new(new float[(int)(rate * Moment) + 2]);
    private float lag; // of the first ear, as a share of the moment

    /// <param name="pitch">2 is an octave higher, 1 is left as it is.</param>
    public void Shift(Span<float> sound, float pitch)
    {
        foreach (ref float sample in sound)
        {
            last.GetNext() = sample;
            if (pitch == 1) continue;
            lag = Turn(lag + (1 - pitch) / moment);
            float other = Turn(lag + 0.5f);
            sample = Heard(lag) * Share(lag) + Heard(other) * Share(other);
        }
    }

    private static float Turn(float share) => share - MathF.Floor(share);

    /// <summary>Silent where it jumps.</summary>
    private static float Share(float lag) => 1 - MathF.Abs(2 * lag - 1);

    private float Heard(float lag)
    {
        float back = lag * moment;
        int whole = (int)back;
        return float.Lerp(last[whole], last[whole + 1], back - whole);
    }
}
