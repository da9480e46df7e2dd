namespace LastOrders.Engine;

/// <summary>Colliders as triangles for the navigation mesh. Round ones become eight-sided, a convex one its upright hull.</summary>
internal static class NavShapes
{
    public static void Add(Collider collider, List<NavTriangle> triangles)
    {
        byte area = collider.Object.GetAbove<NavArea>()?.area ?? 0;
        switch (collider)
        {
            case BoxCollider box:
                var half = box.Size / 2;
                AddPrism([new(-half.X, -half.Z), new(half.X, -half.Z), new(half.X, half.Z), new(-half.X, half.Z)], -half.Y, half.Y, Quaternion.Identity);
                break;
            case SphereCollider ball:
                AddPrism(Round(ball.Radius), -ball.Radius, ball.Radius, Quaternion.Identity);
                break;
            case CapsuleCollider capsule:
                AddPrism(Round(capsule.Radius), -capsule.Height / 2, capsule.Height / 2, capsule.Turn);
                break;
            case ConvexCollider { Points.Count: > 2 } convex:
                AddPrism(Outline(convex.Points), convex.Points.Min(static p => p.Y), convex.Points.Max(static p => p.Y), Quaternion.Identity);
                break;
            case MeshCollider mesh:
                for (int i = 0; i + 2 < mesh.Triangles.Count; i += 3)
                    AddTriangle(mesh.Points[mesh.Triangles[i]], mesh.Points[mesh.Triangles[i + 1]], mesh.Points[mesh.Triangles[i + 2]]);
                break;
        }

        void AddTriangle(Vector3 a, Vector3 b, Vector3 c) =>
            triangles.Add(new(ToWorld(a), ToWorld(b), ToWorld(c), area));

        Vector3 ToWorld(Vector3 p) => collider.Object.ToWorld(p + collider.Center);

        void AddPrism(ReadOnlySpan<Vector2> foot, float low, float high, Quaternion turn)
        {
            for (int i = 0; i < foot.Length; i++)
            {
                Vector2 a = foot[i], b = foot[(i + 1) % foot.Length];
                AddTriangle(At(a, low), At(b, low), At(b, high));
                AddTriangle(At(a, low), At(b, high), At(a, high));
                if (i == 0 || i == foot.Length - 1) continue;
                AddTriangle(At(foot[0], low), At(a, low), At(b, low));
                AddTriangle(At(foot[0], high), At(a, high), At(b, high));
            }
            Vector3 At(Vector2 p, float y) => Vector3.Transform(new(p.X, y, p.Y), turn);
        }
    }

    private static Vector2[] Round(float radius) =>
        [.. Enumerable.Range(0, 8).Select(i => MathF.SinCos(i * MathF.Tau / 8)).Select(t => new Vector2(t.Cos, t.Sin) * radius)];

    /// <summary>What a cloud of points covers of the ground plan.</summary>
    private static Vector2[] Outline(IReadOnlyList<Vector3> points)
    {
        var sorted = points.Select(static p => new Vector2(p.X, p.Z)).Distinct().OrderBy(static p => p.X).ThenBy(static p => p.Y).ToArray();
        return [.. Half(sorted), .. Half([.. sorted.Reverse()])];

        static List<Vector2> Half(Vector2[] points)
        {
            List<Vector2> hull = [];
            foreach (var p in points)
            {
                while (hull.Count > 1 && Turn(hull[^2], hull[^1], p) <= 0) hull.RemoveAt(hull.Count - 1);
                hull.Add(p);
            }
            hull.RemoveAt(hull.Count - 1);
            return hull;
        }

        static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
    }
}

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
