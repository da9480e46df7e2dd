namespace LastOrders.Engine;

/// <summary>Bends back and knees over any movement, for somebody who is tired, hurt or drunk. His feet stay where they are.</summary>
public sealed class PostureIK : PoseBender
{
    /// <summary>Radians that his back is bent: forwards, and to his left.</summary>
    public float Stoop, Lean;

    /// <summary>Units that his hips are off where the movement has them, in his own space.</summary>
    public Vector3 Shift;

    /// <summary>Radians that he bows besides, to whoever is smaller than he. He takes a moment for it, and his hips go back.</summary>
    public float Bow;

    /// <summary>How many times as high as in the movement a lifted foot goes: whose legs are short has to kick higher.</summary>
    public float Kicks = 1;

    private const float Quickness = 8;                              // a second
    private static readonly Vector3 Weight = new(0, -0.6f, -0.7f);  // units that his hips go for each radian

    private Limb left, right;
    private float bowed;
    private double lastBent;

    internal override void Bend(BodyPose pose)
    {
        float passed = (float)(World.Current.GameNow - lastBent);
        lastBent = World.Current.GameNow;
        bowed = float.Lerp(bowed, Bow, MathF.Min(1, passed * Quickness));
        var shift = Shift + Weight * bowed;
        bool bends = MathF.Abs(Stoop + bowed) + MathF.Abs(Lean) + shift.Length() >= 1e-3f;
        if (!bends && Kicks <= 1 || Get<Animator>() is { IsLetGo: true }) return;
        if (left == default) (left, right) = (Limb.Leg(pose.Skeleton, 'l'), Limb.Leg(pose.Skeleton, 'r'));
        if (Kicks > 1) Lift(pose);
        if (!bends) return;
        if (shift != default) Carry(pose, shift);

        var facing = pose.Ground.Rotation;
        var half = facing * Quaternion.CreateFromYawPitchRoll(0, (Stoop + bowed) / 2, Lean / 2) * Quaternion.Conjugate(facing);
        foreach (string joint in (ReadOnlySpan<string>)["waist", "torso"])
            pose.Turn(pose.Skeleton[joint], half * pose.Rotations[pose.Skeleton[joint]]);
    }

    private void Lift(BodyPose pose)
    {
        const float Step = 0.7f; // units above the floor: lower, it only walks
        foreach (var leg in (ReadOnlySpan<Limb>)[left, right])
            if (pose.Positions[leg.End].Y - pose.Ground.Position.Y - Step is > 0 and var up) leg.Carry(pose, Vector3.UnitY * (up * (Kicks - 1)));
    }

    private void Carry(BodyPose pose, Vector3 shift)
    {
        int hips = pose.Skeleton["pelvis"];
        var ahead = Vector3.Transform(Vector3.UnitZ, pose.Rotations[hips]);
        var (one, other) = (Stand(left), Stand(right));
        pose.HangOn(hips, pose.Positions[hips] + Vector3.Transform(shift * pose.Ground.Scale, pose.Ground.Rotation), pose.Rotations[hips]);
        Keep(left, one);
        Keep(right, other);

        (Vector3 Place, Quaternion Turn, Vector3 Knee) Stand(Limb leg)
        {
            var place = pose.Positions[leg.End];
            var knee = pose.Positions[leg.Lower] - (pose.Positions[leg.Upper] + place) / 2; // it keeps its side: a rider's points outwards
            return (place, pose.Rotations[leg.End], knee + ahead * 0.2f);
        }

        void Keep(Limb leg, (Vector3 Place, Quaternion Turn, Vector3 Knee) stood)
        {
            leg.Reach(pose, stood.Place, stood.Knee);
            pose.Turn(leg.End, stood.Turn);
        }
    }
}
