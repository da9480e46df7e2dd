namespace LastOrders;

/// <summary>
/// One hand that keys and buttons move. What it does at the moment is a <see cref="HandMove"/>; here is what all moves share: the
/// fist's place and turn, what it holds, and the choice of the next move. Places are within the play area, in world units.
/// </summary>
internal sealed partial class DeskHand
{
    private const float Tap = 0.18f; // seconds: shorter, and a held thing is dropped instead of thrown
    private const float FistAgain = 0.3f; // seconds from an opened hand to a fist

    private readonly DesktopDevice desk;
    private readonly Hold hold = new();
    private HandMove move;
    private GrabbableEntity? known;
    private float openFor, grabHeldFor;
    private bool guards, leftGuard;
    private bool hasLanded; // until it is back from its blow
    private GrabbableEntity? fallen; // the friend for whom it lets go of what it holds
    private bool brings, asks; // the key for where things belong is down, and went down in this frame

    public DeskHand(DesktopDevice desk, PlayerHand which)
    {
        (this.desk, Which, Side) = (desk, which, which == PlayerHand.LeftHand ? -1 : 1);
        (move, Through) = (new Rest(this), new(this, desk));
    }

    public PlayerHand Which { get; }

    /// <summary>−1 for the left hand.</summary>
    public float Side { get; }

    public WayThrough Through { get; }

    public float Charge => move is Charging ? move.Charge : 0;

    /// <summary>How far it has drawn a string: 1 is all the way.</summary>
    public float Drawn => move is Draw ? move.Charge : 0;
    public (float Lean, float Bow) Body => move.Body;

    /// <summary>What it reaches for.</summary>
    public GrabbableEntity? Wanted => (move as Take)?.Thing.OrNull();

    public bool IsWindingUp => move is WindUp;

    /// <summary>
    /// Before the face, where it stops blows and strikes nobody. Who strikes out of his guard opens it until that arm is back; who strikes and
    /// then saves himself is covered as soon as the blow is over.
    /// </summary>
    public bool IsRaised => guards && desk.Arms.Sunk < 1 && !move.Raises && move is not Lash && !(move is Return && leftGuard);

    /// <summary>The mouse moves it and not the view.</summary>
    public bool HasMouse => move is FreeHand or Twist or Show { IsChoosing: true };

    /// <summary>The mouse moves it about: what it touches counts, and not what one looks at.</summary>
    public bool IsFeeling => move is FreeHand;

    /// <summary>A fist holds its grip; a hand that reaches, drops or throws opens. What stays in an open hand is used by closing it.</summary>
    public float Grip => move.IsOpen || openFor > 0 || !SettingsManager.instance.UseSeparateGrabGrip && Held?.objectController.OrNull()?.CanDropObject() == false
        ? 0 : 1;

    public EntityGrabber? Grabber => desk.GrabberOf(Which);

    /// <summary>What it would take now.</summary>
    public GrabbableEntity? Meant => desk.ThingToTake(this);
    public GrabbableEntity? Held => Grabber?.GetCurrentGrabbableEntity();
    public bool DragsSomebody => Held is { GrabType: GrabbableEntity.GrabbableType.Body };

    /// <summary>What the fist's button means for what is held.</summary>
    public ItemUse Use => Held?.itemGrabData?.use ?? ItemUse.Strike;

    /// <summary>Its muzzle follows the eyes.</summary>
    public bool Aims => Use is ItemUse.Aim or ItemUse.Run or ItemUse.Draw;

    /// <summary>Set when what is held is swung in its own way.</summary>
    public Swung? Weapon { get; private set; }

    /// <summary>Its end is pressed against whatever it is to work on.</summary>
    public bool HasMotor { get; private set; }

    /// <summary>Set when a blade is held: it is thrust, and stays in whomever it meets.</summary>
    public Sword? Blade { get; private set; }

    private bool IsCue => Held?.Get<Cue>() is not null;

    /// <summary>What the other hand holds, if that is what this one's arrow belongs to.</summary>
    private IDrawn? Bow =>
        Held is { } thing && desk.OtherHand(this).Held?.rigidbody?.Object.GetBelow<IDrawn>() is { Seat: not null } bow && bow.Takes(thing) ? bow : null;

    /// <summary>The other hand draws what this one holds.</summary>
    public bool IsDrawn => Use == ItemUse.Draw && desk.OtherHand(this).move is Draw;

    /// <summary>Or a slingshot: held before the eye, it would hide what is aimed at.</summary>
    public bool HasBow => Held?.rigidbody?.Object.GetBelow<IDrawn>() is { Seat: not null };

    /// <summary>What it holds is rolled at what the player looks at.</summary>
    public bool Bowls => BowlingBallLogic.IsBowled && Held?.objectController.OrNull() is BowlingBallLogic;

    public bool HelpsSomebody => Held is { IsFriend: true };

    /// <summary>What the player asks of this hand now.</summary>
    /// <param name="Bluntly">The fist's button shall strike, whatever the held thing is for.</param>
    /// <param name="Free">The mouse shall move this hand, or turn it, and the wheel push it.</param>
    /// <param name="Shows">It shall show something, and the mouse chooses what.</param>
    public readonly record struct Wish(bool Fist, bool FistPressed, bool Grab, bool GrabPressed, bool Guard, bool Bring,
        bool Bluntly = false, bool Free = false, bool Turns = false, Vector2 Mouse = default, float Push = 0, bool Shows = false);

    private const float Hard = 0.5f; // of a full charge

    private const float Misses = 3; // seconds in which somebody still wants to drink what he has just lost
    private float misses;

    /// <summary>What it held to drink is gone, and not by the player's will: he may not know it yet.</summary>
    public bool MissesADrink => misses > 0;

    /// <summary>Once in every frame, before the hand moves on.</summary>
    public void Decide(Wish wish)
    {
        NoticeWhatIsHeld();
        guards = wish.Guard;
        (asks, brings) = (wish.Bring && !brings, wish.Bring);
        var next = (move.IsFree ? Begin(wish) : null) ?? LetGo(wish) ?? move.Decide(wish);
        if (next != move) Go(next);
        if (Blade.OrNull() is { } blade) blade.isThrust = move is Thrust or FreeHand;
        // who ducks means no harm, nor does who reaches past somebody for a thing, draws it back, or walks into him with it
        if (Grabber?.GetHandPoint() is not { } fist) return;
        bool rests = move is Rest or Charging;
        fist.isAtRest = rests || move is WindUp;
        // on its way back it is still fast, and means what it meant before; but one blow strikes once
        if (move is Return) fist.isGentle |= IsRaised || hasLanded;
        else
        {
            fist.isFetching = move is Take or Grasp or Twist;
            fist.isGentle = IsRaised || fist.isFetching || move is Touch or Aim or Bring || rests && Use != ItemUse.Carry;
            fist.isJab = move is Stroke { Charge: < Hard };
        }
    }

    /// <param name="steps">Physics steps' worth of time.</param>
    public void Advance(float steps)
    {
        float seconds = steps * World.StepSeconds;
        openFor -= seconds;
        misses -= seconds;
        FeelWeight(seconds);
        Through.Advance(seconds, reaches: move is Take or Twist or Return);
        bump *= MathF.Pow(0.8f, steps);
        hold.Advance(move.Raises && !Rolls, steps);
        move.Advance(seconds, steps);
        if (HasClub && (move.Raises || move is Return)) StopAtWalls();
    }

    /// <summary>The blow has met somebody.</summary>
    public void Land(Vector3 where)
    {
        hasLanded = true;
        move.Land(where);
    }

    /// <summary>A blow was caught on this arm.</summary>
    public void GiveWay() => bump -= new Vector3(0, 0.08f, 0.35f);

    /// <summary>What is held went off.</summary>
    public void Recoil(float strength) => (move as Aim)?.Recoil(strength);

    /// <summary>Lets go of what it holds.</summary>
    public void Open() => openFor = FistAgain;

    /// <summary>A thing to strike with, and no person.</summary>
    public bool HasClub => Held is { GrabType: GrabbableEntity.GrabbableType.Object } && Use != ItemUse.Carry && !IsGloved;

    /// <summary>What it holds is worn over it.</summary>
    public bool IsGloved => Held?.itemGrabData is { isGlove: true };

    /// <summary>What it holds is pushed along the floor.</summary>
    public bool Rolls => Use == ItemUse.Carry && Held is { } cart && cart.Object.Has<Wheels>();

    /// <summary>A jab with the fist or with what it holds; charged, a swing from where the mouse comes.</summary>
    public HandMove Stroke(float charge = 0)
    {
        var side = charge > 0 ? desk.SwingSide(Side) : new Vector2(0.75f * Side, 0.65f); // a quick one with a thing comes down from the side
        if (IsCue && desk.FindBall() is { } ball) return new Push(this, charge, ball);
        if (Rolls) return new Ram(this, charge);
        return charge == 0 && Blade is not null && BladeLength > 0 ? new Thrust(this) : HasClub ? new Club(this, charge, side) : new Punch(this, charge, side);
    }

    public bool CanStrike(Wish wish) => Weapon is null && (wish.Bluntly || Use is ItemUse.Strike or ItemUse.Carry);
    public ItemPlace Belongs => Held?.itemGrabData?.belongs ?? ItemPlace.Nowhere;

    /// <summary>Whether the held thing may be brought to where it belongs. One hand at a time: two glasses would meet before the lips.</summary>
    public bool Brings(Wish wish) => wish.Bring && Belongs != ItemPlace.Nowhere
        && desk.OtherHand(this) is { move: not Bring } other
        && (other.Belongs == ItemPlace.Nowhere || (IsDrunkUp == other.IsDrunkUp ? desk.Serves(this) : other.IsDrunkUp));

    /// <summary>A bottle of champagne, until its cork is off and it has done with spraying.</summary>
    public objectController? Sealed => Held?.objectController.OrNull() is { IsSealed: true } bottle ? bottle : null;

    /// <summary>Nobody drinks from it while the other hand has something better.</summary>
    private bool IsDrunkUp => Belongs == ItemPlace.Drunk && Held?.objectController.OrNull() is { Left: 0 };

    /// <summary>Things that are swung are also used: the button that strikes with a torch lights it.</summary>
    public bool PullsTrigger(bool fistIsHeld) => move.PullsTrigger || fistIsHeld && Held is not null && Use == ItemUse.Strike;

    /// <summary>Ends the present move and begins another.</summary>
    public void Go(HandMove next)
    {
        if (next.Strikes) leftGuard = guards;
        hasLanded &= next is Return;
        move.End();
        move = next;
        if (next.Strikes) Through.Close();
        next.Start();
    }

    /// <summary>What a pressed key begins.</summary>
    private HandMove? Begin(Wish wish)
    {
        if (wish.Free) return new FreeHand(this);
        if (wish.Shows && Held is null) return new Show(this);
        if (wish.FistPressed && !(move is Bring && Belongs == ItemPlace.BeforeTheLips)) // there the button is its own
        {
            if (Weapon is { } weapon) return new Lash(this, weapon, again: move is Return or Lash);
            if (Bow is { } bow) return new Draw(this, bow);
            if (CanStrike(wish)) return new Charging(this);
            if (Use == ItemUse.Touch) return new Touch(this);
            if (Use == ItemUse.Throw) return new WindUp(this, byFist: true);
        }
        if (Aims && move is not Aim && !Brings(wish) && !wish.Bluntly) return new Aim(this);
        if (Held is null && asks && desk.WornFor(this) is { } worn) return new Take(this, worn);
        if (Held is null && desk.Wishes.HandedTo(this) is { } given) return new Take(this, given);
        if (Held is not null && openFor <= 0) fallen = null; // it sticks to the player's hand: he won't run there when it comes off at last
        if (Held is null && fallen.OrNull() is { } friend)
        {
            fallen = null;
            return new Take(this, friend);
        }
        if (!wish.GrabPressed) return null;
        if (Held is { GrabType: GrabbableEntity.GrabbableType.Object } && (fallen = desk.FriendFor(Which)) is not null) Open();
        if (Held is not null) return null;
        if (desk.ThingToTake(this) is { } thing) return new Take(this, thing);
        if (desk.BeatenJustNow(this) is { } beaten) return new Take(this, beaten);
        if (desk.Touched is { } touched) return new Grasp(this, touched);
        desk.Miss(this);
        return new Grasp(this);
    }

    /// <summary>A tap on the key that took it drops it, holding winds up, letting go throws.</summary>
    private HandMove? LetGo(Wish wish)
    {
        if (GameGlobeData.triggerHold)
        {
            if (Held is not null && !wish.Grab && move is not (Take or FreeHand)) Open();
            return null;
        }
        if (Held is null || move is Take or Twist or WindUp or Throw or FreeHand) grabHeldFor = 0;
        else if (wish.GrabPressed) grabHeldFor = 1e-3f;
        else if (wish.Grab && grabHeldFor > 0) grabHeldFor += Time.RealDelta;
        else if (grabHeldFor > 0)
        {
            grabHeldFor = 0;
            Open();
        }
        return grabHeldFor > Tap && move.IsFree ? new WindUp(this) : null;
    }

    public void NoticeWhatIsHeld()
    {
        var thing = Held;
        if (thing == known) return;
        bool isLaidOn = known.OrNull() is { isGrabbable: false, GrabType: not GrabbableEntity.GrabbableType.Body };
        if (thing is null && openFor <= 0 && !isLaidOn) // it broke or was torn away
        {
            Open();
            if (known?.itemGrabData?.belongs is ItemPlace.Drunk) misses = Misses;
        }
        known = thing;
        if (thing is { GrabType: GrabbableEntity.GrabbableType.Body, IsFriend: false }) desk.TellHowToHurl(Which);
        else if (thing is { IsFriend: false, itemGrabData: { } data })
            desk.Explain(data, thing.rigidbody?.Object.GetBelow<IDrawn>() is { Seat: not null } ? ItemUse.Draw : data.use, Which);
        Weapon = thing?.rigidbody?.Object.GetBelow<Swung>();
        Blade = thing?.Get<Sword>();
        HasMotor = thing?.rigidbody?.Object.HasBelow<PowerTool>() == true;
        hold.Take(thing, thing is null ? null : Grabber!.Grip);
    }
}
