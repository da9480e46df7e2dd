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
        var read = new SimBodyData();
        try { read.loadFromFile(Resources.ReadText(actionDataFile), actionDataFile); }
        catch (InvalidDataException broken)
        {
            Log.Warn("Figure", broken.Message);
            read = new SimBodyData(); // half a file is worse than none
        }
        Log.Info("Figure", $"Actions data is {read.getStateCount()}");
        actionsData = read; // only when it is whole: a place reads it on another thread while it is loaded
        return read.getStateCount() > 0 ? read : null;
    }
}
