namespace LastOrders.Engine;

/// <summary>Two particles, the lower number first: (5, 2) and (2, 5) are one edge.</summary>
public readonly record struct MeshEdge(int StartIndex, int EndIndex)
{
    public static MeshEdge Of(int a, int b) => a < b ? new(a, b) : new(b, a);
}

/// <summary>
/// A single rule for some particles, to be built and satisfied by itself, where a whole <see cref="ParticleSolver"/> would be too much. It is
/// measured from the particles as they are when it is made.
/// </summary>
public abstract class ParticleConstraint
{
    /// <param name="mass">1 / kg, the same for all.</param>
    public abstract void Satisfy(Vector3[] projectedPositions, float mass);
}

/// <summary>Keeps two particles at their distance; each makes good half of what is wrong.</summary>
public sealed class DistanceConstraint(MeshEdge edge, Vector3[] positions, float compressionStiffness, float stretchStiffness) : ParticleConstraint
{
    public float RestLength { get; } = Vector3.Distance(positions[edge.StartIndex], positions[edge.EndIndex]);

    public override void Satisfy(Vector3[] projectedPositions, float mass)
    {
        ref var a = ref projectedPositions[edge.StartIndex];
        ref var b = ref projectedPositions[edge.EndIndex];
        float off = Vector3.Distance(a, b) - RestLength;
        var way = Dihedral.Unit(a - b) * (off * (off < 0 ? compressionStiffness : stretchStiffness) / 2);
        a -= way;
        b += way;
    }
}

/// <summary>Keeps the angle between two triangles. The corners opposite the shared edge come first, then its ends.</summary>
public sealed class BendingConstraint(int[] indices, Vector3[] positions, float stiffness) : ParticleConstraint
{
    public float RestAngle { get; } = Dihedral.Angle(positions[indices[0]], positions[indices[1]], positions[indices[2]], positions[indices[3]]);

    public override void Satisfy(Vector3[] projectedPositions, float mass)
    {
        var p = projectedPositions;
        if (!Dihedral.Turn(p[indices[0]], p[indices[1]], p[indices[2]], p[indices[3]], RestAngle, stiffness, new Vector4(mass), out var way)) return;
        p[indices[0]] += way.P0;
        p[indices[1]] += way.P1;
        p[indices[2]] += way.P2;
        p[indices[3]] += way.P3;
    }
}

/// <summary>Keeps two triangles as flat as they were, by a form that is measured once. The same order of corners as for the angle.</summary>
public sealed class IsometricBendingConstraint : ParticleConstraint
{
    private readonly int[] corners; // the edge's ends first
    private readonly float stiffness;

    public IsometricBendingConstraint(int[] indices, Vector3[] positions, float stiffness)
    {
        (corners, this.stiffness) = ([indices[2], indices[3], indices[0], indices[1]], stiffness);
        var (x0, x1, x2, x3) = (positions[corners[0]], positions[corners[1]], positions[corners[2]], positions[corners[3]]);
        var (e0, e1, e2, e3, e4) = (x1 - x0, x2 - x0, x3 - x0, x2 - x1, x3 - x1);
        float c01 = SoftMeshes.CotTheda(e0, e1), c02 = SoftMeshes.CotTheda(e0, e2), c03 = SoftMeshes.CotTheda(-e0, e3), c04 = SoftMeshes.CotTheda(-e0, e4);
        float area = (Vector3.Cross(e0, e1).Length() + Vector3.Cross(e0, e2).Length()) * 0.5f;
        float[] k = [c03 + c04, c01 + c02, -c01 - c03, -c02 - c04];
        var q = new Matrix4x4();
        for (int row = 0; row < 4; row++)
            for (int column = 0; column < 4; column++) q[row, column] = k[row] * k[column] * -3 / (area * 2);
        Q = q;
    }

    public Matrix4x4 Q { get; }

    public override void Satisfy(Vector3[] projectedPositions, float mass)
    {
        Span<Vector3> slopes = stackalloc Vector3[4];
        float energy = 0, sum = 0;
        for (int row = 0; row < 4; row++)
        {
            for (int column = 0; column < 4; column++) slopes[row] += Q[row, column] * projectedPositions[corners[column]];
            energy += Vector3.Dot(slopes[row], projectedPositions[corners[row]]);
            sum += mass * slopes[row].LengthSquared();
        }
        if (MathF.Abs(sum) <= 1e-7f) return;
        for (int i = 0; i < 4; i++) projectedPositions[corners[i]] -= slopes[i] * (energy * 0.5f / sum * mass * stiffness);
    }
}

/// <summary>Whoever has flown into a ball is put back onto it. Made only for a way that meets it.</summary>
public sealed class SphereCollisionConstraint : ParticleConstraint
{
    private const float Clear = 0.001f;

    private readonly int vertex;
    private readonly Vector3 centre;
    private readonly float radius;

    public SphereCollisionConstraint(int i, Vector3 center, float radius, Vector3 position, Vector3 projectedPosition)
    {
        (vertex, centre, this.radius) = (i, center, radius);
        var (way, there) = (Dihedral.Unit(projectedPosition - position), center - position);
        float along = Vector3.Dot(there, way), aside = there.LengthSquared() - along * along;
        CollisionPosition = position + way * (along - MathF.Sqrt(radius * radius - aside));
        CollisionNormal = Dihedral.Unit(CollisionPosition - center);
    }

    /// <summary>Where it came in.</summary>
    public Vector3 CollisionPosition { get; }

    public Vector3 CollisionNormal { get; }

    public override void Satisfy(Vector3[] projectedPositions, float mass)
    {
        ref var at = ref projectedPositions[vertex];
        if (Vector3.Dot(at - CollisionPosition, CollisionNormal) < 0) at = centre + Dihedral.Unit(at - centre) * (radius + Clear);
    }
}

/// <summary>Out of a box, through the nearest side.</summary>
/// <param name="extent">Half its size.</param>
public sealed class CubeCollisionConstraint(int index, Vector3 extent, SceneObject transform) : ParticleConstraint
{
    private const float Clear = 0.001f;

    public override void Satisfy(Vector3[] projectedPositions, float mass)
    {
        var local = transform.ToLocal(projectedPositions[index]);
        if (!SoftMeshes.IsPointInCube(local, extent)) return;
        var room = Vector3.Abs(Vector3.Abs(local) - extent);
        int axis = room.Y < room.X ? 1 : 0;
        if (room.Z < room[axis]) axis = 2;
        local[axis] = (extent[axis] + Clear) * (local[axis] < 0 ? -1 : 1);
        projectedPositions[index] = transform.ToWorld(local);
    }
}

/// <summary>Back over a triangle that it has come through.</summary>
public sealed class MeshCollisionConstraint(int index, Vector3 position, Vector3 normal, Vector3[] vertices) : ParticleConstraint
{
    private const float Clear = 0.001f;

    public override void Satisfy(Vector3[] projectedPositions, float mass)
    {
        ref var at = ref projectedPositions[index];
        if (Vector3.Dot(at - position, normal) < 0) at += normal * (Vector3.Dot(vertices[0] - at, normal) + Clear);
    }
}

/// <summary>Stays where it is. Kept for whoever will settle a few particles alone: the solver has its own.</summary>
public sealed class PointConstraint(int i)
{
    public void Satisfy(Vector3[] projectedPositions, Vector3[] positions) => projectedPositions[i] = positions[i];
}

/// <summary>Nothing gets below a height, and what does lies still there. Kept for the same one.</summary>
public sealed class GroundConstraint(float g)
{
    public void Satisfy(Vector3[] projectedPositions, Vector3[] velocities)
    {
        for (int i = 0; i < projectedPositions.Length; i++)
            if (projectedPositions[i].Y < g) (projectedPositions[i].Y, velocities[i]) = (g, default);
    }
}

/// <summary>The angle between two triangles: p0 and p1 are opposite the edge from p2 to p3.</summary>
internal static class Dihedral
{
    public static Vector3 Unit(Vector3 v)
    {
        float length = v.Length();
        return length > 1e-5f ? v / length : default;
    }

    /// <summary>0 is flat.</summary>
    public static float Angle(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) =>
        MathF.Acos(Math.Clamp(Vector3.Dot(Unit(Vector3.Cross(p2 - p0, p3 - p0)), Unit(Vector3.Cross(p3 - p1, p2 - p1))), -1, 1));

    /// <summary>How each corner has to move to bring the angle back to what it was.</summary>
    /// <param name="light">1 / kg of each.</param>
    public static bool Turn(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float rest, float stiffness, Vector4 light,
        out (Vector3 P0, Vector3 P1, Vector3 P2, Vector3 P3) way)
    {
        way = default;
        var edge = p3 - p2;
        float length = edge.Length();
        Vector3 one = Vector3.Cross(p2 - p0, p3 - p0), other = Vector3.Cross(p3 - p1, p2 - p1);
        if (length < 1e-7f || one.LengthSquared() < 1e-16f || other.LengthSquared() < 1e-16f) return false;
        one /= one.LengthSquared();
        other /= other.LengthSquared();
        Vector3 d0 = one * length, d1 = other * length;
        var d2 = one * (Vector3.Dot(p0 - p3, edge) / length) + other * (Vector3.Dot(p1 - p3, edge) / length);
        var d3 = one * (Vector3.Dot(p2 - p0, edge) / length) + other * (Vector3.Dot(p2 - p1, edge) / length);
        (one, other) = (Vector3.Normalize(one), Vector3.Normalize(other));
        float sum = light.X * d0.LengthSquared() + light.Y * d1.LengthSquared() + light.Z * d2.LengthSquared() + light.W * d3.LengthSquared();
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(one, other), -1, 1));
        if (sum == 0 || angle == rest) return false;
        float share = stiffness * (angle - rest) / sum;
        if (Vector3.Dot(Vector3.Cross(one, other), edge) > 0) share = -share;
        way = (d0 * (-share * light.X), d1 * (-share * light.Y), d2 * (-share * light.Z), d3 * (-share * light.W));
        return true;
    }
}
