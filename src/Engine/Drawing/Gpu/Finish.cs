using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>
/// The last touch: bright spots bloom, the corners darken a little, tints lie over everything. The scene itself is drawn
/// into a picture of its own, smaller than the window where the computer is slow.
/// </summary>
internal sealed class Finish : IDisposable
{
    private readonly uint nothing = Gpu.Gl.GenVertexArray();
    private readonly Shader bright = new("finish.vert", "blur.frag", "BRIGHT"), blur = new("finish.vert", "blur.frag");
    private readonly Shader compose = new("finish.vert", "finish.frag"), composeDouble = new("finish.vert", "finish.frag", "DOUBLE");
    private readonly Steady steady = new();
    private Target? scene, near, far, spare, spareFar;
    private int width, height;
    private float scale;

    /// <summary>Width of the scene's picture as a share of the window's.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>How far away the scene's pixels are.</summary>
    public uint Depth => scene!.Depth;

    /// <summary>All solid things, smoothed, and how far away they are; nothing more is drawn into it.</summary>
    public Target Solid => steady.Now;

    /// <inheritdoc cref="Steady.View"/>
    public (Matrix4x4 ToClip, Vector4 Range) View => steady.View;

    /// <summary>Where the scene is to be drawn.</summary>
    public Target Begin(int width, int height)
    {
        if ((width, height, Scale) != (this.width, this.height, scale)) Resize(width, height);
        return scene!;
    }

    /// <summary>How the scene's solid things are to be seen, so that their edges get smooth in the end.</summary>
    public Matrix4x4 Shift(in Matrix4x4 toClip) => steady.Shift(toClip, scene!.Width, scene.Height);

    /// <summary>When all solid things are drawn.</summary>
    public void Smooth(in Matrix4x4 toClip, Camera camera) => steady.Mix(scene!, toClip, camera, nothing);

    /// <summary>Puts everything together in the window.</summary>
    /// <param name="camera">Whose eyes it is for.</param>
    public void End(Vector4 tint, Camera? camera)
    {
        var gl = Gpu.Gl;
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.Blend);
        gl.Disable(EnableCap.CullFace);
        gl.BindVertexArray(nothing);
        Bloom();

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        var shader = camera is { doubling: > 0 } ? composeDouble : compose;
        shader.Use();
        shader.Set("uTint", tint);
        shader.Set("uFaint", camera?.faintness ?? 0);
        if (shader == composeDouble) shader.Set("uDouble", new Vector4(camera!.doubled, camera.doubling, 0));
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, scene!.Texture);
        Gpu.Bind(Unit.NearBloom, TextureTarget.Texture2D, near!.Texture);
        Gpu.Bind(Unit.FarBloom, TextureTarget.Texture2D, far!.Texture);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    public void Dispose()
    {
        foreach (var target in (Target?[])[scene, near, far, spare, spareFar]) target?.Dispose();
        foreach (var shader in (Shader[])[bright, blur, compose, composeDouble]) shader.Dispose();
        steady.Dispose();
        Gpu.Gl.DeleteVertexArray(nothing);
    }

    private void Resize(int width, int height)
    {
        foreach (var target in (Target?[])[scene, near, far, spare, spareFar]) target?.Dispose();
        (this.width, this.height, scale) = (width, height, Scale);
        var (across, down) = (Math.Max(1, (int)(width * scale)), Math.Max(1, (int)(height * scale)));
        scene = new Target(across, down);
        near = Smaller(4);
        spare = Smaller(4);
        far = Smaller(16);
        spareFar = Smaller(16);

        Target Smaller(int by) => new(Math.Max(1, width / by), Math.Max(1, height / by), withDepth: false);
    }

    private void Bloom()
    {
        bright.Use();
        bright.Set("uPixel", new Vector2(1f / scene!.Width, 1f / scene.Height));
        Shrink(scene, near!);
        blur.Use();
        Blur(near!, spare!, new Vector2(1f / near!.Width, 0));
        Blur(spare!, near!, new Vector2(0, 1f / near.Height));
        Blur(near!, spareFar!, new Vector2(1f / far!.Width, 0));
        Blur(spareFar!, far!, new Vector2(0, 1f / far.Height));
    }

    private void Blur(Target from, Target to, Vector2 step)
    {
        blur.Set("uStep", step);
        Shrink(from, to);
    }

    private static void Shrink(Target from, Target to)
    {
        to.Begin();
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, from.Texture);
        Gpu.Gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>What all tints together leave of red, green and blue.</summary>
    public static Vector4 Together(List<ScreenTint> tints)
    {
        var left = Vector4.One;
        foreach (var tint in tints) left *= Vector4.Lerp(Vector4.One, tint.Colour, Math.Clamp(tint.Colour.W, 0, 1));
        return left;
    }
}
