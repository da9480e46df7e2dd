using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>
/// Drops become one surface. At half the picture's size: how far away their fronts are, how much liquid lies behind each pixel, the
/// fronts smoothed. Then, sharp, the surface itself: it bends and colours the room behind it, and mirrors the rest.
/// </summary>
internal sealed unsafe class FluidPasses : IDisposable
{
    /// <summary>How much wider a drop's soft rim is than itself: that lets neighbours melt together.</summary>
    public const float Rim = 1.45f;

    private const float Smoothing = 0.05f;  // units; wider than a stream it would make it a ribbon
    private const float Nothing = 1000;     // farther than any front

    private static readonly DrawBufferMode[] both = [DrawBufferMode.ColorAttachment0, DrawBufferMode.ColorAttachment1];

    private readonly Shader front = new("liquid.vert", "liquid-drop.frag", "FRONT"), body = new("liquid.vert", "liquid-drop.frag");
    private readonly Shader smooth = new("liquid-tile.vert", "liquid-smooth.frag"), compose = new("liquid-tile.vert", "liquid.frag");
    private readonly uint drops = Gpu.Gl.GenVertexArray(), dropBuffer = Gpu.Gl.GenBuffer(), tiles = Gpu.Gl.GenVertexArray(), tileBuffer = Gpu.Gl.GenBuffer();
    private Target? distance, spare;
    private Vector3 right, up, ahead;
    private uint fluidFrame, fluid; // two pictures in one: what is absorbed and covered, and what floats in it

    /// <param name="turn">How the camera is turned in this picture.</param>
    public void Draw(SolidScene scene, Quaternion turn, List<Blob> blobs, List<Vector4> strips)
    {
        (right, up, ahead) = (Vector3.Transform(Vector3.UnitX, turn), Vector3.Transform(Vector3.UnitY, turn), Vector3.Transform(Vector3.UnitZ, turn));
        var gl = Gpu.Gl;
        Resize(Math.Max(1, scene.Target.Width / 2), Math.Max(1, scene.Target.Height / 2));
        Send(drops, dropBuffer, blobs, rows: sizeof(Blob) / sizeof(Vector4));
        Send(tiles, tileBuffer, strips, rows: 1);

        gl.Disable(EnableCap.DepthTest);
        gl.Enable(EnableCap.Blend);
        Clear(spare!, Nothing);
        Clear(distance!, Nothing);
        gl.BlendEquation(BlendEquationModeEXT.Min);
        DrawDrops(front, blobs.Count);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, fluidFrame);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        DrawDrops(body, blobs.Count);

        gl.Disable(EnableCap.Blend);
        Smooth(scene, blobs, strips.Count);
        Compose(scene, strips.Count);
    }

    public void Dispose()
    {
        Free();
        foreach (var shader in (Shader[])[front, body, smooth, compose]) shader.Dispose();
        foreach (uint array in (uint[])[drops, tiles]) Gpu.Gl.DeleteVertexArray(array);
        foreach (uint buffer in (uint[])[dropBuffer, tileBuffer]) Gpu.Gl.DeleteBuffer(buffer);
    }

    private void DrawDrops(Shader shader, int count)
    {
        shader.Use();
        shader.Set("uGrow", Rim);
        shader.Set("uAhead", new Vector4(ahead, 0));
        Gpu.Calls++;
        Gpu.Gl.BindVertexArray(drops);
        Gpu.Gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)count);
    }

    private void DrawTiles(int count)
    {
        Gpu.Calls++;
        Gpu.Gl.BindVertexArray(tiles);
        Gpu.Gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)count);
    }

    /// <summary>One width for the whole picture: where it changed, there would be a crease.</summary>
    private void Smooth(SolidScene scene, List<Blob> blobs, int strips)
    {
        float away = 0, radius = 0;
        foreach (var blob in blobs) (away, radius) = (away + Vector3.Distance(blob.Center, scene.Eye) / blobs.Count, radius + blob.Radius / blobs.Count);
        smooth.Use();
        smooth.Set("uReach", Math.Clamp(MathF.Round(Smoothing * distance!.Height / 2 / Slope(scene) / away / 5), 1, 4));
        smooth.Set("uGap", radius * 3);
        foreach (var (from, to, step) in (ReadOnlySpan<(Target, Target, Vector2)>)[(distance, spare!, Vector2.UnitX), (spare!, distance, Vector2.UnitY)])
        {
            to.Begin();
            Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, from.Texture);
            smooth.Set("uStep", step);
            DrawTiles(strips);
        }
    }

    private void Compose(SolidScene scene, int strips)
    {
        var gl = Gpu.Gl;
        scene.Target.Begin();
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.Blend);
        gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha); // alpha is the bloom
        float slope = Slope(scene);
        compose.Use();
        compose.Set("uRight", new Vector4(right * slope * scene.Camera.Aspect, 0));
        compose.Set("uUp", new Vector4(up * slope, 0));
        compose.Set("uAhead", new Vector4(ahead, 0));
        compose.Set("uPixel", new Vector2(1f / distance!.Width, 1f / distance.Height));
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, distance.Texture);
        Gpu.Bind(Unit.Fluid, TextureTarget.Texture2DArray, fluid);
        Gpu.Bind(Unit.Before, TextureTarget.Texture2D, scene.Copy.Texture);
        DrawTiles(strips);
    }

    private static float Slope(SolidScene scene) => MathF.Tan(float.DegreesToRadians(scene.Camera.fieldOfView) / 2);

    private static void Clear(Target target, float value)
    {
        target.Begin();
        Gpu.Gl.ClearColor(value, 0, 0, 0);
        Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    private static void Send<T>(uint array, uint buffer, List<T> list, int rows) where T : unmanaged
    {
        const uint FirstRow = 8;
        var gl = Gpu.Gl;
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData<T>(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(list), BufferUsageARB.StreamDraw);
        for (uint i = 0; i < rows; i++)
        {
            gl.EnableVertexAttribArray(FirstRow + i);
            gl.VertexAttribDivisor(FirstRow + i, 1);
            gl.VertexAttribPointer(FirstRow + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(T), (void*)(i * sizeof(Vector4)));
        }
    }

    private void Resize(int width, int height)
    {
        if (distance?.Width == width && distance.Height == height) return;
        Free();
        distance = new Target(width, height, InternalFormat.R32f, withDepth: false);
        spare = new Target(width, height, InternalFormat.R32f, withDepth: false);

        var gl = Gpu.Gl;
        fluid = gl.GenTexture();
        Gpu.Bind(Unit.Fluid, TextureTarget.Texture2DArray, fluid);
        gl.TexImage3D(TextureTarget.Texture2DArray, 0, InternalFormat.Rgba16f, (uint)width, (uint)height, 2, 0, PixelFormat.Rgba, PixelType.Float, null);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        fluidFrame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, fluidFrame);
        for (int i = 0; i < 2; i++) gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0 + i, fluid, 0, i);
        gl.DrawBuffers(both);
    }

    private void Free()
    {
        distance?.Dispose();
        spare?.Dispose();
        if (fluid == 0) return;
        Gpu.Gl.DeleteFramebuffer(fluidFrame);
        Gpu.Gl.DeleteTexture(fluid);
    }
}
