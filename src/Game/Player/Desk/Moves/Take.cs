namespace LastOrders;

/// <summary>Reaches for a thing that lit up and closes there. What stands around it doesn't stop the hand.</summary>
internal sealed class Take(DeskHand hand, GrabbableEntity thing, bool again = false) : HandMove(hand)
{
    private const float Patience = 0.35f; // seconds at a thing that can't be taken after all
    private const float Longest = 0.45f; // seconds on the way
    private const float Presses = 0.12f; // seconds on a button

    private float closedAt = float.PositiveInfinity;
    private DeskReach.Way way;
    private SceneObject? grip;

    public GrabbableEntity Thing => thing;
    public override bool IsOpen => Elapsed < closedAt;
    public override (float Lean, float Bow) Body => (way.Lean, way.Bow);

    protected override void Begin()
    {
        Hand.PassArms(null);
        Hand.PassThings(thing);
        grip = Hand.GripOf(thing);
        if (grip is not null) way = Hand.SetOutFor(Hand.ToArea(grip.Position));
    }

    protected override void Move(float seconds, float steps)
    {
        Hand.Turn(HandPlace.Reach, steps);
        if (!grip.Exists()) return;
        var there = Hand.ToArea(grip.Position);
        float duration = 0.16f + 0.05f * Math.Max(0, Vector3.Distance(there, Hand.Head.Eye) - 3);
        Hand.Fist = Vector3.Lerp(From, there, DeskHand.Smooth(Elapsed / duration));
        if (IsOpen && Elapsed >= duration && thing.CanBeGrabbed(Hand.Grabber!.Object.Position)) closedAt = Elapsed;
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        bool isHad = Hand.Held is not null, isGone = !grip.Exists();
        if (thing.fixture == GrabbableEntity.Fixture.Pressed && Elapsed > Longest + Presses) return new Return(Hand);
        if (!isHad && !isGone && Elapsed <= Math.Min(closedAt, Longest) + Patience) return this;
        return isHad || isGone || again ? new Return(Hand) : new Take(Hand, thing, again: true); // it slipped: once more
    }
}
