namespace LastOrders.Art;

/// <summary>The guests who look on: the same readers as the patrons, many at once, each from his own corner.</summary>
public static class Onlookers
{
    private static readonly string[] pains = ["Ooh!", "Oh!", "Ouch!", "Ow!", "Whoa!", "Ooh!"], joys = ["Yeah!", "Yes!", "Wow!", "Nice one!", "Woo!", "Yeah!"];

    /// <summary>By the names of their files.</summary>
    public static IEnumerable<(string Name, Func<(float[] Left, float[] Right)> Make)> All(Dictionary<string, List<Written>> script)
    {
        for (int i = 1; i <= 4; i++)
        {
            int take = i;
            yield return ($"Crowd_Ooh{i}", () => Shout(take, people: 7, seconds: 1.9, pains, drawn: 1.6, spread: 0.25));
            yield return ($"Crowd_BigOoh{i}", () => Shout(take + 10, people: 26, seconds: 2.8, pains, drawn: 2.8, spread: 0.3));
            yield return ($"Crowd_Yeah{i}", () => Shout(take + 20, people: 24, seconds: 3.8, joys, drawn: 2.2, spread: 0.7, again: 1));
        }
        yield return ("Crowd_Cheer",
            () => Shout(31, people: 48, seconds: 5, joys, drawn: 2.4, spread: 0.45, again: 0.9, hands: new Hands(26, Share: 0.8, Whistles: 4)));
        yield return ("Crowd_Applause", () => Shout(32, people: 14, seconds: 5, joys, drawn: 2, spread: 0.45, again: 1.2, hands: new Hands(40, Share: 2.5)));
        yield return ("Crowd_LosingClap",
            () => Shout(33, people: 5, seconds: 5, ["Oh."], drawn: 2, spread: 2, mood: "groaning", hands: new Hands(5, Share: 2, Slowest: 1.1, Fastest: 1.5)));
        yield return ("Crowd_Boo", () => Shout(34, people: 40, seconds: 6, ["Boo!"], drawn: 4.5, spread: 0.7, again: 1.6, mood: "threatening"));
        for (int i = 1; i <= 2; i++)
        {
            int take = i;
            yield return ($"Crowd_Gasp{i}", () => Shout(take + 34, people: 30, seconds: 2.2, ["Oh!", "Ooh!"], drawn: 1.8, spread: 0.22, mood: "scared"));
        }
        foreach (var (place, guests) in Cast.Places)
        {
            var talk = guests.SelectMany(name => script[name]).Where(static line => line.Occasion == "Casual").ToArray();
            yield return ("Murmur_" + place, () => Murmur(Cast.Places.Keys.ToList().IndexOf(place) + 77, talk));
        }
    }

    /// <summary>All at once, as people do who saw the same thing.</summary>
    /// <param name="drawn">How much longer than usual the last vowel is.</param>
    /// <param name="again">Seconds until one calls again; 0 is once.</param>
    private static (float[], float[]) Shout(int take, int people, double seconds, string[] words, double drawn, double spread,
        double again = 0, string mood = "shouting", Hands? hands = null) =>
        Gather(take, people, seconds, loops: false, noise =>
        {
            var tone = Mood.All[mood];
            double higher = tone.Pitch / Mood.All["shouting"].Pitch;
            List<(double, string, Mood)> calls = [];
            for (double at = 0.05 + spread * noise.Next() * noise.Next(); at < seconds - 1.2 && (calls.Count == 0 || again > 0);
                at += again * noise.Range(0.7, 1.3))
                calls.Add((at, noise.Pick(words),
                    tone with
                    {
                        Pitch = higher * noise.Range(1.2, 1.7),
                        Last = drawn * noise.Range(0.7, 1.2),
                        Fall = noise.Range(3, 8),
                        Effort = tone.Effort * noise.Range(0.5, 1),
                    }));
            return calls;
        }, hands);

    /// <summary>Real sentences, too many to follow: a loop of 24 s.</summary>
    private static (float[], float[]) Murmur(int take, Written[] talk) => Gather(take, 16, 24, loops: true, noise =>
    {
        List<(double, string, Mood)> said = [];
        for (double at = noise.Range(0, 24), end = at + 22; at < end; at += noise.Range(2.5, 8))
        {
            var line = noise.Pick(talk);
            said.Add((at, line.Text, Mood.All[line.Mood] with { Effort = 0.45 }));
        }
        return said;
    });

    private static (float[], float[]) Gather(int take, int people, double seconds, bool loops,
        Func<Noise, IEnumerable<(double At, string Text, Mood Mood)>> says, Hands? hands = null)
    {
        // the reader works on one thread only, so everything is read first
        var guests = Enumerable.Range(0, people).Select(i =>
        {
            var noise = new Noise(take * 1000 + i);
            var person = Somebody(noise);
            return (noise, person, calls: says(noise).Select(c => (c.At, c.Mood, Asks: c.Text.EndsWith('?'), Read: Reader.Read(c.Text, person.Reader)))
                .ToArray());
        }).ToArray();
        int length = (int)(seconds * AudioClip.Rate);
        var (left, right, dry) = (new float[length], new float[length], new float[length]);
        var heard = guests.AsParallel().AsOrdered().Select(guest =>
        {
            var mine = new Sketch(seconds);
            foreach (var (at, mood, asks, read) in guest.calls)
            {
                var (samples, _) = new Throat(guest.person, mood, guest.noise.Below(9999)).Say(read, asks);
                float level = (float)guest.noise.Range(0.35, 1);
                int start = (int)(at * AudioClip.Rate);
                for (int i = 0; i < 2 * samples.Length - 2 && (loops || start + i < length); i++)
                    mine.Samples[(start + i) % length] += level * (samples[i / 2] + samples[(i + 1) / 2]) / 2;
            }
            mine.Through(Band.Low, guest.noise.Range(2500, 6500)).Through(Band.High, 140);
            var (sin, cos) = MathF.SinCos((float)(guest.noise.Range(-0.8, 0.8) + 1) * MathF.PI / 4);
            return (mine.Samples, cos, sin);
        }).ToArray();
        foreach (var (samples, cos, sin) in heard)
            for (int i = 0; i < length; i++) (left[i], right[i]) = (left[i] + samples[i] * cos, right[i] + samples[i] * sin);
        hands?.Clap(left, right, new Noise(take));
        for (int i = 0; i < length; i++) dry[i] = (left[i] + right[i]) * 0.5f;
        var room = new Reverb(1.3f, 0.9f, 0.4f);
        if (loops) room.Add(dry, new float[length], new float[length], 0);
        room.Add(dry, left, right, 0.5f);
        float gain = 0.85f / Math.Max(left.Max(Math.Abs), right.Max(Math.Abs));
        for (int i = 0; i < length; i++)
        {
            float fade = loops ? 1 : Math.Min(1, Math.Min(i / 480f, (length - i) / 12000f));
            (left[i], right[i]) = (left[i] * gain * fade, right[i] * gain * fade);
        }
        return (left, right);
    }

    private static Person Somebody(Noise noise)
    {
        bool woman = noise.Chance(0.35);
        return new Person("guest", woman ? "slt" : noise.Chance(0.5) ? "rms" : "awb", woman ? noise.Range(165, 235) : noise.Range(90, 165),
            woman ? noise.Range(0.95, 1.08) : noise.Range(0.93, 1.1), noise.Range(0.95, 1.05), noise.Range(0.96, 1.04), noise.Range(0.9, 1.15),
            noise.Range(0.6, 1.4), noise.Range(0, 0.5), noise.Range(0, 0.3), noise.Range(0, 0.4), noise.Range(-2, 4));
    }
}
