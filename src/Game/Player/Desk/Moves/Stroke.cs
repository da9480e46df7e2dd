namespace LastOrders;

/// <summary>Draws the arm back from the press on; letting go at once jabs, later it swings.</summary>
internal sealed class Charging(DeskHand hand) : HandMove(hand)
{
    private const float Full = 0.7f, Tap = 0.15f; // seconds
    private const float Wide = 1; // to a side, in units
    private float charge;

    /// <summary>What is as large as the view stays low: raised beside the eyes, it would hide whom it is meant for.</summary>
    private HandPlace Place => Hand.Use == ItemUse.Carry || Hand.Width > Wide ? Hand.RestingPlace : Hand.HasClub ? HandPlace.ChargeWith : HandPlace.Charge;

    public override float Charge => charge;
    public override bool Raises => true;

    protected override void Begin()
    {
        Hand.PassArms(null);
        Hand.PassHead(true);
    }

    /// <summary>The fist stays at the picture's edge and trembles: one must see that it gathers strength.</summary>
    protected override void Move(float seconds, float steps)
    {
        charge = Math.Min(1, Elapsed / (Full * Hand.Heft));
        float tremble = charge * charge * 0.016f * MathF.Sin(Time.RealNow * 70);
        var place = Place;
        Hand.Follow(place with { At = place.At + new Vector3(tremble + 0.3f * Hand.Width, 0.6f * tremble, -0.16f * charge) }, steps);
    }

    public override HandMove Decide(DeskHand.Wish wish) => wish.Fist ? this : Elapsed < Tap ? Hand.Stroke() : Hand.Stroke(charge);
}

/// <summary>A blow on its way. It follows a dodging head, stays for a moment where it meets somebody, and comes back.</summary>
/// <param name="charge">0 for a jab.</param>
/// <param name="side">Where it comes from, as the player sees it: to his right, and up.</param>
internal abstract class Stroke(DeskHand hand, float charge, Vector2 side) : HandMove(hand)
{
    /// <summary>Blows go for a point behind the middle of a head.</summary>
    protected const float Behind = 0.25f;

    /// <summary>Units that the eyes come ahead, and the arm with them.</summary>
    public const float Lean = 0.32f;

    protected const float Long = 1.5f; // units
    private const float WithSomebodyOnIt = 5; // times as slow: a jerk would pull the blade out again
    private const float Bow = 2.6f; // from the eyes straight down, before the player has to bend

    private BlowAim? target;
    private float stepTakes, metAt;
    private Vector3? met;

    public override float Charge => charge;
    public override bool Strikes => met is null;
    public override bool Raises => true;

    /// <summary>Leans into the blow, and bows to whoever lies.</summary>
    public override (float Lean, float Bow) Body
    {
        get
        {
            if (!Strikes) return default;
            float depth = Middle is { } middle ? Hand.Head.Unbent.Y - middle.Y : 0;
            return (Lean, BowTo(depth));
        }
    }

    /// <param name="depth">Of what the player strikes at, below his eyes.</param>
    public static float BowTo(float depth) => Math.Clamp((depth * 1.25f - Bow) * 0.8f, 0, 2.2f);

    protected bool IsSwing => charge > 0;
    protected Vector2 Side => side;

    /// <summary>Of what is meant, when the step towards it is done: the whole way is the arm's, so that far blows are as hard as near ones.</summary>
    protected Vector3? Middle => target is { Exists: true } aim ? Hand.ToArea(aim.Center) - Hand.StepLeft : null;

    /// <summary>The same of the chest of whoever is meant.</summary>
    protected Vector3? Chest =>
        target?.Victim?.getBodyByName("torso")?.Get<Collider>() is { } chest ? Hand.ToArea(chest.Bounds.Center) - Hand.StepLeft : Middle;

    /// <summary>Towards it, or where the player looks.</summary>
    protected Vector3 Towards => Vector3.Normalize(Middle is { } middle ? middle - Hand.Head.Eye : Vector3.Transform(Vector3.UnitZ, Hand.Head.Look));

    /// <summary>From the eye to where the blow goes. At nobody, a long thing goes as far as it reaches; a bottle goes where another one is held up.</summary>
    protected float Distance => Middle is { } middle ? Vector3.Distance(middle, Hand.Head.Eye) : DeskReach.Fist + (Hand.Length > Long ? Hand.Longer : 0);

    /// <summary>Seconds, if nobody is too far away.</summary>
    protected abstract float OwnTime { get; }

    /// <summary>Seconds for which the body's hand, or what it holds, still comes after this one.</summary>
    protected virtual float Lag => 0;

    protected override void Begin()
    {
        target = Hand.FindTarget(IsSwing);
        stepTakes = Hand.StepTakes;
        Hand.PassArms(target?.Victim);
    }

    protected sealed override void Move(float seconds, float steps)
    {
        if (met is { } place) Hand.Fist = place + Towards * (0.06f * Eases.Smooth((Elapsed - metAt) / Stay));
        else Strike(Elapsed / Seconds, steps);
    }

    /// <param name="way">Of the time, 0 to 1; beyond it while <see cref="Lag"/> lasts.</param>
    protected abstract void Strike(float way, float steps);

    public override HandMove Decide(DeskHand.Wish wish)
    {
        if (Hand.Blade is { Victim: not null } blade) return blade.ComesOffByItself ? new Return(Hand, WithSomebodyOnIt) : new Impale(Hand);
        return (met is null ? Elapsed >= Seconds + Lag : Elapsed - metAt >= Stay) ? new Return(Hand, (IsSwing ? 1.6f : 1) * Hand.Heft) : this;
    }

    public override void Land(Vector3 where)
    {
        if (met is null) (met, metAt) = (Hand.Held is null ? where : Before(where), Elapsed);
    }

    /// <summary>What is short, or bends, would let the fist that holds it into the other one's face.</summary>
    private Vector3 Before(Vector3 where)
    {
        const float HalfAFist = 0.25f; // units
        return Hand.Fist - Towards * Math.Max(0, Vector3.Dot(Hand.Fist - where, Towards) + HalfAFist);
    }

    /// <summary>The feet must have arrived: else the hand would wait there and only touch whom it is to strike.</summary>
    private float Seconds => Math.Max(OwnTime, stepTakes * 1.15f);

    /// <summary>So that one sees what it does.</summary>
    private float Stay => (IsSwing ? 0.1f : 0.06f) * Hand.Heft;

    /// <summary>A direction in the picture, within the play area.</summary>
    protected Vector3 Seen(float right, float up, float ahead) => Vector3.Transform(new Vector3(right, up, ahead), Hand.Head.Look);
}

/// <summary>The bare fist: straight, or from the side, above or below.</summary>
internal sealed class Punch(DeskHand hand, float charge = 0, Vector2 side = default) : Stroke(hand, charge, side)
{
    private const float Speed = 12; // a fixed duration would floor or tickle by distance
    private const float Room = 1.25f; // to gather speed
    private const float Deep = 0.45f; // as Behind, for a swing: else it passes before the nose of whoever leans back with his beer

    protected override float OwnTime => IsSwing ? float.Lerp(0.18f, 0.12f, Charge) : Math.Clamp(Vector3.Distance(Goal, From) / Speed, 0.07f, 0.15f);

    private Vector3 Goal => Middle is { } middle ? middle + Towards * (IsSwing ? Deep : Behind) : Hand.Head.Eye + Seen(0, -0.12f, DeskReach.Fist);

    /// <summary>It goes on through whom it means: a hand that waits there has lost half its speed until the bodies touch.</summary>
    protected override float Lag => Middle is null ? 0 : 0.05f;

    protected override void Strike(float way, float steps)
    {
        var goal = Goal;
        if (Hand.Held is null || Hand.IsGloved) Hand.Turn(IsSwing ? HandPlace.Hook(Side, Hand.Side) : HandPlace.Jab, steps);
        if (IsSwing)
        {
            const float Late = 2.2f, Through = 45; // it is fastest at the end; and units a second past whom it strikes
            var over = Hand.Head.Eye + Seen(1.6f * Side.X, 1.3f * Side.Y - 0.15f, 0.8f);
            Hand.Fist = Curve(From, over, goal, MathF.Pow(Math.Min(1, way), Late)) + Vector3.Normalize(goal - over)
                * (Through * Math.Max(0, Elapsed - OwnTime));
            return;
        }
        // Whoever stands too near for it makes the arm draw back first.
        float back = Math.Max(0, Room - Vector3.Distance(goal, From));
        Hand.Fist = Vector3.Lerp(From, goal, MathF.Pow(way, 0.9f)) - Towards * (back * MathF.Sin(MathF.PI * way));
    }

    private static Vector3 Curve(Vector3 a, Vector3 b, Vector3 c, float way) => (1 - way) * (1 - way) * a + 2 * way * (1 - way) * b + way * way * c;
}

/// <summary>
/// With a thing it is the thing that strikes: it turns about the fist, from where it is raised to whom it shall meet, and the heavier
/// it is, the more it is drawn back before.
/// </summary>
internal sealed class Club(DeskHand hand, float charge = 0, Vector2 side = default) : Stroke(hand, charge, side)
{
    private const float Meets = 0.7f; // of its length, while the arm is long enough for that: farther away it is the end that meets somebody
    private const float Nearest = 0.9f, Farthest = 2.95f, BeforeHisFace = 0.35f; // units from the eyes

    private const float Slim = 0.5f; // units to a side: held lower than one looks, it doesn't hide whom it strikes
    private const float TurnsUp = 0.055f; // seconds for each unit of what still hangs from the fist

    private Vector3 raised;
    private float turns;

    protected override float OwnTime => (IsSwing ? float.Lerp(0.2f, 0.15f, Charge) : 0.14f) * Hand.Heft + turns;
    protected override float Lag => 0.3f * (Hand.Heft - 1);

    protected override void Begin()
    {
        base.Begin();
        raised = Hand.Thumb;
        turns = TurnsUp * Hand.Length * Hand.Hanging;
        if (Hand.Length > Long) Hand.Sweep(true);
    }

    public override void End() => Hand.Sweep(false);

    protected override void Strike(float way, float steps)
    {
        way = Math.Min(1, way);
        // back, and then faster and faster
        float drawn = 0.5f * (Hand.Heft - 1) + (IsSwing ? 0 : 0.15f);
        float at = MathF.Pow(way, 1.8f) - drawn * MathF.Sin(MathF.PI * way) * (1 - way);

        float near = Math.Max(Nearest, Hand.Butt + BeforeHisFace), met = Distance + Behind;
        float ahead = Math.Clamp(met - Meets * Hand.Length, near, Math.Max(near, Farthest));
        var beside = Seen(0.35f * Hand.Side, -0.4f, 0) * (Hand.Width < Slim ? Math.Clamp(Hand.Length - 1, 0, 1) : 0);
        var goal = Hand.Head.Eye + Towards * ahead + beside - Hand.Aside;

        var from = Seen(Side.X, Side.Y, 0);
        var end = Vector3.Normalize(Towards - 0.3f * from - beside / Math.Max(1, met - ahead));
        float turned = Math.Max(0, at);
        var dir = Vector3.Normalize((1 - turned) * (1 - turned) * raised + 2 * turned * (1 - turned) * from + turned * turned * end);
        var knuckles = Towards - from; // they lead
        Hand.Point(knuckles - dir * Vector3.Dot(knuckles, dir), dir, 1);

        var over = Hand.Head.Eye + Towards * 1.2f + from * 0.7f + Seen(0.25f * Hand.Side, -0.3f, 0);
        Hand.Fist = (1 - at) * (1 - at) * From + 2 * at * (1 - at) * over + at * at * goal;
    }
}

/// <summary>A blade goes for the chest, point first. Whoever stands too near makes the arm draw back farther.</summary>
internal sealed class Thrust(DeskHand hand) : Stroke(hand, 0, default)
{
    private const float Drawn = 0.5f; // share of the time
    private const float Room = 0.7f, Deep = 0.6f; // units before whom it strikes, and in him
    private const float BelowTheFace = 0.8f;      // units: who is too far away to be meant may be met all the same

    protected override float OwnTime => 0.27f;

    /// <summary>The point goes on into whom it has met.</summary>
    public override void Land(Vector3 where)
    {
        if (Hand.Blade is not { Victim: not null }) base.Land(where);
    }

    protected override void Strike(float way, float steps)
    {
        var chest = Chest ?? Hand.Head.Eye + Towards * (DeskReach.Fist + Hand.BladeLength) - Vector3.UnitY * BelowTheFace;
        var shoulder = Hand.Head.Eye + Seen(0.5f * Hand.Side, -0.75f, 0);
        var ahead = Vector3.Normalize(chest - shoulder);
        var (back, end) = (chest - ahead * (Hand.BladeLength + Room), chest - ahead * (Hand.BladeLength - Deep));
        Hand.PointBlade(ahead, DeskHead.Share(0.6f, steps));
        Hand.Fist = way < Drawn ? Vector3.Lerp(From, back, Eases.Smooth(way / Drawn)) : Vector3.Lerp(back, end, (Math.Min(1, way) - Drawn) / (1 - Drawn));
    }
}

/// <summary>Somebody is on the blade. It comes out again after a moment; whoever presses the button keeps him there until he lets go of it.</summary>
internal sealed class Impale(DeskHand hand) : HandMove(hand)
{
    private const float Stays = 0.16f, Settles = 1.1f; // seconds: a jerk would pull it out again
    private const float Pull = 16;                     // units a second

    private float held;

    protected override void Move(float seconds, float steps)
    {
        if (held > Settles) Hand.Wait(steps);
        else if (held > 0)
        {
            var place = Hand.RestingPlace;
            Hand.Turn(place, steps);
            Hand.Fist = Vector3.Lerp(From, Hand.Place(place), Eases.Smooth(held / Settles));
        }
        else if (Elapsed > Stays) Hand.Fist -= MathLib.Direction(Hand.HeldTip) * (Pull * seconds);
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        const float Longest = 0.3f; // seconds
        if (Hand.Blade is not { Victim: not null }) return new Return(Hand);
        if (wish.Fist) held += Time.RealDelta;
        else if (held > 0) return new Impale(Hand);
        return Elapsed > Stays + Longest && held == 0 ? new Return(Hand) : this;
    }
}

/// <summary>A cue is pushed at a ball, from low behind it, or the ball would jump. The longer it was held, the harder.</summary>
internal sealed class Push(DeskHand hand, float hard, StrikeTarget aimedAt) : Stroke(hand, 0, default)
{
    private const float Back = 0.35f, Laid = 0.7f; // shares of the time: first the fist goes back, then the tip comes down behind the ball
    private const float Low = 0.5f, Through = 0.4f; // units: the fist above the ball, and the tip beyond its middle
    public const float Farthest = 5.4f; // units over the table: farther, and the fist would be over it, too

    private Vector3? lies; // the ball, until it is met: the cue doesn't follow it

    protected override float OwnTime => 1;
    protected override float Lag => 0.1f;

    protected override void Strike(float way, float steps)
    {
        if (way < Laid || lies is null) lies = Within(aimedAt.Exists() ? Hand.ToArea(aimedAt.Center) - Hand.StepLeft : Hand.LookPoint);
        var ball = lies.Value;
        var ahead = Vector3.Normalize(ball - Hand.Head.Eye with { Y = ball.Y + Low }); // under the player's chin
        var along = Vector3.Normalize(ahead with { Y = 0 }); // the tip stays level: pressed down, it would squeeze the ball off the table
        float tip = float.Lerp(-float.Lerp(1, 1.5f, hard), Through, Math.Clamp((way - Laid) / (1 - Laid), 0, 1));
        if (way > Back) Hand.PointBlade(ahead, DeskHead.Share(0.5f, steps));
        Hand.Fist = Vector3.Lerp(From, ball + along * tip - ahead * Hand.BladeLength, Eases.Smooth(Math.Min(1, way / Back)));
    }

    /// <summary>What is out of reach isn't met.</summary>
    private Vector3 Within(Vector3 ball)
    {
        var way = (ball - Hand.Head.Eye) with { Y = 0 };
        return way.Length() <= Farthest ? ball : (Hand.Head.Eye + way * (Farthest / way.Length())) with { Y = ball.Y };
    }
}

/// <summary>What has wheels stays on them: it is drawn back, and then rammed into whoever stands before it.</summary>
internal sealed class Ram(DeskHand hand, float charge) : Stroke(hand, charge, default)
{
    private const float Drawn = 0.35f;                          // share of the time
    private const float Back = 0.5f, More = 0.3f, Ahead = 0.4f; // units: back, more if it was held, and ahead of where it is pushed

    protected override float OwnTime => 0.5f;

    protected override void Strike(float way, float steps)
    {
        float back = Back + More * Charge, on = Math.Clamp((way - Drawn) / (1 - Drawn), 0, 1);
        float at = way < Drawn ? -back * Eases.Smooth(way / Drawn) : float.Lerp(-back, Ahead, on * on);
        Hand.Fist = From + Vector3.Normalize(Towards with { Y = 0 }) * at;
    }
}

/// <summary>Plays the stroke of a thing that has to be swung in its own way: a whip, a mace, a nunchaku.</summary>
internal sealed class Lash(DeskHand hand, Swung weapon, bool again) : HandMove(hand)
{
    private Swung.Key[] stroke = weapon.keys;
    private Quaternion aim;

    public override bool IsFree => Elapsed > stroke[^2].Time;

    protected override void Begin()
    {
        if (again && weapon.second is { } second && weapon.Last != second) stroke = second;
        weapon.Last = stroke;
        weapon.Started = Time.Now;
        aim = Hand.LashAim(weapon);
    }

    protected override void Move(float seconds, float steps)
    {
        var (at, points, thumb) = Swung.At(stroke, Elapsed);
        Hand.Put(at, points, thumb, aim);
    }

    public override HandMove Decide(DeskHand.Wish wish) => Elapsed >= stroke[^1].Time || Hand.Held is null ? new Return(Hand) : this;
}
