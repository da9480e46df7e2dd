using System.Runtime.InteropServices;
using Raylib_cs;
using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>OpenGL in the window that raylib opened. Its functions are found again with every new window.</summary>
internal static unsafe class Gpu
{
    public static GL Gl { get; private set; } = null!;

    /// <summary>Meshes drawn in this picture.</summary>
    public static int Calls { get; set; }

    public static void Open()
    {
        nint library = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);
        Gl = GL.GetApi(name => NativeLibrary.TryGetExport(library, "glad_" + name, out nint pointer) ? *(nint*)pointer : 0);
    }

    /// <summary>Reads pictures packed in blocks. Where the processor draws, it would have to unpack them at every look.</summary>
    public static bool PacksPictures =>
        Renderer.BestQuality == Quality.High && Has("GL_EXT_texture_compression_s3tc") && Has("GL_EXT_texture_sRGB");

    private static bool Has(string extension)
    {
        for (uint i = 0, count = (uint)Gl.GetInteger(GLEnum.NumExtensions); i < count; i++)
            if (Gl.GetStringS(StringName.Extensions, i) == extension) return true;
        return false;
    }

    public static void Bind(Unit unit, TextureTarget kind, uint texture)
    {
        Gl.ActiveTexture(TextureUnit.Texture0 + (int)unit);
        Gl.BindTexture(kind, texture);
    }

    /// <summary>Puts everything back that raylib's own drawing relies on.</summary>
    public static void HandBack(int width, int height)
    {
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Gl.Viewport(0, 0, (uint)width, (uint)height);
        Gl.BindVertexArray(0);
        Gl.UseProgram(0);
        Bind(Unit.Picture, TextureTarget.Texture2D, 0);
        Gl.Disable(EnableCap.DepthTest);
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        Gl.Enable(EnableCap.CullFace);
        Gl.CullFace(TriangleFace.Back);
        Gl.FrontFace(FrontFaceDirection.Ccw);
        Gl.DepthMask(true);
    }
}
