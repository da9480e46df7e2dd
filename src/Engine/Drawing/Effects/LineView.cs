namespace LastOrders.Engine;

/// <summary>A ribbon through points, always turned to the viewer: ropes, aiming arcs, lightning.</summary>
public sealed class LineView : Component
{
    /// <summary>In the world.</summary>
    public List<Vector3> Points { get; } = [];

    public Vector4 startColour = Vector4.One, endColour = Vector4.One;
    public float startWidth = 0.05f, endWidth = 0.05f;

    /// <summary>Adds light instead of covering.</summary>
    public bool glows;

    protected override void OnEnabled() => World.Current.Views.Lines.Add(this);
    protected override void OnDisabled() => World.Current.Views.Lines.Remove(this);
}
