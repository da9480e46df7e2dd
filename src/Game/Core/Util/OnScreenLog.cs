namespace LastOrders;

/// <summary>The trace lines of the game's flows, kept for whoever wants to know why something happened.</summary>
public static class OnScreenLog
{
    public static void Add(string msg) => Log.Info("Game", msg);
    public static void AddWarning(string msg) => Log.Warn("Game", msg);
    public static void AddError(string msg) => Log.Error("Game", msg);
}
