namespace LastOrders;

/// <summary>
/// A hard blow of the player's holds the picture for an instant, when the struck head has just begun to give way: fist and face stay
/// together for as long as an eye needs.
/// </summary>
public static class HitStop
{
    private const float FromImpulse = 130, Heaviest = 330; // N·s: a jab has less than the first, a chair as much as the second
    private const float Shortest = 0.05f, Longest = 0.08f; // real seconds
    private const float Still = 0.02f;                     // of the usual pace; nobody else chooses this one, so it's known for the own

    /// <summary>In company the others fight on, and so does the clock.</summary>
    public static void After(HitFeedback blow)
    {
        float weight = (blow.force.Length() - FromImpulse) / (Heaviest - FromImpulse);
        if (blow.isBlocked || weight < 0 || Time.Scale != 1 || !GameManager.IsByHimself || GameManager.instance.OrNull() is not { } night) return;
        night.Run(Hold(float.Lerp(Shortest, Longest, MathF.Min(1, weight))));
    }

    private static IEnumerator<Wait> Hold(float seconds)
    {
        yield return Wait.Step;
        if (Time.Scale != 1) yield break;
        Time.Scale = Still;
        yield return Wait.RealSeconds(seconds);
        if (Time.Scale == Still) Time.Scale = 1;
    }
}
