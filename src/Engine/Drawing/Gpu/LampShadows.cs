using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>
/// Shadows that people and furniture throw in the light of hanging lamps: one depth map a lamp, side by side, for those
/// nearest to the viewer. The room's light is baked, so the shader takes away the share that came from the lamp.
/// </summary>
internal sealed class LampShadows : IDisposable
{
    private const int Side = 512;
    private const float Smallest = 2; // units: bottles and glasses throw none
    private const float Angle = 125, Reach = 16; // degrees and units of the cone below a lamp

    private readonly uint frame, texture;
    private readonly Shader shader = new("surface.vert", "depth.frag");
    private readonly List<GlowCard> chosen = [];

    public unsafe LampShadows()
    {
        var gl = Gpu.Gl;
        texture = gl.GenTexture();
        Gpu.Bind(Unit.LampShadows, TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)(Side * Limits.Shadows), Side, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    public int Count => chosen.Count;

    /// <summary>Takes the hanging lamps nearest to what the viewer looks at.</summary>
    public void Choose(List<GlowCard> lamps, Vector3 eye, Vector3 forward)
    {
        Nearest.Choose(lamps, eye + forward * 7, chosen, Limits.Shadows, static lamp => lamp.throwsShadows && lamp.strength > 0);
    }

    public Vector3 PlaceOf(int lamp) => chosen[lamp].Object.Position;

    public Matrix4x4 ToClip(int lamp) =>
        Projection.Look(PlaceOf(lamp), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2)) * Projection.Perspective(Angle, 1, 0.5f, Reach);

    /// <param name="frames">Where each lamp's constants begin.</param>
    public void Draw(Scenery scenery, ConstantStream constants, ReadOnlySpan<int> frames, int frameSize)
    {
        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        gl.Disable(EnableCap.CullFace);
        shader.Use();
        for (int lamp = 0; lamp < Count; lamp++)
        {
            gl.Viewport(lamp * Side, 0, Side, Side);
            constants.Bind(0, frames[lamp], frameSize);
            foreach (var batch in scenery.Batches)
            {
                if (batch.Mesh.Mesh.Bounds.Size.Length() < Smallest) continue;
                scenery.Bind(batch, constants);
                batch.Mesh.Draw(0, batch.Mesh.Mesh.Indices.Length, batch.Instances.Count);
            }
        }
        gl.Enable(EnableCap.CullFace);
    }

    public void Bind() => Gpu.Bind(Unit.LampShadows, TextureTarget.Texture2D, texture);

    public void Dispose()
    {
        Gpu.Gl.DeleteFramebuffer(frame);
        Gpu.Gl.DeleteTexture(texture);
        shader.Dispose();
    }
}
