namespace LastOrders;

/// <summary>What a hand shows.</summary>
public enum HandGestures
{
    None = -1,
    RockAndRoll, Victory, LiveLongAndProsper, ThumbsUp, Flat, Spread, Grab, Fist, Point, Finger, OK, Hold,
    Joystick_and_Trigger_pull, Joystick_and_Trigger_tap, Grip_pull, Grip_tap, Joystick_tap, Trigger_pull, Trigger_tap, Dart,
}
