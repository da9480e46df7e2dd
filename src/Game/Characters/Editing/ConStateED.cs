namespace LastOrders;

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
