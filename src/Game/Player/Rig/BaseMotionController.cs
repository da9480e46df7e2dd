namespace LastOrders;

public enum VibrationForce { Light, Medium, Hard }

/// <summary>
/// One hand's controller: turns its buttons into grabbing, using and menus, and its stick into walking (left) and turning (right).
/// </summary>
public sealed class BaseMotionController : Component
{
    private const float StickMoved = 0.5f, StickTurns = 0.3f;
    private const float SnapAngle = 45, SnapPause = 0.25f; // degrees, real seconds

    public bool isLeft;

    /// <summary>The visible controller, shown while there is no body.</summary>
    public SceneObject? model;

    /// <summary>Of smooth turning, in degrees a second.</summary>
    public float rotateSpeed = 90;

    private PlayerBip? player;
    private EntityGrabber? entityGrabber;
    private float lastSnapTime;
    private bool isNew;

    private TrackedHand Device => isLeft ? TrackedDevice.Current.Left : TrackedDevice.Current.Right;
    private int Index => isLeft ? 1 : 0;

    /// <summary>Takes a body's hand over.</summary>
    public void InitController(EntityGrabber eg) => (entityGrabber, player, isNew) = (eg, eg.playerBip, true);

    public void SetVisible(bool val) => model.OrNull()?.SetActive(val);

    public void CloseHand() => entityGrabber.OrNull()?.CloseHand();
    public void OpenHand() => entityGrabber.OrNull()?.OpenHand(ForceDropObject.dontForce, true);

    protected override void OnFrame()
    {
        if (!GameManager.instance.Exists()) return;
        if (entityGrabber.OrNull() is { } hand && player.OrNull() is { isPhoneVisible: false, isFallDown: var isDown })
        {
            if (InputManager.GrabDown(Index)) CloseHand();
            else if (InputManager.GrabUp(Index)) OpenHand();
            else if (isNew && !isDown && InputManager.GrabPressed(Index)) hand.Clench(); // it came, or he came to, with a closed fist
            isNew = isDown || isNew && !hand.IsHandClosed;
            if (InputManager.TriggerDown(Index)) hand.OnTriggerInputDown();
        }
        // also with the phone in the other hand: a saw would run on by itself
        if (InputManager.TriggerUp(Index)) entityGrabber.OrNull()?.OnTriggerInputUp();
        if (!isLeft && InputManager.Menu(0) && player.OrNull() is { } owner) owner.OpenCellphone(!owner.isPhoneVisible, true);
    }

    protected override void OnStep()
    {
        if (GameManager.instance.OrNull()?.PlayArea is not { } area || Device.Stick.Length() <= StickMoved) return;
        if (isLeft) Walk(area, Device.Stick);
        else Turn(area, Device.Stick.X);
    }

    /// <summary>After a pause the hand is brought in line with what is pressed now.</summary>
    public void OnGamePaused(bool isGamePaused)
    {
        if (isGamePaused || entityGrabber.OrNull() is not { } hand) return;
        var held = hand.GetCurrentGrabbableEntity();
        if (InputManager.GrabPressed(Index))
        {
            CloseHand();
            player.OrNull()?.SetHandGesture(hand.playerHand, held?.GetCloseHandGesture() ?? HandGestures.Fist, true);
        }
        else if (!isLeft && held is not null && (!SettingsManager.instance.UseSeparateGrabGrip || held.itemGrabData?.GetIsKeepGrab() == true))
            player.OrNull()?.SetHandGesture(PlayerHand.RightHand, held.GetCloseHandGesture(), true);
        else
        {
            OpenHand();
            player.OrNull()?.SetHandGesture(hand.playerHand, HandGestures.None, true);
        }
    }

    /// <summary>In the stick's direction as the head sees it, as fast as what the player carries lets him.</summary>
    private void Walk(PlayArea area, Vector2 stick)
    {
        var heading = Yaw.Turn(Yaw.Of(CameraRigs.cameraTransform!.Forward) + MathF.Atan2(stick.X, stick.Y));
        area.CallMovePlayerArea(Vector3.Transform(Vector3.UnitZ, heading), GameGlobeData.movementSpeed * (player.OrNull()?.Pace ?? 1));
    }

    private void Turn(PlayArea area, float x)
    {
        if (!GameGlobeData.snapRotation) area.CallRotatePlayerArea(rotateSpeed * Time.Delta * (x > 0 ? 1 : -1));
        else if (Time.RealNow >= lastSnapTime + SnapPause && MathF.Abs(x) > StickTurns)
        {
            area.CallRotatePlayerArea(x > 0 ? SnapAngle : -SnapAngle);
            lastSnapTime = Time.RealNow;
        }
    }

    // What the player feels in his hand.

    private Routine? vibrate;

    /// <summary>The duration counts frames. One that comes while another runs is dropped.</summary>
    /// <param name="amplitude">Share of the controller's strength, instead of one of the three forces.</param>
    /// <param name="frequency">Hz, for controllers that have a choice.</param>
    public void Vibrate(VibrationForce vibrationForce, float duration, float? amplitude = null, float frequency = 75)
    {
        if (vibrate is { IsDone: false } || player.OrNull() is not { isNetworked: false }) return;
        Device.VibrationFrequency = frequency;
        vibrate = Run(VibrateTime(amplitude ?? vibrationForce switch { VibrationForce.Light => 0.4f, VibrationForce.Medium => 0.7f, _ => 1 },
            duration * Time.RealDelta));
    }

    public void StopVibrate()
    {
        vibrate?.Stop();
        Device.Vibration = 0;
    }

    private IEnumerator<Wait> VibrateTime(float strength, float time)
    {
        Device.Vibration = strength;
        for (float elapsed = 0; elapsed <= time; elapsed += Time.RealDelta) yield return Wait.Frame;
        Device.Vibration = 0;
    }
}
