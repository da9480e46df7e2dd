using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>Pictures brought to one size, in the layers of one texture.</summary>
internal sealed class PicturePage : IDisposable
{
    /// <summary>OpenGL promises 256. Never fewer than a mesh has materials, so that each finds room somewhere.</summary>
    public const int Layers = 32;

    private readonly Dictionary<Picture, int> places = [];
    private readonly Stack<int> free = new(Enumerable.Range(0, Layers).Reverse());
    private readonly uint texture = Gpu.Gl.GenTexture();
    private readonly int side;

    /// <param name="isPacked">For pictures that let nothing through: they take an eighth of the room.</param>
    public unsafe PicturePage(int side, bool isPacked)
    {
        this.side = side;
        IsPacked = isPacked;
        int levels = (int)Math.Log2(side) + 1;
        Bind();
        for (int level = 0; level < levels; level++)
            if (isPacked)
                Gpu.Gl.CompressedTexImage3D(TextureTarget.Texture2DArray, level, InternalFormat.CompressedSrgbS3TCDxt1Ext, (uint)(side >> level),
                    (uint)(side >> level), Layers, 0, (uint)(Blocks.SizeOf(side >> level, side >> level) * Layers), null);
            else Gpu.Gl.TexImage3D(TextureTarget.Texture2DArray, level, InternalFormat.Srgb8Alpha8, (uint)(side >> level), (uint)(side >> level),
                Layers, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        Gpu.Gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapLinear);
        Gpu.Gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMaxLevel, levels - 1);
    }

    public bool IsPacked { get; }
    public int Free => free.Count;
    public bool IsGone { get; private set; }

    /// <summary>−1 for none.</summary>
    public int LayerOf(Picture? picture) => picture is not null && places.TryGetValue(picture, out int layer) ? layer : -1;

    public int Lacks(IReadOnlyList<Material> materials)
    {
        int lacking = 0;
        for (int i = 0; i < materials.Count; i++)
            if (Fits(materials[i].Picture) && LayerOf(materials[i].Picture) < 0) lacking++;
        return lacking;
    }

    public void Add(IReadOnlyList<Material> materials)
    {
        for (int i = 0; i < materials.Count; i++)
            if (materials[i].Picture is { } picture && Fits(picture) && LayerOf(picture) < 0 && free.TryPop(out int layer))
            {
                places[picture] = layer;
                Send(picture, layer);
            }
    }

    public void Keep(HashSet<Picture> shown)
    {
        foreach (var (picture, layer) in places)
            if (!shown.Contains(picture))
            {
                places.Remove(picture);
                free.Push(layer);
            }
    }

    public void Bind() => Gpu.Bind(Unit.Pictures, TextureTarget.Texture2DArray, texture);

    public void Dispose()
    {
        if (!IsGone) Gpu.Gl.DeleteTexture(texture);
        IsGone = true;
    }

    /// <summary>What a camera draws is shown on panels only.</summary>
    private static bool Fits(Picture? picture) => picture is { Pixels.Length: > 0 };

    private void Send(Picture picture, int layer)
    {
        Bind();
        if (IsPacked)
        {
            var levels = PackedPicture.Square(picture, side).Levels;
            for (int level = 0; level < levels.Count; level++)
                Gpu.Gl.CompressedTexSubImage3D<byte>(TextureTarget.Texture2DArray, level, 0, 0, layer, (uint)(side >> level), (uint)(side >> level), 1,
                    InternalFormat.CompressedSrgbS3TCDxt1Ext, (uint)levels[level].Length, levels[level]);
            return;
        }
        var pixels = PictureSize.Square(picture, side);
        for (int level = 0, size = side; size > 0; level++, size /= 2)
        {
            Gpu.Gl.TexSubImage3D<byte>(TextureTarget.Texture2DArray, level, 0, 0, layer, (uint)size, (uint)size, 1,
                PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
            if (size > 1) pixels = PictureSize.Halved(pixels, size, size);
        }
    }
}
