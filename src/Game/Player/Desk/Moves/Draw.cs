namespace LastOrders;

/// <summary>Lays what is held on what the other hand holds, and draws it back for as long as the button is down. Letting go looses it.</summary>
internal sealed class Draw(DeskHand hand, SnapGrabbableItemComponent bow) : HandMove(hand)
{
    private const float Full = 1.5f; // units
    private const float Approach = 8, Pull = 3; // units a second
    private const float Loosing = 0.25f; // seconds

    private float loosedAt = float.PositiveInfinity;

    public override bool IsOpen => Elapsed >= loosedAt;

    protected override void Move(float seconds, float steps)
    {
        if (IsOpen || !bow.Exists()) return;
        var over = Hand.ToArea(bow.pointToLookAt!.Position);
        var ahead = Vector3.Normalize(Hand.LookPoint - over);
        var (goal, speed) = Hand.Held is null ? (over - ahead * Full, Pull) : (Hand.ToArea(bow.socket!.Position), Approach);
        var left = goal - Hand.Fist;
        if (left.Length() > 1e-3f) Hand.Fist += Vector3.Normalize(left) * Math.Min(left.Length(), speed * seconds);
        Hand.Point(ahead, Vector3.UnitY, DeskHead.Share(0.6f, steps));
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        if (!wish.Fist && !IsOpen)
        {
            if (Hand.Held is not null) return new Return(Hand, 2); // it never got there
            loosedAt = Elapsed;
        }
        return Elapsed > loosedAt + Loosing ? new Return(Hand, 2) : this;
    }
}
