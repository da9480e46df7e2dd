using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>
/// Triangles that never move by themselves: rooms and stairs. They can be touched from their front only, from where their corners
/// run counter-clockwise.
/// </summary>
public sealed class MeshCollider : Collider
{
    public IReadOnlyList<Vector3> Points { get; set => Set(ref field, value); } = [];
    public IReadOnlyList<int> Triangles { get; set => Set(ref field, value); } = [];

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var points = new JVector[Points.Count];
        for (int i = 0; i < points.Length; i++)
            points[i] = (position + Vector3.Transform(Points[i] * scale, rotation)).ToSolver();
        // The solver's front is the other side: it knows nothing of a left-handed world.
        var corners = Triangles.ToArray();
        for (int i = 0; i + 2 < corners.Length; i += 3) (corners[i + 1], corners[i + 2]) = (corners[i + 2], corners[i + 1]);
        var mesh = new TriangleMesh(points, corners.AsSpan(), ignoreDegenerated: true);
        for (int i = 0; i < mesh.Indices.Length; i++) Shapes.Add(new MeshFace(this, mesh, i));
    }
}
