using System.Text;
using Raylib_cs;

namespace LastOrders.Desktop;

/// <summary>Reads keyboard, mouse and gamepad from the window and reports every change to the game, the shortest tap included.</summary>
internal sealed class Desk
{
    private const int Own = 0; // of the pads: the player's

    private readonly HashSet<KeyboardKey> keys = [], tapped = [];
    private readonly bool[] buttons = new bool[Keys.Mouse.Length];
    private readonly Clicks clicks = new();
    private readonly int[] clicked = new int[Keys.Mouse.Length], reported = new int[Keys.Mouse.Length];
    private readonly bool[] padButtons = new bool[Keys.Pad.Length];
    private bool hadPad;
    private const double Upheaval = 0.4; // seconds: a window that changes throws the mouse about, which is no look

    private Vector2? mouse; // unknown until it has moved once, and after it was caught
    private bool isCaught, isHidden;
    private (int, int) size;
    private double calmAt;
    private int strays; // looks until a freed cursor is put where the window believes it to be

    /// <summary>Went down since the last picture, even if it is up again.</summary>
    public bool WasTapped(KeyboardKey key) => tapped.Contains(key);

    public void ForgetTaps() => tapped.Clear();

    /// <summary>After every look at the window's events: what happens in between is told once.</summary>
    public void Read()
    {
        ReadKeys();
        ReadMouse();
        for (int number = 0; number < Input.PadCount; number++) ReadPad(number);
        bool hasPad = Raylib.IsGamepadAvailable(Own);
        if (hasPad && !hadPad) Input.MeetPad();
        if (hasPad) ReadOwnPad();
        else if (hadPad) LosePad();
        hadPad = hasPad;
    }

    private void ReadKeys()
    {
        // The queue also knows keys that are already up again.
        while ((KeyboardKey)Raylib.GetKeyPressed() is var pressed and not KeyboardKey.Null)
        {
            tapped.Add(pressed);
            if (pressed == KeyboardKey.Backspace) Input.Type(new Rune(Input.Rubout));
            if (Keys.Keyboard.TryGetValue(pressed, out var key) && keys.Add(pressed)) Input.Press(key);
        }
        if (Raylib.IsKeyPressedRepeat(KeyboardKey.Backspace)) Input.Type(new Rune(Input.Rubout));
        while (Raylib.GetCharPressed() is var letter and not 0)
            if (Rune.TryCreate(letter, out var rune)) Input.Type(rune);
        keys.RemoveWhere(static key =>
        {
            if (Raylib.IsKeyDown(key)) return false;
            Input.Release(Keys.Keyboard[key]);
            return true;
        });
    }

    private void ReadMouse()
    {
        if (Input.CursorLocked != isCaught)
        {
            isCaught = Input.CursorLocked;
            if (isCaught) Raylib.DisableCursor();
            else Raylib.EnableCursor(); // it goes to the middle, and some windows don't hear of that: it would leap at the first move
            strays = isCaught ? 0 : 2;
            isHidden = false;
            calmAt = Raylib.GetTime() + Upheaval;
        }
        if (!isCaught && Input.CursorHidden != isHidden)
        {
            isHidden = Input.CursorHidden;
            if (isHidden) Raylib.HideCursor();
            else Raylib.ShowCursor();
        }
        var now = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        if (now != size) calmAt = Raylib.GetTime() + Upheaval;
        size = now;
        if (Raylib.GetTime() < calmAt) mouse = null;
        var position = Raylib.GetMousePosition();
        if (strays > 0 && --strays == 0) Raylib.SetMousePosition((int)position.X, (int)position.Y);
        if (mouse is { } before) Input.MoveMouse(position.X - before.X, position.Y - before.Y);
        if (position != default) mouse = position;
        Input.Pointer = position / new Vector2(Math.Max(1, Raylib.GetScreenWidth()), Math.Max(1, Raylib.GetScreenHeight()));
        Input.Scroll(Raylib.GetMouseWheelMove());
        ReadButtons();
    }

    private void ReadButtons()
    {
        bool isMeant = Raylib.IsWindowFocused() && (isCaught || Raylib.IsCursorOnScreen());
        for (int i = 0; i < buttons.Length; i++)
        {
            bool wasDown = buttons[i];
            Report(ref buttons[i], Raylib.IsMouseButtonDown((MouseButton)i), Keys.Mouse[i]);
            if (buttons[i] && !wasDown) reported[i]++;
            // Counted at the last look, so the window has had its say about it since.
            bool isMissing = isMeant && !wasDown && !buttons[i] && reported[i] < clicked[i];
            reported[i] = Math.Max(reported[i], clicked[i]);
            if (isMissing) Input.Tap(Keys.Mouse[i]);
        }
        clicks.Count().CopyTo(clicked);
    }

    private static void ReadPad(int number)
    {
        var pad = Input.Pad(number);
        if (!Raylib.IsGamepadAvailable(number))
        {
            pad.Release();
            return;
        }
        foreach (var (button, key) in Keys.Pad) pad.Set(key, Raylib.IsGamepadButtonDown(number, button));
        pad[PadAxis.LeftX] = Raylib.GetGamepadAxisMovement(number, GamepadAxis.LeftX);
        pad[PadAxis.LeftY] = -Raylib.GetGamepadAxisMovement(number, GamepadAxis.LeftY);
        pad[PadAxis.RightX] = Raylib.GetGamepadAxisMovement(number, GamepadAxis.RightX);
        pad[PadAxis.RightY] = -Raylib.GetGamepadAxisMovement(number, GamepadAxis.RightY);
        pad[PadAxis.LeftTrigger] = (Raylib.GetGamepadAxisMovement(number, GamepadAxis.LeftTrigger) + 1) / 2;
        pad[PadAxis.RightTrigger] = (Raylib.GetGamepadAxisMovement(number, GamepadAxis.RightTrigger) + 1) / 2;
    }

    /// <summary>What he does with it also counts among his keys.</summary>
    private void ReadOwnPad()
    {
        var pad = Input.Pad(Own);
        for (int i = 0; i < padButtons.Length; i++) Report(ref padButtons[i], pad.IsHeld(Keys.Pad[i].Key), Keys.Pad[i].Key);
        foreach (var axis in Enum.GetValues<PadAxis>()) Input.SetAxis(axis, pad[axis]);
    }

    /// <summary>Pulled out, or run empty. Whoever plays with it is told.</summary>
    private void LosePad()
    {
        Array.Clear(padButtons);
        bool isMissed = Input.IsPadInUse;
        Input.ReleasePad();
        if (isMissed) CameraRigs.instance.OrNull()?.displayWarning();
    }

    private static void Report(ref bool was, bool isDown, Key key)
    {
        if (was == isDown) return;
        was = isDown;
        if (isDown) Input.Press(key);
        else Input.Release(key);
    }
}
