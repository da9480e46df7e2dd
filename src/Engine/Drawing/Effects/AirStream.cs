namespace LastOrders.Engine;

/// <summary>Air that moves along its forward axis: smoke goes with it.</summary>
public sealed class AirStream : Component
{
    /// <summary>Units, and units a second where it begins.</summary>
    public float reach = 5, speed = 8;

    private const float Mouth = 0.5f, Widens = 0.35f, Fades = 0.7f; // units; units in a unit; of its speed at the end

    private static readonly List<AirStream> known = [];

    static AirStream() => World.OnFresh(known.Clear);

    /// <summary>Units a second, of all streams together.</summary>
    public static Vector3 At(Vector3 place)
    {
        var all = Vector3.Zero;
        foreach (var stream in known) all += stream.Here(place);
        return all;
    }

    /// <summary>Of this one alone.</summary>
    public Vector3 Here(Vector3 place)
    {
        var (way, ahead) = (place - Object.Position, Object.Forward);
        float along = Vector3.Dot(way, ahead);
        if (along < 0 || along > reach || (way - ahead * along).Length() > Mouth + along * Widens) return default;
        return ahead * (speed * (1 - Fades * along / reach));
    }

    internal static bool Blows => known.Count > 0;

    protected override void OnEnabled() => known.Add(this);
    protected override void OnDisabled() => known.Remove(this);
}
