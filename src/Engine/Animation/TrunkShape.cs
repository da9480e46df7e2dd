using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>How thick somebody is around each joint of his trunk, neck and head, clothes included and hair not.</summary>
internal sealed class TrunkShape
{
    private const int Sides = 24;
    private const float Slice = 0.08f;  // units, along the joint
    private const float Fine = 0.06f;   // units between the points that are measured
    private const int Beyond = 1;       // slices: what lies between two has something of both
    private const int OfIt = 50;        // of 255: what a joint carries less of belongs to the next one

    private static readonly string[] joints = ["pelvis", "waist", "torso", "neck", "head"];
    private static readonly ConditionalWeakTable<Skin, TrunkShape> known = [];

    private readonly List<Piece> pieces = [];

    /// <param name="Reaches">The widest radius near each slice, from one before the first to one after the last.</param>
    private sealed record Piece(string Joint, float From, float[,] Radii, float[] Reaches);

    private TrunkShape(Skin skin)
    {
        foreach (string joint in joints)
            if (skin.IndexOf(joint) is var number and >= 0) Measure(skin, joint, number);
    }

    public static TrunkShape Of(Skin skin) => known.GetValue(skin, static skin => new TrunkShape(skin));

    public int Count => pieces.Count;

    public string JointOf(int piece) => pieces[piece].Joint;

    /// <summary>Nearly all places are outside him, which is told here without knowing on which side of him they are.</summary>
    /// <param name="off">From the joint, turned in any way.</param>
    /// <param name="along">The joint's length, of length 1 and turned in the same way.</param>
    public bool MayMeet(int piece, Vector3 off, Vector3 along, float radius)
    {
        const float Rounding = 1e-3f;
        var one = pieces[piece];
        float high = Vector3.Dot(off, along), reach = radius + Rounding;
        int slice = (int)((high - one.From) / Slice + Beyond);
        if ((uint)slice >= (uint)one.Reaches.Length) return false;
        reach += one.Reaches[slice];
        return off.LengthSquared() - high * high < reach * reach;
    }

    /// <summary>The shortest way out for a ball: nothing if it is outside.</summary>
    /// <param name="place">In the joint's space.</param>
    public Vector3 WayOut(int piece, Vector3 place, float radius)
    {
        var (_, from, radii, _) = pieces[piece];
        float high = (place.Y - from) / Slice - 0.5f, away = MathF.Sqrt(place.X * place.X + place.Z * place.Z);
        if (high <= -1 || high >= radii.GetLength(0) || away < 1e-3f) return default;
        float side = MathF.Atan2(place.X, place.Z) / MathF.Tau * Sides;
        float deep = Radius(radii, high, side) + radius - away;
        if (deep <= 0) return default;
        // below a chin the way is down, not out through the mouth
        float steep = (Radius(radii, high + 0.5f, side) - Radius(radii, high - 0.5f, side)) / Slice;
        return new Vector3(place.X / away, -steep, place.Z / away) * (deep / (1 + steep * steep));
    }

    private static float Radius(float[,] radii, float high, float side)
    {
        int slice = (int)MathF.Floor(high), sector = (int)MathF.Floor(side);
        float up = high - slice, on = side - sector;
        float At(int h, int s) => (uint)h < (uint)radii.GetLength(0) ? radii[h, Helpers.mod(s, Sides)] : 0;
        return float.Lerp(float.Lerp(At(slice, sector), At(slice, sector + 1), on), float.Lerp(At(slice + 1, sector), At(slice + 1, sector + 1), on), up);
    }

    private void Measure(Skin skin, string joint, int number)
    {
        List<Vector3> points = [];
        var (mesh, space) = (skin.Mesh, skin.Rest[number]);
        foreach (var part in mesh.Parts.Where(static part => part.Name is "body" or "face"))
            for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3)
            {
                var (a, b, c) = (mesh.Vertices[mesh.Indices[i]], mesh.Vertices[mesh.Indices[i + 1]], mesh.Vertices[mesh.Indices[i + 2]]);
                if (!Carries(number, a) || !Carries(number, b) || !Carries(number, c)) continue;
                var (p, q, r) = (Vector3.Transform(a.Position, space), Vector3.Transform(b.Position, space), Vector3.Transform(c.Position, space));
                int steps = 1 + (int)(MathF.Max(Vector3.Distance(p, q), MathF.Max(Vector3.Distance(p, r), Vector3.Distance(q, r))) / Fine);
                for (int u = 0; u <= steps; u++)
                    for (int v = 0; v <= steps - u; v++) points.Add(p + (q - p) * ((float)u / steps) + (r - p) * ((float)v / steps));
            }
        if (points.Count == 0) return;
        float from = points.Min(static point => point.Y);
        var radii = new float[(int)((points.Max(static point => point.Y) - from) / Slice) + 1, Sides];
        foreach (var point in points)
        {
            int sector = (int)MathF.Round(MathF.Atan2(point.X, point.Z) / MathF.Tau * Sides);
            ref float radius = ref radii[(int)((point.Y - from) / Slice), Helpers.mod(sector, Sides)];
            radius = MathF.Max(radius, new Vector2(point.X, point.Z).Length());
        }
        pieces.Add(new(joint, from, radii, ReachesOf(radii)));
    }

    private static float[] ReachesOf(float[,] radii)
    {
        var reaches = new float[radii.GetLength(0) + 2 * Beyond];
        for (int slice = 0; slice < radii.GetLength(0); slice++)
            for (int side = 0; side < Sides; side++)
                for (int near = 0; near <= 2 * Beyond; near++) reaches[slice + near] = MathF.Max(reaches[slice + near], radii[slice, side]);
        return reaches;
    }

    private static bool Carries(int joint, in Vertex corner)
    {
        for (int shift = 0; shift < 32; shift += 8)
            if ((corner.Joints >> shift & 255) == joint) return (corner.Weights >> shift & 255) > OfIt;
        return false;
    }
}
