namespace LastOrders;

/// <summary>What the player feels in his hand.</summary>
public sealed partial class BaseMotionController
{
    private Routine? vibrate;

    /// <summary>The duration counts frames. One that comes while another runs is dropped.</summary>
    public void Vibrate(VibrationForce vibrationForce, float duration)
    {
        if (vibrate is { IsDone: false } || player.OrNull() is not { isNetworked: false }) return;
        vibrate = Run(VibrateTime(vibrationForce, duration * Time.RealDelta));
    }

    public void StopVibrate()
    {
        vibrate?.Stop();
        Device.Vibration = 0;
    }

    private IEnumerator<Wait> VibrateTime(VibrationForce force, float time)
    {
        Device.Vibration = force switch { VibrationForce.Light => 0.4f, VibrationForce.Medium => 0.7f, _ => 1 };
        for (float elapsed = 0; elapsed <= time; elapsed += Time.RealDelta) yield return Wait.Frame;
        Device.Vibration = 0;
    }
}
