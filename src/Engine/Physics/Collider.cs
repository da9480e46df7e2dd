namespace LastOrders.Engine;

/// <summary>A shape that can be touched. It belongs to the nearest body above it, or stands still without one.</summary>
public abstract class Collider : Component
{
    /// <summary>Overlaps are told, nothing is pushed.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>Offset from the object, in its own space.</summary>
    public Vector3 Center { get; set; }

    public Surface Surface { get; set; } = Surface.Default;
    public RigidBody? Body => Object.GetAbove<RigidBody>();
    public Bounds Bounds => default;

    public Vector3 ClosestPoint(Vector3 point) => point;
    public bool Contains(Vector3 point) => false;
}

public sealed class SphereCollider : Collider
{
    public float Radius { get; set; } = 0.5f;
}

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set; } = Vector3.One;
}

/// <summary>Along its own y axis; the height includes both round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius { get; set; } = 0.5f;
    public float Height { get; set; } = 2;
    public Quaternion Turn { get; set; } = Quaternion.Identity;
}

public sealed class ConvexCollider : Collider
{
    public IReadOnlyList<Vector3> Points { get; set; } = [];
}

/// <summary>Triangles that never move: rooms and stairs.</summary>
public sealed class MeshCollider : Collider
{
    public IReadOnlyList<Vector3> Points { get; set; } = [];
    public IReadOnlyList<int> Triangles { get; set; } = [];
}

public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    public bool Contains(Vector3 p) =>
        p.X >= Min.X && p.Y >= Min.Y && p.Z >= Min.Z && p.X <= Max.X && p.Y <= Max.Y && p.Z <= Max.Z;

    public bool Overlaps(Bounds o) =>
        Min.X <= o.Max.X && Max.X >= o.Min.X && Min.Y <= o.Max.Y && Max.Y >= o.Min.Y && Min.Z <= o.Max.Z && Max.Z >= o.Min.Z;

    public Bounds Including(Vector3 p) => new(Vector3.Min(Min, p), Vector3.Max(Max, p));
}
