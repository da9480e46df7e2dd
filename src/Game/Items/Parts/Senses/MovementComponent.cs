using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Tells when the item sets off, and when it has come to rest.</summary>
public sealed class MovementComponent : ItemComponent
{
    /// <summary>m/s above which it moves, and below which it rests.</summary>
    public float forceBegin = 10, forceEnd = 3;

    /// <summary>Seconds after one start in which there is no other.</summary>
    public float minimumTimeBetweenActivations;

    private float quietUntil;
    private bool _movementBegin, _movementEnd;

    protected override void OnFrame()
    {
        if (!rb.Exists()) return;
        float speed = rb.Velocity.Length();
        bool began = !_movementBegin && speed > forceBegin, ended = !_movementEnd && speed < forceEnd;
        (_movementBegin, _movementEnd) = (speed > forceBegin, speed < forceEnd);
        if (began && Time.Now >= quietUntil)
        {
            quietUntil = Time.Now + minimumTimeBetweenActivations;
            Raise(OnMovementBegin);
        }
        if (ended) Raise(OnMovementEnd);
    }
}
