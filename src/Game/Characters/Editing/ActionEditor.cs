namespace LastOrders;

/// <summary>
/// Lets somebody change the controller state that a body is in, and see at once what it does. All bodies of that kind share the
/// state; nothing is written to files.
/// </summary>
public sealed class ActionEditor : Component
{
    public ConStateED conState = new();
    public IKVMCController? controller;
    private bool isFilled;

    public void setController(IKVMCController con) => controller = con;

    /// <summary>A state has begun: the record shows it.</summary>
    public void updateState()
    {
        if (controller?.currentState is not { } state) return;
        var record = conState;
        (record.doubleStanceMode, record.doIPBelence, record.continueTrajectory) = (state.doubleStanceMode, state.doIPBelence, state.continueTrajectory);
        (record.transitionOnFootState, record.stateStance) = ((TransitionState)state.transitionOnFootState, (StanceType)state.getStance());
        (record.stepTime, record.belenceError, record.stepHeight) = (state.stateTime, state.belenceError, state.stepHeight);
        (record.swingStepLength, record.standStepLength) = (state.swingStepLength, state.standStepLength);
        (record.sagittalStepWidth, record.coronalStepWidth) = (state.sagittalStepWidth, state.coronalStepWidth);
        (record.comOffsetSagittal, record.comOffsetCoronal) = (state.comOffsetSagittal, state.comOffsetCoronal);
        (record.velSagittal, record.velCoronal, record.velSagittalInAir) = (state.velSagittal, state.velCoronal, state.velSagittalInAir);
        (record.rootExternalTorqueKp, record.rootExternalTorqueKd) = (state.rootExternalTorqueKp, state.rootExternalTorqueKd);
        (record.rootExternalForceKp, record.rootExternalForceKd) = (state.rootExternalForceKp, state.rootExternalForceKd);
        (record.fixedPositionKp, record.fixedPositionKd) = (state.fixedPositionKp, state.fixedPositionKd);
        (record.bodySpringKp, record.bodySpringKd) = (state.bodySpringKp, state.bodySpringKd);
        foreach (var (joint, way) in record.Joints) setEditorStateFromEngine(way, state.getTrajectory(joint));
        isFilled = true;
    }

    protected override void OnStep()
    {
        if (!isFilled || controller?.currentState is not { } state) return;
        var record = conState;
        (state.doubleStanceMode, state.doIPBelence, state.continueTrajectory) = (record.doubleStanceMode, record.doIPBelence, record.continueTrajectory);
        state.transitionOnFootState = (int)record.transitionOnFootState;
        state.setStance((int)record.stateStance);
        (state.stateTime, state.belenceError, state.stepHeight) = (record.stepTime, record.belenceError, record.stepHeight);
        (state.swingStepLength, state.standStepLength) = (record.swingStepLength, record.standStepLength);
        (state.sagittalStepWidth, state.coronalStepWidth) = (record.sagittalStepWidth, record.coronalStepWidth);
        (state.comOffsetSagittal, state.comOffsetCoronal) = (record.comOffsetSagittal, record.comOffsetCoronal);
        (state.velSagittal, state.velCoronal, state.velSagittalInAir) = (record.velSagittal, record.velCoronal, record.velSagittalInAir);
        (state.rootExternalTorqueKp, state.rootExternalTorqueKd) = (record.rootExternalTorqueKp, record.rootExternalTorqueKd);
        (state.rootExternalForceKp, state.rootExternalForceKd) = (record.rootExternalForceKp, record.rootExternalForceKd);
        (state.fixedPositionKp, state.fixedPositionKd) = (record.fixedPositionKp, record.fixedPositionKd);
        (state.bodySpringKp, state.bodySpringKd) = (record.bodySpringKp, record.bodySpringKd);
        foreach (var (joint, way) in record.Joints) setEnginTrajectoryFromEditor(state.getTrajectory(joint), way);
    }

    public static void setEditorStateFromEngine(TrajectoryED record, Trajectory? joint)
    {
        (record.characterFrameRelative, record.noReverseStance) = (joint?.relToCharFrame ?? false, joint?.noReverseStance ?? false);
        record.component = joint is null ? [new ComponentED()] : [.. joint.components.Select(Show)];
    }

    public static void setEnginTrajectoryFromEditor(Trajectory? joint, TrajectoryED record)
    {
        if (joint is null) return;
        (joint.relToCharFrame, joint.noReverseStance) = (record.characterFrameRelative, record.noReverseStance);
        for (int i = 0; i < Math.Min(joint.components.Count, record.component.Count); i++) Take(joint.components[i], record.component[i]);
    }

    private static ComponentED Show(TrajectoryComponent part)
    {
        var record = new ComponentED
        {
            offset = part.offset, reverseAngleOnLeftStance = part.reverseAngleOnLeftStance, reverseAngleOnRightStance = part.reverseAngleOnRightStance,
        };
        for (int i = 0; i < part.baseTraj.getKnotCount(); i++)
            record.baseTrajectory.Add(new(part.baseTraj.getKnotPosition(i), part.baseTraj.getKnotValue(i)));
        if (part.bFeedback is not { } feedback) return record;
        record.balance = new BalanceED
        {
            feedbackProjectionAxis = feedback.feedbackProjectionAxis, cd = feedback.cd, cv = feedback.cv, vMin = feedback.vMin, vMax = feedback.vMax,
            dMin = feedback.dMin, dMax = feedback.dMax, reversedCD = feedback.reversedCD, reversedCV = feedback.reversedCV,
        };
        return record;
    }

    private static void Take(TrajectoryComponent part, ComponentED record)
    {
        part.offset = record.offset;
        (part.reverseAngleOnLeftStance, part.reverseAngleOnRightStance) = (record.reverseAngleOnLeftStance, record.reverseAngleOnRightStance);
        var wish = record.balance;
        part.bFeedback = wish is { cd: 0, cv: 0 } ? null : new LinearBalanceFeedback
        {
            feedbackProjectionAxis = wish.feedbackProjectionAxis, cd = wish.cd, cv = wish.cv, vMin = wish.vMin, vMax = wish.vMax,
            dMin = wish.dMin, dMax = wish.dMax, reversedCD = wish.reversedCD, reversedCV = wish.reversedCV,
        };
        part.baseTraj.clear();
        foreach (var (t, angle) in record.baseTrajectory) part.baseTraj.addKnot(t, angle);
    }
}

public enum StanceType { LEFT_STANCE, RIGHT_STANCE, STATE_REVERSE_STANCE = 100, STATE_KEEP_STANCE }
public enum TransitionState { TRANSITIONONTIMEUP = 102, TRANSITIONONFOOTDOWN, TRANSITIONONPICKUP }

/// <summary>One knot of a curve.</summary>
public record struct TrajectoryDataED(float t, float angle);

public sealed class BalanceED
{
    public Vector3 feedbackProjectionAxis = Vector3.UnitX;
    public float cd, cv, vMin = -100, vMax = 100, dMin = -100, dMax = 100;
    public bool reversedCD, reversedCV;
}

public sealed class ComponentED
{
    public bool reverseAngleOnLeftStance, reverseAngleOnRightStance;
    public float offset;
    public BalanceED balance = new();
    public List<TrajectoryDataED> baseTrajectory = [];
}

public sealed class TrajectoryED
{
    public bool characterFrameRelative, noReverseStance;
    public List<ComponentED> component = [];
}

/// <summary>A controller state as somebody can edit it while the game runs.</summary>
public sealed class ConStateED
{
    public bool doubleStanceMode = true, doIPBelence;
    public TransitionState transitionOnFootState = TransitionState.TRANSITIONONTIMEUP;
    public StanceType stateStance;
    public float stepTime = 0.5f, belenceError = 0.2f, stepHeight = 0.4f, swingStepLength, standStepLength;
    public float sagittalStepWidth = 0.5f, coronalStepWidth = 0.5f, comOffsetSagittal, comOffsetCoronal, velSagittal, velCoronal;
    public float rootExternalTorqueKp, rootExternalTorqueKd, rootExternalForceKp, rootExternalForceKd;
    public float fixedPositionKp, fixedPositionKd, velSagittalInAir, bodySpringKp, bodySpringKd;
    public bool continueTrajectory;
    public TrajectoryED root = new(), SWING_Hip = new(), STANCE_Hip = new(), SWING_Knee = new(), STANCE_Knee = new(), SWING_Shoulder = new(),
        STANCE_Shoulder = new(), SWING_Elbow = new(), STANCE_Elbow = new(), SWING_Wrist = new(), STANCE_Wrist = new(), pelvis_waist = new(),
        waist_torso = new(), torso_head = new();

    /// <summary>With the names that they have in a state.</summary>
    public (string Joint, TrajectoryED Way)[] Joints =>
    [
        ("root", root), ("SWING_Hip", SWING_Hip), ("STANCE_Hip", STANCE_Hip), ("SWING_Knee", SWING_Knee), ("STANCE_Knee", STANCE_Knee),
        ("SWING_Shoulder", SWING_Shoulder), ("STANCE_Shoulder", STANCE_Shoulder), ("SWING_Elbow", SWING_Elbow), ("STANCE_Elbow", STANCE_Elbow),
        ("SWING_Wrist", SWING_Wrist), ("STANCE_Wrist", STANCE_Wrist), ("pelvis_waist", pelvis_waist), ("waist_torso", waist_torso),
        ("torso_head", torso_head),
    ];
}
