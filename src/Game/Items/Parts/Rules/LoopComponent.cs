namespace LastOrders;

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
