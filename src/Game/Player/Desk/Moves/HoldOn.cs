namespace LastOrders;

/// <summary>Rides: one hand holds the saddle's horn, the other keeps his balance in the air. Thrown off, he has both there.</summary>
internal sealed class HoldOn(DeskHand hand) : HandMove(hand)
{
    private const float Reaches = 0.3f;                      // seconds
    private const float Swings = 0.9f, Flails = 0.4f, Fast = 11; // units for each that the bull's nose rises; units and radians a second in the air

    private static readonly HandPlace inTheAir = new(new(0.95f, 0, 1.65f), new(0.1f, 0.9f, 0.4f), new(-0.85f, 0, -0.5f), 0.2f) { IsLevel = true };

    public override bool IsFree => true;

    public static bool IsWanted(DeskHand hand, DeskHand.Wish wish) => hand is { Ride: not null, Held: null } && !wish.Guard;

    protected override void Begin() => Hand.PassArms(null);
    public override void End() => Hand.Shape(HandGestures.Fist);

    protected override void Move(float seconds, float steps)
    {
        if (Hand.Ride is not { } ride) return;
        if (Hand.HoldsOn)
        {
            Hand.Point(new(-0.2f * Hand.Side, -0.62f, 0.75f), new(0, 0.75f, 0.62f), DeskHead.Share(0.4f, steps));
            Hand.Fist = Vector3.Lerp(From, Hand.ToArea(ride.bull.Horn), Eases.Smooth(Elapsed / Reaches));
            return;
        }
        float up = ride.IsInTheSaddle ? -Swings * ride.bull.Object.Forward.Y : Flails * MathF.Sin(Time.RealNow * Fast + Hand.Side);
        Hand.Follow(inTheAir with { At = inTheAir.At + new Vector3(0, up, -up / 2) }, steps);
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        if (!IsWanted(Hand, wish)) return new Return(Hand, 1.5f);
        Hand.Shape(Hand.HoldsOn ? HandGestures.Fist : HandGestures.Spread);
        return this;
    }
}
