namespace LastOrders.Engine;

/// <summary>Turns a joint about the upright, and with it all that hangs on it: arms reach, and strike, to where the chest looks.</summary>
public sealed class SwivelIK : PoseBender
{
    public string Joint = "torso";

    /// <summary>Radians off the movement.</summary>
    public float Angle;

    internal override void Bend(BodyPose pose)
    {
        if (MathF.Abs(Angle) < 1e-3f) return;
        int joint = pose.Skeleton[Joint];
        pose.Turn(joint, Yaw.Turn(Angle) * pose.Rotations[joint]);
    }
}
