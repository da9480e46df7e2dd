using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Counts how long it has been on, and tells when some times are over.</summary>
public sealed class TimeCounterComponent : ItemComponent
{
    private static readonly ActivationEventType[] crossings = [OnFirstTimeThreshold, OnSecondTimeThreshold, OnThirdTimeThreshold];

    /// <summary>Seconds; the first three that are over are told.</summary>
    public float[] timeThresholds = [];

    /// <summary>Goes on where it was when it is switched on again.</summary>
    public bool continuousCounter;

    private readonly HashSet<float> over = [];

    public float currentTime { get; private set; }

    public override void ActivateComponent(object? target)
    {
        if (continuousCounter && timeThresholds.Length > 0 && over.Contains(timeThresholds[^1])) return;
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        if (!continuousCounter)
        {
            currentTime = 0;
            over.Clear();
            Raise(OnTimerReset);
        }
        base.DeactivateComponent(target);
    }

    protected override void OnFrame()
    {
        currentTime += Time.Delta;
        foreach (float time in timeThresholds)
            if (time < currentTime && over.Add(time) && over.Count <= crossings.Length) Raise(crossings[over.Count - 1]);
    }
}
