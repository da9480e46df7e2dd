/*
 * Keeps the field's clearances up to date while obstacles come and go. Put and Take change the
 * list of standing footprints, and Refresh then measures the nodes round the changed one again,
 * from their built clearance and the whole list. Obstacles that hold lower Wall as well as Clear,
 * so Way is worked out anew for them.
 */
namespace LastOrders.Engine;

/// <summary>What an obstacle covers of the ground plan: a turned box with round edges; without half sizes a disc.</summary>
internal readonly record struct NavFootprint(Vector3 At, float Radius, Vector2 HalfSize = default, float Yaw = 0, bool Holds = false)
{
    public float Extent => Radius + HalfSize.Length();

    public float DistanceTo(float x, float z)
    {
        float dx = x - At.X, dz = z - At.Z;
        var (sin, cos) = MathF.SinCos(Yaw);
        float beyondX = MathF.Max(0, MathF.Abs(dx * cos - dz * sin) - HalfSize.X);
        float beyondZ = MathF.Max(0, MathF.Abs(dx * sin + dz * cos) - HalfSize.Y);
        // 0 inside and on the rim. With half sizes 1 and 0.5, radius 0.1 and no yaw, a point 2
        // along x lies 1 beyond the box, so 0.9 away.
        return MathF.Max(0, MathF.Sqrt(beyondX * beyondX + beyondZ * beyondZ) - Radius);
    }
}

internal sealed partial class NavField
{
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
        // Found by value: it must equal what was put in. Without a match Version stays as it is.
        if (standing.Remove(obstacle)) Refresh(obstacle);
    }

    /// <summary>Measures the nodes round a changed obstacle afresh.</summary>
    private void Refresh(NavFootprint changed)
    {
        Version++;
        // Farther out the obstacle changes nothing, as built clearances are capped at Reach.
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
        // Starts from Built, not from the last result, or room would never grow back after Take.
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
