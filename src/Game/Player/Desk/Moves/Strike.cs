namespace LastOrders;

/// <summary>Draws the arm back while the button is held; letting go swings.</summary>
internal sealed class Charging(DeskHand hand) : HandMove(hand)
{
    private const float Full = 0.7f, Least = 0.25f; // seconds; share
    private float charge;

    public override float Charge => charge;
    public override bool Raises => true;
    protected override void Begin() => Hand.PassArms(null);

    /// <summary>The fist stays at the picture's edge and trembles: one must see that it gathers strength.</summary>
    protected override void Move(float seconds, float steps)
    {
        charge = Math.Min(1, Elapsed / Full);
        float tremble = charge * charge * 0.016f * MathF.Sin(Time.RealNow * 70);
        Hand.Follow(HandPlace.Charge with { At = HandPlace.Charge.At + new Vector3(tremble, 0.6f * tremble, -0.16f * charge) }, steps);
    }

    public override HandMove Decide(DeskHand.Wish wish) => wish.Fist ? this : charge >= Least ? new Strike(Hand, charge) : new Rest(Hand);
}

/// <summary>A jab on the press, or a swing that was charged. It follows a dodging head.</summary>
internal sealed class Strike(DeskHand hand, float charge = 0) : HandMove(hand)
{
    private const float JabSpeed = 17; // a fixed duration would floor or tickle by distance
    private const float Behind = 0.25f; // blows go for a point behind the middle of a head
    private const float Reach = 2.6f; // from the eyes, straight down

    private BlowAim? target;
    private Vector3? met;
    private float metAt, stepTakes;

    private bool IsSwing => charge > 0;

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
            return (0.32f, Math.Clamp((depth * 1.25f - Reach) * 0.8f, 0, 2.2f));
        }
    }

    /// <summary>Where it will be when the step towards it is done: the whole way is the arm's, so that far blows are as hard as near ones.</summary>
    private Vector3? Middle => target is { Exists: true } aim ? Hand.ToArea(aim.Center) - Hand.StepLeft : null;

    protected override void Begin()
    {
        target = Hand.FindTarget(IsSwing);
        stepTakes = Hand.StepTakes;
        Hand.PassArms(target?.Victim);
    }

    protected override void Move(float seconds, float steps)
    {
        if (met is { } place)
        {
            Hand.Fist = place + Vector3.Transform(Vector3.UnitZ, Hand.Head.Look) * (0.06f * DeskHand.Smooth((Elapsed - metAt) / Stay));
            return;
        }
        var goal = Goal;
        Hand.Turn(Hand.Held is not null ? HandPlace.StrikeWith : IsSwing ? HandPlace.Swing : HandPlace.Jab, steps);
        float way = Math.Min(1, Elapsed / Duration(goal));
        Hand.Fist = IsSwing ? FromTheSide(goal, MathF.Pow(way, 2.4f)) : Vector3.Lerp(From, goal, MathF.Pow(way, 1.4f));
    }

    public override HandMove Decide(DeskHand.Wish wish)
    {
        bool isOver = met is null ? Elapsed >= Duration(Goal) : Elapsed - metAt >= Stay;
        return isOver ? new Return(Hand, IsSwing ? 1.6f : 1) : this;
    }

    /// <summary>It stays for a moment, so that one sees what it does.</summary>
    public override void Land(Vector3 where)
    {
        if (met is null) (met, metAt) = (where, Elapsed);
    }

    private float Stay => IsSwing ? 0.1f : 0.06f;

    /// <summary>Not before the feet have arrived: the hand would wait there and only touch him.</summary>
    private float Duration(Vector3 goal)
    {
        float own = IsSwing ? float.Lerp(0.17f, 0.12f, charge) : Math.Clamp(Vector3.Distance(goal, From) / JabSpeed, 0.06f, 0.14f);
        return Math.Max(own, stepTakes * 1.3f);
    }

    /// <summary>Through a place beside the view, where it is seen.</summary>
    private Vector3 FromTheSide(Vector3 goal, float way)
    {
        var aside = Hand.Head.Eye + Vector3.Transform(new Vector3(1.25f * Hand.Side, -0.15f, 1.3f), Hand.Head.Look);
        return (1 - way) * (1 - way) * From + 2 * way * (1 - way) * aside + way * way * goal;
    }

    /// <summary>Without anybody the blow goes where the player looks.</summary>
    private Vector3 Goal
    {
        get
        {
            var eye = Hand.Head.Eye;
            return Middle is { } middle ? middle + Vector3.Normalize(middle - eye) * Behind
                : eye + Vector3.Transform(new Vector3(0, -0.12f, DesktopDevice.Reach), Hand.Head.Look);
        }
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
