namespace LastOrders;

/// <summary>Lights everything around for a moment, and then takes its object with it.</summary>
public sealed class Flash : Component
{
    private const float SmokeSeconds = 3;

    public Vector3 colour = Vector3.One;
    public float strength = 3, reach = 20, seconds = 0.1f;

    protected override void OnStart()
    {
        var light = Object.Add(new LightCone { angle = 360, haze = 0, colour = colour, strength = strength, reach = reach });
        Tween.Value(Object, strength, 0, seconds, now => light.strength = now).Ended = () => light.Destroy();
        Object.Destroy(after: SmokeSeconds);
    }
}
