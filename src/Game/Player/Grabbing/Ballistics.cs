namespace LastOrders;

/// <summary>How things fly that nothing but gravity pulls.</summary>
public static class Ballistics
{
    /// <summary>The flat and the high way to throw something to a point at this speed. False when it can't get there.</summary>
    public static bool LaunchVelocities(Vector3 from, Vector3 to, float speed, out Vector3 low, out Vector3 high)
    {
        low = high = default;
        var way = to - from;
        var level = way with { Y = 0 };
        float x = level.Length(), y = way.Y, g = Physics.Gravity, square = speed * speed;
        float root = square * square - g * (g * x * x + 2 * y * square);
        if (x < 1e-4f || root < 0) return false;
        low = At((square - MathF.Sqrt(root)) / (g * x));
        high = At((square + MathF.Sqrt(root)) / (g * x));
        return true;

        Vector3 At(float slope) => (level / x + Vector3.UnitY * slope) * (speed / MathF.Sqrt(1 + slope * slope));
    }

    /// <summary>Up over both ends and down onto the goal.</summary>
    /// <param name="above">Units by which it rises over the higher one.</param>
    public static Vector3 Lob(Vector3 from, Vector3 to, float above)
    {
        float g = Physics.Gravity, top = Math.Max(from.Y, to.Y) + above, up = MathF.Sqrt(2 * g * (top - from.Y));
        return ((to - from) with { Y = 0 }) / (up / g + MathF.Sqrt(2 * (top - to.Y) / g)) + Vector3.UnitY * up;
    }

    /// <summary>Where it is after so many seconds.</summary>
    public static Vector3 At(Vector3 from, Vector3 velocity, float seconds) =>
        from + velocity * seconds - Vector3.UnitY * (Physics.Gravity * seconds * seconds / 2);

    /// <summary>Points of the way, evenly spread in time, until it has covered this distance over the floor.</summary>
    public static Vector3[] Path(Vector3 from, Vector3 velocity, float distance, int points)
    {
        float end = distance / Math.Max((velocity with { Y = 0 }).Length(), 0.1f);
        var path = new Vector3[points];
        for (int i = 0; i < points; i++)
        {
            path[i] = At(from, velocity, end * i / (points - 1));
        }
        return path;
    }

    public static bool FirstHit(IReadOnlyList<Vector3> path, uint layers, out RayHit hit)
    {
        hit = default;
        for (int i = 1; i < path.Count; i++)
            if (Physics.Line(path[i - 1], path[i], out hit, layers)) return true;
        return false;
    }
}
