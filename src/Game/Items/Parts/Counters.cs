using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Counts how often it is switched on, and tells when that is enough, and each time after.</summary>
public class CounterComponent : ItemComponent
{
    public int targetCount = 1;

    /// <summary>Seconds that must lie between two.</summary>
    public float minimumTimeBetweenCounts;

    /// <summary>Guests leave counting to the host.</summary>
    public bool OnlyHostAuthority = true;

    /// <summary>Guests don't count, but still look whether the number is reached.</summary>
    public bool alwaysInvokeThisActionOnClientSide;

    public EventList OnCounterReached = new();

    private float lastCount = float.NegativeInfinity;

    public int CurrentCount { get; private set; }

    public void ResetCount() => CurrentCount = 0;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (OnlyHostAuthority && Conduit.IsGuest)
        {
            if (!alwaysInvokeThisActionOnClientSide) return;
        }
        else if (Time.Now - lastCount < minimumTimeBetweenCounts) return;
        else (lastCount, CurrentCount) = (Time.Now, CurrentCount + 1);
        if (CurrentCount >= targetCount) OnCounterReached.Invoke();
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        ResetCount();
    }
}

/// <summary>Something that is used up bit by bit, and looks it: food, soap, a candle.</summary>
public abstract class ProgressComponent : ItemComponent
{
    /// <summary>Something that happens when it comes to a phase: once, or whenever it is looked at there.</summary>
    public sealed class PhaseEvent
    {
        public bool canReactivated;
        public ActivationEventType? onActivationEventType;
        public EventList phaseEvent = new();

        internal bool alreadyActivated;
    }

    /// <summary>How much goes in a second, of 100, and what is left.</summary>
    public float progressSpeed = 20, currentAmount = 100;

    /// <summary>What is seen of it, from nearly gone to whole.</summary>
    public List<SceneObject> progressPhases = [];

    /// <summary>What happens when it comes to each, in the same order.</summary>
    public List<PhaseEvent> phasesEvents = [];

    private int Phases => Math.Max(phasesEvents.Count, progressPhases.Count);

    public bool GetIsFinished() => currentAmount <= 0;
    public int GetCurrentProgressPhase() => (int)(currentAmount * Phases / 100);

    public void UpdateMeshOverProgress(float value)
    {
        if (GetIsFinished()) return;
        currentAmount -= value;
        ChangeMesh();
        if (GetIsFinished()) Raise(ActivationEventType.OnProgressComplete);
    }

    public void ChangeMesh()
    {
        if (Phases == 0) return;
        int now = Math.Clamp(GetCurrentProgressPhase(), 0, Phases - 1);
        for (int i = 0; i < progressPhases.Count; i++) progressPhases[i].SetActive(i == now && !GetIsFinished());
        if (phasesEvents.ElementAtOrDefault(now) is not { } phase || (phase.alreadyActivated && !phase.canReactivated)) return;
        phase.alreadyActivated = true;
        if (phase.onActivationEventType is { } type) Raise(type);
        phase.phaseEvent.Invoke();
    }
}

/// <summary>Counts how long it has been on, and tells when some times are over.</summary>
public sealed class TimeCounterComponent : ItemComponent
{
    private static readonly ActivationEventType[] crossings = [OnFirstTimeThreshold, OnSecondTimeThreshold, OnThirdTimeThreshold];

    /// <summary>Seconds; the first three that are over are told.</summary>
    public float[] timeThresholds = [];

    /// <summary>Goes on where it was when it is switched on again.</summary>
    public bool continuousCounter;

    private int over;

    public float currentTime { get; private set; }

    public override void ActivateComponent(object? target)
    {
        if (continuousCounter && timeThresholds.Length > 0 && over >= timeThresholds.Length) return;
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        if (!continuousCounter)
        {
            currentTime = 0;
            over = 0;
            Raise(OnTimerReset);
        }
        base.DeactivateComponent(target);
    }

    /// <summary>The others' clocks go on, and they tell.</summary>
    internal override void FindOn()
    {
        SetComponentActivated(true);
        Enabled = false;
    }

    protected override void OnFrame()
    {
        currentTime += Time.Delta;
        while (over < timeThresholds.Length && Passed() > over)
            if (++over <= crossings.Length) Raise(crossings[over - 1]);
    }

    private int Passed()
    {
        int passed = 0;
        foreach (float time in timeThresholds) if (time < currentTime) passed++;
        return passed;
    }
}

/// <summary>Some time after it was switched on, something happens. Switching it on again meanwhile changes nothing.</summary>
public sealed class DelayComponent : ItemComponent
{
    public float delay;

    /// <summary>Only if it is still on by then.</summary>
    public bool breakDelayOnDisabled = true;

    /// <summary>Raised beside <see cref="ItemComponent.ActivationEventType.OnDelayFinished"/>, or, without that, alone.</summary>
    public ActivationEventType? activationEventType;
    public bool invokeItemAction = true;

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

    /// <summary>It has finished for the others, or will: they tell.</summary>
    internal override void FindOn() => SetComponentActivated(true);

    public void BreakRoutine() => _delayCoroutine?.Stop();

    protected override void OnDestroyed() => BreakRoutine();

    private void Finish()
    {
        if (breakDelayOnDisabled && !Enabled) return;
        if (invokeItemAction) Raise(OnDelayFinished, _lastTarget);
        if (activationEventType is { } chosen) Raise(chosen, _lastTarget);
        onDelayFinishedEvents.Invoke();
    }
}

/// <summary>Tick and tock: while it is on, two sets of events take turns.</summary>
public sealed class LoopComponent : ItemComponent
{
    public List<ActivationEventType> onBeginActivationEventList = [], onFinishActivationEventList = [];

    /// <summary>Seconds from the second set to the first, and from the first to the second.</summary>
    public float loopDelayToActive = 1, loopDelayToDeactivate = 1;

    private Routine? _loopCoroutine;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (_loopCoroutine is not { IsDone: false }) _loopCoroutine = Run(Loop());
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        _loopCoroutine?.Stop();
    }

    /// <summary>The others beat the time.</summary>
    internal override void FindOn() => SetComponentActivated(true);

    private IEnumerator<Wait> Loop()
    {
        while (true)
        {
            foreach (var type in onBeginActivationEventList) Raise(type);
            yield return Wait.Seconds(loopDelayToDeactivate);
            foreach (var type in onFinishActivationEventList) Raise(type);
            yield return Wait.Seconds(loopDelayToActive);
        }
    }
}
