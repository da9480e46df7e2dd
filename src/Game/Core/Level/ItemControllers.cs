namespace LastOrders;

/// <summary>Items that act together find each other by the number of their controller.</summary>
public sealed class ItemControllers
{
    private readonly List<BaseItemEventController> baseItemEventControllers = [];

    public void AddBaseItemEventController(BaseItemEventController controller)
    {
        if (!baseItemEventControllers.Contains(controller)) baseItemEventControllers.Add(controller);
    }

    public void AddBaseItemInController(BaseItem baseItem, int id, bool value)
    {
        foreach (var controller in Controllers(id))
            if (value) controller.AddBaseItem(baseItem);
            else controller.RemoveBaseItem(baseItem);
    }

    public void SendEventToController(int id, bool onBegin)
    {
        foreach (var controller in Controllers(id)) controller.SendManualActivationEvent(onBegin);
    }

    /// <summary>What the host's controller has drawn, for guests.</summary>
    public int Told { get; set; } = -1;

    /// <returns>-1 when there is no such controller, here or at the host's.</returns>
    public int GetRandomIndexFromController(int id) => Controllers(id).FirstOrDefault()?.GetRandomIndex() ?? Told;

    private IEnumerable<BaseItemEventController> Controllers(int id) => baseItemEventControllers.Where(c => c.Exists() && c.id == id);
}
