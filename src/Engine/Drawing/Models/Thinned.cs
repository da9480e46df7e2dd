using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>
/// Things as one sees them across a room: without the corners that move an outline by less than a pixel there. Edges between
/// colours, materials and sharp faces stay where they are.
/// </summary>
internal sealed class Thinned
{
    private const double Slack = 0.025; // units: the root of the sum of squares by which a corner may miss its old surfaces
    private const int Few = 64, Rounds = 12;
    private const int Shades = 20; // of 255, by which a corner may differ from the one that takes its place

    private static readonly ConditionalWeakTable<Mesh, Mesh> known = [];

    private readonly Mesh mesh;
    private readonly Vertex[] corners;
    private readonly int[] places;      // of each corner: those at one place move together
    private readonly Planes[] planes;   // that met at a place since the beginning
    private readonly List<int>[] around; // triangles at a place
    private readonly int[] indices;
    private readonly bool[] isGone;
    private readonly bool[] isSheet;    // places

    private Thinned(Mesh mesh)
    {
        (this.mesh, corners, indices, isGone) = (mesh, mesh.Vertices, [.. mesh.Indices], new bool[mesh.Indices.Length / 3]);
        places = new int[corners.Length];
        const float Finest = 1 / 4096f; // units: seams have lost their last digits
        var byPosition = new Dictionary<Vector3, int>(corners.Length);
        for (int i = 0; i < corners.Length; i++)
        {
            var position = Vector3.Round(corners[i].Position / Finest);
            byPosition.TryAdd(position, byPosition.Count);
            places[i] = byPosition[position];
        }
        planes = new Planes[byPosition.Count];
        isSheet = new bool[byPosition.Count];
        around = new List<int>[byPosition.Count];
        for (int i = 0; i < around.Length; i++) around[i] = new List<int>(8);
        for (int triangle = 0; triangle < isGone.Length; triangle++) Measure(triangle);
        LeaveSheets();
        KeepRims();
    }

    /// <summary>With the same parts and materials; the mesh itself where there is little to gain.</summary>
    public static Mesh Of(Mesh mesh) => known.GetValue(mesh, static mesh => mesh.Indices.Length < Few * 3 ? mesh : new Thinned(mesh).Make());

    /// <summary>The same for what comes in the middle of the night, if others like it stood there before: to make it takes too long then.</summary>
    public static Mesh Known(Mesh mesh) => known.TryGetValue(mesh, out var thin) ? thin : mesh;

    private Mesh Make()
    {
        for (int round = 1; round <= Rounds; round++)
        {
            double most = Slack * Slack * round / Rounds;
            for (int triangle = 0; triangle < isGone.Length; triangle++)
                for (int side = 0; side < 3 && !isGone[triangle]; side++)
                {
                    int from = indices[triangle * 3 + side], to = indices[triangle * 3 + (side + 1) % 3];
                    if (!Move(from, to, most)) Move(to, from, most);
                }
        }
        return Pack();
    }

    /// <summary>Puts a corner where its neighbour is, if nobody would notice.</summary>
    private bool Move(int corner, int neighbour, double most)
    {
        int from = places[corner], to = places[neighbour];
        var target = corners[neighbour].Position;
        if (from == to || isSheet[from] || (planes[from] + planes[to]).Off(target) > most) return false;

        var near = around[from];
        Span<int> instead = near.Count <= 64 ? stackalloc int[near.Count] : new int[near.Count]; // below 0 in triangles that become lines
        for (int i = 0; i < near.Count; i++)
        {
            int first = near[i] * 3, at = Side(near[i], from);
            bool isLine = Side(near[i], to) >= 0;
            instead[i] = isLine ? -1 : Instead(indices[first + at], from, to);
            if (isLine) continue;
            if (instead[i] < 0) return false;
            Vector3 a = corners[indices[first + at]].Position, b = corners[indices[first + (at + 1) % 3]].Position,
                c = corners[indices[first + (at + 2) % 3]].Position;
            Vector3 before = Vector3.Cross(b - a, c - a), after = Vector3.Cross(b - target, c - target);
            if (Vector3.Dot(before, after) <= 0.5f * before.Length() * after.Length()) return false; // it would tip over
        }

        for (int i = 0; i < near.Count; i++)
        {
            int triangle = near[i];
            if (instead[i] >= 0)
            {
                indices[triangle * 3 + Side(triangle, from)] = instead[i];
                around[to].Add(triangle);
                continue;
            }
            isGone[triangle] = true;
            for (int side = 0; side < 3; side++)
                if (places[indices[triangle * 3 + side]] is var place && place != from) around[place].Remove(triangle);
        }
        near.Clear();
        planes[to] += planes[from];
        return true;
    }

    /// <summary>Which corner at the new place goes on with this one's surface; below 0 if that ends before.</summary>
    private int Instead(int corner, int from, int to)
    {
        foreach (int triangle in around[from])
            if (Side(triangle, to) is var there and >= 0 && indices[triangle * 3 + Side(triangle, from)] == corner)
                return IsAlike(corner, indices[triangle * 3 + there]) ? indices[triangle * 3 + there] : -1;
        foreach (int triangle in around[to])
        {
            int other = indices[triangle * 3 + Side(triangle, to)];
            if (IsAlike(corner, other) && Vector3.Dot(corners[corner].Normal, corners[other].Normal) > 0.95f
                && Vector2.Distance(corners[corner].Uv, corners[other].Uv) < 0.01f) return other;
        }
        return -1;
    }

    private bool IsAlike(int one, int other)
    {
        if (corners[one].Slot != corners[other].Slot || Vector3.Dot(corners[one].Normal, corners[other].Normal) < 0.5f) return false;
        for (int shift = 0; shift < 32; shift += 8)
            if (Math.Abs((int)(corners[one].Colour >> shift & 255) - (int)(corners[other].Colour >> shift & 255)) > Shades) return false;
        return true;
    }

    private int Side(int triangle, int place)
    {
        for (int side = 0; side < 3; side++)
            if (places[indices[triangle * 3 + side]] == place) return side;
        return -1;
    }

    private void Measure(int triangle)
    {
        var (a, b, c) = (indices[triangle * 3], indices[triangle * 3 + 1], indices[triangle * 3 + 2]);
        if (places[a] == places[b] || places[b] == places[c] || places[c] == places[a])
        {
            isGone[triangle] = true;
            return;
        }
        var plane = Planes.Through(corners[a].Position, Vector3.Cross(corners[b].Position - corners[a].Position, corners[c].Position - corners[a].Position));
        foreach (int corner in (ReadOnlySpan<int>)[a, b, c])
        {
            planes[places[corner]] += plane;
            around[places[corner]].Add(triangle);
        }
    }

    /// <summary>Labels lie so close on something else that they would sink into it: what has much rim for its size stays as it is.</summary>
    private void LeaveSheets()
    {
        const float Rim = 14; // squared, for each unit of surface: a square has 16, a bottle without its bottom 2
        var seen = new bool[around.Length];
        var reached = new List<int>();
        for (int start = 0; start < seen.Length; start++)
        {
            if (seen[start]) continue;
            var (rim, surface) = (0f, 0f);
            reached.Clear();
            reached.Add(start);
            seen[start] = true;
            for (int i = 0; i < reached.Count; i++)
                foreach (int triangle in around[reached[i]])
                    for (int side = 0; side < 3; side++)
                    {
                        int corner = indices[triangle * 3 + side], next = indices[triangle * 3 + (side + 1) % 3], last = indices[triangle * 3 + (side + 2) % 3];
                        if (!seen[places[next]]) reached.Add(places[next]);
                        seen[places[next]] = true;
                        if (places[corner] != reached[i]) continue;
                        var along = corners[next].Position - corners[corner].Position;
                        surface += Vector3.Cross(along, corners[last].Position - corners[corner].Position).Length() / 6; // it is met from three places
                        if (IsRim(places[corner], places[next])) rim += along.Length();
                    }
            if (rim * rim <= Rim * surface) continue;
            foreach (int place in reached) isSheet[place] = true;
        }
    }

    private bool IsRim(int place, int next)
    {
        int sharing = 0;
        foreach (int triangle in around[place])
            if (Side(triangle, next) >= 0) sharing++;
        return sharing == 1;
    }

    /// <summary>Where a surface ends, a wall stands on its rim: whoever leaves it is off.</summary>
    private void KeepRims()
    {
        for (int triangle = 0; triangle < isGone.Length; triangle++)
            for (int side = 0; side < 3 && !isGone[triangle]; side++)
            {
                int a = indices[triangle * 3 + side], b = indices[triangle * 3 + (side + 1) % 3], c = indices[triangle * 3 + (side + 2) % 3];
                if (!IsRim(places[a], places[b])) continue;
                var along = corners[b].Position - corners[a].Position;
                var wall = Planes.Through(corners[a].Position, Vector3.Cross(along, Vector3.Cross(along, corners[c].Position - corners[a].Position)));
                planes[places[a]] += wall;
                planes[places[b]] += wall;
            }
    }

    private Mesh Pack()
    {
        var kept = new List<Vertex>();
        var left = new List<int>();
        var parts = new List<MeshPart>();
        var numbers = new Dictionary<int, int>();
        foreach (var part in mesh.Parts)
        {
            int first = left.Count;
            for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i++)
            {
                if (isGone[i / 3]) continue;
                if (numbers.TryAdd(indices[i], kept.Count)) kept.Add(corners[indices[i]]);
                left.Add(numbers[indices[i]]);
            }
            parts.Add(part with { FirstIndex = first, IndexCount = left.Count - first });
        }
        return new Mesh(mesh.Name, [.. kept], [.. left], parts, mesh.Materials) { Bounds = mesh.Bounds };
    }

    /// <summary>Some planes, as the sum of squared distances to them.</summary>
    private readonly record struct Planes(double XX, double XY, double XZ, double YY, double YZ, double ZZ, double X, double Y, double Z, double One)
    {
        public static Planes Through(Vector3 place, Vector3 normal)
        {
            if (normal.LengthSquared() < 1e-16f) return default;
            normal = Vector3.Normalize(normal);
            double x = normal.X, y = normal.Y, z = normal.Z, away = -Vector3.Dot(normal, place);
            return new Planes(x * x, x * y, x * z, y * y, y * z, z * z, x * away, y * away, z * away, away * away);
        }

        public static Planes operator +(in Planes a, in Planes b) =>
            new(a.XX + b.XX, a.XY + b.XY, a.XZ + b.XZ, a.YY + b.YY, a.YZ + b.YZ, a.ZZ + b.ZZ, a.X + b.X, a.Y + b.Y, a.Z + b.Z, a.One + b.One);

        public double Off(Vector3 p) =>
            p.X * (p.X * XX + 2 * (p.Y * XY + p.Z * XZ + X)) + p.Y * (p.Y * YY + 2 * (p.Z * YZ + Y)) + p.Z * (p.Z * ZZ + 2 * Z) + One;
    }
}
