namespace LastOrders.Engine;

/// <summary>
/// Gives elbows and knees the corners they need to fold. A straight limb is a tube, which needs few: triangles that reach from one side of the
/// joint to the other would stand out of the folded one like teeth.
/// </summary>
internal sealed class FoldRows
{
    private const int Triangles = 14_000; // of a person: whoever has nearly as many gets fewer corners

    private readonly Mesh mesh;
    private readonly Fold[] folds;
    private readonly int most; // of 255: how much farther one corner may follow the lower bone than the next

    private readonly List<Vertex> corners;
    private readonly List<int> indices = [];
    private readonly Dictionary<(int, int), int> middles = [];

    private FoldRows(Mesh mesh, Fold[] folds, int most) => (this.mesh, this.folds, this.most, corners) = (mesh, folds, most, [.. mesh.Vertices]);

    public static Mesh AddTo(Mesh mesh, Fold[] folds)
    {
        foreach (int most in (ReadOnlySpan<int>)[128, 160, 192, 224])
            if (new FoldRows(mesh, folds, most).Add() is var made && made.Indices.Length <= 3 * Triangles) return made;
        return mesh;
    }

    private Mesh Add()
    {
        List<MeshPart> parts = [];
        foreach (var part in mesh.Parts)
        {
            int first = indices.Count;
            for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3) Add(mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]);
            parts.Add(part with { FirstIndex = first, IndexCount = indices.Count - first });
        }
        return corners.Count == mesh.Vertices.Length ? mesh : new Mesh(mesh.Name, [.. corners], [.. indices], parts, mesh.Materials)
        {
            BlendShapes = mesh.BlendShapes, HasBakedLight = mesh.HasBakedLight,
        };
    }

    /// <summary>Whether an edge is halved depends on nothing but its ends, so its other triangle does the same.</summary>
    private void Add(int a, int b, int c)
    {
        int ab = Across(a, b), bc = Across(b, c), ca = Across(c, a);
        if (Math.Max(ab, Math.Max(bc, ca)) <= most) indices.AddRange([a, b, c]);
        else if (ab >= bc && ab >= ca) Halve(a, b, c);
        else if (bc >= ca) Halve(b, c, a);
        else Halve(c, a, b);
    }

    private void Halve(int a, int b, int c)
    {
        var key = (Math.Min(a, b), Math.Max(a, b));
        if (!middles.TryGetValue(key, out int middle))
        {
            middles[key] = middle = corners.Count;
            corners.Add(Between(corners[a], corners[b]));
        }
        Add(a, middle, c);
        Add(middle, b, c);
    }

    /// <summary>How much farther one corner of a limb follows its lower bone than another.</summary>
    private int Across(int a, int b)
    {
        int across = 0;
        foreach (var fold in folds)
        {
            var (one, two) = (fold.SharesOf(corners[a]), fold.SharesOf(corners[b]));
            if (one.Upper + one.Lower > 200 && two.Upper + two.Lower > 200) across = Math.Max(across, Math.Abs(one.Lower - two.Lower));
        }
        return across;
    }

    private static Vertex Between(in Vertex one, in Vertex two)
    {
        var (joints, weights) = Shares(one, two);
        var normal = one.Normal + two.Normal;
        return new()
        {
            Position = (one.Position + two.Position) / 2,
            Normal = normal.LengthSquared() > 1e-6f ? Vector3.Normalize(normal) : one.Normal,
            Uv = (one.Uv + two.Uv) / 2,
            LightUv = (one.LightUv + two.LightUv) / 2,
            Colour = (one.Colour | two.Colour) - ((one.Colour ^ two.Colour) >> 1 & 0x7f7f7f7f), // rounded up: less than all is hair
            Joints = joints,
            Weights = weights,
            Slot = one.Slot,
        };
    }

    /// <summary>Of the four joints that carry both corners most; the first gets what rounding leaves.</summary>
    private static (uint Joints, uint Weights) Shares(in Vertex one, in Vertex two)
    {
        Dictionary<uint, uint> shares = [];
        foreach (var corner in (ReadOnlySpan<Vertex>)[one, two])
            for (int shift = 0; shift < 32; shift += 8)
                if ((corner.Weights >> shift & 255) is > 0 and var share)
                    shares[corner.Joints >> shift & 255] = shares.GetValueOrDefault(corner.Joints >> shift & 255) + share;
        var (joints, weights, left, place) = (0u, 0u, 255u, 0);
        foreach (var (joint, share) in shares.OrderByDescending(static joint => joint.Value).ThenBy(static joint => joint.Key).Take(4))
        {
            joints |= joint << place;
            if (place > 0) (weights, left) = (weights | share / 2 << place, left - share / 2);
            place += 8;
        }
        return (joints, weights | left);
    }
}
