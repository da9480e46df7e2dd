namespace LastOrders;

/// <summary>Lightning from its object to a far end, different every few moments for as long as it is on.</summary>
public sealed class LightningConduit : Component
{
    private const float Changes = 0.045f;   // seconds
    private const int Bends = 9;

    /// <summary>Unset, its object's first child.</summary>
    public SceneObject? end;

    public int strands = 3;
    public float width = 0.07f;

    /// <summary>How far it strays, as a share of its length.</summary>
    public float strays = 0.11f;

    public Vector4 colour = new(0.45f, 0.65f, 1, 1);

    private LineView[] lines = [];
    private float next;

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
        lines = [.. Enumerable.Range(0, strands).Select(i => Object.Add(new LineView { glows = true, startColour = colour, endColour = colour, startWidth = i == 0 ? width : width * 0.4f, endWidth = width * 0.3f }))];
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
        if (Time.Now < next) return;
        next = Time.Now + Changes;
        foreach (var line in lines) Strike(line.Points, Object.Position, end.Position);
    }

    private void Strike(List<Vector3> points, Vector3 from, Vector3 to)
    {
        points.Clear();
        float far = Vector3.Distance(from, to) * strays;
        for (int i = 0; i <= Bends; i++)
        {
            float way = i / (float)Bends, loose = far * MathF.Sin(MathF.PI * way);
            points.Add(Vector3.Lerp(from, to, way) + new Vector3(Whim.Range(-loose, loose), Whim.Range(-loose, loose), Whim.Range(-loose, loose)));
        }
    }
}
