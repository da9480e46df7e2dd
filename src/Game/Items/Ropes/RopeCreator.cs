namespace LastOrders;

/// <summary>A line from here to something that hangs on it. Once that is gone there is none, for good.</summary>
public sealed class RopeCreator : Component
{
    public SceneObject? endPoint;
    public Vector4 colour = new(0.32f, 0.24f, 0.15f, 1);
    public float ropeWidth = 0.15f;

    private LineView line = null!;

    protected override void OnCreated()
    {
        line = Get<LineView>() ?? Object.Add(new LineView { startWidth = ropeWidth, endWidth = ropeWidth, startColour = colour, endColour = colour });
        line.Points.AddRange([Object.Position, Object.Position]);
    }

    protected override void OnLateFrame()
    {
        if (!endPoint.Exists() || !endPoint.IsActive)
        {
            line.Enabled = Enabled = false;
            return;
        }
        (line.Points[0], line.Points[1]) = (Object.Position, endPoint.Position);
    }
}
