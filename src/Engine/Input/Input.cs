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

    /// <summary>So many are read at once. The first is the player's own.</summary>
    public const int PadCount = 4;

    public static Gamepad Pad(int number) => State.Pads[number];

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

    /// <summary>He chooses with keys: the free cursor stands about somewhere else, and a click doesn't mean what lies under it.</summary>
    public static bool CursorHidden { get => State.CursorHidden; set => State.CursorHidden = value; }

    /// <summary>The player used a gamepad last, and no keys: boards name its buttons then.</summary>
    public static bool IsPadInUse => State.IsPadInUse;

    public static void Press(Key key) => State.Post(key, true);
    public static void Release(Key key) => State.Post(key, false);

    /// <summary>As short as a click gets: it is seen all the same.</summary>
    public static void Tap(Key key)
    {
        Press(key);
        Release(key);
    }

    /// <summary>Pixels to the right and down.</summary>
    public static void MoveMouse(float x, float y) => State.MoveMouse(new Vector2(x, y));

    public static void Scroll(float notches) => State.Scroll(notches);
    public static void Type(Rune letter) => State.Type(letter);
    public static void SetAxis(PadAxis axis, float value) => State[axis] = value;

    /// <inheritdoc cref="InputState.ReleaseAll"/>
    public static void ReleaseAll() => State.ReleaseAll();

    /// <summary>A gamepad is there: until he presses a key, the player is thought to have it in his hands.</summary>
    public static void MeetPad() => State.MeetPad();

    /// <summary>The gamepad was pulled out, or has run empty: nothing on it is pressed any more.</summary>
    public static void ReleasePad() => State.ReleasePad();
}

/// <summary>
/// What a world knows of the desk. Events arrive at any time and are dealt out to the game frames: a key changes at most
/// once a frame, so that the shortest tap is still seen, and so is a release between two presses.
/// </summary>
internal sealed class InputState
{
    private const float MeantPush = 0.6f; // no stick lies so far aside by itself

    private readonly Queue<(Key Key, bool Down)> events = new();
    private readonly bool[] held = new bool[Enum.GetValues<Key>().Length];
    private readonly int[] changed = new int[Enum.GetValues<Key>().Length];
    private readonly float[] axes = new float[Enum.GetValues<PadAxis>().Length];
    private readonly StringBuilder typing = new();

    public Gamepad[] Pads { get; } = [.. Enumerable.Range(0, Input.PadCount).Select(static _ => new Gamepad())];

    private Vector2 mouseArriving;
    private float wheelArriving;
    private int frame = 1;

    public Vector2 MouseMove { get; private set; }
    public float Wheel { get; private set; }
    public string Typed { get; private set; } = "";
    public Vector2 Pointer { get; set; }
    public bool CursorLocked { get; set; }
    public bool CursorHidden { get; set; }
    public bool IsPadInUse { get; private set; }

    public float this[PadAxis axis]
    {
        get => axes[(int)axis];
        set
        {
            axes[(int)axis] = float.IsFinite(value) ? Math.Clamp(value, -1, 1) : 0;
            if (MathF.Abs(axes[(int)axis]) > MeantPush) IsPadInUse = true;
        }
    }

    public void Post(Key key, bool down) => events.Enqueue((key, down));
    public void MoveMouse(Vector2 pixels) => mouseArriving += pixels;
    public void Scroll(float steps) => wheelArriving += steps;
    public void Type(Rune letter) => typing.Append(letter.ToString());

    public bool IsHeld(Key key) => held[(int)key];
    public bool WentDown(Key key) => held[(int)key] && changed[(int)key] == frame;
    public bool WentUp(Key key) => !held[(int)key] && changed[(int)key] == frame;

    /// <param name="behind">
    /// Frames' worth of time that has passed already and will be played after this one. Their part of the mouse's way is left to
    /// them: else the view would turn in jerks whenever a picture holds two frames. The last pixel isn't shared out, or a slow
    /// computer's mouse would never be still.
    /// </param>
    public void BeginFrame(float behind)
    {
        frame++;
        for (int left = events.Count; left > 0; left--)
        {
            var next = events.Dequeue();
            int key = (int)next.Key;
            if (changed[key] == frame) events.Enqueue(next);
            else if (held[key] != next.Down)
            {
                (held[key], changed[key]) = (next.Down, frame);
                IsPadInUse = next.Key >= Key.PadSouth;
            }
        }
        MouseMove = mouseArriving.LengthSquared() > 1 ? mouseArriving / (1 + behind) : mouseArriving;
        mouseArriving -= MouseMove;
        (Wheel, wheelArriving) = (wheelArriving, 0);
        if (typing.Length > 0 || Typed != "") Typed = typing.ToString();
        typing.Clear();
    }

    /// <summary>For when the window loses the focus: no release will arrive for what is held now.</summary>
    public void ReleaseAll()
    {
        events.Clear();
        typing.Clear();
        for (int i = 0; i < held.Length; i++)
            if (held[i]) Post((Key)i, false);
        Array.Clear(axes);
    }

    public void MeetPad() => IsPadInUse = true;

    public void ReleasePad()
    {
        for (var key = Key.PadSouth; (int)key < held.Length; key++) Post(key, false); // also those whose press still waits for its frame
        Array.Clear(axes);
    }
}

/// <summary>Everything that can be pressed at a desk. The names are those of the settings file.</summary>
public enum Key
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Space, Enter, Tab, Escape, Backspace, Delete, Insert, Home, End, PageUp, PageDown,
    Left, Right, Up, Down,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
    Comma, Period, Slash, Semicolon, Apostrophe, Minus, Equal, LeftBracket, RightBracket, Backslash, Grave,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    MouseLeft, MouseRight, MouseMiddle, MouseBack, MouseForward,
    PadSouth, PadEast, PadWest, PadNorth,
    PadLeftShoulder, PadRightShoulder, PadLeftTrigger, PadRightTrigger, PadLeftStick, PadRightStick,
    PadSelect, PadStart, PadUp, PadDown, PadLeft, PadRight,
}

/// <summary>Sticks from -1 to 1, right and up being positive; triggers from 0 to 1.</summary>
public enum PadAxis { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger }
