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

/// <summary>
/// One triangle of a mesh, with solid ground behind it. Without that, a splinter that is already half through the floor would be
/// pushed out on the other side.
/// </summary>
internal sealed class MeshFace : TriangleShape, IColliderShape
{
    private const float Thickness = 1;

    private readonly JVector behind;

    public MeshFace(Collider owner, TriangleMesh mesh, int index) : base(mesh, index)
    {
        (Owner, Layer) = (owner, 1u << owner.Object.Layer);
        behind = mesh.Indices[index].Normal * -Thickness;
    }

    public Collider Owner { get; }

    /// <inheritdoc cref="ColliderShapes.LayerOf"/>
    public uint Layer { get; }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        base.SupportMap(direction, out result);
        if (JVector.Dot(direction, behind) > 0) result += behind;
    }

    public override void GetCenter(out JVector point)
    {
        base.GetCenter(out point);
        point += behind * 0.5f;
    }

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        base.CalculateBoundingBox(orientation, position, out box);
        var back = JVector.Transform(behind, orientation);
        box = JBoundingBox.CreateMerged(box, new JBoundingBox(box.Min + back, box.Max + back));
    }

    /// <summary>
    /// What has its middle behind the face is lifted out through it. The solver alone would look for the shortest way out, which
    /// near an edge leads sideways into the next triangle.
    /// </summary>
    /// <returns>True if the contact was rewritten: the thing is pushed along the face's normal, from its deepest point.</returns>
    public bool LiftOut(RigidBodyShape thing, out JVector deepest, out JVector surface, out JVector normal)
    {
        GetWorldVertices(out var a, out var b, out var c);
        normal = JVector.Transform(Mesh.Indices[Index].Normal, RigidBody!.Orientation);
        (deepest, surface) = (default, default);
        var middle = thing.WorldBoundingBox.Center;
        if (JVector.Dot(middle - a, normal) >= 0 || !IsOver(middle, a, b, c, normal)) return false;

        var body = thing.RigidBody!;
        thing.SupportMap(JVector.ConjugatedTransform(-normal, body.Orientation), out var support);
        deepest = JVector.Transform(support, body.Orientation) + body.Position;
        surface = deepest - normal * JVector.Dot(deepest - a, normal);
        return true;
    }

    private static bool IsOver(in JVector point, in JVector a, in JVector b, in JVector c, in JVector normal) =>
        IsInside(point, a, b, normal) && IsInside(point, b, c, normal) && IsInside(point, c, a, normal);

    private static bool IsInside(in JVector point, in JVector from, in JVector to, in JVector normal) =>
        JVector.Dot(JVector.Cross(to - from, point - from), normal) >= 0;
}
