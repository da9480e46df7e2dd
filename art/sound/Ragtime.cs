using static LastOrders.Art.Instruments;

namespace LastOrders.Art;

/// <summary>An upright piano that nobody has tuned since the gold ran out, and a banjo that keeps up with it.</summary>
internal static class Ragtime
{
    private const int Key = 48;

    private const string First = "C C F C D7 D7 G7 G7 C C7 F Fm C A7 G7 C", Second = "A7 A7 D7 D7 G7 G7 C G7 A7 A7 Dm Fm C D7 G7 C";

    /// <summary>Where the right hand strikes in a bar: hardly ever where the left one does.</summary>
    private static readonly double[][] Rhythms =
        [[0, 0.5, 1.5, 2, 2.5, 3.5], [0.5, 1, 1.5, 2.5, 3], [0, 0.5, 1.5, 2.5, 3, 3.5], [0, 1.5, 2, 3.5]];

    public static Song Compose(int seed, double tempo = 168)
    {
        var song = new Song(tempo, 4 * 16 * 4, seed, swing: 0.54);
        string[] form = [First, First, Second, First];
        for (int part = 0; part < form.Length; part++)
        {
            string[] chords = form[part].Split(' ');
            int[] tune = [.. Enumerable.Range(0, 12).Select(_ => song.Noise.Below(7))];
            for (int bar = 0; bar < 16; bar++)
            {
                var (root, tones) = Read(chords[bar]);
                double beat = (part * 16 + bar) * 4;
                Stride(song, beat, root, tones);
                if (bar % 8 == 7) Run(song, beat, root, tones);
                else Tell(song, beat, Rhythms[(bar + part) % 4], tune, bar % 2 * 6, root, tones);
                if (part > 0) Roll(song, beat, root, tones);
            }
        }
        song.Place("left", 0.75, -0.25, 0.12);
        song.Place("right", 0.62, 0.1, 0.16);
        song.Place("banjo", 0.42, 0.45, 0.14);
        song.Place("foot", 0.5, -0.1, 0.1);
        return song;
    }

    /// <summary>A chord by its name: its root, and what stands above it.</summary>
    private static (int Root, int[] Tones) Read(string chord) =>
        (Key + Melody.Major["CDEFGAB".IndexOf(chord[0])], chord[1..] switch { "m" => [0, 3, 7, 12], "7" => [0, 4, 7, 10], _ => [0, 4, 7, 12] });

    /// <summary>A bass note, a chord, the fifth, a chord; and the pianist's heel.</summary>
    private static void Stride(Song song, double beat, int root, int[] tones)
    {
        int low = root > Key + 6 ? root - 24 : root - 12;
        Strike(song, "left", beat, low, 0.5, 0.8);
        Strike(song, "left", beat + 2, low + 7 > 46 ? low - 5 : low + 7, 0.5, 0.7);
        foreach (int quarter in (int[])[1, 3])
        {
            foreach (int tone in tones[..3]) Strike(song, "left", beat + quarter, Between(root + tone, 52, 64), 0.25, 0.32);
            song.Play("foot", beat + quarter, song.Note("foot", 0, 0, static () => Kick()), 0.16);
        }
    }

    /// <summary>In octaves, and a grace note from below when it feels like it.</summary>
    private static void Tell(Song song, double beat, double[] rhythm, int[] tune, int from, int root, int[] tones)
    {
        for (int i = 0; i < rhythm.Length; i++)
        {
            int note = Melody.Note(Key + 24, Melody.Major, tune[(from + i) % tune.Length]);
            if (rhythm[i] % 1 == 0 || i == 0) note = Melody.Snap(note, tones.Select(t => root + t));
            double length = (i + 1 < rhythm.Length ? rhythm[i + 1] : 4) - rhythm[i];
            if (song.Noise.Chance(0.15)) Strike(song, "right", beat + rhythm[i] - 0.08, note - 1, 0.1, 0.3);
            Strike(song, "right", beat + rhythm[i], note, length, 0.62);
            Strike(song, "right", beat + rhythm[i], note + 12, length, 0.4);
        }
    }

    /// <summary>The end of a line: down the keys in one go.</summary>
    private static void Run(Song song, double beat, int root, int[] tones)
    {
        for (int i = 0; i < 7; i++)
            Strike(song, "right", beat + i * 0.5, Between(root + tones[(8 - i) % 4], 84 - i * 3, 96 - i * 3), 0.5, 0.55);
    }

    private static void Roll(Song song, double beat, int root, int[] tones)
    {
        for (int i = 0; i < 8; i++)
        {
            int note = Between(root + tones[i * 3 % 4], 62, 74);
            var plucked = song.Note("banjo", note, 0, () => Pluck(new Noise(note), Hertz(note), 0.35, 0.85, 0.55, 0.08));
            song.Play("banjo", beat + i * 0.5, plucked, i % 4 == 0 ? 0.6 : 0.4);
        }
    }

    private static void Strike(Song song, string hand, double beat, int note, double beats, double level)
    {
        int length = beats > 0.75 ? 2 : beats > 0.3 ? 1 : 0;
        song.Play(hand, beat, song.Note("piano", note, length, () => Honky(note, (length + 1) * 0.26)), level, 0.006);
    }

    /// <summary>Three strings that don't agree.</summary>
    private static float[] Honky(int note, double seconds)
    {
        var sum = new float[(int)((seconds + 0.1) * Sketch.Rate)];
        foreach (double off in (double[])[-0.09, 0.02, 0.11])
        {
            var one = Pluck(new Noise(note * 7 + (int)(off * 100)), Hertz(note + off), seconds, 0.5, 1.7, 0.11);
            for (int i = 0; i < Math.Min(sum.Length, one.Length); i++) sum[i] += one[i] * 0.45f;
        }
        return sum;
    }

    private static int Between(int note, int low, int high)
    {
        while (note < low) note += 12;
        while (note >= high) note -= 12;
        return note;
    }
}
