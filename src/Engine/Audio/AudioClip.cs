namespace LastOrders.Engine;

/// <summary>A recorded or computed sound, mono or stereo, at 48,000 samples a second.</summary>
public sealed class AudioClip
{
    public const int Rate = 48_000;

    /// <summary>A silent clip: known by name and length only.</summary>
    public AudioClip(string name, float seconds) : this(name, new short[(int)(seconds * Rate)]) { }

    public AudioClip(string name, short[] left, short[]? right = null) => (Name, Left, Right) = (name, left, right);

    public AudioClip(string name, float[] left, float[]? right = null) : this(name, Pack(left), right is null ? null : Pack(right)) { }

    public string Name { get; }
    public float Seconds => (float)Left.Length / Rate;

    internal short[] Left { get; }
    internal short[]? Right { get; }

    private static short[] Pack(float[] samples)
    {
        var packed = new short[samples.Length];
        for (int i = 0; i < packed.Length; i++) packed[i] = (short)MathF.Round(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        return packed;
    }

    public override string ToString() => Name;
}
