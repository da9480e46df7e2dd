namespace LastOrders;

/// <summary>A lamp that turns: over walls and faces, twice in three seconds.</summary>
public sealed class PoliceCarLightRotation : Component
{
    private const float Speed = 180; // degrees a second

    protected override void OnFrame() => Object.LocalRotation *= Yaw.Turn(float.DegreesToRadians(Speed * Time.Delta));
}
