namespace LastOrders;

/// <summary>
/// The phone at a desk: the left hand lifts it before the eyes, which come closer, and the right fingertip goes where the free cursor
/// points, or to what arrows and the pad's cross have chosen. The finger presses, not the mouse: it has to arrive first.
/// </summary>
internal sealed class DeskPhone(DesktopDevice desk, DeskHand left, DeskHand right)
{
    private const float LiftTime = 0.3f, DropTime = 0.16f; // seconds
    private const float Narrower = 27; // degrees of the view
    private const float LooksDown = -0.1f; // radians
    private const float Hover = 0.055f, GlassAbove = 0.0215f; // units above the glass, and of the glass above the phone's middle
    private const float TipLength = 0.055f; // from the last joint to what touches, a little before the end
    private const float StillStick = 0.2f;
    private const float Reads = 1.1f, AsideTime = 0.35f, BackTime = 0.12f; // seconds: without a move, and for the hand to make room and come back
    private const float Settled = 0.4f; // seconds after which a click is no longer the last one
    private const float Meant = 0.012f; // of the picture: less is the hand that has just clicked
    private const float Needs = 1.35f, Behind = 0.5f, Thick = 0.25f; // units: room before the eyes and behind them, and half of the phone's width

    /// <summary>Seen from the eye: a little to the left, so that the room beside it stays in sight.</summary>
    private static readonly Vector3 Before = new(-0.15f, -0.015f, 1);

    /// <summary>Seen from the eye.</summary>
    private static readonly Vector3 OutOfSight = new(0.9f, -2.4f, 0.3f);

    /// <summary>In points: until the player presses, he sees what he points at above the fingertip.</summary>
    private static readonly Vector2 BesideTheSpot = new(14, -24);

    private static readonly Vector2 BelowTheKeys = new(60, -PhoneParts.Tall / 2 + 24);
    private static readonly Vector2 Edges = new Vector2(PhoneParts.Wide, PhoneParts.Tall) / 2;
    private static readonly Key[] Presses = [Key.MouseLeft, Key.PadSouth, Key.Enter];

    private PlayerBip? body;
    private CellphoneController? known;
    private float share, pitchBefore, tipDepth = 1, bounce, admireFor, admiring, still, aside;
    private Vector3 tipInHand = new(0, 0.05f, 0.55f);
    private Vector2 tipAt, askedAt;
    private PhoneFocus focus = new(false);
    private bool hidesHand, stoodStill, owesPress, showsForearm, rests;
    private bool hasEndedLine; // by Enter, which is still down: it would press what lies under the cursor now, and begin the line anew
    private Question? answered;

    /// <summary>The hands belong to the phone, also while they put it away.</summary>
    public bool IsInHand => share > 0 || body.OrNull() is { isPhoneVisible: true };

    public float Lifted => 1 - MathF.Pow(1 - share, 3);

    /// <summary>
    /// How far the other hand is on its way to the glass. What it holds has stood still with everything else while the player read: so the hand is back there
    /// at once, or it would tear that down.
    /// </summary>
    public float Reached => hidesHand && stoodStill && body is { isPhoneVisible: false } ? 0 : Lifted;

    /// <summary>Degrees that the view is narrower.</summary>
    public float Closer => Narrower * Lifted;

    /// <summary>How far the eyes go back for it: right before a wall or a man it would be in them.</summary>
    public float Leaning { get; private set; }

    public bool WaitsForKey => known.OrNull() is { } phone && (phone.awaitedKey is not null || phone.IsWriting);

    /// <summary>Where the wrists have to be, in the play area.</summary>
    public Pose Wrist { get; private set; }

    /// <inheritdoc cref="Wrist"/>
    public Pose Finger { get; private set; }

    /// <inheritdoc cref="Wrist"/>
    public Pose Admired { get; private set; }

    public float Admiring => 1 - MathF.Pow(1 - admiring, 3);

    /// <summary>Another body, or none: its hands hold nothing yet.</summary>
    public void TakeOver(PlayerBip? newBody)
    {
        if (share > 0) GiveBack();
        (body, known) = (newBody, null);
    }

    /// <summary>Once in every frame while it is in the hand.</summary>
    public void Use()
    {
        if (body is null || body.phoneMenu.OrNull() is not { } phone)
        {
            GiveBack();
            return;
        }
        bool isOpen = body.isPhoneVisible;
        if (phone != known) Meet(phone);
        if (share <= 0) Begin();
        share = Math.Clamp(share + Time.RealDelta / (isOpen ? LiftTime : -DropTime), 0, 1);
        desk.Head.Tilt(float.Lerp(pitchBefore, Math.Clamp(pitchBefore, -0.45f, 0) * 0.4f + LooksDown, Lifted) - desk.Head.Pitch);

        Leaning = isOpen ? -MissingRoom() : 0;
        var (eye, look) = (desk.Head.Eye, desk.Head.Look);
        float breath = 0.004f * MathF.Sin(Time.RealNow * 1.9f);
        var turn = look * Quaternion.CreateFromYawPitchRoll(-0.10f, 0.03f, 0.035f + breath);
        var place = eye + Vector3.Transform(Before.AddY(breath), look);
        var wrist = turn * Quaternion.Conjugate(PlayerBip.PhoneInHand.Rotation);
        Wrist = new Pose(place - Vector3.Transform(PlayerBip.PhoneInHand.Position, wrist), wrist);
        if (isOpen) Point(phone, place, turn);
        MeasureFinger();
        hidesHand = right.Held is not null; // nobody reads through a flask
        if (isOpen) stoodStill = GameGlobeData.isGamePaused;
        Finger = hidesHand ? new Pose(eye + Vector3.Transform(OutOfSight, look), look) : PoseOfFinger(place, turn);
        Admire(eye, look);
        if (share > 0 || isOpen) return;
        phone.Object.Parent!.SetActive(false);
        GiveBack();
    }

    private float MissingRoom()
    {
        var (eye, ahead) = (desk.ToWorld(desk.Head.Upright), desk.Gaze);
        uint solid = Layers.Mask(Layers.Scene);
        if (GameGlobeData.isGamePaused) solid |= Layers.Mask(Layers.EnemyRole); // else whoever walks by would push the view to and fro
        if (!Physics.SphereCast(eye, Thick, ahead, Needs, out var obstacle, solid)) return 0;
        float behind = Physics.SphereCast(eye, Thick, -ahead, Needs + Behind, out var other, solid) ? other.Distance - Behind : Needs;
        return Math.Clamp(Needs - obstacle.Distance, 0, Math.Max(0, behind));
    }

    public static Pose Between(Pose a, Pose b, float share) =>
        new(Vector3.Lerp(a.Position, b.Position, share), Quaternion.Slerp(a.Rotation, b.Rotation, share));

    private void Meet(CellphoneController phone)
    {
        known = phone;
        phone.Keys = desk.Keys;
        phone.Refused += () => bounce = 1;
        if (body!.costumization.OrNull() is { } wardrobe) wardrobe.Chosen += kind => (admireFor, showsForearm) = (3.2f, kind >= CustomizationItemsType.bandage);
    }

    private void Begin()
    {
        (pitchBefore, tipDepth, focus, admireFor, still, aside) = (desk.Head.Pitch, 1, new(Input.IsPadInUse), 0, 0, 0);
        left.Go(new HoldPhone(left, this));
        right.Go(new PointAtPhone(right, this));
    }

    /// <summary>What had to make way for it and lies at the player's feet: he didn't mean to lose it.</summary>
    private GrabbableEntity? Dropped => PlayerBip.Local is { isFallDown: false, droppedForPhone: { GrabType: GrabbableEntity.GrabbableType.Object } thing } own
        && own == body && thing.Exists() && desk.CanTake(thing, PlayerHand.LeftHand) ? thing : null;

    /// <summary>The hands go on from where they are, the left one with what it held before.</summary>
    private void GiveBack()
    {
        (share, admiring) = (0, 0);
        left.Go(Dropped is { } thing ? new Take(left, thing) : new Return(left));
        right.Go(new Return(right));
        (Input.CursorLocked, Input.CursorHidden) = (true, false);
    }

    /// <summary>Where the finger is wanted.</summary>
    private void Point(CellphoneController phone, Vector3 place, Quaternion turn)
    {
        Input.CursorLocked = false;
        if (phone.TakeKey()) return;
        if (Input.Typed != "") focus.LeaveToMouse(); // whoever writes ends his line with Enter, however he came to it
        if (phone.IsWriting && !focus.IsByKeys && Input.WentDown(Key.Enter))
        {
            phone.TextDone();
            hasEndedLine = true;
            return;
        }
        if (Input.WentDown(Key.PadLeftShoulder)) phone.Leaf(-1);
        if (Input.WentDown(Key.PadRightShoulder)) phone.Leaf(1);
        if (Input.WentDown(Key.PadEast) || !phone.IsWriting && Input.WentDown(Key.Backspace)) phone.Back();
        focus.GiveWayToMouse();
        bool isAsked = phone.currentMenu == PhoneMenuType.Alert && !ReferenceEquals(phone.alert, answered); // the player can't have read it
        bool isChosen = focus.Move(phone) || !isAsked && focus.TakeWhatIsLit(phone), isSliding = !focus.IsByKeys && Input.MouseMove != default,
            wasMoved = isChosen || isSliding || focus.BeginPage(phone);
        Input.CursorHidden = focus.IsByKeys;
        float pull = Input.Axis(PadAxis.RightY);
        if (MathF.Abs(pull) < StillStick) pull = 0;
        else focus.LetGo(); // the list goes on below the finger

        // A question comes while the player points somewhere else: the finger makes room, so that he can read it and its answers.
        if (isAsked) askedAt = Input.Pointer;
        bool isMeant = wasMoved && (isChosen || !isSliding || Vector2.Distance(Input.Pointer, askedAt) > Meant)
            || still > Settled && Input.WentDown(Key.MouseLeft); // the cursor already was where the player wants to press
        rests = (rests || isAsked) && !isMeant;
        if (phone.currentMenu == PhoneMenuType.Alert) answered = phone.alert;

        var aim = rests ? BelowTheKeys : focus.IsByKeys ? focus.PlaceOn(phone.Screen) ?? tipAt : UnderCursor(place, turn);
        Press(phone, aim, pull, wasMoved);
    }

    /// <summary>The finger goes there, and touches the glass if the player wants it to. A tap may be over before it has arrived.</summary>
    /// <param name="pull">Of the stick that moves lists.</param>
    private void Press(CellphoneController phone, Vector2 aim, float pull, bool wasMoved)
    {
        hasEndedLine &= Input.IsHeld(Key.Enter);
        var slider = focus.On as Slider;
        bool mayPress = !hasEndedLine && slider is null; // it would jump to where the finger is
        if (!hasEndedLine && Presses.Any(Input.WentDown)) slider?.Step(1);
        owesPress = mayPress && (owesPress || Presses.Any(Input.WentDown));
        bool presses = owesPress || mayPress && Presses.Any(Input.IsHeld), isOn = MathF.Abs(aim.X) < Edges.X && MathF.Abs(aim.Y) < Edges.Y;
        var reach = Vector2.Clamp(aim, -Edges - new Vector2(30), Edges + new Vector2(50, 30));
        tipAt = focus.IsByKeys ? Vector2.Lerp(tipAt, reach, 1 - MathF.Exp(-22 * Time.RealDelta)) : reach;
        bounce *= MathF.Exp(-7 * Time.RealDelta);
        tipDepth = float.Lerp(tipDepth, (presses && isOn ? 0 : isOn ? 1 : 2.2f) + 2.5f * bounce, 1 - MathF.Exp(-38 * Time.RealDelta));
        still = wasMoved || presses ? 0 : still + Time.RealDelta;
        aside = Math.Clamp(aside + Time.RealDelta / (rests || still > Reads ? AsideTime : -BackTime), 0, 1);
        bool touches = presses && tipDepth < 0.35f && aside < 0.3f && (!focus.IsByKeys || Vector2.Distance(tipAt, reach) < 12);
        owesPress &= isOn && !touches;
        phone.ShowSpot(hidesHand && isOn ? tipAt : null, presses);
        phone.Screen.Touch(isOn ? aim : null, touches, Input.Wheel + pull * 12 * Time.RealDelta);
        phone.Chosen = focus.IsByKeys ? focus.On ?? phone.Screen.PointedAt : phone.IsWriting ? null : phone.Screen.PointedAt;
    }

    private Vector2 UnderCursor(Vector3 place, Quaternion turn)
    {
        var (from, way) = CameraRigs.ActiveCamera!.RayThrough(Input.Pointer);
        var (start, direction) = (desk.ToArea(from), Vector3.Normalize(desk.ToArea(from + way) - desk.ToArea(from)));
        var normal = Vector3.Transform(Vector3.UnitZ, turn);
        var glass = place - normal * GlassAbove;
        var hit = start + direction * (Vector3.Dot(glass - start, normal) / Math.Max(0.05f, Vector3.Dot(direction, normal)));
        var local = Vector3.Transform(hit - glass, Quaternion.Conjugate(turn)) / PlayerBip.PhonePoint;
        return new(local.X, local.Y);
    }

    /// <summary>
    /// The hand comes from below on the right, so that the finger hides as little as possible. Whoever no longer moves it reads: it waits beside the glass.
    /// </summary>
    private Pose PoseOfFinger(Vector3 place, Quaternion turn)
    {
        var at = Vector2.Lerp(tipAt, tipAt with { X = Math.Max(tipAt.X, Edges.X + 30) }, aside * aside * (3 - 2 * aside));
        at += BesideTheSpot * Math.Clamp(tipDepth, 0, 1);
        var spot = place + Vector3.Transform(new Vector3(at * PlayerBip.PhonePoint, -GlassAbove - 0.006f), turn);
        var tip = spot + Vector3.Normalize(desk.Head.Eye - spot) * Hover * tipDepth; // towards the eye: it covers what it will press
        var hand = turn * MathLib.Look(new(-0.42f, 0.78f, 0.40f), new(-0.80f, -0.25f, -0.35f));
        return new Pose(tip - Vector3.Transform(tipInHand, hand), hand);
    }

    /// <summary>How far the fingertip is from the wrist, as the hand is posed now.</summary>
    private void MeasureFinger()
    {
        if (body!.animator is not { } animator || share < 0.9f || admiring > 0) return;
        var (wrist, middle, last) = (animator.Bone("rHand"), animator.Bone("rIndex2"), animator.Bone("rIndex3"));
        var tip = last.Position + Vector3.Normalize(last.Position - middle.Position) * TipLength;
        var turn = wrist.Rotation * TrackedBodyIK.Palm(animator.Skeleton, animator.Skeleton["rHand"]);
        float size = desk.ToWorld(Vector3.UnitY).Y - desk.ToWorld(default).Y;
        tipInHand = Vector3.Lerp(tipInHand, Vector3.Transform(tip - wrist.Position, Quaternion.Conjugate(turn)) / size, 0.3f);
    }

    /// <summary>Who puts something on wants to see it: the arm rises beside the phone and turns, until the mouse moves again.</summary>
    private void Admire(Vector3 eye, Quaternion look)
    {
        admireFor -= Time.RealDelta;
        if (admireFor < 2.6f && Input.MouseMove.Length() > 3) admireFor = 0;
        float before = admiring;
        admiring = Math.Clamp(admiring + Time.RealDelta / (admireFor > 0 ? 0.35f : -0.2f), 0, 1);
        if (before > 0 != admiring > 0) body!.SetHandGesture(PlayerHand.RightHand, admiring > 0 ? HandGestures.Spread : HandGestures.Point, false);
        var turn = look * MathLib.Look(new(0.10f, 1, 0.16f), new(-1, 0, 0))
            * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 0.55f * MathF.Sin(admireFor * 2.2f));
        Admired = new Pose(eye + Vector3.Transform(new Vector3(0.33f, showsForearm ? 0.06f : -0.16f, 1.5f), look), turn);
    }
}
