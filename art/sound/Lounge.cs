using static LastOrders.Art.Instruments;

namespace LastOrders.Art;

/// <summary>For the street outside: a walking bass, brushes and an electric piano; vibraphone, then a reed, tell the tune.</summary>
internal static class Lounge
{
    private const int Key = 41;

    private enum Colour { Major, Minor, Seventh }

    private static readonly (int Root, Colour Colour)[] Verse =
    [
        (2, Colour.Minor), (7, Colour.Seventh), (0, Colour.Major), (9, Colour.Seventh),
        (2, Colour.Minor), (7, Colour.Seventh), (0, Colour.Major), (0, Colour.Major),
    ];

    private static readonly (int Root, Colour Colour)[] Bridge =
    [
        (5, Colour.Minor), (10, Colour.Seventh), (3, Colour.Major), (3, Colour.Major),
        (4, Colour.Minor), (9, Colour.Seventh), (2, Colour.Minor), (7, Colour.Seventh),
    ];

    public static Song Compose(int seed)
    {
        var song = new Song(120, 2 * 4 * 8 * 4, seed, swing: 0.64);
        (int, Colour)[][] form = [Verse, Verse, Bridge, Verse];
        int lastBass = Key - 5;
        for (int part = 0; part < 8; part++)
        {
            var chords = form[part % 4];
            var first = Melody.Motif(song.Noise, 0.55, 9);
            var second = Melody.Motif(song.Noise, 0.65, 9);
            for (int bar = 0; bar < 8; bar++)
            {
                double beat = (part * 8 + bar) * 4;
                var (root, colour) = chords[bar];
                int next = Key + (bar < 7 ? chords[bar + 1] : form[(part + 1) % 4][0]).Item1;
                lastBass = Walk(song, beat, Key + root, next, colour, lastBass);
                Brushes(song, beat);
                Comp(song, beat, bar, Key + root, colour);
                if (bar % 2 == 0 && part != 6) Tell(song, beat, bar % 4 == 0 ? first : second, Key + root, colour, reed: part >= 4);
            }
        }
        song.Place("bass", 0.85, -0.05, 0.05);
        song.Place("ride", 0.5, 0.35, 0.12);
        song.Place("brush", 0.5, 0.1, 0.12);
        song.Place("piano", 0.42, -0.35, 0.15);
        song.Place("vibes", 0.5, 0.2, 0.35);
        song.Place("reed", 0.33, 0.15, 0.35);
        return song;
    }

    private static int[] Tones(Colour colour) => colour switch
    {
        Colour.Major => [0, 4, 7, 11, 14],
        Colour.Minor => [0, 3, 7, 10, 14],
        _ => [0, 4, 7, 10, 14],
    };

    private static int Walk(Song song, double beat, int root, int next, Colour colour, int last)
    {
        for (int quarter = 0; quarter < 4; quarter++)
        {
            int note = quarter switch
            {
                0 => root,
                3 => next + (song.Noise.Chance(0.5) ? 1 : -1),
                _ => root + Tones(colour)[quarter + (song.Noise.Chance(0.5) ? 0 : 1)],
            };
            while (note > last + 7) note -= 12;
            while (note < last - 7) note += 12;
            while (note < 28) note += 12;
            while (note > 50) note -= 12;
            last = note;
            int played = note;
            song.Play("bass", beat + quarter, song.Note("bass", note, 0, () => Bass(Hertz(played), 0.9 * song.SecondsPerBeat, 0.14)), 0.95);
        }
        return last;
    }

    private static void Brushes(Song song, double beat)
    {
        for (int quarter = 0; quarter < 4; quarter++)
        {
            int take = quarter;
            song.Play("ride", beat + quarter, song.Note("ride", take, 0, () => Ride(take, take % 2 == 1 ? 1 : 0.7)), 0.8, 0.003);
            if (quarter % 2 == 1)
            {
                song.Play("ride", beat + quarter + 0.5, song.Note("ride", take, 1, () => Ride(take, 0.5)), 0.7);
                song.Play("ride", beat + quarter, song.Note("hat", 0, 0, () => ClosedHat(0)), 0.4);
            }
            song.Play("brush", beat + quarter, song.Note("brush", take, 0, () => Brush(take, take % 2 == 1 ? 0.7 : 0.4)), 0.6, 0.006);
        }
    }

    private static void Comp(Song song, double beat, int bar, int root, Colour colour)
    {
        double[] strokes = bar % 2 == 0 ? [0, 1.5] : song.Noise.Chance(0.5) ? [0.5, 2.5] : [1.5, 3.5];
        foreach (double stroke in strokes)
            foreach (int tone in Tones(colour)[1..])
            {
                int note = root + 12 + tone, length = stroke == 0 ? 1 : 0;
                while (note > 67) note -= 12;
                while (note < 52) note += 12;
                int played = note;
                song.Play("piano", beat + stroke, song.Note("piano", note, length, () => ElectricPiano(Hertz(played), length == 1 ? 0.9 : 0.35, 0.45)), 0.42,
                    0.006);
            }
    }

    /// <summary>Strong beats rest on the chord, the others on its scale.</summary>
    private static void Tell(Song song, double beat, List<Step> motif, int root, Colour colour, bool reed)
    {
        int[] scale = colour switch { Colour.Major => Melody.Major, Colour.Minor => Melody.Dorian, _ => Melody.Mixolydian };
        foreach (var step in motif)
        {
            int note = Melody.Note(Key + 24, Melody.Major, step.Degree);
            note = Melody.Snap(note, (step.Beat % 1 == 0 ? Tones(colour) : scale).Select(t => root + t));
            if (reed) song.Play("reed", beat + step.Beat, Reed(Hertz(note), step.Length * 0.85 * song.SecondsPerBeat, 0.5), 0.5, 0.01);
            else song.Play("vibes", beat + step.Beat, song.Note("vibes", note, 0, () => Vibraphone(Hertz(note))), 0.6, 0.008);
        }
    }
}
