namespace LastOrders;

/// <summary>
/// A desk keeps its player's fists before his eyes, so that he sees them. To others he would look like a sleepwalker: whoever does
/// nothing with a hand holds it like a boxer while there is a fight, and lets it hang when there is none. A fist that gathers strength
/// stays in its owner's sight, too: others see it drawn back, and can save themselves. All units are those of somebody of the usual height.
/// </summary>
internal sealed class RestingArm
{
    private const float Soon = 0.25f, Idle = 2.5f;  // seconds without a movement until it is drawn in, and until it hangs
    private const float Sinks = 1.6f, DrawnIn = 4, Rises = 12; // a second
    private const float Still = 0.25f;              // units that a resting hand sways
    private const float Drift = 1;                  // units a second: whoever only looks up or down doesn't use his hands
    private const float Swing = 0.4f;
    private const float Guard = 1.3f;               // units between wrist and eyes; what is nearer covers a face
    private static readonly Vector3 Frames = new(0.68f, -0.62f, 1.1f); // a wrist there guards, gloved or tired, if its palm is towards the face
    private const float Near = 0.4f, Outward = 0.7f; // units; share of the thumb's way

    // From between the shoulders: whoever looks at the floor has them far behind his eyes, and would stretch his arms.
    private static readonly Vector3 Ready = new(0.4f, -0.2f, 0.88f), Points = new(-0.2f, 0.85f, 0.5f), Thumb = new(-0.45f, 0.3f, -0.8f);
    private static readonly Vector3 DrawnBack = new(1.05f, 0.28f, 0.16f), Aims = new(-0.2f, 0.45f, 0.85f), Up = new(-0.8f, 0.15f, -0.5f);

    private static readonly Vector3 Gathers = new(0.98f, -0.2f, 1.05f); // seen from the eyes: a fist there gathers strength
    private const float Around = 0.38f;             // units
    private const float Beside = 0.55f;             // units from where a desk keeps it, seen along his gaze and along the floor: held out to somebody
    private const float Draws = 5;                  // a second
    private const float Bent = 0.78f;               // share of an arm's length: only who reaches out stretches it
    private const float Reach = 1.6f, Snaps = 24;   // units between wrist and eyes, 1.5 at rest wherever he looks; a second
    private const float Leads = 0.22f;              // units by which the left fist is ahead

    private readonly PlayerBip body;
    private readonly PlayerControllerNetwork point;
    private readonly string upperArm, otherFoot;
    private readonly float side, length;
    private Vector3 lastPlace;
    private float idleFor, rests, hangs, draws, reaches;
    private bool? isRaised;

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

    /// <summary>How much of the player's arm isn't where he himself has it: 0 when he strikes, reaches out or holds something.</summary>
    public float Change { get; private set; }

    /// <param name="isBusy">It holds or shows something.</param>
    /// <param name="isFighting">Nobody lets his arms hang now.</param>
    public void Advance(SceneObject head, bool isBusy, bool isFighting)
    {
        var heading = Yaw.Turn(Yaw.Of(head.Forward));
        float size = body.Object.Scale.Y; // the tall hold their fists farther from their eyes
        var place = Vector3.Transform(point.Object.Position - head.Position, Quaternion.Conjugate(heading)) / size;
        var seen = Sided(head.ToLocal(point.Object.Position)) / size;
        bool showsPalm = Vector3.Transform(point.Object.Up, Quaternion.Conjugate(heading)).X * side > Outward; // to himself
        bool covers = place.Length() < Guard || showsPalm && Vector3.Distance(Sided(place), Frames) < Near;
        bool strikes = !isBusy && Vector3.Distance(seen, Gathers) < Around;
        bool isHeldOut = Vector3.Distance(seen, HandPlace.Rest.At) > Beside && Vector3.Distance(Sided(place), HandPlace.Rest.At) > Beside;
        bool isUsed = isBusy || covers || strikes || isHeldOut || Vector3.Distance(place, lastPlace) > Still;
        lastPlace = isUsed ? place : Vector3.Lerp(lastPlace, place, Math.Min(1, Drift * Time.Delta / Math.Max(1e-3f, Vector3.Distance(place, lastPlace))));
        idleFor = isUsed ? 0 : idleFor + Time.Delta;
        // Only then does it catch blows, as for himself; his own desk knows when he guards.
        if (body.isNetworked && covers != isRaised) body.RaiseGuard(side < 0 ? PlayerHand.LeftHand : PlayerHand.RightHand, covers);
        isRaised = covers;
        rests = Math.Clamp(rests + (idleFor > Soon ? DrawnIn : -Rises) * Time.Delta, 0, 1);
        hangs = Math.Clamp(hangs + (!isFighting && idleFor > Idle ? Sinks : -DrawnIn) * Time.Delta, 0, 1);

        var (down, fist) = Hanging(head, heading);
        var chest = Vector3.Lerp(body.animator!.Bone("lUpperArm").Position, body.animator.Bone("rUpperArm").Position, 0.5f);
        var (up, guard) = (chest + Vector3.Transform(Sided(Ready) + Vector3.UnitZ * (side < 0 ? Leads : 0), heading) * size,
            heading * MathLib.Look(Sided(Points), Sided(Thumb)));
        float way = Eases.Smooth(rests), low = Eases.Smooth(hangs);
        draws = Math.Clamp(draws + (strikes ? Draws : -Rises) * Time.Delta, 0, 1);
        float back = Eases.Smooth(draws);
        reaches = Math.Clamp(reaches + (isBusy || isHeldOut && !(covers && showsPalm) || place.Length() > Reach ? Snaps : -DrawnIn) * Time.Delta, 0, 1);
        Change = 1 - reaches * (1 - way) * (1 - back);
        var shoulder = body.animator.Bone(upperArm).Position;
        var arm = point.Object.Position - shoulder;
        var own = shoulder + arm * float.Lerp(Math.Min(1, Bent * length * size / Math.Max(1e-3f, arm.Length())), 1, reaches);
        var (at, turn) = (Vector3.Lerp(own, Vector3.Lerp(up, down, low), way),
            Quaternion.Slerp(point.Object.Rotation, Quaternion.Slerp(guard, fist, low), way));
        Target.SetPose(Vector3.Lerp(at, chest + Vector3.Transform(Sided(DrawnBack), heading) * size, back),
            Quaternion.Slerp(turn, heading * MathLib.Look(Sided(Aims), Sided(Up)), back));
    }

    private (Vector3 Place, Quaternion Turn) Hanging(SceneObject head, Quaternion heading)
    {
        var bones = body.animator!;
        float step = Vector3.Dot(bones.Bone(otherFoot).Position - bones.Bone("pelvis").Position, head.Forward); // arms swing with the other leg
        var along = Vector3.Normalize(new Vector3(0.12f * side, -1, 0.1f + step * Swing));
        return (bones.Bone(upperArm).Position + Vector3.Transform(along, heading) * (length * 0.98f * bones.Object.Scale.Y),
            heading * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2)); // points down, its thumb ahead
    }

    private Vector3 Sided(Vector3 v) => v with { X = v.X * side };
}
