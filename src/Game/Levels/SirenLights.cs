namespace LastOrders;

/// <summary>Blue and red in turn, over the street, the walls and everybody's faces.</summary>
public sealed class SirenLights : Component
{
    private const float Turn = 0.36f; // seconds for each colour

    public SceneObject? blue, red;

    private readonly List<(LightCone Light, GlowCard Glow)> lamps = [];

    protected override void OnStart()
    {
        Light(blue, new(0.15f, 0.3f, 1));
        Light(red, new(1, 0.08f, 0.05f));
    }

    protected override void OnFrame()
    {
        float way = Time.Now / Turn;
        for (int i = 0; i < lamps.Count; i++)
        {
            float shine = (int)way % 2 == i ? MathF.Sin(way % 1 * MathF.PI) : 0;
            (lamps[i].Light.strength, lamps[i].Glow.strength) = (shine * 3, shine * 1.4f);
        }
    }

    private void Light(SceneObject? dome, Vector3 colour)
    {
        if (dome is null) return;
        var light = new LightCone { colour = colour, angle = 360, reach = 45, haze = 0 };
        var glow = new GlowCard { colour = colour, radius = 3.5f };
        dome.Add(new SceneObject("siren", light, glow) { LocalPosition = new(0, 0.8f, 0) });
        lamps.Add((light, glow));
    }
}

/// <summary>A lamp that turns: over walls and faces, twice in three seconds.</summary>
public sealed class PoliceCarLightRotation : Component
{
    private const float Speed = 180; // degrees a second

    protected override void OnFrame() => Object.LocalRotation *= Yaw.Turn(float.DegreesToRadians(Speed * Time.Delta));
}
