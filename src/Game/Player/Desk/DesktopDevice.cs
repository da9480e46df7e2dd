namespace LastOrders;

/// <summary>
/// Plays the tracked device from keyboard, mouse or gamepad: it moves a head and two hands as a headset would, so that the body,
/// grabbing, throwing and damage run the same for both.
/// </summary>
[Order(-400)] // before everybody who reads the device
public sealed partial class DesktopDevice : Component
{
    /// <summary>Radians a second. Faster, nobody sees hands shake, and they would swing past a sudden stop.</summary>
    private const float SteadyTurn = 2.5f;

    private const float UsualScale = 3; // of the tracked space
    private const float StickPixels = 900, TriggerNotches = 12; // a second, while a pad moves a hand

    private readonly DeskKeys keys = DeskKeys.Load(Preferences.FileBeside("controls.txt"));
    private readonly DeskHand left, right;
    private readonly DeskPhone phone;
    private DeskHand lastUsed;
    private double lastAdvance, lastLook;
    private float turnSpeed; // radians a second

    public DesktopDevice()
    {
        (left, right) = (new(this, PlayerHand.LeftHand), new(this, PlayerHand.RightHand));
        lastUsed = right;
        (phone, glance, Throws, Wishes) = (new(this, left, right), new(this), new(this), new(this));
    }

    /// <summary>Which keys do what, for a board.</summary>
    public string HowToPlay => keys.HowToPlay();

    public DeskKeys Keys => keys;

    internal DeskHead Head { get; } = new();
    internal RaisedArms Arms { get; } = new();
    internal DeskThrow Throws { get; }
    internal HandOver Wishes { get; }

    /// <summary>Neither up nor down.</summary>
    public void LookAhead() => Head.Tilt(-Head.Pitch);

    private static TrackedDevice Device => TrackedDevice.Current;
    private static SceneObject? Area => CameraRigs.trackingBase.OrNull();

    internal EntityGrabber? GrabberOf(PlayerHand hand) =>
        (hand == PlayerHand.LeftHand ? PlayerBip.Local?.leftTEntityGrabber : PlayerBip.Local?.rightEntityGrabber).OrNull();

    /// <summary>How much taller than usual the player wants to be: eyes and reach grow with him.</summary>
    internal static float Size => Area!.Scale.X / UsualScale;

    internal Vector3 ToArea(Vector3 world) => Inwards(world - Area!.Position);

    /// <summary>A way in the world, as seen within the play area; and only its direction there.</summary>
    internal Vector3 Inwards(Vector3 way) => Turned(way) / Size;

    /// <inheritdoc cref="Inwards"/>
    internal Vector3 Turned(Vector3 way) => Vector3.Transform(way, Quaternion.Conjugate(Area!.Rotation));

    internal Vector3 ToWorld(Vector3 place) => Area!.Position + Vector3.Transform(place, Area.Rotation) * Size;
    internal Vector3 Gaze => Vector3.Transform(Vector3.UnitZ, Area!.Rotation * Head.Look);

    protected override void OnStart()
    {
        Input.CursorLocked = true;
        (Device.TriggerName, Device.MenuName) = (() => keys.Name(DeskAction.Trigger), () => keys.Name(DeskAction.Menu));
    }

    protected override void OnFrame()
    {
        if (Area is null) return;
        if (PlayerBip.Local != taken) TakeOver(PlayerBip.Local);
        if (GameGlobeData.isNetwork && !phone.IsInHand && keys.WentDown(DeskAction.Mute))
            GameGlobeData.SetMultiplayerChatSettingOn(!GameGlobeData.GetMultiplayerChatOn());
        if (!GameGlobeData.isLoading && !phone.IsInHand && keys.WentDown(DeskAction.Spectator))
            GameGlobeData.SetSpectatorCameraOn(!CameraRigs.thirdPersonCameraModeEnabled);
        if (phone.IsInHand) UsePhone();
        else if (!GameGlobeData.isGamePaused)
        {
            LookAround();
            NoticeWhichActs();
            WatchTheSwing();
            StrikeWithTheHead();
            Decide(left, DeskAction.LeftFist, DeskAction.LeftGrab);
            Decide(right, DeskAction.RightFist, DeskAction.RightGrab);
            Guard(keys.IsHeld(DeskAction.Guard) && !IsButting);
            if (PlayerBip.Local?.headPoint.OrNull() is { } brow) brow.isGentle = !IsButting;
            PressButtons();
        }
        Advance();
        ShowView();
        ShowWhatCanBeTaken();
        Throws.Show(left.IsWindingUp ? left : right);
    }

    protected override void OnStep()
    {
        if (Area is null) return;
        Advance();
        StandBehindCarts();
        feet.Advance();
        Throws.MeasureWalk(Area.Position);
    }

    /// <summary>Frames and physics steps both ask; each gets the hands as they are at its moment.</summary>
    private void Advance()
    {
        double now = Time.RealNow;
        float steps = Math.Clamp((float)((now - lastAdvance) / World.StepSeconds), 0, 5);
        lastAdvance = now;
        if (GameGlobeData.isGamePaused && !phone.IsInHand) return;

        if (steps > 0) Advance(steps);
        Device.Head = new Pose(Head.Eye / UsualScale, Head.Look);
        // The play area turns only with the frames. Between them the hands go on turning, or they would shake before the eyes.
        var ahead = Yaw.Turn(turnSpeed * (float)(now - lastLook));
        (Device.Left.Pose, Device.Right.Pose) = (Ahead(left.Pose), Ahead(right.Pose));

        Pose Ahead(Pose hand) => new(Vector3.Transform(hand.Position, ahead) / UsualScale, ahead * hand.Rotation);
    }

    private void Advance(float steps)
    {
        var (one, other) = (left.Body, right.Body);
        Head.Advance(steps, !phone.IsInHand && keys.IsHeld(DeskAction.Duck), Math.Max(one.Lean, other.Lean), Math.Max(one.Bow, other.Bow));
        left.Advance(steps);
        right.Advance(steps);
        AdvanceView(steps);
    }

    /// <summary>Both hands and the eyes are with it; the player stands still.</summary>
    private void UsePhone()
    {
        (turnSpeed, Device.Left.Stick) = (0, default);
        Device.Left.IndexTrigger = Device.Right.IndexTrigger = 0;
        Device.Right.Menu = !phone.WaitsForKey && keys.IsHeld(DeskAction.Menu);
        phone.Use();
    }

    /// <summary>Turning to the side turns the play area.</summary>
    private void LookAround()
    {
        var night = GameManager.instance.OrNull()?.KnockOut;
        if (night?.ownFall is { } fall && !fall.IsLeftToHim(LooksAbout)) SeeFrom(fall);
        else if (night?.spectacle.OrNull() is { } sight) Watch(sight.Position);
        Head.SeenFrom = PlayerBip.Local is { isFallDown: true } && night?.ownFall is { } lies ? (lies.Eye.Y - Area!.Position.Y) / Size : null;
        turnSpeed = 0;
        if (left.HasMouse || right.HasMouse || Shows is not null) return; // it moves a hand
        var turn = Input.CursorLocked ? Input.MouseMove * (IsSteady ? keys.MouseSpeed / 2 : keys.MouseSpeed) : default;
        bool jumps = GameGlobeData.snapRotation; // the play area does it, as for those who stand in one
        Device.Right.Stick = jumps ? new(Input.Axis(PadAxis.RightX), 0) : default;
        turn += Curved(jumps ? 0 : Input.Axis(PadAxis.RightX), -Input.Axis(PadAxis.RightY)) * (keys.StickSpeed * Time.RealDelta);
        var stood = Stand;
        Head.Tilt(-turn.Y);
        (turnSpeed, lastLook) = (Math.Clamp(turn.X * World.FramesPerSecond, -SteadyTurn, SteadyTurn), Time.RealNow);
        if (turn.X != 0) Area!.Rotation = Yaw.Turn(turn.X) * Area.Rotation; // the player's head is above its middle
        if (turn != default) TurnOnTheSpot(Stand - stood);
    }

    private bool LooksAbout => Input.MouseMove != default || Device.Left.Stick != default
        || Curved(Input.Axis(PadAxis.RightX), Input.Axis(PadAxis.RightY)) != default;

    /// <summary>Out cold, one sees oneself from outside, and can only watch; somebody with a headset looks down by himself.</summary>
    private void SeeFrom(KnockOutView fall)
    {
        fall.Update();
        var way = fall.Sight - fall.Eye;
        Area!.SetPose(fall.Eye with { Y = Area.Position.Y }, Yaw.Turn(Yaw.Of(way)));
        Head.Tilt(MathF.Atan2(way.Y, (way with { Y = 0 }).Length()) - Head.Pitch);
    }

    private void Watch(Vector3 sight)
    {
        var way = sight - ToWorld(Head.Eye);
        float up = MathF.Atan2(way.Y, (way with { Y = 0 }).Length()), aside = MathF.IEEERemainder(Yaw.Of(way) - Yaw.Of(Gaze), MathF.Tau);
        float share = Math.Min(1, 4 * Time.RealDelta);
        Head.Tilt((up - Head.Pitch) * share);
        Area!.Rotation = Yaw.Turn(aside * share) * Area.Rotation;
    }

    /// <summary>Small deflections aim, large ones turn.</summary>
    private static Vector2 Curved(float x, float y)
    {
        const float Dead = 0.12f;
        var stick = new Vector2(x, y);
        float length = stick.Length();
        if (length <= Dead) return default;
        float push = Math.Min(1, (length - Dead) / (1 - Dead));
        return stick / length * (push * push);
    }

    private void Decide(DeskHand hand, DeskAction fist, DeskAction grab)
    {
        bool moves = keys.IsHeld(DeskAction.FreeHand), bluntly = hand == Blunt && !strikesWithHead && keys.IsHeld(DeskAction.Strike);
        float pushes = moves ? Input.Axis(PadAxis.RightTrigger) - Input.Axis(PadAxis.LeftTrigger) : 0; // then they are no fists
        bool isFist = pushes == 0 && keys.IsHeld(fist) && !FigureTools.HasMouse, wasPressed = isFist && keys.WentDown(fist);
        hand.Decide(new DeskHand.Wish(
            isFist || bluntly, wasPressed || bluntly && keys.WentDown(DeskAction.Strike), keys.IsHeld(grab), keys.WentDown(grab),
            keys.IsHeld(DeskAction.Guard) && !IsButting, keys.IsHeld(DeskAction.Consume), bluntly,
            moves && hand == lastUsed, isFist || keys.IsHeld(grab),
            Input.MouseMove + Curved(Input.Axis(PadAxis.RightX), -Input.Axis(PadAxis.RightY)) * (StickPixels * Time.RealDelta),
            Input.Wheel + pushes * (TriggerNotches * Time.RealDelta), Shows: hand == Shows));
    }

    internal Sign LastSign { get; set; } = Sign.Greeting;

    /// <summary>The hand that is to show something: the one that acted last, or else the free one.</summary>
    private DeskHand? Shows =>
        !keys.IsHeld(DeskAction.Gesture) ? null : lastUsed.Held is null ? lastUsed : OtherHand(lastUsed).Held is null ? OtherHand(lastUsed) : null;

    private const float ArmsDown = 0.4f;    // seconds after a head-butt
    private const float Forehead = -1.6f;  // how much shorter than an arm it reaches

    private bool strikesWithHead; // until its key is up
    private double buttsUntil;

    /// <summary>The player's arms are down for it, and cover him only afterwards.</summary>
    internal bool IsButting => Time.RealNow < buttsUntil;

    private void StrikeWithTheHead()
    {
        strikesWithHead &= keys.IsHeld(DeskAction.Strike);
        if (!keys.WentDown(DeskAction.Strike) || !keys.IsHeld(DeskAction.Guard) || IsButting) return;
        strikesWithHead = true;
        SetOutToStrike(swing: true, Forehead * Math.Max(1, Size));
        Head.Butt(StepTakes);
        buttsUntil = Time.RealNow + StepTakes + ArmsDown;
        PlayerBip.Local?.ComeClose(StepTakes + ArmsDown);
    }

    private DeskHand? served; // by the key that brings things to where they belong, since a hand last did something else

    /// <summary>Where both hold a drink, or a hat: first the one that acted last, and the other one with the next press.</summary>
    internal bool Serves(DeskHand hand) => hand == (served ?? lastUsed);

    /// <summary>Which hand the mouse would move: the one that acted last.</summary>
    private void NoticeWhichActs()
    {
        if (keys.WentDown(DeskAction.Consume)) served = served is null ? lastUsed : OtherHand(served);
        if (left.HasMouse || right.HasMouse) return;
        if (keys.WentDown(DeskAction.LeftGrab) || keys.WentDown(DeskAction.RightGrab)) served = null;
        if (keys.WentDown(DeskAction.LeftFist) || keys.WentDown(DeskAction.LeftGrab)) lastUsed = left;
        if (keys.WentDown(DeskAction.RightFist) || keys.WentDown(DeskAction.RightGrab)) lastUsed = right;
    }

    /// <summary>The hand whose thing has a better use than to strike, and shall strike all the same.</summary>
    private DeskHand Blunt => lastUsed.Held is null && OtherHand(lastUsed).Held is not null ? OtherHand(lastUsed) : lastUsed;

    internal void Explain(ItemGrabData thing, ItemUse use, PlayerHand hand)
    {
        string left = keys.Name(DeskAction.LeftFist), right = keys.Name(DeskAction.RightFist);
        var (button, other) = hand == PlayerHand.LeftHand ? (left, right) : (right, left);
        UseHint.Current?.Explain(thing, use, button, other, keys.Name(DeskAction.Steady), keys.Name(DeskAction.Consume),
            isSealed: (hand == PlayerHand.LeftHand ? this.left : this.right).Sealed is not null,
            () => GrabberOf(hand)?.GetCurrentGrabbableEntity() is not null && !keys.IsHeld(DeskAction.Consume));
    }

    internal void TellHowToHurl(PlayerHand hand) =>
        UseHint.Current?.TellHowToHurl(GrabKey(hand), () => GrabberOf(hand)?.GetCurrentGrabbableEntity() is not null);

    internal DeskHand OtherHand(DeskHand hand) => hand == left ? right : left;

    /// <summary>
    /// With nothing to bring anywhere, a hand goes to the head and takes off what was put on last. The right one, if it is free. Who has just
    /// lost his drink wanted to drink, and whoever fights, or holds something, means no helmet: it stays on.
    /// </summary>
    internal GrabbableEntity? WornFor(DeskHand hand) =>
        hand.MissesADrink || OtherHand(hand) is { MissesADrink: true } or { Belongs: not ItemPlace.Nowhere }
            || hand == left && right.Held is null || PlayerBip.Local is not { } player ? null
        : BaseWearable.Of(player).LastOrDefault(worn => worn is not HelmetProp || !Fray.IsOn && OtherHand(hand).Held is null)
            ?.Get<GrabbableEntity>();

    /// <summary>Aims carefully: a narrower view and a slower mouse.</summary>
    internal bool IsSteady => keys.IsHeld(DeskAction.Steady);

    private void PressButtons()
    {
        if (CameraRigs.currentlyShowingThirdPersonCam) MoveCamera();
        float ahead = Held(DeskAction.Forward) - Held(DeskAction.Back), aside = Held(DeskAction.Right) - Held(DeskAction.Left);
        Device.Left.Stick = AlongWhatStops(new Vector2(aside + Input.Axis(PadAxis.LeftX), ahead + Input.Axis(PadAxis.LeftY)));
        (Device.Left.Grip, Device.Right.Grip) = (left.Grip, right.Grip);
        Device.Right.Menu = keys.IsHeld(DeskAction.Menu);

        // A fist is no trigger: after the night, somebody who still swings a bottle shall not be sent home by it.
        bool canUse = GameManager.instance.OrNull() is not ({ GameState: GameState.GameEnd } or { KnockOut.TakesAnswers: true });
        Device.Left.IndexTrigger = canUse && left.PullsTrigger(keys.IsHeld(DeskAction.LeftFist)) ? 1 : 0;
        bool isConfirmed = keys.IsHeld(DeskAction.Trigger) && !PauseMenu.TakesEnter;
        Device.Right.IndexTrigger = isConfirmed || canUse && right.PullsTrigger(keys.IsHeld(DeskAction.RightFist)) ? 1 : 0;
    }

    private static readonly (Key Key, string Way)[] Arrows = [(Key.Left, "left"), (Key.Right, "right"), (Key.Up, "up"), (Key.Down, "down")];
    private const float CameraPace = 6; // units a second

    /// <summary>Whoever sees himself from outside moves that camera with the arrows.</summary>
    private static void MoveCamera()
    {
        foreach (var (key, way) in Arrows)
            if (Input.IsHeld(key)) GameManager.instance.OrNull()?.PlayArea.MoveCameraTarget(way, CameraPace * Time.RealDelta);
    }

    private float Held(DeskAction action) =>
        keys[action].Any(static key => Input.IsHeld(key) && !(CameraRigs.currentlyShowingThirdPersonCam && key is Key.Left or Key.Right or Key.Up or Key.Down))
            ? 1 : 0;
}
