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
    private EntityGrabber? grabber;

    public GrabbableEntity Thing => thing;
    public override bool IsOpen => Elapsed < closedAt;
    public override (float Lean, float Bow) Body => (way.Lean, way.Bow);

    protected override void Begin()
    {
        Hand.PassArms(null);
        Hand.Through.Open(Hand.ToArea(thing.Object.Position), thing.IsFriend);
        if ((grabber = Hand.Grabber) is not null) grabber.OnStartGrabAction += Free;
        grip = Hand.GripOf(thing);
        if (grip is null) return;
        way = Hand.SetOutFor(Hand.ToArea(grip.Position), thing.IsSomebody);
        Hand.Foresee(thing, grip);
    }

    /// <summary>It whirls round to lie in the hand as it should, and would take the table along.</summary>
    private void Free() => Hand.Through.Free(thing);

    public override void End()
    {
        if (grabber is not null) grabber.OnStartGrabAction -= Free;
        if (Hand.Held is null) Hand.Foresee(null, null);
    }

    protected override void Move(float seconds, float steps)
    {
        Hand.Turn(HandPlace.Reach, steps);
        if (!grip.Exists()) return;
        var there = Hand.ToArea(grip.Position);
        float duration = 0.16f + 0.05f * Math.Max(0, Vector3.Distance(there, Hand.Head.Eye) - 3);
        Hand.Fist = Vector3.Lerp(From, there, Eases.Smooth(Elapsed / duration));
        if (IsOpen && Elapsed >= duration && thing.CanBeGrabbed(Hand.Grabber!.Object.Position)) closedAt = Elapsed;
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        bool isHad = Hand.Held is not null, isGone = !grip.Exists();
        if (thing.fixture == GrabbableEntity.Fixture.Pressed && Elapsed > Longest + Presses)
        {
            Hand.Open(); // closing there, it would take what the button is on
            return new Return(Hand);
        }
        if (isHad && thing.fixture == GrabbableEntity.Fixture.Turned) return new Twist(Hand, thing, way);
        if (!isHad && !isGone && Elapsed <= Math.Min(closedAt, Longest) + Patience)
        {
            if (!thing.IsFriend) way = Hand.GoOnTo(Hand.ToArea(grip!.Position), way);
            return this;
        }
        return isHad || isGone || again ? new Return(Hand, isHad ? Hand.Calm : 1) : new Take(Hand, thing, again: true); // it slipped: once more
    }
}

/// <summary>
/// Stays at a knob, which the mouse turns for as long as the key is down. Whoever has only tapped it lets go with the next key for his hands, or
/// by walking away.
/// </summary>
internal sealed class Twist(DeskHand hand, GrabbableEntity knob, DeskReach.Way way) : HandMove(hand)
{
    private const float Tap = 0.35f;      // seconds
    private const float Pixel = 1 / 150f; // radians
    private const float Farthest = 2;     // radians that an arm turns to either side
    private const float Leaves = 0.7f;    // units

    private Vector3 ahead;
    private float turn, distance;
    private bool wasTapped;

    public override (float Lean, float Bow) Body => (way.Lean, way.Bow);

    private float Distance => Vector3.Distance(Hand.Head.Upright, Hand.ToArea(knob.Object.Position));

    protected override void Begin() => (ahead, distance) = (MathLib.Direction((Hand.Fist - Hand.Head.Upright) with { Y = 0 }), Distance);

    protected override void Move(float seconds, float steps)
    {
        if (!knob.Exists()) return;
        Hand.Fist = Vector3.Lerp(Hand.Fist, Hand.ToArea(knob.Object.Position), DeskHead.Share(0.5f, steps));
        var (right, up) = MathF.SinCos(turn);
        Hand.Point(ahead, Vector3.Cross(Vector3.UnitY, ahead) * right + Vector3.UnitY * up, DeskHead.Share(0.6f, steps));
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        if (Hand.Held != knob) return new Return(Hand);
        wasTapped |= !wish.Grab && Elapsed < Tap;
        bool isKept = wasTapped ? !(wish.GrabPressed || wish.FistPressed || wish.Guard || wish.Free) : wish.Grab;
        turn = Math.Clamp(turn + wish.Mouse.X * Pixel, -Farthest, Farthest);
        if (isKept && Distance < distance + Leaves) return this;
        Hand.Open();
        return new Return(Hand);
    }
}

/// <summary>There is nothing to take where the player looks: the hand reaches as far as it gets, closes on air and comes back.</summary>
/// <param name="touched">What does something at its touch.</param>
internal sealed class Grasp(DeskHand hand, ITouchable? touched = null) : HandMove(hand)
{
    private const float Out = 0.14f, Closes = 0.08f; // seconds; with the way back there is no time for a second try
    private const float Far = 2.2f, Before = 0.3f;   // units from the eye, and from what is in the way

    private Vector3 there;
    private bool hasTouched;

    public override bool IsOpen => Elapsed < Out;

    protected override void Begin()
    {
        var (eye, way) = (Hand.Head.Eye, Hand.LookPoint - Hand.Head.Eye);
        there = eye + Vector3.Normalize(way) * Math.Clamp(way.Length() - Before, 0.8f, Far) + new Vector3(0.2f * Hand.Side, -0.25f, 0);
        Hand.Through.Open(there);
    }

    protected override void Move(float seconds, float steps)
    {
        Hand.Turn(HandPlace.Reach, steps);
        Hand.Fist = Vector3.Lerp(From, there, Eases.Smooth(Elapsed / Out));
        if (IsOpen || hasTouched) return;
        hasTouched = true;
        touched?.Touch();
    }

    public override HandMove Decide(DeskHand.Wish wish) => hasTouched && touched is { Yields: true } && Hand.Meant is { } loose ? new Take(Hand, loose)
        : Elapsed < Out + Closes ? this : new Return(Hand);
}

/// <summary>Lays what is held on what the other hand holds, and draws it back for as long as the button is down. Letting go looses it.</summary>
internal sealed class Draw(DeskHand hand, IDrawn bow) : HandMove(hand)
{
    private const float Approach = 8, Pull = 3; // units a second
    private const float Loosing = 0.25f; // seconds
    private const float Grasped = 0.9f; // units from the fist: farther off, it is caught somewhere

    private float drawn, loosedAt = float.PositiveInfinity;

    public override bool IsOpen => Elapsed >= loosedAt;
    public override float Charge => bow.IsLaden && !IsOpen ? Math.Min(1, drawn / FullDraw) : 0;

    /// <summary>A bow doesn't grow with whoever draws it.</summary>
    private float FullDraw => bow.FullDraw / DesktopDevice.Size;

    /// <summary>What ends only now would make the arrow meet the bow, or the player's arm, while it lies on the string.</summary>
    protected override void Begin() => Hand.Through.CloseBoth();

    protected override void Move(float seconds, float steps)
    {
        if (IsOpen || bow.Seat.OrNull() is not { } seat || bow.Sight.OrNull() is not { } sight) return;
        var over = Hand.ToArea(sight.Position);
        var ahead = Hand.ShotWay(Hand.ToArea(seat.Position), bow.Speed, bow.Shaft);
        Hand.Point(ahead, Vector3.UnitY, DeskHead.Share(0.6f, steps));
        var held = bow.TakesMiddle && Hand.Held is { } thing
            ? (Hand.ToArea((bow.IsLaden ? seat : thing.Object).Position) - Hand.Fist).AtMost(Grasped) : default;
        if (bow.IsLaden)
        {
            drawn = Math.Min(FullDraw, drawn + Pull * seconds);
            Approaches(over - ahead * drawn - held, Approach * 2 * seconds); // it follows the eyes: what it shoots comes down where they look
        }
        else
        {
            Approaches(Hand.ToArea(seat.Position) - held, Approach * seconds);
            drawn = Vector3.Distance(Hand.Fist + held, over);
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

/// <summary>Holds the thing behind the shoulder until the key is let go.</summary>
/// <param name="byFist">The thing is made for throwing, so that hand's button does it, too.</param>
internal sealed class WindUp(DeskHand hand, bool byFist = false) : HandMove(hand)
{
    public override bool Raises => true;

    /// <summary>A chair would stay on the player's own head, and break there.</summary>
    protected override void Begin() => Hand.PassHead(true);

    protected override void Move(float seconds, float steps) => Hand.Follow(Hand.Raised, steps);

    public override HandMove Decide(DeskHand.Wish wish) =>
        Hand.Held is null ? new Rest(Hand) : (byFist ? wish.Fist : wish.Grab) ? this : new Throw(Hand);
}

/// <summary>
/// In a straight line at an even speed: what leaves the hand takes the speed of its last moments. A
/// flick of the mouse turns the wrist, and so the thing in its flight.
/// </summary>
internal sealed class Throw(DeskHand hand) : HandMove(hand)
{
    private const float Seconds = 0.12f, OpensAt = 0.8f; // share

    private const float Wrist = 20; // radians a second

    private Vector3 velocity, wrist;
    private Vector2 flick;
    private bool hasOpened;

    public override bool Raises => true;

    protected override void Begin()
    {
        (velocity, wrist) = (Hand.ThrowVelocity(), Hand.Pose.Position);
        flick = Hand.Flick / Math.Max(1, Hand.Flick.Length() / Wrist);
    }

    protected override void Move(float seconds, float steps)
    {
        Hand.Turn(HandPlace.Throw.Turned(flick * Elapsed), steps);
        wrist += velocity * seconds;
        Hand.Fist += wrist - Hand.Pose.Position; // it is the wrist's speed that counts, and turning would add to it
        if (hasOpened || Elapsed < Seconds * OpensAt) return;
        hasOpened = true;
        Hand.Open();
    }

    public override HandMove Decide(DeskHand.Wish wish) => Elapsed >= Seconds ? new Return(Hand) : this;
}
