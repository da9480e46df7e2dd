namespace LastOrders.Engine;

/// <summary>
/// A flat piece of interface somewhere in the world, centred on its object. It is read by somebody who looks along the
/// object's forward axis. Parts of one panel hang below one object and lie a little nearer to the reader each (z below 0).
/// </summary>
public abstract class PanelPart : Component
{
    /// <summary>Width and height in the world.</summary>
    public Vector2 size = new(1, 0.3f);

    public Vector4 colour = Vector4.One;

    /// <summary>In a row of a sheet it takes the width that the others leave.</summary>
    public bool fills;

    /// <summary>Seen through walls and people, for panels right before the eyes.</summary>
    public bool onTop;

    /// <param name="at">From its middle.</param>
    internal bool Covers(Vector2 at) => MathF.Abs(at.X) <= size.X / 2 && MathF.Abs(at.Y) <= size.Y / 2;

    internal abstract void Draw(PanelPainter painter);

    /// <summary>The parts of a sheet are drawn by it, in the order of their tree.</summary>
    protected override void OnEnabled()
    {
        if (Object.Parent?.GetAbove<Sheet>() is null) World.Current.Views.Panels.Add(this);
    }

    protected override void OnDisabled() => World.Current.Views.Panels.Remove(this);
}
