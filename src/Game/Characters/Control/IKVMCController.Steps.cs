namespace LastOrders;

/// <summary>Where the feet go.</summary>
public sealed partial class IKVMCController
{
    /// <summary>Over the state's phase, in the body's frame. The planner writes them.</summary>
    public readonly GenericTrajectory<float> standFootSagittalTrajectory = new(), swingFootSagittalTrajectory = new(),
        standFootCoronalTrajectory = new(), swingFootCoronalTrajectory = new(), swingFootHeightTrajectory = new();

    /// <summary>The leg is being moved in this step.</summary>
    public bool isComputeLeftLegIK, isComputeRightLegIK;

    /// <summary>Extra height of the foot that swings, and of both.</summary>
    public float swingLegPanicHeight, additionHeight;

    /// <summary>How far the foot goes after the fall.</summary>
    public float iPStepScale = 0.5f;

    /// <summary>The floor under and ahead of the feet. A normal is nothing where there is no floor.</summary>
    public Vector3 swingFootFrontPosition, swingFootBasePosition, standFootBasePosition;

    /// <inheritdoc cref="swingFootFrontPosition"/>
    public Vector3 swingFootBaseNormal = Vector3.UnitY, standFootBaseNormal = Vector3.UnitY;

    public Vector3 swingToStandBaseVector, tempStandFootBasePosition;

    public void computeIKSwingLegTargets()
    {
        var target = getSwingFootTargetLocation(phi, comPosition, characterFrame);
        if (stance == SimGlobals.RIGHT_STANCE) computeIKLeftLegTargets(target);
        else computeIKRightLegTargets(target);
    }

    /// <summary>
    /// Meanwhile the other leg pushes itself straight from the foot on which it stands. Left to the clip it would swing forward under
    /// hips that tilt back, and kick the body over.
    /// </summary>
    private void StandOnOtherLeg()
    {
        var target = standFootBasePosition;
        target[worldUpAxisID] = standHip.getChildJointWorldPosition()[worldUpAxisID] - legLength;
        if (stance == SimGlobals.RIGHT_STANCE) computeIKRightLegTargets(target);
        else computeIKLeftLegTargets(target);
    }

    public Vector3 getSwingFootTargetLocation(float t, Vector3 com, Quaternion frame)
    {
        var step = Vector3.Zero;
        step[localFrontAxisID] = swingFootSagittalTrajectory.evaluate_catmull_rom(t);
        step[localLeftAxisID] = swingFootCoronalTrajectory.evaluate_catmull_rom(t)
            + legWidth * (stance == SimGlobals.RIGHT_STANCE ? 0.5f : -0.5f) * localLeftAxisSign;
        var target = com + Vector3.Transform(step, frame);
        float height = t > 1 ? 0
            : Math.Clamp(swingFootHeightTrajectory.evaluate_catmull_rom(t) + swingLegPanicHeight, 0, behaviour!.maxStepHeight) + additionHeight;
        target[worldUpAxisID] = swingFootBasePosition[worldUpAxisID] + height;
        return target;
    }

    /// <summary>Where an inverted pendulum of this speed needs the foot, in the body's frame.</summary>
    public Vector3 computeIPStepLocation()
    {
        const float g = Physics.Gravity;
        float height = MathF.Abs(comPosition[worldUpAxisID] - getStanceFootPos()[worldUpAxisID]) / g;
        float Reach(float speed) => iPStepScale * speed * MathF.Sqrt(height + speed * speed / (4 * g * g));
        var (side, front) = (v[localLeftAxisID], v[localFrontAxisID]);
        var step = Vector3.Zero;
        bool isCarried = carried != default; // then the foot has to get ahead of him
        step[localLeftAxisID] = Reach(side) * (isCarried ? 1 : 0.2f);
        step[localFrontAxisID] = Reach(front) * (isCarried || front > 0 ? 1 : 0.5f);
        return step;
    }

    /// <summary>On uneven ground the leg on the higher side bends.</summary>
    public void updateDoubleStanceLegAngle()
    {
        const float even = 0.00001f;
        var (left, right) = (standFootBasePosition, swingFootBasePosition);
        if (stance != SimGlobals.LEFT_STANCE) (left, right) = (right, left);
        float higher = left[worldUpAxisID] - right[worldUpAxisID];
        if (higher > even) computeIKLeftLegTargets(OnStep(left, leftHip, higher));
        else if (higher < -even) computeIKRightLegTargets(OnStep(right, rightHip, -higher));
    }

    public void computeIKLeftLegTargets(Vector3 target)
    {
        isComputeLeftLegIK = true;
        if (bipedIK is not null) Drive(bipedIK.LeftFoot, target);
        else computeIKQandW(leftHip, leftKnee, target);
    }

    public void computeIKRightLegTargets(Vector3 target)
    {
        isComputeRightLegIK = true;
        if (bipedIK is not null) Drive(bipedIK.RightFoot, target);
        else computeIKQandW(rightHip, rightKnee, target);
    }

    private Vector3 OnStep(Vector3 floor, CWJoint hip, float higher)
    {
        float bent = MathF.Abs(legLength - Math.Clamp(higher, 0, behaviour!.maxStepHeight));
        floor[worldUpAxisID] = hip.getChildJointWorldPosition()[worldUpAxisID] - bent;
        return floor;
    }

    /// <summary>The foot lands flat, pointing where the body heads. Without weight no step would ever be seen.</summary>
    private void Drive(Effector foot, Vector3 target)
    {
        (foot.Position, foot.PositionWeight) = (target, 1);
        (foot.Rotation, foot.RotationWeight) = (currentHeading, 1);
    }

    /// <summary>Without a solver the limb's turns go into the desired pose.</summary>
    private void computeIKQandW(CWJoint upper, CWJoint lower, Vector3 target)
    {
        var (above, left) = (upper.parent!, character.localLeftAxis);
        bool isLeg = above == root;
        var (first, second) = TwoLinkIK.getIKOrientations(this, above, upper.pJPos, above.getLocalCoordinatesPoint(target),
            isLeg ? left : -left, lower.pJPos - upper.cJPos, left, lower.child!.localBottomPosition - lower.cJPos);
        var pose = new ReducedCharacterState(desiredPose, 0);
        pose.setJointRelativeOrientation(first, upper.id);
        pose.setJointRelativeOrientation(second, lower.id);
    }
}
