namespace LastOrders;

/// <summary>Waits before the body: as a fist, with something in it, or raised as a guard.</summary>
internal sealed class Rest(DeskHand hand) : HandMove(hand)
{
    public override bool IsFree => true;

    protected override void Begin()
    {
        Hand.PassArms(null);
        Hand.PassHead(false);
    }

    /// <summary>A guard meets the blow. An idle hand helps the other one with what is too large for it, and steadies a gun.</summary>
    protected override void Move(float seconds, float steps)
    {
        if ((Hand.Catch() ?? Hand.Help()) is { } wanted)
        {
            Hand.Point(wanted.Ahead, wanted.Thumb, DeskHead.Share(0.5f, steps));
            Hand.Fist = Vector3.Lerp(Hand.Fist, wanted.At, DeskHead.Share(0.5f, steps));
        }
        else Hand.Wait(steps);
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
        Hand.Fist = Vector3.Lerp(From, Hand.Place(place), Eases.Smooth(Elapsed / (Seconds * slower)));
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
    private const float Snack = 0.15f, Stick = 0.8f; // units above the fist: what lies in the hand, and what stands on a long stick

    private const float Chin = 0.17f; // units below the lips: what is bitten off meets them, and the rest doesn't hide the room

    private float opened; // seconds since it began

    public override bool IsFree => true;

    protected override void Move(float seconds, float steps)
    {
        if (Hand.Sealed is { } bottle)
        {
            const float Wide = 0.22f, Quick = 40; // units; radians a second
            float shaken = bottle.IsBlowing ? 0 : Wide * MathF.Sin(Elapsed * Quick);
            Hand.Follow(HandPlace.Uncorking with { At = HandPlace.Uncorking.At + HandPlace.Uncorking.Thumb * shaken }, steps);
            opened = Elapsed;
            return;
        }
        float tilt = Hand.Belongs == ItemPlace.Drunk ? Eases.Smooth((Elapsed - opened - 0.3f) * 2) : 0;
        var place = HandPlace.Of(Hand.Belongs);
        if (Hand.Belongs == ItemPlace.Mouth)
            place = place with { At = place.At - Vector3.UnitY * Math.Max(Math.Clamp(Hand.BiteAbove - Snack, 0, Stick), Hand.IsEating ? Chin : 0) };
        Hand.Follow(place with { Thumb = Vector3.Lerp(place.Thumb, new Vector3(-0.1f, -0.75f, -1), tilt) }, steps);
    }

    public override HandMove Decide(DeskHand.Wish wish) => Hand.Brings(wish) || Elapsed < Least && !wish.Guard ? this : new Rest(Hand);

    /// <summary>Seconds: a tap on the key is a sip or a bite, too, and puts a hat on.</summary>
    private float Least => Hand.Belongs switch
    {
        ItemPlace.Nowhere => 0, // it is on, or gone
        ItemPlace.Drunk or ItemPlace.Mouth => 0.9f,
        _ => 0.3f,
    };
}

/// <summary>
/// While its key is held the view stands still and the mouse moves the hand itself: aside and up; the wheel pushes and pulls it,
/// with its fist's key it turns, and its other one takes what it touches.
/// </summary>
internal sealed class FreeHand(DeskHand hand) : HandMove(hand)
{
    private const float Unit = 1 / 260f; // of the mouse's pixels
    private static readonly Vector3 Low = new(-0.9f, -1.1f, 0.55f), High = new(1.3f, 0.75f, 2.2f);

    private HandPlace place;
    private Vector2 turn; // radians: about up, and about the forearm's side

    protected override void Begin()
    {
        place = Hand.RestingPlace with { Follow = 0.5f };
        Hand.Feel(true);
    }

    public override void End() => Hand.Feel(false);

    protected override void Move(float seconds, float steps) => Hand.Follow(place.Turned(turn), steps);

    public override HandMove Decide(DeskHand.Wish wish)
    {
        if (!wish.Free) return new Return(Hand, 1.5f);
        if (wish.GrabPressed && Hand.Held is null && Hand.Touched is { } thing) return new Take(Hand, thing);
        var mouse = new Vector2(wish.Mouse.X * Hand.Side, -wish.Mouse.Y) * Unit;
        if (wish.Turns) turn += mouse * 2.2f;
        else place = place with { At = Vector3.Clamp(place.At + new Vector3(mouse, 0.15f * wish.Push), Low, High) };
        return this;
    }
}

/// <summary>Lifts the phone before the eyes, keeps it there and puts it away again.</summary>
internal sealed class HoldPhone(DeskHand hand, DeskPhone phone) : HandMove(hand)
{
    private Pose from;

    public override (float Lean, float Bow) Body => (phone.Leaning, 0);

    protected override void Begin()
    {
        Hand.NoticeWhatIsHeld(); // it has made way: a hand that still held a cake would show the phone's edge
        from = Hand.Pose;
    }

    protected override void Move(float seconds, float steps) => Hand.Put(DeskPhone.Between(from, phone.Wrist, phone.Lifted));
}

/// <summary>The fingertip goes where the cursor is, and presses. For a moment the hand may show itself instead.</summary>
internal sealed class PointAtPhone(DeskHand hand, DeskPhone phone) : HandMove(hand)
{
    private Pose from;

    public override (float Lean, float Bow) Body => (phone.Leaning, 0);

    protected override void Begin() => from = Hand.Pose;
    protected override void Move(float seconds, float steps) =>
        Hand.Put(DeskPhone.Between(DeskPhone.Between(from, phone.Finger, phone.Reached), phone.Admired, phone.Admiring));
}
