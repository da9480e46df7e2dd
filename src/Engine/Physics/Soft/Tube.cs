namespace LastOrders.Engine;

/// <summary>
/// The skin of a rope: rings around a smooth line through its points, closed at both ends; if these meet, it is a loop. The rings are carried
/// along without twisting and strands are counted by the length at rest, so no pattern ever crawls.
/// </summary>
public sealed class Tube
{
    /// <param name="Sides">Of each strand.</param>
    /// <param name="Cuts">Rings between two points: the fewer points, the more.</param>
    /// <param name="Strands">Laid around each other, which is what makes a rope without any picture.</param>
    /// <param name="Lay">Turns of the strands, of the section's corners, or of the coil, on a unit of length.</param>
    /// <param name="Coil">Radius of the coils of a telephone cord; it needs eight rings a turn. 0 is a straight rope.</param>
    /// <param name="Taper">Share of the radius that is lost towards the far end.</param>
    /// <param name="Apart">How far the strands are from the middle, as a share of the radius. Beyond 0.5 one sees through between two of them.</param>
    /// <param name="Corners">Of the section, if it isn't round; it needs some sides for each.</param>
    /// <param name="Dents">How deep it is between its corners, as a share of the radius: 0.1 has rounded edges, 0.4 is a star.</param>
    /// <param name="UVTile">Its picture, if it has one: how often around it, and how often on a unit of length. Unset, once each.</param>
    /// <param name="UVOffset">How far that is shifted, in pictures.</param>
    /// <param name="Girth">How thick it is along its way, from 0 to 1, times the radius: sausages, knots, a bulge.</param>
    public readonly record struct Look(
        float Radius, int Sides = 6, int Cuts = 2, int Strands = 1, float Lay = 0, float Coil = 0, float Taper = 0,
        float Apart = 0.5f, int Corners = 0, float Dents = 0.1f, Func<float, float>? Girth = null,
        Vector2? UVTile = null, Vector2 UVOffset = default);

    private readonly Look look;
    private readonly int rings, points;
    private readonly Vector3[] line;
    private readonly (Vector2 At, Vector2 Out)[] section; // of radius 1
    private bool isLoop;
    private Vector3 up; // of the first ring, kept from picture to picture
    private float length, rest; // now, and as it was built

    public Tube(int points, Look look)
    {
        (this.points, this.look) = (points, look);
        rings = (points - 1) * look.Cuts + 1;
        line = new Vector3[rings];
        section = [.. Enumerable.Range(0, Ring).Select(k => Corner(k * MathF.Tau / look.Sides, look.Corners, look.Corners > 0 ? look.Dents : 0))];
    }

    /// <summary>A curve that swings out as often as it has corners.</summary>
    private static (Vector2 At, Vector2 Out) Corner(float angle, int corners, float dents)
    {
        var (sin, cos) = MathF.SinCos(angle);
        float far = 1 - dents * (1 - MathF.Cos(corners * angle)) / 2, slope = -dents * corners * MathF.Sin(corners * angle) / 2;
        return (new Vector2(cos, sin) * far, Vector2.Normalize(new Vector2(cos, sin) * far + new Vector2(sin, -cos) * slope));
    }

    private int Ring => look.Sides + 1; // the last corner repeats the first, for the picture's seam
    private int Strand => rings * Ring + 2;

    public Mesh Build(ReadOnlySpan<Vector3> at, Material material)
    {
        List<int> indices = [];
        for (int first = 0; first < Strand * look.Strands; first += Strand)
        {
            for (int r = 0; r + 1 < rings; r++)
                for (int k = 0; k < look.Sides; k++)
                {
                    int a = first + r * Ring + k, b = a + Ring;
                    indices.AddRange([a, b, a + 1, a + 1, b, b + 1]);
                }
            int cap = first + rings * Ring, last = cap - Ring;
            for (int k = 0; k < look.Sides; k++) indices.AddRange([cap, first + k, first + k + 1, cap + 1, last + k + 1, last + k]);
        }
        var corners = new Vertex[Strand * look.Strands];
        Write(at, at, 1, corners);
        return new Mesh("tube", corners, [.. indices], [new MeshPart("tube", 0, indices.Count, 0)], [material]);
    }

    /// <param name="blend">How far between the two sets of points.</param>
    public void Write(ReadOnlySpan<Vector3> before, ReadOnlySpan<Vector3> now, float blend, Vertex[] corners)
    {
        isLoop = Vector3.DistanceSquared(now[0], now[^1]) < 1e-6f;
        Smooth(before, now, blend);
        if (rest == 0) rest = MathF.Max(length, 1e-3f);
        if (look.Coil > 0) Wind();
        var tangent = Way(0, Vector3.UnitY);
        var side = up = Across(up, tangent);
        for (int r = 0; r < rings; r++)
        {
            tangent = Way(r, tangent);
            side = Across(side, tangent);
            WriteRing(r, tangent, side, corners);
        }
    }

    private void WriteRing(int r, Vector3 tangent, Vector3 side, Vertex[] corners)
    {
        var across = Vector3.Cross(tangent, side);
        float share = r / (rings - 1f), radius = look.Radius * (1 - look.Taper * share) * (look.Girth?.Invoke(share) ?? 1);
        float turned = isLoop ? MathF.Round(look.Lay * rest) : look.Lay * rest; // or a loop wouldn't meet itself
        bool isLaid = look.Strands > 1;
        var (tile, offset) = (look.UVTile ?? Vector2.One, look.UVOffset);
        float thick = isLaid ? radius * 0.56f : radius, off = isLaid ? radius * look.Apart : 0;
        for (int s = 0; s < look.Strands; s++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (s / (float)look.Strands + turned * share));
            var outward = side * cos + across * sin;
            var middle = line[r] + outward * off;
            var (right, up) = look.Corners > 0 ? (outward, Vector3.Cross(tangent, outward)) : (side, across);
            int at = s * Strand + r * Ring, cap = s * Strand + rings * Ring;
            for (int k = 0; k < Ring; k++)
            {
                var (place, bulge) = section[k];
                var normal = right * bulge.X + up * bulge.Y;
                // darker where strands meet, and in dents
                float light = isLaid ? 0.62f + 0.38f * Math.Clamp(0.5f + Vector3.Dot(normal, outward), 0, 1) : look.Corners > 0
                    ? 1 - (1 - place.Length()) * 1.5f : 1;
                var uv = offset + tile * new Vector2(k / (float)look.Sides, rest * share);
                corners[at + k] = Corner(middle + (right * place.X + up * place.Y) * thick, normal, uv, light);
            }
            if (r == 0) corners[cap] = Corner(middle, -tangent, default, 0.8f);
            if (r == rings - 1) corners[cap + 1] = Corner(middle, tangent, default, 0.8f);
        }
    }

    /// <summary>Lays the line in coils around itself; pulled long, they grow narrow.</summary>
    private void Wind()
    {
        const float Straight = 10; // rings at each end that run in
        float radius = look.Coil * Math.Clamp(rest / length, 0.25f, 1);
        var (tangent, last) = (Way(0, Vector3.UnitY), line[0]);
        var side = Across(up, tangent);
        for (int r = 0; r < rings; r++)
        {
            var middle = line[r];
            var way = line[Math.Min(r + 1, rings - 1)] - last;
            if (way.LengthSquared() > 1e-12f) tangent = Vector3.Normalize(way);
            side = Across(side, tangent);
            var (sin, cos) = MathF.SinCos(MathF.Tau * look.Lay * rest * r / (rings - 1f));
            float share = Math.Clamp(MathF.Min(r, rings - 1 - r) / Straight, 0, 1);
            line[r] = middle + (side * cos + Vector3.Cross(tangent, side) * sin) * (radius * share);
            last = middle;
        }
    }

    /// <summary>A curve through the points, so that a few of them do.</summary>
    private void Smooth(ReadOnlySpan<Vector3> before, ReadOnlySpan<Vector3> now, float blend)
    {
        for (int r = 0; r < rings; r++)
        {
            int i = Math.Min(r / look.Cuts, points - 2);
            float t = r / (float)look.Cuts - i;
            int last = i > 0 ? i - 1 : isLoop ? points - 2 : 0, next = i + 2 < points ? i + 2 : isLoop ? 1 : points - 1;
            var a = Vector3.Lerp(before[last], now[last], blend);
            var b = Vector3.Lerp(before[i], now[i], blend);
            var c = Vector3.Lerp(before[i + 1], now[i + 1], blend);
            var d = Vector3.Lerp(before[next], now[next], blend);
            line[r] = 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
            length = r == 0 ? 0 : length + Vector3.Distance(line[r], line[r - 1]);
        }
    }

    private Vector3 Way(int ring, Vector3 otherwise)
    {
        var way = line[ring + 1 < rings ? ring + 1 : isLoop ? 1 : ring] - line[ring > 0 ? ring - 1 : isLoop ? rings - 2 : 0];
        return way.LengthSquared() > 1e-12f ? Vector3.Normalize(way) : otherwise;
    }

    /// <summary>Square to the line, as near as can be to what it was.</summary>
    internal static Vector3 Across(Vector3 side, Vector3 tangent)
    {
        side -= tangent * Vector3.Dot(side, tangent);
        if (side.LengthSquared() < 1e-4f) side = Vector3.Cross(tangent, MathF.Abs(tangent.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX);
        return Vector3.Normalize(side);
    }

    internal static Vertex Corner(Vector3 at, Vector3 normal, Vector2 uv, float light) => new()
    {
        Position = at, Normal = normal, Uv = uv, Weights = 255, Colour = (uint)(light * 255) * 0x010101 | 0xff000000,
    };
}
