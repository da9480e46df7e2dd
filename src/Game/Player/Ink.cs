namespace LastOrders;

/// <summary>
/// Tattoos and plasters. Both arms wear the same picture, one of them in a mirror, so nothing can be written there. Instead a patch of skin is cut out,
/// lies a hair's breadth above the rest, and has a picture of its own: what was below it, and the drawing.
/// </summary>
internal static class Ink
{
    private const int Side = 256; // pixels
    private const float Above = 0.002f;

    private static readonly Dictionary<(Skin, Picture, int), Skin> Drawn = []; // each takes room on the graphics card, but only once

    /// <param name="place">Takes a point of the unbent body to the drawing: x and y from −0.5 to 0.5, z towards who looks at it.</param>
    /// <param name="sheet">Square drawings side by side.</param>
    /// <param name="layers">How many lie below it.</param>
    public static Skin Draw(SkinView body, Matrix4x4 place, Picture sheet, int drawing, int layers = 0)
    {
        if (Drawn.TryGetValue((body.Skin, sheet, drawing), out var known)) return known;
        var (corners, seen) = Cut(body.Skin.Mesh, place);
        Vector2 low = new(-0.5f), high = new(0.5f);
        foreach (var at in seen) (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
        var skin = body.Materials[corners.Length == 0 ? 0 : (int)corners[0].Slot];
        var paper = new Paper(skin.Picture, low, high - low, sheet, drawing);
        foreach (float margin in (ReadOnlySpan<float>)[0.6f, 0.02f]) // first beyond the edges, or they would show
            for (int i = 0; i < corners.Length; i += 3) paper.Paint(corners.AsSpan(i, 3), seen.AsSpan(i, 3), margin);

        for (int i = 0; i < corners.Length; i++)
        {
            corners[i].Position += corners[i].Normal * Above * (1 + layers);
            corners[i].Uv = (seen[i] - low) / (high - low);
            corners[i].Slot = 0;
        }
        var inked = skin.Copy();
        inked.Picture = new Picture($"{skin.Name}+{sheet.Name}{drawing}", Side, Side, paper.Pixels);
        var patch = new Mesh("tattoo", corners, [.. Enumerable.Range(0, corners.Length)], [new MeshPart("tattoo", 0, corners.Length, 0)], [inked])
        {
            Bounds = body.Skin.Mesh.Bounds, // it goes wherever the arm does
        };
        return Drawn[(body.Skin, sheet, drawing)] = body.Skin with { Mesh = patch, FarMesh = null };
    }

    /// <summary>The patch's own picture: the skin as it was, and the drawing on it.</summary>
    private sealed class Paper(Picture? below, Vector2 low, Vector2 size, Picture sheet, int drawing)
    {
        public byte[] Pixels { get; } = new byte[Side * Side * 4];

        /// <param name="seen">Where the triangle's corners are in the drawing.</param>
        /// <param name="margin">How far beyond its edges.</param>
        public void Paint(ReadOnlySpan<Vertex> triangle, ReadOnlySpan<Vector2> seen, float margin)
        {
            var toPixels = new Vector2(Side) / size;
            var (a, b, c) = ((seen[0] - low) * toPixels, (seen[1] - low) * toPixels, (seen[2] - low) * toPixels);
            float area = Cross(b - a, c - a);
            if (MathF.Abs(area) < 1e-5f) return;
            var (from, to) = (Vector2.Min(a, Vector2.Min(b, c)) - new Vector2(4), Vector2.Max(a, Vector2.Max(b, c)) + new Vector2(4));
            for (int y = Math.Max(0, (int)from.Y); y <= Math.Min(Side - 1, (int)to.Y); y++)
                for (int x = Math.Max(0, (int)from.X); x <= Math.Min(Side - 1, (int)to.X); x++)
                {
                    var p = new Vector2(x + 0.5f, y + 0.5f);
                    float wa = Cross(b - p, c - p) / area, wb = Cross(c - p, a - p) / area, wc = 1 - wa - wb;
                    if (MathF.Min(wa, MathF.Min(wb, wc)) < -margin) continue;
                    var skin = Sample(below, triangle[0].Uv * wa + triangle[1].Uv * wb + triangle[2].Uv * wc);
                    var (ink, strength) = InkAt(p / toPixels + low);
                    var colour = Vector3.Lerp(skin, ink, strength);
                    int at = (y * Side + x) * 4;
                    (Pixels[at], Pixels[at + 1], Pixels[at + 2], Pixels[at + 3]) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z, 255);
                }
        }

        private (Vector3 Colour, float Strength) InkAt(Vector2 at)
        {
            var (u, v) = (at.X + 0.5f, 0.5f - at.Y);
            if (u is < 0 or >= 1 || v is < 0 or >= 1) return default;
            int side = sheet.Height;
            var there = sheet.Pixels.AsSpan(((int)(v * side) * sheet.Width + drawing * side + (int)(u * side)) * 4);
            return (new(there[0], there[1], there[2]), there[3] / 255f);
        }
    }

    /// <summary>The triangles that the drawing touches, and where their corners are in it.</summary>
    private static (Vertex[] Corners, Vector2[] Seen) Cut(Mesh mesh, Matrix4x4 place)
    {
        List<Vertex> corners = [];
        List<Vector2> seen = [];
        foreach (var part in mesh.Parts.Where(static part => part.Name == "hands"))
            for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3)
            {
                Vector3 low = new(9), high = new(-9);
                float faces = 1;
                for (int k = 0; k < 3; k++)
                {
                    ref var corner = ref mesh.Vertices[mesh.Indices[i + k]];
                    var at = Vector3.Transform(corner.Position, place);
                    (low, high) = (Vector3.Min(low, at), Vector3.Max(high, at));
                    faces = MathF.Min(faces, Vector3.Normalize(Vector3.TransformNormal(corner.Normal, place)).Z);
                }
                if (faces < 0.1f || low.X > 0.5f || low.Y > 0.5f || high.X < -0.5f || high.Y < -0.5f || high.Z > 2) continue;
                for (int k = 0; k < 3; k++)
                {
                    var corner = mesh.Vertices[mesh.Indices[i + k]];
                    var at = Vector3.Transform(corner.Position, place);
                    corners.Add(corner);
                    seen.Add(new(at.X, at.Y));
                }
            }
        return ([.. corners], [.. seen]);
    }

    private static Vector3 Sample(Picture? picture, Vector2 uv)
    {
        if (picture is null) return new(255);
        int x = Math.Clamp((int)(uv.X * picture.Width), 0, picture.Width - 1), y = Math.Clamp((int)(uv.Y * picture.Height), 0, picture.Height - 1);
        int at = (y * picture.Width + x) * 4;
        return new(picture.Pixels[at], picture.Pixels[at + 1], picture.Pixels[at + 2]);
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
