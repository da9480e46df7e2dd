using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>An effect while it lasts on an item: it runs every frame until it has been asked to end and its time is over.</summary>
public abstract class EffectInstance(BaseItem? instigator, EffectData data)
{
    private Routine? life;
    private bool effectEndRequested;
    private float endRequestTime;

    public EffectData EffectData { get; } = data;

    /// <summary>The item that gave it to the other.</summary>
    public BaseItem? Instigator { get; } = instigator;

    public BaseItem? targetItem { get; private set; }

    public void ActivateEffect(BaseItem item)
    {
        targetItem = item;
        item.InvokeItemAction(OnPropertyEffectActivated);
        OnActivate();
        life = item.Run(Last(item));
    }

    /// <summary>It ends when its time is over.</summary>
    public void DeactivateEffect() => (effectEndRequested, endRequestTime) = (true, Time.Now);

    protected virtual void OnActivate() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnDeactivate() { }

    protected virtual bool IsEffectDone() =>
        effectEndRequested && (!EffectData.persistAfterEffectRemoved || Time.Now > endRequestTime + EffectData.timeToPersist);

    private IEnumerator<Wait> Last(BaseItem item)
    {
        while (!IsEffectDone())
        {
            OnUpdate();
            yield return Wait.Frame;
        }
        item.InvokeItemAction(OnPropertyEffectDeactivated);
        OnDeactivate();
    }
}
