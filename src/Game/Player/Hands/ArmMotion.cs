namespace LastOrders;

/// <summary>
/// How fast an arm moves what it holds. Who walks or turns carries his hands along: against his head they stand still. Who turns
/// only his head leaves them where they are: in the world they stand still. So the slower of the two counts.
/// </summary>
internal sealed class ArmMotion
{
    private EntityGrabber? arm;
    private Pose hand, seen; // in the world, and from the head
    private Vector3 speed, turning, seenSpeed, seenTurning;
    private Quaternion look;

    /// <summary>Once in every frame, after bodies have followed their devices.</summary>
    public void Watch(EntityGrabber? holder)
    {
        var body = holder?.playerBip.OrNull();
        if (holder?.GetPlayerControllerNetworkPoint()?.Object is not { } now || body?.playerHeadController.OrNull()?.Object is not { } head)
        {
            arm = null;
            return;
        }
        look = head.Rotation;
        var back = Quaternion.Conjugate(look);
        var (place, view) = (new Pose(now.Position, now.Rotation), new Pose(Vector3.Transform(now.Position - head.Position, back), back * now.Rotation));
        if (holder == arm && Time.Delta > 0)
        {
            (speed, turning) = Between(hand, place);
            (seenSpeed, seenTurning) = Between(seen, view);
        }
        else speed = turning = seenSpeed = seenTurning = default;
        (arm, hand, seen) = (holder, place, view);
    }

    /// <summary>Of a point that goes along with the hand.</summary>
    public Vector3 VelocityAt(Vector3 point)
    {
        if (arm is null) return default;
        var lever = point - hand.Position;
        var inWorld = speed + Vector3.Cross(turning, lever);
        var fromHead = Vector3.Transform(seenSpeed, look) + Vector3.Cross(Vector3.Transform(seenTurning, look), lever);
        return inWorld.LengthSquared() < fromHead.LengthSquared() ? inWorld : fromHead;
    }

    private static (Vector3 Speed, Vector3 Turning) Between(Pose from, Pose to) =>
        ((to.Position - from.Position) / Time.Delta, Rotations.Between(from.Rotation, to.Rotation) / Time.Delta);
}

/// <summary>Solves the arms once more after the muscles have written the body: a hand stays on what it holds, and a bare one where it was stopped.</summary>
public sealed class LimberArmAfterPhysics : Component
{
    /// <summary>Switched by the hands.</summary>
    public bool updateLeft, updateRight;

    public Marionette? marionette;
    public TrackedBodyIK? ik;

    private RigidBody? leftHand, rightHand;

    protected override void OnStart()
    {
        if (!marionette.Exists()) return;
        foreach (var muscle in marionette.Muscles)
            if (muscle.Name == "lHand") leftHand = muscle.Body;
            else if (muscle.Name == "rHand") rightHand = muscle.Body;
        marionette.Written += SolveArms;
    }

    protected override void OnDestroyed()
    {
        if (marionette.Exists()) marionette.Written -= SolveArms;
    }

    private void SolveArms()
    {
        if (!Enabled || !ik.Exists()) return;
        var (left, right) = (updateLeft ? null : leftHand?.Object.Position, updateRight ? null : rightHand?.Object.Position);
        ik.DrawArmsIn(left, right, Most(left, ik.LeftHand), Most(right, ik.RightHand));
        if (updateLeft || updateRight) ik.SolveArms(updateLeft, updateRight);
    }

    /// <summary>A fist that was meant for what is beyond a wall slides along that.</summary>
    private float Most(Vector3? fist, SceneObject? goal)
    {
        const float Away = 0.3f, Longer = 1.1f; // units; times
        return fist is { } place && goal.Exists() && Vector3.Distance(place, goal.Position) > Away && ik!.Head.OrNull() is { } eye
            && Physics.Line(eye.Position, goal.Position, out _, Layers.Mask(Layers.Scene)) ? Longer : float.MaxValue;
    }
}
