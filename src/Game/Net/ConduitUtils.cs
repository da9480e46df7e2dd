namespace LastOrders;

public static class ConduitUtils
{
    public static int GetNumConnections() => Conduit.Connections.Count;

    private static Task? greeting; // once in a program

    /// <summary>
    /// Does once, behind a loading screen, what else the first friend would make everybody wait for: two
    /// ends of a line greet one another, and everybody whom he could be is built.
    /// </summary>
    public static IEnumerator<Wait> preloadAssets(bool initialDelay)
    {
        if (initialDelay) yield return Wait.Seconds(2);
        if (greeting is null && World.Current.HasWindow) // nobody else would notice, and it takes as long as the machine wants
        {
            greeting = Task.Run(UdpLine.GreetOnce);
            foreach (var figure in ConduitPrefabs.People)
            {
                figure.Build();
                yield return Wait.Frame;
            }
            Session.SayEverythingOnce();
            yield return Until(static () => greeting.IsCompleted, atMost: 1);
        }
        GameGlobeData.preloadDone = true;
    }

    /// <summary>What another peer owes may never come: nobody waits longer than this.</summary>
    /// <param name="atMost">Real seconds.</param>
    public static Wait Until(Func<bool> isSo, float atMost)
    {
        float end = Time.RealNow + atMost;
        return Wait.Until(() => isSo() || Time.RealNow > end);
    }
}
