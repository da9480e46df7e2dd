using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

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
