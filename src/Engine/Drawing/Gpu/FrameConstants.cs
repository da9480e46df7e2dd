using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>What every shader knows of one camera's picture. Mirrors the block in frame.glsl, name by name.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FrameConstants
{
    public Matrix4x4 ToClip;
    public Vector4 Eye;
    public Vector4 Fog;
    public Vector4 ProbeStart;
    public Vector4 ProbeStep;
    public Vector4 ProbeCount;
    public Vector4 Ground;
    public Vector4 Counts;
    public Vector4 Cut;
    public LampRow LampPlace;
    public LampRow LampColour;
    public LampRow LampAlong;
    public ShadowPlaces ShadowPlace;
    public ShadowClips ShadowToClip;
    public GroupRow GroupColour;
    public ConeRow ConePlace;
    public ConeRow ConeWay;
    public ConeRow ConeColour;
    public Matrix4x4 LastToClip;
    public Vector4 LastRange;

    [InlineArray(Limits.Lamps)]
    public struct LampRow
    {
        private Vector4 first;
    }

    [InlineArray(Limits.Shadows)]
    public struct ShadowPlaces
    {
        private Vector4 first;
    }

    [InlineArray(Limits.Shadows)]
    public struct ShadowClips
    {
        private Matrix4x4 first;
    }

    [InlineArray(Limits.Groups)]
    public struct GroupRow
    {
        private Vector4 first;
    }

    [InlineArray(Limits.Cones)]
    public struct ConeRow
    {
        private Vector4 first;
    }
}

/// <summary>All uniform blocks of a picture in one buffer: written one after the other, sent with one call.</summary>
internal sealed class ConstantStream : IDisposable
{
    private readonly uint buffer = Gpu.Gl.GenBuffer();
    private readonly int step = Math.Max(16, Gpu.Gl.GetInteger(GLEnum.UniformBufferOffsetAlignment));
    private const int Largest = 1 << 14; // bytes a shader may see, of which only those that it needs are written
    private byte[] bytes = new byte[1 << 16];
    private int length;

    public void Clear() => length = 0;

    /// <summary>Makes room for some values and returns where they begin. The span is good until the next call.</summary>
    public Span<T> Take<T>(int count, out int offset) where T : unmanaged
    {
        int size = count * Marshal.SizeOf<T>();
        offset = length;
        length = (length + size + step - 1) / step * step;
        if (length + Largest > bytes.Length) Array.Resize(ref bytes, Helpers.ClosestPowerOfTwo(length + Largest));
        return MemoryMarshal.Cast<byte, T>(bytes.AsSpan(offset, size));
    }

    public void Send()
    {
        Gpu.Gl.BindBuffer(BufferTargetARB.UniformBuffer, buffer);
        Gpu.Gl.BufferData<byte>(BufferTargetARB.UniformBuffer, bytes.AsSpan(0, length + Largest), BufferUsageARB.StreamDraw);
    }

    /// <param name="block">0 the frame, 1 a palette, 2 bones.</param>
    public void Bind(uint block, int offset, int size) =>
        Gpu.Gl.BindBufferRange(BufferTargetARB.UniformBuffer, block, buffer, offset, (nuint)size);

    public void Dispose() => Gpu.Gl.DeleteBuffer(buffer);
}
