namespace LastOrders.Engine;

/// <summary>Where a hand, a foot or the hips shall be, in the world, and how much that counts.</summary>
public sealed class Effector
{
    public Vector3 Position;

    /// <summary>Away from how it is at rest: identity puts a foot flat on the floor, toes to +z.</summary>
    public Quaternion Rotation = Quaternion.Identity;

    public float PositionWeight, RotationWeight;
}

/// <summary>Where an elbow or a knee shall point, and how much that counts.</summary>
public sealed class BendGoal
{
    public SceneObject? Goal;
    public float Weight;
}

/// <summary>Bends arms, legs and hips of an animated body to points in the world.</summary>
public sealed class BodyIK : PoseBender
{
    public Effector Body { get; } = new();
    public Effector LeftHand { get; } = new();
    public Effector RightHand { get; } = new();

    /// <summary>Position is that of the sole.</summary>
    public Effector LeftFoot { get; } = new();

    /// <inheritdoc cref="LeftFoot"/>
    public Effector RightFoot { get; } = new();

    public BendGoal LeftArm { get; } = new();
    public BendGoal RightArm { get; } = new();
    public BendGoal LeftLeg { get; } = new();
    public BendGoal RightLeg { get; } = new();

    private Limb leftArm, rightArm, leftLeg, rightLeg;
    private int hips;
    private bool isReady;

    internal override void Bend(BodyPose pose)
    {
        if (!isReady) FindLimbs(pose.Skeleton);
        if (Body.PositionWeight > 0)
            pose.HangOn(hips, Vector3.Lerp(pose.Positions[hips], Body.Position, Body.PositionWeight), pose.Rotations[hips]);
        BendArm(pose, leftArm, LeftHand, LeftArm);
        BendArm(pose, rightArm, RightHand, RightArm);
        BendLeg(pose, leftLeg, LeftFoot, LeftLeg);
        BendLeg(pose, rightLeg, RightFoot, RightLeg);
    }

    private void FindLimbs(Skeleton skeleton)
    {
        (leftArm, rightArm) = (Limb.Arm(skeleton, 'l'), Limb.Arm(skeleton, 'r'));
        (leftLeg, rightLeg) = (Limb.Leg(skeleton, 'l'), Limb.Leg(skeleton, 'r'));
        (hips, isReady) = (skeleton["pelvis"], true);
    }

    private static void BendArm(BodyPose pose, Limb arm, Effector hand, BendGoal elbow)
    {
        if (hand.PositionWeight > 0)
        {
            // The elbow keeps the side that the movement gave it.
            var toward = pose.Positions[arm.Lower] - (pose.Positions[arm.Upper] + pose.Positions[arm.End]) / 2;
            arm.Reach(pose, hand.Position, Aim(pose, arm, elbow, toward), hand.PositionWeight);
        }
        Turn(pose, arm.End, hand);
    }

    private void BendLeg(BodyPose pose, Limb leg, Effector foot, BendGoal knee)
    {
        if (foot.PositionWeight > 0)
        {
            var ankle = Vector3.UnitY * (pose.Skeleton.Rest.Positions[leg.End].Y * pose.Ground.Scale);
            var toward = Aim(pose, leg, knee, Vector3.Transform(Vector3.UnitZ, pose.Rotations[hips]));
            leg.Reach(pose, foot.Position + ankle, toward, foot.PositionWeight);
        }
        Turn(pose, leg.End, foot);
    }

    private static Vector3 Aim(BodyPose pose, Limb limb, BendGoal joint, Vector3 toward) =>
        joint is { Weight: > 0, Goal: { } goal } ? Vector3.Lerp(toward, goal.Position - pose.Positions[limb.Upper], joint.Weight) : toward;

    private static void Turn(BodyPose pose, int end, Effector wish)
    {
        if (wish.RotationWeight > 0)
            pose.Turn(end, Quaternion.Slerp(pose.Rotations[end], wish.Rotation * pose.Skeleton.Rest.Rotations[end], wish.RotationWeight));
    }
}
