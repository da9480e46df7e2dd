namespace LastOrders;

/// <summary>Shakes the controller in the hand that holds the item, of the player at this machine.</summary>
public sealed class VibrationComponent : ItemComponent
{
    public VibrationForce vibrationForce = VibrationForce.Medium;

    /// <summary>Seconds; or as long as it is on.</summary>
    public float duration = 3;
    public bool loop = true;

    private Routine? shaking;

    /// <summary>Nobody else feels it: it isn't counted, and no peer hears of it.</summary>
    public override void ActivateComponent(object? target)
    {
        if (baseItem?.grabbableEntity?.GetCurrentEntityGrabber() is not { playerBip.isNetworked: false } hand) return;
        if (CameraRigs.trackingBase.OrNull()?.GetBelow<VRCharacterController>()?.GetMotionController(hand) is not { } controller) return;
        shaking?.Stop();
        shaking = Run(Shake(controller));
    }

    public override void DeactivateComponent(bool fromNetwork) => shaking?.Stop();

    private IEnumerator<Wait> Shake(BaseMotionController controller)
    {
        do
        {
            controller.Vibrate(vibrationForce, duration);
            yield return Wait.Seconds(loop ? 0.1f : duration);
        }
        while (loop);
    }
}
