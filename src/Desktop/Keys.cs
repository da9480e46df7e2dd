using Raylib_cs;

namespace LastOrders.Desktop;

/// <summary>The window's names for keys and buttons, and the game's.</summary>
internal static class Keys
{
    public static readonly Key[] Mouse = [Key.MouseLeft, Key.MouseRight, Key.MouseMiddle, Key.MouseBack, Key.MouseForward];

    public static readonly (GamepadButton Button, Key Key)[] Pad =
    [
        (GamepadButton.RightFaceDown, Key.PadSouth), (GamepadButton.RightFaceRight, Key.PadEast),
        (GamepadButton.RightFaceLeft, Key.PadWest), (GamepadButton.RightFaceUp, Key.PadNorth),
        (GamepadButton.LeftTrigger1, Key.PadLeftShoulder), (GamepadButton.RightTrigger1, Key.PadRightShoulder),
        (GamepadButton.LeftTrigger2, Key.PadLeftTrigger), (GamepadButton.RightTrigger2, Key.PadRightTrigger),
        (GamepadButton.LeftThumb, Key.PadLeftStick), (GamepadButton.RightThumb, Key.PadRightStick),
        (GamepadButton.MiddleLeft, Key.PadSelect), (GamepadButton.MiddleRight, Key.PadStart),
        (GamepadButton.LeftFaceUp, Key.PadUp), (GamepadButton.LeftFaceDown, Key.PadDown),
        (GamepadButton.LeftFaceLeft, Key.PadLeft), (GamepadButton.LeftFaceRight, Key.PadRight),
    ];

    /// <summary>Most keys have the same name on both sides; the others are listed.</summary>
    public static readonly Dictionary<KeyboardKey, Key> Keyboard = Match();

    private static Dictionary<KeyboardKey, Key> Match()
    {
        var known = new Dictionary<KeyboardKey, Key>
        {
            [KeyboardKey.Zero] = Key.Digit0, [KeyboardKey.One] = Key.Digit1, [KeyboardKey.Two] = Key.Digit2,
            [KeyboardKey.Three] = Key.Digit3, [KeyboardKey.Four] = Key.Digit4, [KeyboardKey.Five] = Key.Digit5,
            [KeyboardKey.Six] = Key.Digit6, [KeyboardKey.Seven] = Key.Digit7, [KeyboardKey.Eight] = Key.Digit8,
            [KeyboardKey.Nine] = Key.Digit9,
        };
        foreach (var key in Enum.GetValues<KeyboardKey>())
            if (key != KeyboardKey.Null && Enum.TryParse<Key>(key.ToString(), out var same)) known.TryAdd(key, same);
        return known;
    }
}
