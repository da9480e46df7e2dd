namespace LastOrders;

/// <summary>One of the threads of light that wander over the inside of a globe while nobody is near; now and then it goes out and begins elsewhere.</summary>
public sealed class PlasmaThread : Component
{
    public required LightningConduit arc;

    /// <summary>Units from the core to the glass.</summary>
    public float radius;

    /// <summary>Each wanders its own way.</summary>
    public int number;

    protected override void OnFrame()
    {
        if (arc.end is not { } end) return;
        float now = Time.Now * 0.45f + number * 1.9f, round = now + MathF.Sin(now * 1.7f + number), up = 0.9f * MathF.Sin(now * 0.8f + number * 2.3f);
        var way = new Vector3(MathF.Cos(round) * MathF.Cos(up), MathF.Sin(up), MathF.Sin(round) * MathF.Cos(up));
        end.Position = Object.Position + way * radius;
        arc.Enabled = MathF.Sin(Time.Now * 23 + number * 7) + MathF.Sin(Time.Now * 3.1f + number * 4) > -1.2f;
    }

    protected override void OnDisabled() => arc.Enabled = false;
}
