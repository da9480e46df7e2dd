namespace LastOrders.Engine;

/// <summary>An image in memory: rows from the top, four bytes a pixel.</summary>
public class Picture(string name, int width, int height, byte[] pixels)
{
    private bool? isClear;

    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;
    public byte[] Pixels { get; } = pixels;

    /// <summary>Lets something through somewhere.</summary>
    internal bool IsClear => isClear ??= HasAlpha();

    /// <summary>Made ready for the graphics card while its file was read.</summary>
    internal PackedPicture? OnWall { get; set; }
    internal PackedPicture? OnPage { get; set; }

    private bool HasAlpha()
    {
        for (int at = 3; at < Pixels.Length; at += 4)
            if (Pixels[at] < 255) return true;
        return false;
    }
}
