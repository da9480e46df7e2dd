/*
 * Holds the parts of a controller state that run over its phase: joint targets, limb paths and
 * pushes on segments, each with code to read itself from a controller text and write itself back.
 * Reading fills names, flags and curves; SimBodyData.resolveJoints must then turn the names of
 * joints and pushed bodies into numbers, which stand at -1 until it has run. For a joint,
 * evaluateTrajectory asks the components for one turn each and multiplies them into a single
 * rotation, while getJointIndex picks the side and evaluateStrength gives the muscle's share at
 * that phase.
 */
using static LastOrders.ConUtils;

namespace LastOrders;

/// <summary>
/// What a state asks of one joint: how strong its muscle is and how firmly it follows the clip. Names that begin with SWING_ or
/// STANCE_ change sides with the foot that carries the body.
/// </summary>
public sealed class Trajectory
{
    /// <summary>
    /// The place in this list decides the axis in evaluateTrajectory, so the order of the component
    /// blocks in the text matters.
    /// </summary>
    public readonly List<TrajectoryComponent> components = [];
    /// <summary>
    /// Filled by SimBodyData.resolveJoints from jointName; -1 means not resolved yet, or a name
    /// that bipJoints doesn't hold. SWING_Knee becomes rKnee, 10, for the left stance and lKnee, 9,
    /// for the right.
    /// </summary>
    public int leftStanceIndex = -1, rightStanceIndex = -1;
    public string jointName = "NoNameJoint";
    public bool relToCharFrame, noReverseStance, coverRotation;

    /// <summary>2000 is full strength, 100 rests without swinging.</summary>
    public float jointKp, jointKd;

    /// <summary>
    /// Starts at 1, so a text without this line leaves the weight whole.
    /// </summary>
    public float pinWeight = 1;

    /// <summary>In a state that strikes: with what.</summary>
    public HitFeedback? hitFeedback;

    /// <summary>
    /// May stay empty: evaluateStrength then answers 1 at every phase.
    /// </summary>
    public GenericTrajectory<float> strengthTraj = new();

    /// <summary>
    /// With noReverseStance the carrying foot has no say and the caller's isLeftReverseStance picks
    /// the side. The answer is -1 if that side's name wasn't resolved, so check it before using it
    /// as an index.
    /// </summary>
    public int getJointIndex(int stance, bool isLeftReverseStance) =>
        (noReverseStance ? isLeftReverseStance : stance == SimGlobals.LEFT_STANCE) ? leftStanceIndex : rightStanceIndex;

    /// <summary>
    /// The knots are checked first so that a joint without a strength curve keeps its full
    /// strength.
    /// </summary>
    public float evaluateStrength(float phi) => strengthTraj.getKnotCount() > 0 ? strengthTraj.evaluate_catmull_rom(phi) : 1;

    /// <summary>The joint's turn: its components around the body's left, front and up axis, one after the other.</summary>
    public Quaternion evaluateTrajectory(SimBodyController con, CWJoint? j, int stance, float phi, Vector3 d, Vector3 v, bool bareTrajectory)
    {
        var turn = Quaternion.Identity;
        for (int i = 0; i < components.Count; i++)
        {
            // The axis comes from the place in the list, not from the component's own
            // rotationAxis: 0 is left, 1 front, 2 up, and a fourth or later one turns around left
            // again.
            var axis = i switch { 1 => con.character.localFrontAxis, 2 => con.character.localUpAxis, _ => con.character.localLeftAxis };
            // The new turn is multiplied on the left, so it acts after the earlier ones. Swapping
            // the factors would reverse the order of the three axes and give another pose.
            turn = components[i].evaluateTrajectoryComponent(con, j, stance, axis, phi, d, v, bareTrajectory) * turn;
        }
        // With a joint, the turn is applied before the joint's initial local rotation, so
        // components that all give zero degrees leave the joint in that initial rotation. Without
        // a joint the plain turn is returned.
        return j is null ? turn : j.initialLocalRotation * turn;
    }

    /// <summary>
    /// Starts inside the block: jointName is not set here, so the caller has to provide it. A line
    /// of a kind without a case is skipped, and a repeated number keeps its last value.
    /// </summary>
    public void readTrajectory(ConReader reader)
    {
        while (reader.Read(CON_TRAJECTORY_END))
            switch (reader.Type)
            {
                case CON_TRAJ_COMPONENT:
                    components.Add(new TrajectoryComponent());
                    // The component goes on with the same reader up to its own end mark, after
                    // which this loop takes over again.
                    components[^1].readTrajectoryComponent(reader);
                    break;
                case CON_STRENGTH_TRAJECTORY_START: reader.ReadKnots(strengthTraj, CON_STRENGTH_TRAJECTORY_END); break;
                case CON_CHAR_FRAME_RELATIVE: relToCharFrame = true; break;
                case CON_NOT_REVERSE_STANCE: noReverseStance = true; break;
                case CON_COVER_ROTATION: coverRotation = true; break;
                case CON_JOINT_KP: jointKp = reader.Number; break;
                case CON_JOINT_KD: jointKd = reader.Number; break;
                case CON_PINWEIGHT: pinWeight = reader.Number; break;
                case CON_HITFEEDBACK:
                    // A second such block replaces the first. The body it strikes with is filled
                    // in by SimBodyData.resolveJoints, which therefore has to run after reading.
                    hitFeedback = new HitFeedback();
                    hitFeedback.readHitFeedback(reader);
                    break;
            }
    }

    public void writeTrajectory(ConWriter writer)
    {
        writer.Line(1, "trajectory " + jointName);
        if (relToCharFrame) writer.Line(2, "characterFrameRelative");
        if (noReverseStance) writer.Line(2, "noReverseStance");
        writer.Line(2, "jointKp", jointKp);
        writer.Line(2, "jointKd", jointKd);
        writer.Line(2, "pinWeight", pinWeight);
        // Left out when empty; read back, the empty curve again means strength 1.
        if (strengthTraj.getKnotCount() > 0) writer.Knots(2, "strengthTrajectory", strengthTraj);
        foreach (var component in components) component.writeTrajectoryComponent(writer);
        writer.Line(1, "/trajectory");
    }
}

/// <summary>One turn of a joint over a state's phase, in degrees.</summary>
public sealed class TrajectoryComponent
{
    /// <summary>
    /// The answer for "neither stance". It must differ from 0 and 1, which are the stance numbers.
    /// </summary>
    public const int ROS_DONT_REVERSE = 100;

    /// <summary>
    /// The angle over the phase, and two optional factors on it, looked up by d.X and v.X; an empty
    /// factor curve counts as 1.
    /// </summary>
    public GenericTrajectory<float> baseTraj = new(), dTrajScale = new(), vTrajScale = new();
    public bool reverseAngleOnLeftStance, reverseAngleOnRightStance;
    public Vector3 rotationAxis;
    public BalanceFeedback? bFeedback;
    public float offset;

    /// <summary>Kept for whoever will write controller files: the game only reads them.</summary>
    public int getReverseOnStance() => reverseAngleOnLeftStance ? 0 : reverseAngleOnRightStance ? 1 : ROS_DONT_REVERSE;

    /// <summary>Kept for the same one.</summary>
    public void setReverseOnStance(int stance)
    {
        // Other numbers leave both flags as they were. ROS_DONT_REVERSE gets through and clears
        // both, as it equals neither 0 nor 1.
        if (stance is not (0 or 1 or ROS_DONT_REVERSE)) return;
        (reverseAngleOnLeftStance, reverseAngleOnRightStance) = (stance == 0, stance == 1);
    }

    /// <summary>
    /// Without a feedback the correction is 0 degrees.
    /// </summary>
    public float computeFeedback(SimBodyController con, CWJoint? j, float phi, Vector3 d, Vector3 v) =>
        bFeedback?.getFeedbackContribution(con, j, phi, d, v) ?? 0;

    /// <summary>
    /// Scales the curve, adds the offset, mirrors for the stance and adds the balance correction
    /// last. With offset 5, curve 20, scale 0.5 and feedback 3 the angle is 15; mirrored it is -15,
    /// and the result -12 degrees.
    /// </summary>
    public Quaternion evaluateTrajectoryComponent(SimBodyController con, CWJoint? j, int stance, Vector3 axis, float phi, Vector3 d, Vector3 v,
        bool bareTrajectory)
    {
        float scale = 1;
        // A bare trajectory skips both factors but still gets offset, mirroring and feedback.
        if (!bareTrajectory && dTrajScale.getKnotCount() > 0) scale = dTrajScale.evaluate_linear(d.X);
        if (!bareTrajectory && vTrajScale.getKnotCount() > 0) scale *= vTrajScale.evaluate_linear(v.X);
        float angle = offset + scale * baseTraj.evaluate_catmull_rom(phi);
        if (stance == SimGlobals.RIGHT_STANCE ? reverseAngleOnRightStance : reverseAngleOnLeftStance) angle = -angle;
        // Added after the change of sign, so the correction itself isn't mirrored here.
        angle += computeFeedback(con, j, phi, d, v);
        return Rotations.Around(axis, angle);
    }

    public void readTrajectoryComponent(ConReader reader)
    {
        while (reader.Read(CON_TRAJ_COMPONENT_END))
            switch (reader.Type)
            {
                case CON_ROTATION_AXIS: rotationAxis = MathLib.Direction(reader.Vector); break;
                // A word other than left or right matches neither case, and the line is passed
                // over.
                case CON_REVERSE_ANGLE_ON_STANCE when reader.Word == "left": reverseAngleOnLeftStance = true; break;
                case CON_REVERSE_ANGLE_ON_STANCE when reader.Word == "right": reverseAngleOnRightStance = true; break;
                case CON_OFFSET: offset = reader.Number; break;
                case CON_BASE_TRAJECTORY_START: reader.ReadKnots(baseTraj, CON_BASE_TRAJECTORY_END); break;
                case CON_D_SCALE_TRAJECTORY_START: reader.ReadKnots(dTrajScale, CON_D_SCALE_TRAJECTORY_END); break;
                case CON_V_SCALE_TRAJECTORY_START: reader.ReadKnots(vTrajScale, CON_V_SCALE_TRAJECTORY_END); break;
                case CON_FEEDBACK_START:
                    BalanceFeedback? feedback = reader.Word switch
                    {
                        "linear" => new LinearBalanceFeedback(),
                        "doubleStance" => new DoubleStanceFeedback(),
                        _ => null,
                    };
                    // This break leaves the switch, not the loop, and a feedback read earlier
                    // stays in place.
                    if (feedback is null) break; // its lines mean nothing here and are passed over
                    bFeedback = feedback;
                    feedback.loadFromFile(reader);
                    break;
            }
    }

    public void writeTrajectoryComponent(ConWriter writer)
    {
        writer.Line(2, "component");
        writer.Line(3, "rotationAxis", rotationAxis);
        // Zero is what a new component starts with, so leaving it out loses nothing.
        if (offset != 0) writer.Line(3, "offset", offset);
        if (reverseAngleOnLeftStance) writer.Line(3, "reverseTargetAngleOnStance left");
        else if (reverseAngleOnRightStance) writer.Line(3, "reverseTargetAngleOnStance right");
        bFeedback?.writeToFile(writer);
        writer.Knots(3, "baseTrajectory", baseTraj);
        if (dTrajScale.getKnotCount() > 0) writer.Knots(3, "dScaleTraj", dTrajScale);
        if (vTrajScale.getKnotCount() > 0) writer.Knots(3, "vScaleTraj", vTrajScale);
        writer.Line(2, "/component");
    }
}

/// <summary>Where a hand, a foot, a shoulder, the head or the trunk goes over a state's phase. Written for the left stance.</summary>
public sealed class LimbIKPosition
{
    public readonly GenericTrajectory<Vector3> baseTraj = new();
    public string jointName = "NoNameJoint";

    /// <summary>Isn't mirrored for the right stance.</summary>
    public bool noReverseStance;

    /// <summary>
    /// Reads up to the end mark and skips other kinds of line; jointName has to come from the
    /// caller.
    /// </summary>
    public void readIKPosition(ConReader reader)
    {
        while (reader.Read(CON_IKPOSITION_END))
            if (reader.Type == CON_NOT_REVERSE_STANCE) noReverseStance = true;
            else if (reader.Type == CON_BASE_POSITION_START) reader.ReadKnots(baseTraj, CON_BASE_POSITION_END);
    }

    public void writeIKPosition(ConWriter writer)
    {
        writer.Line(1, "IKPosition " + jointName);
        if (noReverseStance) writer.Line(1, "noReverseStance");
        writer.Knots(2, "basePosition", baseTraj);
        writer.Line(1, "/IKPosition");
    }
}

/// <summary>A push and a twist on one segment over a state's phase.</summary>
public sealed class ExternalForce
{
    /// <summary>
    /// Places in bipBodies, set by SimBodyData.resolveJoints from bName; -1 if the name isn't found
    /// there.
    /// </summary>
    public int leftStanceARBIndex = -1, rightStanceARBIndex = -1;

    /// <summary>As written in the file: SWING_ and STANCE_ change sides with the stance.</summary>
    public string bName = "NoNameBody";

    public readonly GenericTrajectory<float> forceX = new(), forceY = new(), forceZ = new(), torqueX = new(), torqueY = new(), torqueZ = new();

    /// <summary>
    /// Each axis has its own block with its own end mark, and an axis not named in the text keeps
    /// an empty curve.
    /// </summary>
    public void readExternalForce(ConReader reader)
    {
        while (reader.Read(CON_EXTERNALFORCE_END))
            switch (reader.Type)
            {
                case CON_EXTERNALFORCE_X: reader.ReadKnots(forceX, CON_EXTERNALFORCE_X_END); break;
                case CON_EXTERNALFORCE_Y: reader.ReadKnots(forceY, CON_EXTERNALFORCE_Y_END); break;
                case CON_EXTERNALFORCE_Z: reader.ReadKnots(forceZ, CON_EXTERNALFORCE_Z_END); break;
                case CON_EXTERNALTORQUE_X: reader.ReadKnots(torqueX, CON_EXTERNALTORQUE_X_END); break;
                case CON_EXTERNALTORQUE_Y: reader.ReadKnots(torqueY, CON_EXTERNALTORQUE_Y_END); break;
                case CON_EXTERNALTORQUE_Z: reader.ReadKnots(torqueZ, CON_EXTERNALTORQUE_Z_END); break;
            }
    }

    public void writeExternalForce(ConWriter writer)
    {
        writer.Line(1, "externalforce " + bName);
        // Pairs each word with its curve so that one loop writes all six; empty ones are left out.
        foreach (var (word, curve) in ((string, GenericTrajectory<float>)[])[("forceX", forceX), ("forceY",
            forceY), ("forceZ", forceZ), ("torqueX", torqueX), ("torqueY", torqueY), ("torqueZ", torqueZ)])
            if (curve.getKnotCount() > 0) writer.Knots(2, word, curve);
        writer.Line(1, "/externalforce");
    }
}
