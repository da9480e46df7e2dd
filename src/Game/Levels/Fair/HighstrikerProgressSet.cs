namespace LastOrders;

/// <summary>Lights rows of lamps as high as the slide of a high striker is.</summary>
public sealed class HighstrikerProgressSet : Component
{
    public required SceneObject lowLevel, highLevel;
    public SceneObject? striker;
    public GameLightGroup[] lightGroups = [];

    private float low, distance;

    public float progress { get; private set; }

    protected override void OnStart()
    {
        low = lowLevel.Position.Y;
        distance = MathF.Abs(highLevel.Position.Y - low);
    }

    protected override void OnFrame()
    {
        if (!striker.Exists()) return;
        progress = distance > 0 ? MathF.Abs(low - striker.Position.Y) / distance : 0;
        foreach (var group in lightGroups) group.progress = progress;
    }
}
