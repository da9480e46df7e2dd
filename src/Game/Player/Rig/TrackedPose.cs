namespace LastOrders;

public enum TrackedPart { Head, LeftHand, RightHand }

/// <summary>
/// Keeps its object where the device sees the player's head or hand. Hands must be right in every step, for they strike; the head
/// moves with the frames alone, or the picture would tremble between two clocks.
/// </summary>
[Order(-200)]
public sealed class TrackedPose : Component
{
    public TrackedPart part;

    protected override void OnFrame() => Follow();

    protected override void OnStep()
    {
        if (part != TrackedPart.Head) Follow();
    }

    private void Follow()
    {
        var device = TrackedDevice.Current;
        var pose = part switch { TrackedPart.Head => device.Head, TrackedPart.LeftHand => device.Left.Pose, _ => device.Right.Pose };
        (Object.LocalPosition, Object.LocalRotation) = (pose.Position, pose.Rotation);
    }
}
