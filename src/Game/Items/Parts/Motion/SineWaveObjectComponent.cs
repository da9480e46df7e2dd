namespace LastOrders;

/// <summary>Swims in a <see cref="SineWavePhysicsArea"/>, and tells once when it has been out of any for a while.</summary>
public sealed class SineWaveObjectComponent : ItemComponent
{
    public float timeOut = 5;
    public EventList onLeaveAreaTimeOut = new();

    private SineWavePhysicsArea? area;
    private Routine? _timeOutCoroutine;
    private bool wasTold;

    public bool IsHeld => baseItem?.IsGrabbed() == true;

    /// <summary>Switching it on takes it out of the water.</summary>
    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        area.OrNull()?.Release(this);
    }

    public void SetSineWavePhysicsArea(SineWavePhysicsArea? now)
    {
        area = now;
        _timeOutCoroutine?.Stop();
        if (now is null && !wasTold && baseItem is { Object.IsActive: true } item) _timeOutCoroutine = item.After(timeOut, Tell);
    }

    private void Tell()
    {
        wasTold = true;
        onLeaveAreaTimeOut.Invoke();
    }
}
