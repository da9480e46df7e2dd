/*
 * Mixes crowd noises in stereo out of single people. Each public method tells Gather how many
 * there are, how long it lasts and what they call; Gather has Somebody voice each person, spreads
 * them from left to right, adds claps or whistles, and then applies echo, level and fades. Calls
 * come from iterators that draw from the person's own Noise while Somebody reads them.
 */
namespace LastOrders.Art;

/// <summary>Many people at once: each one speaks for himself, from his own corner of the room.</summary>
public static class Crowds
{
    private static readonly string[] Yells = ["Y EH1 AH", "W UW1", "HH EY1", "Y AE1", "W OW1", "AO1 R AY1 T", "Y EH1 S"];

    private readonly record struct Call(double At, string Phones, Tone Tone, double Stretch, double Level);

    public static (float[] Left, float[]? Right) Cheer(int take) => Gather(48, 5, take, Cheering, static (left, right) =>
    {
        Clap(left, right, people: 26, until: 4.6);
        for (int i = 0; i < 4; i++) Whistle(left.Noise.Chance(0.5) ? left : right, left.Noise.Range(0.4, 3));
    });

    public static (float[] Left, float[]? Right) Applause(int take) => Gather(14, 5, take, Cheering, static (left, right) =>
        Clap(left, right, people: 40, until: 4.6));

    /// <summary>Slow hands and a few low voices: for him who lost.</summary>
    public static (float[] Left, float[]? Right) LosingClap(int take) => Gather(10, 5, take,
        static n => [new(n.Range(0.2, 2), "OW1", Tone.Casual, n.Range(3, 5), n.Range(0.3, 0.8))], static (left, right) =>
        Clap(left, right, people: 5, until: 4.2, slowest: 1.1, fastest: 1.5));

    public static (float[] Left, float[]? Right) Boo(int take) => Gather(40, 6, take, Booing);

    public static (float[] Left, float[]? Right) Gasp(int take) => Gather(30, 2.2, take, static n =>
        [new(n.Range(0, 0.22), n.Chance(0.6) ? "OW1" : "UW1", n.Chance(0.4) ? Tone.Cheer : Tone.Taunt, n.Range(2.2, 4.5), n.Range(0.4, 1))]);

    /// <summary>
    /// Draws as it is read, so the number of calls also decides what Somebody draws afterwards.
    /// Later yells are weaker: one at 3.6 seconds has 0.53 of its level.
    /// </summary>
    private static IEnumerable<Call> Cheering(Noise noise)
    {
        for (double at = noise.Range(0, 0.45); at < 3.6;)
        {
            double stretch = noise.Range(1.4, 3.4);
            yield return new(at, noise.Pick(Yells), Tone.Cheer, stretch, noise.Range(0.35, 1) * (1 - at * 0.13));
            // The wait grows with the stretch: at 2 the next yell comes 0.8 to 1.7 seconds later.
            // If calls still overlap, they add up.
            at += 0.25 * stretch + noise.Range(0.3, 1.2);
        }
    }

    private static IEnumerable<Call> Booing(Noise noise)
    {
        // No new boo after 4.2 of the six seconds, since a stretch of 7 to 12 makes them long.
        for (double at = noise.Range(0, 0.7); at < 4.2;)
        {
            double stretch = noise.Range(7, 12);
            yield return new(at, noise.Chance(0.5) ? "B UW1" : "B UH1", noise.Chance(0.6) ? Tone.Angry : Tone.Casual, stretch, noise.Range(0.4, 1));
            at += 0.17 * stretch + noise.Range(0.2, 0.7);
        }
    }

    private static (float[] Left, float[]? Right) Gather(
        int people, double seconds, int take, Func<Noise, IEnumerable<Call>> says, Action<Sketch, Sketch>? also = null)
    {
        var voices = new (float[] Samples, double Side)[people];
        // Each person has a seed and a slot of his own, so the order of the threads doesn't change
        // the result. What says does must not touch anything shared.
        Parallel.For(0, people, i => voices[i] = Somebody(new Noise(take * 1000 + i), i, seconds, says));

        Sketch left = new(seconds, take + 5), right = new(seconds, take + 6);
        foreach (var (samples, side) in voices)
        {
            // Equal power: the squares of both shares add up to 1. Side -1 would be all left, and
            // 0 gives 0.71 to each.
            var (sin, cos) = Math.SinCos((side + 1) * Math.PI / 4);
            for (int i = 0; i < samples.Length; i++)
            {
                left.Samples[i] += (float)(samples[i] * cos);
                right.Samples[i] += (float)(samples[i] * sin);
            }
        }
        // Before the echo and the levelling, so that claps and whistles stand in the same room and
        // count for the peak.
        also?.Invoke(left, right);
        Echo(left.Samples, right.Samples);
        // One peak for both sides, or the balance between them would shift. The loudest sample
        // ends at 0.85 before the fades.
        float highest = Math.Max(left.Samples.Max(Math.Abs), right.Samples.Max(Math.Abs));
        for (int i = 0; i < left.Samples.Length; i++)
        {
            left.Samples[i] *= 0.85f / highest;
            right.Samples[i] *= 0.85f / highest;
        }
        return (left.Faded(0.01, 0.25).Samples, right.Faded(0.01, 0.25).Samples);
    }

    private static (float[] Samples, double Side) Somebody(Noise noise, int who, double seconds, Func<Noise, IEnumerable<Call>> says)
    {
        bool woman = noise.Chance(0.35);
        var speaker = new Speaker(woman ? noise.Range(180, 245) : noise.Range(88, 150), woman ? noise.Range(1.1, 1.22) : noise.Range(0.9, 1.06),
            noise.Range(0.04, 0.12), noise.Range(0, 0.1), noise.Range(0.9, 1.1), noise.Next() * 0.4, who * 31 + 7);
        var sketch = new Sketch(seconds);
        foreach (var call in says(noise))
        {
            var voice = Speech.Samples(call.Phones, speaker, call.Tone, who, call.Stretch);
            int start = (int)(call.At * Sketch.Rate);
            for (int i = 0; i < voice.Length; i++)
            {
                int at = start + i;
                // A call that outlasts the sketch is cut here; Gather's fade softens the end.
                if (at >= sketch.Samples.Length) break;
                sketch.Samples[at] += (float)(voice[i] * call.Level);
            }
        }
        sketch.Through(Band.Low, noise.Range(2500, 7000)).Through(Band.High, 140);
        return (sketch.Samples, noise.Range(-0.8, 0.8));
    }

    private static void Echo(float[] left, float[] right)
    {
        // A copy of the middle, taken before the reverb adds to left and right, so that it doesn't
        // feed on its own output.
        var dry = new float[left.Length];
        for (int i = 0; i < dry.Length; i++) dry[i] = (left[i] + right[i]) * 0.5f;
        var room = new Reverb(1.3f, 0.9f, 0.4f);
        room.Add(dry, left, right, 0.6f);
    }

    private static void Clap(Sketch left, Sketch right, int people, double until, double slowest = 3.2, double fastest = 5.2)
    {
        // Times and places are drawn from the left side's noise alone, and each clap goes to both
        // sides at the same moment, in two shares.
        var noise = left.Noise;
        for (int i = 0; i < people; i++)
        {
            double rate = noise.Range(slowest, fastest), hertz = noise.Range(900, 1900), level = 1.3 * noise.Range(0.4, 1);
            var (sin, cos) = Math.SinCos((noise.Range(-0.8, 0.8) + 1) * Math.PI / 4);
            // People stop at different times, up to 1.3 seconds early, so the clapping thins out.
            double end = until - noise.Range(0, 1.3);
            // Nobody keeps time exactly: at four claps a second the gap is 0.23 to 0.27 seconds.
            for (double at = noise.Range(0.1, 0.8); at < end; at += noise.Range(0.93, 1.07) / rate)
                foreach (var (side, share) in new[] { (left, cos), (right, sin) })
                    side.Burst(at, hertz, 1.6, 0.0005, 0.05, level * share).Burst(at, hertz * 2.3, 1, 0.0003, 0.02, level * share * 0.5);
        }
    }

    private static void Whistle(Sketch side, double at)
    {
        double hertz = side.Noise.Range(1900, 2600), length = side.Noise.Range(0.35, 0.6), phase = 0;
        side.Draw(at, length, t =>
        {
            double way = t / length;
            // The phase is summed sample by sample because the pitch moves: it rises from 0.72 to
            // 0.945, steps to 1, and peaks at 1.35. Summing keeps the wave unbroken at that step,
            // but needs one call for each sample, in order.
            phase += 2 * Math.PI * hertz * (way < 0.45 ? 0.72 + 0.5 * way : 1 + 0.35 * Math.Sin((way - 0.45) * 4)) / Sketch.Rate;
            // The root of a half sine starts and ends at zero. It needs way between 0 and 1, as a
            // negative sine has no root.
            return 0.9 * Math.Sqrt(Math.Sin(Math.PI * way)) * (Math.Sin(phase) + 0.12 * side.Noise.White());
        });
    }
}
