using System.Text;

namespace LastOrders.Engine;

/// <summary>
/// Keyboard, mouse and gamepad. The window reports events as they arrive; the game reads what is true in the present frame.
/// A test reports the same events without a window.
/// </summary>
public static class Input
{
    private static InputState State => World.Current.Input;

    public static bool IsHeld(Key key) => State.IsHeld(key);
    public static bool WentDown(Key key) => State.WentDown(key);
    public static bool WentUp(Key key) => State.WentUp(key);
    public static float Axis(PadAxis axis) => State[axis];

    /// <summary>Pixels since the last frame, to the right and down.</summary>
    public static Vector2 MouseMove => State.MouseMove;

    /// <summary>Notches since the last frame, away from the hand.</summary>
    public static float Wheel => State.Wheel;

    /// <summary>What was written since the last frame, as the player's own keyboard has it; <see cref="Rubout"/> takes the last letter back.</summary>
    public static string Typed => State.Typed;

    public const char Rubout = '\b';

    /// <summary>Where the free cursor is: 0 to 1 from the window's left upper corner.</summary>
    public static Vector2 Pointer { get => State.Pointer; set => State.Pointer = value; }

    /// <summary>The game looks around with the mouse and wants its cursor caught and hidden; the window obeys.</summary>
    public static bool CursorLocked { get => State.CursorLocked; set => State.CursorLocked = value; }

    /// <summary>The player used a gamepad last, and no keys: boards name its buttons then.</summary>
    public static bool IsPadInUse => State.IsPadInUse;

    public static void Press(Key key) => State.Post(key, true);
    public static void Release(Key key) => State.Post(key, false);

    /// <summary>Pixels to the right and down.</summary>
    public static void MoveMouse(float x, float y) => State.MoveMouse(new Vector2(x, y));

    public static void Scroll(float notches) => State.Scroll(notches);
    public static void Type(Rune letter) => State.Type(letter);
    public static void SetAxis(PadAxis axis, float value) => State[axis] = value;

    /// <inheritdoc cref="InputState.ReleaseAll"/>
    public static void ReleaseAll() => State.ReleaseAll();
}
