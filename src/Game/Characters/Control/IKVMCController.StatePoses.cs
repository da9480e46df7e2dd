namespace LastOrders;

/// <summary>
/// Limbs that follow a way written in the state. The ways are for the left stance: what swings is the right side, and in the right
/// stance sides and points are mirrored.
/// </summary>
public sealed partial class IKVMCController
{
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
