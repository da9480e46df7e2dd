namespace LastOrders;

/// <summary>A controller file that is read when somebody first asks for it, and then shared.</summary>
public sealed class BipedalActionsObject
{
    /// <summary>Below the assets.</summary>
    public string actionDataFile = "";

    private SimBodyData actionsData = new();

    public SimBodyData LoadActionData()
    {
        if (actionsData.getStateCount() > 0) return actionsData;
        actionsData = new SimBodyData();
        actionsData.loadFromFile(Resources.ReadText(actionDataFile), actionDataFile);
        Log.Info("Figure", $"Actions data is{actionsData.getStateCount()}");
        return actionsData;
    }
}
