namespace LastOrders;

/// <summary>What has been said where the player is, and when. It outlasts the night: the next one doesn't begin with the old jokes.</summary>
public static class Hearsay
{
    private const float Fades = 300; // seconds: then a joke may be told again

    private static readonly Dictionary<string, float> told = [];

    static Hearsay() => World.OnFresh(told.Clear);

    public static void Add(SpokenLine line) => told[line.Text] = Time.RealNow;

    public static bool IsNews(SpokenLine line) => Age(line) > Fades;

    /// <summary>
    /// One of these numbers: of a line that hasn't been heard yet or, when all have been, of the half that was heard longest ago. Of two that would
    /// always be the other one.
    /// </summary>
    public static int Pick(List<int> numbers, IReadOnlyList<SpokenLine> lines)
    {
        int[] oldest = [.. numbers.OrderByDescending(n => Age(lines[n]))];
        int unheard = oldest.Count(n => float.IsPositiveInfinity(Age(lines[n])));
        return oldest[Whim.Range(0, unheard > 0 ? unheard : oldest.Length == 2 ? 2 : (oldest.Length + 1) / 2)];
    }

    private static float Age(SpokenLine line) => told.TryGetValue(line.Text, out float at) ? Time.RealNow - at : float.PositiveInfinity;
}
