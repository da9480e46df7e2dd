namespace LastOrders;

/// <summary>
/// Limbs that can be asked to go somewhere: each takes a point in the world, and zero lets go. The present state may ask, too, with curves
/// that are written for the left stance and mirrored in the right one.
/// </summary>
public sealed partial class IKVMCController
{
    private const float AskedSpring = 1000, AskedDamper = 100;
    private const float MostBent = 35; // degrees of waist and chest together

    private readonly SceneObject[] bends = [new("left elbow"), new("right elbow"), new("left knee"), new("right knee")];

    /// <summary>What each of waist and chest is turned by, around the axes of the upright body.</summary>
    public Quaternion SpineTurn { get; private set; } = Quaternion.Identity;

    public bool IsSpineAsked => !SpineTurn.IsIdentity;

    public void computeIKLeftArmTargets(Vector3 target) => Reach(bipedIK?.LeftHand, target, leftShoulder, leftElbow);
    public void computeIKRightArmTargets(Vector3 target) => Reach(bipedIK?.RightHand, target, rightShoulder, rightElbow);

    // Where an elbow or a knee points.
    public void computeLElbowIKTarget(Vector3 target) => Point(bipedIK?.LeftArm, bends[0], target);
    public void computeRElbowIKTarget(Vector3 target) => Point(bipedIK?.RightArm, bends[1], target);
    public void computeLKneeIKTarget(Vector3 target) => Point(bipedIK?.LeftLeg, bends[2], target);
    public void computeRKneeIKTarget(Vector3 target) => Point(bipedIK?.RightLeg, bends[3], target);

    /// <summary>The hips.</summary>
    public void computeShineIKTarget(Vector3 target)
    {
        if (bipedIK is { Body: var hips }) (hips.Position, hips.PositionWeight) = (target, target == default ? 0 : 1);
    }

    /// <summary>Half of the way in the waist, half in the chest.</summary>
    public void computeTorsoIKTarget(Vector3 target) => SpineTurn = target == default ? Quaternion.Identity : Lean(target);

    /// <inheritdoc cref="computeTorsoIKTarget"/>
    public void computeHeadIKTarget(Vector3 target) => computeTorsoIKTarget(target);

    public void computeLShoulderIKTarget(Vector3 target) => TurnShoulder(target, character.localLeftAxis, 0.5f);
    public void computeRShoulderIKTarget(Vector3 target) => TurnShoulder(target, -character.localLeftAxis, -0.5f);

    /// <summary>Joints by their names; a spine and hips have nothing to reach with.</summary>
    public void AskJoint(HandTouchMode joint, Vector3 target)
    {
        switch (joint)
        {
            case HandTouchMode.leftShoulder: computeLShoulderIKTarget(target); break;
            case HandTouchMode.rightShoulder: computeRShoulderIKTarget(target); break;
            case HandTouchMode.head: computeHeadIKTarget(target); break;
            case HandTouchMode.torso: computeTorsoIKTarget(target); break;
            case HandTouchMode.leftElbow: computeLElbowIKTarget(target); break;
            case HandTouchMode.rightElbow: computeRElbowIKTarget(target); break;
            case HandTouchMode.leftKnee: computeLKneeIKTarget(target); break;
            case HandTouchMode.rightKnee: computeRKneeIKTarget(target); break;
        }
    }

    /// <summary>A free one bends any way. Kept for whoever puts a pose together by hand: nobody does yet.</summary>
    public void setElbowIsFree(bool isLeft, bool isFree) => (isLeft ? leftElbow : rightElbow).setAngularMotion(isFree ? JointMotion.Free : JointMotion.Limited);

    /// <summary>A free one also gives way to the side. Forwards it never bends.</summary>
    public void setKneeIsFree(bool isLeft, bool isFree)
    {
        var knee = isLeft ? leftKnee : rightKnee;
        knee.setAngularXMotion(JointMotion.Limited);
        knee.setAngularYMotion(isFree ? JointMotion.Free : JointMotion.Locked);
        knee.setAngularZMotion(isFree ? JointMotion.Free : JointMotion.Locked);
    }

    /// <summary>Stiff from his ankles to his chest, he goes over like a ladder.</summary>
    public void Stiffen(bool isStiff)
    {
        foreach (var joint in (ReadOnlySpan<CWJoint>)[leftKnee, rightKnee, leftHip, rightHip, waist, chest])
            joint.setAngularMotion(isStiff ? JointMotion.Locked : JointMotion.Limited);
    }

    /// <summary>The arms reach for nothing any more, and their muscles are as strong again as the present state wants them.</summary>
    public void ReleaseArms()
    {
        computeIKLeftArmTargets(default);
        computeIKRightArmTargets(default);
        updateState();
    }

    /// <summary>All of them.</summary>
    public void ReleaseLimbs()
    {
        computeIKLeftArmTargets(default);
        computeIKRightArmTargets(default);
        computeShineIKTarget(default);
        computeTorsoIKTarget(default);
        ReleaseLeg(bipedIK?.LeftFoot, bipedIK?.LeftLeg);
        ReleaseLeg(bipedIK?.RightFoot, bipedIK?.RightLeg);
    }

    public void evaluateArmIKPosition()
    {
        Evaluate(currentState?.swingHandIK, torso, isSwing: true, computeIKLeftArmTargets, computeIKRightArmTargets);
        Evaluate(currentState?.stanceHandIK, torso, isSwing: false, computeIKLeftArmTargets, computeIKRightArmTargets);
    }

    public void evaluateLegIKPosition()
    {
        StrengthenLeg(Evaluate(currentState?.swingFootIK, root, isSwing: true, computeIKLeftLegTargets, computeIKRightLegTargets));
        StrengthenLeg(Evaluate(currentState?.stanceFootIK, root, isSwing: false, computeIKLeftLegTargets, computeIKRightLegTargets));
    }

    public void evaluateShoulderIKPosition()
    {
        if (Evaluate(currentState?.swingShoulderIK, root, isSwing: true, computeLShoulderIKTarget, computeRShoulderIKTarget) is not null) Strengthen(waist, chest);
        if (Evaluate(currentState?.stanceShoulderIK, root, isSwing: false, computeLShoulderIKTarget, computeRShoulderIKTarget) is not null) Strengthen(waist, chest);
    }

    public void evaluateHeadIKPosition()
    {
        if (currentState?.headIK is not { baseTraj: var way } || way.getKnotCount() == 0) return;
        computeHeadIKTarget(root.getWorldCoordinatesPoint(way.evaluate_catmull_rom(phi)));
        Strengthen(waist, chest);
    }

    public void evaluateTorsoIKPosition()
    {
        if (currentState?.torsoIK is not { baseTraj: var way } || way.getKnotCount() == 0) return;
        computeTorsoIKTarget(root.getWorldCoordinatesPoint(way.evaluate_catmull_rom(phi)));
        Strengthen(waist, chest);
    }

    /// <param name="isSwing">The right limb, as long as he stands on the left foot.</param>
    /// <returns>Whether it was the right one. Null if the state asks for neither.</returns>
    private bool? Evaluate(LimbIKPosition? limb, CWRigidBody frame, bool isSwing, Action<Vector3> left, Action<Vector3> right)
    {
        if (limb is not { baseTraj: var way } || way.getKnotCount() == 0) return null;
        var point = way.evaluate_catmull_rom(phi);
        bool isMirrored = stance == SimGlobals.RIGHT_STANCE && !limb.noReverseStance;
        if (isMirrored) point[localLeftAxisID] = -point[localLeftAxisID];
        bool isRight = isSwing != isMirrored;
        (isRight ? right : left)(frame.getWorldCoordinatesPoint(point));
        return isRight;
    }

    private void StrengthenLeg(bool? isRight)
    {
        if (isRight is { } right) Strengthen(right ? rightHip : leftHip, right ? rightKnee : leftKnee);
    }

    /// <summary>What is asked for gets there, however weak the state has it.</summary>
    private static void Strengthen(CWJoint above, CWJoint below)
    {
        foreach (var joint in (ReadOnlySpan<CWJoint>)[above, below])
        {
            joint.setSpring(AskedSpring);
            joint.setDamper(AskedDamper);
        }
    }

    private static void Reach(Effector? hand, Vector3 target, CWJoint shoulder, CWJoint elbow)
    {
        if (hand is null) return;
        (hand.Position, hand.PositionWeight) = (target, target == default ? 0 : 1);
        if (target != default) Strengthen(shoulder, elbow);
    }

    private static void Point(BendGoal? limb, SceneObject goal, Vector3 target)
    {
        if (limb is null) return;
        goal.LocalPosition = target;
        (limb.Goal, limb.Weight) = target == default ? (null, 0) : (goal, 1);
    }

    /// <summary>The turn that bends him half of the way from upright towards a point, as seen from his hips.</summary>
    private Quaternion Lean(Vector3 target)
    {
        var way = MathLib.Direction(Vector3.Transform(target - root.Object.Position, Quaternion.Conjugate(currentHeading)));
        var axis = Vector3.Cross(SimGlobals.upAxis, way);
        float angle = MathF.Min(MathLib.Angle(SimGlobals.upAxis, way), MostBent);
        return axis.LengthSquared() < 1e-6f ? Quaternion.Identity : Rotations.Around(Vector3.Normalize(axis), angle / 2);
    }

    private void TurnShoulder(Vector3 target, Vector3 side, float share)
    {
        if (target == default)
        {
            SpineTurn = Quaternion.Identity;
            return;
        }
        var way = Vector3.Transform(target - root.Object.Position, Quaternion.Conjugate(currentHeading)) with { Y = 0 };
        if (Vector3.Dot(character.localFrontAxis, way) < 0) share = -share;
        float angle = MathF.Min(MathLib.Angle(side, way), MostBent);
        SpineTurn = Rotations.Around(SimGlobals.upAxis, angle * share) * Lean(target);
    }
}
