namespace LastOrders;

/// <summary>Colours of a photo, as light.</summary>
internal static class Photo
{
    private static readonly float[] Linear = [.. Enumerable.Range(0, 256).Select(static i => ToLinear(i / 255f))];

    public static float ToLinear(float c) => c > 0.04045f ? MathF.Pow((c + 0.055f) / 1.055f, 2.4f) : c / 12.92f;
    public static byte ToByte(float c) =>
        (byte)(255 * Math.Clamp(c > 0.0031308f ? 1.055f * MathF.Pow(c, 1 / 2.4f) - 0.055f : c * 12.92f, 0, 1) + 0.5f);

    /// <summary>There is a picture at that place, not its edge nor a hole.</summary>
    public static bool Holds(Picture photo, Vector2 at) => at.X >= 0 && at.Y >= 0 && at.X < photo.Width && at.Y < photo.Height
        && photo.Pixels[((int)at.Y * photo.Width + (int)at.X) * 4 + 3] > 127;

    public static Vector3 Pixel(Picture photo, int x, int y)
    {
        int at = (Math.Clamp(y, 0, photo.Height - 1) * photo.Width + Math.Clamp(x, 0, photo.Width - 1)) * 4;
        return new(Linear[photo.Pixels[at]], Linear[photo.Pixels[at + 1]], Linear[photo.Pixels[at + 2]]);
    }

    /// <summary>The colour of a spot, so many pixels wide.</summary>
    public static Vector3 Colour(Picture photo, Vector2 at, float wide)
    {
        int fine = Math.Clamp((int)MathF.Ceiling(wide), 1, 8);
        var sum = Vector3.Zero;
        for (int i = 0; i < fine * fine; i++)
        {
            var p = at + new Vector2((i % fine + 0.5f) / fine - 0.5f, (i / fine + 0.5f) / fine - 0.5f) * wide - new Vector2(0.5f);
            int x = (int)MathF.Floor(p.X), y = (int)MathF.Floor(p.Y);
            float u = p.X - x, v = p.Y - y;
            sum += Vector3.Lerp(Vector3.Lerp(Pixel(photo, x, y), Pixel(photo, x + 1, y), u), Vector3.Lerp(Pixel(photo, x, y + 1), Pixel(photo, x + 1, y + 1), u), v);
        }
        return sum / (fine * fine);
    }
}
