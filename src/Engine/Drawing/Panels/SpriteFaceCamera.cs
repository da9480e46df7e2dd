namespace LastOrders.Engine;

/// <summary>Turns to whoever looks, and so can be read from everywhere.</summary>
[Order(200)] // after whoever turns the eyes
public sealed class SpriteFaceCamera : Component
{
    protected override void OnLateFrame()
    {
        if (Camera.Main.OrNull() is { } eye) Object.Rotation = eye.Object.Rotation;
    }
}
