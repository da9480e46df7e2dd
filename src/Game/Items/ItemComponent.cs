namespace LastOrders;

/// <summary>
/// One ability of an item, switched on and off by its events. It gets frames and steps only while it is on. Activating it again
/// counts, and tells its listeners, again.
/// </summary>
public abstract class ItemComponent : Component
{
    /// <summary>Everything that can happen to an item. Content and peers name an event by its number: none ever moves.</summary>
    public enum ActivationEventType
    {
        OnGrab, OnDrop, OnTakeDamage, OnBreak, OnCauseDamage, OnGunTriggerStart, OnGunTriggerEnd, OnAmmoEnd, OnActivationAngleEnter,
        OnActivationAngleExit, OnCollisionTriggerEnter, OnCollisionTriggerExit, OnStart, OnShakeObjectBegin, OnCollisionEnter, OnCollisionExit,
        OnFirstTimeThreshold, OnSecondTimeThreshold, OnThirdTimeThreshold, OnShakeObjectEnd, OnTriggerActivationsEnd, OnDelayFinished,
        OnAttacherJoin, OnAttacherBreak, OnTimerReset, OnDestroy, OnMovementBegin, OnMovementEnd, OnPropertyEffectActivated,
        OnPropertyEffectDeactivated, OnPropertyInstigatorActivated, OnProgressComplete, OnEnemyFinishedEating, OnSnapBegin, OnSnapEnd,
        OnGameStart, OnGameWin, OnGameLose, OnGameReset, OnFourthTimeThreshold, OnFifthTimeThreshold, OnSixthTimeThreshold,
        OnCustomActionOne, OnCustomActionTwo, OnCustomActionThree, OnCustomActionFour, OnCustomActionFive, OnCustomActionSix,
        OnCustomActionSeven, OnCustomActionEight, OnCustomActionNine, OnCustomActionTen, OnCustomActionEleven, OnCustomActionTwelve,
        OnCustomActionThirdTeen, OnCustomActionFourTeen, OnCustomActionFifTeen, OnCustomActionSixTeen, OnCustomActionSevenTeen,
        OnCustomActionEightTeen, OnCustomActionTwenty,
    }

    public BaseItem? baseItem;

    /// <summary>Events of the item that switch it on and off. <see cref="ActivationEventType.OnStart"/> is its own first frame.</summary>
    public List<ActivationEventType> activationEventList = [], deactivationEventList = [];

    public EventList activateEvents = new(), deactivateEvents = new();

    public int Activations { get; private set; }
    public int Deactivations { get; private set; }
    public bool isActivated { get; private set; }

    protected override void OnCreated()
    {
        baseItem ??= Object.GetAbove<BaseItem>();
        SetComponentActivated(activationEventList.Contains(ActivationEventType.OnStart));
        if (baseItem is null) return;
        foreach (var type in activationEventList) baseItem.Event(type).Add(ActivateComponent);
        foreach (var type in deactivationEventList) baseItem.Event(type).Add(DeactivateComponent);
    }

    protected override void OnStart()
    {
        if (activationEventList.Contains(ActivationEventType.OnStart)) ActivateComponent(false);
        if (deactivationEventList.Contains(ActivationEventType.OnStart)) DeactivateComponent(false);
    }

    /// <param name="target">What the event is about.</param>
    public virtual void ActivateComponent(object? target) => ActivateComponent(false);

    /// <inheritdoc cref="ActivateComponent(object?)"/>
    public virtual void DeactivateComponent(object? target) => DeactivateComponent(false);

    public virtual void ActivateComponent(bool fromNetwork)
    {
        Activations++;
        SetComponentActivated(true);
        activateEvents.Invoke();
    }

    public virtual void DeactivateComponent(bool fromNetwork)
    {
        if (!isActivated) return;
        Deactivations++;
        SetComponentActivated(false);
        deactivateEvents.Invoke();
    }

    /// <summary>Without counting or telling anybody.</summary>
    public void SetComponentActivated(bool val) => Enabled = isActivated = val;
}
