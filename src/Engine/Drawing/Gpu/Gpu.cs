using System.Runtime.InteropServices;
using Raylib_cs;
using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>OpenGL in the window that raylib opened. Its functions are found again with every new window.</summary>
internal static unsafe class Gpu
{
    public static GL Gl { get; set; } = null!;

    /// <summary>Meshes drawn in this picture.</summary>
    public static int Calls { get; set; }

    /// <summary>And what they were made of.</summary>
    public static int Triangles { get; set; }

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
        Gl.Disable(EnableCap.ClipDistance0);
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        Gl.Enable(EnableCap.CullFace);
        Gl.CullFace(TriangleFace.Back);
        Gl.FrontFace(FrontFaceDirection.Ccw);
        Gl.DepthMask(true);
    }
}

/// <summary>
/// Who is bound to which texture unit; OpenGL promises 16. A shader reads a unit by its name here: "uProbes" is
/// <see cref="Probes"/>. Add new ones at the end.
/// </summary>
internal enum Unit
{
    /// <summary>The picture of a wall, a panel, an effect; the scene itself where it is finished.</summary>
    Picture,

    /// <summary>A page with the pictures of people and things.</summary>
    Pictures,

    /// <summary>Baked light of the lamps that always burn.</summary>
    LightMap,

    /// <summary>Baked light of the lamps that can be switched, a channel for each group.</summary>
    Layers,

    /// <summary>Light in the open air, for whatever moves.</summary>
    Probes,

    /// <summary>What stands above the floor, seen from below.</summary>
    GroundShadow,

    /// <summary>Depth maps of the nearest hanging lamps, side by side.</summary>
    LampShadows,

    /// <summary>Letters of texts, and of signs.</summary>
    Glyphs,
    Headlines,

    /// <summary>Bright spots of the scene, blurred a little and a lot.</summary>
    NearBloom,
    FarBloom,

    /// <summary>How far away each pixel of the scene is.</summary>
    Depth,

    /// <summary>The last picture of the game, and how far away its pixels were.</summary>
    Before,
    DepthBefore,

    /// <summary>Letters and icons of the phone.</summary>
    PhoneLetters,

    /// <summary>What a liquid takes from the light behind it, and what floats in it.</summary>
    Fluid,
}
