namespace LastOrders;

/// <summary>What the moves move, and what they ask about the hand's surroundings.</summary>
internal sealed partial class DeskHand
{
    private const float Wrist = 0.26f;   // units from the middle of the fist

    private Vector3 bump;
    private Vector3 points = Vector3.UnitZ, thumb = Vector3.UnitY;

    /// <summary>The middle of the fist.</summary>
    public Vector3 Fist { get; set; } = new(0, 4.4f, 1.2f);

    /// <summary>The wrist, as a tracked controller reports it.</summary>
    public Pose Pose
    {
        get
        {
            var rotation = hold.Level(Turned(points, thumb, hold.Roll));
            return new Pose(Fist - Vector3.Transform(Vector3.UnitZ, rotation) * Wrist, rotation);
        }
    }

    private static Quaternion Turned(Vector3 points, Vector3 thumb, float roll) =>
        MathLib.Look(points, thumb) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, roll);

    public DeskHead Head => desk.Head;
    public Vector3 LookPoint => desk.ToArea(desk.LookPoint);

    /// <summary>Along the gaze, but wrists hang lower than one looks.</summary>
    public Vector3 TouchFrom => Seeker is null ? Head.Eye : Head.Eye - Vector3.UnitY * DeskReach.Shoulder;

    private ISeeks? Seeker => Held?.rigidbody?.Object.GetBelow<ISeeks>();

    /// <summary>What touching is for: the point looked at, or what the held thing finds near it.</summary>
    public Vector3 TouchPoint => Seeker?.Goal(desk.ToWorld(Head.Eye), desk.Gaze) is { } goal ? ToArea(goal) : LookPoint;

    public Vector3 ToArea(Vector3 world) => desk.ToArea(world);
    public Vector3 StepLeft => desk.StepLeft;
    public float StepTakes => desk.StepTakes;
    public bool IsSteady => desk.IsSteady;

    /// <summary>Where the thumb's side is, and what stands up out of the fist.</summary>
    public Vector3 Thumb => thumb;

    /// <inheritdoc cref="Hold.Length"/>
    public float Length => hold.Length;

    /// <inheritdoc cref="Hold.Butt"/>
    public float Butt => hold.Butt;

    /// <inheritdoc cref="Hold.Length"/>
    public float Width => hold.Width;

    /// <inheritdoc cref="Hold.Top"/>
    public float Top => hold.Top;

    /// <inheritdoc cref="Hold.Aside"/>
    public Vector3 Aside => Vector3.Transform(hold.Aside, Pose.Rotation);

    /// <summary>How far its blade reaches from the fist.</summary>
    public float BladeLength => hold.Blade.Length();

    /// <inheritdoc cref="Hold.IsLarge"/>
    public bool IsLarge => hold.IsLarge;

    /// <inheritdoc cref="Hold.Heft"/>
    public float Heft => hold.Heft;

    /// <inheritdoc cref="Hold.Hanging"/>
    public float Hanging => hold.Hanging;

    /// <summary>From the fist to what is to touch others: what sits on a head, what is bitten off, its point, or the far end.</summary>
    public Vector3 HeldTip
    {
        get
        {
            if (Seeker is { } seeker) return ToArea(seeker.Tip.Position) - Fist;
            if ((Held?.Object.Child("marker.wear") ?? Held?.Object.Child("marker.mouth") ?? Held?.Object.Child("marker.tip")) is { } meant)
                return ToArea(meant.Position) - Fist;
            if (Held?.GetPhysicalColliders().FirstOrDefault() is not { } solid) return default;
            var (ahead, box) = (Vector3.Normalize(points), solid.Bounds);
            return ahead * Math.Max(0, Vector3.Dot(ToArea(box.Center) - Fist, ahead) + Vector3.Dot(box.Size / 2, Vector3.Abs(ahead)));
        }
    }

    /// <summary>How far above the fist the part of its food is that one bites off.</summary>
    public float BiteAbove => Held?.Object.Child("marker.mouth") is { } bite ? ToArea(bite.Position).Y - Fist.Y : 0;

    /// <summary>Where shots begin: a barrel lies above the fist, so pointing the fist would miss.</summary>
    public Vector3 Muzzle => Held?.Object.Below("marker.muzzle") is { } muzzle ? ToArea(muzzle.Position) : Fist;

    /// <summary>Where the barrel's line passes the fist. Turned from there, a long one comes to rest: from the muzzle it would whip.</summary>
    public Vector3 Breech
    {
        get
        {
            if (Held?.Object.Below("marker.muzzle") is not { } muzzle) return Fist;
            var (end, ahead) = (Muzzle, ToArea(muzzle.Position + muzzle.Forward) - Muzzle);
            return end - ahead * Vector3.Dot(end - Fist, ahead);
        }
    }

    /// <summary>Food, and no cigar.</summary>
    public bool IsEating => Held?.Get<IEatable>() is not null;

    private static readonly Vector3 BesideTheBoard = new(0.5f, -0.2f, 0);

    public HandPlace RestingPlace
    {
        get
        {
            if (desk.IsButting) return HandPlace.Lowered;
            if (guards && !hold.IsLarge) return IsGloved ? HandPlace.GuardGloved : Held is null ? HandPlace.Guard : HandPlace.GuardArmed;
            bool isReading = !DragsSomebody && ScoreManager.instance.OrNull() is { IsRead: true };
            if (isReading && Held is null) return HandPlace.Reading;
            if (isReading && Weapon.OrNull() is null && Blade is not { Victim: not null } && Use != ItemUse.Carry && !IsGloved)
                return hold.IsLevel || Belongs == ItemPlace.Drunk ? HandPlace.ReadingWithDrink : HandPlace.ReadingArmed;
            var place = PlaceForWhatItDoes();
            if (isReading) place = place with { At = place.At + BesideTheBoard };
            return place with { At = place.At + Vector3.UnitY * desk.Sway(Side) };
        }
    }

    private HandPlace PlaceForWhatItDoes()
    {
        if (Weapon.OrNull() is { } weapon) return weapon.Resting;
        if (Blade is { Victim: not null }) return HandPlace.Skewering with { At = HandPlace.Skewering.At - Vector3.UnitY * weighsDown };
        if (HelpsSomebody) return HandPlace.Helping;
        if (DragsSomebody) return HandPlace.Dragging;
        if (Use == ItemUse.Carry) return Rolls ? HandPlace.Pushing : hold.Below(HandPlace.Carrying, Resting(HandPlace.Carrying), Side);
        return Held is not null && !IsGloved ? InSight(hold.Carried) : HandPlace.Rest;
    }

    private float weighsDown; // units

    /// <summary>A blade carries nobody: wherever it is in somebody, the hand gives way until he stands.</summary>
    private void FeelWeight(float seconds)
    {
        if (Blade.OrNull() is { IsNail: true }) return; // the wall carries him
        const float Yields = 3, Raises = 0.4f, Most = 1.6f; // units a second for each that somebody is too high; units up and down
        weighsDown = Blade.OrNull()?.Victim is { } he and not EnemyBip { IsAttached: true }
            ? Math.Clamp(weighsDown + he.Raised * Yields * seconds, -Raises, Most) : 0;
    }

    /// <summary>Behind the shoulder, with what it will throw.</summary>
    public HandPlace Raised => HelpsSomebody ? HandPlace.Helping : DragsSomebody ? HandPlace.Heave : Bowls ? HandPlace.Bowl
        : hold.OffTheFace(HandPlace.WindUp, Turned(Sided(HandPlace.WindUp.Points), Sided(HandPlace.WindUp.Thumb), hold.Roll), Side);

    private HandPlace InSight(HandPlace place) =>
        hold.IsLevel ? place : hold.InSight(place, Resting(place), Side);

    private Quaternion Resting(HandPlace place) => Turned(Sided(place.Points), Sided(place.Thumb), hold.RestingRoll);

    /// <summary>Where a raised arm meets a blow.</summary>
    public (Vector3 At, Vector3 Ahead, Vector3 Thumb)? Catch()
    {
        if (!guards || desk.Arms.Sunk > 0 || desk.Catches(this) is not { } place) return null;
        bool isLow = place.Y < Head.Eye.Y - 1.1f;
        return (place, isLow ? new(-0.35f * Side, -0.6f, 0.7f) : new(-0.2f * Side, 0.95f, 0.25f), new(-0.3f * Side, 0.3f, -0.9f));
    }

    /// <summary>Where an idle hand is wanted at what the other one holds.</summary>
    public (Vector3 At, Vector3 Ahead, Vector3 Thumb)? Help()
    {
        var other = desk.OtherHand(this);
        var thing = Held is null && !guards ? other.Held : null;
        bool steadies = thing is not null && other.Aims && IsSteady,
            carries = thing is not null && other.Use == ItemUse.Carry && !thing.Object.Has<DeskDrawer>();
        if (Grabber is { } hand) hand.helpsWith = steadies || carries ? thing : null;
        if (steadies)
            return (other.Fist + new Vector3(0.07f * Side, -0.1f, 0.05f), Vector3.Normalize(other.points.AddX(-0.35f * Side)), other.thumb);
        return carries
            ? (thing!.Object.Has<Wheels>() ? ToArea(GripOf(thing)!.Position) : RimOf(thing), new Vector3(-0.25f * Side, 0.15f, 1), Vector3.UnitY) : null;
    }

    /// <summary>On this hand's side of it, as far out as any of its parts reaches.</summary>
    private Vector3 RimOf(GrabbableEntity thing)
    {
        var far = desk.ToWorld(Head.Upright + new Vector3(Side * 5, -1.1f, 1.6f));
        return thing.GetPhysicalColliders().Select(part => ToArea(part.ClosestPoint(far))).MaxBy(at => at.X * Side);
    }

    private const float Fingers = 0.4f; // units round the fist

    private readonly List<Collider> near = [];

    /// <summary>The thing under its fingers.</summary>
    public GrabbableEntity? Touched
    {
        get
        {
            var fist = desk.ToWorld(Fist);
            Physics.OverlapSphere(fist, Fingers, near, Layers.Mask(Layers.Default, Layers.PropsLayer));
            return near.Select(static part => part.Object.GetAbove<GrabbableEntity>()).Where(static thing => thing is { isGrabbable: true, IsGrabbed: false })
                .MinBy(thing => Vector3.Distance(thing!.Object.Position, fist));
        }
    }

    /// <summary>Things feel the hand, and wake up.</summary>
    public void Feel(bool on)
    {
        if (Grabber?.touchPoint.OrNull() is { } tip) tip.Enabled = on;
    }

    /// <summary>The sign that either hand has shown last, with which the next choice begins.</summary>
    public Sign LastSign { get => desk.LastSign; set => desk.LastSign = value; }

    /// <summary>Until the hand closes on something.</summary>
    public void Shape(HandGestures gesture)
    {
        if (Grabber?.playerBip.OrNull() is { isPhoneVisible: false } body && body.GetHandGesture(Which) != gesture) body.SetHandGesture(Which, gesture, true);
    }

    /// <summary>What a held thing adds to the arm.</summary>
    public float Longer => HasClub ? 0.8f * Length : 0;

    public BlowAim? FindTarget(bool swing) => desk.SetOutToStrike(swing, Longer);

    /// <summary>Turns on its way as it will have to hold that thing, or nothing: a tray isn't tipped by whoever takes it.</summary>
    public void Foresee(GrabbableEntity? thing, SceneObject? grip)
    {
        if (thing is null || thing.itemGrabData is { isLevel: true }) hold.Take(thing, grip);
    }

    /// <summary>How much longer it takes with what it holds.</summary>
    public float Calm => hold.IsLevel ? 4 : 1;

    public SceneObject? GripOf(GrabbableEntity thing) => desk.GripOf(thing, Which);
    public DeskReach.Way SetOutFor(Vector3 place, bool isSomebody = false) => desk.SetOutFor(desk.ToWorld(place), isSomebody);

    /// <inheritdoc cref="DesktopDevice.GoOnTo"/>
    public DeskReach.Way GoOnTo(Vector3 place, DeskReach.Way way) => desk.GoOnTo(desk.ToWorld(place), way);

    /// <summary>How fast the mouse turns the wrist now, towards its own side and up, in radians a second.</summary>
    public Vector2 Flick => desk.Flick * new Vector2(Side, 1);

    public Vector3 ThrowVelocity() => desk.Throws.HandSpeed(Held!, Leaves);

    /// <summary>Where the middle of what it throws will be as it opens: of a mop, high above it.</summary>
    private Vector3 Leaves
    {
        get
        {
            if (Held?.rigidbody.OrNull() is not { } body || DragsSomebody) return Fist;
            var (place, arm) = (HandPlace.Throw, Vector3.Transform(ToArea(body.Middle) - Fist, Quaternion.Inverse(Pose.Rotation)));
            var turn = Turned(Vector3.Transform(Sided(place.Points), TiltOf(place)), Vector3.Transform(Sided(place.Thumb), TiltOf(place)), hold.Roll);
            return Fist + Vector3.Transform(arm, turn);
        }
    }

    public Vector3 ShotWay(Vector3 from, float speed, float shaft) => desk.Throws.ShotWay(from, speed, shaft);
    public Quaternion LashAim(Swung weapon) => desk.LashAim(weapon);
    public void PassArms(Bipedal? victim) => desk.PassArms(Which, victim);

    /// <inheritdoc cref="DesktopDevice.PassHead"/>
    public void PassHead(bool passes) => desk.PassHead(Which, passes ? Held : null);

    /// <summary>
    /// The end of a cue goes three units in a step, and would be on the other side of a head without having met it. Blades look for that by themselves.
    /// </summary>
    public void Sweep(bool on)
    {
        if (on) swept = Blade is null ? Held?.rigidbody.OrNull() : null;
        if (swept.OrNull() is { } body) body.IsContinuous = on;
    }

    private RigidBody? swept;

    public void Follow(HandPlace place, float steps) => Follow(place, Place(place), steps);

    /// <summary>At rest, and not inside the wall along which the player walks.</summary>
    public void Wait(float steps)
    {
        var place = RestingPlace;
        Follow(place, guards || Use == ItemUse.Carry || DragsSomebody ? Place(place) : BeforeWalls(Place(place)), steps);
    }

    private void Follow(HandPlace place, Vector3 at, float steps)
    {
        Turn(place, steps);
        Fist = Vector3.Lerp(Fist, at, DeskHead.Share(place.Follow, steps));
    }

    private (Vector3 Ahead, Vector3 Aside) Facing
    {
        get
        {
            var ahead = Vector3.Normalize(Vector3.Transform(Vector3.UnitZ, Head.ForHands) with { Y = 0 });
            return (ahead, new Vector3(ahead.Z, 0, -ahead.X) * Side);
        }
    }

    /// <summary>Off a wall beside the player, and back from one ahead.</summary>
    private Vector3 BeforeWalls(Vector3 place)
    {
        place = OffTheSide(place);
        return Held is null ? DrawnBack(place) : place;
    }

    /// <summary>Still at the wall, as doors want to be touched, but before the chest, and high enough to be seen there.</summary>
    private Vector3 DrawnBack(Vector3 place)
    {
        const float Thick = 0.2f, Nearest = 0.35f;    // units
        const float Lowest = 0.55f, Farthest = 0.95f; // slopes in the picture
        var (ahead, aside) = Facing;
        var chest = Head.Upright with { Y = place.Y };
        var (far, beside) = (Vector3.Dot(place - chest, ahead), Vector3.Dot(place - chest, aside));
        var from = desk.ToWorld(chest);
        if (far <= Nearest || !Physics.Ray(from, desk.ToWorld(chest + ahead) - from, far + Thick, out var wall, Layers.Mask(Layers.Scene))) return place;
        float left = Math.Max(Nearest, wall.Distance - Thick);
        // whoever waits in a door for his host looks into the bar, and not at his fists
        float up = BarLoader.WaitsForTheHost ? 0 : Math.Max(0, Head.Upright.Y - Lowest * left - place.Y);
        return chest + ahead * left + aside * Math.Min(beside, Farthest * left) + Vector3.UnitY * up;
    }

    /// <summary>What follows a fist into a wall is pressed along it, and stays there.</summary>
    private void StopAtWalls()
    {
        const float Thick = 0.25f; // units
        Vector3 from = desk.ToWorld(Head.Eye), way = desk.ToWorld(Fist) - from;
        float length = way.Length();
        if (Physics.Ray(from, way, length + Thick, out var wall, Layers.Mask(Layers.Scene)))
            Fist = Vector3.Lerp(Head.Eye, Fist, Math.Max(0, wall.Distance - Thick) / length);
    }

    /// <summary>The elbow needs room, too.</summary>
    private Vector3 OffTheSide(Vector3 place)
    {
        const float Elbow = 0.5f, Nearest = 0.15f; // units
        var (chest, aside) = (Head.Upright with { Y = place.Y }, Facing.Aside);
        float far = Vector3.Dot(place - chest, aside);
        var from = desk.ToWorld(chest);
        return far > Nearest && Physics.Ray(from, desk.ToWorld(chest + aside) - from, far + Elbow, out var wall, Layers.Mask(Layers.Scene))
            ? place - aside * Math.Min(far + Elbow - wall.Distance, far - Nearest) : place;
    }

    public Vector3 Place(HandPlace place) =>
        Head.Upright + Vector3.Transform(Sided(place.At) + bump + (place.IsGuard ? desk.Arms.SagOf(Side) : default), TiltOf(place));

    public void Turn(HandPlace place, float steps) =>
        Point(Vector3.Transform(Sided(place.Points), TiltOf(place)), Vector3.Transform(Sided(place.Thumb), TiltOf(place)),
            DeskHead.Share(Math.Min(place.Follow, 0.6f), steps));

    public void Point(Vector3 ahead, Vector3 up, float share)
    {
        points = Vector3.Normalize(Vector3.Lerp(points, Vector3.Normalize(ahead), share));
        thumb = Vector3.Normalize(Vector3.Lerp(thumb, up, share));
    }

    /// <summary>Turns the hand until the blade points there. Blades lean ahead from the thumb's side.</summary>
    public void PointBlade(Vector3 ahead, float share)
    {
        var below = Vector3.Normalize(ahead * ahead.Y - Vector3.UnitY);
        var (lean, upright) = MathF.SinCos(MathF.Atan2(hold.Blade.Z, hold.Blade.Y));
        Point(ahead * lean + below * upright, ahead * upright - below * lean, share);
    }

    /// <summary>Exactly there, as a stroke wants it: a softened way loses the crack of a whip.</summary>
    public void Put(Vector3 at, Vector3 ahead, Vector3 up, Quaternion aim)
    {
        Fist = Head.Upright + Vector3.Transform(Sided(at), aim);
        (points, thumb) = (Vector3.Transform(Sided(ahead), aim), Vector3.Transform(Sided(up), aim));
    }

    /// <summary>The wrist is exactly there, however it is rolled for what it holds.</summary>
    public void Put(Pose wrist)
    {
        var turn = wrist.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -hold.Roll);
        (points, thumb) = (Vector3.Transform(Vector3.UnitZ, turn), Vector3.Transform(Vector3.UnitY, turn));
        Fist = wrist.Position + points * Wrist;
    }

    private Quaternion TiltOf(HandPlace place) => place.IsLevel ? Quaternion.Identity : place.IsGuard ? Head.ForGuard : Head.ForHands;
    private Vector3 Sided(Vector3 v) => v with { X = v.X * Side };
}
