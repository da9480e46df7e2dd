namespace LastOrders;

/// <summary>Leaves its marks where a thing was smashed: stains, cracks, dust.</summary>
public sealed class InstantiateOnExplode : Component
{
    private const float Reach = 999;

    public Template[] templates = [];

    /// <summary>How far off the surface they lie.</summary>
    public float adjust;

    /// <summary>What can be marked.</summary>
    public uint layerMask = Layers.Mask(Layers.Scene);

    protected override void OnStart() => Get<ExploderObject>()!.OnExplodeWithInfo += Leave;

    private void Leave(Contact contact)
    {
        var from = Object.GetBelow<Collider>()?.Bounds.Center ?? Object.Position;     // its foot may be in the floor already
        foreach (var template in templates)
        {
            if (!Physics.Ray(from, contact.Point - from, Reach, out var hit, layerMask)) continue;
            var mark = template.Make(contact.Point, Rotations.Facing(hit.Normal));
            mark.Position += mark.Forward * adjust;
            if (mark.Get<ParticleSystem>() is { } effect) mark.Destroy(after: effect.duration * 2);
        }
    }
}
