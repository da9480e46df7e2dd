namespace LastOrders;

/// <summary>Some time after it was switched on, something happens. Switching it on again meanwhile changes nothing.</summary>
public sealed class DelayComponent : ItemComponent
{
    public float delay;

    /// <summary>Only if it is still on by then.</summary>
    public bool breakDelayOnDisabled = true;

    public ActivationEventType activationEventType = ActivationEventType.OnDelayFinished;

    /// <summary>What switched it on is passed along.</summary>
    public bool passTargetForwardOnDelayEnd;

    public EventList onDelayFinishedEvents = new();

    private Routine? _delayCoroutine;
    private object? _lastTarget;

    public override void ActivateComponent(object? target)
    {
        if (passTargetForwardOnDelayEnd) _lastTarget = target;
        base.ActivateComponent(target);
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (_delayCoroutine is not { IsDone: false } && baseItem is { Object.IsActive: true }) _delayCoroutine = baseItem.After(delay, Finish);
        base.ActivateComponent(fromNetwork);
    }

    public override void DeactivateComponent()
    {
        if (breakDelayOnDisabled) BreakRoutine();
        base.DeactivateComponent();
    }

    public void BreakRoutine() => _delayCoroutine?.Stop();

    protected override void OnDestroyed() => BreakRoutine();

    private void Finish()
    {
        if (breakDelayOnDisabled && !Enabled) return;
        Raise(activationEventType, _lastTarget);
        onDelayFinishedEvents.Invoke();
    }
}
