namespace LastOrders.Engine;

/// <summary>Cuts everything open at a height, to look into a place from above. One value for all that is drawn.</summary>
public static class ClippingPlane
{
    /// <summary>Nothing is drawn above it; null leaves everything whole.</summary>
    public static float? Height { get; set; }

    internal static Vector4 Plane => Height is { } height ? new(0, -1, 0, height) : new(0, 0, 0, 1);
}
