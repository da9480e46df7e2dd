namespace LastOrders;

/// <summary>Bends the pose that a state asks for. States are shared: everybody of the same kind bends.</summary>
public sealed partial class BehaviourController
{
    private const int SwingHip = 1, StanceHip = 2, SwingKnee = 3, StanceKnee = 4;

    /// <param name="axis">Which of the joints' turns: 0, 1 or 2.</param>
    public void setUpperBodyPose(int axis, float rootLean, float torsoLean, float headLean)
    {
        upperBodyPos[axis] = rootLean;
        Offset(lowLCon.currentState?.getTrajectory("root"), axis, rootLean);
        Offset(lowLCon.currentState?.getTrajectory("pelvis_waist"), axis, torsoLean);
        Offset(lowLCon.currentState?.getTrajectory("torso_head"), axis, headLean);
    }

    public void setHipBend(float stance, float swing) => Bend(SwingHip, swing, StanceHip, stance);
    public void setKneeBend(float stance, float swing) => Bend(SwingKnee, swing, StanceKnee, stance);

    public void setLegBend(float stance, float swing)
    {
        setHipBend(stance, swing);
        setKneeBend(-stance, -swing);
    }

    private void Bend(int one, float degrees, int other, float otherDegrees)
    {
        Offset(lowLCon.currentState?.getTrajectory(one), 0, degrees);
        Offset(lowLCon.currentState?.getTrajectory(other), 0, otherDegrees);
    }

    private static void Offset(Trajectory? joint, int axis, float degrees)
    {
        if (joint?.components.ElementAtOrDefault(axis) is { } turn) turn.offset = degrees;
    }
}
