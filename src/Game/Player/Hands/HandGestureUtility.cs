namespace LastOrders;

/// <summary>A gesture on the hands of whoever it stands on, for a while. Switched off, it ends at once.</summary>
public sealed class HandGestureUtility : Component
{
    public HandGestures gesture = HandGestures.None;
    public GestureHand hand = GestureHand.Right;

    /// <summary>Seconds; 0 stays.</summary>
    public float duration;
    public bool stopOnDisable;

    protected override void OnStart()
    {
        if (Get<HandGestureController>() is not { } hands)
        {
            Log.Error("Hands", $"No controller for gesture {gesture} ({duration})");
            return;
        }
        hands.Apply(hand, gesture);
        if (duration > 0) After(duration, () =>
        {
            StopGesture();
            Destroy();
        });
    }

    protected override void OnDisabled()
    {
        if (stopOnDisable) StopGesture();
    }

    public void StopGesture() => Get<HandGestureController>()?.Apply(hand, HandGestures.None);
}
