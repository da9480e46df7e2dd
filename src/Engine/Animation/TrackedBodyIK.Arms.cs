namespace LastOrders.Engine;

/// <summary>Arms that reach for tracked hands.</summary>
public sealed partial class TrackedBodyIK
{
    private const float ForearmTurns = 0.6f; // its share of what the hand is twisted by

    /// <summary>Once more for hands that hold something, after the muscles have written the bones.</summary>
    public void SolveArms(bool left, bool right)
    {
        if (!isReady || Get<Animator>() is not { Shown: { } pose } animator) return;
        if (left) Reach(pose, leftArm, LeftHand, -1, LeftArmLength);
        if (right) Reach(pose, rightArm, RightHand, 1, RightArmLength);
        animator.Write(pose);
    }

    private void Reach(BodyPose pose, Limb arm, SceneObject? hand, float side, float length)
    {
        if (!hand.Exists()) return;
        var wrist = hand.Position;
        Grow(pose, arm, wrist, length);
        var elbow = Vector3.Transform(new Vector3(0.55f * side, -1, -0.1f), Yaw.Turn(heading));
        arm.Reach(pose, wrist, elbow);

        var goal = hand.Rotation * Quaternion.Conjugate(Palm(pose.Skeleton, arm.End));
        var twist = Limb.Twist(Quaternion.Conjugate(pose.Rotations[arm.Lower]) * goal);
        pose.Turn(arm.Lower, pose.Rotations[arm.Lower] * Quaternion.Slerp(Quaternion.Identity, twist, ForearmTurns));
        pose.Turn(arm.End, goal);
    }

    /// <summary>An arm that is too short grows, both bones alike.</summary>
    private void Grow(BodyPose pose, Limb arm, Vector3 wrist, float length)
    {
        var places = pose.Skeleton.Places;
        float own = (places[arm.Lower].Length() + places[arm.End].Length()) * pose.Ground.Scale * length;
        float needed = Vector3.Distance(pose.Positions[arm.Upper], wrist) / own * 1.01f;
        float factor = length * Math.Clamp(needed, 1, ArmStretch);
        pose.Places[arm.Lower] = places[arm.Lower] * factor;
        pose.Places[arm.End] = places[arm.End] * factor;
        pose.Spread(arm.Upper);
    }

    /// <summary>How a fist that points ahead with its thumb up is turned in the bone's own space.</summary>
    public static Quaternion Palm(Skeleton skeleton, int hand)
    {
        var thumb = skeleton.Places[skeleton[skeleton.Names[hand][0] == 'l' ? "lThumb1" : "rThumb1"]] with { Y = 0 };
        var (ahead, up) = (Vector3.UnitY, Vector3.Normalize(thumb));
        var right = Vector3.Cross(up, ahead);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, ahead.X, ahead.Y, ahead.Z, 0, 0, 0, 0, 1));
    }
}
