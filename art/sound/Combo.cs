/*
 * Turns a table of rows, chords and sound names into a whole Song. Compose works out how many
 * eight-bar parts are needed, walks through them in the order of Part, and goes through each bar
 * letter by letter with Drum and Accompany, while Lead lays a tune over two bars at a time.
 * Pitched sounds come from Sound, which picks an instrument by name and builds the electronic ones
 * with Wave. The five rows of a Combo must be equally long, because the length of Kick sets the
 * bar and the same index reads the others.
 */
using static LastOrders.Art.Instruments;

namespace LastOrders.Art;

/// <summary>
/// One small band that plays in many manners. Its rows are a bar each, x strong and o soft; in the bass 1 is the root, 3 the third, 5 the
/// fifth, 7 the seventh and 8 the octave. What tells two stations apart is, in this order: the drums, the tempo, the lead's sound, the off-beats.
/// </summary>
/// <param name="Bridge">The chords of its eight bars in the middle, in steps above the key, like <paramref name="Chords"/>.</param>
internal sealed record Combo(
    double Tempo, double Swing, int Key, int[] Scale, int[] Chords, int[] Bridge, string Kick, string Snare, string Hat,
    string Bass, string BassSound, string Comp, string CompSound, string LeadSound, double Busy, double Drive = 0)
{
    /// <summary>
    /// The least a song lasts; Compose rounds up to whole parts.
    /// </summary>
    private const double Shortest = 92;     // seconds
    private const int Bars = 8;             // of a part
    private const double Beats = 0.25;      // of a letter

    /// <summary>
    /// Third looks for a 4 in the scale. Of these only five has one, so what is built on it gets
    /// major chords.
    /// </summary>
    private static readonly int[] minor = [0, 2, 3, 5, 7, 8, 10], harmonic = [0, 2, 3, 5, 7, 8, 11], five = [0, 2, 4, 7, 9], darkFive = [0, 3, 5, 7, 10];

    /// <summary>Hard rock: driven fifths.</summary>
    public static readonly Combo Rust =
        new(146, .5, 40, darkFive, [0, 0, 3, 5, 0, 0, 10, 5], [8, 8, 10, 10, 8, 8, 7, 7], "x...o.x.x...o...", "....x.......x..o", "x.x.x.x.x.x.x.x.",
        "1.1.1.1.1.1.1.1.", "pick", "x.oox.oox.xxo.o.", "power", "screamer", .6, Drive: 9);

    /// <summary>Surf: a trembling guitar, and more sun than anybody needs.</summary>
    public static readonly Combo Breaker =
        new(166, .5, 40, harmonic, [0, 0, 5, 0, 8, 7, 0, 7], [5, 5, 0, 0, 8, 8, 7, 7], "x.....x.x.......", "....x..x....x...", "x.x.x.x.x.x.x.x.",
        "1.1.5.5.8.8.5.5.", "pick", "x...x...x...x...", "spring", "spring", .7);

    /// <summary>Funk: everything on the sixteenths, and the brass answers.</summary>
    public static readonly Combo Strut =
        new(102, .56, 40, Melody.Dorian, [0, 0, 0, 5], [8, 10, 8, 10, 8, 10, 7, 7], "x..x......x..x..", "....x..o.o..x..o", "xoxoxoxoxoxoxoxo",
        "1..8..1.5.7..8..", "slap", "..x..x.x..x..x.x", "clav", "brass", .5);

    /// <summary>Machines after dark: a running bass and a snare that is cut off.</summary>
    public static readonly Combo Midnight =
        new(88, .5, 45, minor, [0, 8, 3, 10], [5, 5, 0, 0, 8, 8, 10, 10], "x.......x..x....", "....g.......g...", "x.x.x.x.x.x.x.x.",
        "1111111111111111", "saw", "x...............", "pad", "arp", .9);

    /// <summary>What a machine plays that wants coins.</summary>
    public static readonly Combo Arcade =
        new(152, .5, 48, five, [0, 9, 5, 7], [2, 2, 7, 7, 4, 4, 9, 7], "x...x...x...x...", "..n...n...n...n.", "................",
        "1.8.1.8.1.8.1.8.", "square", "xxxxxxxxxxxxxxxx", "blip", "square", .7);

    /// <summary>A jig in three, for people who can't stand straight on land either.</summary>
    public static readonly Combo Harbour =
        new(168, .5, 43, Melody.Dorian, [0, 0, 10, 10, 0, 0, 10, 0], [3, 3, 10, 10, 5, 5, 7, 7], "x...........", "....o...o...", "............",
        "1...........", "tuba", "....x...x...", "squeeze", "whistle", .6);

    /// <summary>
    /// In playing order: Compose casts the part's number, modulo 7, to this. A new member needs
    /// that 7 changed too.
    /// </summary>
    private enum Part { Groove, Tune, Answer, Bridge, OtherTune, OtherAnswer, Break }

    /// <summary>
    /// Sixteen letters make four beats, twelve make three.
    /// </summary>
    private double BarBeats => Kick.Length * Beats;

    /// <summary>Major, as far as this scale has one.</summary>
    private int Third => Scale.Contains(4) ? 4 : 3;

    public Song Compose(int seed)
    {
        // At tempo 88 a part of 32 beats takes 21.8 seconds, so five parts are needed and the song
        // ends with OtherTune. At 146 it takes 13.15, and seven parts make one full circle.
        int parts = (int)Math.Ceiling(Shortest / (Bars * BarBeats * 60 / Tempo));
        var song = new Song(Tempo, (int)(parts * Bars * BarBeats), seed, Swing);
        // Tunes 0 and 1 belong to the first pair of parts, 2 and 3 to the second. The last
        // argument is 8, 8, 9, 9.
        var tunes = Enumerable.Range(0, 4).Select(i => Melody.Motif(song.Noise, Busy, 8 + i / 2)).ToArray();
        for (int bar = 0; bar < parts * Bars; bar++)
        {
            var part = (Part)(bar / Bars % 7);
            var chords = part == Part.Bridge ? Bridge : Chords;
            // The bar counts from the start of the song, so a chord row begins anew with each part
            // only if its length divides eight.
            int root = Key + chords[bar % chords.Length];
            // Keeps the root within five steps below and six above the key: a chord of 10 becomes
            // -2.
            if (root - Key > 6) root -= 12;
            double beat = bar * BarBeats;
            bool drummerRests = part == Part.Break && bar % Bars < 4, fills = bar % Bars == Bars - 1;
            for (int step = 0; step < Kick.Length; step++)
            {
                if (!drummerRests) Drum(song, beat + step * Beats, step, fills && step >= Kick.Length * 3 / 4, half: part == Part.Bridge);
                Accompany(song, beat + step * Beats, step, root);
            }
            // Two bars of one tune, then two of the other in the answering parts. Groove, Bridge
            // and Break get -1 and have no lead.
            int tune = part switch { Part.Tune => 0, Part.Answer => bar / 2 % 2, Part.OtherTune => 2, Part.OtherAnswer => 2 + bar / 2 % 2, _ => -1 };
            if (tune >= 0 && bar % 2 == 0) Lead(song, beat, tunes[tune], root);
        }
        if (CompSound == "power") song.Overdrive("comp", Drive, 4300, 900);
        if (LeadSound == "screamer") song.Overdrive("lead", Drive, 4800, 1400);
        song.Place("kick", 0.85, 0, 0.02);
        song.Place("drums", 0.5, 0.15, 0.1);
        song.Place("bass", 0.7, 0, 0.02);
        song.Place("comp", CompSound == "power" ? 0.5 : 0.42, -0.35, CompSound is "spring" or "pad" ? 0.45 : 0.1);
        song.Place("lead", 0.5, 0.25, LeadSound == "spring" ? 0.5 : 0.2);
        return song;
    }

    /// <param name="half">In the bridge he only marks the bar.</param>
    private void Drum(Song song, double at, int step, bool fill, bool half)
    {
        // Variants go by the step, not by chance, so a bar has the same ones each time.
        int take = step % 3;
        if (Kick[step] != '.' && !(half && step > 0)) song.Play("kick", at, song.Note("kick", 0, 0, Instruments.Kick), Kick[step] == 'x' ? 0.9 : 0.5, 0.001);
        // A fill beats the bridge's silence, and both beat the row. Of sixteen letters a fill
        // strikes 12 and 14, of twelve only 10.
        char stroke = fill && step % 2 == 0 ? 'x' : half && step < Snare.Length / 2 ? '.' : Snare[step];
        var hit = stroke switch
        {
            'x' or 'o' => song.Note("snare", take, 0, () => Instruments.Snare(take, 1)),
            'g' => song.Note("gate", take, 0, () => new Sketch(0.36, take + 4).Strike(0, 175, 0.3, 0.7).Draw(0, 0.3, _ => 0.5 * song.Noise.White()).Samples),
            'n' => song.Note("noise", take, 0, () => new Sketch(0.07, take + 4).Draw(0, 0.06, t => 0.4 * song.Noise.White() * (1 - t / 0.06)).Samples),
            _ => null,
        };
        if (hit is not null) song.Play("drums", at, hit, stroke == 'o' ? 0.45 : 0.95, 0.002);
        if (Hat[step] != '.') song.Play("drums", at, song.Note("hat", take, 0, () => ClosedHat(take)), Hat[step] == 'x' ? 0.6 : 0.3, 0.002);
    }

    private void Accompany(Song song, double at, int step, int root)
    {
        const int Lowest = 28;
        if (Bass[step] != '.')
        {
            // A 7 is always the flat seventh, whatever the scale. Letters not listed here, 1 among
            // them, give the root.
            int note = root - 12 + (Bass[step] switch { '3' => Third, '5' => 7, '7' => 10, '8' => 12, _ => 0 });
            // One octave is enough for keys from 33 up: with key 40 and a chord of 7 the root is
            // 35, the bass 23, and then 35.
            if (note < Lowest) note += 12;
            song.Play("bass", at, Sound(song, BassSound, note, Until(Bass, step) * 0.92), 0.9, 0.002);
        }
        // The bass must come before this, for it plays on steps where the chords rest.
        if (Comp[step] == '.') return;
        // Driven fifths leave the third out. The blip plays one tone a step, root, third, fifth;
        // sixteen is no multiple of three, so the root sounds twice across the bar line.
        int[] chord = CompSound switch
        {
            "power" => [0, 7, 12],
            "blip" => [12 + (step % 3) switch { 0 => 0, 1 => Third, _ => 7 }],
            _ => [0, Third, 7, 12],
        };
        // Only pads and driven fifths ring until the next letter; the others are struck short.
        double length = CompSound is "pad" or "power" ? Until(Comp, step) : 0.3;
        foreach (int tone in chord) song.Play("comp", at, Sound(song, CompSound, root + 12 + tone, length), Comp[step] == 'x' ? 0.5 : 0.28, 0.003);
    }

    private void Lead(Song song, double beat, List<Step> tune, int root)
    {
        foreach (var step in tune)
        {
            // Cuts what would run into the next tune: in three-beat bars, steps from beat 6 on.
            if (step.Beat >= 2 * BarBeats) continue;
            int note = Melody.Note(Key + 24, Scale, step.Degree);
            // Steps on even beats go to the triad of the bar where the tune starts; the others
            // keep the scale's note, even against the chord.
            if (step.Beat % 2 == 0) note = Melody.Snap(note, [root, root + Third, root + 7]);
            song.Play("lead", beat + step.Beat, Sound(song, LeadSound, note, step.Length * 0.9), 0.6, LeadSound is "square" or "arp" ? 0 : 0.008);
        }
    }

    /// <summary>Beats until the next letter.</summary>
    private static double Until(string row, int step)
    {
        // In "1..8" the first letter lasts three, 0.75 beats. The last letter of a row lasts to
        // the row's end and doesn't look into the next bar.
        int next = row.AsSpan(step + 1).IndexOfAnyExcept('.');
        return (next < 0 ? row.Length - step : next + 1) * Beats;
    }

    /// <summary>
    /// The length goes into the third argument in whole twentieths of a beat, cut off: 0.23 beats
    /// give 4. An unknown name throws only when the delegate runs.
    /// </summary>
    private static float[] Sound(Song song, string name, int note, double beats) => song.Note(name, note, (int)(beats * 20), () =>
    {
        double hertz = Hertz(note), seconds = beats * song.SecondsPerBeat;
        // Seeded by the note alone, so a pitch has the same grain each time and the song's noise
        // isn't moved on.
        var noise = new Noise(note * 31 + 7);
        // Power and screamer are the same string here; Compose's overdrive sets them apart. The
        // tanh ones are held below 0.7. In the pad three saws half a percent apart beat slowly
        // against each other.
        return name switch
        {
            "pick" => Instruments.Bass(hertz, seconds, 0.5),
            "slap" => [.. Pluck(noise, hertz, seconds, 0.85, 1.2, 0.05).Select(static x => (float)Math.Tanh(x * 2.2) * 0.7f)],
            "clav" => [.. Pluck(noise, hertz, 0.12, 0.95, 0.8, 0.07).Select(static x => (float)Math.Tanh(x * 2) * 0.7f)],
            "tuba" => Reed(hertz, seconds * 0.7, 0.1),
            "brass" => Reed(hertz, seconds * 0.8, 0.95),
            "power" or "screamer" => Pluck(noise, hertz, seconds, 0.55, 3, 0.2),
            "spring" => Tremble(Pluck(noise, hertz, seconds, 0.72, 1.5, 0.08), 0.55, 13),
            "saw" => Wave(hertz, seconds, static (p, t) => Saw(p, 1 + 9 * Math.Exp(-t / 0.08)), 0.002, 0.02),
            "pad" => Wave(hertz, seconds, static (p, _) => 0.35 * (Saw(p, 5) + Saw(p * 1.005, 5) + Saw(p * 0.995, 5)), 0.25, 0.4),
            "arp" => Wave(hertz, Math.Min(seconds, 0.25), static (p, t) => Saw(p, 10 * Math.Exp(-t / 0.1)), 0.002, 0.1),
            "square" => Wave(hertz, seconds, static (p, _) => Square(p), 0.001, 0.005),
            "blip" => Wave(hertz, 0.05, static (p, _) => Square(p), 0.001, 0.005),
            "squeeze" => Wave(hertz, seconds, static (p, _) => 0.3 * (Saw(p, 9) + Saw(p * 1.008, 9)), 0.02, 0.03),
            "whistle" => Wave(hertz * 2, seconds, (p, t) => Math.Sin(2 * Math.PI * p + 0.25 * Math.Sin(2 * Math.PI * 5.2 * t)) + 0.1 * noise.White(), 0.05,
                0.06),
            _ => throw new ArgumentException($"The band has no '{name}'."),
        };
    });

    /// <summary>
    /// High for a quarter of the turn. The low side is -0.33 so that the mean stays near zero: 0.25
    /// - 0.75 * 0.33 = 0.0025.
    /// </summary>
    private static double Square(double phase) => 0.4 * (phase % 1 < 0.25 ? 1 : -0.33);

    /// <summary>A saw of a few harmonics: fewer are duller, and none is above what can be heard.</summary>
    private static double Saw(double phase, double bright)
    {
        double sum = 0;
        // The top harmonic fades with the fraction, so brightness can glide without steps: 2.5
        // gives the first two in full and half of the third. Below 1 the fundamental fades too.
        for (int h = 1; h <= 14 && bright - h + 1 > 0; h++) sum += Math.Min(1, bright - h + 1) / h * Math.Sin(2 * Math.PI * phase * h);
        return 0.55 * sum;
    }

    /// <summary>
    /// Shape gets the phase in turns and the time in seconds. The note holds for its seconds and
    /// then falls in a straight line over release, which comes on top of them. Attack must be above
    /// zero, as time is divided by it.
    /// </summary>
    private static float[] Wave(double hertz, double seconds, Func<double, double, double> shape, double attack, double release) =>
        new Sketch(seconds + release).Draw(0, seconds + release, t =>
            0.6 * shape(hertz * t, t) * Math.Min(1, t / attack) * (t > seconds ? Math.Max(0, 1 - (t - seconds) / release) : 1)).Samples;

    /// <summary>
    /// Changes the array it is given and returns the same one. With depth 0.55 the loudness swings
    /// between 0.45 and 1.
    /// </summary>
    private static float[] Tremble(float[] note, double depth, double hertz)
    {
        for (int i = 0; i < note.Length; i++) note[i] *= (float)(1 - depth * (0.5 + 0.5 * Math.Sin(2 * Math.PI * hertz * i / Sketch.Rate)));
        return note;
    }
}
