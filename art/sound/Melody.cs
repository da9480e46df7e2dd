namespace LastOrders.Art;

/// <summary>One note of a tune: when, how long, and which step of the scale.</summary>
internal readonly record struct Step(double Beat, double Length, int Degree);

internal static class Melody
{
    public static readonly int[] Major = [0, 2, 4, 5, 7, 9, 11], Dorian = [0, 2, 3, 5, 7, 9, 10], Mixolydian = [0, 2, 4, 5, 7, 9, 10];
    public static readonly int[] Blue = [0, 3, 5, 6, 7, 10];

    /// <summary>Two bars of rhythm and contour, to be repeated: that is what makes it a tune.</summary>
    public static List<Step> Motif(Noise noise, double busy, int range)
    {
        List<Step> motif = [];
        int degree = noise.Below(range);
        double beat = noise.Chance(0.4) ? 0 : noise.Chance(0.5) ? 0.5 : 1;
        while (beat < 6.5)
        {
            double length = noise.Chance(busy) ? 0.5 : noise.Chance(0.6) ? 1 : noise.Chance(0.5) ? 1.5 : 2;
            motif.Add(new Step(beat, length, degree));
            beat += length + (noise.Chance(0.12) ? 1 : 0);
            degree = Math.Clamp(degree + noise.Below(5) - 2, -2, range);
        }
        return motif;
    }

    public static int Note(int root, int[] scale, int degree)
    {
        int octave = (int)Math.Floor(degree / (double)scale.Length);
        return root + 12 * octave + scale[degree - octave * scale.Length];
    }

    /// <summary>The nearest note that belongs to a chord or scale, given as notes of any octave.</summary>
    public static int Snap(int note, IEnumerable<int> allowed)
    {
        var classes = allowed.Select(a => (a % 12 + 12) % 12).ToHashSet();
        for (int away = 0; away < 7; away++)
        {
            if (classes.Contains((note + away) % 12)) return note + away;
            if (classes.Contains((note - away) % 12)) return note - away;
        }
        return note;
    }
}
