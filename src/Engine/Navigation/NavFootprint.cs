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
        return MathF.Max(0, MathF.Sqrt(beyondX * beyondX + beyondZ * beyondZ) - Radius);
    }
}

