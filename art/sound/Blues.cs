/*
 * Writes a twelve-bar blues into a Song and hands it back mixed. Compose reads a row of Plan for
 * each round, draws two motifs, and lets Rhythm, Walk and, on every second bar, Lead place sounds
 * by absolute beat; overdrive and placing follow once all rounds are in. The helpers share the
 * Song and its Noise, so one more draw anywhere shifts what is drawn after it.
 */
using static LastOrders.Art.Instruments;

namespace LastOrders.Art;

/// <summary>
/// A slow-burning shuffle for the bar: eight rounds of twelve bars. The band comes in one by one, guitar, organ and reed take
/// turns in front, and the last round is bare again so that the loop begins as it ends.
/// </summary>
internal static class Blues
{
    private const int Key = 45;
    private static readonly int[] Chords = [0, 0, 0, 0, 5, 5, 0, 0, 7, 5, 0, 7];

    private enum Front { Nobody, Guitar, Organ, Reed }

    private static readonly (Front Front, bool Organ, bool Busy)[] Plan =
    [
        (Front.Nobody, false, false), (Front.Guitar, false, true), (Front.Guitar, true, true), (Front.Organ, false, true),
        (Front.Reed, true, true), (Front.Reed, true, true), (Front.Guitar, true, true), (Front.Nobody, true, false),
    ];

    /// <param name="rounds">Of the eight; the last one is always played.</param>
    public static Song Compose(int seed, double tempo = 108, int rounds = 8)
    {
        var song = new Song(tempo, rounds * 48, seed, swing: 0.655);
        for (int round = 0; round < rounds; round++)
        {
            // The final round takes the final row whatever the count: with rounds = 3 the rows are
            // 0, 1 and 7.
            var (front, organ, busy) = Plan[round == rounds - 1 ? ^1 : round];
            // Drawn even when nobody leads. The call serves bars 0, 2, 4 and 6, the answer bars 8
            // and 10.
            var call = Melody.Motif(song.Noise, 0.5, 7);
            var answer = Melody.Motif(song.Noise, 0.6, 8);
            for (int bar = 0; bar < 12; bar++)
            {
                double beat = (round * 12 + bar) * 4;
                int root = Key + Chords[bar];
                Rhythm(song, beat, bar, root, busy);
                Walk(song, beat, bar, root);
                // Third, flat seventh and ninth, an octave up; the root is left to the rhythm
                // guitar and the bass.
                if (organ)
                    foreach (int note in new[] { root + 16, root + 22, root + 26 })
                        song.Play("organ", beat, song.Note("organ", note, 0, () => Organ(Hertz(note), 0.9 * 4 * song.SecondsPerBeat)), 0.35);
                if (front != Front.Nobody && bar % 2 == 0) Lead(song, front, beat, bar, bar >= 8 ? answer : call);
            }
            song.Play("drums", round * 48, song.Note("crash", 0, 0, () => Crash(3)), 0.35);
        }
        song.Overdrive("rhythm", 2.2, 3800, 900);
        song.Overdrive("guitar", 4.5, 4200, 1400);
        song.Place("rhythm", 0.48, -0.35, 0.12);
        song.Place("guitar", 0.40, 0.25, 0.3);
        song.Place("reed", 0.36, 0.15, 0.35);
        song.Place("bass", 0.75, 0, 0.03);
        song.Place("drums", 0.42, 0.2, 0.1);
        song.Place("kick", 0.8, 0, 0.03);
        song.Place("organ", 0.30, 0.4, 0.2);
        return song;
    }

    private static void Rhythm(Song song, double beat, int bar, int root, bool busy)
    {
        for (int quarter = 0; quarter < 4; quarter++)
        {
            // Root and fifth on even quarters, root and sixth on odd ones. The delegate reads half
            // when it runs, and the loop has only one such variable, so it must run before the
            // loop moves on.
            for (int half = 0; half < 2; half++)
                foreach (int note in new[] { root, root + (quarter % 2 == 0 ? 7 : 9) })
                    song.Play("rhythm", beat + quarter + half * 0.5, song.Note("string", note, half,
                        () => Pluck(new Noise(note * 31 + half), Hertz(note), half == 0 ? 0.30 : 0.14, 0.45, 1.1)), half == 0 ? 0.5 : 0.36, 0.003);

            // One draw a quarter picks the variant for ride, snare and brush alike.
            int take = song.Noise.Below(3);
            song.Play("drums", beat + quarter, song.Note("ride", take, 0, () => Ride(take, 1)), 0.8);
            if (busy) song.Play("drums", beat + quarter + 0.5, song.Note("ride", take, 1, () => Ride(take + 4, 0.55)), 0.7);
            if (quarter % 2 == 0) song.Play("kick", beat + quarter, song.Note("kick", 0, 0, Kick), 0.9, 0.001);
            else
                song.Play("drums", beat + quarter, busy ? song.Note("snare", take, 0, () => Snare(take, 1)) : song.Note("brush", take, 0, () => Brush(take, 1)),
                    1.1, 0.002);
        }
        if (bar == 11) song.Play("drums", beat + 3.5, song.Note("snare", 0, 0, () => Snare(0, 1)), 0.6);
    }

    private static void Walk(Song song, double beat, int bar, int root)
    {
        int[] way = bar % 2 == 0 ? [0, 4, 7, 9] : [12, 10, 7, 4];
        for (int quarter = 0; quarter < 4; quarter++)
        {
            // Whole octaves bring the note into 28 to 45. In bar 5 the root is 50, so 50, 48, 45,
            // 42 becomes 38, 36, 45, 42: the line leaps up where folding stops.
            int note = root - 12 + (bar == 11 && quarter == 3 ? 1 : way[quarter]);
            while (note > 45) note -= 12;
            while (note < 28) note += 12;
            song.Play("bass", beat + quarter, song.Note("bass", note, 0, () => Bass(Hertz(note), 0.88 * song.SecondsPerBeat)), 0.9, 0.002);
        }
    }

    private static void Lead(Song song, Front front, double beat, int bar, List<Step> motif)
    {
        foreach (var step in motif)
        {
            // The answer falls silent after beat 5 of its two bars, which leaves room before the
            // next phrase.
            if (bar >= 8 && step.Beat > 5) continue;
            int note = Melody.Note(Key + 24, Melody.Blue, step.Degree);
            double seconds = step.Length * 0.9 * song.SecondsPerBeat;
            if (front == Front.Guitar)
            {
                // Plucked afresh from the song's own noise, so equal notes differ, and the chance
                // of a bend is drawn after it.
                var sound = Pluck(song.Noise, Hertz(note), seconds, 0.6, 2.6, 0.2);
                song.Play("guitar", beat + step.Beat, song.Noise.Chance(0.3) ? Bend(sound) : sound, 0.75);
            }
            else if (front == Front.Organ) song.Play("organ", beat + step.Beat, Organ(Hertz(note), seconds), 0.8);
            else song.Play("reed", beat + step.Beat, Reed(Hertz(note - 12), seconds, 0.55), 0.6, 0.01);
        }
    }
}
