using System.Runtime.CompilerServices;

namespace LastOrders;

/// <summary>
/// A value over a position, given at knots and smooth between them. Of numbers or of vectors. The game only reads such curves: what takes knots
/// away or thins them out is kept for whoever will record them.
/// </summary>
public sealed class GenericTrajectory<T> where T : struct
{
    private readonly List<float> tValues = [];
    private readonly List<T> values = [];
    private int lastIndex; // positions mostly grow: the search goes on where the last one ended

    public GenericTrajectory() { }
    public GenericTrajectory(GenericTrajectory<T> other) => copy(other);

    public int getKnotCount() => tValues.Count;
    public float getKnotPosition(int i) => tValues[i];
    public T getKnotValue(int i) => values[i];
    public void setKnotValue(int i, T value) => values[i] = value;
    public float getMinPosition() => tValues.Count == 0 ? 1000000 : tValues[0];
    public float getMaxPosition() => tValues.Count == 0 ? -1000000 : tValues[^1];

    /// <summary>Refused where it would break the order. The last knot never stands in the way: it is moved next.</summary>
    public void setKnotPosition(int i, float position)
    {
        if (i > 0 && position <= tValues[i - 1]) return;
        if (i < tValues.Count - 2 && position >= tValues[i + 1]) return;
        tValues[i] = position;
    }

    public void addKnot(float t, T value)
    {
        int at = getFirstLargerIndex(t);
        tValues.Insert(at, t);
        values.Insert(at, value);
    }

    public void removeKnot(int i)
    {
        tValues.RemoveAt(i);
        values.RemoveAt(i);
    }

    public void clear()
    {
        tValues.Clear();
        values.Clear();
    }

    public void copy(GenericTrajectory<T> other)
    {
        if (other == this) return;
        clear();
        tValues.AddRange(other.tValues);
        values.AddRange(other.values);
    }

    /// <summary>The first knot beyond a position, or the number of knots.</summary>
    public int getFirstLargerIndex(float t)
    {
        int count = tValues.Count;
        if (count == 0) return 0;
        if (lastIndex >= count || t < tValues[Helpers.mod(lastIndex - 1, count)]) lastIndex = 0;
        for (int i = 0; i < count; i++)
        {
            int at = (lastIndex + i) % count;
            if (tValues[at] > t) return lastIndex = at;
        }
        return count;
    }

    public T evaluate_linear(float t)
    {
        if (IsOutside(t, out var value)) return value;
        int k = getFirstLargerIndex(t);
        float s = (t - tValues[k - 1]) / (tValues[k] - tValues[k - 1]);
        return Add(Times(values[k - 1], 1 - s), Times(values[k], s));
    }

    public T evaluate_catmull_rom(float t)
    {
        if (IsOutside(t, out var value)) return value;
        int k = getFirstLargerIndex(t);
        float s = (t - tValues[k - 1]) / (tValues[k] - tValues[k - 1]), s2 = s * s, s3 = s2 * s;
        var (p1, p2) = (values[k - 1], values[k]);
        var p0 = k == 1 ? p1 : values[k - 2];
        var p3 = k == values.Count - 1 ? p2 : values[k + 1];
        var m1 = Times(Add(p2, Times(p0, -1)), 0.5f);
        var m2 = Times(Add(p3, Times(p1, -1)), 0.5f);
        return Add(Add(Times(p1, 2 * s3 - 3 * s2 + 1), Times(m1, s3 - 2 * s2 + s)), Add(Times(p2, 3 * s2 - 2 * s3), Times(m2, s3 - s2)));
    }

    /// <summary>Keeps as few knots as give the same curve within an error.</summary>
    public void simplify_catmull_rom(float maxError, int nbSamples)
    {
        if (tValues.Count < 3) return;
        var (first, last) = (tValues[0], tValues[^1]);
        var simple = new GenericTrajectory<T>();
        simple.addKnot(first, values[0]);
        simple.addKnot(last, values[^1]);
        while (true)
        {
            var (worst, at) = (0f, first);
            for (int i = 0; i < nbSamples; i++)
            {
                float t = first + (last - first) * i / (nbSamples - 1);
                float error = trajectoryAbs(Add(simple.evaluate_catmull_rom(t), Times(evaluate_catmull_rom(t), -1)));
                if (error > worst) (worst, at) = (error, t);
            }
            if (worst <= maxError) break;
            simple.addKnot(at, evaluate_catmull_rom(at));
        }
        copy(simple);
    }

    public static float trajectoryAbs(T value) =>
        typeof(T) == typeof(float) ? MathF.Abs(Unsafe.BitCast<T, float>(value))
        : typeof(T) == typeof(Vector3) ? Unsafe.BitCast<T, Vector3>(value).Length() : 0;

    private bool IsOutside(float t, out T value)
    {
        value = tValues.Count == 0 ? default : t <= tValues[0] ? values[0] : values[^1];
        return tValues.Count == 0 || t <= tValues[0] || t >= tValues[^1];
    }

    private static T Add(T a, T b) =>
        typeof(T) == typeof(float) ? Unsafe.BitCast<float, T>(Unsafe.BitCast<T, float>(a) + Unsafe.BitCast<T, float>(b))
        : typeof(T) == typeof(Vector3) ? Unsafe.BitCast<Vector3, T>(Unsafe.BitCast<T, Vector3>(a) + Unsafe.BitCast<T, Vector3>(b)) : default;

    private static T Times(T a, float factor) =>
        typeof(T) == typeof(float) ? Unsafe.BitCast<float, T>(Unsafe.BitCast<T, float>(a) * factor)
        : typeof(T) == typeof(Vector3) ? Unsafe.BitCast<Vector3, T>(Unsafe.BitCast<T, Vector3>(a) * factor) : default;
}
