namespace LastOrders.Engine;

/// <summary>A line on its way into a <see cref="VoiceFile"/>.</summary>
/// <param name="Occasion">What it is said for.</param>
/// <param name="Sounds">Its spoken sounds with their lengths in hundredths of a second: "HH6 EY21".</param>
public sealed record RecordedLine(string Occasion, string Text, string Sounds, float[] Samples, int Rate);

/// <summary>
/// Everything that somebody has to say, made by art/voices: words, lips, and recordings that stay compressed and are unpacked while
/// they are heard.
/// </summary>
public static class VoiceFile
{
    public static void Write(string path, IReadOnlyList<RecordedLine> lines)
    {
        using var writer = new BinaryWriter(File.Create(path));
        writer.Write(lines.Count);
        foreach (var line in lines)
        {
            var sound = OpusFile.PackSpeech(line.Samples, line.Rate);
            writer.Write(line.Occasion);
            writer.Write(line.Text);
            writer.Write(line.Sounds);
            writer.Write(sound.Length);
            writer.Write(sound);
        }
    }

    /// <summary>The lines by their occasions.</summary>
    public static ILookup<string, SpokenLine> Read(string path)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        var lines = new (string Occasion, SpokenLine Line)[Count(reader)];
        for (int i = 0; i < lines.Length; i++)
        {
            string occasion = reader.ReadString(), text = reader.ReadString(), sounds = reader.ReadString();
            var sound = new OpusPackets(reader.ReadBytes(Count(reader)), path);
            var clip = new AudioClip(text, (float)sound.Length / AudioClip.Rate, sound.Tried);
            lines[i] = (occasion, new SpokenLine(clip, text, new Lazy<Mouth[]>(() => Mouths(sounds, clip.Seconds))));
        }
        return lines.ToLookup(static l => l.Occasion, static l => l.Line);
    }

    /// <summary>Of lines or bytes that are still to come: never more than the file has left.</summary>
    private static int Count(BinaryReader reader)
    {
        int count = reader.ReadInt32();
        return count >= 0 && count <= reader.BaseStream.Length - reader.BaseStream.Position ? count : throw new InvalidDataException("the file is broken");
    }

    /// <summary>Each sound has a jaw and a rounding, and the mouth is on its way to the next a little before it is heard.</summary>
    private static Mouth[] Mouths(string sounds, float seconds)
    {
        const int ahead = 2;
        int steps = (int)(seconds * SpokenLine.MouthsPerSecond) + 1, at = 0;
        var (jaw, lips) = (new float[steps + ahead], new float[steps + ahead]);
        foreach (string sound in sounds.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            int digits = sound.AsSpan().IndexOfAnyInRange('0', '9'), length = int.Parse(sound.AsSpan(digits)), start = at;
            var phoneme = Phonemes.Of(sound[..digits]);
            for (; at < Math.Min(start + length, jaw.Length); at++)
            {
                // closed for most of its time; a glide changes half way
                int shape = phoneme.IsStop ? (at - start) * 3 / length / 2 : (at - start) * phoneme.Shapes.Length / length;
                (jaw[at], lips[at]) = phoneme.Shapes[shape];
            }
        }
        var mouths = new Mouth[steps];
        for (int i = 0; i < steps; i++)
        {
            float open = Around(jaw, i + ahead), round = Around(lips, i + ahead);
            mouths[i] = new Mouth(Math.Clamp(open * 1.1f, 0, 1), Math.Clamp(round, 0, 1), Math.Clamp(-round, 0, 1));
        }
        return mouths;
    }

    private static float Around(float[] track, int at)
    {
        ReadOnlySpan<float> weights = [0.06f, 0.12f, 0.20f, 0.24f, 0.20f, 0.12f, 0.06f];
        float sum = 0;
        for (int k = 0; k < weights.Length; k++) sum += weights[k] * track[Math.Clamp(at + k - 3, 0, track.Length - 1)];
        return sum;
    }
}
