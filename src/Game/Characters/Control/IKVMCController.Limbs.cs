namespace LastOrders;

/// <summary>Reaching and looking. A target of nothing releases the limb.</summary>
public sealed partial class IKVMCController
{
    private const float RaisedSpring = 1000, RaisedDamper = 100;

    /// <summary>In the world.</summary>
    public Vector3 lookAtTargetPosition, leftArmReachTargetPosition, rightArmReachTargetPosition, leftLegReachTargetPosition, rightLegReachTargetPosition;

    /// <inheritdoc cref="lookAtTargetPosition"/>
    public Vector3 leftShoulderTargetPosition, rightShoulderTargetPosition, leftHipTargetPosition, rightHipTargetPosition, headTargetPosition,
        torsoTargetPosition, leftElbowTargetPosition, rightElbowTargetPosition, leftKneeTargetPosition, rightKneeTargetPosition;

    /// <summary>Where elbows and knees point to, once somebody gives them an object for it.</summary>
    public SceneObject? leftElbowEffector, rightElbowEffector, leftKneeEffector, rightKneeEffector;

    public bool isComputeLeftArmIK, isComputeRightArmIK, isComputeShineIK;
    public bool isEvaluateArmIKPosition, isEvaluateLegIKPosition, isEvaluateUpperBodyIKPosition;

    public void computeLookAtTarget(Vector3 target)
    {
        if (lookIK is null || bipedIK is null) return;
        lookIK.Weight = target != default ? 1 : 0;
        if (target != default) lookIK.TargetPosition = target;
    }

    public void computeIKLeftArmTargets(Vector3 target)
    {
        isComputeLeftArmIK |= bipedIK is not null;
        if (bipedIK is not null) (bipedIK.LeftHand.Position, bipedIK.LeftHand.PositionWeight) = (target, 1);
        else computeIKQandW(leftShoulder, leftElbow, target);
    }

    public void computeIKRightArmTargets(Vector3 target)
    {
        isComputeRightArmIK |= bipedIK is not null;
        if (bipedIK is not null) (bipedIK.RightHand.Position, bipedIK.RightHand.PositionWeight) = (target, 1);
        else computeIKQandW(rightShoulder, rightElbow, target);
    }

    public void computeLElbowIKTarget(Vector3 target) => Point(bipedIK?.LeftArm, leftElbowEffector, target);
    public void computeRElbowIKTarget(Vector3 target) => Point(bipedIK?.RightArm, rightElbowEffector, target);
    public void computeLKneeIKTarget(Vector3 target) => Point(bipedIK?.LeftLeg, leftKneeEffector, target);
    public void computeRKneeIKTarget(Vector3 target) => Point(bipedIK?.RightLeg, rightKneeEffector, target);

    public void computeShineIKTarget(Vector3 target)
    {
        if (bipedIK is null || lookIK is null) return;
        isComputeShineIK |= target != default;
        bipedIK.Body.PositionWeight = target != default ? 1 : 0;
        if (target != default) bipedIK.Body.Position = target;
    }

    /// <summary>The whole spine leans to a point, the neck most.</summary>
    public void computeHeadIKTarget(Vector3 target)
    {
        if (target == default) return;
        var (axis, angle) = LeanTo(target);
        Want(neck, axis, angle);
        Want(chest, axis, angle / 2);
        Want(waist, axis, angle / 2);
    }

    public void computeTorsoIKTarget(Vector3 target)
    {
        if (target == default) return;
        var (axis, angle) = LeanTo(target);
        Want(chest, axis, angle / 2);
        Want(waist, axis, angle / 2);
    }

    public void computeLShoulderIKTarget(Vector3 target) => TurnShoulder(target, character.localLeftAxis, 0.5f);
    public void computeRShoulderIKTarget(Vector3 target) => TurnShoulder(target, -character.localLeftAxis, -0.5f);

    public void setElbowIsFree(bool isLeft, bool isFree) => FreeJoint(isLeft ? leftElbow : rightElbow, isFree);
    public bool getElbowIsFree(bool isLeft) => (isLeft ? leftElbow : rightElbow).joint is { HasLimits: false };
    public void setKneeIsFree(bool isLeft, bool isFree) => FreeJoint(isLeft ? leftKnee : rightKnee, isFree);
    public bool getKneeIsFree(bool isLeft) => (isLeft ? leftKnee : rightKnee).joint is { HasLimits: false };

    /// <summary>0 in the good range, 1 beyond the bad one, and even in between.</summary>
    public static float getValueInFuzzyRange(float val, float minB, float minG, float maxG, float maxB)
    {
        if (val <= minB || val >= maxB) return 1;
        if (val >= minG && val <= maxG) return 0;
        return val < minG ? (minG - val) / (minG - minB) : (val - maxG) / (maxB - maxG);
    }

    private static void FreeJoint(CWJoint joint, bool isFree)
    {
        if (joint.joint is { } own) own.HasLimits = !isFree;
    }

    private static void Point(BendGoal? joint, SceneObject? effector, Vector3 target)
    {
        if (joint is null || effector is null) return;
        (joint.Goal, joint.Weight) = target != default ? (effector, 1) : (null, 0);
        if (target != default) effector.Position = target;
        else effector.LocalPosition = default;
    }

    private (Vector3 Axis, float Degrees) LeanTo(Vector3 target)
    {
        var way = MathLib.Direction(root.getLocalCoordinatesPoint(target));
        return (MathLib.Direction(Vector3.Cross(SimGlobals.upAxis, way)), MathLib.Angle(SimGlobals.upAxis, way));
    }

    private void TurnShoulder(Vector3 target, Vector3 side, float share)
    {
        if (bipedIK is null || target == default) return;
        var (axis, angle) = LeanTo(target);
        var way = root.getLocalCoordinatesPoint(target);
        var (left, front) = (character.localLeftAxis, character.localFrontAxis);
        var flat = MathLib.Direction(left * Vector3.Dot(way, left) + front * Vector3.Dot(way, front));
        float twist = MathLib.Angle(side, flat) * (Vector3.Dot(front, flat) > 0 ? share : -share);
        var turn = Turn(SimGlobals.upAxis, twist) * Turn(axis, angle / 2);
        var pose = new ReducedCharacterState(desiredPose, 0);
        pose.setJointRelativeOrientation(turn, chest.id);
        pose.setJointRelativeOrientation(turn, waist.id);
    }

    private void Want(CWJoint joint, Vector3 axis, float degrees) =>
        new ReducedCharacterState(desiredPose, 0).setJointRelativeOrientation(Turn(axis, degrees), joint.id);

    private static Quaternion Turn(Vector3 axis, float degrees) =>
        axis == default ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees));

    private static void Raise(CWJoint joint)
    {
        joint.setSpring(RaisedSpring);
        joint.setDamper(RaisedDamper);
    }

    // Limbs that follow a way written in the state. The ways are for the left stance: what swings is the right side, and in the right
    // stance sides and points are mirrored.

    public void evaluateArmIKPosition()
    {
        EvaluateLimb(currentState?.swingHandIK, torso, isRight: true, ref isEvaluateArmIKPosition, DriveArm);
        EvaluateLimb(currentState?.stanceHandIK, torso, isRight: false, ref isEvaluateArmIKPosition, DriveArm);

        void DriveArm(bool right, Vector3 point)
        {
            Raise(right ? rightShoulder : leftShoulder);
            Raise(right ? rightElbow : leftElbow);
            if (right) computeIKRightArmTargets(point);
            else computeIKLeftArmTargets(point);
        }
    }

    public void evaluateLegIKPosition()
    {
        EvaluateLimb(currentState?.swingFootIK, root, isRight: true, ref isEvaluateLegIKPosition, DriveLeg);
        EvaluateLimb(currentState?.stanceFootIK, root, isRight: false, ref isEvaluateLegIKPosition, DriveLeg);

        void DriveLeg(bool right, Vector3 point)
        {
            Raise(right ? rightHip : leftHip);
            Raise(right ? rightKnee : leftKnee);
            if (right) computeIKRightLegTargets(point);
            else computeIKLeftLegTargets(point);
        }
    }

    public void evaluateShoulderIKPosition()
    {
        EvaluateLimb(currentState?.swingShoulderIK, root, isRight: true, ref isEvaluateUpperBodyIKPosition, TurnTo);
        EvaluateLimb(currentState?.stanceShoulderIK, root, isRight: false, ref isEvaluateUpperBodyIKPosition, TurnTo);

        void TurnTo(bool right, Vector3 point)
        {
            Raise(waist);
            Raise(chest);
            if (right) computeRShoulderIKTarget(point);
            else computeLShoulderIKTarget(point);
        }
    }

    public void evaluateHeadIKPosition() => EvaluateTrunk(currentState?.headIK, computeHeadIKTarget);
    public void evaluateTorsoIKPosition() => EvaluateTrunk(currentState?.torsoIK, computeTorsoIKTarget);

    /// <summary>The foot that carries the body, where the state says so.</summary>
    public void computeIKStandLegTargets()
    {
        bool right = stance == SimGlobals.RIGHT_STANCE;
        if ((right ? currentState?.swingFootIK : currentState?.stanceFootIK) is not { } way || way.baseTraj.getKnotCount() == 0) return;
        isEvaluateLegIKPosition = true;
        var point = root.getWorldCoordinatesPoint(way.baseTraj.evaluate_catmull_rom(phi));
        if (right) computeIKRightLegTargets(point);
        else computeIKLeftLegTargets(point);
    }

    public Vector3 getStandFootTargetLocation(float t)
    {
        if ((stance == SimGlobals.RIGHT_STANCE ? currentState?.swingFootIK : currentState?.stanceFootIK) is { } way)
        {
            isEvaluateLegIKPosition = true;
            return root.Object.Position + way.baseTraj.evaluate_catmull_rom(t);
        }
        int up = worldUpAxisID;
        float higher = standFootBasePosition[up] - swingFootBasePosition[up];
        bool climbs = swingToStandBaseVector[localFrontAxisID] < 0 && higher > 0;
        float length = climbs ? MathF.Abs(legLength - Math.Clamp(higher, 0, behaviour!.maxStepHeight)) : legLength;
        var target = tempStandFootBasePosition;
        target[up] = standHip.getChildJointWorldPosition()[up] - length;
        return target;
    }

    /// <summary>Bends the leg that stands higher.</summary>
    public void updateStanceLegAngle()
    {
        float higher = standFootBasePosition[worldUpAxisID] - swingFootBasePosition[worldUpAxisID];
        if (higher <= 0) return;
        var target = OnStep(standFootBasePosition, standHip, higher);
        if (stance == SimGlobals.RIGHT_STANCE) computeIKRightLegTargets(target);
        else computeIKLeftLegTargets(target);
    }

    private void EvaluateLimb(LimbIKPosition? way, CWRigidBody frame, bool isRight, ref bool isEvaluated, Action<bool, Vector3> reach)
    {
        if (way is null || way.baseTraj.getKnotCount() == 0) return;
        isEvaluated = true;
        var point = way.baseTraj.evaluate_catmull_rom(phi);
        bool mirrored = stance == SimGlobals.RIGHT_STANCE && !way.noReverseStance;
        if (mirrored) point[localLeftAxisID] = -point[localLeftAxisID];
        reach(isRight != mirrored, frame.getWorldCoordinatesPoint(point));
    }

    private void EvaluateTrunk(LimbIKPosition? way, Action<Vector3> lean)
    {
        if (way is null || way.baseTraj.getKnotCount() == 0) return;
        isEvaluateUpperBodyIKPosition = true;
        Raise(waist);
        Raise(chest);
        lean(root.getWorldCoordinatesPoint(way.baseTraj.evaluate_catmull_rom(phi)));
    }
}
