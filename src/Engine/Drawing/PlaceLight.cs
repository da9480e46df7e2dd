namespace LastOrders.Engine;

/// <summary>The baked light of a place: a map for its walls, probes for everything that moves, and its lamps and haze.</summary>
public sealed class PlaceLight : Component
{
    /// <summary>Below the asset folder, without an ending: "places/SP_ModernBar".</summary>
    public string file = "";

    /// <summary>Colour of the distance, and how much of it a unit of air adds.</summary>
    public Vector3 fog = new(0.016f, 0.010f, 0.009f);

    public float fogDensity = 0.012f;

    public float exposure = 1;

    /// <summary>Give crisp highlights to people and things.</summary>
    public List<Lamp> Lamps { get; } = [];

    protected override void OnEnabled() => World.Current.Views.Light = this;

    protected override void OnDisabled()
    {
        if (World.Current.Views.Light == this) World.Current.Views.Light = null;
    }
}

public readonly record struct Lamp(Vector3 Position, Vector3 Colour, float Radius);
