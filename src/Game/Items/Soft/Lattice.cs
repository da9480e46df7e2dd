namespace LastOrders;

/// <summary>Bends a mesh between eight corners, ordered by x, then y, then z.</summary>
internal static class Lattice
{
    /// <param name="rest">Where the corners are when nothing is bent.</param>
    public static void Bend(Vertex[] source, Vertex[] bent, Bounds rest, ReadOnlySpan<Vector3> p)
    {
        // A polynomial of the cube: its start, three sides, their products. Its slopes turn the normals.
        Vector3 o = p[0], x = p[1] - o, y = p[2] - o, z = p[4] - o;
        Vector3 xy = p[3] - p[1] - p[2] + o, xz = p[5] - p[1] - p[4] + o, yz = p[6] - p[2] - p[4] + o;
        Vector3 xyz = p[7] - p[3] - p[5] - p[6] + p[1] + p[2] + p[4] - o;
        var scale = Vector3.One / rest.Size;
        for (int i = 0; i < bent.Length; i++)
        {
            var u = (source[i].Position - rest.Min) * scale;
            bent[i].Position = o + x * u.X + y * u.Y + z * u.Z + xy * (u.X * u.Y) + xz * (u.X * u.Z) + yz * (u.Y * u.Z) + xyz * (u.X * u.Y * u.Z);
            var dx = (x + xy * u.Y + xz * u.Z + xyz * (u.Y * u.Z)) * scale.X;
            var dy = (y + xy * u.X + yz * u.Z + xyz * (u.X * u.Z)) * scale.Y;
            var dz = (z + xz * u.X + yz * u.Y + xyz * (u.X * u.Y)) * scale.Z;
            var n = source[i].Normal;
            bent[i].Normal = Vector3.Normalize(Vector3.Cross(dy, dz) * n.X + Vector3.Cross(dz, dx) * n.Y + Vector3.Cross(dx, dy) * n.Z);
        }
    }

    /// <summary>One of the eight corners of a box.</summary>
    public static Vector3 Corner(Bounds box, int i) => box.Min + box.Size * new Vector3(i & 1, i >> 1 & 1, i >> 2);
}
