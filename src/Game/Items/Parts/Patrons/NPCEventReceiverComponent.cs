namespace LastOrders;

/// <summary>Lets its item answer to what one patron goes through, or only names him to the item's other components.</summary>
public sealed class NPCEventReceiverComponent : BaseNPCItemComponent
{
    /// <summary>Otherwise the item is told at once, whenever this is switched on.</summary>
    public bool useEnemyEvents = true;

    /// <summary>Its place in the patron's list.</summary>
    public int EventToBindTo;

    /// <summary>So often it is passed on; 0 for ever.</summary>
    public int maxCalls;

    /// <summary>The event that the item hears then, with the patron as what it is about.</summary>
    public required ActivationEventType eventToCall;

    private int _currentCalls;

    protected override void OnActivateEnemyReady()
    {
        if (useEnemyEvents) EnemyBip!.EnemyEvents[EventToBindTo].Add(OnNPCEvent);
        else OnNPCEvent();
    }

    protected override void OnAlreadyHaveEnemyBip() => OnNPCEvent();

    private void OnNPCEvent()
    {
        if (EnemyBip.OrNull() is not { } who) return;
        if (useEnemyEvents && ++_currentCalls == maxCalls) who.EnemyEvents[EventToBindTo].Remove(OnNPCEvent);
        Raise(eventToCall, new[] { who.Object });
    }
}
