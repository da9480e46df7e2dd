namespace LastOrders;

/// <summary>Holds the thing behind the shoulder until the key is let go.</summary>
/// <param name="byFist">The thing is made for throwing, so that hand's button does it, too.</param>
internal sealed class WindUp(DeskHand hand, bool byFist = false) : HandMove(hand)
{
    public override bool Raises => true;

    protected override void Move(float seconds, float steps) => Hand.Follow(Hand.HelpsSomebody ? HandPlace.Helping : Hand.DragsSomebody ? HandPlace.Heave : HandPlace.WindUp, steps);

    public override HandMove Decide(DeskHand.Wish wish) =>
        Hand.Held is null ? new Rest(Hand) : (byFist ? wish.Fist : wish.Grab) ? this : new Throw(Hand);
}

/// <summary>In a straight line at an even speed: what leaves the hand takes the speed of its last moments.</summary>
internal sealed class Throw(DeskHand hand) : HandMove(hand)
{
    private const float Seconds = 0.12f, OpensAt = 0.8f; // share

    private Vector3 velocity;
    private bool hasOpened;

    public override bool Raises => true;
    protected override void Begin() => velocity = Hand.ThrowVelocity();

    protected override void Move(float seconds, float steps)
    {
        Hand.Turn(HandPlace.Throw, steps);
        Hand.Fist += velocity * seconds;
        if (hasOpened || Elapsed < Seconds * OpensAt) return;
        hasOpened = true;
        Hand.Open();
    }

    public override HandMove Decide(DeskHand.Wish wish) => Elapsed >= Seconds ? new Return(Hand) : this;
}
