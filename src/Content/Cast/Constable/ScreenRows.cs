namespace LastOrders.Content;

/// <summary>Faces of the machine that move: pictures of his screen with something drawn on them.</summary>
internal static class ScreenRows
{
    private const int Steps = 12;

    private static readonly Dictionary<Picture, Picture[]> drawn = [];

    public static Dictionary<string, Picture[]> Of(IReadOnlyDictionary<string, Picture> faces)
    {
        var rows = new Dictionary<string, Picture[]>();
        lock (drawn)
        {
            if (faces.TryGetValue("Stun", out var dazed)) rows["Stun"] = drawn.TryGetValue(dazed, out var bars) ? bars : drawn[dazed] = [.. Enumerable.Range(1, Steps).Select(step => WithBar(dazed, step / (float)Steps))];
            if (faces.TryGetValue("Defense", out var caught)) rows["Defense"] = drawn.TryGetValue(caught, out var shields) ? shields : drawn[caught] = [.. Enumerable.Range(1, Steps / 2).Select(step => WithShield(caught, step / (Steps / 2f)))];
        }
        return rows;
    }

    /// <summary>When it is full he is back.</summary>
    private static Picture WithBar(Picture face, float share) => Draw(face, (x, y) =>
        y is < 0.80f or > 0.92f || x is < 0.12f or > 0.88f ? (int?)null
        : y is < 0.82f or > 0.90f || x is < 0.14f or > 0.86f || (x - 0.14f) / 0.72f < share ? 0xEBF5FF : 0x081846);

    /// <summary>It grows over his face.</summary>
    private static Picture WithShield(Picture face, float size) => Draw(face, (x, y) =>
    {
        float aside = MathF.Abs(x - 0.5f) / (0.34f * size), down = (y - 0.5f) / (0.40f * size);
        float edge = MathF.Max(MathF.Max(aside, -down), down > 0 ? aside + down * down : 0);
        return edge > 1 ? (int?)null : edge > 0.86f ? 0xF0FAFF : 0x1E6ED7;
    });

    private static Picture Draw(Picture face, Func<float, float, int?> paint)
    {
        byte[] pixels = (byte[])face.Pixels.Clone();
        for (int y = 0; y < face.Height; y++)
            for (int x = 0; x < face.Width; x++)
                if (paint((x + 0.5f) / face.Width, (y + 0.5f) / face.Height) is { } colour)
                {
                    int at = (y * face.Width + x) * 4;
                    (pixels[at], pixels[at + 1], pixels[at + 2]) = ((byte)(colour >> 16), (byte)(colour >> 8), (byte)colour);
                }
        return new Picture(face.Name + ".row", face.Width, face.Height, pixels);
    }
}
