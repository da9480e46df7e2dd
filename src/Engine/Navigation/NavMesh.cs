namespace LastOrders.Engine;

/// <summary>The walkable floor of the present venue.</summary>
public static class NavMesh
{
    public const uint AllAreas = uint.MaxValue;

    /// <summary>Areas 0, 1, 2, 3 and 5: where a player may go.</summary>
    public const uint Walkable = 47;

    /// <summary>The nearest point of the floor within a distance.</summary>
    public static bool Nearest(Vector3 point, float within, out Vector3 found, uint areas = AllAreas)
    {
        found = point;
        return true;
    }
}
