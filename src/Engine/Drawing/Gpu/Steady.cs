using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>
/// Smooth edges for one sample a pixel: each picture is taken a fraction of a pixel aside and mixed with those before it, as far
/// as they show the same. Without that, whatever is thinner than a pixel comes out as dashes.
/// </summary>
internal sealed class Steady : IDisposable
{
    private const float Least = 0.2f; // share of the newest picture

    /// <summary>Spread evenly over a pixel, whenever one stops.</summary>
    private static readonly Vector2[] Places = [.. Enumerable.Range(1, 8).Select(static i => new Vector2(Part(i, 2), Part(i, 3)) - new Vector2(0.5f))];

    private readonly Shader shader = new("finish.vert", "steady.frag");
    private Target? now, before;
    private Matrix4x4 toClip;
    private int count;

    /// <summary>The newest smoothed picture.</summary>
    public Target Now => now!;

    /// <summary>Where it shows a place, and the nearest and farthest that it shows, with its number; all 0 before the first one.</summary>
    public (Matrix4x4 ToClip, Vector4 Range) View { get; private set; }

    /// <summary>Moves a camera's picture aside by less than a pixel.</summary>
    public Matrix4x4 Shift(Matrix4x4 toClip, int width, int height)
    {
        var step = Places[count % Places.Length] * 2 / new Vector2(width, height);
        return toClip * new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, step.X, step.Y, 0, 1);
    }

    /// <summary>Puts the smoothed picture in the scene's place.</summary>
    public void Mix(Target scene, in Matrix4x4 toClip, Camera camera, uint nothing)
    {
        if (now?.Width != scene.Width || now.Height != scene.Height) Begin(scene);
        (now, before) = (before!, now!);
        Matrix4x4.Invert(toClip, out var back);

        now.Begin();
        Gpu.Gl.DepthFunc(DepthFunction.Always);
        Gpu.Gl.Disable(EnableCap.CullFace);
        Gpu.Gl.BindVertexArray(nothing);
        shader.Use();
        shader.Set("uToBefore", back * this.toClip);
        shader.Set("uRange", new Vector2(camera.near, camera.far));
        shader.Set("uShare", Math.Max(Least, 1f / ++count));
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, scene.Texture);
        Gpu.Bind(Unit.Depth, TextureTarget.Texture2D, scene.Depth);
        Gpu.Bind(Unit.Before, TextureTarget.Texture2D, before.Texture);
        Gpu.Bind(Unit.DepthBefore, TextureTarget.Texture2D, before.Depth);
        Gpu.Gl.DrawArrays(PrimitiveType.Triangles, 0, 3);

        now.CopyTo(scene);
        this.toClip = toClip;
        View = (toClip, new Vector4(camera.near, camera.far, count, 0));
        scene.Begin();
        Gpu.Gl.DepthFunc(DepthFunction.Less);
    }

    public void Dispose()
    {
        now?.Dispose();
        before?.Dispose();
        shader.Dispose();
    }

    private void Begin(Target scene)
    {
        now?.Dispose();
        before?.Dispose();
        now = new Target(scene.Width, scene.Height);
        before = new Target(scene.Width, scene.Height);
        count = 0;
        View = default;
    }

    /// <summary>The digits of a number behind the point, in reverse: 1/2, 1/4, 3/4, 1/8…</summary>
    private static float Part(int number, int digits)
    {
        float sum = 0;
        for (float worth = 1f / digits; number > 0; number /= digits, worth /= digits) sum += number % digits * worth;
        return sum;
    }
}
