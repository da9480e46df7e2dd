using Jitter2.Collision;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>
/// What a place shows within a box, whether anybody can bump into it or not: walls, signs, awnings, lamps and fans, and curtains, flags and ropes as
/// they hang now. It hides what is behind it. People and loose things aren't part of it.
/// </summary>
public sealed class DrawnWalls
{
    private const float Small = 0.4f; // units: smaller faces are more than half of all, and hide little

    private readonly DynamicTree faces = new(static (_, _) => false);
    private readonly List<IDynamicTreeProxy> near = [];

    /// <param name="without">Left out, with all that is on it.</param>
    public DrawnWalls(Bounds within, SceneObject? without = null)
    {
        var shown = World.Current.Views.Shown;
        HashSet<SceneObject> people = [.. shown.OfType<SkinView>().Select(static skin => skin.Object.Root)];
        foreach (var view in shown)
        {
            if (view is not { IsShown: true, Mesh: { } mesh } || !view.Bounds.Overlaps(within) || !mesh.HasBakedLight && !IsFixed(view)) continue;
            if (view is MeshView) Add(view, mesh, Array.ConvertAll(mesh.Vertices, corner => view.Object.ToWorld(corner.Position)), Small, within);
            else if (view is LiveView live) Add(view, mesh, live.CornersNow(), 0, within);
        }

        bool IsFixed(View view)
        {
            if (people.Contains(view.Object.Root)) return false;
            for (var above = view.Object; above is not null; above = above.Parent)
                if (above == without || above.Get<RigidBody>() is not null) return false;
            return true;
        }
    }

    /// <summary>How far away the first of it is, from either side and not glass; infinitely far if nothing is there.</summary>
    /// <param name="way">Of any length.</param>
    public float Ray(Vector3 from, Vector3 way, float length)
    {
        var towards = Vector3.Normalize(way);
        return faces.RayCast(from.ToSolver(), towards.ToSolver(), length, null, null, out _, out _, out float distance) ? distance : float.PositiveInfinity;
    }

    /// <summary>
    /// What comes between an eye and a board before it, however thin it is: the share of the way to the board at which the first of it hangs, or 1.
    /// </summary>
    /// <param name="middle">From the eye to the middle of the board.</param>
    /// <param name="right">From there to its right edge.</param>
    /// <param name="up">From there to its upper edge.</param>
    public float Before(Vector3 eye, Vector3 middle, Vector3 right, Vector3 up)
    {
        var board = new Matrix4x4(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, middle.X, middle.Y, middle.Z, 0, eye.X, eye.Y, eye.Z, 1);
        if (!Matrix4x4.Invert(board, out var seen)) return 1;
        var around = new Bounds(eye, eye).Including(eye + middle + right + up).Including(eye + middle + right - up)
            .Including(eye + middle - right + up).Including(eye + middle - right - up);
        near.Clear();
        faces.Query(near, new JBoundingBox(around.Min.ToSolver(), around.Max.ToSolver()));
        float first = 1;
        foreach (Face face in near) first = Math.Min(first, face.Before(seen));
        return first;
    }

    private void Add(View view, Mesh mesh, Vector3[] corners, float least, Bounds within)
    {
        foreach (var part in mesh.Parts)
        {
            if (view.Materials[part.Material].IsGlass) continue;
            for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3)
            {
                var face = new Face(corners[mesh.Indices[i]], corners[mesh.Indices[i + 1]], corners[mesh.Indices[i + 2]]);
                if (face.Size > least && face.Bounds.Overlaps(within)) faces.AddProxy(face, active: false);
            }
        }
    }

    private sealed class Face(Vector3 a, Vector3 b, Vector3 c) : IDynamicTreeProxy, IRayCastable
    {
        public Bounds Bounds { get; } = new Bounds(a, a).Including(b).Including(c);
        public float Size => MathF.Max(Bounds.Size.X, MathF.Max(Bounds.Size.Y, Bounds.Size.Z));

        int IPartitionedSetIndex.SetIndex { get; set; } = -1;
        int IDynamicTreeProxy.NodePtr { get; set; }
        JVector IDynamicTreeProxy.Velocity => default;
        JBoundingBox IDynamicTreeProxy.WorldBoundingBox => new(Bounds.Min.ToSolver(), Bounds.Max.ToSolver());

        bool IRayCastable.RayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda) =>
            new JTriangle(a.ToSolver(), b.ToSolver(), c.ToSolver()).RayIntersect(origin, direction, JTriangle.CullMode.None, out normal, out lambda)
            && lambda > 0;

        /// <summary>How near the eye is what is left of it when all is cut off that is beside the board.</summary>
        /// <param name="seen">From the world to shares of the board's width, its height and the way to it.</param>
        public float Before(in Matrix4x4 seen)
        {
            const int Most = 3 + 4; // corners: each edge of the board adds one at most
            Span<Vector3> left = stackalloc Vector3[Most], cut = stackalloc Vector3[Most];
            (left[0], left[1], left[2]) = (Vector3.Transform(a, seen), Vector3.Transform(b, seen), Vector3.Transform(c, seen));
            int count = 3;
            foreach (var inwards in (ReadOnlySpan<Vector3>)[new(1, 0, 1), new(-1, 0, 1), new(0, 1, 1), new(0, -1, 1)])
            {
                int kept = 0;
                for (int i = 0; i < count; i++)
                {
                    Vector3 corner = left[i], next = left[(i + 1) % count];
                    float inside = Vector3.Dot(corner, inwards), nextInside = Vector3.Dot(next, inwards);
                    if (inside >= 0) cut[kept++] = corner;
                    if (inside >= 0 != nextInside >= 0) cut[kept++] = Vector3.Lerp(corner, next, inside / (inside - nextInside));
                }
                count = kept;
                cut[..count].CopyTo(left);
            }
            float first = float.PositiveInfinity;
            for (int i = 0; i < count; i++) first = Math.Min(first, left[i].Z);
            return first;
        }
    }
}
