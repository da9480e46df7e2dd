using static LastOrders.ConUtils;

namespace LastOrders;

/// <summary>Where a hand, a foot, a shoulder, the head or the trunk goes over a state's phase. Written for the left stance.</summary>
public sealed class LimbIKPosition
{
    public readonly GenericTrajectory<Vector3> baseTraj = new();
    public string jointName = "NoNameJoint";

    /// <summary>Isn't mirrored for the right stance.</summary>
    public bool noReverseStance;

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
