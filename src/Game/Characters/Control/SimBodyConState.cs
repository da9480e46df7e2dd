namespace LastOrders;

/// <summary>
/// One state of a body's controller: how long it lasts, what follows, which foot carries the body, how strong the muscles are and
/// how it keeps its balance. All bodies of one kind share it.
/// </summary>
public sealed partial class SimBodyConState
{
    public const int STATE_REVERSE_STANCE = 100, STATE_KEEP_STANCE = 101;
    public const int TRANSITIONONTIMEUP = 102, TRANSITIONONFOOTDOWN = 103, TRANSITIONONMANUAL = 104;

    public LimbIKPosition? swingHandIK, stanceHandIK, swingFootIK, stanceFootIK, swingShoulderIK, stanceShoulderIK, headIK, torsoIK;
    public readonly List<ExternalForce> sExternalForces = [];
    public readonly List<Trajectory> sTraj = [];
    public string name = "Uninitialized state";
    public int nextStateIndex = -1;

    /// <summary>Seconds: the length of one recovery step.</summary>
    public float stateTime;

    /// <summary>Stands on both feet; steps when it loses its balance.</summary>
    public bool doubleStanceMode, doIPBelence;

    public float comOffsetSagittal, comOffsetCoronal, velSagittal, velCoronal;

    /// <summary>How far the centre of mass may be off the middle of the feet.</summary>
    public float belenceError = 0.2f;

    public float stepHeight = 0.4f, swingStepLength, standStepLength, sagittalStepWidth, coronalStepWidth;

    /// <summary>What keeps the hips upright (N·m per degree, N·m·s) and over the feet (N/m, N·s/m).</summary>
    public float rootExternalTorqueKp, rootExternalTorqueKd, rootExternalForceKp, rootExternalForceKd;

    public float fixedPositionKp, fixedPositionKd, velSagittalInAir, bodySpringKp, bodySpringKd;
    public bool continueTrajectory, reverseStance, keepStance;
    public int stateStance;
    public bool manualTransition;
    public int transitionOnFootState = TRANSITIONONTIMEUP;
    public GenericTrajectory<float>? dTrajX, dTrajZ, vTrajX, vTrajZ;

    /// <summary>The stance that the state brings, coming from another.</summary>
    public int getStateStance(int oldStance) => keepStance ? oldStance : reverseStance ? 1 - oldStance : stateStance;

    public int getStance() => reverseStance ? STATE_REVERSE_STANCE : keepStance ? STATE_KEEP_STANCE : stateStance != 0 ? 1 : 0;

    public void setStance(int stance)
    {
        if (stance is not (0 or 1 or STATE_REVERSE_STANCE or STATE_KEEP_STANCE)) return;
        (reverseStance, keepStance) = (stance == STATE_REVERSE_STANCE, stance == STATE_KEEP_STANCE);
        stateStance = stance > 1 ? -1 : stance;
    }

    /// <summary>A manual state ends when it is told to, every other one after its time.</summary>
    public bool needTransition(float phi)
    {
        if (transitionOnFootState != TRANSITIONONMANUAL) return phi >= 1;
        bool told = manualTransition;
        manualTransition = false;
        return told;
    }

    public void startManualTransition() => manualTransition = true;

    public Trajectory? getTrajectory(string joint) => sTraj.Find(t => t.jointName == joint);
    public Trajectory? getTrajectory(int i) => i < sTraj.Count ? sTraj[i] : null;
    public ExternalForce? getExternalForce(string body) => sExternalForces.Find(f => f.bName == body);
    public ExternalForce? getExternalForce(int i) => i < sExternalForces.Count ? sExternalForces[i] : null;
}
