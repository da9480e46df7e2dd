namespace LastOrders.Engine;

/// <summary>A piece of a fixed surface. Which way round its corners go doesn't matter.</summary>
public readonly record struct NavTriangle(Vector3 A, Vector3 B, Vector3 C, byte Area = 0)
{
    internal Vector3 Low => Vector3.Min(A, Vector3.Min(B, C));
    internal Vector3 High => Vector3.Max(A, Vector3.Max(B, C));
    internal Vector3 Cross => Vector3.Cross(B - A, C - A);

    /// <summary>The height of the surface over a point of the ground plan; false beside the triangle.</summary>
    internal bool HeightAt(float x, float z, out float y)
    {
        var n = Cross;
        y = 0;
        if (MathF.Abs(n.Y) < 1e-5f * n.Length() || !Holds(A, B) || !Holds(B, C) || !Holds(C, A)) return false;
        y = A.Y - (n.X * (x - A.X) + n.Z * (z - A.Z)) / n.Y;
        return true;

        bool Holds(Vector3 a, Vector3 b) =>
            MathF.Sign(n.Y) * ((b.Z - a.Z) * (x - a.X) - (b.X - a.X) * (z - a.Z)) >= -1e-4f;
    }

    /// <summary>The part between two heights, seen from above: a convex outline, empty if nothing is left.</summary>
    internal Vector2[] Slice(float low, float high)
    {
        Span<Vector3> above = stackalloc Vector3[8], between = stackalloc Vector3[8];
        int count = CutBelow([A, B, C], above, low, 1);
        count = CutBelow(above[..count], between, -high, -1);
        var outline = new Vector2[count];
        for (int i = 0; i < count; i++) outline[i] = new(between[i].X, between[i].Z);
        return outline;
    }

    private static int CutBelow(ReadOnlySpan<Vector3> corners, Span<Vector3> kept, float limit, float sign)
    {
        int count = 0;
        for (int i = 0; i < corners.Length; i++)
        {
            Vector3 a = corners[i], b = corners[(i + 1) % corners.Length];
            float overA = a.Y * sign - limit, overB = b.Y * sign - limit;
            if (overA >= 0) kept[count++] = a;
            if (overA >= 0 != overB >= 0) kept[count++] = Vector3.Lerp(a, b, overA / (overA - overB));
        }
        return count;
    }
}

/// <summary>
/// A short piece of something that stops a walker. Only a piece is remembered as "the nearest edge": a long wall may be an
/// edge here and lie behind a step further on.
/// </summary>
internal readonly record struct NavEdge(Vector2 A, Vector2 B)
{
    public float DistanceTo(Vector2 point) => Vector2.Distance(point, Nearest(A, B, point, out _));

    /// <summary>Distance to a convex outline (0 inside), and its piece round the nearest point.</summary>
    public static float Distance(Vector2[] outline, Vector2 point, float halfPiece, out NavEdge nearest)
    {
        float best = float.MaxValue;
        bool left = false, right = false;
        nearest = default;
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 a = outline[i], b = outline[(i + 1) % outline.Length], side = b - a;
            float turn = side.X * (point.Y - a.Y) - side.Y * (point.X - a.X);
            left |= turn > -1e-5f;
            right |= turn < 1e-5f;
            float distance = Vector2.Distance(point, Nearest(a, b, point, out float way));
            if (distance >= best) continue;
            best = distance;
            float half = side.Length() is var length && length > 0 ? halfPiece / length : 0;
            nearest = new(a + side * MathF.Max(0, way - half), a + side * MathF.Min(1, way + half));
        }
        return left && right ? best : 0;
    }

    private static Vector2 Nearest(Vector2 a, Vector2 b, Vector2 point, out float way)
    {
        Vector2 side = b - a;
        float length = side.LengthSquared();
        way = length > 0 ? Math.Clamp(Vector2.Dot(point - a, side) / length, 0, 1) : 0;
        return a + side * way;
    }
}
