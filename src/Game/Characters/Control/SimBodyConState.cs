/*
 * Holds what one controller state says and carries it from and to text. readState offers each line
 * to readNumber, then to readBlock, and handles the remaining words itself; writeState puts the
 * same values out again. Reading doesn't set HasCurves: FindCurves has to run after the lists and
 * limbs have changed, or MuscleCurves passes the state by. Because bodies share a state, what
 * differs between them, such as phase and present foot, is kept in SimBodyController.
 */
using static LastOrders.ConUtils;

namespace LastOrders;

/// <summary>
/// One state of a body's controller: how long it lasts, what follows, which foot carries the body, how strong the muscles are and
/// how it keeps its balance. All bodies of one kind share it.
/// </summary>
public sealed class SimBodyConState
{
    /// <summary>
    /// Above 1, so that getStance and setStance can carry them in the same int as the feet 0 and 1.
    /// </summary>
    public const int STATE_REVERSE_STANCE = 100, STATE_KEEP_STANCE = 101;
    /// <summary>
    /// SimBodyController.needTransition sets only the manual kind apart; with the other two the
    /// state ends when its phase reaches 1.
    /// </summary>
    public const int TRANSITIONONTIMEUP = 102, TRANSITIONONFOOTDOWN = 103, TRANSITIONONMANUAL = 104;

    /// <summary>
    /// Null where the state says nothing about that limb. One entry that isn't null is enough for
    /// FindCurves.
    /// </summary>
    public LimbIKPosition? swingHandIK, stanceHandIK, swingFootIK, stanceFootIK, swingShoulderIK, stanceShoulderIK, headIK, torsoIK;
    public readonly List<ExternalForce> sExternalForces = [];
    /// <summary>
    /// Order matters if a joint is named twice: whoever goes through the list sets the later values
    /// over the earlier ones.
    /// </summary>
    public readonly List<Trajectory> sTraj = [];
    public string name = "Uninitialized state";
    /// <summary>
    /// Counted over all loaded states, −1 for none. A state asked for through gotoState goes before
    /// it.
    /// </summary>
    public int nextStateIndex = -1;

    /// <summary>Seconds: the length of one recovery step.</summary>
    public float stateTime;

    /// <summary>Stands on both feet; steps when it loses its balance.</summary>
    public bool doubleStanceMode, doIPBelence;

    public float comOffsetSagittal, comOffsetCoronal, velSagittal, velCoronal;

    /// <summary>How far the centre of mass may be off the middle of the feet.</summary>
    public float belenceError = 0.2f;

    /// <summary>
    /// A file that doesn't name a number leaves the value given here, so a step is 0.4 high unless
    /// it says otherwise.
    /// </summary>
    public float stepHeight = 0.4f, swingStepLength, standStepLength, sagittalStepWidth, coronalStepWidth;

    /// <summary>What keeps the hips upright (N·m per degree, N·m·s) and over the feet (N/m, N·s/m).</summary>
    public float rootExternalTorqueKp, rootExternalTorqueKd, rootExternalForceKp, rootExternalForceKd;

    /// <summary>
    /// A fixedPositionKp above 0 also switches on SimBodyController.isAddFootJoint.
    /// </summary>
    public float fixedPositionKp, fixedPositionKd, velSagittalInAir, bodySpringKp, bodySpringKd;
    public bool continueTrajectory, reverseStance, keepStance;
    /// <summary>
    /// 0 left, 1 right. Counts only while reverseStance and keepStance are both false; setStance
    /// leaves −1 here when it sets one of them.
    /// </summary>
    public int stateStance;
    public int transitionOnFootState = TRANSITIONONTIMEUP;
    /// <summary>
    /// Null is not the same as a curve of zeros: one curve that isn't null makes updateDAndV take
    /// the wishes off d and v, and those still null count as 0 there.
    /// </summary>
    public GenericTrajectory<float>? dTrajX, dTrajZ, vTrajX, vTrajZ;

    /// <summary>Somebody has written where its joints, limbs or segments go.</summary>
    public bool HasCurves { get; private set; }

    /// <summary>Looks at what the state has now.</summary>
    public void FindCurves() => HasCurves = sExternalForces.Count > 0
        || sTraj.Exists(static way => way.components.Count > 0 || way.strengthTraj.getKnotCount() > 0)
        || (swingHandIK ?? stanceHandIK ?? swingFootIK ?? stanceFootIK ?? swingShoulderIK ?? stanceShoulderIK ?? headIK ?? torsoIK) is not null;

    /// <summary>The stance that the state brings, coming from another.</summary>
    public int getStateStance(int oldStance) => keepStance ? oldStance : reverseStance ? 1 - oldStance : stateStance;

    /// <summary>
    /// Packs the two flags and the foot into one number that setStance takes back: with keepStance
    /// alone it gives 101, and setStance(101) sets keepStance again.
    /// </summary>
    public int getStance() => reverseStance ? STATE_REVERSE_STANCE : keepStance ? STATE_KEEP_STANCE : stateStance != 0 ? 1 : 0;

    public void setStance(int stance)
    {
        // An unknown number changes nothing, not even the flags.
        if (stance is not (0 or 1 or STATE_REVERSE_STANCE or STATE_KEEP_STANCE)) return;
        (reverseStance, keepStance) = (stance == STATE_REVERSE_STANCE, stance == STATE_KEEP_STANCE);
        // No foot of its own remains for 100 and 101; getStateStance then works from the old one,
        // so reverse turns 0 into 1 and 1 into 0.
        stateStance = stance > 1 ? -1 : stance;
    }

    /// <summary>It begins anew until somebody ends it: see <see cref="SimBodyController.startManualTransition"/>.</summary>
    public bool isManual => transitionOnFootState == TRANSITIONONMANUAL;

    /// <summary>
    /// The first of that name, or null.
    /// </summary>
    public Trajectory? getTrajectory(string joint) => sTraj.Find(t => t.jointName == joint);
    public Trajectory? getTrajectory(int i) => i < sTraj.Count ? sTraj[i] : null;

    // Kept for whoever will write controller files: the game only reads them.
    public ExternalForce? getExternalForce(string body) => sExternalForces.Find(f => f.bName == body);
    /// <summary>
    /// Null past the end; i mustn't be negative.
    /// </summary>
    public ExternalForce? getExternalForce(int i) => i < sExternalForces.Count ? sExternalForces[i] : null;

    // Reading and writing a state.

    /// <param name="stateOffset">Number of states before this file's first one: what follows is counted within the file.</param>
    public void readState(ConReader reader, int stateOffset)
    {
        // A line that belongs to none of the three readers is passed over. Blocks read up to their
        // own end, so their inner lines don't come through here.
        while (reader.Read(CON_STATE_END))
            if (!readNumber(reader) && !readBlock(reader))
                switch (reader.Type)
                {
                    // With 12 states before this file, "nextState 3" becomes 15. A negative number
                    // stays −1 and isn't shifted.
                    case CON_NEXT_STATE: nextStateIndex = reader.Whole is var next and >= 0 ? next + stateOffset : -1; break;
                    // Cuts the keyword off the whole line, so a name may have spaces in it. The
                    // line has to begin with the keyword.
                    case CON_STATE_DESCRIPTION: name = reader.Line["description".Length..].Trim(); break;
                    case CON_TRANSITION_ON:
                        // Any other word, a misspelt one too, means that time ends the state.
                        transitionOnFootState = reader.Word switch
                        {
                            "footDown" => TRANSITIONONFOOTDOWN,
                            "manual" => TRANSITIONONMANUAL,
                            _ => TRANSITIONONTIMEUP,
                        };
                        break;
                    case CON_STATE_STANCE: readStance(reader.Word); break;
                    case CON_DOUBLESTANCEMODE: doubleStanceMode = reader.Flag; break;
                    case CON_DOIPBELENCE: doIPBelence = reader.Flag; break;
                    case CON_CONTINUETRAJECTORY: continueTrajectory = reader.Flag; break;
                }
    }

    /// <summary>
    /// Both flags are set anew by each word, so a later "left" undoes an earlier "same". "reverse"
    /// and "same" leave stateStance as it was, since it doesn't count beside them.
    /// </summary>
    private void readStance(string word)
    {
        (reverseStance, keepStance) = (word == "reverse", word == "same");
        if (word == "left") stateStance = 0;
        else if (word == "right") stateStance = 1;
    }

    /// <summary>
    /// True when the line was a number and is dealt with. A new number needs a case here and an
    /// entry in numbers, or it gets lost between writing and reading.
    /// </summary>
    private bool readNumber(ConReader reader)
    {
        switch (reader.Type)
        {
            case CON_STATE_TIME: stateTime = reader.Number; return true;
            case CON_VELSAGITTAL: velSagittal = reader.Number; return true;
            case CON_VELCORONAL: velCoronal = reader.Number; return true;
            case CON_STEPHEIGHT: stepHeight = reader.Number; return true;
            case CON_SAGITTALSTEPWIDTH: sagittalStepWidth = reader.Number; return true;
            case CON_CORONALSTEPWIDTH: coronalStepWidth = reader.Number; return true;
            case CON_SWINGSTEPLENGTH: swingStepLength = reader.Number; return true;
            case CON_STANDSTEPLENGTH: standStepLength = reader.Number; return true;
            case CON_BELENCEERROR: belenceError = reader.Number; return true;
            case CON_COMOFFSETSAGITTAL: comOffsetSagittal = reader.Number; return true;
            case CON_COMOFFSETCORONAL: comOffsetCoronal = reader.Number; return true;
            case CON_ROOTEXTERNALTORQUEKP: rootExternalTorqueKp = reader.Number; return true;
            case CON_ROOTEXTERNALTORQUEKD: rootExternalTorqueKd = reader.Number; return true;
            case CON_ROOTEXTERNALFORCEKP: rootExternalForceKp = reader.Number; return true;
            case CON_ROOTEXTERNALFORCEKD: rootExternalForceKd = reader.Number; return true;
            case CON_FIXEDPOSITIONKP: fixedPositionKp = reader.Number; return true;
            case CON_FIXEDPOSITIONKD: fixedPositionKd = reader.Number; return true;
            case CON_BODYSPRINGKP: bodySpringKp = reader.Number; return true;
            case CON_BODYSPRINGKD: bodySpringKd = reader.Number; return true;
            case CON_VELSAGITTAL_INAIR: velSagittalInAir = reader.Number; return true;
            default: return false;
        }
    }

    private bool readBlock(ConReader reader)
    {
        switch (reader.Type)
        {
            // A fresh curve for each block: a second block of the same kind replaces the first
            // instead of adding knots to it.
            case CON_D_TRAJX_START: reader.ReadKnots(dTrajX = new(), CON_D_TRAJX_END); return true;
            case CON_D_TRAJZ_START: reader.ReadKnots(dTrajZ = new(), CON_D_TRAJZ_END); return true;
            case CON_V_TRAJX_START: reader.ReadKnots(vTrajX = new(), CON_V_TRAJX_END); return true;
            case CON_V_TRAJZ_START: reader.ReadKnots(vTrajZ = new(), CON_V_TRAJZ_END); return true;
            case CON_TRAJECTORY_START:
                var joint = new Trajectory { jointName = reader.Word };
                joint.readTrajectory(reader);
                sTraj.Add(joint);
                return true;
            case CON_EXTERNALFORCE:
                var force = new ExternalForce { bName = reader.Word };
                force.readExternalForce(reader);
                sExternalForces.Add(force);
                return true;
            case CON_IKPOSITION_START:
                // The name stands on the block's opening line, so it must be taken before
                // readIKPosition moves the reader on.
                var limb = new LimbIKPosition { jointName = reader.Word };
                limb.readIKPosition(reader);
                keep(limb);
                return true;
            default: return false;
        }
    }

    /// <summary>
    /// A limb with another name has been read to its end by now, which keeps the reader in step,
    /// but it is dropped. A second one of the same name replaces the first.
    /// </summary>
    private void keep(LimbIKPosition limb)
    {
        switch (limb.jointName)
        {
            case "SWING_Hand": swingHandIK = limb; break;
            case "STANCE_Hand": stanceHandIK = limb; break;
            case "SWING_Foot": swingFootIK = limb; break;
            case "STANCE_Foot": stanceFootIK = limb; break;
            case "SWING_Shoulder": swingShoulderIK = limb; break;
            case "STANCE_Shoulder": stanceShoulderIK = limb; break;
            case "Head": headIK = limb; break;
            case "Torso": torsoIK = limb; break;
        }
    }

    /// <summary>
    /// Holds just this one state; a file that is already there is overwritten.
    /// </summary>
    public void writeStateToFile(string fileName, int index)
    {
        using var file = File.CreateText(fileName);
        writeState(new ConWriter(file), index);
    }

    /// <summary>
    /// The index goes into the heading only and changes nothing in the state.
    /// </summary>
    public void writeState(ConWriter writer, int index)
    {
        writer.Blank();
        writer.Blank();
        writer.Line(0, $"ConState {index}");
        writer.Line(1, "description " + name);
        // Written as counted over all states. A state read with an offset of 12 puts out 15 for
        // its file's 3, which reads back as 15 with an offset of 0.
        writer.Line(1, $"nextState {nextStateIndex}");
        writer.Line(1, "transitionOn " + transitionOnFootState switch
        {
            TRANSITIONONFOOTDOWN => "footDown",
            TRANSITIONONMANUAL => "manual",
            _ => "timeUp",
        });
        // Left out when there is no word for the stance; a new state that reads this stays at 0,
        // left.
        if (stanceWord is { } stance) writer.Line(1, "stateStance " + stance);
        writer.Line(1, "time", stateTime);
        writer.Line(1, "doubleStanceMode", doubleStanceMode);
        writer.Line(1, "doIPBelence", doIPBelence);
        foreach (var (word, value) in numbers) writer.Line(1, word, value);
        writer.Line(1, "continueTrajectory", continueTrajectory);
        writer.Blank();
        // Curves that are null are left out, so that they are null again after reading.
        if (dTrajX is not null) writer.Knots(1, "dTrajX", dTrajX);
        if (dTrajZ is not null) writer.Knots(1, "dTrajZ", dTrajZ);
        if (vTrajX is not null) writer.Knots(1, "vTrajX", vTrajX);
        if (vTrajZ is not null) writer.Knots(1, "vTrajZ", vTrajZ);
        writer.Blank();
        // The order shapes only the text: keep sorts limbs by name when they are read.
        foreach (var limb in new[] { swingHandIK, stanceHandIK, swingFootIK, stanceFootIK, swingShoulderIK, stanceShoulderIK, headIK, torsoIK })
        {
            if (limb is null) continue;
            writer.Blank();
            limb.writeIKPosition(writer);
        }
        foreach (var joint in sTraj)
        {
            writer.Blank();
            joint.writeTrajectory(writer);
        }
        foreach (var force in sExternalForces)
        {
            writer.Blank();
            force.writeExternalForce(writer);
        }
        writer.Line(0, "/ConState");
    }

    /// <summary>
    /// Asks the flags before the foot, in the same order as getStance. Null only when neither is
    /// set and stateStance is not 0 or 1.
    /// </summary>
    private string? stanceWord =>
        reverseStance ? "reverse" : keepStance ? "same" : stateStance switch { 0 => "left", 1 => "right", _ => null };

    /// <summary>
    /// Pairs each word of the file with its present value, built anew at each call. stateTime isn't
    /// among them, because writeState puts it out on its own. The words needn't match the fields:
    /// velSagittalInAir goes out as "velInAir".
    /// </summary>
    private (string, float)[] numbers =>
    [
        ("comOffsetSagittal", comOffsetSagittal), ("comOffsetCoronal", comOffsetCoronal), ("velSagittal", velSagittal),
        ("velCoronal", velCoronal), ("belenceError", belenceError), ("stepHeight", stepHeight), ("swingStepLength", swingStepLength),
        ("standStepLength", standStepLength), ("sagittalStepWidth", sagittalStepWidth), ("coronalStepWidth", coronalStepWidth),
        ("rootExternalTorqueKp", rootExternalTorqueKp), ("rootExternalTorqueKd", rootExternalTorqueKd),
        ("rootExternalForceKp", rootExternalForceKp), ("rootExternalForceKd", rootExternalForceKd), ("fixedPositionKp", fixedPositionKp),
        ("fixedPositionKd", fixedPositionKd), ("velInAir", velSagittalInAir), ("bodySpringKp", bodySpringKp), ("bodySpringKd", bodySpringKd),
    ];
}
