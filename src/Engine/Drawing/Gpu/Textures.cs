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
        White = Make(new Picture("white", 1, 1, [255, 255, 255, 255]), InternalFormat.Rgba8, shrinks: false);
    }

    public uint White { get; }

    public uint Of(Picture? picture)
    {
        if (picture is null) return White;
        if (!known.TryGetValue(picture, out uint texture)) known[picture] = texture = Make(picture, InternalFormat.Srgb8Alpha8, shrinks: true);
        return texture;
    }

    /// <summary>Figures, not colours: read as they stand. Not shrunk either, or neighbours in a light map would run into each other.</summary>
    public uint OfData(Picture picture)
    {
        if (!known.TryGetValue(picture, out uint texture)) known[picture] = texture = Make(picture, InternalFormat.Rgba8, shrinks: false);
        return texture;
    }

    /// <summary>A texture that somebody else draws, and deletes.</summary>
    public void Adopt(Picture picture, uint texture) => known[picture] = texture;

    public void Dispose()
    {
        foreach (uint texture in known.Values) Gpu.Gl.DeleteTexture(texture);
        Gpu.Gl.DeleteTexture(White);
    }

    private uint Make(Picture picture, InternalFormat format, bool shrinks)
    {
        var gl = Gpu.Gl;
        uint texture = gl.GenTexture();
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, texture);
        gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, format, (uint)picture.Width, (uint)picture.Height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, picture.Pixels);
        if (shrinks) gl.GenerateMipmap(TextureTarget.Texture2D);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)(shrinks ? GLEnum.LinearMipmapLinear : GLEnum.Linear));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxAnisotropy, sharpness);
        return texture;
    }
}
