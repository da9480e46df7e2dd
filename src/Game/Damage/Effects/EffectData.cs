using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>What makes an item open to an effect. Effects and filters ask for the very same one, so there is one of each.</summary>
public class BaseItemProperty;

/// <summary>Something that one item can do to another for a while.</summary>
public abstract class EffectData
{
    /// <summary>It takes hold of items with one of these.</summary>
    public BaseItemProperty[] InteractiveProperties = [];

    public bool canApplyWhileGrabbed;

    /// <summary>It lasts for some seconds more after it was taken away.</summary>
    public bool persistAfterEffectRemoved;
    public float timeToPersist = 3;

    public bool InteractsWithProperty(BaseItemProperty property) => InteractiveProperties.Contains(property);

    public abstract EffectInstance GetNewEffectInstance(BaseItem? owner);

    /// <summary>For whoever wants to do it to this one: the same again where that one has it already and can't have it twice.</summary>
    internal virtual EffectInstance InstanceFor(IItem item, BaseItem? owner) => GetNewEffectInstance(owner);
}

/// <summary>An effect while it lasts on a loose thing of either kind: it runs until it has been asked to end, and its time is over.</summary>
public abstract class EffectInstance(BaseItem? instigator, EffectData data)
{
    private Routine? life;
    private int givers;
    private float endRequestTime;

    public EffectData EffectData { get; } = data;

    /// <summary>The item that gave it to the other.</summary>
    public BaseItem? Instigator { get; } = instigator;

    public IItem? targetItem { get; private set; }
    public bool IsRunning => life is { IsDone: false };

    /// <summary>Once for each property that it acts on.</summary>
    public void TakeHoldOf(IItem item)
    {
        foreach (var property in item.properties)
        {
            if (!EffectData.InteractsWithProperty(property)) continue;
            (item as BaseItem)?.InvokeItemAction(OnPropertyInstigatorActivated);
            ActivateEffect(item);
        }
    }

    public void ActivateEffect(IItem item)
    {
        givers++;
        if (IsRunning) return;
        targetItem = item;
        (item as BaseItem)?.InvokeItemAction(OnPropertyEffectActivated);
        OnActivate();
        life = ((Component)item).Run(Last(item));
    }

    /// <summary>It ends when its time is over. If several have given it, the last one counts.</summary>
    public void DeactivateEffect()
    {
        if (givers > 0) givers--;
        endRequestTime = Time.Now;
    }

    /// <summary>Ends it at once, and tells nobody.</summary>
    public void StopEffect()
    {
        if (!IsRunning) return;
        life!.Stop();
        givers = 0;
        OnDeactivate();
    }

    /// <summary>From one update to the next: whoever pushes bodies does it once a step.</summary>
    protected virtual Wait Tick => Wait.Frame;

    protected virtual void OnActivate() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnDeactivate() { }

    protected virtual bool IsEffectDone() =>
        givers == 0 && (!EffectData.persistAfterEffectRemoved || Time.Now > endRequestTime + EffectData.timeToPersist);

    private IEnumerator<Wait> Last(IItem item)
    {
        while (!IsEffectDone())
        {
            OnUpdate();
            yield return Tick;
        }
        givers = 0;
        (item as BaseItem)?.InvokeItemAction(OnPropertyEffectDeactivated);
        OnDeactivate();
    }
}
