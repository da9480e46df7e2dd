namespace LastOrders;

/// <summary>Makes things happen to many items at once: lamps that go on and off together, one toy out of ten that begins to dance.</summary>
public sealed class BaseItemEventController : Component
{
    public enum ControllerType { Everything, Random }

    /// <summary>Items with this number join by themselves.</summary>
    public int id;

    public List<BaseItem> baseItems = [];

    /// <summary>The events that the chosen items hear, and those that the same ones hear when their time is over.</summary>
    public List<ItemComponent.ActivationEventType> onBeginActivationEventList = [], onFinishActivationEventList = [];

    public ControllerType controllerType;

    /// <summary>Of <see cref="ControllerType.Random"/>, each time.</summary>
    public int baseItemAmountPerTick = 1;

    public bool loop, startActive = true;

    /// <summary>Seconds before each beginning, and from there to its end.</summary>
    public float loopDelayToActive = 1, loopDelayToDeactivate = 1;

    public bool canAddBaseItemAfterRemove;

    /// <summary>After the first time it happens only this often, of a hundred times.</summary>
    public bool chanceToFail;
    public int failChance = 1;

    /// <summary>With each beginning comes a new number, by which others choose: which tune, which colour.</summary>
    public bool generateRandomIndex;
    public int randomIndexLength = 15;

    /// <summary>Guests hear of it from the items.</summary>
    public bool onlyHost = true;

    private readonly HashSet<BaseItem> _removedBaseItems = [];
    private List<BaseItem> _currentReceivedBaseItems = [];
    private Routine? _loopCoroutine;
    private bool _sendedOnce;
    private int _randomIndex;

    public int GetRandomIndex() => _randomIndex;

    protected override void OnStart()
    {
        if (onlyHost && Conduit.IsGuest) return;
        GameManager.instance.OrNull()?.ItemControllers.AddBaseItemEventController(this);
        if (loop && startActive) After(0, StartLoop);
    }

    public void StartLoop()
    {
        if (loop && _loopCoroutine is null) _loopCoroutine = Run(Loop());
    }

    public bool IsLooping => _loopCoroutine is { IsDone: false };

    /// <summary>Items that have heard the first events don't hear the last ones by themselves any more.</summary>
    public void StopLoop()
    {
        _loopCoroutine?.Stop();
        _loopCoroutine = null;
    }

    public void AddBaseItem(BaseItem baseItem)
    {
        if (!baseItems.Contains(baseItem) && (canAddBaseItemAfterRemove || !_removedBaseItems.Contains(baseItem))) baseItems.Add(baseItem);
    }

    public void RemoveBaseItem(BaseItem baseItem)
    {
        _removedBaseItems.Add(baseItem);
        baseItems.Remove(baseItem);
    }

    public void SendManualActivationEvent(bool onBegin) => SendActivationEvent(onBegin);

    /// <summary>To all of them; the end goes to those that had a beginning.</summary>
    public void SendActivationEvent(bool begin)
    {
        if (!begin)
        {
            Tell(_currentReceivedBaseItems, onFinishActivationEventList);
            _currentReceivedBaseItems = [];
            return;
        }
        if (generateRandomIndex) ThingDeeds.SendRandomIndex(_randomIndex = Chance.Range(0, randomIndexLength));
        if (chanceToFail && _sendedOnce && Chance.Range(0, 100) > failChance) return;
        _sendedOnce = true;
        _currentReceivedBaseItems = [.. baseItems];
        Tell(_currentReceivedBaseItems, onBeginActivationEventList);
    }

    /// <summary>To some, whichever.</summary>
    public void SendActivationEvent(int amount)
    {
        List<BaseItem> left = [.. baseItems];
        _currentReceivedBaseItems = [];
        while (amount-- > 0 && left.Count > 0)
        {
            var chosen = Chance.Pick(left);
            left.Remove(chosen);
            _currentReceivedBaseItems.Add(chosen);
        }
        Tell(_currentReceivedBaseItems, onBeginActivationEventList);
    }

    private IEnumerator<Wait> Loop()
    {
        while (true)
        {
            yield return Wait.Seconds(loopDelayToActive);
            if (controllerType == ControllerType.Random) SendActivationEvent(baseItemAmountPerTick);
            else SendActivationEvent(true);
            yield return Wait.Seconds(loopDelayToDeactivate);
            SendActivationEvent(false);
        }
    }

    private static void Tell(List<BaseItem> items, List<ItemComponent.ActivationEventType> events)
    {
        foreach (var item in items)
            foreach (var type in events)
                if (item.Exists()) item.InvokeItemAction(type);
    }
}
