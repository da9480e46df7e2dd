namespace LastOrders;

/// <summary>
/// Keeps a body in balance that has been let go by its clip. It computes no joint torques: muscles hold the clip's angles. It
/// notices when the weight leaves the feet, sends one foot after it, and pushes nothing but the hips.
/// </summary>
public sealed partial class IKVMCController : SimBodyController
{
    private const float FlatEnough = 0.7f; // how much of a contact's normal must point up to stand on it
    private const float DrivesAlong = 450; // N·s/m with which a blow goes on

    public BehaviourController? behaviour;
    public BodyIK? bipedIK;
    public LookAtIK? lookIK;

    public readonly CWJoint neck, waist, chest, leftShoulder, rightShoulder, leftElbow, rightElbow;
    public readonly CWJoint leftHip, rightHip, leftKnee, rightKnee, leftAnkle, rightAnkle, leftWrist, rightWrist;
    public CWJoint swingHip = null!, swingKnee = null!, swingAnkle = null!, standHip = null!, standKnee = null!, standAnkle = null!;

    /// <summary>Measured on the figure as it was assembled.</summary>
    public readonly float legWidth, armLength;

    /// <inheritdoc cref="legWidth"/>
    public float legLength;

    /// <summary>The present state stands on both feet, and steps when it must.</summary>
    public bool doubleStanceMode, doIPBelence = true;

    /// <summary>Standing on both feet, he has lost his balance and must step.</summary>
    public bool stanceBelence;

    /// <summary>No step lengths are given: the foot goes where the fall leads.</summary>
    public bool isComputeIPStep;

    public float belenceError = 0.2f;

    /// <summary>Wished speed of the centre of mass, forward and to the left.</summary>
    public float velDSagittal, velDCoronal;

    public float stepHeight, swingStepLength, standStepLength;
    public float rootExternalTorqueKp, rootExternalTorqueKd, rootExternalForceKp, rootExternalForceKd;

    /// <summary>Somebody holds him up, and no foot is on the floor: there is nothing to balance.</summary>
    public bool hangs;

    /// <summary>How fast a blow still drives him along, in the world.</summary>
    public Vector3 carried;

    private bool wasOffBalance, isStepping;

    public IKVMCController(Character figure) : base(figure)
    {
        CWJoint Joint(string name) =>
            figure.getJointByName(name) ?? throw new InvalidOperationException($"'{figure.ownerObject}' has no joint '{name}'.");
        (neck, waist, chest) = (Joint("torso_head"), Joint("pelvis_waist"), Joint("waist_torso"));
        (leftShoulder, rightShoulder, leftElbow, rightElbow) = (Joint("lShoulder"), Joint("rShoulder"), Joint("lElbow"), Joint("rElbow"));
        (leftHip, rightHip, leftKnee, rightKnee) = (Joint("lHip"), Joint("rHip"), Joint("lKnee"), Joint("rKnee"));
        (leftAnkle, rightAnkle, leftWrist, rightWrist) = (Joint("lAnkle"), Joint("rAnkle"), Joint("lWrist"), Joint("rWrist"));
        legWidth = Vector3.Distance(leftHip.getChildJointWorldPosition(), rightHip.getChildJointWorldPosition());
        legLength = Vector3.Distance(leftHip.getChildJointWorldPosition(), lFoot.getWorldBottomPosition());
        armLength = Vector3.Distance(leftShoulder.getChildJointWorldPosition(), lHand.getWorldBottomPosition());
        updateSwingAndStanceReferences();
    }

    /// <summary>Before each physics step of a body that nothing holds.</summary>
    public void performPreTasks(float dt)
    {
        behaviour!.simStepPlan(dt);
        lFootTouchedTheGround = StandsOn(lFoot);
        rFootTouchedTheGround = StandsOn(rFoot);
        twoFootTouchedGround = lFootTouchedTheGround && rFootTouchedTheGround;
        computeTorques();
    }

    /// <summary>Right after <see cref="performPreTasks"/>. True when another state or step has begun.</summary>
    public override bool performPostTasks(float dt)
    {
        if (advanceInTime(dt) == -1) return false;
        isStepping = false;
        behaviour!.conTransitionPlan();
        return true;
    }

    public override void computeTorques()
    {
        isComputeLeftLegIK = isComputeRightLegIK = false;
        computeDoubleStanceBelence();
        updateDAndV();
        if (hangs)
        {
            ReleaseLeg(bipedIK?.LeftFoot, bipedIK?.LeftLeg);
            ReleaseLeg(bipedIK?.RightFoot, bipedIK?.RightLeg);
            return;
        }
        if (stanceBelence && !wasOffBalance && !isStepping) StartStep();
        isStepping |= stanceBelence;
        wasOffBalance = stanceBelence;

        if (doIPBelence && (!doubleStanceMode || isStepping)) // a step once begun is finished
        {
            computeIKSwingLegTargets();
            StandOnOtherLeg();
        }
        else if (doIPBelence) updateDoubleStanceLegAngle();
        if (!isComputeLeftLegIK) ReleaseLeg(bipedIK?.LeftFoot, bipedIK?.LeftLeg);
        if (!isComputeRightLegIK) ReleaseLeg(bipedIK?.RightFoot, bipedIK?.RightLeg);
        computeRootExternalTorque();
        computeRootExternalForce();
    }

    /// <summary>Out of balance: the weight is too far off the middle of the feet, or the feet too far apart.</summary>
    public void computeDoubleStanceBelence()
    {
        stanceBelence = false;
        if (!doubleStanceMode || !doIPBelence) return;
        var feet = root.getLocalCoordinatesVector(lFoot.getWorldBottomPosition() - rFoot.getWorldBottomPosition());
        stanceBelence = doubleStanceCOMError.Length() >= belenceError
            || MathF.Abs(feet[localFrontAxisID]) > 2 * belenceError
            || MathF.Abs(MathF.Abs(feet[localLeftAxisID]) - legWidth) > 2 * belenceError;
    }

    /// <summary>Brings him round to where he wants to look, as far as there is a foot to turn on.</summary>
    private void TurnToDesiredHeading()
    {
        const float Turns = 8, Damps = 35, Most = 45; // N·m per degree, N·m·s, degrees
        if (isFreeHeading || !isFootInContactWithTheGround()) return;
        var way = Vector3.Transform(character.initalFront, Quaternion.Conjugate(currentHeading) * desiredHeading);
        float off = MathLib.Angle(character.initalFront, way) * MathF.Sign(Vector3.Cross(character.initalFront, way)[worldUpAxisID]);
        // Against his hips: they push off from his trunk and his feet, which come round. Tried the other way he ends with his back to it.
        root.body!.AddTorque(SimGlobals.upAxis * (Math.Clamp(off, -Most, Most) * -Turns - Vector3.Dot(root.body.AngularVelocity, SimGlobals.upAxis) * Damps));
    }

    /// <summary>Turns the hips upright.</summary>
    public void computeRootExternalTorque()
    {
        TurnToDesiredHeading();
        const float upright = 5; // degrees
        var from = Vector3.Transform(character.localUpAxis, characterFrame);
        var to = Vector3.Transform(SimGlobals.upAxis, currentHeading * qRootD);
        float angle = MathLib.Angle(from, to);
        if (angle <= upright) return;
        var axis = MathLib.Direction(Vector3.Cross(from, to));
        root.body!.AddTorque(axis * (rootExternalTorqueKp * angle) - root.body.AngularVelocity * rootExternalTorqueKd);
    }

    /// <summary>Pulls the weight over the feet, as far as there is a foot to push from.</summary>
    public void computeRootExternalForce()
    {
        if (!isCharacterStandUp()) return;
        var wish = Vector3.Transform(velDSagittal * character.localFrontAxis + velDCoronal * character.localLeftAxis, characterFrame);
        float hold = carried == default ? rootExternalForceKd : MathF.Max(rootExternalForceKd, DrivesAlong);
        var force = rootExternalForceKp * doubleStanceCOMError - hold * (comVelocity - wish - carried);
        force[worldUpAxisID] = 0;
        root.body!.AddForce(force);
    }

    public void updateSwingAndStanceReferences()
    {
        bool left = stance == SimGlobals.LEFT_STANCE;
        (standHip, swingHip) = left ? (leftHip, rightHip) : (rightHip, leftHip);
        (standKnee, swingKnee) = left ? (leftKnee, rightKnee) : (rightKnee, leftKnee);
        (standAnkle, swingAnkle) = left ? (leftAnkle, rightAnkle) : (rightAnkle, leftAnkle);
    }

    /// <summary>The first foot after a loss of balance; afterwards they take turns.</summary>
    private void StartStep()
    {
        var toFrame = Quaternion.Conjugate(characterFrame);
        var lean = Vector3.Transform(-doubleStanceCOMError, toFrame);
        var feet = Vector3.Transform(lFoot.getWorldBottomPosition() - rFoot.getWorldBottomPosition(), toFrame);
        float side = Vector3.Dot(lean, character.localLeftAxis), front = Vector3.Dot(lean, character.localFrontAxis);
        float ahead = Vector3.Dot(feet, character.localFrontAxis); // of the left foot
        bool leftCarries;
        if (MathF.Abs(side) > 0.5f * MathF.Abs(front)) leftCarries = side > 0;  // the free leg crosses over
        else if (MathF.Abs(ahead) > 0.1f) leftCarries = ahead * front > 0;      // the foot that is left behind
        else leftCarries = stance != SimGlobals.LEFT_STANCE;
        setStance(leftCarries ? SimGlobals.LEFT_STANCE : SimGlobals.RIGHT_STANCE);
        phi = 0;
        behaviour!.conTransitionPlan();
        behaviour.simStepPlan(SimGlobals.dt);
    }

    private static bool StandsOn(CWRigidBody foot) =>
        foot.contactPoints.Count > 0 && Vector3.Dot(foot.contactPoints[0].n, SimGlobals.upAxis) > FlatEnough;

    private static void ReleaseLeg(Effector? foot, BendGoal? knee)
    {
        if (foot is null || knee is null) return;
        foot.PositionWeight = foot.RotationWeight = knee.Weight = 0;
    }

    // What a new state brings for the balance. Wishes that others left with the planner go before it, once.

    private const float SpeedUpTime = 0.03f; // seconds

    /// <summary>Does nothing before the body has its planner.</summary>
    public override void transitionToState(int stateIndex, int startStance)
    {
        if (behaviour is not { } wish) return;
        base.transitionToState(stateIndex, startStance);
        if (currentState is not { } state) return;
        tempStandFootBasePosition = swingFootBasePosition;
        doubleStanceMode = wish.doubleStanceMode && state.doubleStanceMode;
        doIPBelence = wish.doIPBelence && state.doIPBelence;

        comOffsetSagittal = Given(wish.comOffsetSagittal, state.comOffsetSagittal);
        comOffsetCoronal = Given(wish.comOffsetCoronal, state.comOffsetCoronal);
        duration = Positive(wish.time, state.stateTime);
        belenceError = Positive(wish.belenceError, state.belenceError);
        float rate = 0;
        velDSagittal = SpeedUp(velDSagittal, Given(wish.velDSagittal, state.velSagittal), ref rate);
        velDCoronal = SpeedUp(velDCoronal, Given(wish.velDCoronal, state.velCoronal), ref rate);
        rootExternalTorqueKp = Positive(wish.rootExternalTorqueKp, state.rootExternalTorqueKp);
        rootExternalTorqueKd = Positive(wish.rootExternalTorqueKd, state.rootExternalTorqueKd);
        rootExternalForceKp = Positive(wish.rootExternalForceKp, state.rootExternalForceKp);
        rootExternalForceKd = Positive(wish.rootExternalForceKd, state.rootExternalForceKd);
        stepHeight = Positive(wish.stepHeight, state.stepHeight);
        swingStepLength = Given(wish.swingStepLength, state.swingStepLength);
        standStepLength = Given(wish.standStepLength, state.standStepLength);

        isComputeIPStep = MathF.Abs(swingStepLength) < 0.01f && MathF.Abs(standStepLength) < 0.01f;
        wish.requestSagittalStepWidth(state.sagittalStepWidth);
        wish.coronalStepWidth = Positive(wish.coronalWidth, state.coronalStepWidth);
        wish.Forget();
    }

    private static float Given(float wish, float own) => wish != 0 ? wish : own;
    private static float Positive(float wish, float own) => wish > 0 ? wish : own;

    /// <summary>Slowing down is immediate, speeding up goes smoothly.</summary>
    private static float SpeedUp(float now, float target, ref float rate)
    {
        if (MathF.Abs(target) <= MathF.Abs(now)) return target;
        float pull = 2 / SpeedUpTime, dt = Time.Delta, decay = MathF.Exp(-pull * dt), off = now - target;
        float push = (rate + pull * off) * dt;
        rate = (rate - pull * push) * decay;
        return target + (off + push) * decay;
    }

    /// <summary>In the world; nothing releases the head.</summary>
    public void computeLookAtTarget(Vector3 target)
    {
        if (lookIK is null || bipedIK is null) return;
        lookIK.Weight = target != default ? 1 : 0;
        if (target != default) lookIK.TargetPosition = target;
    }
}
