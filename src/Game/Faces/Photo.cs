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
            sum += Vector3.Lerp(Vector3.Lerp(Pixel(photo, x, y), Pixel(photo, x + 1, y), u),
                Vector3.Lerp(Pixel(photo, x, y + 1), Pixel(photo, x + 1, y + 1), u), v);
        }
        return sum / (fine * fine);
    }
}

/// <summary>Visits every pixel of a picture that a part of a mesh shows, with the place and the normal that it lies on.</summary>
internal static class Texels
{
    public static void Each(Mesh mesh, MeshPart part, int wide, int tall, Action<int, int, Vector3, Vector3> visit, Predicate<Vertex>? which = null)
    {
        var size = new Vector2(wide, tall);
        for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3)
        {
            ref readonly var a = ref mesh.Vertices[mesh.Indices[i]];
            ref readonly var b = ref mesh.Vertices[mesh.Indices[i + 1]];
            ref readonly var c = ref mesh.Vertices[mesh.Indices[i + 2]];
            if (which?.Invoke(a) == false) continue;
            Vector2 pa = a.Uv * size, ab = b.Uv * size - pa, ac = c.Uv * size - pa;
            float area = ab.X * ac.Y - ab.Y * ac.X;
            if (Math.Abs(area) < 1e-6f) continue;
            var least = Vector2.Min(pa, pa + Vector2.Min(ab, ac)) - Vector2.One * 1.5f;
            var most = Vector2.Max(pa, pa + Vector2.Max(ab, ac)) + Vector2.One * 1.5f;
            float slack = -1.6f / MathF.Sqrt(Math.Abs(area));
            for (int y = Math.Max(0, (int)least.Y); y <= Math.Min(tall - 1, (int)most.Y); y++)
                for (int x = Math.Max(0, (int)least.X); x <= Math.Min(wide - 1, (int)most.X); x++)
                {
                    var p = new Vector2(x + 0.5f, y + 0.5f) - pa;
                    float u = (p.X * ac.Y - p.Y * ac.X) / area, v = (ab.X * p.Y - ab.Y * p.X) / area;
                    if (u < slack || v < slack || 1 - u - v < slack) continue;
                    visit(x, y, a.Position + (b.Position - a.Position) * u + (c.Position - a.Position) * v,
                        Vector3.Normalize(a.Normal + (b.Normal - a.Normal) * u + (c.Normal - a.Normal) * v));
                }
        }
    }
}
