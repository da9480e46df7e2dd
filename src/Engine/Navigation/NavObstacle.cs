namespace LastOrders.Engine;

/// <summary>
/// Something that can be moved or switched off and is walked round while it stands: a chair, a taken place, a shut door.
/// While its object moves it is nobody's obstacle; half a second after it came to rest it is one again.
/// </summary>
public sealed class NavObstacle : Component
{
    private const float Rest = 0.5f; // seconds

    private (NavField Field, NavFootprint Footprint)? placed;
    private Vector3 seenAt;
    private float still;

    /// <summary>Must be as large as what stands there, or paths graze it and walkers hang on it.</summary>
    public float Radius { get; set; } = 0.8f;

    /// <summary>Half the width and depth of a box; without it the obstacle is a disc.</summary>
    public Vector2 HalfSize { get; set; }

    /// <summary>Nobody gets through, whatever it costs. Others are pushed past when there is no way round.</summary>
    public bool Holds { get; set; }

    protected override void OnEnabled()
    {
        seenAt = Object.Position;
        Put();
    }

    protected override void OnFrame()
    {
        var at = Object.Position;
        if (Vector3.DistanceSquared(at, seenAt) > 0.05f * 0.05f)
        {
            seenAt = at;
            still = 0;
            Take();
        }
        else if (placed?.Field != World.Current.Crowd.Field && (still += Time.Delta) >= Rest) Put();
    }

    protected override void OnDisabled() => Take();

    private void Put()
    {
        Take();
        if (World.Current.Crowd.Field is not { } floor) return;
        placed = (floor, new(Object.Position, Radius, HalfSize, Yaw.Of(Object.Forward), Holds));
        floor.Put(placed.Value.Footprint);
    }

    private void Take()
    {
        placed?.Field.Take(placed.Value.Footprint);
        placed = null;
    }
}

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
