namespace LastOrders;

/// <summary>Directions and turns.</summary>
public static class MathLib
{
    /// <summary>The vector with length 1; nothing stays nothing.</summary>
    public static Vector3 Direction(Vector3 vector) => vector.LengthSquared() > 1e-12f ? Vector3.Normalize(vector) : default;

    /// <summary>Without its height.</summary>
    public static Vector3 Flat(Vector3 vector) => vector with { Y = 0 };

    /// <summary>What is left of a turn around an axis when its tilt is taken out.</summary>
    public static Quaternion decomposeRotation(Quaternion q, Vector3 vB) => Carry(Direction(Vector3.Transform(vB, q)), vB) * q;

    /// <summary>The shortest turn from one direction to another. Upright bodies ask for the turn from up to up all the time.</summary>
    public static Quaternion Carry(Vector3 from, Vector3 to)
    {
        float dot = Math.Clamp(Vector3.Dot(from, to), -1, 1);
        var axis = Vector3.Cross(from, to);
        if (axis.LengthSquared() > 1e-12f) return Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Acos(dot));
        if (dot > 0) return Quaternion.Identity;
        var across = Direction(Vector3.Cross(from, MathF.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitZ));
        return Quaternion.CreateFromAxisAngle(across, MathF.PI);
    }

    /// <summary>The rotation whose z axis is <paramref name="forward"/> and whose y axis comes as near as it can to <paramref name="up"/>.</summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        var z = Direction(forward);
        var x = Direction(Vector3.Cross(up, z));
        if (z == default) return Quaternion.Identity;
        if (x == default) return Carry(Vector3.UnitZ, z);
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>Degrees between two directions.</summary>
    public static float Angle(Vector3 a, Vector3 b) =>
        float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(Direction(a), Direction(b)), -1, 1)));

    /// <summary>The component that an axis mostly is: 0 x, 1 y, 2 z.</summary>
    public static int getAxisIndex(Vector3 axis) => MathF.Abs(axis.X) > 0.5f ? 0 : MathF.Abs(axis.Y) > 0.5f ? 1 : 2;
}
