namespace LastOrders.Engine;

/// <summary>Lamps of a place that are switched and dimmed together. What they light was baked for each group by itself.</summary>
public sealed class LampGroup(string name, Vector3 colour)
{
    public string Name { get; } = name;

    /// <summary>Of their light; linear.</summary>
    public Vector3 Colour { get; } = colour;

    /// <summary>0 is out, 1 as it was baked.</summary>
    public float Level { get; set; } = 1;

    internal Probes? Probes { get; set; }
}
