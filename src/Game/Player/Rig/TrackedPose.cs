namespace LastOrders;

public enum TrackedPart { Head, LeftHand, RightHand }

/// <summary>Keeps its object where the device sees the player's head or hand.</summary>
[Order(-200)]
public sealed class TrackedPose : Component
{
    public TrackedPart part;

    protected override void OnFrame() => Follow();
    protected override void OnStep() => Follow();

    private void Follow()
    {
        var device = TrackedDevice.Current;
        var pose = part switch { TrackedPart.Head => device.Head, TrackedPart.LeftHand => device.Left.Pose, _ => device.Right.Pose };
        (Object.LocalPosition, Object.LocalRotation) = (pose.Position, pose.Rotation);
    }
}
