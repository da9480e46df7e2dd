namespace LastOrders;

/// <summary>
/// What the player asks for, as actions of his tracked device: 0 is the right hand, 1 the left. Everything in the game reads
/// buttons here and nowhere else.
/// </summary>
[Order(-300)]
public sealed partial class InputManager : Component
{
    private const float Pressed = 0.5f; // of an index trigger

    private static InputManager? s_input;
    private static KeyState MenuNext = new(), MenuNext1 = new();
    private static KeyState[] triggers = [new(), new()], grips = [new(), new()], actions = [];

    static InputManager() => World.Renews(typeof(InputManager));

    protected override void OnCreated()
    {
        if (s_input.Exists())
        {
            Object.Destroy();
            throw new InvalidOperationException("Tried to create second instance of InputManager");
        }
        s_input = this;
        BuildActions(TrackedDevice.Current);
        pads = [.. Enumerable.Range(0, Input.PadCount).Select(BuildPad)];
        clearControl();
    }

    protected override void OnFrame()
    {
        foreach (var action in actions) action.Update();
        foreach (var pad in pads)
            foreach (var action in pad) action.Update();
    }

    public static bool Trigger(int c) => Of(triggers, c).Hold;
    public static bool TriggerDown(int c) => Of(triggers, c).Down;
    public static bool TriggerUp(int c) => Of(triggers, c).Up;
    public static bool Grip(int c) => Of(grips, c).Hold;
    public static bool GripDown(int c) => Of(grips, c).Down;
    public static bool GripUp(int c) => Of(grips, c).Up;
    public static bool Menu(int c) => c == 0 ? MenuNext.Down : MenuNext1.Down;

    public static bool AnyTriggerPressed() => TriggerDown(0) || TriggerDown(1);
    public static bool AnyMenuPressed() => MenuNext.Down;

    /// <summary>What the player presses for these two, as boards name it.</summary>
    public static string NameOfTrigger() => TrackedDevice.Current.TriggerName();
    public static string NameOfMenu() => TrackedDevice.Current.MenuName();

    /// <summary>
    /// The hand begins to hold. Where grip and trigger do the same, the second one of them neither begins nor ends anything.
    /// </summary>
    public static bool GrabDown(int c) => SettingsManager.instance.UseSeparateGrabGrip ? GripDown(c)
        : (TriggerDown(c) && !Grip(c)) || (GripDown(c) && !Trigger(c)) || (TriggerDown(c) && GripDown(c));

    public static bool GrabUp(int c) => SettingsManager.instance.UseSeparateGrabGrip ? GripUp(c)
        : (TriggerUp(c) && !Grip(c)) || (GripUp(c) && !Trigger(c)) || (TriggerUp(c) && GripUp(c));

    public static bool GrabPressed(int c) => SettingsManager.instance.UseSeparateGrabGrip ? Grip(c) : Trigger(c) || Grip(c);

    private static void BuildActions(TrackedDevice device)
    {
        TrackedHand[] hands = [device.Right, device.Left];
        bool IsMenuPressed() => hands[0].Menu || hands[1].Menu;
        (MenuNext, MenuNext1) = (new(IsMenuPressed), new(IsMenuPressed));
        triggers = [.. hands.Select(static h => new KeyState(() => h.IndexTrigger > Pressed))];
        grips = [.. hands.Select(static h => new KeyState(() => h.Grip > SettingsManager.instance.grabRequiredValue))];
        actions = [MenuNext, MenuNext1, .. triggers, .. grips];
    }

    /// <summary>A negative number counts as the left hand.</summary>
    private static KeyState Of(KeyState[] actions, int c) => c switch
    {
        > 1 => throw new ArgumentOutOfRangeException(nameof(c), $"Controller out of range {c}"),
        0 => actions[0],
        _ => actions[1],
    };
}
