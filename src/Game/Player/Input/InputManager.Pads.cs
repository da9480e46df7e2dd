namespace LastOrders;

// Four pads that can lead somebody else than the player.
public sealed partial class InputManager
{
    private const float Pushed = 0.5f; // of a stick

    private enum PadAction { MoveUp, MoveDown, MoveLeft, MoveRight, LightAttack, StrongAttack, Dodge, Taunt }

    private static KeyState[][] pads =
        [.. Enumerable.Range(0, Input.PadCount).Select(static _ => Enum.GetValues<PadAction>().Select(static _ => new KeyState()).ToArray())];

    /// <summary>Somebody is led by the pad of this number.</summary>
    public static readonly bool[] isControllingNPC = new bool[Input.PadCount];

    /// <summary>Another place: nobody there is led yet.</summary>
    public static void clearControl() => Array.Clear(isControllingNPC);

    public static bool GetMoveUp(int id) => Of(id, PadAction.MoveUp).Hold;
    public static bool GetMoveDown(int id) => Of(id, PadAction.MoveDown).Hold;
    public static bool GetMoveLeft(int id) => Of(id, PadAction.MoveLeft).Hold;
    public static bool GetMoveRight(int id) => Of(id, PadAction.MoveRight).Hold;
    public static bool GetLightAttack(int id) => Of(id, PadAction.LightAttack).Down;
    public static bool GetStrongAttack(int id) => Of(id, PadAction.StrongAttack).Down;
    public static bool GetDodge(int id) => Of(id, PadAction.Dodge).Down;
    public static bool GetTaunt(int id) => Of(id, PadAction.Taunt).Down;

    public static bool isPlayerTryingToControlNPC(int id) =>
        GetMoveUp(id) || GetMoveDown(id) || GetMoveLeft(id) || GetMoveRight(id) || GetLightAttack(id) || GetStrongAttack(id) || GetDodge(id) || GetTaunt(id);

    private static KeyState Of(int id, PadAction action) => pads[id is > 0 and < Input.PadCount ? id : 0][(int)action];

    /// <summary>Number 0 is whichever is pressed.</summary>
    private static KeyState[] BuildPad(int slot)
    {
        Gamepad[] read = slot == 0 ? [.. Enumerable.Range(0, Input.PadCount).Select(Input.Pad)] : [Input.Pad(slot)];
        KeyState Button(Key key) => new(() => read.Any(pad => pad.IsHeld(key)));
        KeyState Way(Key key, PadAxis axis, int sign) => new(() => read.Any(pad => pad.IsHeld(key) || sign * pad[axis] > Pushed));
        return
        [
            Way(Key.PadUp, PadAxis.LeftY, 1), Way(Key.PadDown, PadAxis.LeftY, -1), Way(Key.PadLeft, PadAxis.LeftX, -1), Way(Key.PadRight, PadAxis.LeftX, 1),
            Button(Key.PadWest), Button(Key.PadNorth), Button(Key.PadEast), Button(Key.PadSouth),
        ];
    }
}
