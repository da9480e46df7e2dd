namespace LastOrders.Engine;

/// <summary>Builds a clearance field from a venue's fixed triangles, in some 50 ms.</summary>
internal sealed class NavFieldBuilder
{
    private const float Cell = NavField.Cell;
    private const float MaxSlope = 50; // degrees

    private readonly IReadOnlyList<NavTriangle> triangles;
    private readonly float originX, originZ;
    private readonly int columns, rows;
    private readonly List<int> steep = [];

    private int[] first = [], column = [], links = [];
    private float[] floor = [], wall = [];
    private byte[] area = [];
    private NavEdge[] edge = [];
    private int count;

    private NavFieldBuilder(IReadOnlyList<NavTriangle> triangles)
    {
        this.triangles = triangles;
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var triangle in triangles)
        {
            low = Vector3.Min(low, triangle.Low);
            high = Vector3.Max(high, triangle.High);
        }
        (originX, originZ) = (low.X - Cell / 2, low.Z - Cell / 2);
        columns = (int)((high.X - originX) / Cell) + 2;
        rows = (int)((high.Z - originZ) / Cell) + 2;
    }

    /// <param name="insideTheDoor">What can't be reached from here is no floor: table tops, roofs, the insides of walls.</param>
    public static NavField Build(IReadOnlyList<NavTriangle> triangles, Vector3 insideTheDoor)
    {
        if (triangles.Count == 0) throw new ArgumentException("There is nothing to walk on: the venue has no fixed colliders.");
        var builder = new NavFieldBuilder(triangles);
        builder.FindFloors();
        builder.MeasureWalls();
        builder.Link();
        var reached = builder.Flood(insideTheDoor);
        builder.FindLedges(reached);
        builder.SpreadClearance(reached);
        return builder.Keep(reached).OpenFrom(insideTheDoor);
    }

    /// <summary>Every flat surface with head room becomes a node of its column.</summary>
    private void FindFloors()
    {
        var surfaces = new List<(float Y, bool Flat, byte Area)>?[columns * rows];
        float flatEnough = MathF.Cos(float.DegreesToRadians(MaxSlope));
        for (int i = 0; i < triangles.Count; i++)
        {
            var triangle = triangles[i];
            var normal = triangle.Cross;
            if (normal.Length() < 1e-9f) continue;
            bool flat = MathF.Abs(normal.Y) >= flatEnough * normal.Length();
            if (!flat) steep.Add(i);
            var (x0, z0, x1, z1) = ColumnsUnder(triangle, 0);
            for (int z = z0; z <= z1; z++)
                for (int x = x0; x <= x1; x++)
                    if (triangle.HeightAt(originX + x * Cell, originZ + z * Cell, out float y))
                        (surfaces[z * columns + x] ??= []).Add((y, flat, triangle.Area));
        }

        first = new int[columns * rows + 1];
        List<float> heights = [];
        List<int> under = [];
        List<byte> areas = [];
        for (int c = 0; c < surfaces.Length; c++)
        {
            first[c] = heights.Count;
            if (surfaces[c] is not { } stack) continue;
            stack.Sort(static (a, b) => a.Y.CompareTo(b.Y));
            for (int i = 0; i < stack.Count; i++)
            {
                int above = i + 1;
                while (above < stack.Count && stack[above].Y - stack[i].Y < 0.01f) above++;
                bool doubled = i + 1 < above && stack[i + 1].Flat; // of two surfaces in one place the upper counts
                if (!stack[i].Flat || doubled || above < stack.Count && stack[above].Y - stack[i].Y < NavField.HeadRoom) continue;
                heights.Add(stack[i].Y);
                under.Add(c);
                areas.Add(stack[i].Area);
            }
        }
        first[^1] = count = heights.Count;
        (floor, column, area) = ([.. heights], [.. under], [.. areas]);
    }

    /// <summary>The exact distance to steep faces, for the nodes right beside them.</summary>
    private void MeasureWalls()
    {
        const float Near = Cell * 1.75f;
        edge = new NavEdge[count];
        wall = new float[count];
        Array.Fill(wall, float.MaxValue);
        foreach (int i in steep)
        {
            var triangle = triangles[i];
            float low = triangle.Low.Y, high = triangle.High.Y, slicedAt = float.NaN;
            Vector2[] outline = [];
            var (x0, z0, x1, z1) = ColumnsUnder(triangle, Near);
            for (int z = z0; z <= z1; z++)
                for (int x = x0; x <= x1; x++)
                    for (int node = first[z * columns + x]; node < first[z * columns + x + 1]; node++)
                    {
                        float knee = floor[node] + NavField.StepHeight, head = floor[node] + NavField.HeadRoom;
                        if (high <= knee || low >= head) continue;
                        if (!(MathF.Abs(floor[node] - slicedAt) <= 0.01f)) (outline, slicedAt) = (triangle.Slice(knee, head), floor[node]);
                        if (outline.Length < 2) continue;
                        float distance = NavEdge.Distance(outline, new(originX + x * Cell, originZ + z * Cell), Cell / 2, out var nearest);
                        if (distance < wall[node] && distance <= Near) (wall[node], edge[node]) = (distance, nearest);
                    }
        }
    }

    /// <summary>
    /// Links neighbours at walking height. A node nearer than 0.71 cells to a wall gets none; so no wall, however thin, can
    /// lie between two linked nodes.
    /// </summary>
    private void Link()
    {
        links = new int[count * 8];
        for (int node = 0; node < count; node++)
            for (int k = 0; k < 4; k++) links[node * 8 + k] = TooNear(node) ? -1 : Neighbour(node, k);
        for (int node = 0; node < count; node++)
            for (int k = 4; k < 8; k++)
            {
                // a diagonal needs both ways round the corner, and they must meet
                int one = k - 4, other = (k - 3) & 3, a = links[node * 8 + one], b = links[node * 8 + other];
                int across = a >= 0 && b >= 0 ? links[a * 8 + other] : -1;
                links[node * 8 + k] = across >= 0 && across == links[b * 8 + one] ? across : -1;
            }
    }

    private bool TooNear(int node) => wall[node] <= 0.71f * Cell;

    private int Neighbour(int node, int k)
    {
        int x = column[node] % columns + NavField.StepX[k], z = column[node] / columns + NavField.StepZ[k];
        if ((uint)x >= (uint)columns || (uint)z >= (uint)rows) return -1;
        int best = -1;
        float least = NavField.StepHeight;
        for (int other = first[z * columns + x]; other < first[z * columns + x + 1]; other++)
            if (!TooNear(other) && MathF.Abs(floor[other] - floor[node]) is var step && step <= least) (least, best) = (step, other);
        return best;
    }

    private (int X0, int Z0, int X1, int Z1) ColumnsUnder(in NavTriangle triangle, float grow)
    {
        Vector3 low = triangle.Low, high = triangle.High;
        return (Math.Max(0, (int)MathF.Floor((low.X - grow - originX) / Cell)), Math.Max(0, (int)MathF.Floor((low.Z - grow - originZ) / Cell)),
            Math.Min(columns - 1, (int)MathF.Ceiling((high.X + grow - originX) / Cell)),
            Math.Min(rows - 1, (int)MathF.Ceiling((high.Z + grow - originZ) / Cell)));
    }

    private bool[] Flood(Vector3 from)
    {
        var reached = new bool[count];
        var open = new Stack<int>();
        int start = NodeUnder(from);
        reached[start] = true;
        open.Push(start);
        while (open.TryPop(out int node))
            for (int k = 0; k < 4; k++)
            {
                int next = links[node * 8 + k];
                if (next < 0 || reached[next]) continue;
                reached[next] = true;
                open.Push(next);
            }
        return reached;
    }

    private int NodeUnder(Vector3 p)
    {
        int x = (int)MathF.Round((p.X - originX) / Cell), z = (int)MathF.Round((p.Z - originZ) / Cell);
        if ((uint)x < (uint)columns && (uint)z < (uint)rows)
            for (int node = first[z * columns + x]; node < first[z * columns + x + 1]; node++)
                if (!TooNear(node) && MathF.Abs(floor[node] - p.Y) < NavField.Storey) return node;
        throw new ArgumentException($"There is no free floor at {p}: let the mesh start from an open place inside the door.");
    }

    /// <summary>Where a link is missing and no wall explains it, the floor ends: the place is found by halving.</summary>
    private void FindLedges(bool[] reached)
    {
        var near = new Buckets(this);
        for (int node = 0; node < count; node++)
        {
            if (!reached[node] || wall[node] <= Cell) continue;
            float x = originX + column[node] % columns * Cell, z = originZ + column[node] / columns * Cell;
            for (int k = 0; k < 4; k++)
            {
                float stepX = NavField.StepX[k], stepZ = NavField.StepZ[k], inside = 0, outside = Cell;
                if (links[node * 8 + k] >= 0 || near.CanStand(x + stepX * Cell, z + stepZ * Cell, floor[node])) continue;
                for (int i = 0; i < 6; i++)
                {
                    float middle = (inside + outside) / 2;
                    if (near.CanStand(x + stepX * middle, z + stepZ * middle, floor[node])) inside = middle;
                    else outside = middle;
                }
                if (inside >= wall[node]) continue;
                var end = new Vector2(x + stepX * inside, z + stepZ * inside);
                (wall[node], edge[node]) = (inside, new(end, end));
            }
        }
    }

    /// <summary>Carries each node's nearest edge outward over the links, nearest first.</summary>
    private void SpreadClearance(bool[] reached)
    {
        var open = new PriorityQueue<int, float>();
        for (int node = 0; node < count; node++)
            if (!reached[node]) wall[node] = 0;
            else if (wall[node] < float.MaxValue) open.Enqueue(node, wall[node]);
        while (open.TryDequeue(out int node, out float distance))
        {
            if (distance > wall[node]) continue;
            for (int k = 0; k < 8; k++)
            {
                int next = links[node * 8 + k];
                if (next < 0) continue;
                float there = edge[node].DistanceTo(new(originX + column[next] % columns * Cell, originZ + column[next] / columns * Cell));
                if (there >= wall[next] - 1e-4f || there >= NavField.Reach) continue;
                (wall[next], edge[next]) = (there, edge[node]);
                open.Enqueue(next, there);
            }
        }
    }

    private NavField Keep(bool[] reached)
    {
        var renamed = new int[count];
        int kept = 0;
        for (int node = 0; node < count; node++) renamed[node] = reached[node] ? kept++ : -1;

        var field = new NavField
        {
            OriginX = originX, OriginZ = originZ, Columns = columns, Rows = rows,
            First = new int[first.Length], NodeX = new short[kept], NodeZ = new short[kept],
            Floor = new float[kept], Area = new byte[kept], Built = new float[kept], Links = new int[kept * 8],
        };
        for (int c = 0, node = 0, next = 0; c < first.Length; c++)
        {
            for (; node < first[c]; node++)
                if (reached[node]) next++;
            field.First[c] = next;
        }
        for (int node = 0; node < count; node++)
        {
            int to = renamed[node];
            if (to < 0) continue;
            (field.NodeX[to], field.NodeZ[to]) = ((short)(column[node] % columns), (short)(column[node] / columns));
            (field.Floor[to], field.Area[to], field.Built[to]) = (floor[node], area[node], MathF.Min(wall[node], NavField.Reach));
            for (int k = 0; k < 8; k++) field.Links[to * 8 + k] = links[node * 8 + k] is >= 0 and var link ? renamed[link] : -1;
        }
        return field;
    }

    /// <summary>The triangles by place, eight columns to a side, for asking about single points.</summary>
    private sealed class Buckets
    {
        private readonly NavFieldBuilder builder;
        private readonly Dictionary<(int, int), List<int>> lists = [];

        public Buckets(NavFieldBuilder builder)
        {
            this.builder = builder;
            for (int i = 0; i < builder.triangles.Count; i++)
            {
                var (x0, z0, x1, z1) = builder.ColumnsUnder(builder.triangles[i], 0);
                for (int z = z0 >> 3; z <= z1 >> 3; z++)
                    for (int x = x0 >> 3; x <= x1 >> 3; x++)
                    {
                        if (!lists.TryGetValue((x, z), out var list)) lists[(x, z)] = list = [];
                        list.Add(i);
                    }
            }
        }

        public bool CanStand(float x, float z, float y)
        {
            var place = ((int)((x - builder.originX) / Cell) >> 3, (int)((z - builder.originZ) / Cell) >> 3);
            if (!lists.TryGetValue(place, out var list)) return false;
            float ground = float.MinValue;
            foreach (int i in list)
            {
                if (!builder.triangles[i].HeightAt(x, z, out float height)) continue;
                if (height <= y + NavField.StepHeight) ground = MathF.Max(ground, height);
                else if (height < y + NavField.HeadRoom) return false;
            }
            return ground >= y - NavField.StepHeight;
        }
    }
}
