namespace LastOrders;

/// <summary>How fast something moves, judged from where it was.</summary>
public static partial class ZUPUtils
{
    /// <summary>Below this, a turn is too small to be measured: 1 - 2^-11.</summary>
    private const float AlmostStill = 0.99951171875f;

    public static Vector3 GetTransformVelocity(Vector3 thisFramePosition, Vector3 previousFramePosition, float dt) =>
        (thisFramePosition - previousFramePosition) / dt;

    /// <summary>Radians a second about each axis.</summary>
    public static Vector3 GetTransformAngularVelocity(Quaternion previousFrameRotation, Quaternion thisFrameRotation, float dt)
    {
        var turn = thisFrameRotation * Quaternion.Inverse(previousFrameRotation);
        float w = MathF.Abs(turn.W);
        if (!(w <= AlmostStill)) return Vector3.Zero;
        float half = MathF.Acos(w);
        var velocity = new Vector3(turn.X, turn.Y, turn.Z) * (2 * half / (MathF.Sin(half) * dt)) * (turn.W < 0 ? -1 : 1);
        return float.IsNaN(velocity.X + velocity.Y + velocity.Z) ? Vector3.Zero : velocity;
    }

    /// <summary>The slope of the straight line that fits the points best: over times and positions, the speed.</summary>
    public static Vector3 GetPredictedVariation(IReadOnlyList<float> xVals, IReadOnlyList<Vector3> yVals, int inclusiveStart, int exclusiveEnd)
    {
        int n = exclusiveEnd - inclusiveStart;
        float sumX = 0, sumXX = 0;
        Vector3 sumY = default, sumXY = default;
        for (int i = inclusiveStart; i < exclusiveEnd; i++)
        {
            float x = xVals[i] - xVals[inclusiveStart]; // late in a night, squares of plain times would drown the differences
            sumX += x;
            sumXX += x * x;
            sumY += yVals[i];
            sumXY += x * yVals[i];
        }
        return (sumXY - sumX * sumY / n) / (sumXX - sumX * sumX / n);
    }
}
