namespace LastOrders;

/// <summary>
/// A desk keeps its player's fists before his eyes, so that he sees them. To others he would look like a sleepwalker: whoever does
/// nothing with a hand lets it hang.
/// </summary>
internal sealed class RestingArm
{
    private const float Idle = 2.5f;                // seconds without a movement
    private const float Sinks = 1.6f, Rises = 12;   // a second
    private const float Still = 0.25f;              // units that a resting hand sways
    private const float Swing = 0.4f;
    private const float Guard = 0.35f;              // units below the eyes; what is higher covers a face

    private readonly PlayerBip body;
    private readonly PlayerControllerNetwork point;
    private readonly string upperArm, otherFoot;
    private readonly float side, length;
    private Vector3 lastPlace;
    private float idleFor, hangs;

    /// <param name="point">Where the hand really is.</param>
    public RestingArm(PlayerBip body, PlayerControllerNetwork point)
    {
        (this.body, this.point) = (body, point);
        (upperArm, string lowerArm, string hand, otherFoot, side) = point.type == PlayerControlType.leftHand
            ? ("lUpperArm", "lLowerArm", "lHand", "rFoot", -1) : ("rUpperArm", "rLowerArm", "rHand", "lFoot", 1);
        var skeleton = body.animator!.Skeleton;
        length = skeleton.Places[skeleton[lowerArm]].Length() + skeleton.Places[skeleton[hand]].Length();
        Target.SetPose(point.Object.Position, point.Object.Rotation);
        Scenes.Add(Target);
    }

    /// <summary>What the body's hand reaches for.</summary>
    public SceneObject Target { get; } = new("arm");

    public void Advance(SceneObject head, bool isBusy)
    {
        var heading = Yaw.Turn(Yaw.Of(head.Forward));
        var place = Vector3.Transform(point.Object.Position - head.Position, Quaternion.Conjugate(heading));
        bool isUsed = isBusy || place.Y > -Guard || Vector3.Distance(place, lastPlace) > Still;
        if (isUsed) (idleFor, lastPlace) = (0, place);
        else idleFor += Time.Delta;
        hangs = Math.Clamp(hangs + (idleFor > Idle ? Sinks : -Rises) * Time.Delta, 0, 1);

        float way = Eases.Smooth(hangs);
        var bones = body.animator!;
        float step = Vector3.Dot(bones.Bone(otherFoot).Position - bones.Bone("pelvis").Position, head.Forward); // arms swing with the other leg
        var along = Vector3.Normalize(new Vector3(0.12f * side, -1, 0.1f + step * Swing));
        var down = bones.Bone(upperArm).Position + Vector3.Transform(along, heading) * (length * 0.98f * bones.Object.Scale.Y);
        var fist = heading * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2); // points down, its thumb ahead
        Target.SetPose(Vector3.Lerp(point.Object.Position, down, way), Quaternion.Slerp(point.Object.Rotation, fist, way));
    }
}
