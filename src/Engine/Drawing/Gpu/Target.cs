using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>A picture that is drawn into, with or without depth and smoothed edges.</summary>
internal sealed class Target : IDisposable
{
    private readonly uint frame, depth, colour;
    private readonly bool isSmoothed;

    public Target(int width, int height, InternalFormat format = InternalFormat.Rgba8, int samples = 0, bool withDepth = true)
    {
        var gl = Gpu.Gl;
        (Width, Height, isSmoothed) = (width, height, samples > 0);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        if (isSmoothed)
        {
            colour = Store(format, samples);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, colour);
        }
        else
        {
            colour = gl.GenTexture();
            Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, colour);
            unsafe { gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null); }
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, colour, 0);
        }
        if (withDepth)
        {
            depth = Store(InternalFormat.DepthComponent24, samples);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, depth);
        }
    }

    public int Width { get; }
    public int Height { get; }
    public uint Texture => isSmoothed ? throw new InvalidOperationException("Copy it first: smoothed pictures can't be read.") : colour;

    public void Begin()
    {
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        Gpu.Gl.Viewport(0, 0, (uint)Width, (uint)Height);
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
        if (isSmoothed) Gpu.Gl.DeleteRenderbuffer(colour);
        else Gpu.Gl.DeleteTexture(colour);
        if (depth != 0) Gpu.Gl.DeleteRenderbuffer(depth);
    }

    private uint Store(InternalFormat format, int samples)
    {
        uint store = Gpu.Gl.GenRenderbuffer();
        Gpu.Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, store);
        Gpu.Gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format, (uint)Width, (uint)Height);
        return store;
    }
}
