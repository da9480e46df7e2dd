using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>
/// What of a skinned mesh hangs loose, as a coarse cloth. Some of its corners are chosen as particles, so far apart that a lining or the
/// strands of a ponytail share theirs; the others keep their place on the cloth between them.
/// </summary>
internal sealed class LooseCut
{
    /// <summary>A corner that is drawn, and the three particles between which it lies.</summary>
    /// <param name="Shares">Of their ways outwards in the one at the corner.</param>
    /// <param name="Place">How far along the ways from the first to the second and to the third, and how high above.</param>
    /// <param name="Facing">Its own way outwards, in the same terms.</param>
    /// <param name="Lies">How high above when it is no longer hung up, but laid on what is below.</param>
    public readonly record struct Follower(int Corner, int A, int B, int C, Vector3 Shares, Vector3 Place, Vector3 Facing, float Lies);

    private static readonly ConditionalWeakTable<float[], LooseCut> known = [];

    private readonly Vertex[] all;
    private readonly List<int> chosen = []; // corners of the skin's mesh
    private readonly Vector3[] outwards;    // at each particle
    private readonly ILookup<int, int> around; // the triangles at each particle

    /// <param name="slack">For each corner of the mesh, how far it may get away from its bones, in units: 0 stays.</param>
    /// <param name="spacing">Between particles, in units.</param>
    /// <param name="leads">Which corners can be particles. What lies above or below them only goes along.</param>
    public static LooseCut Of(Mesh skin, float[] slack, float spacing, bool[]? leads) => known.GetValue(slack, slack => new(skin, slack, spacing, leads));

    private LooseCut(Mesh skin, float[] slack, float spacing, bool[]? leads)
    {
        all = skin.Vertices;
        int[] loose = [.. Loose(skin.Indices, slack)], sheet = leads is null ? loose : [.. loose.Where(corner => leads[corner])];
        int[] corners = [.. sheet.Distinct().OrderBy(i => slack[i] > 0).ThenByDescending(i => all[i].Position.Y)]; // those that hold it first
        foreach (int corner in corners)
            if (!chosen.Exists(other => Vector3.DistanceSquared(all[other].Position, all[corner].Position) < spacing * spacing)) chosen.Add(corner);

        int[] triangles = [.. Triangles(sheet, corners.ToDictionary(static corner => corner, corner => Nearest(corner)[0]))];
        Cloth = new Mesh("loose", [.. chosen.Select(corner => all[corner])], triangles, [], []);
        outwards = OutwardsOf(triangles);
        around = Enumerable.Range(0, triangles.Length).ToLookup(i => triangles[i], static i => i / 3 * 3);
        Followers = [.. loose.Distinct().Where(corner => slack[corner] > 0).Order().Select(corner => Join(corner, slack[corner])).OfType<Follower>()];
        (First, Count) = Followers.Length == 0 ? (0, 0) : (Followers[0].Corner, Followers[^1].Corner - Followers[0].Corner + 1);
        Slack = [.. chosen.Select(corner => slack[corner])];
    }

    /// <summary>The particles and how they hang together, in the space of the unbent skin.</summary>
    public Mesh Cloth { get; }

    /// <summary>Of each particle.</summary>
    public float[] Slack { get; }

    public Follower[] Followers { get; }

    /// <summary>The run of corners in which all followers are.</summary>
    public int First { get; }

    /// <inheritdoc cref="First"/>
    public int Count { get; }

    private static IEnumerable<int> Loose(int[] indices, float[] slack)
    {
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            if (slack[indices[i]] + slack[indices[i + 1]] + slack[indices[i + 2]] == 0) continue;
            for (int side = 0; side < 3; side++) yield return indices[i + side];
        }
    }

    /// <summary>The three particles around a corner, the nearest first.</summary>
    private int[] Nearest(int corner)
    {
        Span<(float Far, int Particle)> nearest = [(float.MaxValue, 0), (float.MaxValue, 0), (float.MaxValue, 0)];
        for (int i = 0; i < chosen.Count; i++)
        {
            var next = (Far: Vector3.DistanceSquared(all[chosen[i]].Position, all[corner].Position), i);
            for (int k = 0; k < nearest.Length; k++)
                if (next.Far < nearest[k].Far) (nearest[k], next) = (next, nearest[k]);
        }
        return [nearest[0].Particle, nearest[1].Particle, nearest[2].Particle];
    }

    /// <summary>Those of the skin whose corners go with three different particles. All look away from the body, as linings don't.</summary>
    private IEnumerable<int> Triangles(int[] indices, Dictionary<int, int> near)
    {
        HashSet<(int, int, int)> known = [];
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            int a = near[indices[i]], b = near[indices[i + 1]], c = near[indices[i + 2]];
            int low = Math.Min(a, Math.Min(b, c)), high = Math.Max(a, Math.Max(b, c));
            if (a == b || b == c || c == a || !known.Add((low, a + b + c - low - high, high))) continue;
            Vector3 from = PlaceOf(a), across = Vector3.Cross(PlaceOf(b) - from, PlaceOf(c) - from);
            yield return a;
            yield return across.X * from.X + across.Z * from.Z < 0 ? c : b;
            yield return across.X * from.X + across.Z * from.Z < 0 ? b : c;
        }
    }

    private Vector3[] OutwardsOf(int[] triangles)
    {
        var ways = new Vector3[chosen.Count];
        for (int i = 0; i < triangles.Length; i++) ways[triangles[i]] += Across(triangles, i / 3 * 3);
        return [.. ways.Select(static way => way == default ? Vector3.UnitY : Vector3.Normalize(way))];
    }

    /// <summary>Onto the nearest triangle. So an apron stays above the skirt that it lies on, however both are folded.</summary>
    private Follower? Join(int corner, float slack)
    {
        const float Sliver = 0.01f, Lean = 0.5f;   // square units, twice; and how far up from a triangle its corners' ways outwards have to point
        const float Inside = 0.7f, Lining = 0.08f; // units farther in: its triangles are larger, and would come through where the cloth is hollow
        const float Laid = 0.1f, Free = 0.6f;      // units above what is below, and of slack
        int[] cloth = Cloth.Indices;
        var at = all[corner].Position;
        var (best, far, shares) = (-1, float.MaxValue, Vector3.Zero);
        foreach (int i in Nearest(corner).SelectMany(particle => around[particle]))
        {
            Vector3 a = PlaceOf(cloth[i]), b = PlaceOf(cloth[i + 1]), c = PlaceOf(cloth[i + 2]), across = Across(cloth, i);
            float size = across.Length();
            if (size < Sliver) continue;
            var share = NearestShares(at, a, b, c);
            float way = Vector3.DistanceSquared(a * share.X + b * share.Y + c * share.Z, at);
            if (way < far && MathF.Abs(Vector3.Dot(Up(i, share), across)) > Lean * size) (best, far, shares) = (i, way, share);
        }
        if (best < 0) return null;
        Vector3 from = PlaceOf(cloth[best]), along = PlaceOf(cloth[best + 1]) - from, beside = PlaceOf(cloth[best + 2]) - from, up = Up(best, shares);
        Vector3 place = Along(at - from, along, beside, up), facing = Along(all[corner].Normal, along, beside, up);
        if (facing.Z < -Inside) place.Z -= Lining;
        float lies = float.Lerp(place.Z, MathF.Min(place.Z, Laid), MathF.Min(slack / Free, 1));
        return new(corner, cloth[best], cloth[best + 1], cloth[best + 2], shares, place, facing, lies);
    }

    /// <summary>The way outwards at a place on a triangle.</summary>
    private Vector3 Up(int triangle, Vector3 shares)
    {
        int[] cloth = Cloth.Indices;
        return outwards[cloth[triangle]] * shares.X + outwards[cloth[triangle + 1]] * shares.Y + outwards[cloth[triangle + 2]] * shares.Z;
    }

    private Vector3 Across(int[] cloth, int triangle)
    {
        var from = PlaceOf(cloth[triangle]);
        return Vector3.Cross(PlaceOf(cloth[triangle + 1]) - from, PlaceOf(cloth[triangle + 2]) - from);
    }

    /// <summary>A way as shares of three others.</summary>
    private static Vector3 Along(Vector3 way, Vector3 a, Vector3 b, Vector3 c)
    {
        var across = Vector3.Cross(b, c);
        return new Vector3(Vector3.Dot(way, across), Vector3.Dot(way, Vector3.Cross(c, a)), Vector3.Dot(way, Vector3.Cross(a, b))) / Vector3.Dot(a, across);
    }

    /// <summary>Where a triangle is nearest to a point.</summary>
    private static Vector3 NearestShares(Vector3 p, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 up = Vector3.Cross(b - a, c - a);
        var shares = new Vector3(Vector3.Dot(Vector3.Cross(b - p, c - p), up), Vector3.Dot(Vector3.Cross(c - p, a - p), up),
            Vector3.Dot(Vector3.Cross(a - p, b - p), up)) / up.LengthSquared();
        if (shares is { X: >= 0, Y: >= 0, Z: >= 0 }) return shares;
        var best = (Far: float.MaxValue, Shares: shares);
        foreach (var (from, to, one, other) in ((Vector3, Vector3, Vector3, Vector3)[])
            [(a, b, Vector3.UnitX, Vector3.UnitY), (b, c, Vector3.UnitY, Vector3.UnitZ), (c, a, Vector3.UnitZ, Vector3.UnitX)])
        {
            float t = Math.Clamp(Vector3.Dot(p - from, to - from) / Vector3.DistanceSquared(from, to), 0, 1);
            float far = Vector3.DistanceSquared(p, from + (to - from) * t);
            if (far < best.Far) best = (far, Vector3.Lerp(one, other, t));
        }
        return best.Shares;
    }

    private Vector3 PlaceOf(int particle) => all[chosen[particle]].Position;
}
