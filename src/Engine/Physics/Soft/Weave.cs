namespace LastOrders.Engine;

/// <summary>
/// How a mesh hangs together as cloth: corners at one place are one particle, edges keep their length, and two triangles with an edge in common
/// fold there. Torn, it is woven anew.
/// </summary>
internal sealed class Weave
{
    private const float Spare = 0.3f; // share of particles for what comes apart

    private readonly bool canTear;
    private readonly List<(int A, int B, int Far, int Farther)> edges = []; // Farther is -1 at the border
    private readonly float[] neighbours;

    /// <param name="held">Which corners stay: particles are numbered from there to the free end, and so are the rules for them.</param>
    public Weave(Mesh mesh, bool canTear, Predicate<Vector3>? held)
    {
        this.canTear = canTear;
        var places = new Dictionary<(int, int, int), int>();
        List<Vector3> found = [];
        int[] particleOf = [.. mesh.Vertices.Select(corner => Weld(corner.Position, places, found))];
        var anchors = found.Where(place => held?.Invoke(place) == true).ToArray();
        float Far(Vector3 place) => anchors.Length == 0 ? -place.Y : anchors.Min(anchor => Vector3.Distance(anchor, place));
        int[] order = [.. Enumerable.Range(0, found.Count).OrderBy(i => MathF.Round(Far(found[i]), 1)).ThenBy(i => found[i].X).ThenBy(i => found[i].Z)];
        var number = new int[order.Length];
        for (int i = 0; i < order.Length; i++) number[order[i]] = i;

        Count = found.Count;
        Capacity = canTear ? (int)(Count * (1 + Spare)) : Count;
        (Rest, Areas, neighbours) = (new Vector3[Capacity], new float[Capacity], new float[Capacity]);
        for (int i = 0; i < order.Length; i++) Rest[i] = found[order[i]];
        Triangles = [.. mesh.Indices.Select(i => number[particleOf[i]])];
        Corners = canTear ? [.. Triangles] : [.. particleOf.Select(i => number[i])];
        Colours = canTear ? [.. mesh.Indices.Select(i => mesh.Vertices[i].Colour)] : [.. mesh.Vertices.Select(static corner => corner.Colour)];
        Join();
    }

    public int Count { get; private set; }

    /// <summary>With those that tearing can add.</summary>
    public int Capacity { get; }

    /// <summary>Where each particle lies in the mesh, and how much cloth it stands for.</summary>
    public Vector3[] Rest { get; }

    /// <inheritdoc cref="Rest"/>
    public float[] Areas { get; }

    public int[] Triangles { get; }

    /// <summary>The particle of each corner that is drawn, and its colour.</summary>
    public int[] Corners { get; private set; }

    /// <inheritdoc cref="Corners"/>
    public uint[] Colours { get; }

    private static int Weld(Vector3 at, Dictionary<(int, int, int), int> places, List<Vector3> found)
    {
        const float Grain = 500; // places a unit
        var key = ((int)MathF.Round(at.X * Grain), (int)MathF.Round(at.Y * Grain), (int)MathF.Round(at.Z * Grain));
        if (places.TryGetValue(key, out int i)) return i;
        found.Add(at);
        return places[key] = found.Count - 1;
    }

    public int Nearest(Vector3 place)
    {
        int nearest = 0;
        for (int i = 1; i < Count; i++)
            if (Vector3.DistanceSquared(Rest[i], place) < Vector3.DistanceSquared(Rest[nearest], place)) nearest = i;
        return nearest;
    }

    private void Join()
    {
        edges.Clear();
        Areas.AsSpan().Clear();
        neighbours.AsSpan().Clear();
        var known = new Dictionary<MeshEdge, int>();
        for (int i = 0; i + 2 < Triangles.Length; i += 3)
        {
            var (a, b, c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            float area = Vector3.Cross(Rest[b] - Rest[a], Rest[c] - Rest[a]).Length() / 6;
            foreach (var (from, to, far) in ((int, int, int)[])[(a, b, c), (a, c, b), (b, c, a)])
            {
                Areas[far] += area;
                var edge = MeshEdge.Of(from, to);
                if (!known.TryGetValue(edge, out int at))
                {
                    known[edge] = edges.Count;
                    edges.Add((edge.StartIndex, edge.EndIndex, far, -1));
                    neighbours[from]++;
                    neighbours[to]++;
                }
                else if (edges[at].Farther < 0 && edges[at].Far != far) edges[at] = edges[at] with { Farther = far };
            }
        }
    }

    /// <summary>
    /// All lengths first, then all folds, each from the held end to the free one. The long side of two triangles is a diagonal of the cloth, and
    /// gives a little: that is how it drapes. Cloth has a thickness, so no fold closes altogether: crumpled linen has round corners.
    /// </summary>
    public ConstraintStruct[] Constraints(bool keepsFolds, float scale)
    {
        const float Diagonal = 0.004f, Crease = 0.03f, Loose = 0.95f, Closed = 0.5f; // units per N; shares of the way across two triangles
        List<ConstraintStruct> lengths = [], folds = [], apart = [];
        float Between(int a, int b) => Vector3.Distance(Rest[a], Rest[b]) * scale;
        foreach (var (a, b, far, farther) in edges.OrderBy(static edge => edge.A).ThenBy(static edge => edge.B))
        {
            float length = Between(a, b);
            bool isDiagonal = farther >= 0 && length > Between(a, far) * 1.1f && length > Between(b, far) * 1.1f;
            lengths.Add(ConstraintStruct.Length(a, b, length, isDiagonal ? Diagonal : 0));
            if (farther < 0) continue;
            apart.Add(ConstraintStruct.Length(far, farther, Between(far, farther) * (keepsFolds ? Loose : Closed), Crease, ConstraintType.strut));
            if (keepsFolds) continue;
            if (Crossing(Rest[a], Rest[b], Rest[far], Rest[farther], out float s, out float t))
                folds.Add(new() { type = ConstraintType.fold, index0 = far, index1 = farther, index2 = a, index3 = b, value1 = s, value2 = t });
        }
        return [.. lengths, .. apart, .. folds];
    }

    /// <summary>
    /// Nothing gets farther from what is held than the way along the cloth. A long string of many particles is stiff by this alone.
    /// </summary>
    public IEnumerable<ConstraintStruct> Tethers(IEnumerable<int> held, float scale)
    {
        foreach (int anchor in held)
        {
            var ways = new float[Count];
            ways.AsSpan().Fill(float.PositiveInfinity);
            ways[anchor] = 0;
            for (bool isShorter = true; isShorter;)
            {
                isShorter = false;
                foreach (var (a, b, _, _) in edges)
                {
                    float length = Vector3.Distance(Rest[a], Rest[b]) * scale;
                    if (ways[a] + length < ways[b]) (ways[b], isShorter) = (ways[a] + length, true);
                    if (ways[b] + length < ways[a]) (ways[a], isShorter) = (ways[b] + length, true);
                }
            }
            for (int i = 0; i < Count; i++)
                if (i != anchor && ways[i] < float.PositiveInfinity) yield return ConstraintStruct.Length(anchor, i, ways[i], type: ConstraintType.cord);
        }
    }

    /// <summary>Where two lines are nearest to each other, as shares of each.</summary>
    private static bool Crossing(Vector3 a, Vector3 b, Vector3 c, Vector3 d, out float s, out float t)
    {
        Vector3 u = b - a, v = d - c, w = a - c;
        float uu = u.LengthSquared(), uv = Vector3.Dot(u, v), vv = v.LengthSquared(), both = uu * vv - uv * uv;
        (s, t) = (0, 0);
        if (both < 1e-4f * uu * vv || both == 0) return false;
        s = (uv * Vector3.Dot(v, w) - vv * Vector3.Dot(u, w)) / both;
        t = (uu * Vector3.Dot(v, w) - uv * Vector3.Dot(u, w)) / both;
        return s is > -1 and < 2 && t is > -1 and < 2;
    }

    /// <summary>The mesh with a back of its own.</summary>
    public Mesh TwoSided(Mesh mesh)
    {
        Vertex[] front = canTear ? [.. mesh.Indices.Select(i => mesh.Vertices[i])] : mesh.Vertices;
        List<int> indices = [];
        List<MeshPart> parts = [];
        foreach (var part in mesh.Parts)
        {
            int first = indices.Count;
            for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i++) indices.Add(canTear ? i : mesh.Indices[i]);
            for (int i = first; i < first + part.IndexCount; i += 3)
                indices.AddRange([indices[i] + front.Length, indices[i + 2] + front.Length, indices[i + 1] + front.Length]);
            parts.Add(part with { FirstIndex = first, IndexCount = part.IndexCount * 2 });
        }
        return new Mesh(mesh.Name, [.. front, .. front], [.. indices], parts, mesh.Materials);
    }

    /// <param name="around">The middle of each particle's neighbours.</param>
    public void Normals(Vector3[] at, Vector3[] normals, Vector3[] around)
    {
        normals.AsSpan().Clear();
        around.AsSpan().Clear();
        for (int i = 0; i + 2 < Triangles.Length; i += 3)
        {
            var (a, b, c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            var across = Vector3.Cross(at[b] - at[a], at[c] - at[a]);
            normals[a] += across;
            normals[b] += across;
            normals[c] += across;
        }
        foreach (var (a, b, _, _) in edges)
        {
            around[a] += at[b];
            around[b] += at[a];
        }
        for (int i = 0; i < Count; i++)
        {
            normals[i] = normals[i].LengthSquared() > 1e-12f ? Vector3.Normalize(normals[i]) : Vector3.UnitY;
            around[i] /= MathF.Max(1, neighbours[i]);
        }
    }

    /// <summary>Wind pushes on what stands across it. It comes in gusts that run along the cloth.</summary>
    public void Blow(ParticleSolver net, Vector3 wind, float seconds)
    {
        const float Catches = 0.055f; // N for a square unit and a unit a second
        float time = Time.Now;
        for (int i = 0; i + 2 < Triangles.Length; i += 3)
        {
            var (a, b, c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            var across = Vector3.Cross(net.At[b] - net.At[a], net.At[c] - net.At[a]) / 2;
            float area = across.Length();
            if (area < 1e-6f) continue;
            across /= area;
            float gust = 0.75f + 0.55f * MathF.Sin(time * 1.9f - net.At[a].X * 0.35f) + 0.4f * MathF.Sin(time * 5.3f - net.At[a].X * 1.1f + net.At[a].Y);
            float force = Vector3.Dot(wind * gust - net[a].velocity, across) * Catches * area;
            foreach (int corner in (ReadOnlySpan<int>)[a, b, c])
                net.Push(corner, across * (force * net[corner].invMass / 3 * (net[corner].isJoint ^ 1) * seconds));
        }
    }

    /// <summary>Parts the cloth at one end of the first edge that is pulled too long, across the pull.</summary>
    public bool TearWhere(ParticleSolver net, float tearsAt)
    {
        if (Count == Capacity) return false;
        foreach (ref readonly var tie in net.Constraints)
        {
            if (tie.type != ConstraintType.distance
                || Vector3.DistanceSquared(net.At[tie.index0], net.At[tie.index1]) < tie.value1 * tie.value1 * tearsAt * tearsAt) continue;
            if (Part(net, tie.index0, tie.index1) || Part(net, tie.index1, tie.index0)) return true;
        }
        return false;
    }

    /// <summary>Parts the cloth as near to a place on the mesh as it still hangs together.</summary>
    public bool TearAt(ParticleSolver net, Vector3 place)
    {
        if (Count == Capacity) return false;
        foreach (int particle in Enumerable.Range(0, Count).OrderBy(i => Vector3.DistanceSquared(Rest[i], place)))
            foreach (var (a, b, _, _) in edges)
                if ((a == particle || b == particle) && Part(net, particle, a == particle ? b : a)) return true;
        return false;
    }

    private bool Part(ParticleSolver net, int at, int towards)
    {
        var pull = net.At[towards] - net.At[at];
        int moved = 0, stay = 0;
        for (int pass = 0; pass < 2; pass++)
        {
            for (int i = 0; i + 2 < Triangles.Length; i += 3)
            {
                int own = Triangles[i] == at ? i : Triangles[i + 1] == at ? i + 1 : Triangles[i + 2] == at ? i + 2 : -1;
                if (own < 0) continue;
                var middle = (net.At[Triangles[i]] + net.At[Triangles[i + 1]] + net.At[Triangles[i + 2]]) / 3;
                bool goes = Vector3.Dot(middle - net.At[at], pull) > 0;
                if (pass == 0) (moved, stay) = goes ? (moved + 1, stay) : (moved, stay + 1);
                else if (goes) Triangles[own] = Count;
            }
            if (moved == 0 || stay == 0) return false;
        }
        Rest[Count] = Rest[at];
        net.Place(Count, net.At[at]);
        net.Push(Count, net[towards].velocity);
        net.Weigh(Count, net[towards].invMass);
        Count++;
        Corners = [.. Triangles];
        Join();
        return true;
    }
}
