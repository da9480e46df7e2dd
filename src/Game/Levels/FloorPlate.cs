namespace LastOrders;

/// <summary>Whoever stands on it for a moment is somewhere else. It goes by his head: a hand, or what that carries, may pass above it.</summary>
public sealed class FloorPlate : Component
{
    private const float Delay = 0.5f, Half = 0.6f; // seconds; units from its middle to its edge

    public Vector3 target;

    private bool isOnIt;

    protected override void OnFrame()
    {
        bool was = isOnIt;
        isOnIt = CameraRigs.cameraTransform.OrNull() is { } head && Vector3.Abs(Object.ToLocal(head.Position)) is var away && away.X < Half && away.Z < Half;
        if (isOnIt && !was) GameManager.instance.OrNull()?.PlayArea.MovePlayerAreaToTarget(target, Delay);
    }
}
