namespace LastOrders;

/// <summary>A straight line between two points.</summary>
public readonly record struct Segment(Vector3 a, Vector3 b)
{
    private const float Nothing = 0.0001f;

    public Vector3 getClosestPointTo(Vector3 c)
    {
        var way = b - a;
        float length = way.LengthSquared();
        return length < Nothing ? a : a + way * Math.Clamp(Vector3.Dot(c - a, way) / length, 0, 1);
    }

    /// <summary>From the point here that comes nearest to the other line, to the point there.</summary>
    public Segment getShortestSegmentTo(Segment other)
    {
        var (own, its, apart) = (b - a, other.b - other.a, other.a - a);
        float ownLength = own.LengthSquared(), itsLength = its.LengthSquared();
        if (ownLength < Nothing) return new(a, other.getClosestPointTo(a));
        if (itsLength < Nothing) return new(getClosestPointTo(other.a), other.a);

        float across = Vector3.Dot(own, its), along = Vector3.Dot(apart, own);
        float slant = ownLength * itsLength - across * across;
        float share = MathF.Abs(slant) < Nothing
            ? (Math.Clamp(along / ownLength, 0, 1) + Math.Clamp(Vector3.Dot(other.b - a, own) / ownLength, 0, 1)) / 2 // side by side: the middle
            : Math.Clamp((along * itsLength - across * Vector3.Dot(apart, its)) / slant, 0, 1);
        var point = a + own * share;
        return new(point, other.getClosestPointTo(point));
    }
}
