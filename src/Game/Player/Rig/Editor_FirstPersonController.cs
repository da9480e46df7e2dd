namespace LastOrders;

/// <summary>
/// A rig for those who build the game: F6 takes the device from the player's keys and holds both hands out before the camera,
/// exactly where they are put. W and S move, the arrows turn, Ctrl and Shift lower and raise the eyes, E and R draw the hands in
/// and out, the wheel tilts them, Space flails them; the mouse buttons grip, Z and X pull the triggers.
/// </summary>
[Order(-400)]
public sealed class Editor_FirstPersonController : Component
{
    private const float TurnSpeed = 70, WheelStep = 100; // degrees a second

    /// <summary>Of the hands, seen from the camera (m).</summary>
    public float leftPositionX = -0.5f, rightPositionX = 0.5f, handUpwardPos = -0.4f, handForwardPos = 1;

    public float FlailSpeed = 6;
    public Vector2 FlailMagnitude = new(1, 2);
    public float adjustHeightSpeed = 3, armsAdjustmentSpeed = 6, rotationHandsSpeed = 12;

    private readonly FirstPersonCameraController look = new();
    private float height = 1.7f, tilt;
    private bool isOn;

    protected override void OnFrame()
    {
        if (!GameGlobeData.debugMode || GameManager.instance.OrNull()?.PlayArea is not { } area) return;
        if (Input.WentDown(Key.F6) && !LanguageWindow.LanguageScreenOpen)
        {
            isOn = !isOn;
            Get<DesktopDevice>()!.Enabled = !isOn;
        }
        if (!isOn) return;

        if (Input.WentDown(Key.MouseMiddle)) look.isLocked = !look.isLocked;
        look.Update();
        float dt = Time.RealDelta;
        tilt += Math.Sign(Input.Wheel) * dt * WheelStep * rotationHandsSpeed;
        handForwardPos += Held(Key.R, Key.E) * armsAdjustmentSpeed * dt;
        height += Held(Key.LeftShift, Key.LeftControl) * adjustHeightSpeed * dt;
        bool moves = Walk(area, dt);

        var device = TrackedDevice.Current;
        device.Head = new Pose(new Vector3(0, height, 0), look.Look);
        if (moves || Input.IsHeld(Key.Space)) HoldHands(device);
        (device.Left.Grip, device.Right.Grip) = (Held(Key.MouseLeft), Held(Key.MouseRight));
        (device.Left.IndexTrigger, device.Right.IndexTrigger) = (Held(Key.Z), Held(Key.X));
    }

    private static bool Walk(PlayArea area, float dt)
    {
        float ahead = Held(Key.W, Key.S), turn = Held(Key.Right, Key.Left);
        bool moves = Input.IsHeld(Key.W) || Input.IsHeld(Key.S) || Input.IsHeld(Key.Left) || Input.IsHeld(Key.Right);
        if (turn != 0) area.RotatePlayerArea(turn * TurnSpeed * dt);
        if (ahead != 0) area.CallMovePlayerArea(CameraRigs.trackingBase!.Forward * ahead, GameGlobeData.movementSpeed);
        return moves;
    }

    private void HoldHands(TrackedDevice device)
    {
        float phase = Time.Now * FlailSpeed;
        var flail = Input.IsHeld(Key.Space) ? new Vector3(MathF.Sin(phase) * FlailMagnitude.X, MathF.Cos(phase) * FlailMagnitude.Y, 0) : default;
        var turn = look.Look * Rotations.Around(Vector3.UnitX, tilt);
        device.Left.Pose = At(leftPositionX);
        device.Right.Pose = At(rightPositionX);

        Pose At(float aside) => new(device.Head.Position + Vector3.Transform(new(aside, handUpwardPos, handForwardPos), look.Look) + flail, turn);
    }

    private static float Held(Key key) => Input.IsHeld(key) ? 1 : 0;
    private static float Held(Key more, Key less) => Held(more) - Held(less);
}
