namespace LastOrders.Engine;

/// <summary>
/// A smooth way through points, for whatever moves along a curve. It lies in its object's space, so it moves and turns with it.
/// </summary>
public sealed class Spline : Component
{
    private const int Steps = 16; // between two points, for measuring

    private Vector3[] points = [];
    private float[] ways = [];    // how far each step is from the beginning

    /// <summary>At least one.</summary>
    public required IReadOnlyList<Vector3> Points
    {
        get => points;
        set
        {
            if (value.Count == 0) throw new ArgumentException("A way needs at least one point.");
            points = [.. value];
            ways = new float[(points.Length - 1) * Steps + 1];
            for (int i = 1; i < ways.Length; i++)
                ways[i] = ways[i - 1] + Vector3.Distance(Between((i - 1f) / Steps), Between((float)i / Steps));
        }
    }

    /// <summary>In the object's space.</summary>
    public float Length => ways[^1];

    /// <summary>The place in the world after a share of the way, at an even speed. Below 0 it is the beginning, above 1 the end.</summary>
    public Vector3 At(float progress)
    {
        float way = Math.Clamp(progress, 0, 1) * Length;
        int after = Array.BinarySearch(ways, way);
        if (after < 0) after = ~after;
        if (after == 0 || after >= ways.Length) return Object.ToWorld(after == 0 ? points[0] : points[^1]);
        float share = (way - ways[after - 1]) / MathF.Max(1e-6f, ways[after] - ways[after - 1]);
        return Object.ToWorld(Between((after - 1 + share) / Steps));
    }

    /// <summary>Between two points the way is a cubic curve, whose handles follow from the neighbours.</summary>
    private Vector3 Between(float at)
    {
        int i = Math.Min((int)at, points.Length - 2);
        if (i < 0) return points[0];
        float t = at - i, s = 1 - t;
        var (from, to) = (points[i], points[i + 1]);
        var out1 = from + (to - points[Math.Max(i - 1, 0)]) / 6;
        var in2 = to - (points[Math.Min(i + 2, points.Length - 1)] - from) / 6;
        return s * s * s * from + 3 * s * s * t * out1 + 3 * s * t * t * in2 + t * t * t * to;
    }
}
