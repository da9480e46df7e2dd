namespace LastOrders.Engine;

/// <summary>Calls its listeners when a press ends on it.</summary>
public sealed class Button : Control
{
    public float rounding = 0.05f;
    public EventList Clicked { get; } = new();

    internal override void Draw(PanelPainter painter) => painter.Area(size, painter.Shade(this), rounding, null);

    protected override void OnReleased(bool inside)
    {
        if (inside) Clicked.Invoke();
    }
}
