using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace LastOrders.Engine;

internal enum PanelLook { Area, Text, Headline, Phone, Shadow }

[StructLayout(LayoutKind.Sequential)]
internal record struct PanelCorner(Vector3 Position, Vector2 Uv, Vector4 Colour, Vector4 Shape);

/// <summary>The pieces of all panels in one buffer, drawn in their order; a new call only where the picture changes.</summary>
internal sealed unsafe class PanelBatch : IDisposable
{
    private readonly uint array = Gpu.Gl.GenVertexArray(), buffer = Gpu.Gl.GenBuffer();
    private readonly List<(int First, bool IsText, Picture? Picture, PanelLayer Layer)> runs = [];
    private PanelCorner[] corners = new PanelCorner[6 * 256];
    private int count;

    public PanelBatch()
    {
        Gpu.Gl.BindVertexArray(array);
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        Describe(0, 3, 0);
        Describe(2, 2, 12);
        Describe(4, 4, 20);
        Describe(8, 4, 36);
        Gpu.Gl.BindVertexArray(0);
    }

    public void Clear()
    {
        count = 0;
        runs.Clear();
    }

    public void Add(Vector3 corner, Vector3 across, Vector3 along, (Vector2 Low, Vector2 High) area, Vector4 colour, Vector4 shape, Picture? picture,
        PanelLayer layer)
    {
        bool isText = shape.W is > (float)PanelLook.Area and < (float)PanelLook.Shadow;
        if (runs.Count == 0 || runs[^1].Layer != layer || runs[^1].IsText != isText || runs[^1].Picture != picture) runs.Add((count, isText, picture, layer));
        if (count + 6 > corners.Length) Array.Resize(ref corners, corners.Length * 2);
        var lowLeft = new PanelCorner(corner, new Vector2(area.Low.X, area.High.Y), colour, shape);
        var highRight = new PanelCorner(corner + across + along, new Vector2(area.High.X, area.Low.Y), colour, shape);
        corners[count++] = lowLeft;
        corners[count++] = new PanelCorner(corner + across, area.High, colour, shape);
        corners[count++] = highRight;
        corners[count++] = lowLeft;
        corners[count++] = highRight;
        corners[count++] = new PanelCorner(corner + along, area.Low, colour, shape);
    }

    public void Send()
    {
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        Gpu.Gl.BufferData<PanelCorner>(BufferTargetARB.ArrayBuffer, corners.AsSpan(0, count), BufferUsageARB.StreamDraw);
    }

    public void Draw(Textures textures, PanelLayer layer, PanelShader shader)
    {
        Gpu.Gl.BindVertexArray(array);
        for (int i = 0; i < runs.Count; i++)
        {
            if (runs[i].Layer != layer) continue;
            int first = runs[i].First, end = i + 1 < runs.Count ? runs[i + 1].First : count;
            shader.Use(runs[i].IsText);
            if (!runs[i].IsText) Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, textures.Of(runs[i].Picture));
            Gpu.Gl.DrawArrays(PrimitiveType.Triangles, first, (uint)(end - first));
        }
    }

    public void Dispose()
    {
        Gpu.Gl.DeleteVertexArray(array);
        Gpu.Gl.DeleteBuffer(buffer);
    }

    private static void Describe(uint place, int figures, int offset)
    {
        Gpu.Gl.EnableVertexAttribArray(place);
        Gpu.Gl.VertexAttribPointer(place, figures, VertexAttribPointerType.Float, false, (uint)sizeof(PanelCorner), (void*)offset);
    }
}

/// <summary>Areas and letters are drawn by a shader each: where the processor draws, it would work out both for every pixel.</summary>
internal sealed class PanelShader(params string[] defines) : IDisposable
{
    private readonly Shader areas = new("panel.vert", "panel.frag", defines), letters = new("panel.vert", "panel.frag", [.. defines, "LETTERS"]);

    public void Use(bool isText) => (isText ? letters : areas).Use();

    public void Set(string name, float value) => SetBoth(shader => shader.Set(name, value));
    public void Set(string name, Vector2 value) => SetBoth(shader => shader.Set(name, value));
    public void Set(string name, Vector4 value) => SetBoth(shader => shader.Set(name, value));

    public void Dispose()
    {
        areas.Dispose();
        letters.Dispose();
    }

    private void SetBoth(Action<Shader> set)
    {
        foreach (var shader in (ReadOnlySpan<Shader>)[areas, letters])
        {
            shader.Use();
            set(shader);
        }
    }
}

/// <summary>The letters of a typeface on the graphics card, sent again whenever there are new ones.</summary>
internal sealed class LetterSheet(Typeface face) : IDisposable
{
    private readonly uint texture = Gpu.Gl.GenTexture();
    private int sent = -1;

    public void Bind(Unit unit)
    {
        Gpu.Bind(unit, TextureTarget.Texture2D, texture);
        if (sent == face.Version) return;
        sent = face.Version;
        var gl = Gpu.Gl;
        gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, InternalFormat.R8, Typeface.SheetSize, Typeface.SheetSize, 0,
            PixelFormat.Red, PixelType.UnsignedByte, face.Sheet);
        gl.GenerateMipmap(TextureTarget.Texture2D);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapLinear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 3);
    }

    public void Dispose() => Gpu.Gl.DeleteTexture(texture);
}
