using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>A corner of what a mark covers.</summary>
/// <param name="Seen">From −1 to 1 across the mark, and along it.</param>
internal readonly record struct MarkCorner(Vector3 Place, Vector2 Seen);

/// <summary>Cuts out of the room's surface what a mark covers: no crack runs on past the edge of a post.</summary>
internal sealed class RoomCut
{
    private const float Off = 0.35f;    // units that the collider which was met may lie off the surface
    private const float Uneven = 0.15f; // units: round posts and the ledges of panels, but not the wall behind the post
    private const float Facing = 0.3f;
    private const int Run = 64 * 3;     // indices of triangles that lie together in one box: nearly all of a room is far from a mark

    private static readonly ConditionalWeakTable<Mesh, Bounds[]> boxes = [];

    private readonly List<(Vector3 A, Vector3 B, Vector3 C)> near = [];
    private readonly List<MarkCorner> corners = [];
    private List<Vector3> shape = [], cut = [];

    /// <param name="free">Those of a mark that has just gone: where something drips for minutes, they serve again.</param>
    /// <returns>Four corners for each piece. None when no surface of the room is there.</returns>
    public MarkCorner[] Of(in Mark mark, List<View> views, MarkCorner[] free)
    {
        var half = new Vector3(mark.Across.Length(), mark.Along.Length(), Off);
        if (half.X < 1e-4f || half.Y < 1e-4f) return [];
        var (across, along) = (mark.Across / half.X, mark.Along / half.Y);
        near.Clear();
        corners.Clear();
        var reach = new Vector3(half.Length());
        var around = new Bounds(mark.Point - reach, mark.Point + reach);
        foreach (var view in views)
            if (view is MeshView { IsShown: true, Mesh: { HasBakedLight: true } mesh } && view.Bounds.Overlaps(around))
                Gather(mesh, Coat.MatrixOf(view.Object) * SeenFrom(mark, across, along), half);

        float level = LevelBelow();
        foreach (var (a, b, c) in near)
        {
            shape.Clear();
            shape.Add(a);
            shape.Add(b);
            shape.Add(c);
            KeepWithin(Vector3.UnitX, 0, half.X);
            KeepWithin(Vector3.UnitY, 0, half.Y);
            KeepWithin(Vector3.UnitZ, level, Uneven);
            for (int i = 1; i + 1 < shape.Count; i += 2)
                foreach (int corner in (ReadOnlySpan<int>)[0, i, i + 1, Math.Min(i + 2, shape.Count - 1)])
                    corners.Add(new(mark.Point + across * shape[corner].X + along * shape[corner].Y + mark.Normal * shape[corner].Z,
                        new(shape[corner].X / half.X, shape[corner].Y / half.Y)));
        }
        if (free.Length != corners.Count) return [.. corners];
        corners.CopyTo(free);
        return free;
    }

    /// <summary>How high the surface stands on which the mark's middle lies.</summary>
    private float LevelBelow()
    {
        float? level = null;
        foreach (var piece in near)
            if (IsOver(piece)) level = MathF.Max(level ?? float.MinValue, LevelOf(piece));
        return level ?? 0;
    }

    /// <summary>From the world to where x runs across the mark, y along it, and z away from the surface.</summary>
    private static Matrix4x4 SeenFrom(in Mark mark, Vector3 across, Vector3 along) => Matrix4x4.CreateTranslation(-mark.Point)
        * new Matrix4x4(across.X, along.X, mark.Normal.X, 0, across.Y, along.Y, mark.Normal.Y, 0, across.Z, along.Z, mark.Normal.Z, 0, 0, 0, 0, 1);

    private void Gather(Mesh mesh, in Matrix4x4 seen, Vector3 half)
    {
        var runs = boxes.GetValue(mesh, BoxesOf);
        for (int run = 0; run < runs.Length; run++)
            if (IsNear(runs[run], seen, half)) Gather(mesh.Vertices, mesh.Indices.AsSpan(run * Run, Math.Min(Run, mesh.Indices.Length - run * Run)), seen, half);
    }

    private void Gather(Vertex[] vertices, ReadOnlySpan<int> indices, in Matrix4x4 seen, Vector3 half)
    {
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            var a = Vector3.Transform(vertices[indices[i]].Position, seen);
            var b = Vector3.Transform(vertices[indices[i + 1]].Position, seen);
            var c = Vector3.Transform(vertices[indices[i + 2]].Position, seen);
            var (low, high) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
            if (low.X > half.X || low.Y > half.Y || low.Z > half.Z || high.X < -half.X || high.Y < -half.Y || high.Z < -half.Z) continue;
            var outward = Vector3.Cross(b - a, c - a);
            if (outward.Z > Facing * outward.Length()) near.Add((a, b, c));
        }
    }

    private static Bounds[] BoxesOf(Mesh mesh)
    {
        var found = new Bounds[(mesh.Indices.Length + Run - 1) / Run];
        Array.Fill(found, new(new(float.MaxValue), new(float.MinValue)));
        for (int i = 0; i < mesh.Indices.Length; i++) found[i / Run] = found[i / Run].Including(mesh.Vertices[mesh.Indices[i]].Position);
        return found;
    }

    private static bool IsNear(in Bounds box, in Matrix4x4 seen, Vector3 half)
    {
        const float Rounding = 0.01f; // units
        var (middle, size) = (Vector3.Transform(box.Center, seen), box.Size / 2);
        var reach = Vector3.Abs(Vector3.TransformNormal(Vector3.UnitX * size.X, seen)) + Vector3.Abs(Vector3.TransformNormal(Vector3.UnitY * size.Y, seen))
            + Vector3.Abs(Vector3.TransformNormal(Vector3.UnitZ * size.Z, seen));
        return Vector3.LessThanOrEqualAll(Vector3.Abs(middle), half + reach + new Vector3(Rounding));
    }

    /// <summary>The mark's middle lies on it.</summary>
    private static bool IsOver((Vector3 A, Vector3 B, Vector3 C) piece)
    {
        return Turns(piece.A, piece.B) && Turns(piece.B, piece.C) && Turns(piece.C, piece.A);

        static bool Turns(Vector3 from, Vector3 to) => from.X * to.Y - from.Y * to.X >= 0;
    }

    private static float LevelOf((Vector3 A, Vector3 B, Vector3 C) piece)
    {
        var away = Vector3.Cross(piece.B - piece.A, piece.C - piece.A);
        return Vector3.Dot(away, piece.A) / away.Z;
    }

    private void KeepWithin(Vector3 axis, float middle, float far)
    {
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            cut.Clear();
            for (int i = 0; i < shape.Count; i++)
            {
                var (from, to) = (shape[i], shape[(i + 1) % shape.Count]);
                float here = far - side * (Vector3.Dot(from, axis) - middle), there = far - side * (Vector3.Dot(to, axis) - middle);
                if (here >= 0) cut.Add(from);
                if (here >= 0 != there >= 0) cut.Add(Vector3.Lerp(from, to, here / (here - there)));
            }
            (shape, cut) = (cut, shape);
        }
    }
}
