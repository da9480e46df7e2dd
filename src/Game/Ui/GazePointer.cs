namespace LastOrders;

/// <summary>Lets the player use the boards in a place: he looks at a control and presses as if to punch it.</summary>
public sealed class GazePointer : Component
{
    private const float Reach = 12;

    private readonly Pointer pointer = new();

    protected override void OnFrame()
    {
        if (Camera.Main.OrNull()?.Object is { } eye && !GameGlobeData.isGamePaused)
            pointer.Aim(eye.Position, eye.Forward, Input.IsHeld(Key.MouseLeft) || Input.IsHeld(Key.Enter), Reach);
    }
}
