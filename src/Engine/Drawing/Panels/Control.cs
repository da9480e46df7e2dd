namespace LastOrders.Engine;

/// <summary>A part of a panel that reacts to a pointer: the mouse's ray or a fingertip.</summary>
public abstract class Control : PanelPart
{
    /// <summary>Greyed out and deaf.</summary>
    public bool IsLocked { get; set; }

    /// <summary>A pointer is on it.</summary>
    public bool IsPointedAt { get; internal set; }

    public bool IsPressed { get; private set; }

    /// <param name="at">On the control: 0,0 is its lower left, 1,1 its upper right.</param>
    internal void Press(Vector2 at)
    {
        if (IsLocked) return;
        if (!IsPressed) OnPressed(at);
        else OnDragged(at);
        IsPressed = true;
    }

    internal void Release(bool inside)
    {
        if (IsPressed) OnReleased(inside && !IsLocked);
        IsPressed = false;
    }

    /// <summary>A finger that slides on it moves it, not the list that it lies in.</summary>
    internal virtual bool Follows => false;

    protected virtual void OnPressed(Vector2 at) { }
    protected virtual void OnDragged(Vector2 at) { }
    protected virtual void OnReleased(bool inside) { }
}
