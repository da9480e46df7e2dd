namespace LastOrders;

/// <summary>
/// While its key is held the hand is before the eyes and shows something; the view stands still, and the mouse chooses by its direction.
/// The hand itself tells what one has chosen. A tap shows the last one again.
/// </summary>
internal sealed class Show(DeskHand hand) : HandMove(hand)
{
    private const float Tap = 0.2f, Again = 1.5f;    // seconds
    private const float Least = 26, Most = 90;       // pixels from the middle: before it counts, and where the way back begins
    private const float Waves = 9, Wide = 0.28f;     // radians a second, units

    private Sign sign = Sign.Greeting;
    private Vector2 choice;
    private bool isHeld = true;
    private float until = float.MaxValue;

    /// <summary>The mouse chooses, and doesn't turn the view.</summary>
    public bool IsChoosing => isHeld;

    public override bool IsFree => !isHeld;
    protected override void Begin() => Hand.PassArms(null);
    public override void End() => Hand.Shape(HandGestures.Fist);

    protected override void Move(float seconds, float steps)
    {
        var place = sign.Place;
        if (sign == Sign.Greeting) place = place with { Points = place.Points.AddX(Wide * MathF.Sin(Elapsed * Waves)) };
        if (sign == Sign.Pointing)
        {
            Hand.Fist = Vector3.Lerp(Hand.Fist, Hand.Place(place), DeskHead.Share(place.Follow, steps));
            Hand.Point(Vector3.Normalize(Hand.LookPoint - Hand.Fist), Vector3.UnitY, DeskHead.Share(place.Follow, steps));
        }
        else Hand.Follow(place, steps);
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        if (Hand.Held is not null || wish.Guard || wish.Bring) return new Return(Hand);
        if (isHeld && wish.Shows) Choose(wish.Mouse);
        else if (isHeld)
        {
            isHeld = false;
            bool isTap = Elapsed < Tap && choice == default;
            if (isTap) sign = Hand.LastSign;
            until = isTap ? Elapsed + Again : 0;
        }
        Hand.LastSign = sign;
        Hand.Shape(sign.Shape);
        return Elapsed < until ? this : new Return(Hand, 1.5f);
    }

    private void Choose(Vector2 mouse)
    {
        choice = (choice + mouse with { Y = -mouse.Y }).AtMost(Most);
        if (choice.Length() > Least) sign = Sign.Towards(choice);
    }
}

/// <summary>Something that a hand can say: its shape, and how it is held before the eyes.</summary>
internal sealed record Sign(HandGestures Shape, HandPlace Place)
{
    private static readonly Vector3 Up = new(0.05f, 1, 0.12f), Across = new(-0.62f, 0.05f, 0.78f);
    private static readonly Vector3 PalmAhead = -Vector3.UnitX, PalmBack = Vector3.UnitX; // where the thumb is, of the right hand

    public static readonly Sign
        Greeting = new(HandGestures.LiveLongAndProsper, At(Up, PalmAhead)),
        ThumbUp = new(HandGestures.ThumbsUp, At(Across, Vector3.UnitY)),
        ThumbDown = new(HandGestures.ThumbsUp, At(Across, -Vector3.UnitY)),
        Victory = new(HandGestures.Victory, At(Up, PalmAhead)),
        Okay = new(HandGestures.OK, At(Up, PalmAhead)),
        Horns = new(HandGestures.RockAndRoll, At(Up, PalmAhead)),
        Pointing = new(HandGestures.Point, At(Vector3.UnitZ, Vector3.UnitY) with { At = new(0.34f, -0.36f, 1.75f) }),
        Stop = new(HandGestures.Flat, At(Up, PalmAhead) with { At = new(0.3f, -0.3f, 1.8f) }),
        Finger = new(HandGestures.Finger, At(Up, PalmBack));

    /// <summary>As a clock has them, from the top.</summary>
    private static readonly Sign[] round = [ThumbUp, Victory, Pointing, Okay, ThumbDown, Finger, Stop, Horns];

    /// <param name="way">To the right, and up.</param>
    public static Sign Towards(Vector2 way) => round[Helpers.mod((int)MathF.Round(MathF.Atan2(way.X, way.Y) / MathF.Tau * round.Length), round.Length)];

    private static HandPlace At(Vector3 points, Vector3 thumb) => new(new(0.36f, -0.34f, 1.45f), points, thumb, 0.3f);
}
