namespace LastOrders;

/// <summary>
/// Holds a tool or a gun up and its muzzle on the point looked at, all the time. The button is the trigger; nothing strikes.
/// </summary>
internal sealed class Aim(DeskHand hand) : HandMove(hand)
{
    private const float Spring = 260, Damper = 20;

    private const float Fastest = 9; // units a second: from one place to the other, without leaving what hangs on it behind

    // Units. The muzzle stays before whoever stands near, or the shot would begin behind him.
    private const float Air = 0.3f, Nearest = 1.35f;

    private bool pulls;
    private Vector2 kick, speed; // back, and up in radians

    public override bool IsFree => !pulls;
    public override bool PullsTrigger => pulls;

    /// <summary>The shot throws the hand back; it finds its aim again by itself.</summary>
    public void Recoil(float strength) => speed += new Vector2(4.5f, 5.5f) * strength;

    protected override void Move(float seconds, float steps)
    {
        for (int i = 0; i < 4; i++)
        {
            speed -= (kick * Spring + speed * Damper) * (seconds / 4);
            kick += speed * (seconds / 4);
        }
        var place = Hand.IsDrawn ? HandPlace.Drawing : Hand.IsLarge ? HandPlace.AimingLarge
            : Hand.IsSteady && !Hand.HasBow ? HandPlace.SightedOver(Hand.Top) : HandPlace.Aiming;
        var sight = Hand.LookPoint - Hand.Head.Eye;
        float near = Hand.HasMotor ? 0 : Math.Clamp(place.At.Z + (Hand.Muzzle - Hand.Fist).Length() + Air - sight.Length(), 0, Nearest);
        var at = Hand.Place(place with { At = place.At + new Vector3(0, 0.25f * kick.Y, -kick.X - near) });
        var way = (at - Hand.Fist) * DeskHead.Share(place.Follow, steps);
        Hand.Fist += way * Math.Min(1, Fastest * seconds / Math.Max(1e-4f, way.Length()));
        var mark = Hand.Head.Eye + Vector3.Normalize(sight) * Math.Max(sight.Length(), Vector3.Distance(Hand.Muzzle, Hand.Head.Eye) + Air);
        var ahead = Vector3.Normalize(mark - Hand.Breech);
        var up = Vector3.Normalize(Vector3.UnitY - ahead * ahead.Y);
        Hand.Point(ahead * MathF.Cos(kick.Y) + up * MathF.Sin(kick.Y), up, DeskHead.Share(0.6f, steps));
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        pulls = wish.Fist && !wish.Bluntly;
        return Hand.Aims && !Hand.Brings(wish) ? this : new Rest(Hand);
    }
}

/// <summary>The point looked at is touched with what is held, as long as the button is down, too gently to hurt. A click gets there, too.</summary>
internal sealed class Touch(DeskHand hand) : HandMove(hand)
{
    private const float Least = 0.4f; // seconds: an arm's length
    private const float Fastest = 5; // units a second; blows begin at 6
    private const float Arm = DeskReach.Arm + 0.25f;

    private DeskReach.Way way;

    public override bool PullsTrigger => true;
    public override (float Lean, float Bow) Body => (way.Lean, way.Bow);
    protected override void Begin() => way = Hand.SetOutFor(Hand.TouchPoint);

    protected override void Move(float seconds, float steps)
    {
        if (Hand.Held is null) // it stays where it was put: the hand comes back without a slap
        {
            Hand.Follow(Hand.RestingPlace, steps);
            return;
        }
        Hand.Turn(HandPlace.Reach, steps);
        var left = Goal() - Hand.Fist;
        // what is held comes a little later: all at once, it would tremble
        float step = Math.Min(left.Length() * DeskHead.Share(0.3f, steps), Fastest * seconds);
        if (step > 1e-4f) Hand.Fist += Vector3.Normalize(left) * step;
    }

    /// <summary>Where the fist has the tip on the point, or as far towards it as the arm is long: what is below one's eyes is nearer to the shoulder.</summary>
    private Vector3 Goal()
    {
        var (from, tip) = (Hand.TouchFrom, Hand.HeldTip);
        var way = Hand.TouchPoint - from;
        var (ahead, shoulder) = (Vector3.Normalize(way), Hand.Head.Eye - Vector3.UnitY * DeskReach.Shoulder);
        var start = from - tip - shoulder;
        float along = Vector3.Dot(start, ahead), spare = along * along - start.LengthSquared() + Arm * Arm;
        return from + ahead * Math.Min(way.Length(), MathF.Sqrt(Math.Max(0, spare)) - along) - tip;
    }

    public override HandMove Decide(DeskHand.Wish wish) => wish.Fist || Elapsed < Least ? this : new Return(Hand, 2);
}
