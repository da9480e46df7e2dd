namespace LastOrders.Engine;

/// <summary>Who rides sits on something, wherever it throws him: his back gives way between it and his head, and his feet go with it.</summary>
public sealed partial class TrackedBodyIK
{
    private const float FarthestTurned = 1.8f; // radians of the head from where his hips look
    private const float HipsLean = 0.5f;       // their share of what the back leans

    /// <summary>His hips are there, and look along its z axis.</summary>
    public SceneObject? Saddle { get; set; }

    /// <summary>Where his soles are, in the saddle's space: to either side, up and ahead.</summary>
    public Vector3 Stirrups { get; set; }

    /// <param name="neck">Where the head's joint has to be.</param>
    private void SitDown(BodyPose pose, SceneObject saddle, Vector3 neck, Quaternion look)
    {
        var rest = pose.Skeleton.Rest;
        float ahead = Yaw.Of(saddle.Forward);
        float turned = Math.Clamp(MathF.IEEERemainder(heading - ahead, MathF.Tau), -FarthestTurned, FarthestTurned);
        var back = Vector3.Normalize(neck - saddle.Position);
        var (axis, angle) = (Vector3.Cross(Vector3.UnitY, back), MathF.Acos(Math.Clamp(back.Y, -1, 1)));
        axis = axis.LengthSquared() < 1e-6f ? Vector3.UnitX : Vector3.Normalize(axis);
        var lean = Quaternion.CreateFromAxisAngle(axis, angle);
        pose.HangOn(pelvis, saddle.Position, Quaternion.CreateFromAxisAngle(axis, angle * HipsLean) * Yaw.Turn(ahead) * rest.Rotations[pelvis]);
        pose.Turn(waist, lean * Yaw.Turn(ahead + turned * 0.3f) * rest.Rotations[waist]);
        pose.Turn(torso, lean * Yaw.Turn(ahead + turned * 0.6f) * rest.Rotations[torso]);
        TurnHead(pose, lean * Yaw.Turn(ahead + turned), look);
        pose.HangOn(pelvis, pose.Positions[pelvis] + neck - pose.Positions[head], pose.Rotations[pelvis]);
    }

    private void Straddle(BodyPose pose, SceneObject saddle, Limb leg, float side)
    {
        var (turn, rest) = (saddle.Rotation, pose.Skeleton.Rest);
        var sole = saddle.Position + Vector3.Transform(Stirrups with { X = Stirrups.X * side }, turn);
        var ankle = sole + Vector3.UnitY * (rest.Positions[leg.End].Y * pose.Ground.Scale);
        Grow(pose, leg, ankle, LegLength, LegStretch);
        leg.Reach(pose, ankle, Vector3.Transform(new Vector3(side * 0.5f, 0.35f, 1), turn));
        pose.Turn(leg.End, turn * Yaw.Turn(side * 0.3f) * rest.Rotations[leg.End]);
    }
}
