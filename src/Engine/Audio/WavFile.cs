namespace LastOrders.Engine;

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
