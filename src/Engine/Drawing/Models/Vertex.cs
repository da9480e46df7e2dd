using System.Runtime.InteropServices;

namespace LastOrders.Engine;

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

    internal static uint Pack(Vector4 colour)
    {
        static uint Byte(float c) => (uint)MathF.Round(255 * MathF.Sqrt(Math.Clamp(c, 0, 1)));
        return Byte(colour.X) | Byte(colour.Y) << 8 | Byte(colour.Z) << 16 | Byte(colour.W) << 24;
    }
}
