using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>A picture that is drawn into, with or without depth; both can be read afterwards.</summary>
internal sealed class Target : IDisposable
{
    private readonly uint frame;

    public Target(int width, int height, InternalFormat format = InternalFormat.Rgba8, bool withDepth = true)
    {
        (Width, Height) = (width, height);
        frame = Gpu.Gl.GenFramebuffer();
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        Texture = Attach(FramebufferAttachment.ColorAttachment0, format, PixelFormat.Rgba, PixelType.UnsignedByte, GLEnum.Linear);
        if (withDepth)
            Depth = Attach(FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt,
                GLEnum.Nearest);
    }

    public int Width { get; }
    public int Height { get; }
    public uint Texture { get; }

    /// <summary>How far away each pixel is.</summary>
    public uint Depth { get; }

    public void Begin()
    {
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        Gpu.Gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <summary>From far away one sees it in fewer pixels than it has: call it after each drawing.</summary>
    public void Shrink()
    {
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, Texture);
        Gpu.Gl.GenerateMipmap(TextureTarget.Texture2D);
        Gpu.Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapLinear);
    }

    public void CopyTo(Target other)
    {
        Gpu.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, other.frame);
        Gpu.Gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, other.Width, other.Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        Gpu.Gl.DeleteFramebuffer(frame);
        Gpu.Gl.DeleteTexture(Texture);
        Gpu.Gl.DeleteTexture(Depth);
    }

    private unsafe uint Attach(FramebufferAttachment place, InternalFormat format, PixelFormat layout, PixelType kind, GLEnum filter)
    {
        var gl = Gpu.Gl;
        uint texture = gl.GenTexture();
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)Width, (uint)Height, 0, layout, kind, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, TextureTarget.Texture2D, texture, 0);
        return texture;
    }
}
