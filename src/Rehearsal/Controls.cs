namespace LastOrders.Rehearsals;

/// <summary>What somebody plays with, with the keys that the player has chosen: keyboard and mouse, or a gamepad.</summary>
internal sealed class Controls(bool isPad)
{
    private const float DeadStick = 0.12f;

    private readonly Dictionary<DeskAction, Key> held = []; // the player may change his keys meanwhile

    private static DeskKeys Keys => CameraRigs.instance!.Get<DesktopDevice>()!.Keys;

    public void Hold(DeskAction action, bool hold)
    {
        if (hold == held.ContainsKey(action)) return;
        var key = hold ? held[action] = KeyFor(action) : held[action];
        if (!hold) held.Remove(action);
        if (isPad && action <= DeskAction.Right)
        {
            Input.SetAxis(PadAxis.LeftY, Pushes(DeskAction.Forward) - Pushes(DeskAction.Back));
            Input.SetAxis(PadAxis.LeftX, Pushes(DeskAction.Right) - Pushes(DeskAction.Left));
        }
        else if (hold) Input.Press(key);
        else Input.Release(key);
    }

    /// <summary>As short as a click gets.</summary>
    public void Tap(DeskAction action) => Input.Tap(KeyFor(action));

    /// <summary>Turns the view by so many radians in this frame; a stick only as fast as it can.</summary>
    public void Turn(float aside, float up)
    {
        if (!isPad)
        {
            Gaze.Turn(aside, up);
            return;
        }
        var push = new Vector2(aside, up) * World.FramesPerSecond / Keys.StickSpeed;
        float strength = push.Length();
        var stick = strength < 0.001f ? default : push / strength * (DeadStick + (1 - DeadStick) * MathF.Sqrt(MathF.Min(1, strength)));
        Input.SetAxis(PadAxis.RightX, stick.X);
        Input.SetAxis(PadAxis.RightY, stick.Y);
    }

    public void LetGo()
    {
        foreach (var action in held.Keys.ToArray()) Hold(action, false);
        if (!isPad) return;
        Input.SetAxis(PadAxis.RightX, 0);
        Input.SetAxis(PadAxis.RightY, 0);
    }

    private float Pushes(DeskAction action) => held.ContainsKey(action) ? 1 : 0;

    private Key KeyFor(DeskAction action) => Keys[action].FirstOrDefault(key => key >= Key.PadSouth == isPad);
}
