using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>
/// The pictures of people and things, all in one texture: whatever shares a mesh is drawn with one call, whatever its
/// materials. Each is brought to the same size.
/// </summary>
internal sealed class PictureArray(int side) : IDisposable
{
    private readonly List<Picture> pictures = [];
    private readonly Dictionary<Picture, int> layers = [];
    private readonly int levels = (int)Math.Log2(side) + 1;
    private uint texture;
    private int room;

    public int LayerOf(Picture? picture)
    {
        if (picture is null) return -1;
        if (layers.TryGetValue(picture, out int layer)) return layer;
        layers[picture] = layer = pictures.Count;
        pictures.Add(picture);
        if (layer >= room) Grow();
        else Send(layer);
        return layer;
    }

    public void Bind()
    {
        if (texture == 0) Grow();
        Gpu.Bind(Unit.Pictures, TextureTarget.Texture2DArray, texture);
    }

    public void Dispose() => Gpu.Gl.DeleteTexture(texture);

    private unsafe void Grow()
    {
        var gl = Gpu.Gl;
        if (texture != 0) gl.DeleteTexture(texture);
        room = Math.Max(16, room * 2);
        texture = gl.GenTexture();
        Gpu.Bind(Unit.Pictures, TextureTarget.Texture2DArray, texture);
        for (int level = 0; level < levels; level++)
            gl.TexImage3D(TextureTarget.Texture2DArray, level, InternalFormat.Srgb8Alpha8, (uint)(side >> level), (uint)(side >> level),
                (uint)room, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapLinear);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureMaxLevel, levels - 1);
        for (int i = 0; i < pictures.Count; i++) Send(i);
    }

    private void Send(int layer)
    {
        Gpu.Bind(Unit.Pictures, TextureTarget.Texture2DArray, texture);
        var pixels = Resized(pictures[layer]);
        for (int level = 0, size = side; size > 0; level++, size /= 2)
        {
            Gpu.Gl.TexSubImage3D<byte>(TextureTarget.Texture2DArray, level, 0, 0, layer, (uint)size, (uint)size, 1,
                PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
            if (size > 1) pixels = Halved(pixels, size);
        }
    }

    private byte[] Resized(Picture picture)
    {
        if (picture.Width == side && picture.Height == side) return picture.Pixels;
        var result = new byte[side * side * 4];
        for (int y = 0; y < side; y++)
        {
            float fromY = Math.Clamp((y + 0.5f) * picture.Height / side - 0.5f, 0, picture.Height - 1);
            for (int x = 0; x < side; x++)
            {
                float fromX = Math.Clamp((x + 0.5f) * picture.Width / side - 0.5f, 0, picture.Width - 1);
                for (int channel = 0; channel < 4; channel++) result[(y * side + x) * 4 + channel] = Between(picture, fromX, fromY, channel);
            }
        }
        return result;
    }

    private static byte Between(Picture picture, float x, float y, int channel)
    {
        int left = (int)x, top = (int)y;
        int right = Math.Min(left + 1, picture.Width - 1), low = Math.Min(top + 1, picture.Height - 1);
        float Pixel(int px, int py) => picture.Pixels[(py * picture.Width + px) * 4 + channel];
        float upper = Pixel(left, top) + (Pixel(right, top) - Pixel(left, top)) * (x - left);
        float lower = Pixel(left, low) + (Pixel(right, low) - Pixel(left, low)) * (x - left);
        return (byte)(upper + (lower - upper) * (y - top) + 0.5f);
    }

    private static byte[] Halved(byte[] pixels, int size)
    {
        int half = size / 2;
        var result = new byte[half * half * 4];
        for (int y = 0; y < half; y++)
            for (int x = 0; x < half; x++)
                for (int channel = 0; channel < 4; channel++)
                {
                    int at = (y * 2 * size + x * 2) * 4 + channel;
                    result[(y * half + x) * 4 + channel] = (byte)((pixels[at] + pixels[at + 4] + pixels[at + size * 4] + pixels[at + size * 4 + 4] + 2) / 4);
                }
        return result;
    }
}
