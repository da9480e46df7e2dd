namespace LastOrders.Engine;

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

    /// <summary>While a file is read, on whatever thread that is: nobody who walks in later makes the picture stutter.</summary>
    public static void Prepare(Mesh mesh)
    {
        if (Side == 0) return;
        foreach (var material in mesh.Materials)
        {
            if (material.Picture is not { IsClear: false } picture) continue;
            if (mesh.HasBakedLight && !material.IsGlass) picture.OnWall ??= new PackedPicture(picture.Pixels, picture.Width, picture.Height);
            else Square(picture, Side);
        }
    }
}
