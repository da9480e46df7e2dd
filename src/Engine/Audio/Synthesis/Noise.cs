namespace LastOrders.Engine;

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
