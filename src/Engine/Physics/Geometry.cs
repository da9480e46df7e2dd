using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>A box along the world's axes.</summary>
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

public static class VectorExtensions
{
    public static Vector3 AddX(this Vector3 vector, float value) => vector with { X = vector.X + value };
    public static Vector3 AddY(this Vector3 vector, float value) => vector with { Y = vector.Y + value };
    public static Vector3 AddZ(this Vector3 vector, float value) => vector with { Z = vector.Z + value };

    public static Vector3 SubtractX(this Vector3 vector, float value) => vector.AddX(-value);
    public static Vector3 SubtractY(this Vector3 vector, float value) => vector.AddY(-value);
    public static Vector3 SubtractZ(this Vector3 vector, float value) => vector.AddZ(-value);

    /// <summary>The same way, but no longer than this.</summary>
    public static Vector3 AtMost(this Vector3 way, float longest)
    {
        float length = way.Length();
        return length > longest ? way * (longest / length) : way;
    }

    /// <inheritdoc cref="AtMost(Vector3, float)"/>
    public static Vector2 AtMost(this Vector2 way, float longest)
    {
        float length = way.Length();
        return length > longest ? way * (longest / length) : way;
    }
}

public static class Rotations
{
    public static Quaternion Around(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees));

    /// <summary>The shortest turn from one rotation to another, as a world axis times its angle in radians.</summary>
    public static Vector3 Between(Quaternion from, Quaternion to)
    {
        var turn = to * Quaternion.Conjugate(from);
        if (turn.W < 0) turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        float sine = axis.Length();
        return sine < 1e-6f ? axis * 2 : axis * (2 * MathF.Atan2(sine, turn.W) / sine);
    }

    /// <summary>Looks along a direction with the head up, as far as that can be told.</summary>
    public static Quaternion Facing(Vector3 direction)
    {
        if (direction.LengthSquared() < 1e-12f) return Quaternion.Identity;
        direction = Vector3.Normalize(direction);
        return Yaw.Turn(Yaw.Of(direction))
            * Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Asin(Math.Clamp(direction.Y, -1, 1)));
    }
}

/// <summary>The solver's vectors have the same layout as ours.</summary>
internal static class Conversions
{
    public static JVector ToSolver(this Vector3 v) => Unsafe.BitCast<Vector3, JVector>(v);
    public static JQuaternion ToSolver(this Quaternion q) => Unsafe.BitCast<Quaternion, JQuaternion>(q);
    public static Vector3 ToGame(this JVector v) => Unsafe.BitCast<JVector, Vector3>(v);
    /// <summary>To compare all of it at once; the fourth is 0.</summary>
    public static Vector128<float> ToVector(this JVector v) => Vector128.Create(v.X, v.Y, v.Z, 0);

    public static Quaternion ToGame(this JQuaternion q) => Unsafe.BitCast<JQuaternion, Quaternion>(q);
}
