namespace LastOrders.Engine;

/// <summary>
/// Poses a whole body from a head and two hands: the trunk hangs below the head, the arms reach, and the legs step by themselves.
/// </summary>
public sealed partial class TrackedBodyIK : PoseBender
{
    private const float MostLean = 0.7f, MostTwist = 0.6f; // radians of the back: when he ducks, when one hand is far ahead
    private static readonly Vector3 Eyes = new(0, 0.36f, 0.37f); // in the head's space, for a person of the usual size

    /// <summary>Where the eyes are, and the wrists: +z runs out of the fist, +y is the thumb's side.</summary>
    public SceneObject? Head, LeftHand, RightHand;

    /// <summary>0 leaves the pose as it is.</summary>
    public float PositionWeight { get; set; }

    /// <summary>Arms and legs are longer or shorter by these.</summary>
    public float LeftArmLength { get; set; } = 1;

    public float RightArmLength { get; set; } = 1;
    public float LegLength { get; set; } = 1;

    /// <summary>How much longer an arm may grow for the moment in which it can't reach otherwise.</summary>
    public float ArmStretch { get; set; } = 1.8f;

    /// <summary>0 lets the legs step by themselves.</summary>
    public float LegWeight { get; set; }

    private Limb leftArm, rightArm, leftLeg, rightLeg;
    private int pelvis, waist, torso, neck, head;
    private bool isReady;

    internal override void Bend(BodyPose pose)
    {
        if (!isReady) FindJoints(pose.Skeleton);
        if (PositionWeight <= 0 || !Head.Exists()) return;
        HangTrunk(pose, Head.Position, Head.Rotation);
        Step(pose);
        Reach(pose, leftArm, LeftHand, -1, LeftArmLength);
        Reach(pose, rightArm, RightHand, 1, RightArmLength);
    }

    /// <summary>The object stands on the floor under the body, for everybody who asks where that is.</summary>
    protected override void OnLateFrame()
    {
        if (PositionWeight <= 0 || !Head.Exists()) return;
        var ahead = Head.Forward with { Y = 0 };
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
        float lowered = Math.Max(0, rest.Positions[head].Y * size + pose.Ground.Position.Y - place.Y);
        float lean = Math.Min(MostLean, lowered * 0.4f);

        var upright = Yaw.Turn(heading);
        float twist = Math.Clamp((Ahead(LeftHand, eyes) - Ahead(RightHand, eyes)) * 0.35f, -MostTwist, MostTwist);
        pose.HangOn(pelvis, place, upright * Pitch(lean * 0.5f) * rest.Rotations[pelvis]);
        pose.Turn(waist, Yaw.Turn(heading + twist * 0.4f) * Pitch(lean * 0.8f) * rest.Rotations[waist]);
        pose.Turn(torso, Yaw.Turn(heading + twist) * Pitch(lean) * rest.Rotations[torso]);
        pose.Turn(neck, Quaternion.Slerp(upright * Pitch(lean * 0.5f), look, 0.4f) * rest.Rotations[neck]);
        pose.Turn(head, look * rest.Rotations[head]);
        pose.HangOn(pelvis, pose.Positions[pelvis] + place - pose.Positions[head], pose.Rotations[pelvis]);
    }

    /// <summary>How far a hand is in front of the eyes: the shoulder goes with it.</summary>
    private float Ahead(SceneObject? hand, Vector3 eyes) =>
        hand.Exists() ? Vector3.Dot(hand.Position - eyes, Vector3.Transform(Vector3.UnitZ, Yaw.Turn(heading))) : 0;

    private static Quaternion Pitch(float down) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, down);
}
