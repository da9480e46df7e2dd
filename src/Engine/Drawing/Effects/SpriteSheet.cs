namespace LastOrders.Engine;

/// <summary>One cell of the sheet: everything that effects are made of.</summary>
internal enum Sprite
{
    Soft, Spark, Smoke, Star, Drop, Ring, Shard,
    Splat, Drops, Scorch, Crack, Puddle, Hole, Stroke, Stamp, Bruise, // as in DecalShape
    Band, Cone,
}

/// <summary>The pictures of all effects, drawn by formula: white shapes that take on any colour.</summary>
internal static class SpriteSheet
{
    private const int Columns = 4;
    private const int Rows = 5;
    private const int Cell = 128;

    private static readonly Lazy<Picture> picture = new(Draw), stamp = new(static () => PictureFile.Load("things/stamp.png"));

    public static Picture Picture => picture.Value;

    /// <summary>Where a cell's lower left and upper right corner lie, half a pixel inside; its first row is its top.</summary>
    public static (Vector2 Low, Vector2 High) Area(Sprite sprite)
    {
        var cell = new Vector2((int)sprite % Columns, (int)sprite / Columns);
        var size = new Vector2(Columns, Rows);
        const float Inside = 0.5f / Cell;
        return ((cell + new Vector2(Inside, 1 - Inside)) / size, (cell + new Vector2(1 - Inside, Inside)) / size);
    }

    private static Picture Draw()
    {
        const int width = Columns * Cell, height = Rows * Cell;
        var pixels = new byte[width * height * 4];
        Parallel.For(0, Columns * Rows, cell =>
        {
            for (int y = 0; y < Cell; y++)
                for (int x = 0; x < Cell; x++)
                {
                    var (shade, cover) = Shape((Sprite)cell, (x + 0.5f) / Cell * 2 - 1, (y + 0.5f) / Cell * 2 - 1);
                    int at = ((cell / Columns * Cell + y) * width + cell % Columns * Cell + x) * 4;
                    pixels.AsSpan(at, 3).Fill((byte)(Math.Clamp(shade, 0, 1) * 255));
                    pixels[at + 3] = (byte)(Math.Clamp(cover, 0, 1) * 255);
                }
        });
        return new Picture("effects", width, height, pixels);
    }

    private static (float Shade, float Cover) Shape(Sprite sprite, float x, float y)
    {
        float r = MathF.Sqrt(x * x + y * y), angle = MathF.Atan2(y, x);
        float rim = Smooth(1, 0.85f, r);
        return sprite switch
        {
            Sprite.Soft => (1, MathF.Pow(Math.Max(0, 1 - r), 2.2f)),
            Sprite.Spark => (1, MathF.Exp(-30 * y * y) * Smooth(1, 0.2f, MathF.Abs(x)) * rim),
            Sprite.Smoke => (0.7f + 0.3f * Noise(x * 3, y * 3), Smooth(1, 0.1f, r + 0.45f * (Noise(x * 2.5f + 9, y * 2.5f) - 0.5f)) * 0.8f),
            Sprite.Star => (1, rim * Math.Min(1, 0.05f / Math.Max(0.01f, r * (0.25f + MathF.Abs(MathF.Sin(angle * 4)))) * (1 - r) * 2.5f)),
            Sprite.Drop => (0.6f + 0.4f * Smooth(0.5f, 0, Length(x + 0.25f, y + 0.3f)), Smooth(0.85f, 0.7f, r)),
            Sprite.Ring => (1, MathF.Exp(-80 * (r - 0.8f) * (r - 0.8f)) * rim),
            Sprite.Shard =>
                (0.55f + 0.45f * Smooth(-0.1f, 0.1f, x + y * 0.6f),
                    Smooth(0.03f, -0.03f, Math.Max(Math.Max(-y - 0.7f, y * 0.5f + x - 0.4f), y * 0.6f - x - 0.5f))),
            Sprite.Splat => (0.8f + 0.2f * Noise(x * 5, y * 5), Smooth(0.03f, -0.03f, r - Splat(angle)) + Dots(x, y, 0.75f)),
            Sprite.Drops => (0.9f, Dots(x, y, 0.2f)),
            Sprite.Scorch => (0.15f, Smooth(1, 0.1f, r + 0.5f * (Noise(x * 4, y * 4) - 0.5f))),
            Sprite.Crack => (1, Crack(r, angle) * rim),
            Sprite.Puddle => (0.9f + 0.1f * Noise(x * 2, y * 2), Smooth(0.04f, -0.04f, r - 0.62f - 0.35f * (Noise(x * 1.6f + 4, y * 1.6f) - 0.3f))),
            Sprite.Hole => (0.25f + 0.75f * Smooth(0.42f, 0.6f, r), Smooth(1, 0.86f, r + 0.3f * (Noise(x * 6, y * 6) - 0.5f))),
            Sprite.Stroke => (1, Smooth(1, 0.7f, MathF.Abs(x)) * Smooth(1, 0.97f, MathF.Abs(y)) * (0.8f + 0.2f * Noise(x * 4, y * 24))),
            Sprite.Stamp => (1, Stamp(x, y)),
            Sprite.Bruise => (0.55f + 0.45f * Smooth(0.1f, 0.7f, r + 0.3f * Noise(x * 4, y * 4)),
                MathF.Pow(Smooth(1, 0.15f, r + 0.35f * (Noise(x * 3 + 5, y * 3) - 0.5f)), 1.3f) * (0.75f + 0.25f * Noise(x * 7, y * 7))),
            Sprite.Band => (1, MathF.Pow(1 - MathF.Abs(y), 1.2f)),
            Sprite.Cone => (1, Cone(x, y)),
            _ => (1, 1),
        };
    }

    /// <summary>Light below a lamp shade: widens and fades downward.</summary>
    private static float Cone(float x, float y)
    {
        float down = (y + 1) / 2, wide = 0.22f + 0.7f * down;
        return MathF.Pow(Math.Max(0, 1 - MathF.Abs(x) / wide), 0.8f) * MathF.Pow(1 - down, 1.5f) * Smooth(0, 0.06f, down);
    }

    /// <summary>Its ink is thin here and there.</summary>
    private static float Stamp(float x, float y)
    {
        var print = stamp.Value;
        int column = Math.Clamp((int)((x + 1) / 2 * print.Width), 0, print.Width - 1), row = Math.Clamp((int)((y + 1) / 2 * print.Height), 0, print.Height - 1);
        return print.Pixels[(row * print.Width + column) * 4 + 3] / 255f * Smooth(0.1f, 0.45f, Noise(x * 9, y * 9) + 0.2f);
    }

    /// <summary>A round middle with fingers, no two of them as long or as wide, and none at the same distance from the next.</summary>
    private static float Splat(float angle)
    {
        float reach = 0.40f + 0.05f * MathF.Sin(angle * 2 + 1) + 0.03f * MathF.Sin(angle * 5);
        for (int i = 0; i < 11; i++)
        {
            float off = MathF.IEEERemainder(angle - i * MathF.Tau / 11 - 0.5f * Hash(i, 4), MathF.Tau) / (0.07f + 0.12f * Hash(i, 6));
            reach += 0.34f * Hash(i, 2) * Hash(i, 2) * MathF.Exp(-off * off);
        }
        return reach;
    }

    private static float Dots(float x, float y, float from)
    {
        float cover = 0;
        for (int i = 0; i < 14; i++)
        {
            float around = i * 2.4f, away = from + (0.92f - from) * Hash(i, 3), size = 0.02f + 0.06f * Hash(i, 8);
            cover = Math.Max(cover, Smooth(size, size * 0.6f, Length(x - MathF.Cos(around) * away, y - MathF.Sin(around) * away)));
        }
        return cover;
    }

    private static float Crack(float r, float angle)
    {
        float cover = 0;
        for (int i = 0; i < 9; i++)
        {
            float way = i * MathF.Tau / 9 + 0.5f * Hash(i, 1) + 0.25f * (Noise(r * 6, i * 7) - 0.5f);
            float off = MathF.Abs(MathF.IEEERemainder(angle - way, MathF.Tau)) * r;
            cover = Math.Max(cover, Smooth(0.025f * (1.1f - r), 0, off) * Smooth(0.5f + 0.5f * Hash(i, 5), 0.4f, r));
        }
        return cover;
    }

    private static float Length(float x, float y) => MathF.Sqrt(x * x + y * y);

    /// <summary>0 at the first edge, 1 at the second, whichever is larger.</summary>
    private static float Smooth(float from, float to, float value) => Eases.Smooth((value - from) / (to - from));

    private static float Hash(int x, int y)
    {
        uint h = (uint)(x * 374761393 + y * 668265263);
        h = (h ^ h >> 13) * 1274126177;
        return (h >> 8 & 0xffff) / 65535f;
    }

    private static float Noise(float x, float y)
    {
        int left = (int)MathF.Floor(x), top = (int)MathF.Floor(y);
        float u = Smooth(0, 1, x - left), v = Smooth(0, 1, y - top);
        float upper = Hash(left, top) + (Hash(left + 1, top) - Hash(left, top)) * u;
        float lower = Hash(left, top + 1) + (Hash(left + 1, top + 1) - Hash(left, top + 1)) * u;
        return upper + (lower - upper) * v;
    }
}
