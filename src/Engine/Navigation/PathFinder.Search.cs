namespace LastOrders.Engine;

internal sealed partial class PathFinder
{
    private const float Diagonal = 1.41421356f;

    /// <summary>The estimate is stretched: halves the time and costs some 1 % of length.</summary>
    private const float Greed = 1.15f;

    /// <summary>Nodes within 0.5 of scraping cost up to 30 % more.</summary>
    private const float WallRange = 0.5f, WallCost = 0.3f;

    /// <summary>A fallen chair is passed only for want of another way; a standing person is walked round.</summary>
    private const float ObstacleCost = 12, PersonCost = 4;

    private readonly PriorityQueue<int, float> open = new();
    private State[] states = [];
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
        if (states.Length < field.Count) states = new State[field.Count];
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
