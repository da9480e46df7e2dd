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

/// <summary>A ribbon that a moving thing leaves behind and that fades from its end.</summary>
public sealed class TrailView : Component
{
    public float seconds = 0.25f;
    public float width = 0.15f;
    public Vector4 colour = new(1, 0.9f, 0.7f, 0.6f);
    public bool glows = true;

    /// <summary>Switched off, no new trail is laid; the old one still fades.</summary>
    public bool IsEmitting { get; set; } = true;

    internal Queue<(Vector3 Point, float Time)> Trace { get; } = new();

    protected override void OnEnabled() => World.Current.Views.Trails.Add(this);

    protected override void OnLateFrame()
    {
        while (Trace.Count > 0 && Time.Now - Trace.Peek().Time > seconds) Trace.Dequeue();
        if (IsEmitting) Trace.Enqueue((Object.Position, Time.Now));
    }

    protected override void OnDisabled()
    {
        World.Current.Views.Trails.Remove(this);
        Trace.Clear();
    }
}
