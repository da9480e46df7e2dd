namespace LastOrders.Engine;

/// <summary>Where pictures come slowly, drops, splashes and jets make do with fewer particles, until it goes well again.</summary>
public static class Thrift
{
    private const float Look = 2, Slow = 0.028f, Fluent = 0.020f; // seconds: looked at together; of a mean picture
    private const float Share = 0.4f;

    private static float since;
    private static int pictures;

    public static bool IsOn { get; private set; }

    /// <param name="seconds">Since the last picture.</param>
    public static void Tell(float seconds)
    {
        (since, pictures) = (since + seconds, pictures + 1);
        if (since < Look) return;
        float mean = since / pictures;
        IsOn = mean > Slow || (IsOn && mean >= Fluent);
        (since, pictures) = (0, 0);
    }

    /// <summary>Of what costs most: particles that look where they go.</summary>
    internal static float Of(float number, bool isCostly) => IsOn && isCostly ? number * Share : number;
}
