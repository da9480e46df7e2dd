using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>
/// The pictures of people and things, on a few pages. Whatever shares a mesh has all of its pictures on one page, so it is
/// drawn with one call, whatever its materials.
/// </summary>
internal sealed class PicturePages(int side) : IDisposable
{
    private readonly List<PicturePage> pages = [];

    public int Count => pages.Count;

    /// <summary>A page that has them all. Pictures may change at any time, so this is asked for every picture of the game.</summary>
    /// <param name="last">Where they were found last time.</param>
    public PicturePage With(IReadOnlyList<Material> materials, PicturePage? last)
    {
        if (last is { IsGone: false } && last.Lacks(materials) == 0) return last;
        PicturePage? best = null;
        bool isPacked = PackedPicture.Side > 0 && !materials.Any(static material => material.Picture is { IsClear: true });
        foreach (var page in pages)
            if (page.IsPacked == isPacked && page.Lacks(materials) is var lacking && lacking <= page.Free && !(best?.Lacks(materials) <= lacking)) best = page;
        if (best is null) pages.Add(best = new PicturePage(side, isPacked));
        best.Add(materials);
        return best;
    }

    /// <summary>Gives back what isn't among these.</summary>
    public void Keep(HashSet<Picture> shown)
    {
        foreach (var page in pages)
        {
            page.Keep(shown);
            if (page.Free == PicturePage.Layers) page.Dispose();
        }
        pages.RemoveAll(static page => page.IsGone);
    }

    public void Dispose()
    {
        foreach (var page in pages) page.Dispose();
    }
}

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

/// <summary>A picture as the graphics card wants it: in blocks, and in all sizes down to a single pixel.</summary>
internal sealed class PackedPicture
{
    private PackedPicture(byte[] pixels, int width, int height)
    {
        (Width, Height) = (width, height);
        var levels = new List<byte[]>();
        while (true)
        {
            levels.Add(Blocks.Pack(pixels, width, height));
            if (width == 1 && height == 1) break;
            pixels = PictureSize.Halved(pixels, width, height);
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        }
        Levels = levels;
    }

    /// <summary>Side of the squares in which people and things have their pictures; 0 while nobody wants packed ones.</summary>
    public static int Side { get; set; }

    public int Width { get; }
    public int Height { get; }
    public IReadOnlyList<byte[]> Levels { get; }

    /// <summary>For a page.</summary>
    public static PackedPicture Square(Picture picture, int side) =>
        picture.OnPage is { } ready && ready.Width == side ? ready : picture.OnPage = new PackedPicture(PictureSize.Square(picture, side), side, side);

    /// <summary>While a file is read, on whatever threads that is: nobody who walks in later makes the picture stutter.</summary>
    public static void Prepare(IEnumerable<Mesh> meshes)
    {
        if (Side == 0) return;
        var uses = meshes.SelectMany(static mesh => mesh.Materials.Where(static material => material.Picture is { IsClear: false })
            .Select(material => (Picture: material.Picture!, IsWall: mesh.HasBakedLight && !material.IsGlass)));
        Parallel.ForEach(uses.ToHashSet(), static use =>
        {
            if (use.IsWall) use.Picture.OnWall ??= new PackedPicture(use.Picture.Pixels, use.Picture.Width, use.Picture.Height);
            else Square(use.Picture, Side);
        });
    }
}

/// <summary>Brings pictures to other sizes; four bytes a pixel.</summary>
internal static class PictureSize
{
    /// <summary>As wide as high. Large ones are halved first, so that no row of theirs is left out.</summary>
    public static byte[] Square(Picture picture, int side)
    {
        var (pixels, width, height) = (picture.Pixels, picture.Width, picture.Height);
        for (; width >= side * 2 && height >= side * 2; width /= 2, height /= 2) pixels = Halved(pixels, width, height);
        return width == side && height == side ? pixels : Stretched(pixels, width, height, side);
    }

    /// <summary>Each pixel is the middle of four; the last row or column of an odd number is left out.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static byte[] Halved(byte[] pixels, int width, int height)
    {
        int across = Math.Max(1, width / 2), down = Math.Max(1, height / 2);
        int right = width > 1 ? 4 : 0, below = height > 1 ? width * 4 : 0;
        var result = new byte[across * down * 4];
        for (int y = 0, to = 0; y < down; y++)
            for (int x = 0, from = y * 2 * width * 4; x < across; x++, from += 8)
                for (int channel = 0; channel < 4; channel++, to++)
                {
                    int at = from + channel;
                    result[to] = (byte)((pixels[at] + pixels[at + right] + pixels[at + below] + pixels[at + right + below] + 2) / 4);
                }
        return result;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static byte[] Stretched(byte[] pixels, int width, int height, int side)
    {
        var result = new byte[side * side * 4];
        for (int y = 0; y < side; y++)
        {
            float fromY = Math.Clamp((y + 0.5f) * height / side - 0.5f, 0, height - 1);
            for (int x = 0; x < side; x++)
            {
                float fromX = Math.Clamp((x + 0.5f) * width / side - 0.5f, 0, width - 1);
                int left = (int)fromX, top = (int)fromY;
                int right = Math.Min(left + 1, width - 1), low = Math.Min(top + 1, height - 1);
                for (int channel = 0; channel < 4; channel++)
                {
                    float Pixel(int px, int py) => pixels[(py * width + px) * 4 + channel];
                    float upper = float.Lerp(Pixel(left, top), Pixel(right, top), fromX - left);
                    float lower = float.Lerp(Pixel(left, low), Pixel(right, low), fromX - left);
                    result[(y * side + x) * 4 + channel] = (byte)(float.Lerp(upper, lower, fromY - top) + 0.5f);
                }
            }
        }
        return result;
    }
}
