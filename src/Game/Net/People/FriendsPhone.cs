namespace LastOrders;

/// <summary>What a friend looks at when he has his phone out: small, and lit.</summary>
public sealed class FriendsPhone(PlayerBip friend) : Component
{
    private static readonly Vector3 Size = new(PlayerBip.PhonePoint * PhoneParts.Wide, PlayerBip.PhonePoint * PhoneParts.Tall, 0.03f);
    private static readonly Mesh rubber = Shapes.Box(Size, new Material("phoneCase") { Colour = CellphoneColorScheme.Paint("F5A32B") }); // as they are sold
    private static readonly Mesh glass =
        Shapes.Box(Size * new Vector3(0.95f, 0.97f, 0.3f), new Material("phone") { Colour = new(0.03f, 0.03f, 0.035f, 1) });
    private static readonly Mesh screen =
        Shapes.Box(Size * new Vector3(0.88f, 0.93f, 0.3f), new Material("screen") { Colour = new(0.5f, 0.7f, 1, 1), Glow = new(0.55f, 0.75f, 1) });

    // As others see it, it lies across the palm, and the fingers close round its edge. The friend himself would see his screen askew.
    private static readonly Pose InHand = new(new(0.085f, 0.05f, 0.32f), MathLib.Look(new(-1, 0, 0), new(0, 1, 1)));
    private static readonly HandShape Holding = new(new(6, 14, 16), new(14, 34, 44), new(18, 40, 48), new(22, 44, 48), HandShape.Flat.Thumb);

    private SceneObject? phone;

    /// <summary>
    /// Turns the wrist under the phone. The friend himself has it right before his eyes; others would think that he takes their
    /// picture, and see both hands lower.
    /// </summary>
    public static void Hold(SceneObject wrist, SceneObject finger, SceneObject eyes)
    {
        const float Lower = 0.42f; // radians, round the friend's eyes
        var down = Quaternion.CreateFromAxisAngle(Vector3.Transform(Vector3.UnitX, Yaw.Turn(Yaw.Of(eyes.Forward))), Lower);
        foreach (var hand in (ReadOnlySpan<SceneObject>)[wrist, finger])
            hand.SetPose(eyes.Position + Vector3.Transform(hand.Position - eyes.Position, down), down * hand.Rotation);
        var at = wrist.Position + Vector3.Transform(PlayerBip.PhoneInHand.Position, wrist.Rotation);
        var turn = wrist.Rotation * PlayerBip.PhoneInHand.Rotation * Quaternion.Conjugate(InHand.Rotation);
        wrist.SetPose(at - Vector3.Transform(InHand.Position, turn), turn);
    }

    protected override void OnLateFrame()
    {
        if (!friend.Exists() || friend.animator is not { } figure) return;
        if (friend.HoldsPhone)
        {
            phone ??= Make(figure);
            friend.handGesture.OrNull()?.Get<Fingers>()?.Show(isLeft: true, Holding);
        }
        phone.OrNull()?.SetActive(friend.HoldsPhone);
    }

    private static SceneObject Make(Animator figure)
    {
        var palm = new SceneObject("friend's phone") { LocalRotation = TrackedBodyIK.Palm(figure.Skeleton, figure.Skeleton["lHand"]) };
        var lies = palm.Add(new SceneObject("phone", new MeshView(rubber))
        {
            LocalPosition = InHand.Position, LocalRotation = InHand.Rotation,
        });
        lies.Add(new SceneObject("glass", new MeshView(glass)) { LocalPosition = new(0, 0, -Size.Z * 0.4f) });
        lies.Add(new SceneObject("screen", new MeshView(screen)) { LocalPosition = new(0, 0, -Size.Z / 2) });
        return figure.Bone("lHand").Add(palm);
    }
}
