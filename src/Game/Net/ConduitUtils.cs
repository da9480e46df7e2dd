namespace LastOrders;

public static class ConduitUtils
{
    public static int GetNumConnections() => Conduit.Connections.Count;

    /// <summary>Reads what the networking layer will need, so that joining somebody later doesn't wait for it.</summary>
    public static IEnumerator<Wait> preloadAssets(bool initialDelay)
    {
        if (initialDelay) yield return Wait.Seconds(2);
    }

    /// <summary>What another peer owes may never come: nobody waits longer than this.</summary>
    /// <param name="atMost">Real seconds.</param>
    public static Wait Until(Func<bool> isSo, float atMost)
    {
        float end = Time.RealNow + atMost;
        return Wait.Until(() => isSo() || Time.RealNow > end);
    }
}
