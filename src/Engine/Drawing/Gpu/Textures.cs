using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>Single pictures on the graphics card: walls and floors, light maps, images on panels.</summary>
internal sealed class Textures : IDisposable
{
    private readonly Dictionary<Picture, uint> known = [];
    private readonly Dictionary<LivePicture, Target> drawn = [];
    private readonly float sharpness;
    private readonly uint white, black;

    /// <param name="sharpness">Samples along a surface seen at a flat angle.</param>
    public Textures(float sharpness)
    {
        this.sharpness = sharpness;
        white = Make(new Picture("white", 1, 1, [255, 255, 255, 255]), InternalFormat.Rgba8, shrinks: false);
        black = Make(new Picture("black", 1, 1, [0, 0, 0, 255]), InternalFormat.Rgba8, shrinks: false);
    }

    public int Count => known.Count + drawn.Count;

    /// <summary>White for none, black for a screen that hasn't been drawn yet.</summary>
    public uint Of(Picture? picture)
    {
        if (picture is null) return white;
        if (picture is LivePicture live) return drawn.TryGetValue(live, out var target) ? target.Texture : black;
        if (!known.TryGetValue(picture, out uint texture)) known[picture] = texture = Make(picture, InternalFormat.Srgb8Alpha8, shrinks: true);
        return texture;
    }

    /// <summary>Figures, not colours: read as they stand. Not shrunk either, or neighbours in a light map would run into each other.</summary>
    public uint OfData(Picture picture)
    {
        if (!known.TryGetValue(picture, out uint texture)) known[picture] = texture = Make(picture, InternalFormat.Rgba8, shrinks: false);
        return texture;
    }

    /// <summary>Where a screen's picture is to be drawn.</summary>
    public Target TargetOf(LivePicture picture)
    {
        if (drawn.TryGetValue(picture, out var target)) return target;
        drawn[picture] = target = new Target(picture.Width, picture.Height, InternalFormat.Srgb8Alpha8);
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, target.Texture);
        Gpu.Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleA, (int)GLEnum.One); // the scene keeps its bloom there
        return target;
    }

    /// <summary>Gives back what isn't among these.</summary>
    public void Keep(HashSet<Picture> shown)
    {
        foreach (var (picture, texture) in known)
            if (!shown.Contains(picture))
            {
                Gpu.Gl.DeleteTexture(texture);
                known.Remove(picture);
            }
        foreach (var (picture, target) in drawn)
            if (!shown.Contains(picture))
            {
                target.Dispose();
                drawn.Remove(picture);
            }
    }

    public void Dispose()
    {
        Keep([]);
        Gpu.Gl.DeleteTexture(white);
        Gpu.Gl.DeleteTexture(black);
    }

    private uint Make(Picture picture, InternalFormat format, bool shrinks)
    {
        var gl = Gpu.Gl;
        uint texture = gl.GenTexture();
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, texture);
        if (shrinks && picture.OnWall is { } packed) SendPacked(packed);
        else
        {
            gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, format, (uint)picture.Width, (uint)picture.Height, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, picture.Pixels);
            if (shrinks) gl.GenerateMipmap(TextureTarget.Texture2D);
        }
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)(shrinks ? GLEnum.LinearMipmapLinear : GLEnum.Linear));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxAnisotropy, sharpness);
        return texture;
    }

    private static void SendPacked(PackedPicture picture)
    {
        for (int level = 0; level < picture.Levels.Count; level++)
            Gpu.Gl.CompressedTexImage2D<byte>(TextureTarget.Texture2D, level, InternalFormat.CompressedSrgbS3TCDxt1Ext,
                (uint)Math.Max(1, picture.Width >> level), (uint)Math.Max(1, picture.Height >> level), 0,
                (uint)picture.Levels[level].Length, picture.Levels[level]);
    }
}
