namespace LastOrders.Engine;

/// <summary>Recordings for people who measure or listen: 16 bit, stereo.</summary>
public static class WavFile
{
    /// <param name="stereo">Left and right in turn.</param>
    public static void Write(string path, ReadOnlySpan<float> stereo)
    {
        using var writer = new BinaryWriter(File.Create(path));
        int bytes = stereo.Length * 2;
        writer.Write("RIFF"u8);
        writer.Write(36 + bytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(AudioClip.Rate);
        writer.Write(AudioClip.Rate * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        foreach (float sample in stereo) writer.Write((short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue));
    }
}
