/*
 * Turns the builder's nodes into a NavField of the floor that can be walked to from one place.
 * Flood marks those nodes, FindLedges gives the ones beside a drop an edge, SpreadClearance hands
 * the edges on to nodes farther in, and Keep copies the marked nodes under new numbers. They share
 * wall and edge, a node's distance to its nearest known edge and that edge itself. The order
 * matters: spreading starts from the ledges too, and Keep copies the final distances.
 */
namespace LastOrders.Engine;

internal sealed partial class NavFieldBuilder
{
    /// <summary>
    /// Follows the four straight links alone, so a place joined by nothing but a diagonal isn't
    /// reached. Nodes are marked before they are pushed, so none is pushed twice.
    /// </summary>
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

    /// <summary>
    /// Takes the first node of the column that passes, not the one closest in height. It throws
    /// instead of returning −1, since Flood can't begin without a node.
    /// </summary>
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
            // With an edge known within one cell, a wall may be what cuts the link.
            if (!reached[node] || wall[node] <= Cell) continue;
            float x = originX + column[node] % columns * Cell, z = originZ + column[node] / columns * Cell;
            for (int k = 0; k < 4; k++)
            {
                float stepX = NavField.StepX[k], stepZ = NavField.StepZ[k], inside = 0, outside = Cell;
                // Where one can stand a whole cell farther on, the floor doesn't end and there is
                // nothing to halve.
                if (links[node * 8 + k] >= 0 || near.CanStand(x + stepX * Cell, z + stepZ * Cell, floor[node])) continue;
                // Six halvings leave a gap of 1/64 cell. The place kept is inside, the last one
                // found to bear a walker.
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
        // Nodes still at float.MaxValue know no edge yet and wait for one from a neighbour; the
        // others are the seeds.
        for (int node = 0; node < count; node++)
            if (!reached[node]) wall[node] = 0;
            else if (wall[node] < float.MaxValue) open.Enqueue(node, wall[node]);
        while (open.TryDequeue(out int node, out float distance))
        {
            // A nearer edge has been found since this entry was queued.
            if (distance > wall[node]) continue;
            for (int k = 0; k < 8; k++)
            {
                int next = links[node * 8 + k];
                if (next < 0) continue;
                // Measured straight from the edge to the node, not summed link by link, so the
                // grid's zigzag adds nothing.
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
            // Counts the kept nodes before column c. With first 0, 2, 3 and the middle one of
            // three nodes dropped, First becomes 0, 1, 2.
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
            // A diagonal may lead to a node that Flood never reached; such a link becomes −1.
            for (int k = 0; k < 8; k++) field.Links[to * 8 + k] = links[node * 8 + k] is >= 0 and var link ? renamed[link] : -1;
        }
        // Wall, Clear and Way are still empty here: OpenFrom must fill them before the field is
        // sampled.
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
                        // A triangle is listed in each square it spans, so CanStand needs to look
                        // into one square only.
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
                // From y = 0, a surface at 0.6 is ground, one at 2 blocks, and one at 5.1 is high
                // enough to pass under. With ground at −1 alone the last test fails: the step down
                // is too deep.
                if (height <= y + NavField.StepHeight) ground = MathF.Max(ground, height);
                else if (height < y + NavField.HeadRoom) return false;
            }
            return ground >= y - NavField.StepHeight;
        }
    }
}
