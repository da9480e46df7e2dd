namespace LastOrders;

/// <summary>What makes a body other than everybody's: its weight, and segments that are boxes instead of capsules.</summary>
/// <param name="Weight">Times a person's.</param>
public sealed record Physique(float Weight = 1)
{
    /// <summary>By the segment's name, or by that of both sides ("Hand"): size and middle in the bone's space, y along it.</summary>
    public IReadOnlyDictionary<string, (Vector3 Size, Vector3 Middle)> Boxes { get; init; } = new Dictionary<string, (Vector3, Vector3)>();
}
