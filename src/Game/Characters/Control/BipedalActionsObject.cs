namespace LastOrders;

/// <summary>The movement file of people who have muscles of their own. It is read when the first of them comes, and shared.</summary>
public sealed class BipedalActionsObject
{
    private readonly string actionDataFile;
    private SimBodyData? actionsData;

    /// <param name="file">Below assets: "controllers/drunk.txt".</param>
    public BipedalActionsObject(string file)
    {
        actionDataFile = file;
        World.OnFresh(() => actionsData = null);
    }

    /// <returns>Null when it can't be read: then he moves like everybody else.</returns>
    public SimBodyData? LoadActionData()
    {
        if (actionsData is { } known) return known.getStateCount() > 0 ? known : null;
        actionsData = new SimBodyData();
        try { actionsData.loadFromFile(Resources.ReadText(actionDataFile), actionDataFile); }
        catch (InvalidDataException broken)
        {
            Log.Warn("Figure", broken.Message);
            actionsData = new SimBodyData(); // half a file is worse than none
        }
        Log.Info("Figure", $"Actions data is {actionsData.getStateCount()}");
        return actionsData.getStateCount() > 0 ? actionsData : null;
    }
}
