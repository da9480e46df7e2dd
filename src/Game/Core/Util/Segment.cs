namespace LastOrders;

/// <summary>From one point to another: a forearm, or the way of a fist.</summary>
public readonly record struct Segment(Vector3 a, Vector3 b)
{
    private const float Nothing = 1e-4f; // units²

    public float Length => Vector3.Distance(a, b);

    public Vector3 getClosestPointTo(Vector3 point)
    {
        var way = b - a;
        return way.LengthSquared() < Nothing ? a : a + way * Math.Clamp(Vector3.Dot(point - a, way) / way.LengthSquared(), 0, 1);
    }

    /// <summary>Between the two places where they come closest.</summary>
    public Segment getShortestSegmentTo(Segment other)
    {
        Vector3 mine = b - a, its = other.b - other.a, off = other.a - a;
        float aa = mine.LengthSquared(), ee = its.LengthSquared(), both = Vector3.Dot(mine, its), slant = aa * ee - both * both;
        if (aa < Nothing) return new(a, other.getClosestPointTo(a));
        if (ee < Nothing || slant < Nothing) // side by side: it is at one of the four ends
            return Nearer(Nearer(new(getClosestPointTo(other.a), other.a), new(getClosestPointTo(other.b), other.b)),
                Nearer(new(a, other.getClosestPointTo(a)), new(b, other.getClosestPointTo(b))));
        float along = Math.Clamp((Vector3.Dot(off, mine) * ee - Vector3.Dot(off, its) * both) / slant, 0, 1);
        var there = other.getClosestPointTo(a + mine * along);
        return new(getClosestPointTo(there), there);
    }

    private static Segment Nearer(Segment one, Segment two) => one.Length <= two.Length ? one : two;
}
