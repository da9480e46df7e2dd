using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>Single pictures on the graphics card: walls and floors, light maps, images on panels.</summary>
internal sealed class Textures : IDisposable
{
    private readonly Dictionary<Picture, uint> known = [];
    private readonly float sharpness;

    /// <param name="sharpness">Samples along a surface seen at a flat angle.</param>
    public Textures(float sharpness)
    {
        this.sharpness = sharpness;
        White = Make(new Picture("white", 1, 1, [255, 255, 255, 255]), InternalFormat.Rgba8);
    }

    public uint White { get; }

    public uint Of(Picture? picture)
    {
        if (picture is null) return White;
        if (!known.TryGetValue(picture, out uint texture)) known[picture] = texture = Make(picture, InternalFormat.Srgb8Alpha8);
        return texture;
    }

    /// <summary>Figures, not colours: read as they stand.</summary>
    public uint OfData(Picture picture)
    {
        if (!known.TryGetValue(picture, out uint texture)) known[picture] = texture = Make(picture, InternalFormat.Rgba8);
        return texture;
    }

    public void Dispose()
    {
        foreach (uint texture in known.Values) Gpu.Gl.DeleteTexture(texture);
        Gpu.Gl.DeleteTexture(White);
    }

    private uint Make(Picture picture, InternalFormat format)
    {
        var gl = Gpu.Gl;
        uint texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, format, (uint)picture.Width, (uint)picture.Height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, picture.Pixels);
        gl.GenerateMipmap(TextureTarget.Texture2D);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapLinear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxAnisotropy, sharpness);
        return texture;
    }
}
