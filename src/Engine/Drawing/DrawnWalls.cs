using Jitter2.Collision;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>
/// What a place shows within a box and has its light baked: signs, awnings and lamps, too, which hide what is behind them, though nobody can bump into them.
/// </summary>
public sealed class DrawnWalls
{
    private const float Small = 0.4f; // units: smaller faces are more than half of all, and hide little

    private readonly DynamicTree faces = new(static (_, _) => false);

    public DrawnWalls(Bounds within)
    {
        foreach (var view in World.Current.Views.Shown)
            if (view is MeshView { IsShown: true, Mesh: { HasBakedLight: true } mesh } && view.Bounds.Overlaps(within)) Add(view, mesh, within);
    }

    /// <summary>How far away the first of it is, from either side and not glass; infinitely far if nothing is there.</summary>
    /// <param name="way">Of any length.</param>
    public float Ray(Vector3 from, Vector3 way, float length)
    {
        var towards = Vector3.Normalize(way);
        return faces.RayCast(from.ToSolver(), towards.ToSolver(), length, null, null, out _, out _, out float distance) ? distance : float.PositiveInfinity;
    }

    private void Add(View view, Mesh mesh, Bounds within)
    {
        var corners = Array.ConvertAll(mesh.Vertices, corner => view.Object.ToWorld(corner.Position));
        foreach (var part in mesh.Parts)
        {
            if (view.Materials[part.Material].IsGlass) continue;
            for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3)
            {
                var face = new Face(corners[mesh.Indices[i]], corners[mesh.Indices[i + 1]], corners[mesh.Indices[i + 2]]);
                if (face.Size > Small && face.Bounds.Overlaps(within)) faces.AddProxy(face, active: false);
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
    }
}
