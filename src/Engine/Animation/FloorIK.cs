namespace LastOrders.Engine;

/// <summary>
/// Movements are made for an even floor: on steps and slopes each foot goes up or down with what lies below it, and the hips
/// sink until the lower foot reaches.
/// </summary>
public sealed class FloorIK : PoseBender
{
    private const float Highest = 0.75f;    // of a step
    private const float Steepest = 0.7f;    // height of the floor's normal
    private const float Even = 0.015f;
    private const float Quickness = 14;     // share of the way, per second

    /// <summary>The layers that one stands on.</summary>
    public uint Floor { get; init; } = Physics.AllLayers;

    private readonly Foothold[] feet = [new(), new()];
    private int hips;
    private double last;
    private float support; // height of the floor that carries the hips
    private Vector3 levelAt = new(float.NaN);

    /// <summary>
    /// Height of the floor at somebody's feet, where both of them have felt it level and still; null where it isn't, or he has gone on since.
    /// Who wants to know no more than that needn't feel for it himself.
    /// </summary>
    public float? LevelAt(Vector3 place)
    {
        const float Stride = 1;
        float x = place.X - levelAt.X, z = place.Z - levelAt.Z;
        return x * x + z * z < Stride * Stride ? levelAt.Y : null;
    }

    internal override void Bend(BodyPose pose)
    {
        levelAt.X = float.NaN;
        if (Get<Animator>() is { IsLetGo: true }) return;
        if (feet[0].Leg == default)
        {
            (feet[0].Leg, feet[1].Leg) = (Limb.Leg(pose.Skeleton, 'l'), Limb.Leg(pose.Skeleton, 'r'));
            hips = pose.Skeleton["pelvis"];
        }
        float passed = Math.Clamp((float)(World.Current.GameNow - last), 0, 0.1f);
        last = World.Current.GameNow;
        float share = 1 - MathF.Exp(-Quickness * passed), ground = pose.Ground.Position.Y;
        foreach (var foot in feet) foot.Feel(pose, Floor, share);
        support = Follow(support, MathF.Min(ground, MathF.Min(feet[0].Height, feet[1].Height)), share);

        if (IsEven(support) && IsEven(feet[0].Height) && IsEven(feet[1].Height))
        {
            if (feet[0].IsOnStill && feet[1].IsOnStill) levelAt = pose.Ground.Position;
            return;
        }
        foreach (var foot in feet) foot.Remember(pose);
        pose.HangOn(hips, pose.Positions[hips] + Vector3.UnitY * (support - ground), pose.Rotations[hips]);
        foreach (var foot in feet) foot.Stand(pose, ground, Vector3.Transform(Vector3.UnitZ, pose.Rotations[hips]));

        bool IsEven(float height) => MathF.Abs(height - ground) < Even;
    }

    /// <summary>Smoothly, but for somebody who was put elsewhere.</summary>
    private static float Follow(float height, float goal, float share) =>
        MathF.Abs(goal - height) > 2 * Highest ? goal : height + (goal - height) * share;

    private sealed class Foothold
    {
        private const float Planted = 0.02f, Believed = 0.4f; // units, and seconds after which it feels again all the same

        private Vector3 normal = Vector3.UnitY, place, feltFrom = new(float.NaN);
        private Quaternion turn;
        private (float Height, Vector3 Normal) felt;
        private double feltAt;

        public Limb Leg { get; set; }

        /// <summary>Of the floor here, in the world.</summary>
        public float Height { get; private set; }

        /// <summary>Not on a lift, nor on anything else that moves.</summary>
        public bool IsOnStill { get; private set; }

        public void Feel(BodyPose pose, uint floor, float share)
        {
            float ground = pose.Ground.Position.Y;
            var from = pose.Positions[Leg.End] with { Y = ground + Highest };
            double now = World.Current.GameNow;
            if (!IsOnStill || !(Vector3.DistanceSquared(from, feltFrom) < Planted * Planted) || now - feltAt > Believed)
            {
                bool stands = Physics.Ray(from, -Vector3.UnitY, 2 * Highest, out var hit, floor) && hit.Normal.Y > Steepest;
                (felt, feltFrom, feltAt, IsOnStill) = (stands ? (hit.Point.Y, hit.Normal) : (ground, Vector3.UnitY), from, now, stands && hit.Body is null);
            }
            Height = Follow(Height, felt.Height, share);
            normal = Vector3.Normalize(Vector3.Lerp(normal, felt.Normal, share));
        }

        public void Remember(BodyPose pose) => (place, turn) = (pose.Positions[Leg.End], pose.Rotations[Leg.End]);

        public void Stand(BodyPose pose, float ground, Vector3 ahead)
        {
            var knee = pose.Positions[Leg.Lower] - (pose.Positions[Leg.Upper] + pose.Positions[Leg.End]) / 2;
            Leg.Reach(pose, place + Vector3.UnitY * (Height - ground), knee + ahead * 0.2f);
            var tilt = Vector3.Cross(Vector3.UnitY, normal);
            pose.Turn(Leg.End, Quaternion.Normalize(new Quaternion(tilt, 1 + normal.Y)) * turn);
        }
    }
}

/// <summary>Carries the whole pose higher above the floor: for somebody who stands on what he has brought along.</summary>
public sealed class Elevation : PoseBender
{
    public float height;

    internal override void Bend(BodyPose pose)
    {
        if (Get<Animator>() is { IsLetGo: true }) return;
        int hips = pose.Skeleton["pelvis"];
        pose.HangOn(hips, pose.Positions[hips] + Vector3.UnitY * height, pose.Rotations[hips]);
    }
}
