using System.Runtime.InteropServices;

namespace LastOrders.Content;

/// <summary>Faces of the machine that move: his screen has 64 by 48 dots, and some of them change places.</summary>
internal static class ScreenRows
{
    private const int Steps = 12;

    private static readonly Dictionary<Picture, Picture[]> drawn = [];

    public static Dictionary<string, Picture[]> Of(IReadOnlyDictionary<string, Picture> faces)
    {
        var rows = new Dictionary<string, Picture[]>();
        lock (drawn)
        {
            if (faces.TryGetValue("Stun", out var dazed))
                rows["Stun"] = drawn.TryGetValue(dazed, out var bars)
                    ? bars : drawn[dazed] = [.. Enumerable.Range(1, Steps).Select(step => WithBar(dazed, step / (float)Steps))];
            if (faces.TryGetValue("Defense", out var caught))
                rows["Defense"] = drawn.TryGetValue(caught, out var shields)
                    ? shields : drawn[caught] = [.. Enumerable.Range(1, Steps / 2).Select(step => WithShield(caught, step / (Steps / 2f)))];
        }
        return rows;
    }

    /// <summary>The bar of his update fills, and when it is full he is back.</summary>
    private static Picture WithBar(Picture face, float share)
    {
        const int Left = 9, Right = 55, Top = 22, Bottom = 27, Full = 12, Empty = 50; // dots of the screen; and columns that are the one and the other
        return Draw(face, (x, y) => x is < Left or >= Right || y is < Top or >= Bottom ? x : x - Left < share * (Right - Left) ? Full : Empty);
    }

    /// <summary>It opens from its middle.</summary>
    private static Picture WithShield(Picture face, float size) => Draw(face, (x, y) =>
        MathF.Max(MathF.Abs(x - Wide / 2 + 0.5f) / 20, MathF.Abs(y - High / 2 + 0.5f) / 23) > size ? 1 : x);

    private const int Wide = 64, High = 48;

    /// <param name="from">From which column of the old picture a dot comes.</param>
    private static Picture Draw(Picture face, Func<int, int, int> from)
    {
        var old = MemoryMarshal.Cast<byte, int>(face.Pixels.AsSpan());
        byte[] pixels = new byte[face.Pixels.Length];
        var drawn = MemoryMarshal.Cast<byte, int>(pixels.AsSpan());
        int dot = face.Width / Wide;
        for (int y = 0; y < face.Height; y++)
            for (int x = 0; x < face.Width; x++)
                drawn[y * face.Width + x] = old[y * face.Width + from(x / dot, y * High / face.Height) * dot + x % dot];
        return new Picture(face.Name + ".row", face.Width, face.Height, pixels);
    }
}
