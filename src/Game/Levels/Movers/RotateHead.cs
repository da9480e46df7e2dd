namespace LastOrders;

/// <summary>Looks round and round, as a radar does.</summary>
public sealed class RotateHead : Component
{
    private const float Speed = 72; // degrees a second

    protected override void OnFrame() => Object.LocalRotation *= Yaw.Turn(float.DegreesToRadians(Speed * Time.Delta));
}
