namespace LastOrders.Engine;

/// <summary>
/// Light that moves, along its object's forward axis: a torch, a lighter, the flash of a shot. Nothing of it is baked, so it
/// lights walls, people and things by itself, without shadows. The nearest four count.
/// </summary>
public sealed class LightCone : Component
{
    public Vector3 colour = new(1, 0.9f, 0.75f);

    /// <summary>1 lights a wall at half its reach as a lamp of the room does; 0 is out.</summary>
    public float strength = 1.5f;

    /// <summary>Beyond that many units it is dark.</summary>
    public float reach = 20;

    /// <summary>Degrees from edge to edge; 360 shines all around.</summary>
    public float angle = 40;

    /// <summary>How much of the cone shows in the air; 0 for none.</summary>
    public float haze = 0.35f;

    protected override void OnEnabled() => World.Current.Views.Cones.Add(this);
    protected override void OnDisabled() => World.Current.Views.Cones.Remove(this);
}
