namespace LastOrders.Engine;

/// <summary>A switch that is on or off.</summary>
public sealed class Toggle : Control
{
    /// <summary>Setting it from code doesn't tell the listeners.</summary>
    public bool IsOn { get; set; }

    public EventList<bool> Changed { get; } = new();

    internal override void Draw(PanelPainter painter) => painter.Toggle(this);

    protected override void OnReleased(bool inside)
    {
        if (!inside) return;
        IsOn = !IsOn;
        Object.Parent?.GetAbove<ToggleGroup>()?.Switched(this);
        Changed.Invoke(IsOn);
    }
}
