using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>Mirrors show the room as an eye as far behind their pane sees it, which looks through the pane as through a window.</summary>
public sealed partial class Renderer
{
    private readonly Shader mirror = new("mirror.vert", "mirror.frag");
    private readonly uint noCorners = Gpu.Gl.GenVertexArray();
    private readonly List<Camera> mirrors = []; // in sight

    private void DrawIntoMirrors(World world, Camera viewer)
    {
        mirrors.Clear();
        if (world.Views.Cameras.All(static camera => camera.pane == default)) return;
        var sight = SightOf(world, viewer);
        foreach (var camera in world.Views.Cameras)
        {
            if (camera is not { pane: var size, into: { } picture } || size == default) continue;
            var (middle, turn) = camera.Object.DrawnPose(world);
            var half = new Vector3(size.Length() / 2);
            if (!new Frustum(sight.ToClip).Touches(new Bounds(middle - half, middle + half))) continue;
            if (Projection.Mirrored(sight.Eye, middle, turn, size, camera.far) is not { } mirrored) continue;
            mirrors.Add(camera);
            DrawInto(picture, world, camera, new Sight(mirrored.Eye, turn, mirrored.ToClip), exposure: 1);
        }
    }

    /// <summary>Puts the panes into the finished room.</summary>
    private void DrawMirrors(World world)
    {
        if (mirrors.Count == 0) return;
        Gpu.Gl.Disable(EnableCap.CullFace);
        Gpu.Gl.BindVertexArray(noCorners);
        mirror.Use();
        foreach (var camera in mirrors)
        {
            var (middle, turn) = camera.Object.DrawnPose(world);
            mirror.Set("uMiddle", new Vector4(middle, 1));
            mirror.Set("uRight", new Vector4(Vector3.Transform(Vector3.UnitX, turn) * camera.pane.X / 2, 0));
            mirror.Set("uUp", new Vector4(Vector3.Transform(Vector3.UnitY, turn) * camera.pane.Y / 2, 0));
            mirror.Set("uSize", new Vector4(camera.pane, 0, 0));
            Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, textures.Of(camera.into));
            Gpu.Gl.DrawArrays(PrimitiveType.TriangleStrip, 0, 4);
        }
        Gpu.Gl.Enable(EnableCap.CullFace);
    }
}
