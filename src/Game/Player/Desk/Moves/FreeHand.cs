namespace LastOrders;

/// <summary>
/// While its key is held the view stands still and the mouse moves the hand itself: aside and up; the wheel pushes and pulls it,
/// and with one of the hand's own keys it turns.
/// </summary>
internal sealed class FreeHand(DeskHand hand) : HandMove(hand)
{
    private const float Unit = 1 / 260f; // of the mouse's pixels
    private static readonly Vector3 Low = new(-0.9f, -1.1f, 0.55f), High = new(1.3f, 0.75f, 2.2f);

    private HandPlace place;
    private Vector2 turn; // radians: about up, and about the forearm's side

    protected override void Begin() => place = Hand.RestingPlace with { Follow = 0.5f };

    protected override void Move(float seconds, float steps)
    {
        var turned = Quaternion.CreateFromYawPitchRoll(turn.X, -turn.Y, 0);
        Hand.Follow(place with { Points = Vector3.Transform(place.Points, turned), Thumb = Vector3.Transform(place.Thumb, turned) }, steps);
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        if (!wish.Free) return new Return(Hand, 1.5f);
        var mouse = new Vector2(wish.Mouse.X * Hand.Side, -wish.Mouse.Y) * Unit;
        if (wish.Turns) turn += mouse * 2.2f;
        else place = place with { At = Vector3.Clamp(place.At + new Vector3(mouse, 0.15f * wish.Push), Low, High) };
        return this;
    }
}
