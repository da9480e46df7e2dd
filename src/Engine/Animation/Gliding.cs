namespace LastOrders.Engine;

/// <summary>How far something is off its place, on its way to a goal that may change: without a jolt, and never past it.</summary>
internal struct Gliding
{
    private Vector3 way, speed;

    /// <param name="quickness">A second.</param>
    public Vector3 Toward(Vector3 goal, float quickness, float passed)
    {
        if (goal == Vector3.Zero && way.LengthSquared() < 1e-6f) return way = speed = default;
        var pull = (speed + (way - goal) * quickness) * passed;
        float left = MathF.Exp(-quickness * passed);
        (way, speed) = (goal + (way - goal + pull) * left, (speed - pull * quickness) * left);
        return way;
    }
}
