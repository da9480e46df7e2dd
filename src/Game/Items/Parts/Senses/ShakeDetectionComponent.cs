using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Tells when somebody begins to shake the item, and when he stops.</summary>
public sealed class ShakeDetectionComponent : ItemComponent
{
    private const float Earnest = 1; // m/s

    /// <summary>So often it must turn round, looked at every so many seconds.</summary>
    public int shakeAmount = 3;
    public float thresholdInSeconds = 0.1f;

    private Routine? _shakingDetectionRoutine;
    private bool _lastShaking;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (_shakingDetectionRoutine is not { IsDone: false } && Object.IsActive) _shakingDetectionRoutine = Run(Watch());
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        _shakingDetectionRoutine?.Stop();
    }

    private IEnumerator<Wait> Watch()
    {
        int count = 0;
        var (place, way) = (Object.Position, Vector3.Zero);
        while (true)
        {
            var moved = Object.Position - place;
            var now = moved.LengthSquared() > 0 ? Vector3.Normalize(moved) : Vector3.Zero;
            bool turned = Vector3.Dot(now, way) < 0 && rb.OrNull()?.Velocity.Length() > Earnest;
            (place, way) = (Object.Position, now);
            count = Math.Clamp(count + (turned ? 1 : -1), 0, 2 * shakeAmount);
            bool isShaking = count >= shakeAmount;
            if (isShaking != _lastShaking)
            {
                _lastShaking = isShaking;
                count = isShaking ? 2 * shakeAmount : 0;
                Raise(isShaking ? OnShakeObjectBegin : OnShakeObjectEnd);
            }
            yield return Wait.Seconds(thresholdInSeconds);
        }
    }
}
