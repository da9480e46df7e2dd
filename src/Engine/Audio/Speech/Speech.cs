namespace LastOrders.Engine;

/// <summary>
/// Speaks words written in ARPAbet: <c>"G EH1 T AW1 T !"</c>. 1 marks a stressed sound, <c>_</c> a pause, <c>?</c> at the end lets
/// the voice rise. A pulse from the throat and some hiss pass the resonances of a mouth that glides from sound to sound.
/// </summary>
public static class Speech
{
    private const int Rate = 16_000;     // more would need resonances that nobody speaks with
    private const int TracksPerSecond = 1000;
    private const int Silence = 40;      // ms before and after

    private static readonly double[] Upsampler = MakeUpsampler();

    /// <summary>A line to be said; only its length is known at once, its sound and its mouth are made when it is heard.</summary>
    public static SpokenLine Say(string text, string phones, Speaker speaker, Tone tone, int take = 0)
    {
        var noise = new Noise(speaker.Seed * 977 + take);
        var parts = Parts(phones, speaker, tone, noise, 1);
        var tracks = new Lazy<Tracks>(() => Plan(parts, tone));
        var clip = new AudioClip(text, (float)LengthOf(parts) / TracksPerSecond, () => Voice(tracks.Value, phones, speaker, tone, noise));
        return new SpokenLine(clip, text, new Lazy<Mouth[]>(() => Mouths(tracks.Value, tone.Effort)));
    }

    /// <summary>The bare sound, for crowds.</summary>
    /// <param name="stretch">Draws the stressed vowels out, for shouts.</param>
    public static float[] Samples(string phones, Speaker speaker, Tone tone, int take = 0, double stretch = 1)
    {
        var noise = new Noise(speaker.Seed * 977 + take);
        return Voice(Plan(Parts(phones, speaker, tone, noise, stretch), tone), phones, speaker, tone, noise);
    }

    private static float[] Voice(Tracks tracks, string phones, Speaker speaker, Tone tone, Noise noise)
    {
        var samples = Sing(tracks, speaker, tone, noise, phones.EndsWith('?'));
        Level(samples, tone.Effort);
        return Triple(samples);
    }

    /// <summary>What the mouth does, millisecond by millisecond.</summary>
    private sealed class Tracks(int length)
    {
        public readonly double[] F1 = new double[length], F2 = new double[length], F3 = new double[length];
        public readonly double[] Voice = new double[length], Breath = new double[length], Hiss = new double[length];
        public readonly double[] HissAt = new double[length], HissWidth = new double[length];
        public readonly double[] Nose = new double[length], Jaw = new double[length], Lips = new double[length], Rise = new double[length];
        public int Length => length;
    }

    /// <summary>How long each sound lasts.</summary>
    private static List<(Phone Phone, double Ms, bool Stressed)> Parts(string phones, Speaker speaker, Tone tone, Noise noise, double stretch)
    {
        var names = phones.Split([' ', '?', '!'], StringSplitOptions.RemoveEmptyEntries);
        int lastVowel = Array.FindLastIndex(names, n => Phones.Of(n)[0].Kind == PhoneKind.Vowel);
        List<(Phone Phone, double Ms, bool Stressed)> parts = [];
        for (int i = 0; i < names.Length; i++)
        {
            bool stressed = names[i].EndsWith('1');
            var stretches = Phones.Of(names[i]);
            double length = 1 / (tone.Rate * speaker.Rate);
            if (stretches[0].Kind == PhoneKind.Vowel)
            {
                length *= stressed ? 1.22 * tone.StressLength * stretch : 0.8;
                if (i >= lastVowel) length *= 1.5;
                length *= noise.Range(1, 1 + tone.Slur);
            }
            foreach (var phone in stretches) parts.Add((phone, phone.Milliseconds * length, stressed && phone.Kind == PhoneKind.Vowel));
        }
        return parts;
    }

    private static int LengthOf(List<(Phone Phone, double Ms, bool Stressed)> parts) => 2 * Silence + (int)parts.Sum(p => p.Ms);

    private static Tracks Plan(List<(Phone Phone, double Ms, bool Stressed)> parts, Tone tone)
    {
        var tracks = new Tracks(LengthOf(parts));
        double at = Silence;
        int done = 0;
        for (int i = 0; i < parts.Count; i++)
        {
            var (phone, ms, stressed) = parts[i];
            int end = i == parts.Count - 1 ? tracks.Length : (int)(at + ms);
            for (; done < end; done++) Write(tracks, done, phone, stressed, tone);
            if (stressed)
                for (int t = 0; t < tracks.Length; t++)
                    tracks.Rise[t] += tone.Range * Math.Exp(-0.5 * Math.Pow((t - at - ms / 2) / (60 + ms * 0.35), 2)) * (1 - 0.25 * at / tracks.Length);
            at += ms;
        }
        Smooth(tracks.F1, 11);
        Smooth(tracks.F2, 15);
        Smooth(tracks.F3, 15);
        Smooth(tracks.Voice, 6);
        Smooth(tracks.Breath, 5);
        Smooth(tracks.Hiss, 3);
        Smooth(tracks.Nose, 7);
        Smooth(tracks.Jaw, 26);
        Smooth(tracks.Lips, 30);
        return tracks;
    }

    private static void Write(Tracks tracks, int t, Phone phone, bool stressed, Tone tone)
    {
        bool full = phone.Voice > 0.9;
        tracks.F1[t] = phone.F1 * (full ? tone.OpenMouth : 1);
        (tracks.F2[t], tracks.F3[t], tracks.Nose[t]) = (phone.F2, phone.F3, phone.Nose);
        (tracks.Jaw[t], tracks.Lips[t]) = (phone.Jaw, phone.Lips);
        tracks.HissAt[t] = phone.HissAt > 0 ? phone.HissAt : 5000;
        tracks.HissWidth[t] = phone.HissWidth > 0 ? phone.HissWidth : 3000;
        if (t < Silence || t >= tracks.Length - Silence) return;
        tracks.Voice[t] = phone.Voice * (full && !stressed ? 0.8 : 1);
        (tracks.Breath[t], tracks.Hiss[t]) = (phone.Breath, phone.Hiss);
    }

    private static float[] Sing(Tracks tracks, Speaker speaker, Tone tone, Noise noise, bool asks)
    {
        var samples = new float[tracks.Length * Rate / TracksPerSecond];
        var mouth = new Resonance[8];
        int resonances = 3;
        for (; resonances < 8 && (resonances * 1000 + 500) * speaker.Throat < 7600; resonances++)
            mouth[resonances].Tune((resonances * 1000 + 500) * speaker.Throat, 150 + resonances * 60);
        Resonance nose = new(), teeth = new(), teethAbove = new();
        var nostril = new Notch();
        nose.Tune(250, 100);

        double rough = speaker.Rough + tone.Rough, air = speaker.Breath + tone.Breath;
        double open = 0.72 - 0.27 * tone.Effort;   // share of a pulse in which the throat is open
        double softness = 1 - Math.Exp(-2 * Math.PI * (700 + 5200 * tone.Effort * tone.Effort) / Rate);
        double phase = 0, pitch = 100, strength = 1, jitter = 1, soft = 0, drift = 0, last = 0, blocked = 0;
        int pulses = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            int t = i * TracksPerSecond / Rate;
            if (i % (Rate / TracksPerSecond) == 0)
            {
                mouth[0].Tune(tracks.F1[t] * speaker.Throat, 55 + 0.06 * tracks.F1[t]);
                mouth[1].Tune(tracks.F2[t] * speaker.Throat, 90);
                mouth[2].Tune(tracks.F3[t] * speaker.Throat, 130);
                nostril.Tune(250 + 220 * tracks.Nose[t] + 120 * speaker.Nasal);
                teeth.Tune(Math.Min(7600, tracks.HissAt[t]), tracks.HissWidth[t]);
                teethAbove.Tune(Math.Min(7700, tracks.HissAt[t] * 1.25), tracks.HissWidth[t] * 1.5);
                drift += 0.02 * (noise.White() * 0.02 - drift * 0.02);
                pitch = speaker.Pitch * Melody(t / (double)tracks.Length, tracks.Rise[t], tone, asks) * (1 + drift)
                    * (1 + tone.Tremble * Math.Sin(2 * Math.PI * 6.2 * t / TracksPerSecond));
            }
            phase += pitch * jitter / Rate;
            if (phase >= 1)
            {
                phase -= 1;
                pulses++;
                jitter = 1 + noise.White() * (0.006 + 0.02 * rough);
                strength = 1 + noise.White() * 0.04 + ((pulses & 1) == 0 ? -rough * 0.45 : rough * 0.2);
            }
            double way = phase / open, pulse = way < 1 ? (2 * way - 3 * way * way) * strength : 0;
            soft += softness * (pulse - soft);
            double hiss = noise.White(), gate = phase < open ? 1 : 0.35;
            double voice = tracks.Voice[t];
            double y = nostril.Next(nose.Next(soft * voice + hiss * (tracks.Breath[t] * 0.35 + voice * air * gate * 0.5)));
            for (int k = 0; k < resonances; k++) y = mouth[k].Next(y);
            double edge = tracks.Hiss[t] > 0.001 ? hiss * tracks.Hiss[t] * (voice > 0.1 ? gate : 1) : 0;
            edge = (teeth.Next(edge) + 0.6 * teethAbove.Next(edge)) * Math.Sqrt(3000 / Math.Max(600, tracks.HissWidth[t])) * 1.1;
            double sum = y * 1.9 + edge * 0.55;
            blocked = sum - last + 0.995 * blocked;
            last = sum;
            samples[i] = (float)blocked;
        }
        return samples;
    }

    /// <summary>The voice sinks over a sentence and rises on what is stressed; a question ends high.</summary>
    private static double Melody(double way, double rise, Tone tone, bool asks) =>
        (1.06 - 0.16 * way + (asks ? Math.Max(0, way - 0.7) * 1.5 : -Math.Max(0, way - 0.82) * 0.9) + rise)
        * (tone.Fall > 0 ? 1.12 - tone.Fall * way : 1);

    /// <summary>One loudness for all lines; a shout is louder through the mixer, not through the file.</summary>
    private static void Level(float[] samples, double effort)
    {
        double squares = 0;
        int loud = 0;
        foreach (float s in samples)
            if (Math.Abs(s) > 0.01)
            {
                squares += s * s;
                loud++;
            }
        double gain = 0.16 / Math.Sqrt(squares / Math.Max(1, loud) + 1e-12) * (1 + effort * 0.4);
        for (int i = 0; i < samples.Length; i++) samples[i] = (float)Math.Tanh(samples[i] * gain);
    }

    private static Mouth[] Mouths(Tracks tracks, double effort)
    {
        const int ahead = 20; // ms: lips move before they are heard
        var mouths = new Mouth[tracks.Length * SpokenLine.MouthsPerSecond / TracksPerSecond];
        for (int i = 0; i < mouths.Length; i++)
        {
            int t = Math.Min(tracks.Length - 1, i * TracksPerSecond / SpokenLine.MouthsPerSecond + ahead);
            double sound = Math.Clamp(tracks.Voice[t] + tracks.Breath[t] + tracks.Hiss[t], 0, 1);
            double jaw = tracks.Jaw[t] * Math.Min(1, 0.15 + sound) * (0.75 + 0.5 * effort);
            mouths[i] = new Mouth((float)Math.Clamp(jaw, 0, 1), (float)Math.Clamp(tracks.Lips[t], 0, 1), (float)Math.Clamp(-tracks.Lips[t], 0, 1));
        }
        return mouths;
    }

    /// <summary>Three moving averages come close to a bell curve and cost next to nothing.</summary>
    private static void Smooth(double[] track, double width)
    {
        int reach = Math.Max(1, (int)Math.Round((Math.Sqrt(4 * width * width + 1) - 1) / 2));
        var sums = new double[track.Length + 1];
        for (int pass = 0; pass < 3; pass++)
        {
            for (int i = 0; i < track.Length; i++) sums[i + 1] = sums[i] + track[i];
            for (int i = 0; i < track.Length; i++)
            {
                int from = Math.Max(0, i - reach), until = Math.Min(track.Length, i + reach + 1);
                track[i] = (sums[until] - sums[from]) / (until - from);
            }
        }
    }

    /// <summary>From 16 to 48 kHz.</summary>
    private static float[] Triple(float[] samples)
    {
        var tripled = new float[samples.Length * 3];
        int half = Upsampler.Length / 2;
        for (int i = 0; i < tripled.Length; i++)
        {
            double sum = 0;
            int center = i + half;
            for (int k = center % 3; k < Upsampler.Length; k += 3)
            {
                int j = (center - k) / 3;
                if (j >= 0 && j < samples.Length) sum += Upsampler[k] * samples[j];
            }
            tripled[i] = (float)sum;
        }
        return tripled;
    }

    private static double[] MakeUpsampler()
    {
        const int taps = 72;
        const double cut = 0.96;
        var filter = new double[taps + 1];
        for (int i = 0; i <= taps; i++)
        {
            double x = (i - taps / 2) / 3.0, turn = 2 * Math.PI * (i - taps / 2.0) / taps;
            double sinc = x == 0 ? 1 : Math.Sin(Math.PI * x * cut) / (Math.PI * x * cut);
            filter[i] = sinc * cut * (0.42 + 0.5 * Math.Cos(turn) + 0.08 * Math.Cos(2 * turn));
        }
        return filter;
    }

    /// <summary>One resonance of the mouth.</summary>
    private struct Resonance
    {
        private double a, b, c, y1, y2;

        public void Tune(double hertz, double width)
        {
            double fade = Math.Exp(-Math.PI * width / Rate);
            c = -fade * fade;
            b = 2 * fade * Math.Cos(2 * Math.PI * hertz / Rate);
            a = 1 - b - c;
        }

        public double Next(double x)
        {
            double y = a * x + b * y1 + c * y2;
            (y2, y1) = (y1, y);
            return y;
        }
    }

    /// <summary>What the nose swallows.</summary>
    private struct Notch
    {
        private double a, b, c, x1, x2;

        public void Tune(double hertz)
        {
            double fade = Math.Exp(-Math.PI * 100 / Rate);
            c = -fade * fade;
            b = 2 * fade * Math.Cos(2 * Math.PI * hertz / Rate);
            a = 1 - b - c;
        }

        public double Next(double x)
        {
            double y = (x - b * x1 - c * x2) / a;
            (x2, x1) = (x1, x);
            return y;
        }
    }
}
