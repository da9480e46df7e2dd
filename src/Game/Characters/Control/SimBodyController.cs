namespace LastOrders;

/// <summary>
/// Runs the controller states of one body: which one it is in, how far, on which foot. Entering a state sets the strength of
/// every muscle. Feet are the shins and hands the forearms: those are what touches floors and faces.
/// </summary>
public class SimBodyController : PoseController
{
    public readonly CWRigidBody root, belly, torso, head;
    public readonly CWRigidBody lUpperLeg, rUpperLeg, lLowerLeg, rLowerLeg, lFoot, rFoot, lHand, rHand;
    public readonly int lHipIndex, rHipIndex;
    public SimBodyData? statesData;

    /// <summary>How the hips shall be turned against the heading.</summary>
    public Quaternion qRootD = Quaternion.Identity;

    /// <summary>The foot that carries the body: 0 left, 1 right.</summary>
    public int stance;

    /// <summary>Seconds that the present state lasts.</summary>
    public float duration;

    public CWRigidBody stanceFoot = null!, swingFoot = null!, stanceHand = null!, swingHand = null!;
    public int stanceHipIndex, swingHipIndex;

    /// <summary>−1 is none.</summary>
    public int FSMStateIndex = -1, prevFSMState = -1, nextFSMState = -1;
    public SimBodyConState? currentState;

    /// <summary>How much of the state has passed: 0 to 1, again and again where it ends by hand.</summary>
    public float phi;

    /// <summary>His alone: others may be in the same state.</summary>
    private bool manualTransition;

    public bool isLeftReverseStance = true;

    /// <summary>The foot that carries is held where it stands while the other one steps.</summary>
    public bool isAddFootJoint => currentState is { fixedPositionKp: > 0 };
    public bool lFootTouchedTheGround, rFootTouchedTheGround, twoFootTouchedGround;
    public int startingState = 1, startingStance;

    public event EventHandler? onStartNewState, onCurrentStateEnded;

    public SimBodyController(Character figure) : base(figure)
    {
        CWRigidBody Segment(string name) =>
            figure.getARBByName(name) ?? throw new InvalidOperationException($"'{figure.ownerObject}' has no segment '{name}'.");
        (root, belly, torso, head) = (figure.rootCRB!, Segment("waist"), Segment("torso"), Segment("head"));
        (lUpperLeg, rUpperLeg, lLowerLeg, rLowerLeg) = (Segment("lUpperLeg"), Segment("rUpperLeg"), Segment("lLowerLeg"), Segment("rLowerLeg"));
        (lFoot, rFoot, lHand, rHand) = (lLowerLeg, rLowerLeg, Segment("lLowerArm"), Segment("rLowerArm"));
        (lHipIndex, rHipIndex) = (figure.getJointIndex("lHip"), figure.getJointIndex("rHip"));
        setStance(SimGlobals.LEFT_STANCE);
    }

    /// <summary>A <see cref="BipedalActions"/> value.</summary>
    public int currentStateID => FSMStateIndex;

    /// <summary>Asks for a state: now, or when the present one ends. The one in force is never begun again.</summary>
    /// <param name="startStance">−1 leaves it to the state.</param>
    public void gotoState(int index, bool immediately, int startStance = -1)
    {
        if (index == prevFSMState) return;
        if (immediately) transitionToState(index, startStance);
        else (nextFSMState, startingStance) = (index, startStance);
    }

    public void gotoState(BipedalActions state, bool immediately) => gotoState((int)state, immediately);

    /// <summary>Enters a state. A state that follows itself only starts its phase anew.</summary>
    public virtual void transitionToState(int stateIndex, int startStance)
    {
        if (prevFSMState >= 0 && stateIndex != prevFSMState)
        {
            nextFSMState = -1;
            FreeFeet();
            onCurrentStateEnded?.Invoke(this, EventArgs.Empty);
        }
        setFSMStateTo(stateIndex);
        manualTransition = false;
        if (currentState is null) return;
        setStance(startStance < 0 ? currentState.getStateStance(stance) : startStance);
        phi = 0;
        if (stateIndex != prevFSMState)
        {
            updateState();
            onStartNewState?.Invoke(this, EventArgs.Empty);
        }
        prevFSMState = FSMStateIndex;
    }

    /// <summary>Lets time pass; returns the state that has begun by it, or −1.</summary>
    public virtual int advanceInTime(float dt)
    {
        if (FSMStateIndex < 0) setFSMStateTo(startingState);
        if (dt <= 0 || currentState is null || statesData is null || FSMStateIndex >= statesData.getStateCount()) return -1;
        phi += dt / duration;
        if (!needTransition()) return -1;
        var (next, foot) = nextFSMState >= 0 ? (nextFSMState, startingStance) : (currentState.nextStateIndex, -1);
        transitionToState(next, foot);
        return next;
    }

    /// <summary>A manual state ends when he is told to, every other one after its time.</summary>
    private bool needTransition()
    {
        if (!currentState!.isManual) return phi >= 1;
        if (phi >= 1) phi -= 1;
        return manualTransition;
    }

    /// <summary>Ends a state that would last for ever.</summary>
    public void startManualTransition() => manualTransition = true;

    public virtual bool performPostTasks(float dt) => advanceInTime(dt) != -1;

    /// <summary>Says nothing to anybody.</summary>
    public void setFSMStateTo(int index)
    {
        int count = statesData?.getStateCount() ?? 0;
        FSMStateIndex = index < 0 ? -1 : Math.Min(index, count - 1);
        if (FSMStateIndex >= 0) currentState = statesData!.getState(FSMStateIndex);
    }

    public void setStance(int foot)
    {
        stance = foot;
        bool right = foot != SimGlobals.LEFT_STANCE;
        (stanceFoot, swingFoot) = right ? (rFoot, lFoot) : (lFoot, rFoot);
        (stanceHand, swingHand) = right ? (rHand, lHand) : (lHand, rHand);
        (stanceHipIndex, swingHipIndex) = right ? (rHipIndex, lHipIndex) : (lHipIndex, rHipIndex);
    }

    /// <summary>Gives the muscles the strength of the present state. Joints that it doesn't name keep theirs.</summary>
    public void updateState()
    {
        if (currentState is null) return; // his movements couldn't be read
        foreach (var wish in currentState.sTraj)
        {
            int index = wish.getJointIndex(stance, isLeftReverseStance);
            if (index < 0)
            {
                character.rootCJT?.setPinWeight(wish.pinWeight);
                continue;
            }
            var joint = character.joints[index];
            joint.setSpring(wish.jointKp);
            joint.setDamper(wish.jointKd);
            joint.setPinWeight(wish.pinWeight);
        }
    }

    private void FreeFeet()
    {
        lFoot.removeFixedPositionJoint();
        rFoot.removeFixedPositionJoint();
    }

    // Where the weight is against the feet, and where the body faces.

    private const float FallenAngle = 45, LyingAngle = 30;

    /// <summary>In the world.</summary>
    public Vector3 comPosition, comVelocity;

    /// <summary>Centre of mass off the middle of the feet, and its velocity, in the body's frame.</summary>
    public Vector3 d, v;

    /// <summary>How far before the middle of his feet, and to the left of it, his weight shall be.</summary>
    public float comOffsetSagittal, comOffsetCoronal;

    /// <summary>From the centre of mass to the middle of the feet, along the floor.</summary>
    public Vector3 doubleStanceCOMError;

    /// <summary>Degrees from upright.</summary>
    public float fallDownAngle;

    public bool isCharacterStandUp() => isFootInContactWithTheGround() && fallDownAngle < FallenAngle;
    public bool isCharacterOverFalldownAngle() => fallDownAngle > FallenAngle;
    public bool isFootInContactWithTheGround() => lFootTouchedTheGround || rFootTouchedTheGround;
    public Vector3 getStanceFootPos() => stanceFoot.getWorldBottomPosition();
    public Vector3 getSwingFootPos() => swingFoot.getWorldBottomPosition();

    public void updateDAndV()
    {
        var up = SimGlobals.upAxis;
        characterFrame = root.Object.Rotation;
        currentHeading = character.getHeading();
        (comPosition, comVelocity) = (character.getCOM(), character.getCOMVelocity());
        var toFrame = Quaternion.Conjugate(characterFrame);
        v = Vector3.Transform(comVelocity, toFrame);

        var feet = (getStanceFootPos() + getSwingFootPos()) / 2;
        var lean = comPosition - feet;
        d = Vector3.Transform(lean, toFrame);
        fallDownAngle = MathLib.Angle(lean, up);
        if (currentState is { dTrajX: not null } or { dTrajZ: not null } or { vTrajX: not null } or { vTrajZ: not null }) lean -= FollowWishes();
        if (comOffsetSagittal != 0 || comOffsetCoronal != 0)
            lean -= Vector3.Transform(comOffsetSagittal * character.localFrontAxis + comOffsetCoronal * character.localLeftAxis, currentHeading);
        doubleStanceCOMError = -lean;
        doubleStanceCOMError[worldUpAxisID] = 0;

        // Face down the hips say nothing about where somebody heads: his length does.
        if (fallDownAngle > LyingAngle && Vector3.Dot(Vector3.Transform(character.localFrontAxis, characterFrame), up) < 0)
            currentHeading = HeadingTo(head.Object.Position - root.Object.Position);
    }

    /// <summary>The state may want his weight elsewhere, or on its way: then that is balance.</summary>
    /// <returns>Where it shall be against the middle of his feet, in the world.</returns>
    private Vector3 FollowWishes()
    {
        var wish = computeD0(phi % 1);
        d -= wish;
        v -= computeV0(phi % 1);
        return Vector3.Transform(wish, currentHeading);
    }

    public Vector3 computeD0(float phase) => computeDorV(phase, currentState?.dTrajX, currentState?.dTrajZ, stance);
    public Vector3 computeV0(float phase) => computeDorV(phase, currentState?.vTrajX, currentState?.vTrajZ, stance);

    /// <summary>Such curves are written for the left stance: on the right foot he leans and goes to the other side.</summary>
    public static Vector3 computeDorV(float phase, GenericTrajectory<float>? trajX, GenericTrajectory<float>? trajZ, int stance)
    {
        float aside = trajX?.evaluate_catmull_rom(phase) ?? 0;
        return new(stance == SimGlobals.RIGHT_STANCE ? -aside : aside, 0, trajZ?.evaluate_catmull_rom(phase) ?? 0);
    }

    /// <summary>He turns wherever he is driven.</summary>
    public bool isFreeHeading = true;

    /// <summary>Reeling or not, he turns to a place in the world.</summary>
    public void setDesiredHeading(Vector3 target) => (desiredHeading, isFreeHeading) = (HeadingTo(target - root.Object.Position), false);

    /// <summary>The turn around up that brings the body's first front to a direction.</summary>
    private Quaternion HeadingTo(Vector3 direction)
    {
        direction[worldUpAxisID] = 0;
        var front = character.initalFront;
        float angle = float.DegreesToRadians(MathLib.Angle(front, direction));
        if (Vector3.Dot(Vector3.Cross(front, direction), SimGlobals.upAxis) < 0) angle = -angle;
        return Quaternion.CreateFromAxisAngle(SimGlobals.upAxis, angle);
    }
}
