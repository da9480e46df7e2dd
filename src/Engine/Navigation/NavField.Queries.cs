namespace LastOrders.Engine;

/// <summary>Where a straight walk ended, and the direction away from the edge that stopped it.</summary>
public readonly record struct NavHit(Vector3 Point, Vector3 Normal, float Distance);

internal sealed partial class NavField
{
    /// <summary>Walks straight from one point to another. True when an edge stops a walker of this radius; the hit lies where he stops.</summary>
    /// <remarks>A radius of 0 would pass through walls, where the clearance is 0 and not negative.</remarks>
    public bool Ray(Vector3 from, Vector3 to, float radius, out NavHit hit, float slack = 0.005f, bool bare = false)
    {
        var direction = new Vector2(to.X - from.X, to.Z - from.Z);
        float length = direction.Length(), way = 0, free = 0, y = from.Y;
        if (length > 1e-6f) direction /= length;
        while (true)
        {
            float floorBefore = y;
            float room = Sample(from.X + direction.X * way, from.Z + direction.Y * way, ref y, out var away, bare) - radius;
            if (room < -slack)
            {
                way = way > 0 ? Halve(free, way, floorBefore, ref away) : 0;
                y = floorBefore;
                var point = new Vector3(from.X + direction.X * way, y, from.Z + direction.Y * way);
                Sample(point.X, point.Z, ref point.Y, out _);
                var normal = away.LengthSquared() > 0 ? Vector2.Normalize(away) : -direction;
                hit = new(point, new(normal.X, 0, normal.Y), way);
                return true;
            }
            free = way;
            if (!(way < length)) // nor does it go on for ever where somebody has divided by nothing
            {
                hit = new(new(to.X, y, to.Z), default, length);
                return false;
            }
            way = MathF.Min(length, way + Math.Clamp(room, Cell / 4, 2));
        }

        float Halve(float open, float shut, float floor, ref Vector2 away)
        {
            for (int i = 0; i < 8; i++)
            {
                float middle = (open + shut) / 2, height = floor;
                bool blocked = Sample(from.X + direction.X * middle, from.Z + direction.Y * middle, ref height, out var here, bare) < radius - slack;
                if (blocked) (shut, away) = (middle, here);
                else open = middle;
            }
            return open;
        }
    }

    /// <summary>A straight walk is possible and ends on the goal's own storey.</summary>
    public bool Reaches(Vector3 from, Vector3 to, float radius, bool bare = false) =>
        !Ray(from, to, radius, out var hit, bare: bare) && MathF.Abs(hit.Point.Y - to.Y) < 1.5f;

    /// <summary>The nearest place where a walker of this radius can stand and that he can get to.</summary>
    public bool Nearest(Vector3 p, float within, float radius, uint areas, out Vector3 found)
    {
        found = p;
        if (Sample(p.X, p.Z, ref found.Y, out _) >= radius && MathF.Abs(found.Y - p.Y) <= within &&
            NodeNear(p) is >= 0 and var under && IsOpen(under, radius, areas)) return true;

        int node = NearestNode(p, within, radius, areas);
        if (node < 0) return false;
        found = NearestEdge(p, Vector3.Distance(PositionOf(node), p), radius, areas) ?? PositionOf(node);
        return Vector3.Distance(found, p) <= within;
    }

    /// <summary>A walker of this radius can stand there, and get away.</summary>
    private bool IsOpen(int node, float radius, uint areas) => Way[node] >= radius - NodeSlack && (areas >> Area[node] & 1) != 0;

    /// <summary>In rings about the point, until the next one could only be farther. Negative when there is none.</summary>
    private int NearestNode(Vector3 p, float within, float radius, uint areas)
    {
        var (x, z) = CellOf(p);
        int best = -1, rings = (int)(within / Cell) + 2;
        float nearest = (within + Cell) * (within + Cell);
        for (int ring = 0; ring <= rings && (ring - 1) * Cell * (ring - 1) * Cell < nearest; ring++)
            for (int dz = -ring; dz <= ring; dz++)
                for (int dx = -ring; dx <= ring; dx += Math.Abs(dz) == ring ? 1 : Math.Max(1, 2 * ring))
                    foreach (int node in NodesOf(x + dx, z + dz))
                        if (Clear[node] >= radius && IsOpen(node, radius, areas) && Vector3.DistanceSquared(PositionOf(node), p) is var d && d < nearest)
                            (nearest, best) = (d, node);
        return best;
    }

    /// <summary>The edge of the free floor lies up to a cell nearer than its nearest node: one slides there from every node that could win.</summary>
    private Vector3? NearestEdge(Vector3 p, float toNode, float radius, uint areas)
    {
        var (x, z) = CellOf(p);
        float reach = toNode + Cell * 0.8f, nearest = float.MaxValue;
        Vector3? found = null;
        int wide = (int)(reach / Cell) + 1;
        for (int dz = -wide; dz <= wide; dz++)
            for (int dx = -wide; dx <= wide; dx++)
                foreach (int node in NodesOf(x + dx, z + dz))
                {
                    if (Clear[node] < radius || Clear[node] > radius + Cell || !IsOpen(node, radius, areas)) continue;
                    if (Vector3.DistanceSquared(PositionOf(node), p) > reach * reach) continue;
                    var edge = SlideToward(p, PositionOf(node), radius);
                    if (Vector3.Distance(edge, p) is var distance && distance < nearest) (nearest, found) = (distance, edge);
                }
        return found;
    }

    private NodeRange NodesOf(int x, int z) =>
        (uint)x < (uint)Columns && (uint)z < (uint)Rows ? new(First[z * Columns + x], First[z * Columns + x + 1]) : default;

    /// <summary>Follows the line "clearance = radius" to the point nearest to the one asked for.</summary>
    private Vector3 SlideToward(Vector3 wished, Vector3 at, float radius)
    {
        float low = float.MaxValue;
        var best = at;
        for (int i = 0; i < 8; i++)
        {
            float room = Sample(at.X, at.Z, ref at.Y, out var away), steepness = away.Length();
            var to = new Vector2(wished.X - at.X, wished.Z - at.Z);
            if (room >= radius - 0.003f)
            {
                if (to.LengthSquared() > low - 1e-5f) break;
                low = to.LengthSquared();
                best = at;
            }
            if (steepness < 1e-6f) break;
            away /= steepness;
            var along = to - away * Vector2.Dot(to, away);
            if (along.Length() is var length && length > Cell) along *= Cell / length;
            var step = along * 0.7f + away * (radius + 0.001f - room);
            at.X += step.X;
            at.Z += step.Y;
        }
        return best;
    }

    /// <summary>From a place too tight to the nearest roomy one on the same side of the wall: uphill in the bare field.</summary>
    public bool FindRoom(Vector3 from, float radius, out Vector3 found)
    {
        found = from;
        for (int i = 0; i < 24; i++)
        {
            float room = Sample(found.X, found.Z, ref found.Y, out var away, bare: true), steepness = away.Length();
            if (room >= radius - 0.02f) return NodeNear(found) is >= 0 and var node && Way[node] >= radius - NodeSlack;
            if (room <= 0 || steepness < 1e-5f) return false;
            away *= MathF.Min(radius + 0.01f - room, Cell) / steepness;
            found.X += away.X;
            found.Z += away.Y;
        }
        return false;
    }

    /// <summary>Moves a walker by a step, sliding along edges; he never leaves the floor. The one way a position ever changes.</summary>
    public Vector3 Move(Vector3 from, Vector2 step, float radius, bool bare = false)
    {
        // Measured: with slack here, people creep into slots step by step until they are wedged.
        const float Slack = 0.06f, Tightest = 0.3f;
        int parts = Math.Clamp((int)MathF.Ceiling(step.Length() / (Cell * 0.8f)), 1, 32);
        step /= parts;
        for (int i = 0; i < parts; i++)
        {
            var to = new Vector3(from.X + step.X, from.Y, from.Z + step.Y);
            float before = Sample(from.X, from.Z, ref from.Y, out _, bare);
            bool fits = before >= radius - Slack;
            float wanted = fits ? radius : MathF.Min(before, MathF.Min(Tightest, radius)); // one in a tight place may wriggle out
            for (int push = 0; push < 4; push++)
            {
                float room = Sample(to.X, to.Z, ref to.Y, out var away, bare), steepness = away.Length();
                if (room >= wanted || steepness < 1e-5f) break;
                away *= (wanted - room + 0.001f) / steepness;
                to.X += away.X;
                to.Z += away.Y;
            }
            float after = Sample(to.X, to.Z, ref to.Y, out _, bare);
            if (after <= 0 || after < (fits ? radius - Slack : wanted)) return from;
            from = to;
        }
        return from;
    }

    /// <summary>The nodes of one column, for foreach without allocating.</summary>
    private readonly struct NodeRange(int from, int to)
    {
        public Enumerator GetEnumerator() => new(from, to);

        public struct Enumerator(int from, int to)
        {
            public int Current { get; private set; } = from - 1;
            public bool MoveNext() => ++Current < to;
        }
    }
}
