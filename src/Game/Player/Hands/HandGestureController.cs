namespace LastOrders;

[Flags]
public enum GestureHand { Left = 1, Right = 2, Both = 3 }

/// <summary>Shows gestures on the hands. A fist on something closes only until it touches: see <see cref="GripFitter"/>.</summary>
public sealed class HandGestureController : Component
{
    private Fingers? fingers;

    public HandGestures currentLeft { get; private set; } = HandGestures.None;
    public HandGestures currentRight { get; private set; } = HandGestures.None;

    protected override void OnCreated() => fingers = Get<Fingers>();

    /// <summary>Another gesture on one of the hands, or on both.</summary>
    public event Action<GestureHand, HandGestures>? Changed;

    public void Apply(GestureHand hand, HandGestures gesture)
    {
        bool isNew = hand.HasFlag(GestureHand.Left) && currentLeft != gesture || hand.HasFlag(GestureHand.Right) && currentRight != gesture;
        var shape = ShapeOf(gesture);
        if (hand.HasFlag(GestureHand.Left))
        {
            currentLeft = gesture;
            fingers?.Show(isLeft: true, shape);
        }
        if (hand.HasFlag(GestureHand.Right))
        {
            currentRight = gesture;
            fingers?.Show(isLeft: false, shape);
        }
        if (isNew) Changed?.Invoke(hand, gesture);
    }

    /// <summary>None is an open hand, which is about to take something.</summary>
    public static HandShape ShapeOf(HandGestures gesture) => gesture switch
    {
        HandGestures.None => HandShape.Open,
        HandGestures.RockAndRoll => HandShape.Horns,
        HandGestures.Victory => HandShape.Victory,
        HandGestures.LiveLongAndProsper => HandShape.Salute,
        HandGestures.ThumbsUp => HandShape.ThumbUp,
        HandGestures.Flat => HandShape.Flat,
        HandGestures.Spread => HandShape.Spread,
        HandGestures.Fist => HandShape.Fist,
        HandGestures.Point => HandShape.Point,
        HandGestures.Finger => HandShape.MiddleFinger,
        HandGestures.OK => HandShape.Okay,
        HandGestures.Dart => HandShape.Pinch,
        HandGestures.Trigger_pull or HandGestures.Trigger_tap => HandShape.Trigger,
        HandGestures.Joystick_and_Trigger_pull or HandGestures.Joystick_and_Trigger_tap => HandShape.Trigger,
        HandGestures.Grab or HandGestures.Hold or HandGestures.Grip_pull or HandGestures.Grip_tap or HandGestures.Joystick_tap => HandShape.Hold,
        _ => throw new ArgumentOutOfRangeException(nameof(gesture), $"Unhandled Gesture to name: {(int)gesture}"),
    };
}

/// <summary>What a hand shows.</summary>
public enum HandGestures
{
    None = -1,
    RockAndRoll, Victory, LiveLongAndProsper, ThumbsUp, Flat, Spread, Grab, Fist, Point, Finger, OK, Hold,
    Joystick_and_Trigger_pull, Joystick_and_Trigger_tap, Grip_pull, Grip_tap, Joystick_tap, Trigger_pull, Trigger_tap, Dart,
}
