namespace LastOrders;

/// <summary>Swings its object open, once.</summary>
public sealed class DoorOpening : Component
{
    /// <summary>Degrees, from how the door stands now.</summary>
    public float swing = 100;
    public float seconds = 1.2f;

    public void Play() => Tween.TurnLocal(Object, Object.LocalRotation * Yaw.Turn(float.DegreesToRadians(swing)), seconds).Ease = Eases.OutCirc;
}
