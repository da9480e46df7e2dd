namespace LastOrders;

/// <summary>One action of the player: held while any of its inputs is pressed, with an edge at either end.</summary>
public sealed class KeyState(params Func<bool>[] inputs)
{
    public enum PressState { Up, Pressing, Down, Releasing }

    private PressState _state;

    public event Action? Pressed;

    /// <summary>It went down in this frame.</summary>
    public bool Down => _state == PressState.Pressing;

    /// <summary>It went up in this frame.</summary>
    public bool Up => _state == PressState.Releasing;

    public bool Hold => _state is PressState.Pressing or PressState.Down;

    public void Update()
    {
        bool pressed = false;
        foreach (var isPressed in inputs) pressed |= isPressed();
        bool was = Hold;
        _state = (pressed, was) switch
        {
            (true, false) => PressState.Pressing,
            (true, true) => PressState.Down,
            (false, true) => PressState.Releasing,
            _ => PressState.Up,
        };
        if (Down) Pressed?.Invoke();
    }
}
