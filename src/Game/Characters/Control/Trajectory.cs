using static LastOrders.ConUtils;

namespace LastOrders;

/// <summary>
/// What a state asks of one joint: how strong its muscle is and how firmly it follows the clip. Names that begin with SWING_ or
/// STANCE_ change sides with the foot that carries the body.
/// </summary>
public sealed class Trajectory
{
    public readonly List<TrajectoryComponent> components = [];
    public int leftStanceIndex = -1, rightStanceIndex = -1;
    public string jointName = "NoNameJoint";
    public bool relToCharFrame, noReverseStance, coverRotation;

    /// <summary>2000 is full strength, 100 rests without swinging.</summary>
    public float jointKp, jointKd;

    public float pinWeight = 1;

    /// <summary>In a state that strikes: with what.</summary>
    public HitFeedback? hitFeedback;

    public GenericTrajectory<float> strengthTraj = new();

    public int getJointIndex(int stance, bool isLeftReverseStance) =>
        (noReverseStance ? isLeftReverseStance : stance == SimGlobals.LEFT_STANCE) ? leftStanceIndex : rightStanceIndex;

    public float evaluateStrength(float phi) => strengthTraj.getKnotCount() > 0 ? strengthTraj.evaluate_catmull_rom(phi) : 1;

    /// <summary>The joint's turn: its components around the body's left, front and up axis, one after the other.</summary>
    public Quaternion evaluateTrajectory(SimBodyController con, CWJoint? j, int stance, float phi, Vector3 d, Vector3 v, bool bareTrajectory)
    {
        var turn = Quaternion.Identity;
        for (int i = 0; i < components.Count; i++)
        {
            var axis = i switch { 1 => con.character.localFrontAxis, 2 => con.character.localUpAxis, _ => con.character.localLeftAxis };
            turn = components[i].evaluateTrajectoryComponent(con, j, stance, axis, phi, d, v, bareTrajectory) * turn;
        }
        return j is null ? turn : j.initialLocalRotation * turn;
    }

    public void readTrajectory(ConReader reader)
    {
        while (reader.Read(CON_TRAJECTORY_END))
            switch (reader.Type)
            {
                case CON_TRAJ_COMPONENT:
                    components.Add(new TrajectoryComponent());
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
        foreach (var component in components) component.writeTrajectoryComponent(writer);
        writer.Line(1, "/trajectory");
    }
}
