using static LastOrders.Art.Instruments;

namespace LastOrders.Art;

/// <summary>For behind closed doors: a bass that takes its time, an organ off the beat, and a lot of echo.</summary>
internal static class Dub
{
    private const int Key = 38; // D
    private const int Parts = 4;

    private static readonly int[] Minor = [0, 3, 7], Major = [0, 4, 7];
    private static readonly (int Root, int[] Chord)[] verse =
        [(0, Minor), (0, Minor), (-2, Major), (-2, Major), (0, Minor), (0, Minor), (5, Minor), (7, Minor)];
    private static readonly (double At, int Step)[] line = [(0, 0), (0.75, 0), (1.5, 7), (2, 10), (2.75, 7), (3.5, 3)];

    public static Song Compose(int seed, double tempo = 74)
    {
        var song = new Song(tempo, Parts * 8 * 4, seed, swing: 0.56);
        for (int part = 0; part < Parts; part++)
        {
            var motif = Melody.Motif(song.Noise, 0.25, 7);
            for (int bar = 0; bar < 8; bar++)
            {
                double beat = (part * 8 + bar) * 4;
                var (root, chord) = verse[bar];
                song.Play("drums", beat + 2, song.Note("kick", 0, 0, Kick), 1);
                song.Play("drums", beat + 2, song.Note("snare", 0, 0, () => Snare(0, 0.5)), 0.5);
                for (int eighth = 0; eighth < 8; eighth++)
                    song.Play("hat", beat + eighth * 0.5, song.Note("hat", eighth % 4, 0, () => ClosedHat(eighth % 4)), eighth % 2 == 0 ? 0.25 : 0.5);
                if (bar % 4 != 3) foreach (var (at, step) in line) Low(song, beat + at, Key + root + step);
                foreach (double at in (ReadOnlySpan<double>)[1, 3]) Skank(song, beat + at, Key + root, chord);
                if (part > 0 && bar % 4 == 2) Tell(song, beat, motif, Key + root, chord);
            }
        }
        song.Place("drums", 0.7, 0, 0.2);
        song.Place("hat", 0.3, 0.3, 0.2);
        song.Place("bass", 1, 0, 0);
        song.Place("organ", 0.4, -0.3, 0.5);
        song.Place("lead", 0.34, 0.25, 0.8);
        return song;
    }

    private static void Low(Song song, double beat, int note) =>
        song.Play("bass", beat, song.Note("bass", note, 0, () => Bass(Hertz(note), 0.6 * song.SecondsPerBeat, 0.1)), 0.9);

    private static void Skank(Song song, double beat, int root, int[] chord)
    {
        foreach (int tone in chord) song.Play("organ", beat, song.Note("organ", root + 24 + tone, 0, () => Organ(Hertz(root + 24 + tone), 0.12)), 0.5);
    }

    private static void Tell(Song song, double beat, List<Step> motif, int root, int[] chord)
    {
        foreach (var step in motif)
        {
            int note = Melody.Snap(Melody.Note(Key + 36, Melody.Dorian, step.Degree), chord.Select(tone => root + tone));
            song.Play("lead", beat + step.Beat, song.Note("lead", note, 0, () => Reed(Hertz(note), 0.5, 0.4)), 0.5, 0.01);
        }
    }
}
