using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>
/// A map of what stands on the floor around the viewer, seen from below: how much of each spot is covered, and how high up.
/// Its smaller levels give soft shadows for all people and things at once.
/// </summary>
internal sealed class GroundShadow : IDisposable
{
    private const int Width = 576, Depth = 448;
    private const float PixelsPerUnit = 16;
    private const float Lowest = -2, Highest = 14;

    private readonly uint frame, texture, depth;
    private readonly Shader shader = new("surface.vert", "shadow.frag");

    public unsafe GroundShadow()
    {
        var gl = Gpu.Gl;
        texture = gl.GenTexture();
        Gpu.Bind(Unit.GroundShadow, TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.RG16f, Width, Depth, 0, PixelFormat.RG, PixelType.Float, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapLinear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        gl.GenerateMipmap(TextureTarget.Texture2D);

        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, Width, Depth);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, depth);
    }

    /// <summary>x and z of the map's corner, and 1 / its size.</summary>
    public Vector4 Area { get; private set; }

    public Matrix4x4 ToClip { get; private set; }

    /// <summary>Lays the map where the viewer looks, in whole pixels so that shadows don't crawl when he moves.</summary>
    public void Place(Vector3 eye, Vector3 forward)
    {
        var center = eye + forward * 9;
        float left = MathF.Floor(center.X * PixelsPerUnit - Width / 2f) / PixelsPerUnit;
        float near = MathF.Floor(center.Z * PixelsPerUnit - Depth / 2f) / PixelsPerUnit;
        float width = Width / PixelsPerUnit, length = Depth / PixelsPerUnit;
        Area = new Vector4(left, near, 1 / width, 1 / length);
        ToClip = new Matrix4x4(
            2 / width, 0, 0, 0,
            0, 0, 2 / (Highest - Lowest), 0,
            0, 2 / length, 0, 0,
            -2 * left / width - 1, -2 * near / length - 1, -2 * Lowest / (Highest - Lowest) - 1, 1);
    }

    public void Draw(Scenery scenery, ConstantStream constants)
    {
        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, Width, Depth);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        shader.Use();
        foreach (var batch in scenery.Batches)
        {
            scenery.Bind(batch, constants);
            batch.Mesh.Draw(0, batch.Mesh.Mesh.Indices.Length, batch.Instances.Count);
        }
        gl.Enable(EnableCap.CullFace);
        Gpu.Bind(Unit.GroundShadow, TextureTarget.Texture2D, texture);
        gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    public void Bind() => Gpu.Bind(Unit.GroundShadow, TextureTarget.Texture2D, texture);

    public void Dispose()
    {
        Gpu.Gl.DeleteFramebuffer(frame);
        Gpu.Gl.DeleteTexture(texture);
        Gpu.Gl.DeleteRenderbuffer(depth);
        shader.Dispose();
    }
}
