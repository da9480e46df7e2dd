namespace LastOrders.Engine;

/// <summary>The haze of light around a lamp or a neon tube, along its object's x axis.</summary>
public sealed class GlowCard : Component
{
    public Vector3 colour = new(1, 0.62f, 0.3f);
    public float radius = 2;

    /// <summary>0 is a bulb.</summary>
    public float length;

    /// <summary>Units that the haze of a bulb is drawn before it: on a table, half of it would sink into the top.</summary>
    public float before;

    /// <summary>Height of the light that falls from a lamp shade; 0 for none.</summary>
    public float cone;

    /// <summary>Hangs above heads: people throw shadows in its light.</summary>
    public bool throwsShadows;

    public float strength = 0.4f;

    protected override void OnEnabled() => World.Current.Views.Glows.Add(this);
    protected override void OnDisabled() => World.Current.Views.Glows.Remove(this);
}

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

/// <summary>
/// A coloured glass before the whole picture: fades, damage, magic. Its alpha is its strength: 0 changes nothing, opaque
/// black hides all, opaque red leaves only what is red. Several lie on top of each other.
/// </summary>
public sealed class ScreenTint : Component
{
    public Vector4 Colour { get; set; }

    protected override void OnEnabled() => World.Current.Views.Tints.Add(this);
    protected override void OnDisabled() => World.Current.Views.Tints.Remove(this);
}
