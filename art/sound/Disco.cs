using static LastOrders.Art.Instruments;

namespace LastOrders.Art;

/// <summary>For weddings: a kick on every beat, a bass that jumps octaves, strings that mean it, and a tune uncles can hum.</summary>
internal static class Disco
{
    private const int Key = 40; // E

    private static readonly int[] Minor = [0, 3, 7, 10], Major = [0, 4, 7, 11];

    private static readonly (int Root, int[] Chord)[] verse = [(0, Minor), (0, Minor), (5, Minor), (5, Minor), (8, Major), (10, Major), (0, Minor), (0, Minor)];
    private static readonly (int Root, int[] Chord)[] chorus =
        [(8, Major), (10, Major), (3, Major), (0, Minor), (8, Major), (10, Major), (0, Minor), (7, Minor)];

    private static readonly double[] stabs = [0.5, 1.5, 2.25, 3.5];

    public static Song Compose(int seed, double tempo = 118)
    {
        var song = new Song(tempo, 6 * 8 * 4, seed);
        for (int part = 0; part < 6; part++)
        {
            bool isChorus = part % 3 == 2;
            var motif = Melody.Motif(song.Noise, 0.5, 8);
            for (int bar = 0; bar < 8; bar++)
            {
                double beat = (part * 8 + bar) * 4;
                var (root, chord) = (isChorus ? chorus : verse)[bar];
                Beat(song, beat, fill: bar == 7);
                for (int eighth = 0; eighth < 8; eighth++) Low(song, beat + eighth * 0.5, Key + root + (eighth % 2 == 0 ? 0 : 12));
                if (part > 0) foreach (double at in stabs) Stab(song, beat + at, Key + root, chord);
                if (isChorus) Strings(song, beat, Key + root, chord);
                if (part > 0 && bar % 2 == 0) Tell(song, beat, motif, Key + root, chord, isChorus);
            }
        }
        song.Filter("strings", Band.High, 300);
        song.Place("drums", 0.75, 0, 0.04);
        song.Place("hat", 0.36, 0.2, 0.05);
        song.Place("bass", 0.8, 0, 0.02);
        song.Place("keys", 0.42, -0.35, 0.15);
        song.Place("strings", 0.22, 0.3, 0.45);
        song.Place("lead", 0.4, 0.15, 0.3);
        return song;
    }

    private static void Beat(Song song, double bar, bool fill)
    {
        for (int beat = 0; beat < 4; beat++)
        {
            song.Play("drums", bar + beat, song.Note("kick", 0, 0, Kick), 1, 0.001);
            if (beat % 2 == 1) song.Play("drums", bar + beat, song.Note("snare", beat, 0, () => Snare(beat, 0.8)), 0.7, 0.002);
            song.Play("hat", bar + beat, song.Note("hat", beat, 0, () => ClosedHat(beat)), 0.5, 0.002);
            song.Play("hat", bar + beat + 0.5, song.Note("open", beat, 0, () => Ride(beat, 0.5)), 0.9, 0.002);
        }
        if (fill)
            foreach (double at in (ReadOnlySpan<double>)[2.5, 2.75, 3.25, 3.5, 3.75])
                song.Play("drums", bar + at, song.Note("snare", 1, 0, () => Snare(1, 0.8)), 0.45);
    }

    private static void Low(Song song, double beat, int note) =>
        song.Play("bass", beat, song.Note("bass", note, 0, () => Bass(Hertz(note), 0.4 * song.SecondsPerBeat, 0.4)), 0.8, 0.002);

    private static void Stab(Song song, double beat, int root, int[] chord)
    {
        foreach (int tone in chord)
        {
            int note = root + 24 + tone;
            while (note > 76) note -= 12;
            song.Play("keys", beat, song.Note("keys", note, 0, () => ElectricPiano(Hertz(note), 0.22, 0.8)), 0.35);
        }
    }

    private static void Strings(Song song, double beat, int root, int[] chord)
    {
        foreach (int tone in chord)
        {
            int note = root + 36 + tone;
            while (note > 88) note -= 12;
            song.Play("strings", beat, song.Note("strings", note, 0, () => Reed(Hertz(note), 4 * song.SecondsPerBeat, 0.5)), 0.5, 0.012);
        }
    }

    private static void Tell(Song song, double beat, List<Step> motif, int root, int[] chord, bool isLoud)
    {
        foreach (var step in motif)
        {
            int note = Melody.Snap(Melody.Note(Key + 36, Melody.Dorian, step.Degree), chord.Select(tone => root + tone));
            double length = Math.Min(step.Length, 1.5) * song.SecondsPerBeat * 0.8;
            song.Play("lead", beat + step.Beat,
                song.Note("lead", note, (int)(length * 100), () => isLoud ? Reed(Hertz(note), length, 0.8) : Organ(Hertz(note), length)), 0.5, 0.006);
        }
    }
}
