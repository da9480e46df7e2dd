namespace LastOrders;

/// <summary>Counts how often it is switched on, and tells when that is enough, and each time after.</summary>
public class CounterComponent : ItemComponent
{
    public int targetCount = 1;

    /// <summary>Seconds that must lie between two.</summary>
    public float minimumTimeBetweenCounts;

    /// <summary>Guests leave counting to the host.</summary>
    public bool OnlyHostAuthority = true;

    public EventList OnCounterReached = new();

    private float lastCount = float.NegativeInfinity;

    public int CurrentCount { get; private set; }

    public void ResetCount() => CurrentCount = 0;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if ((OnlyHostAuthority && IsGuest) || Time.Now - lastCount < minimumTimeBetweenCounts) return;
        lastCount = Time.Now;
        if (++CurrentCount >= targetCount) OnCounterReached.Invoke();
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        ResetCount();
    }
}
