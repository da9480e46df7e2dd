/*
 * Composes a bossa of six parts, eight bars each, in the order verse, verse, bridge, twice over.
 * For each bar Compose sends the chord to Low for the bass, to Strum for the guitar and, from the
 * second part on, to Tell for the vibraphone, while it lays the brushes itself. They all write
 * into one Song by absolute beat, and the mix is set at the end.
 */
using static LastOrders.Art.Instruments;

namespace LastOrders.Art;

/// <summary>
/// From a store's ceiling: a plucked guitar that never quite meets the beat, a soft bass, brushes, and a vibraphone that has seen the offers.
/// </summary>
internal static class Bossa
{
    private const int Key = 45;

    /// <summary>
    /// Steps above the chord's root. The root itself is missing: the bass has it, and Tell adds it
    /// again.
    /// </summary>
    private static readonly int[] Major = [4, 7, 11, 14], Minor = [3, 7, 10, 14], Seventh = [4, 7, 10, 14];

    private static readonly (int Root, int[] Chord)[] verse =
        [(0, Major), (0, Major), (2, Seventh), (2, Seventh), (2, Minor), (7, Seventh), (0, Major), (1, Seventh)];

    private static readonly (int Root, int[] Chord)[] bridge =
        [(5, Major), (5, Major), (5, Minor), (10, Seventh), (4, Minor), (9, Seventh), (2, Minor), (7, Seventh)];

    /// <summary>
    /// Beats of the guitar's strokes, for even and for odd bars.
    /// </summary>
    private static readonly double[][] strokes = [[0, 1, 2.5, 3.5], [0.5, 1.5, 2.5, 3]];

    public static Song Compose(int seed, double tempo = 126)
    {
        var song = new Song(tempo, 6 * 8 * 4, seed);
        for (int part = 0; part < 6; part++)
        {
            var chords = part % 3 == 2 ? bridge : verse;
            var motif = Melody.Motif(song.Noise, 0.45, 9);
            for (int bar = 0; bar < 8; bar++)
            {
                double beat = (part * 8 + bar) * 4;
                var (root, chord) = chords[bar];
                foreach (var (at, step) in (ReadOnlySpan<(double, int)>)[(0, 0), (1.5, 7), (2, 7), (3.5, 0)]) Low(song, beat + at, Key + root + step);
                foreach (double at in strokes[bar % 2]) Strum(song, beat + at, Key + root, chord);
                for (int eighth = 0; eighth < 8; eighth++)
                {
                    // Take 0 falls on the first and third beat, and is the stronger one.
                    int take = eighth % 4;
                    song.Play("brush", beat + eighth * 0.5, song.Note("brush", take, 0, () => Brush(take, take == 0 ? 0.6 : 0.3)), 0.5);
                }
                if (part > 0 && bar % 2 == 0) Tell(song, beat, motif, Key + root, chord);
            }
        }
        song.Place("bass", 0.8, 0, 0.05);
        song.Place("guitar", 0.55, -0.3, 0.2);
        song.Place("brush", 0.4, 0.25, 0.1);
        song.Place("vibes", 0.5, 0.25, 0.35);
        return song;
    }

    /// <summary>
    /// Folds downwards only, as its notes start at 45 or above: root 10 with its fifth is 62, then
    /// 50, then 38.
    /// </summary>
    private static void Low(Song song, double beat, int note)
    {
        while (note > 48) note -= 12;
        song.Play("bass", beat, song.Note("bass", note, 0, () => Bass(Hertz(note), 0.8 * song.SecondsPerBeat, 0.12)), 0.9);
    }

    private static void Strum(Song song, double beat, int root, int[] chord)
    {
        foreach (int tone in chord)
        {
            // Folding at 71 turns the chord over instead of moving it up: on root 5 the major
            // tones 66, 69, 73, 76 become 66, 69, 61, 64.
            int note = root + 12 + tone;
            while (note > 71) note -= 12;
            song.Play("guitar", beat, song.Note("guitar", note, 0, () => Pluck(song.Noise, Hertz(note), 0.6, 0.35, 0.7)), 0.4, 0.007);
        }
    }

    private static void Tell(Song song, double beat, List<Step> motif, int root, int[] chord)
    {
        foreach (var step in motif)
        {
            // The chord is that of the bar where the motif starts, also for steps that reach into
            // the next bar.
            int note = Melody.Snap(Melody.Note(Key + 24, Melody.Major, step.Degree), chord.Append(0).Select(tone => root + tone));
            song.Play("vibes", beat + step.Beat, song.Note("vibes", note, 0, () => Vibraphone(Hertz(note))), 0.55, 0.01);
        }
    }
}
