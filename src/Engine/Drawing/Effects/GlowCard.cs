namespace LastOrders.Engine;

/// <summary>The haze of light around a lamp or a neon tube, along its object's x axis.</summary>
public sealed class GlowCard : Component
{
    public Vector3 colour = new(1, 0.62f, 0.3f);
    public float radius = 2;

    /// <summary>0 is a bulb.</summary>
    public float length;

    /// <summary>Height of the light that falls from a lamp shade; 0 for none.</summary>
    public float cone;

    /// <summary>Hangs above heads: people throw shadows in its light.</summary>
    public bool throwsShadows;

    public float strength = 0.4f;

    protected override void OnEnabled() => World.Current.Views.Glows.Add(this);
    protected override void OnDisabled() => World.Current.Views.Glows.Remove(this);
}
