namespace LastOrders;

/// <summary>
/// Plays the tracked device from keyboard, mouse or gamepad: it moves a head and two hands as a headset would, so that the body,
/// grabbing, throwing and damage run the same for both.
/// </summary>
[Order(-400)] // before everybody who reads the device
public sealed partial class DesktopDevice : Component
{
    /// <summary>How far an arm gets from the eye without a step.</summary>
    public const float Reach = 2.3f;

    /// <summary>Radians a second. Faster, nobody sees hands shake, and they would swing past a sudden stop.</summary>
    private const float SteadyTurn = 2.5f;

    private const float UsualScale = 3; // of the tracked space

    private readonly DeskKeys keys = DeskKeys.Load(Preferences.FileBeside("controls.txt"));
    private readonly DeskHand left, right;
    private double lastAdvance, lastLook;
    private float turnSpeed; // radians a second

    public DesktopDevice() => (left, right) = (new(this, PlayerHand.LeftHand), new(this, PlayerHand.RightHand));

    /// <summary>Which keys do what, for a board.</summary>
    public string HowToPlay => keys.HowToPlay();

    internal DeskHead Head { get; } = new();

    private static TrackedDevice Device => TrackedDevice.Current;
    private static SceneObject? Area => CameraRigs.trackingBase.OrNull();
    private static PlayerBip? Body => GameManager.instance.OrNull()?.playerBip.OrNull();

    internal EntityGrabber? GrabberOf(PlayerHand hand) =>
        (hand == PlayerHand.LeftHand ? Body?.leftTEntityGrabber : Body?.rightEntityGrabber).OrNull();

    internal bool IsFistHeld(PlayerHand hand) => keys.IsHeld(hand == PlayerHand.LeftHand ? DeskAction.LeftFist : DeskAction.RightFist);

    /// <summary>How much taller than usual the player wants to be: eyes and reach grow with him.</summary>
    private static float Size => Area!.Scale.X / UsualScale;

    internal Vector3 ToArea(Vector3 world) => Vector3.Transform(world - Area!.Position, Quaternion.Conjugate(Area.Rotation)) / Size;
    internal Vector3 ToWorld(Vector3 place) => Area!.Position + Vector3.Transform(place, Area.Rotation) * Size;
    private Vector3 Gaze => Vector3.Transform(Vector3.UnitZ, Area!.Rotation * Head.Look);

    protected override void OnStart()
    {
        Input.CursorLocked = true;
        (Device.TriggerName, Device.MenuName) = (keys[DeskAction.Trigger][0].ToString(), keys[DeskAction.Menu][0].ToString());
    }

    protected override void OnFrame()
    {
        if (Area is null) return;
        if (Body != taken) TakeOver(Body);
        if (!GameGlobeData.isGamePaused)
        {
            LookAround();
            Decide(left, DeskAction.LeftFist, DeskAction.LeftGrab);
            Decide(right, DeskAction.RightFist, DeskAction.RightGrab);
            Guard(keys.IsHeld(DeskAction.Guard));
            PressButtons();
        }
        Advance();
        ShowView();
        ShowWhatCanBeTaken();
    }

    protected override void OnStep()
    {
        if (Area is null) return;
        Advance();
        TakeStep();
    }

    /// <summary>Frames and physics steps both ask; each gets the hands as they are at its moment.</summary>
    private void Advance()
    {
        double now = Time.RealNow;
        float steps = (float)((now - lastAdvance) / World.StepSeconds);
        lastAdvance = now;
        if (GameGlobeData.isGamePaused || steps <= 0) return;
        steps = Math.Min(steps, 5);

        float reaching = Math.Max(DistanceOf(left), DistanceOf(right));
        Head.Advance(steps, keys.IsHeld(DeskAction.Duck), left.IsStriking || right.IsStriking, reaching);
        left.Advance(steps);
        right.Advance(steps);
        AdvanceView(steps);

        Device.Head = new Pose(Head.Eye / UsualScale, Head.Look);
        // The play area turns only with the frames. Between them the hands go on turning, or they would shake before the eyes.
        var ahead = Yaw.Turn(turnSpeed * (float)(now - lastLook));
        (Device.Left.Pose, Device.Right.Pose) = (Turned(left.Pose), Turned(right.Pose));

        Pose Turned(Pose hand) => new(Vector3.Transform(hand.Position, ahead) / UsualScale, ahead * hand.Rotation);
    }

    /// <summary>What lies low makes him bend, whether he takes it or strikes it.</summary>
    private float DistanceOf(DeskHand hand) =>
        hand.Wanted.OrNull() is { } thing ? Vector3.Distance(ToArea(thing.Object.Position), Head.Unbent) : hand.Depth * 1.25f;

    /// <summary>Turning to the side turns the play area.</summary>
    private void LookAround()
    {
        if (Body is { isFallDown: true } fallen && Time.Scale < 1) WatchTheFall(fallen);
        var turn = Input.CursorLocked ? Input.MouseMove * keys.MouseSpeed : default;
        turn += Curved(Input.Axis(PadAxis.RightX), -Input.Axis(PadAxis.RightY)) * (keys.StickSpeed * Time.RealDelta);
        Head.Tilt(-turn.Y);
        (turnSpeed, lastLook) = (Math.Clamp(turn.X * World.FramesPerSecond, -SteadyTurn, SteadyTurn), Time.RealNow);
        if (turn.X != 0) Area!.Rotation = Yaw.Turn(turn.X) * Area.Rotation; // his head is above its middle
    }

    /// <summary>Out cold, one sees oneself from outside; somebody with a headset looks down by himself.</summary>
    private void WatchTheFall(PlayerBip fallen)
    {
        var way = fallen.GetRootPosition() - ToWorld(Head.Eye);
        float up = MathF.Atan2(way.Y, (way with { Y = 0 }).Length());
        Head.Tilt((up - Head.Pitch) * Math.Min(1, 4 * Time.RealDelta));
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

    private void Decide(DeskHand hand, DeskAction fist, DeskAction grab) => hand.Decide(new DeskHand.Wish(
        keys.IsHeld(fist), keys.WentDown(fist), keys.IsHeld(grab), keys.WentDown(grab),
        keys.IsHeld(DeskAction.Guard), keys.IsHeld(DeskAction.Consume)));

    private void PressButtons()
    {
        float ahead = Held(DeskAction.Forward) - Held(DeskAction.Back), aside = Held(DeskAction.Right) - Held(DeskAction.Left);
        Device.Left.Stick = AlongWhatStops(new Vector2(aside + Input.Axis(PadAxis.LeftX), ahead + Input.Axis(PadAxis.LeftY)));
        (Device.Left.Grip, Device.Right.Grip) = (left.Grip, right.Grip);
        Device.Right.Menu = keys.IsHeld(DeskAction.Menu);

        // A fist is no trigger: after the night, somebody who still swings a bottle shall not be sent home by it.
        bool canUse = GameManager.instance.OrNull()?.GameState != GameState.GameEnd;
        Device.Left.IndexTrigger = canUse && IsFistHeld(PlayerHand.LeftHand) && GrabberOf(PlayerHand.LeftHand)?.GetCurrentGrabbableEntity() is not null ? 1 : 0;
        Device.Right.IndexTrigger = keys.IsHeld(DeskAction.Trigger)
            || (canUse && IsFistHeld(PlayerHand.RightHand) && GrabberOf(PlayerHand.RightHand)?.GetCurrentGrabbableEntity() is not null) ? 1 : 0;
    }

    private float Held(DeskAction action) => keys.IsHeld(action) ? 1 : 0;

    // What the eyes feel: kicks of the view, its width, and hands that sway with every step.

    private const float FieldOfView = 68; // degrees, upward; less hides the neighbours, more makes fists small
    private const float Spring = 420, Damper = 28;

    private Vector2 kick, kickSpeed; // radians: up, and to the side
    private float widening; // degrees

    /// <summary>Pushes the view; a spring brings it back.</summary>
    internal void Kick(float up, float aside, float wider = 0)
    {
        if (!PauseMenu.CameraSways) return;
        kickSpeed += new Vector2(up, aside);
        widening += wider;
    }

    /// <summary>Breath, and steps while he walks.</summary>
    internal float Sway(float side)
    {
        float walks = Math.Min(1, Device.Left.Stick.Length());
        return 0.015f * MathF.Sin(Time.RealNow * 2.1f + side) + walks * 0.04f * MathF.Sin(Time.RealNow * 9 + (side > 0 ? 0 : MathF.PI));
    }

    private void AdvanceView(float steps)
    {
        float dt = steps * World.StepSeconds / 4;
        for (int i = 0; i < 4; i++)
        {
            kickSpeed -= (kick * Spring + kickSpeed * Damper) * dt;
            kick += kickSpeed * dt;
        }
        DeskHead.Glide(ref widening, -2 * Math.Max(left.IsCharging ? left.Charge : 0, right.IsCharging ? right.Charge : 0), 0.18f, steps);
    }

    private void ShowView()
    {
        if (CameraRigs.ActiveCamera.OrNull() is not { } camera) return;
        camera.fieldOfView = FieldOfView + widening;
        camera.Object.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, -kick.X, kick.Y);
    }

    // What legs do by themselves when something stands in the way.

    private const float Feeler = 0.8f, HeadRoom = 0.3f;

    /// <summary>Whoever walks at least this obliquely slides along; straight against a wall he stops.</summary>
    private const float Oblique = 0.4f;

    private static Vector2 AlongWhatStops(Vector2 stick)
    {
        if (stick == default || GameManager.instance.OrNull() is not { } level || CameraRigs.cameraTransform.OrNull() is not { } head) return stick;
        var view = Yaw.Turn(Yaw.Of(head.Forward));
        var way = Vector3.Transform(Vector3.Normalize(new(stick.X, 0, stick.Y)), view);
        if (level.IsWayFree(way)) return stick;

        var floor = head.Position with { Y = GameGlobeData.planeLevel };
        var normal = Physics.Ray(head.Position, way, Feeler, out var wall, level.movementMask) ? wall.Normal
            : NavMesh.Ray(floor, floor + way * Feeler, out var edge, HeadRoom) ? edge.Normal : -way;
        var along = (way - normal * Vector3.Dot(way, normal)) with { Y = 0 };
        if (along.Length() < Oblique || !level.IsWayFree(Vector3.Normalize(along))) return stick;
        var aside = Vector3.Transform(Vector3.Normalize(along), Quaternion.Conjugate(view));
        return new(aside.X, aside.Z);
    }
}
