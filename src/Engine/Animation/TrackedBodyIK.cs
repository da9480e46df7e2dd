namespace LastOrders.Engine;

/// <summary>
/// Poses a whole body from a head and two hands: the trunk hangs below the head, the arms reach, and the legs step by themselves.
/// </summary>
public sealed partial class TrackedBodyIK : PoseBender
{
    private const float MostLean = 0.7f, MostTwist = 0.6f; // radians of the back: when he ducks, when one hand is far ahead
    private const float Behind = 0.32f; // the eyes that look straight down
    private static readonly Vector3 Eyes = new(0, 0.36f, 0.37f); // in the head's space, for a person of the usual size

    /// <summary>Where the eyes are, and the wrists: +z runs out of the fist, +y is the thumb's side.</summary>
    public SceneObject? Head, LeftHand, RightHand;

    /// <summary>
    /// Radians by which the head itself turns up or down, however steeply it looks: eyes do the rest. For bodies that are seen from outside.
    /// </summary>
    public float MostNod { get; set; } = MathF.PI / 2;

    /// <summary>0 leaves the pose as it is.</summary>
    public float PositionWeight { get; set; }

    /// <summary>Arms and legs are longer or shorter by these.</summary>
    public float LeftArmLength { get; set; } = 1;

    public float RightArmLength { get; set; } = 1;
    public float LegLength { get; set; } = 1;

    /// <summary>How much longer an arm may grow for the moment in which it can't reach otherwise. One that is short for its body gets as far as any.</summary>
    public float ArmStretch { get; set; } = 1.8f;

    /// <summary>Kept for whoever has trackers on his feet: nobody has, and the legs step by themselves.</summary>
    public float LegWeight { get; set; }

    private Limb leftArm, rightArm, leftLeg, rightLeg;
    private int pelvis, waist, torso, neck, head;
    private bool isReady;

    internal override void Bend(BodyPose pose)
    {
        if (!isReady) FindJoints(pose.Skeleton);
        if (PositionWeight <= 0 || !Head.Exists()) return;
        float floor = pose.Ground.Position.Y; // the pose's own ground goes wherever its trunk is hung
        HangTrunk(pose, Head.Position, Head.Rotation);
        Step(pose, floor);
        Reach(pose, leftArm, LeftHand, -1, LeftArmLength);
        Reach(pose, rightArm, RightHand, 1, RightArmLength);
    }

    /// <summary>The object stands on the floor under the body, for everybody who asks where that is.</summary>
    protected override void OnLateFrame()
    {
        if (PositionWeight <= 0 || !Head.Exists()) return;
        var ahead = Vector3.Cross(Head.Right, Vector3.UnitY); // also of somebody who looks straight down: else he would turn over his own shoulders
        if (ahead.LengthSquared() > 0.01f) heading = Yaw.Of(ahead);
        Object.SetPose(Head.Position with { Y = Object.Position.Y }, Yaw.Turn(heading));
    }

    private void FindJoints(Skeleton skeleton)
    {
        (leftArm, rightArm) = (Limb.Arm(skeleton, 'l'), Limb.Arm(skeleton, 'r'));
        (leftLeg, rightLeg) = (Limb.Leg(skeleton, 'l'), Limb.Leg(skeleton, 'r'));
        (pelvis, waist, torso) = (skeleton["pelvis"], skeleton["waist"], skeleton["torso"]);
        (neck, head, isReady) = (skeleton["neck"], skeleton["head"], true);
    }

    /// <summary>Upright under the head; who ducks bends his back, and his knees do the rest.</summary>
    private void HangTrunk(BodyPose pose, Vector3 eyes, Quaternion look)
    {
        float size = pose.Ground.Scale;
        var rest = pose.Skeleton.Rest;
        var place = eyes - Vector3.Transform(Eyes * size, look);
        place.Y = Math.Min(place.Y, eyes.Y - Eyes.Y * size); // who only looks down doesn't leave the floor
        float down = Math.Max(0, -Vector3.Transform(Vector3.UnitZ, look).Y);
        place -= Vector3.Transform(Vector3.UnitZ, Yaw.Turn(heading)) * (Behind * size * down * down); // nor sees into his own collar
        float lowered = Math.Max(0, rest.Positions[head].Y * size + pose.Ground.Position.Y - place.Y);
        float lean = Math.Min(MostLean, lowered * 0.4f);

        var upright = Yaw.Turn(heading);
        float twist = Math.Clamp((Ahead(LeftHand, eyes) - Ahead(RightHand, eyes)) * 0.35f, -MostTwist, MostTwist);
        pose.HangOn(pelvis, place, upright * Pitch(lean * 0.5f) * rest.Rotations[pelvis]);
        pose.Turn(waist, Yaw.Turn(heading + twist * 0.4f) * Pitch(lean * 0.8f) * rest.Rotations[waist]);
        pose.Turn(torso, Yaw.Turn(heading + twist) * Pitch(lean) * rest.Rotations[torso]);
        float nod = -MathF.Asin(Math.Clamp(Vector3.Transform(Vector3.UnitZ, look).Y, -1, 1));
        look *= Pitch(Math.Clamp(nod, -MostNod, MostNod) - nod);
        pose.Turn(neck, Quaternion.Slerp(upright * Pitch(lean * 0.5f), look, 0.4f) * rest.Rotations[neck]);
        pose.Turn(head, look * rest.Rotations[head]);
        pose.HangOn(pelvis, pose.Positions[pelvis] + place - pose.Positions[head], pose.Rotations[pelvis]);
    }

    /// <summary>How far a hand is in front of the eyes: the shoulder goes with it.</summary>
    private float Ahead(SceneObject? hand, Vector3 eyes) =>
        hand.Exists() ? Vector3.Dot(hand.Position - eyes, Vector3.Transform(Vector3.UnitZ, Yaw.Turn(heading))) : 0;

    private static Quaternion Pitch(float down) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, down);

    // Arms that reach for tracked hands.

    private const float ForearmTurns = 0.6f; // its share of what the hand is twisted by

    /// <summary>Where a hand that holds something is seen, if that isn't where its muscles take it. It may be destroyed at any time.</summary>
    public SceneObject? LeftSeen { get; set; }

    /// <inheritdoc cref="LeftSeen"/>
    public SceneObject? RightSeen { get; set; }

    /// <summary>Once more for hands that hold something, after the muscles have written the bones.</summary>
    public void SolveArms(bool left, bool right)
    {
        if (!isReady || Get<Animator>() is not { Shown: { } pose } animator) return;
        if (left) Reach(pose, leftArm, LeftSeen.OrNull() ?? LeftHand, -1, LeftArmLength);
        if (right) Reach(pose, rightArm, RightSeen.OrNull() ?? RightHand, 1, RightArmLength);
        animator.Write(pose);
    }

    /// <summary>
    /// Bare hands stop at walls and people, and their arms have grown for where they were meant to get: in the picture they are only as long as it takes
    /// to where the hands are.
    /// </summary>
    /// <param name="mostLeft">Times its own length, for an arm that grows in vain: its hand can't get to where it is meant to be.</param>
    /// <param name="mostRight">The same.</param>
    public void DrawArmsIn(Vector3? left, Vector3? right, float mostLeft = float.MaxValue, float mostRight = float.MaxValue)
    {
        if (!isReady || Get<Animator>() is not { Shown: { } pose } animator) return;
        if (DrawIn(pose, leftArm, left, LeftArmLength, mostLeft) | DrawIn(pose, rightArm, right, RightArmLength, mostRight)) animator.Write(pose);
    }

    private static bool DrawIn(BodyPose pose, Limb arm, Vector3? hand, float length, float most)
    {
        if (hand is not { } wrist) return false;
        float own = pose.Skeleton.Places[arm.Lower].Length() * length, grown = pose.Places[arm.Lower].Length();
        if (grown <= own * 1.01f) return false;
        Grow(pose, arm, wrist, length, Math.Min(most, grown / own));
        return true;
    }

    private void Reach(BodyPose pose, Limb arm, SceneObject? hand, float side, float length)
    {
        if (!hand.Exists()) return;
        var wrist = hand.Position;
        Grow(pose, arm, wrist, length, ArmStretch / Math.Min(1, length));
        var elbow = Vector3.Transform(new Vector3(0.55f * side, -1, -0.1f), Yaw.Turn(heading));
        arm.Reach(pose, wrist, elbow);

        var goal = hand.Rotation * Quaternion.Conjugate(Palm(pose.Skeleton, arm.End));
        var twist = Limb.Twist(Quaternion.Conjugate(pose.Rotations[arm.Lower]) * goal);
        pose.Turn(arm.Lower, pose.Rotations[arm.Lower] * Quaternion.Slerp(Quaternion.Identity, twist, ForearmTurns));
        pose.Turn(arm.End, goal);
    }

    /// <summary>A limb that is too short grows, both bones alike.</summary>
    private static void Grow(BodyPose pose, Limb limb, Vector3 end, float length, float most)
    {
        var places = pose.Skeleton.Places;
        float own = (places[limb.Lower].Length() + places[limb.End].Length()) * pose.Ground.Scale * length;
        float needed = Vector3.Distance(pose.Positions[limb.Upper], end) / own * 1.01f;
        float factor = length * Math.Clamp(needed, 1, most);
        pose.Places[limb.Lower] = places[limb.Lower] * factor;
        pose.Places[limb.End] = places[limb.End] * factor;
        pose.Spread(limb.Upper);
    }

    /// <summary>How a fist that points ahead with its thumb up is turned in the bone's own space.</summary>
    public static Quaternion Palm(Skeleton skeleton, int hand)
    {
        var thumb = skeleton.Places[skeleton[skeleton.Names[hand][0] == 'l' ? "lThumb1" : "rThumb1"]] with { Y = 0 };
        var (ahead, up) = (Vector3.UnitY, Vector3.Normalize(thumb));
        var right = Vector3.Cross(up, ahead);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, ahead.X, ahead.Y, ahead.Z, 0, 0, 0, 0, 1));
    }

    // Legs that keep standing where they stand until the body has gone too far from them.

    private const float StepSeconds = 0.24f, StepHeight = 0.25f;
    private const float Apart = 0.36f; // a foot from the middle
    private const float MostTurned = 0.7f; // radians
    private const float LegStretch = 2.2f; // of somebody who has made himself taller, or drunk something

    private readonly Foot left = new(-1), right = new(1);
    private float heading;
    private double lastStepped;
    private Vector3 lastPlace, going;

    /// <summary>How far a foot may be from its place before it steps.</summary>
    public float FootDistance { get; set; } = 0.45f;

    /// <summary>After a teleport or a turn of the play area: the legs start from where they are now.</summary>
    public void Reset() => left.IsPlaced = right.IsPlaced = false;

    private void Step(BodyPose pose, float floor)
    {
        float passed = (float)(World.Current.GameNow - lastStepped);
        lastStepped = World.Current.GameNow;
        var middle = pose.Positions[pelvis] with { Y = floor };
        var now = passed > 0 ? (middle - lastPlace) / passed : going;
        if (passed > 0) lastPlace = middle;
        going = now.Length() > 12 ? default : Vector3.Lerp(going, now, 1 - MathF.Exp(-passed * 15)); // the head comes in steps of its own

        left.Advance(this, middle, going, passed, right.IsStepping);
        right.Advance(this, middle, going, passed, left.IsStepping);
        Stand(pose, leftLeg, left);
        Stand(pose, rightLeg, right);
    }

    private void Stand(BodyPose pose, Limb leg, Foot foot)
    {
        var ankle = foot.Place + Vector3.UnitY * (pose.Skeleton.Rest.Positions[leg.End].Y * pose.Ground.Scale);
        Grow(pose, leg, ankle, Math.Min(1, LegLength), LegStretch); // on longer ones he would never stand straight
        leg.Reach(pose, ankle, Vector3.Transform(new Vector3(foot.Side * 0.15f, 0, 1), Yaw.Turn(heading)));
        pose.Turn(leg.End, Yaw.Turn(foot.Heading) * pose.Skeleton.Rest.Rotations[leg.End]);
    }

    private sealed class Foot(float side)
    {
        private Vector3 from;
        private float fromHeading, time;

        public float Side => side;
        public bool IsPlaced;
        public bool IsStepping { get; private set; }
        public Vector3 Place { get; private set; }
        public float Heading { get; private set; }

        public void Advance(TrackedBodyIK body, Vector3 middle, Vector3 going, float passed, bool otherSteps)
        {
            // Who walks sets his foot down as far ahead as he lifts it behind.
            var under = middle + Vector3.Transform(new Vector3(Apart * side, 0, 0), Yaw.Turn(body.heading));
            var home = under + going * (StepSeconds / 2);
            if (!IsPlaced) (Place, Heading, IsPlaced, IsStepping) = (home, body.heading, true, false);
            float turned = MathF.Abs(MathF.IEEERemainder(body.heading - Heading, MathF.Tau));
            float most = Math.Max(body.FootDistance, going.Length() * (StepSeconds / 2));
            bool isFar = Vector3.Distance(Place with { Y = under.Y }, under) > most || turned > MostTurned;
            if (!IsStepping && !otherSteps && isFar) (from, fromHeading, time, IsStepping) = (Place, Heading, 0, true);
            if (!IsStepping) return;

            time += passed;
            float way = Math.Min(1, time / StepSeconds), smooth = Eases.Smooth(way);
            Place = Vector3.Lerp(from, home, smooth) + Vector3.UnitY * (StepHeight * MathF.Sin(MathF.PI * way));
            Heading = fromHeading + MathF.IEEERemainder(body.heading - fromHeading, MathF.Tau) * smooth;
            IsStepping = way < 1;
        }
    }
}
