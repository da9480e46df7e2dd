namespace LastOrders;

/// <summary>Waits before the body: as a fist, with something in it, or raised as a guard.</summary>
internal sealed class Rest(DeskHand hand) : HandMove(hand)
{
    public override bool IsFree => true;
    protected override void Begin() => Hand.PassArms(null);

    /// <summary>A guard meets the blow. An idle hand helps the other one with what is too large for it, and steadies a gun.</summary>
    protected override void Move(float seconds, float steps)
    {
        if ((Hand.Catch() ?? Hand.Help()) is { } wanted)
        {
            Hand.Point(wanted.Ahead, wanted.Thumb, DeskHead.Share(0.5f, steps));
            Hand.Fist = Vector3.Lerp(Hand.Fist, wanted.At, DeskHead.Share(0.5f, steps));
        }
        else Hand.Follow(Hand.RestingPlace, steps);
    }

    public override HandMove Decide(DeskHand.Wish wish) => Hand.Brings(wish) ? new Bring(Hand) : this;
}

/// <summary>Comes back from wherever it was. Whoever keeps the button down goes on to a swing.</summary>
internal sealed class Return(DeskHand hand, float slower = 1) : HandMove(hand)
{
    private const float Seconds = 0.16f;

    public override bool IsFree => true;

    protected override void Move(float seconds, float steps)
    {
        var place = Hand.RestingPlace;
        Hand.Turn(place, steps);
        Hand.Fist = Vector3.Lerp(From, Hand.Place(place), DeskHand.Smooth(Elapsed / (Seconds * slower)));
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        if (wish.Fist && Elapsed > Seconds && Hand.CanStrike(wish)) return new Charging(Hand);
        return Elapsed >= Seconds * slower && !wish.Fist ? new Rest(Hand) : this;
    }
}

/// <summary>Brings what it holds to where that belongs: a glass to the lips, and only there over, or it would all be spilt; a hat on the head.</summary>
internal sealed class Bring(DeskHand hand) : HandMove(hand)
{
    public override bool IsFree => true;

    protected override void Move(float seconds, float steps)
    {
        float tilt = Hand.Belongs == ItemPlace.Drunk ? DeskHand.Smooth((Elapsed - 0.3f) * 2) : 0;
        var place = HandPlace.Of(Hand.Belongs);
        Hand.Follow(place with { Thumb = Vector3.Lerp(place.Thumb, new Vector3(-0.1f, -0.75f, -1), tilt) }, steps);
    }

    public override HandMove Decide(DeskHand.Wish wish) => Hand.Brings(wish) ? this : new Rest(Hand);
}
