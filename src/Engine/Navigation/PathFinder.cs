namespace LastOrders.Engine;

public enum NavPathStatus
{
    Complete,

    /// <summary>Leads to the place nearest to the goal that can be reached.</summary>
    Partial,
    Invalid,
}

/// <summary>Finds ways through a clearance field: a search over its nodes, then the string is pulled taut. Doesn't allocate after the first calls.</summary>
internal sealed class PathFinder(NavField field)
{
    /// <summary>Straight lines may fall short of the radius by more than nodes do, so that neighbouring nodes always see each other.</summary>
    public const float LineSlack = 0.1f;

    /// <summary>Kept from edges where there is room for it.</summary>
    private const float Margin = 0.25f;

    private const int TightenRounds = 3;

    private readonly List<(Vector3 At, float Radius)> others = [];
    private int[] chain = new int[512];

    /// <summary>The last path had to lead through something that may be pushed past.</summary>
    public bool PushesThrough { get; private set; }

    /// <summary>Fills the list with the corners from start to goal, both included.</summary>
    /// <param name="standing">People who stand in the way: dear ground, not forbidden.</param>
    public NavPathStatus Find(Vector3 start, Vector3 goal, float radius, uint areas, List<Vector3> path,
        IReadOnlyList<(Vector3 At, float Radius)>? standing = null)
    {
        path.Clear();
        PushesThrough = false;
        // Uphill first: the nearest roomy place may lie behind the wall.
        if (!field.FindRoom(start, radius, out var from) && !field.Nearest(start, 3, radius, areas, out from)) return NavPathStatus.Invalid;
        if (!field.Nearest(goal, 3, radius, areas, out var to) && !field.FindRoom(goal, radius, out to)) to = goal; // behind a shut door

        others.Clear();
        if (standing is not null) others.AddRange(standing);
        path.Add(start);
        if (Vector3.DistanceSquared(start, from) > 0.01f) path.Add(from);
        if (IsBlocked(from, to, radius))
        {
            int a = NodeFor(from, radius, areas), b = NodeFor(to, radius, areas);
            if (b < 0) b = field.NodeNear(to);
            if (a < 0 || b < 0)
            {
                path.Clear();
                return NavPathStatus.Invalid;
            }
            bool arrived = Search(a, b, radius, areas, out int end);
            if (!arrived) to = field.PositionOf(end);
            Pull(from, to, radius, CollectChain(end, radius), path);
            path.Add(to);
            for (int round = 0; round < TightenRounds && Tighten(path, radius); round++) { }
            return arrived ? NavPathStatus.Complete : NavPathStatus.Partial;
        }
        path.Add(to);
        return NavPathStatus.Complete;
    }

    /// <summary>Lists the search's nodes from its end back to its start.</summary>
    private int CollectChain(int end, float radius)
    {
        int length = 0;
        for (int node = end; node >= 0; node = states[node].From)
        {
            if (length == chain.Length) Array.Resize(ref chain, length * 2);
            chain[length++] = node;
            PushesThrough |= field.Clear[node] < radius - LineSlack;
        }
        return length;
    }

    /// <summary>From each corner goes straight to the farthest node in sight.</summary>
    private void Pull(Vector3 anchor, Vector3 goal, float radius, int length, List<Vector3> path)
    {
        int at = length - 1;
        while (at >= 0 && IsBlocked(anchor, goal, radius))
        {
            int good = at, step = 1;
            while (at - step >= 0 && Sees(at - step))
            {
                good = at - step;
                step *= 2;
            }
            int bad = Math.Max(good - step, -1);
            while (good - bad > 1)
            {
                int middle = (good + bad) / 2;
                if (Sees(middle)) good = middle;
                else bad = middle;
            }
            anchor = field.PositionOf(chain[good]);
            path.Add(anchor);
            at = good - 1;
        }

        bool Sees(int i) => !IsBlocked(anchor, field.PositionOf(chain[i]), radius);
    }

    /// <summary>Drops needless corners and pulls the others toward the straight line between their neighbours.</summary>
    private bool Tighten(List<Vector3> path, float radius)
    {
        bool changed = false;
        for (int i = 1; i + 1 < path.Count; i++)
        {
            Vector3 before = path[i - 1], corner = path[i], after = path[i + 1];
            if (!IsBlocked(before, after, radius))
            {
                path.RemoveAt(i--);
                changed = true;
                continue;
            }
            var line = new Vector3(after.X - before.X, 0, after.Z - before.Z);
            float length = line.LengthSquared();
            float way = length > 0 ? Math.Clamp(Vector3.Dot(corner - before, line) / length, 0.02f, 0.98f) : 0;
            var straight = before + (after - before) * way;
            float free = 0, blocked = 1;
            for (int k = 0; k < 6; k++)
            {
                float middle = (free + blocked) / 2;
                var moved = OnFloor(Vector3.Lerp(corner, straight, middle), corner.Y);
                if (!IsBlocked(before, moved, radius) && !IsBlocked(moved, after, radius)) free = middle;
                else blocked = middle;
            }
            if (free * Vector3.Distance(corner, straight) < 0.01f) continue;
            path[i] = OnFloor(Vector3.Lerp(corner, straight, free), corner.Y);
            changed = true;
        }
        return changed;
    }

    private Vector3 OnFloor(Vector3 p, float storey)
    {
        p.Y = storey;
        field.Sample(p.X, p.Z, ref p.Y, out _);
        return p;
    }

    private bool IsBlocked(Vector3 a, Vector3 b, float radius)
    {
        float room = MathF.Min(field.ClearanceAt(a), field.ClearanceAt(b));
        bool pushing = PushesThrough && room < radius - LineSlack;
        return field.Ray(a, b, Math.Clamp(room, radius, radius + Margin), out var hit, LineSlack, pushing)
            || MathF.Abs(hit.Point.Y - b.Y) > 1.5f // ended on another storey
            || CrossesSomebody(a, b);
    }

    private bool CrossesSomebody(Vector3 a, Vector3 b)
    {
        foreach (var (at, radius) in others)
        {
            Vector3 line = b - a, to = at - a;
            line.Y = to.Y = 0;
            float length = line.LengthSquared(), way = length > 0 ? Math.Clamp(Vector3.Dot(to, line) / length, 0, 1) : 0;
            if ((to - line * way).LengthSquared() < radius * radius * 0.9f) return true;
        }
        return false;
    }

    private const float Diagonal = 1.41421356f;

    /// <summary>The estimate is stretched: halves the time and costs some 1 % of length.</summary>
    private const float Greed = 1.15f;

    /// <summary>Nodes within 0.5 of scraping cost up to 30 % more.</summary>
    private const float WallRange = 0.5f, WallCost = 0.3f;

    /// <summary>A fallen chair is passed only for want of another way; a standing person is walked round.</summary>
    private const float ObstacleCost = 12, PersonCost = 4;

    private readonly PriorityQueue<int, float> open = new();
    private readonly State[] states = new State[field.Count];
    private int stamp;

    /// <summary>All that the search knows of a node, in one cache line.</summary>
    private struct State
    {
        public float Cost;
        public int From, Seen, Done;
    }

    /// <summary>True when the goal was reached; otherwise the end is the reachable node that comes nearest to it.</summary>
    private bool Search(int start, int goal, float radius, uint areas, out int end)
    {
        stamp++;
        open.Clear();
        states[start] = new() { From = -1, Seen = stamp };
        open.Enqueue(start, 0);
        end = start;
        float least = float.MaxValue;
        while (open.TryDequeue(out int node, out _))
        {
            if (states[node].Done == stamp) continue;
            states[node].Done = stamp; // never reopened: the stretched estimate would do so thousands of times
            if (node == goal)
            {
                end = goal;
                return true;
            }
            // Height counts, or a blocked goal sends people to the floor above it.
            float miss = Estimate(node, goal) + 3 * MathF.Abs(field.Floor[node] - field.Floor[goal]);
            if (miss < least) (least, end) = (miss, node);

            for (int k = 0; k < 8; k++)
            {
                int next = field.Links[node * 8 + k];
                if (next < 0 || states[next].Done == stamp || (areas >> field.Area[next] & 1) == 0) continue;
                if (field.Wall[next] < radius - NavField.NodeSlack) continue;
                float cost = states[node].Cost + CostOf(next, k < 4 ? NavField.Cell : NavField.Cell * Diagonal, radius);
                if (states[next].Seen == stamp && cost >= states[next].Cost - 1e-5f) continue;
                states[next] = new() { Cost = cost, From = node, Seen = stamp, Done = states[next].Done };
                open.Enqueue(next, cost + Estimate(next, goal));
            }
        }
        return false;
    }

    private float CostOf(int node, float length, float radius)
    {
        float clear = field.Clear[node];
        if (clear < radius - NavField.NodeSlack) length += ObstacleCost * NavField.Cell;
        else if (clear < radius + WallRange) length *= 1 + WallCost * (radius + WallRange - clear) / WallRange;
        if (others.Count == 0) return length;

        var here = field.PositionOf(node);
        foreach (var (at, size) in others)
        {
            float dx = at.X - here.X, dz = at.Z - here.Z;
            if (dx * dx + dz * dz < size * size && MathF.Abs(at.Y - here.Y) < 2) length += PersonCost * NavField.Cell;
        }
        return length;
    }

    private float Estimate(int node, int goal)
    {
        int dx = Math.Abs(field.NodeX[node] - field.NodeX[goal]), dz = Math.Abs(field.NodeZ[node] - field.NodeZ[goal]);
        return Greed * NavField.Cell * (dx + dz - (2 - Diagonal) * Math.Min(dx, dz));
    }

    private int NodeFor(Vector3 p, float radius, uint areas)
    {
        int x = (int)((p.X - field.OriginX) / NavField.Cell), z = (int)((p.Z - field.OriginZ) / NavField.Cell), best = -1;
        float nearest = float.MaxValue;
        for (int dz = -1; dz <= 2; dz++)
            for (int dx = -1; dx <= 2; dx++)
            {
                int node = field.NodeAt(x + dx, z + dz, p.Y);
                if (node < 0 || field.Wall[node] < radius - NavField.NodeSlack || (areas >> field.Area[node] & 1) == 0) continue;
                if (Vector3.DistanceSquared(field.PositionOf(node), p) is var distance && distance < nearest) (nearest, best) = (distance, node);
            }
        return best;
    }
}
