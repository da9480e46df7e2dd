namespace LastOrders.Engine;

/// <summary>Matrices for a world with z forward, for row vectors and the depth range of OpenGL.</summary>
internal static class Projection
{
    public static Matrix4x4 Look(Vector3 eye, Quaternion rotation)
    {
        var toView = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation));
        return Matrix4x4.CreateTranslation(-eye) * toView;
    }

    public static Matrix4x4 Perspective(float degrees, float aspect, float near, float far)
    {
        float t = 1 / MathF.Tan(degrees * MathF.PI / 360);
        return new(t / aspect, 0, 0, 0, 0, t, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0, -2 * far * near / (far - near), 0);
    }
}

/// <summary>The six planes that bound what a camera sees.</summary>
internal readonly struct Frustum
{
    private readonly Vector4 left, right, low, high, front, back;

    public Frustum(Matrix4x4 m)
    {
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42);
        Vector4 z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        (left, right, low, high, front, back) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    public bool Touches(Bounds bounds) =>
        Reaches(left, bounds) && Reaches(right, bounds) && Reaches(low, bounds)
        && Reaches(high, bounds) && Reaches(front, bounds) && Reaches(back, bounds);

    private static bool Reaches(Vector4 plane, Bounds bounds)
    {
        var corner = new Vector4(
            plane.X > 0 ? bounds.Max.X : bounds.Min.X, plane.Y > 0 ? bounds.Max.Y : bounds.Min.Y,
            plane.Z > 0 ? bounds.Max.Z : bounds.Min.Z, 1);
        return Vector4.Dot(plane, corner) >= 0;
    }
}
