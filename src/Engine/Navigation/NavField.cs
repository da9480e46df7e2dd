using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>
/// The walkable floor of a venue as a clearance field: one node for each column of a fine grid and each storey, holding the
/// floor's height and the exact distance to the nearest thing that stops a walker. "A walker of radius r fits here" is
/// "clearance ≥ r", so one field serves every radius.
/// </summary>
internal sealed partial class NavField
{
    /// <summary>Distance between two nodes.</summary>
    public const float Cell = 0.25f;

    /// <summary>The highest step that is walked over.</summary>
    public const float StepHeight = 0.6f;

    /// <summary>Head room of a person.</summary>
    public const float HeadRoom = 5.1f;

    /// <summary>Clearances are capped here. Rays take long steps by them, so walls and obstacles need the same cap: the largest radius + 1 at least.</summary>
    public const float Reach = 2.5f;

    /// <summary>A storey lies at least this far above the next.</summary>
    public const float Storey = 2.5f;

    /// <summary>A path's nodes may fall short of the radius by this much; whoever judges whether a place can be reached must allow the same.</summary>
    public const float NodeSlack = 0.05f;

    public static readonly int[] StepX = [1, 0, -1, 0, 1, -1, -1, 1], StepZ = [0, 1, 0, -1, 1, 1, -1, -1];

    public required float OriginX { get; init; }
    public required float OriginZ { get; init; }
    public required int Columns { get; init; }
    public required int Rows { get; init; }

    /// <summary>The first node of each column; a column's nodes are sorted by height.</summary>
    public required int[] First { get; init; }

    public required short[] NodeX { get; init; }
    public required short[] NodeZ { get; init; }
    public required float[] Floor { get; init; }
    public required byte[] Area { get; init; }

    /// <summary>Eight for each node, in the order of <see cref="StepX"/>; −1 is none.</summary>
    public required int[] Links { get; init; }

    /// <summary>Clearance from the venue alone, with doors as they were built.</summary>
    public required float[] Built { get; init; }

    /// <summary>Clearance from the venue and what must hold (shut doors).</summary>
    public float[] Wall { get; private set; } = [];

    /// <summary>Clearance with everything that stands in the way at the moment.</summary>
    public float[] Clear { get; private set; } = [];

    /// <summary>Radius of the widest walker that can get here from inside the door.</summary>
    public float[] Way { get; private set; } = [];

    public int Count => Floor.Length;

    public Vector3 PositionOf(int node) => new(OriginX + NodeX[node] * Cell, Floor[node], OriginZ + NodeZ[node] * Cell);

    public int NodeNear(Vector3 p)
    {
        var (x, z) = CellOf(p);
        return NodeAt(x, z, p.Y);
    }

    private (int X, int Z) CellOf(Vector3 p) => ((int)MathF.Round((p.X - OriginX) / Cell), (int)MathF.Round((p.Z - OriginZ) / Cell));

    /// <summary>The node of a column nearest to a height; −1 if none lies on that storey.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int NodeAt(int x, int z, float y)
    {
        if ((uint)x >= (uint)Columns || (uint)z >= (uint)Rows) return -1;
        int column = z * Columns + x, best = -1;
        float nearest = Storey;
        for (int node = First[column]; node < First[column + 1]; node++)
        {
            float distance = MathF.Abs(Floor[node] - y);
            if (distance >= nearest) continue;
            nearest = distance;
            best = node;
        }
        return best;
    }

    /// <summary>Room round a point, smooth between the nodes; 0 off the floor.</summary>
    /// <param name="bare">As if everything that can be switched off were off.</param>
    public float ClearanceAt(Vector3 p, bool bare = false) => Sample(p.X, p.Z, ref p.Y, out _, bare);

    /// <summary>Also finds the floor's height and the direction in which the room grows: away from the nearest edge.</summary>
    public float Sample(float x, float z, ref float y, out Vector2 away, bool bare = false)
    {
        var clear = bare ? Wall : Clear;
        float u = (x - OriginX) / Cell, v = (z - OriginZ) / Cell;
        int column = (int)MathF.Floor(u), row = (int)MathF.Floor(v);
        u -= column;
        v -= row;

        int a = NodeAt(column, row, y), b = NodeAt(column + 1, row, y), c = NodeAt(column, row + 1, y), d = NodeAt(column + 1, row + 1, y);
        float shareA = (1 - u) * (1 - v), shareB = u * (1 - v), shareC = (1 - u) * v, shareD = u * v;
        float clearA = 0, clearB = 0, clearC = 0, clearD = 0, share = 0, height = 0;
        if (a >= 0) { clearA = clear[a]; share += shareA; height += shareA * Floor[a]; }
        if (b >= 0) { clearB = clear[b]; share += shareB; height += shareB * Floor[b]; }
        if (c >= 0) { clearC = clear[c]; share += shareC; height += shareC * Floor[c]; }
        if (d >= 0) { clearD = clear[d]; share += shareD; height += shareD * Floor[d]; }
        if (share > 0) y = height / share;
        away = new((clearB - clearA) * (1 - v) + (clearD - clearC) * v, (clearC - clearA) * (1 - u) + (clearD - clearB) * u);
        return clearA * shareA + clearB * shareB + clearC * shareC + clearD * shareD;
    }

    /// <summary>Spreads from inside the door, widest ways first.</summary>
    private void MeasureWays()
    {
        Way = new float[Count];
        var open = new PriorityQueue<int, float>();
        Way[entrance] = Wall[entrance];
        open.Enqueue(entrance, -Wall[entrance]);
        while (open.TryDequeue(out int node, out float negativeWay))
        {
            if (-negativeWay < Way[node]) continue;
            for (int k = 0; k < 8; k++)
            {
                int next = Links[node * 8 + k];
                if (next < 0) continue;
                float way = MathF.Min(Way[node], Wall[next]);
                if (way <= Way[next]) continue;
                Way[next] = way;
                open.Enqueue(next, -way);
            }
        }
    }

    private int entrance;

    /// <summary>Ready for use, with nothing switched on.</summary>
    internal NavField OpenFrom(Vector3 insideTheDoor)
    {
        Wall = (float[])Built.Clone();
        Clear = (float[])Built.Clone();
        entrance = NodeNear(insideTheDoor);
        MeasureWays();
        return this;
    }

    private readonly List<NavFootprint> standing = [];

    /// <summary>Grows with every change of the obstacles: older paths may need a second look.</summary>
    public int Version { get; private set; }

    public void Put(NavFootprint obstacle)
    {
        standing.Add(obstacle);
        Refresh(obstacle);
    }

    public void Take(NavFootprint obstacle)
    {
        if (standing.Remove(obstacle)) Refresh(obstacle);
    }

    /// <summary>Measures the nodes round a changed obstacle afresh.</summary>
    private void Refresh(NavFootprint changed)
    {
        Version++;
        float reach = Reach + changed.Extent;
        int x0 = Math.Max(0, (int)((changed.At.X - reach - OriginX) / Cell)), z0 = Math.Max(0, (int)((changed.At.Z - reach - OriginZ) / Cell));
        int x1 = Math.Min(Columns - 1, (int)((changed.At.X + reach - OriginX) / Cell) + 1);
        int z1 = Math.Min(Rows - 1, (int)((changed.At.Z + reach - OriginZ) / Cell) + 1);
        for (int z = z0; z <= z1; z++)
            for (int x = x0; x <= x1; x++)
            {
                int node = NodeAt(x, z, changed.At.Y);
                if (node >= 0) (Wall[node], Clear[node]) = Measure(node, OriginX + x * Cell, OriginZ + z * Cell);
            }
        if (changed.Holds) MeasureWays();
    }

    private (float Wall, float Clear) Measure(int node, float x, float z)
    {
        float wall = Built[node], clear = wall;
        foreach (var obstacle in standing)
        {
            if (MathF.Abs(obstacle.At.Y - Floor[node]) >= Storey) continue;
            float distance = obstacle.DistanceTo(x, z);
            clear = MathF.Min(clear, distance);
            if (obstacle.Holds) wall = MathF.Min(wall, distance);
        }
        return (wall, clear);
    }
}
