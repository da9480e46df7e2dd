using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>Triangles that never move by themselves: rooms and stairs. They can be touched from their front only.</summary>
public sealed class MeshCollider : Collider
{
    public IReadOnlyList<Vector3> Points { get; set => Set(ref field, value); } = [];
    public IReadOnlyList<int> Triangles { get; set => Set(ref field, value); } = [];

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var points = new JVector[Points.Count];
        for (int i = 0; i < points.Length; i++)
            points[i] = (position + Vector3.Transform(Points[i] * scale, rotation)).ToSolver();
        var mesh = new TriangleMesh(points, Triangles.ToArray().AsSpan(), ignoreDegenerated: true);
        for (int i = 0; i < mesh.Indices.Length; i++) Shapes.Add(new MeshFace(this, mesh, i));
    }
}
