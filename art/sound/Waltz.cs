using static LastOrders.Art.Instruments;

namespace LastOrders.Art;

/// <summary>A fairground organ: pipes, bells, a drum that never tires, and a tune that goes round and round.</summary>
internal static class Waltz
{
    private const int Key = 48;

    private const string First = "C C G7 G7 G7 G7 C C C C7 F F Fm C G7 C", Second = "F F C C G7 G7 C C7 F F#d C A7 D7 G7 C C";

    /// <summary>What the pipes do in two bars: strides of a third, then either a run or one long note.</summary>
    private static readonly double[][] rhythms = [[0, 1, 2, 3], [0, 0.5, 1, 1.5, 2, 2.5, 3], [0, 2, 3, 5], [0, 1, 2, 3, 4, 5]];

    public static Song Compose(int seed, double tempo = 178)
    {
        string[] form = [First, First, Second, First, Second, First];
        var song = new Song(tempo, form.Length * 16 * 3, seed);
        for (int part = 0; part < form.Length; part++)
        {
            string[] chords = form[part].Split(' ');
            int[] tune = [.. Enumerable.Range(0, 8).Select(_ => song.Noise.Below(5) + 2)];
            for (int bar = 0; bar < 16; bar++)
            {
                double beat = (part * 16 + bar) * 3;
                var (root, tones) = Read(chords[bar]);
                Turn(song, beat, root, tones, loud: part % 2);
                if (bar % 2 == 0) Pipe(song, beat, rhythms[(bar / 2 + part) % 4], tune, bar, root, tones, bells: part > 1);
            }
        }
        song.Place("bass", 0.7, -0.2, 0.1);
        song.Place("chords", 0.42, 0.2, 0.15);
        song.Place("pipes", 0.62, 0, 0.25);
        song.Place("bells", 0.3, 0.4, 0.3);
        song.Place("drum", 0.45, -0.1, 0.12);
        return song;
    }

    private static (int Root, int[] Tones) Read(string chord) => chord == "F#d" ? (Key + 6, [0, 3, 6, 9])
        : (Key + Melody.Major["CDEFGAB".IndexOf(chord[0])], chord[1..] switch { "m" => [0, 3, 7], "7" => [0, 4, 7, 10], _ => [0, 4, 7] });

    /// <summary>One low, two high.</summary>
    private static void Turn(Song song, double beat, int root, int[] tones, int loud)
    {
        int low = root > Key + 5 ? root - 24 : root - 12;
        song.Play("bass", beat, song.Note("bass", low, 0, () => Organ(Hertz(low), 0.9 * song.SecondsPerBeat)), 0.9);
        song.Play("drum", beat, song.Note("kick", 0, 0, Kick), 0.6);
        for (int k = 1; k < 3; k++)
        {
            foreach (int tone in tones)
            {
                int note = root + tone > Key + 19 ? root + tone : root + tone + 12;
                song.Play("chords", beat + k, song.Note("chords", note, 0, () => Reed(Hertz(note), 0.35 * song.SecondsPerBeat, 0.5)), 0.32);
            }
            song.Play("drum", beat + k, song.Note("snare", k, loud, () => Snare(k, 0.3 + 0.3 * loud)), 0.28);
        }
    }

    private static void Pipe(Song song, double beat, double[] rhythm, int[] tune, int bar, int root, int[] tones, bool bells)
    {
        for (int i = 0; i < rhythm.Length; i++)
        {
            double length = (i + 1 < rhythm.Length ? rhythm[i + 1] : 6) - rhythm[i];
            int degree = tune[(bar / 2 + i) % tune.Length] + (i % 2 == 0 ? 0 : 2);
            int note = Melody.Note(Key + 24, Melody.Major, degree);
            if (length >= 1) note = Melody.Snap(note, tones.Select(tone => root + tone)); // in a run any note will do
            int held = (int)(length * 4);
            song.Play("pipes", beat + rhythm[i], song.Note("pipes", note, held, () => Reed(Hertz(note), length * 0.85 * song.SecondsPerBeat, 0.8)), 0.5);
            song.Play("pipes", beat + rhythm[i], song.Note("flute", note + 12, held, () => Organ(Hertz(note + 12), length * 0.8 * song.SecondsPerBeat)), 0.35);
            if (bells) song.Play("bells", beat + rhythm[i], song.Note("bells", note + 24, 0, () => Vibraphone(Hertz(note + 24))), 0.4);
        }
    }
}
