namespace LastOrders.Engine;

/// <summary>An image in memory: rows from the top, four bytes a pixel.</summary>
public class Picture(string name, int width, int height, byte[] pixels)
{
    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;
    public byte[] Pixels { get; } = pixels;
}
