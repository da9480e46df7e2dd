using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>
/// What of a skinned mesh hangs loose, as a coarse cloth. Some of its corners are chosen as particles, so far apart that a lining or the
/// strands of a ponytail share theirs; the others go along with the nearest of them.
/// </summary>
internal sealed class LooseCut
{
    /// <summary>A corner that is drawn, and the particles with which it goes.</summary>
    public readonly record struct Follower(int Corner, int A, int B, int C, Vector3 Shares);

    private static readonly ConditionalWeakTable<float[], LooseCut> known = [];

    private readonly Vertex[] all;
    private readonly List<int> chosen = []; // corners of the skin's mesh

    /// <param name="slack">For each corner of the mesh, how far it may get away from its bones, in units: 0 stays.</param>
    /// <param name="spacing">Between particles, in units.</param>
    public static LooseCut Of(Mesh skin, float[] slack, float spacing) => known.GetValue(slack, slack => new(skin, slack, spacing));

    private LooseCut(Mesh skin, float[] slack, float spacing)
    {
        all = skin.Vertices;
        int[] indices = [.. Loose(skin.Indices, slack)];
        int[] corners = [.. indices.Distinct().OrderBy(i => slack[i] > 0).ThenByDescending(i => all[i].Position.Y)]; // those that hold it first
        foreach (int corner in corners)
            if (!chosen.Exists(other => Vector3.DistanceSquared(all[other].Position, all[corner].Position) < spacing * spacing)) chosen.Add(corner);

        var joined = new Dictionary<int, Follower>(corners.Length);
        foreach (int corner in corners) joined[corner] = Join(corner);
        Followers = [.. joined.Values.Where(follower => slack[follower.Corner] > 0).OrderBy(static follower => follower.Corner)];
        (First, Count) = Followers.Length == 0 ? (0, 0) : (Followers[0].Corner, Followers[^1].Corner - Followers[0].Corner + 1);
        Slack = [.. chosen.Select(corner => slack[corner])];
        Cloth = new Mesh("loose", [.. chosen.Select(corner => all[corner])], [.. Triangles(indices, joined)], [], []);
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

    /// <summary>
    /// To the three nearest, the nearer the more. Whoever is about to take the fourth's place counts for nothing: otherwise neighbours would
    /// go apart there, and a skirt come through the apron that lies on it.
    /// </summary>
    private Follower Join(int corner)
    {
        const float Touching = 1e-4f; // square units
        Span<(float Far, int Particle)> nearest = [(float.MaxValue, 0), (float.MaxValue, 0), (float.MaxValue, 0), (float.MaxValue, 0)];
        for (int i = 0; i < chosen.Count; i++)
        {
            var next = (Far: Vector3.DistanceSquared(all[chosen[i]].Position, all[corner].Position) + Touching, i);
            for (int k = 0; k < nearest.Length; k++)
                if (next.Far < nearest[k].Far) (nearest[k], next) = (next, nearest[k]);
        }
        var shares = new Vector3(1 / nearest[0].Far, 1 / nearest[1].Far, 1 / nearest[2].Far) - new Vector3(0.999f / nearest[3].Far);
        return new(corner, nearest[0].Particle, nearest[1].Particle, nearest[2].Particle, shares / Vector3.Dot(shares, Vector3.One));
    }

    /// <summary>Those of the skin whose corners go with three different particles. All look away from the body, as linings don't.</summary>
    private IEnumerable<int> Triangles(int[] indices, Dictionary<int, Follower> joined)
    {
        HashSet<(int, int, int)> known = [];
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            int a = joined[indices[i]].A, b = joined[indices[i + 1]].A, c = joined[indices[i + 2]].A;
            int low = Math.Min(a, Math.Min(b, c)), high = Math.Max(a, Math.Max(b, c));
            if (a == b || b == c || c == a || !known.Add((low, a + b + c - low - high, high))) continue;
            Vector3 from = PlaceOf(a), across = Vector3.Cross(PlaceOf(b) - from, PlaceOf(c) - from);
            yield return a;
            yield return across.X * from.X + across.Z * from.Z < 0 ? c : b;
            yield return across.X * from.X + across.Z * from.Z < 0 ? b : c;
        }
    }

    private Vector3 PlaceOf(int particle) => all[chosen[particle]].Position;
}
