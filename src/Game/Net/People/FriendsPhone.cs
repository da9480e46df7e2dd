namespace LastOrders;

/// <summary>What a friend looks at when he has his phone out: small, and lit.</summary>
public sealed class FriendsPhone(PlayerBip friend) : Component
{
    private static readonly Vector3 Size = new(PlayerBip.PhonePoint * PhoneParts.Wide, PlayerBip.PhonePoint * PhoneParts.Tall, 0.03f);
    private static readonly Mesh body = Shapes.Box(Size, new Material("phone") { Colour = new(0.03f, 0.03f, 0.035f, 1) });
    private static readonly Mesh screen =
        Shapes.Box(Size * new Vector3(0.92f, 0.94f, 0.3f), new Material("screen") { Colour = new(0.5f, 0.7f, 1, 1), Glow = new(0.55f, 0.75f, 1) });

    private SceneObject? phone;

    protected override void OnLateFrame()
    {
        if (!friend.Exists() || friend.animator is not { } figure) return;
        if (friend.HoldsPhone) phone ??= Make(figure);
        phone.OrNull()?.SetActive(friend.HoldsPhone);
    }

    private static SceneObject Make(Animator figure)
    {
        var palm = new SceneObject("friend's phone") { LocalRotation = TrackedBodyIK.Palm(figure.Skeleton, figure.Skeleton["lHand"]) };
        var lies = palm.Add(new SceneObject("phone", new MeshView(body))
        {
            LocalPosition = PlayerBip.PhoneInHand.Position, LocalRotation = PlayerBip.PhoneInHand.Rotation,
        });
        lies.Add(new SceneObject("screen", new MeshView(screen)) { LocalPosition = new(0, 0, -Size.Z / 2) });
        return figure.Bone("lHand").Add(palm);
    }
}
