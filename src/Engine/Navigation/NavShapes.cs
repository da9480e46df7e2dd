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
