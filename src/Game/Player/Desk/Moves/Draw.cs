namespace LastOrders;

/// <summary>Lays what is held on what the other hand holds, and draws it back for as long as the button is down. Letting go looses it.</summary>
internal sealed class Draw(DeskHand hand, IDrawn bow) : HandMove(hand)
{
    private const float Approach = 8, Pull = 3; // units a second
    private const float Loosing = 0.25f; // seconds

    private float drawn, loosedAt = float.PositiveInfinity;

    public override bool IsOpen => Elapsed >= loosedAt;

    protected override void Move(float seconds, float steps)
    {
        if (IsOpen || bow.Seat.OrNull() is not { } seat || bow.Sight.OrNull() is not { } sight) return;
        var over = Hand.ToArea(sight.Position);
        var ahead = Vector3.Normalize(Hand.LookPoint - over);
        Hand.Point(ahead, Vector3.UnitY, DeskHead.Share(0.6f, steps));
        if (bow.IsLaden)
        {
            drawn = Math.Min(bow.FullDraw, drawn + Pull * seconds);
            Approaches(over - ahead * drawn, Approach * 2 * seconds); // it follows the eyes: what it shoots flies where they look
        }
        else
        {
            Approaches(Hand.ToArea(seat.Position), Approach * seconds);
            drawn = Vector3.Distance(Hand.Fist, over);
        }
    }

    private void Approaches(Vector3 goal, float step)
    {
        var left = goal - Hand.Fist;
        if (left.Length() > 1e-3f) Hand.Fist += Vector3.Normalize(left) * Math.Min(left.Length(), step);
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        if (!wish.Fist && !IsOpen)
        {
            if (!bow.IsLaden) return new Return(Hand, 2); // it never got there
            loosedAt = Elapsed;
        }
        return Elapsed > loosedAt + Loosing ? new Return(Hand, 2) : this;
    }
}
