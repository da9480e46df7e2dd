using System.Runtime.InteropServices;

namespace LastOrders.Engine;

/// <summary>A named run of triangles in a mesh, all of one material.</summary>
/// <param name="Name">The part as the model's author called it: "face", "hair", "body".</param>
public sealed record MeshPart(string Name, int FirstIndex, int IndexCount, int Material);

/// <summary>How far each corner moves when a face takes on an expression fully. All of a mesh span the same corners.</summary>
public sealed record BlendShape(string Name, int FirstVertex, Vector3[] Moves)
{
    /// <summary>Closes an eye, whatever the face does besides.</summary>
    public bool IsLid { get; } = Name.StartsWith("eyelid", StringComparison.Ordinal);
}

/// <summary>Triangles with their materials. Shared by everything that shows them; made and read without a window.</summary>
public sealed class Mesh
{
    public Mesh(string name, Vertex[] vertices, int[] indices, IReadOnlyList<MeshPart> parts, IReadOnlyList<Material> materials)
    {
        (Name, Vertices, Indices, Parts, Materials) = (name, vertices, indices, parts, materials);
        Bounds = BoundsOf(vertices);
    }

    public string Name { get; }
    public Vertex[] Vertices { get; }
    public int[] Indices { get; }
    public IReadOnlyList<MeshPart> Parts { get; }
    public IReadOnlyList<Material> Materials { get; }
    public IReadOnlyList<BlendShape> BlendShapes { get; init; } = [];
    public Bounds Bounds { get; init; }

    /// <summary>Carries baked light; everything else is lit by the place's probes.</summary>
    public bool HasBakedLight { get; init; }

    private static Bounds BoundsOf(Vertex[] vertices)
    {
        if (vertices.Length == 0) return default;
        var bounds = new Bounds(vertices[0].Position, vertices[0].Position);
        foreach (ref readonly var vertex in vertices.AsSpan()) bounds = bounds.Including(vertex.Position);
        return bounds;
    }
}

/// <summary>One corner of a mesh, laid out as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector2 Uv;

    /// <summary>In rooms, where the baked light is found; on faces, how much two stages of bruises show.</summary>
    public Vector2 LightUv;

    /// <summary>Red in the lowest byte. Stored as square roots, so that dark shades keep their steps.</summary>
    public uint Colour;

    /// <summary>Four joints of the skin, a byte each.</summary>
    public uint Joints;

    /// <summary>The joints' shares, a byte each; together 255.</summary>
    public uint Weights;

    /// <summary>Which of the mesh's materials.</summary>
    public uint Slot;

    /// <summary>As <see cref="Colour"/> keeps it.</summary>
    public static uint Pack(Vector4 colour)
    {
        static uint Byte(float c) => (uint)MathF.Round(255 * MathF.Sqrt(Math.Clamp(c, 0, 1)));
        return Byte(colour.X) | Byte(colour.Y) << 8 | Byte(colour.Z) << 16 | Byte(colour.W) << 24;
    }
}

/// <summary>The joints that bend a mesh, in the order in which its corners name them.</summary>
/// <param name="Rest">Takes a point of the unbent mesh into its joint's space.</param>
/// <param name="FarMesh">The whole body in few triangles, for who is far away.</param>
public sealed record Skin(IReadOnlyList<ModelNode> Joints, Matrix4x4[] Rest, Mesh Mesh, Mesh? FarMesh)
{
    internal Fold[] Folds { get; } = Fold.Of(Joints);

    /// <summary>Corners as the graphics card bends them: with the bones in elbows and knees.</summary>
    internal Vertex[] Drawn(ReadOnlySpan<Vertex> corners)
    {
        var drawn = corners.ToArray();
        for (int i = 0; i < Folds.Length; i++)
            foreach (ref var corner in drawn.AsSpan()) Folds[i].Take(ref corner, (uint)(Joints.Count + i));
        return drawn;
    }

    public int IndexOf(string joint)
    {
        for (int i = 0; i < Joints.Count; i++)
            if (Joints[i].Name == joint) return i;
        return -1;
    }

    /// <summary>What follows a later joint follows the nearest one from which that hangs.</summary>
    internal void Stiffen(int most)
    {
        var follows = new uint[Joints.Count];
        for (int i = 0; i < follows.Length; i++)
        {
            int joint = i;
            while (joint >= most) joint = Joints[joint].Parent is { } parent ? IndexOf(parent.Name) : 0;
            follows[i] = (uint)Math.Max(joint, 0);
        }
        foreach (var mesh in (Mesh?[])[Mesh, FarMesh])
            foreach (ref var corner in (mesh?.Vertices ?? []).AsSpan())
            {
                uint joints = corner.Joints;
                corner.Joints = follows[joints & 255] | follows[joints >> 8 & 255] << 8 | follows[joints >> 16 & 255] << 16 | follows[joints >> 24] << 24;
            }
    }
}
