using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace LastOrders.Engine;

[StructLayout(LayoutKind.Sequential)]
internal record struct SpriteCorner(Vector3 Position, Vector2 Uv, Vector4 Colour, float Strength);

/// <summary>Flat pieces of effects, drawn from back to front with one call.</summary>
internal sealed unsafe class SpriteBatch : IDisposable
{
    private readonly uint array, cornerBuffer, indexBuffer;
    private SpriteCorner[] corners = new SpriteCorner[1024];
    private float[] distances = new float[256];
    private int[] order = new int[256];
    private int[] indices = new int[1536];
    private int count;

    public SpriteBatch()
    {
        var gl = Gpu.Gl;
        array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        cornerBuffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, cornerBuffer);
        Describe(0, 3, 0);
        Describe(2, 2, 12);
        Describe(4, 4, 20);
        Describe(7, 1, 36);
        indexBuffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        gl.BindVertexArray(0);
    }

    public void Clear() => count = 0;

    /// <param name="distance">From the viewer; the farthest is drawn first.</param>
    /// <param name="colour">Light that it shows; alpha 1 hides what lies behind, 0 only adds to it.</param>
    public void Add(Sprite sprite, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 colour, float strength, float distance) =>
        Add(SpriteSheet.Area(sprite), a, b, c, d, colour, strength, distance);

    public void Add((Vector2 Low, Vector2 High) area, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 colour, float strength, float distance)
    {
        var (low, high) = area;
        Add(new SpriteCorner(a, low, colour, strength), new SpriteCorner(b, new Vector2(high.X, low.Y), colour, strength),
            new SpriteCorner(c, high, colour, strength), new SpriteCorner(d, new Vector2(low.X, high.Y), colour, strength), distance);
    }

    public void Add(in SpriteCorner a, in SpriteCorner b, in SpriteCorner c, in SpriteCorner d, float distance)
    {
        if (count == distances.Length) Grow();
        (corners[count * 4], corners[count * 4 + 1], corners[count * 4 + 2], corners[count * 4 + 3]) = (a, b, c, d);
        distances[count] = -distance;
        order[count] = count++;
    }

    public void Draw()
    {
        if (count == 0) return;
        Array.Sort(distances, order, 0, count);
        for (int i = 0; i < count; i++)
        {
            int corner = order[i] * 4, at = i * 6;
            (indices[at], indices[at + 1], indices[at + 2]) = (corner, corner + 1, corner + 2);
            (indices[at + 3], indices[at + 4], indices[at + 5]) = (corner, corner + 2, corner + 3);
        }
        var gl = Gpu.Gl;
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, cornerBuffer);
        gl.BufferData<SpriteCorner>(BufferTargetARB.ArrayBuffer, corners.AsSpan(0, count * 4), BufferUsageARB.StreamDraw);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices.AsSpan(0, count * 6), BufferUsageARB.StreamDraw);
        gl.DrawElements(PrimitiveType.Triangles, (uint)count * 6, DrawElementsType.UnsignedInt, null);
    }

    public void Dispose()
    {
        Gpu.Gl.DeleteVertexArray(array);
        Gpu.Gl.DeleteBuffer(cornerBuffer);
        Gpu.Gl.DeleteBuffer(indexBuffer);
    }

    private void Grow()
    {
        int room = count * 2;
        Array.Resize(ref corners, room * 4);
        Array.Resize(ref distances, room);
        Array.Resize(ref order, room);
        Array.Resize(ref indices, room * 6);
    }

    private static void Describe(uint place, int figures, int offset)
    {
        Gpu.Gl.EnableVertexAttribArray(place);
        Gpu.Gl.VertexAttribPointer(place, figures, VertexAttribPointerType.Float, false, (uint)sizeof(SpriteCorner), (void*)offset);
    }
}
