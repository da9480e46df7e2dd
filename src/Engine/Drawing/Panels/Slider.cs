namespace LastOrders.Engine;

/// <summary>A value that is dragged along a bar.</summary>
public sealed class Slider : Control
{
    private float value;

    public float low;
    public float high = 1;

    /// <summary>Stands upright: the value grows upward.</summary>
    public bool upright;

    public EventList<float> Changed { get; } = new();

    /// <summary>The finger has let go, or a key has moved it: for what is too much to do at every point of its way.</summary>
    public EventList<float> Settled { get; } = new();

    /// <summary>Setting it from code doesn't tell the listeners.</summary>
    public float Value
    {
        get => Math.Clamp(value, low, high);
        set => this.value = value;
    }

    /// <summary>A twentieth of its way, as a press on an arrow does.</summary>
    public void Step(float steps)
    {
        Set(Math.Clamp(Value + steps * (high - low) / 20, low, high));
        Settled.Invoke(Value);
    }

    internal override bool Follows => true;

    internal float Share => high > low ? (Value - low) / (high - low) : 0;

    internal override void Draw(PanelPainter painter) => painter.Slider(this);

    protected override void OnPressed(Vector2 at) => OnDragged(at);

    protected override void OnDragged(Vector2 at)
    {
        Set(low + (high - low) * Math.Clamp(upright ? at.Y : at.X, 0, 1));
    }

    protected override void OnReleased(bool inside) => Settled.Invoke(Value);

    private void Set(float wanted)
    {
        if (wanted == value) return;
        value = wanted;
        Changed.Invoke(wanted);
    }
}
