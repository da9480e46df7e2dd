namespace LastOrders;

/// <summary>A rotor.</summary>
public sealed class HelicopterRotation : Component
{
    private const float Speed = 600; // degrees a second

    protected override void OnFrame() => Object.LocalRotation *= Yaw.Turn(float.DegreesToRadians(Speed * Time.Delta));
}
