namespace LastOrders;

/// <summary>Lightning from its object to a far end, different every few moments for as long as it is on.</summary>
public sealed class LightningConduit : Component
{
    private const float Changes = 0.045f;   // seconds
    private const int Bends = 14;
    private const float Halo = 6;           // times as wide as the bolt in its middle

    /// <summary>Unset, its object's first child.</summary>
    public SceneObject? end;

    public int strands = 3;
    public float width = 0.07f;

    /// <summary>How far it strays, as a share of its length.</summary>
    public float strays = 0.11f;

    public Vector4 colour = new(0.45f, 0.65f, 1, 1);

    /// <summary>It sways like smoke instead of jumping, as under glass.</summary>
    public bool isCalm;

    private LineView[] lines = [];
    private float next, phase;

    /// <summary>Ties an arc to two objects for some seconds.</summary>
    /// <param name="effect">With the far end as its first child.</param>
    public static void Between(Template effect, SceneObject from, SceneObject to, float seconds)
    {
        var (arc, end) = Tie(effect, from, to);
        end?.Destroy(after: seconds);
        arc.Destroy(after: seconds);
    }

    /// <inheritdoc cref="Between"/>
    /// <returns>The arc below the one, its far end below the other: whoever ties it destroys both.</returns>
    public static (SceneObject Arc, SceneObject? End) Tie(Template effect, SceneObject from, SceneObject to)
    {
        var arc = effect.Make(from.Position, from.Rotation, from);
        var end = arc.Children.FirstOrDefault();
        end?.SetParent(to);
        if (end is not null) (end.LocalPosition, end.LocalRotation) = (default, Quaternion.Identity);
        return (arc, end);
    }

    /// <summary>Strikes once.</summary>
    public void Fire(float seconds = 0.4f)
    {
        Enabled = true;
        After(seconds, () => Enabled = false);
    }

    public void Clear()
    {
        foreach (var line in lines) line.Points.Clear();
    }

    protected override void OnCreated()
    {
        end ??= Object.Children.FirstOrDefault();
        phase = Whim.Range(0, 100);
        lines = [.. Enumerable.Range(0, strands).SelectMany(i => (LineView[])[Line(i == 0 ? 1 : 0.4f, 1), Line(i == 0 ? Halo : Halo * 0.6f, 0.22f)])];
    }

    private LineView Line(float wide, float strength)
    {
        var faint = colour with { W = colour.W * strength };
        return Object.Add(new LineView
        {
            glows = true, startColour = faint, endColour = faint, startWidth = width * wide, endWidth = width * MathF.Max(wide * 0.5f, 0.3f),
        });
    }

    protected override void OnEnabled() => next = 0;
    protected override void OnDisabled() => Clear();

    protected override void OnLateFrame()
    {
        if (!end.Exists() || !end.IsActive)
        {
            Clear();
            return;
        }
        if (isCalm ? lines[0].Points.Count > 0 && !Sight.IsInView(Object.Position) : Time.Now < next) return; // what only sways does so where somebody looks
        next = Time.Now + Changes;
        for (int i = 0; i < lines.Length; i += 2)
        {
            Strike(lines[i].Points, Object.Position, end.Position, i);
            lines[i + 1].Points.Clear();
            lines[i + 1].Points.AddRange(lines[i].Points);
        }
    }

    private void Strike(List<Vector3> points, Vector3 from, Vector3 to, int strand)
    {
        points.Clear();
        float far = Vector3.Distance(from, to) * strays;
        for (int i = 0; i <= Bends; i++)
        {
            float way = i / (float)Bends, loose = far * MathF.Sin(MathF.PI * way);
            var aside = isCalm ? Sway(way, strand + phase) : new Vector3(Whim.Range(-1, 1), Whim.Range(-1, 1), Whim.Range(-1, 1));
            points.Add(Vector3.Lerp(from, to, way) + aside * loose);
        }
    }

    private static Vector3 Sway(float way, float phase)
    {
        float now = Time.Now * 3 + phase * 1.7f;
        return new(MathF.Sin(way * 7 - now * 2.1f) + 0.4f * MathF.Sin(way * 19 + now * 5), MathF.Sin(way * 6 + now * 1.6f),
            MathF.Cos(way * 8 - now * 1.9f) + 0.4f * MathF.Sin(way * 17 - now * 4));
    }
}
