namespace LastOrders.Content;

/// <summary>The named points and boxes that a place's author has set. Their forward axis is the way one looks there.</summary>
public sealed class Markers
{
    private readonly string place;
    private readonly Dictionary<string, SceneObject> byName = [];

    public Markers(string place, SceneObject model)
    {
        this.place = place;
        Collect(model);
    }

    /// <summary>All of a kind, in the order of their numbers: "bottle" gives bottle.0, bottle.1…</summary>
    public SceneObject[] this[string kind] =>
    [
        .. byName.Where(m => m.Key.StartsWith(kind + ".", StringComparison.Ordinal) && int.TryParse(m.Key.AsSpan(kind.Length + 1), out _))
            .OrderBy(m => int.Parse(m.Key.AsSpan(kind.Length + 1))).Select(m => m.Value),
    ];

    public bool Has(string name) => byName.ContainsKey(name);

    public SceneObject One(string name) => byName.TryGetValue(name, out var marker)
        ? marker
        : throw new InvalidDataException($"assets/places/{place}.glb has no 'marker.{name}'. It has: {string.Join(", ", byName.Keys)}.");

    /// <summary>A box that notices who comes in, with what then happens. Where nothing does, it is only a measure.</summary>
    public SceneObject Area(string name, params ReadOnlySpan<Component> parts)
    {
        var marker = One(name);
        var area = new SceneObject(name, parts) { LocalPosition = marker.Position, LocalRotation = marker.Rotation };
        // a tenth of a second: nobody crosses a room in it
        area.Add(new BoxCollider { Size = marker.Scale, IsTrigger = true, LooksEvery = 5, Enabled = parts.Length > 0 });
        return area;
    }

    private void Collect(SceneObject at)
    {
        if (at.Name.StartsWith("marker.", StringComparison.Ordinal)) byName.TryAdd(at.Name["marker.".Length..], at);
        foreach (var child in at.Children) Collect(child);
    }
}
