/*
 * Turns a joint around one axis by an angle that follows the state's phase.
 * readTrajectoryComponent fills the curves, flags and optional balance feedback from a controller
 * text, and writeTrajectoryComponent puts them back. In between, evaluateTrajectoryComponent
 * combines them into a rotation around an axis that its caller supplies.
 */
using static LastOrders.ConUtils;

namespace LastOrders;

/// <summary>One turn of a joint over a state's phase, in degrees.</summary>
public sealed class TrajectoryComponent
{
    public const int ROS_DONT_REVERSE = 100;

    /// <summary>
    /// Only baseTraj gives degrees; the other two are factors on it and may stay empty.
    /// </summary>
    public GenericTrajectory<float> baseTraj = new(), dTrajScale = new(), vTrajScale = new();
    public bool reverseAngleOnLeftStance, reverseAngleOnRightStance;
    public Vector3 rotationAxis;
    public BalanceFeedback? bFeedback;
    public float offset;

    /// <summary>
    /// The left flag is asked first, so it decides if both are set.
    /// </summary>
    public int getReverseOnStance() => reverseAngleOnLeftStance ? 0 : reverseAngleOnRightStance ? 1 : ROS_DONT_REVERSE;

    public void setReverseOnStance(int stance)
    {
        // Rejects unknown numbers before the flags are touched; ROS_DONT_REVERSE is let through to
        // clear them.
        if (stance is not (0 or 1 or ROS_DONT_REVERSE)) return;
        (reverseAngleOnLeftStance, reverseAngleOnRightStance) = (stance == 0, stance == 1);
    }

    public float computeFeedback(SimBodyController con, CWJoint? j, float phi, Vector3 d, Vector3 v) =>
        bFeedback?.getFeedbackContribution(con, j, phi, d, v) ?? 0;

    public Quaternion evaluateTrajectoryComponent(SimBodyController con, CWJoint? j, int stance, Vector3 axis, float phi, Vector3 d, Vector3 v,
        bool bareTrajectory)
    {
        float scale = 1;
        // The factors multiply: 0.5 from d.X and 2 from v.X leave the curve as it is. They don't
        // touch the offset.
        if (!bareTrajectory && dTrajScale.getKnotCount() > 0) scale = dTrajScale.evaluate_linear(d.X);
        if (!bareTrajectory && vTrajScale.getKnotCount() > 0) scale *= vTrajScale.evaluate_linear(v.X);
        float angle = offset + scale * baseTraj.evaluate_catmull_rom(phi);
        // Turns offset and scaled curve together: 10 and 20 become -30. A stance other than
        // RIGHT_STANCE follows the left flag.
        if (stance == SimGlobals.RIGHT_STANCE ? reverseAngleOnRightStance : reverseAngleOnLeftStance) angle = -angle;
        // Has to stay below the mirroring, or the feedback would change sign with the stance.
        angle += computeFeedback(con, j, phi, d, v);
        // The sum is in degrees and CreateFromAxisAngle wants radians; it also expects an axis of
        // length 1.
        return Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(angle));
    }

    /// <summary>
    /// Flags are only ever switched on here, so read into a new component.
    /// </summary>
    public void readTrajectoryComponent(ConReader reader)
    {
        while (reader.Read(CON_TRAJ_COMPONENT_END))
            switch (reader.Type)
            {
                case CON_ROTATION_AXIS: rotationAxis = MathLib.Direction(reader.Vector); break;
                case CON_REVERSE_ANGLE_ON_STANCE when reader.Word == "left": reverseAngleOnLeftStance = true; break;
                case CON_REVERSE_ANGLE_ON_STANCE when reader.Word == "right": reverseAngleOnRightStance = true; break;
                case CON_OFFSET: offset = reader.Number; break;
                case CON_BASE_TRAJECTORY_START: reader.ReadKnots(baseTraj, CON_BASE_TRAJECTORY_END); break;
                case CON_D_SCALE_TRAJECTORY_START: reader.ReadKnots(dTrajScale, CON_D_SCALE_TRAJECTORY_END); break;
                case CON_V_SCALE_TRAJECTORY_START: reader.ReadKnots(vTrajScale, CON_V_SCALE_TRAJECTORY_END); break;
                case CON_FEEDBACK_START:
                    BalanceFeedback? feedback = reader.Word switch
                    {
                        "linear" => new LinearBalanceFeedback(), "doubleStance" => new DoubleStanceFeedback(), _ => null,
                    };
                    // Without this check an unknown word would put null in place of a feedback
                    // already read.
                    if (feedback is null) break; // its lines mean nothing here and are passed over
                    bFeedback = feedback;
                    // The feedback reads on from the same reader, so the loop resumes where it
                    // stops.
                    feedback.loadFromFile(reader);
                    break;
            }
    }

    public void writeTrajectoryComponent(ConWriter writer)
    {
        writer.Line(2, "component");
        writer.Line(3, "rotationAxis", rotationAxis);
        if (offset != 0) writer.Line(3, "offset", offset);
        if (reverseAngleOnLeftStance) writer.Line(3, "reverseTargetAngleOnStance left");
        else if (reverseAngleOnRightStance) writer.Line(3, "reverseTargetAngleOnStance right");
        bFeedback?.writeToFile(writer);
        writer.Knots(3, "baseTrajectory", baseTraj);
        // An empty factor curve is left out, which reads back as a factor of 1.
        if (dTrajScale.getKnotCount() > 0) writer.Knots(3, "dScaleTraj", dTrajScale);
        if (vTrajScale.getKnotCount() > 0) writer.Knots(3, "vScaleTraj", vTrajScale);
        writer.Line(2, "/component");
    }
}
