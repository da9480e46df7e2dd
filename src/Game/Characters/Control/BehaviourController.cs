namespace LastOrders;

/// <summary>
/// Plans the steps of one body, feels for the floor under its feet, and keeps wishes for the controller's next state: a wish of 0
/// (or true) asks for nothing.
/// </summary>
public sealed class BehaviourController
{
    private const float Ahead = 0.7f; // seconds of the wished speed
    private const float HighestStep = 0.9f; // units above the lower foot

    public readonly Character bip;
    public readonly IKVMCController lowLCon;
    public Vector3 swingFootStartPos, standFootStartPos;
    public float sagittalStepWidth, coronalStepWidth;

    /// <summary>How deep below a foot there may still be floor to stand on.</summary>
    public float maxStepHeight;

    /// <summary>People, hats, hands, ropes and what lies about are no floor.</summary>
    public uint stepLayerMask = ~Layers.Mask(2, 4, Layers.PlayerRole, Layers.WornHats, Layers.PropsLayer, Layers.Hands, Layers.Ropes, Layers.EnemyRole);

    // Wishes
    public bool doubleStanceMode = true, doIPBelence = true;
    public float time, belenceError, velDSagittal, velDCoronal, comOffsetSagittal, comOffsetCoronal;
    public float stepHeight, swingStepLength, standStepLength, coronalWidth;
    public float rootExternalTorqueKp, rootExternalTorqueKd, rootExternalForceKp, rootExternalForceKd;

    public BehaviourController(Character figure, IKVMCController controller)
    {
        (bip, lowLCon) = (figure, controller);
        maxStepHeight = controller.legLength;
    }

    /// <summary>Degrees that his own joints are turned beside his movement, around his left, his front and his up: by the number of the segment.</summary>
    public readonly SortedList<int, Vector3> bends = [];

    /// <param name="axis">0 his left: forwards. 1 his front: aside. 2 his up.</param>
    public void setUpperBodyPose(int axis, float root, float torso, float head)
    {
        Bend("pelvis", axis, root);
        Bend("waist", axis, torso);
        Bend("head", axis, head);
    }

    /// <summary>Thighs.</summary>
    public void setHipBend(float left, float right) => Bend("UpperLeg", left, right);

    /// <summary>Shins.</summary>
    public void setKneeBend(float left, float right) => Bend("LowerLeg", left, right);

    /// <summary>Thighs forwards, shins back by as much. Kept for whoever puts a stance together by hand: nobody does yet.</summary>
    public void setLegBend(float left, float right)
    {
        setHipBend(left, right);
        setKneeBend(-left, -right);
    }

    /// <summary>How bad a value is: 0 from <paramref name="minG"/> to <paramref name="maxG"/>, 1 from the outer two on, and in between between them.</summary>
    public static float getValueInFuzzyRange(float value, float minB, float minG, float maxG, float maxB) =>
        value <= minB || value >= maxB ? 1 : value < minG ? (minG - value) / (minG - minB) : value > maxG ? (value - maxG) / (maxB - maxG) : 0;

    private void Bend(string part, float left, float right)
    {
        Bend("l" + part, 0, left);
        Bend("r" + part, 0, right);
    }

    private void Bend(string segment, int axis, float degrees)
    {
        int at = SimBodyData.getBodyIndex(segment);
        var turn = bends.GetValueOrDefault(at);
        turn[axis] = degrees;
        if (turn == default) bends.Remove(at);
        else bends[at] = turn;
    }

    public void initializeDefaultParameters() => lowLCon.updateDAndV();
    public void requestSagittalStepWidth(float width) => sagittalStepWidth = width;

    /// <summary>The controller has taken the wishes over.</summary>
    public void Forget()
    {
        doubleStanceMode = doIPBelence = true;
        time = belenceError = velDSagittal = velDCoronal = comOffsetSagittal = comOffsetCoronal = 0;
        stepHeight = swingStepLength = standStepLength = coronalWidth = 0;
        rootExternalTorqueKp = rootExternalTorqueKd = rootExternalForceKp = rootExternalForceKd = 0;
    }

    /// <summary>A new state, or a new step of the same one.</summary>
    public void conTransitionPlan()
    {
        var con = lowLCon;
        con.updateSwingAndStanceReferences();
        (standFootStartPos, swingFootStartPos) = (con.getStanceFootPos(), con.getSwingFootPos());
        con.swingFoot.removeFixedPositionJoint();
        con.stanceFoot.removeFixedPositionJoint();
        if (con is { isAddFootJoint: true, stanceBelence: true, currentState: { } state })
            con.stanceFoot.addFixedPositionJoint(null, standFootStartPos, state.fixedPositionKp, state.fixedPositionKd);
        con.swingFootSagittalTrajectory.clear();
        con.swingFootCoronalTrajectory.clear();
        con.standFootSagittalTrajectory.clear();
        con.standFootCoronalTrajectory.clear();
        con.swingFootHeightTrajectory.clear();
        con.swingFootHeightTrajectory.addKnot(0, 0);
        con.swingFootHeightTrajectory.addKnot(0.5f, con.stepHeight);
        con.swingFootHeightTrajectory.addKnot(1, 0);
        if (con.isComputeIPStep)
        {
            Line(con.swingFootSagittalTrajectory, 0, 0);
            Line(con.swingFootCoronalTrajectory, 0, 0);
            return;
        }
        float ahead = ForStance(sagittalStepWidth), aside = ForStance(coronalStepWidth);
        Line(con.swingFootSagittalTrajectory, ahead, ahead + con.swingStepLength);
        Line(con.standFootSagittalTrajectory, -ahead, con.standStepLength - ahead);
        Line(con.swingFootCoronalTrajectory, aside, aside);
    }

    /// <summary>Before each physics step of a body that nothing holds.</summary>
    /// <param name="dt">Not used: all steps are equally long.</param>
    public void simStepPlan(float dt)
    {
        lowLCon.updateSwingAndStanceReferences();
        if (lowLCon.isComputeIPStep) setDesiredSwingFootLocation();
        adjustStepHeight();
    }

    /// <summary>The foot's way from here to the next step, as the fall leads it.</summary>
    public void setDesiredSwingFootLocation()
    {
        var con = lowLCon;
        var now = computeSwingFootLocationEstimate(con.comPosition, con.phi);
        var next = computeSwingFootLocationEstimate(con.comPosition + con.comVelocity * SimGlobals.dt, con.phi + SimGlobals.dt);
        Move(con.swingFootCoronalTrajectory, now[con.localLeftAxisID], next[con.localLeftAxisID]);
        Move(con.swingFootSagittalTrajectory, now[con.localFrontAxisID], next[con.localFrontAxisID]);

        void Move(GenericTrajectory<float> way, float from, float to)
        {
            way.setKnotValue(0, from);
            way.setKnotValue(1, to);
            way.setKnotPosition(0, con.phi);
            way.setKnotPosition(1, con.phi + SimGlobals.dt);
        }
    }

    /// <summary>From where the foot stood to where the fall needs it, in the body's frame.</summary>
    public Vector3 computeSwingFootLocationEstimate(Vector3 com, float phase)
    {
        var con = lowLCon;
        var landing = con.computeIPStepLocation();
        landing[con.localFrontAxisID] = adjustSagittalStepLocation(landing[con.localFrontAxisID]);
        landing[con.localLeftAxisID] = adjustCoronalStepLocation(landing[con.localLeftAxisID]);
        var start = Vector3.Transform(swingFootStartPos - com, Quaternion.Conjugate(con.characterFrame));
        float left = Math.Clamp((1 - phase) * (1 - phase), 0, 1);
        var place = Vector3.Lerp(landing, start, left);
        place[con.localUpAxisID] = 0;
        return place;
    }

    public float adjustSagittalStepLocation(float predicted) => predicted + ForStance(sagittalStepWidth);
    public float adjustCoronalStepLocation(float predicted) => predicted + ForStance(coronalStepWidth);

    /// <summary>Whoever follows his clip only has to know that there is a floor: one foot on it will do.</summary>
    /// <param name="known">What has felt it for his clip.</param>
    public void FeelFloor(FloorIK? known)
    {
        var (con, stand) = (lowLCon, lowLCon.getStanceFootPos());
        if (known?.LevelAt(stand) is { } level)
        {
            (con.standFootBasePosition, con.standFootBaseNormal) = (stand with { Y = level }, SimGlobals.upAxis);
            return;
        }
        if (!Floor(stand, stand, maxStepHeight + con.additionHeight, out con.standFootBasePosition, out con.standFootBaseNormal)) adjustStepHeight();
    }

    /// <summary>Feels for the floor: under both feet, and ahead of the one that swings.</summary>
    public void adjustStepHeight()
    {
        var con = lowLCon;
        var up = SimGlobals.upAxis;
        float deep = maxStepHeight + con.additionHeight;
        var (swing, stand) = (con.getSwingFootPos(), con.getStanceFootPos());
        var ahead = Vector3.Transform(con.velDSagittal * bip.localFrontAxis - con.velDCoronal * bip.localLeftAxis, con.characterFrame);
        ahead[con.worldUpAxisID] = 0;

        if (!Floor(swing + ahead * Ahead, swing, deep, out con.swingFootFrontPosition, out _)) con.swingFootFrontPosition = Below(con.swingHip);
        if (!Floor(swing, swing, 0.2f * maxStepHeight + con.additionHeight, out con.swingFootBasePosition, out con.swingFootBaseNormal))
            con.swingFootBasePosition = con.swingFootFrontPosition;
        if (!Floor(stand, stand, deep, out con.standFootBasePosition, out con.standFootBaseNormal)) con.standFootBasePosition = Below(con.standHip);
        con.swingToStandBaseVector = Vector3.Transform(con.standFootBasePosition - con.swingFootBasePosition, Quaternion.Conjugate(con.characterFrame));
        // Whoever loses his balance lifts his foot higher; who lies is past that, and would kick the air.
        float highest = MathF.Max(con.stepHeight, maxStepHeight), off = con.isCharacterStandUp() ? 2 * con.doubleStanceCOMError.Length() : 0;
        con.swingLegPanicHeight = Math.Clamp(off, con.stepHeight, highest) - con.stepHeight;

        Vector3 Below(CWJoint hip) => hip.getChildJointWorldPosition() - up * (con.legLength + con.additionHeight);
    }

    private bool Floor(Vector3 at, Vector3 foot, float deep, out Vector3 point, out Vector3 normal)
    {
        int height = lowLCon.worldUpAxisID;
        var (from, to) = (at, at);
        float lower = MathF.Min(lowLCon.getStanceFootPos()[height], lowLCon.getSwingFootPos()[height]);
        from[height] = MathF.Min(lowLCon.comPosition[height], lower + HighestStep); // nobody who reels steps onto a table
        to[height] = foot[height] - deep;
        bool found = Physics.Line(from, to, out var hit, stepLayerMask);
        (point, normal) = found ? (hit.Point, hit.Normal) : default;
        return found;
    }

    private float ForStance(float width) => width * lowLCon.localLeftAxisSign * (lowLCon.stance == SimGlobals.LEFT_STANCE ? 1 : -1);

    private static void Line(GenericTrajectory<float> way, float from, float to)
    {
        way.addKnot(0, from);
        way.addKnot(1, to);
    }
}
