namespace LastOrders;

/// <summary>Turns to where the item flies: a nose, an arrow, a propeller.</summary>
public sealed class DirectionBySpeedComponent : ItemComponent
{
    public float AjustDirectionSpeed = 10;

    protected override void OnFrame()
    {
        if (rb.OrNull()?.Velocity is { } way && way.LengthSquared() > 0.01f)
            Object.Rotation = Quaternion.Slerp(Object.Rotation, Rotations.Facing(way), Math.Min(1, AjustDirectionSpeed * Time.Delta));
    }
}
