using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>An even line round whatever is highlighted, drawn last and into the window: nothing else in the picture looks like it.</summary>
internal sealed class Outline : IDisposable
{
    private const int Width = 2;    // pixels

    private readonly Shader thing = new("surface.vert", "outline-shape.frag", "OUTLINE"), person = new("surface.vert", "outline-shape.frag", "OUTLINE", "SKIN");
    private readonly Shader line = new("finish.vert", "outline.frag");
    private readonly uint nothing = Gpu.Gl.GenVertexArray();
    private Target? shapes;

    /// <param name="toClip">How the scene was drawn; what was found in it then is still there.</param>
    /// <param name="depth">Of the scene.</param>
    public void Draw(World world, Scenery scenery, ConstantStream constants, Camera camera, in Matrix4x4 toClip, uint depth, Vector2 window, Vector4 tint)
    {
        if (Around(world, toClip, window) is not { } part) return;
        var gl = Gpu.Gl;
        if (shapes is null || new Vector2(shapes.Width, shapes.Height) != window)
        {
            shapes?.Dispose();
            shapes = new Target((int)window.X, (int)window.Y, withDepth: false);
        }
        shapes.Begin();
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit); // all of it: the line looks a little beyond its part of the window
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)part.Low.X, (int)part.Low.Y, (uint)(part.High.X - part.Low.X), (uint)(part.High.Y - part.Low.Y));
        DrawShapes(scenery, constants, camera, depth, window);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.BindVertexArray(nothing);
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, shapes.Texture);
        line.Use();
        line.Set("uStep", new Vector2(Width + 0.2f) / window);
        line.Set("uTint", tint);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Disable(EnableCap.ScissorTest);
    }

    public void Dispose()
    {
        foreach (var shader in (Shader[])[thing, person, line]) shader.Dispose();
        shapes?.Dispose();
        Gpu.Gl.DeleteVertexArray(nothing);
    }

    /// <summary>The part of the window in which there is something to do.</summary>
    private static (Vector2 Low, Vector2 High)? Around(World world, in Matrix4x4 toClip, Vector2 window)
    {
        var (low, high) = (window, Vector2.Zero);
        foreach (var view in world.Views.Shown)
        {
            if (view.Highlight.W <= 0 || !view.IsShown || view.Mesh is null) continue;
            var box = view.Bounds;
            for (int i = 0; i < 8; i++)
            {
                var corner = box.Center + box.Size / 2 * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1);
                var at = Vector4.Transform(new Vector4(corner, 1), toClip);
                if (at.W < 0.05f) return (Vector2.Zero, window); // it reaches behind the eye
                var pixel = (new Vector2(at.X, at.Y) / at.W * 0.5f + new Vector2(0.5f)) * window;
                (low, high) = (Vector2.Min(low, pixel), Vector2.Max(high, pixel));
            }
        }
        var room = new Vector2(Width + 2);
        (low, high) = (Vector2.Max(low - room, Vector2.Zero), Vector2.Min(high + room, window));
        return low.X < high.X && low.Y < high.Y ? (low, high) : null;
    }

    private void DrawShapes(Scenery scenery, ConstantStream constants, Camera camera, uint depth, Vector2 window)
    {
        var gl = Gpu.Gl;
        gl.Disable(EnableCap.DepthTest);
        gl.Enable(EnableCap.Blend);
        gl.BlendEquation(BlendEquationModeEXT.Max); // its far side is hidden by its near one
        gl.Disable(EnableCap.CullFace);
        Gpu.Bind(Unit.Depth, TextureTarget.Texture2D, depth);
        foreach (var batch in scenery.Batches)
        {
            if (!batch.Instances.Exists(static one => one.Highlight.W > 0)) continue;
            var shader = batch.Bones >= 0 ? person : thing;
            shader.Use();
            shader.Set("uWindow", Vector2.One / window);
            shader.Set("uRange", new Vector2(camera.near, camera.far));
            scenery.Bind(batch, constants);
            batch.Mesh.Draw(0, batch.Mesh.Mesh.Indices.Length, batch.Instances.Count);
        }
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
    }
}
