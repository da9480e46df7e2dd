namespace LastOrders.Engine;

/// <summary>Something that a finger pushes about on its panel: it stays under the finger, and its object moves.</summary>
public sealed class Handle : Control
{
    /// <summary>How far its middle may go from where it hangs.</summary>
    public Vector2 room = new(100);

    public EventList Moved { get; } = new();

    internal override bool Follows => true;
    internal override void Draw(PanelPainter painter) { }

    protected override void OnDragged(Vector2 at)
    {
        var there = new Vector2(Object.LocalPosition.X, Object.LocalPosition.Y) + (at - new Vector2(0.5f)) * size;
        Object.LocalPosition = new(Vector2.Clamp(there, -room, room), Object.LocalPosition.Z);
    }

    protected override void OnReleased(bool inside) => Moved.Invoke();
}
