namespace LastOrders.Engine;

/// <summary>Chooses the few that a picture has room for.</summary>
internal static class Nearest
{
    /// <summary>Fills the list with those nearest to a point, the nearest first.</summary>
    public static void Choose<T>(List<T> from, Vector3 point, List<T> chosen, int most, Predicate<T> counts) where T : Component
    {
        chosen.Clear();
        foreach (var one in from)
        {
            if (!counts(one)) continue;
            float distance = Vector3.DistanceSquared(one.Object.Position, point);
            int at = chosen.Count;
            while (at > 0 && Vector3.DistanceSquared(chosen[at - 1].Object.Position, point) > distance) at--;
            if (at == most) continue;
            if (chosen.Count == most) chosen.RemoveAt(most - 1);
            chosen.Insert(at, one);
        }
    }
}
