namespace LastOrders.Content;

/// <summary>Fire, and where something has just vanished.</summary>
internal static class Flames
{
    public static readonly Template Small = new("flame", static () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Soft, rate = 40, life = (0.18f, 0.32f), speed = (0.35f, 0.6f), size = (0.07f, 0.1f), spread = 6, growth = 0.25f, gravity = -0.05f,
        glows = true,
        startColour = new(1, 0.62f, 0.18f, 0.9f), endColour = new(1, 0.2f, 0.02f, 0),
    })
    { LocalRotation = Up });

    public static readonly Template Large = new("fire", static () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Soft, rate = 120, life = (0.4f, 0.9f), speed = (0.8f, 2.4f), size = (0.25f, 0.5f), spread = 12, radius = 0.4f, growth = 0.25f,
        gravity = -0.15f, glows = true,
        startColour = new(1, 0.5f, 0.13f, 0.7f), endColour = new(1, 0.1f, 0.01f, 0),
    })
    { LocalRotation = Up });

    /// <summary>From end to end of what burns, and smoke above it.</summary>
    public static readonly Template OnThings = new("burning", static () =>
    {
        var fire = new SceneObject("", new BurnSmokeRotation(), new ParticleSystem
        {
            shape = ParticleShape.Soft, rate = 190, life = (0.25f, 0.55f), speed = (0.6f, 1.8f), size = (0.24f, 0.46f), spread = 20, growth = 0.3f,
            gravity = -0.2f, glows = true,
            startColour = new(1, 0.5f, 0.12f, 0.8f), endColour = new(1, 0.12f, 0.02f, 0),
        }, new LightCone { angle = 360, haze = 0, colour = new(1, 0.55f, 0.2f), strength = 0.8f, reach = 7 });
        fire.Add(new SceneObject("smoke", new ParticleSystem
        {
            shape = ParticleShape.Smoke, rate = 7, life = (0.8f, 1.6f), speed = (0.8f, 1.6f), size = (0.14f, 0.26f), spread = 16, growth = 3, gravity = -0.06f,
            startColour = new(0.16f, 0.15f, 0.14f, 0.35f), endColour = new(0.3f, 0.3f, 0.3f, 0),
        }));
        return fire;
    });

    public static readonly Template Puff = new("puff", static () => new SceneObject("", new AutoDeleteParticleEmitter(), new ParticleSystem
    {
        shape = ParticleShape.Smoke, loop = false, rate = 0, burst = 26, duration = 0.1f, life = (0.4f, 1.1f), speed = (1, 4), size = (0.25f, 0.6f),
        spread = 180, growth = 2, drag = 3,
        startColour = new(0.92f, 0.9f, 0.88f, 0.7f), endColour = new(0.9f, 0.88f, 0.86f, 0),
    }));

    /// <summary>Rolls out from below whatever comes down there; it waits until it is switched on.</summary>
    public static SceneObject DustCloud(Vector3 middle)
    {
        var dust = new SceneObject("dust", new ParticleSystem
        {
            shape = ParticleShape.Smoke, loop = false, rate = 40, burst = 50, duration = 1.2f, life = (1.2f, 2.8f), speed = (1.5f, 5), size = (0.5f, 1.2f),
            spread = 88, radius = 2.2f, growth = 2.6f, drag = 1.6f,
            startColour = new(0.62f, 0.55f, 0.46f, 0.4f), endColour = new(0.6f, 0.54f, 0.46f, 0),
        })
        { LocalPosition = middle with { Y = 0.2f }, LocalRotation = Up };
        dust.SetActive(false);
        return dust;
    }

    /// <summary>Falls for a moment from where a board has hung.</summary>
    public static ParticleSystem Trickle(SceneObject from, Vector3 at)
    {
        var dust = new ParticleSystem
        {
            shape = ParticleShape.Smoke, playOnStart = false, loop = false, rate = 30, burst = 12, duration = 0.9f, life = (0.6f, 1.4f), speed = (0.1f, 0.7f),
            size = (0.12f, 0.3f), spread = 180, radius = 1.6f, growth = 2.2f,
            gravity = 0.12f, startColour = new(0.6f, 0.5f, 0.38f, 0.45f), endColour = new(0.6f, 0.52f, 0.42f, 0),
        };
        from.Add(new SceneObject("dust", dust) { LocalPosition = at });
        return dust;
    }

    /// <summary>They love a lit sign, as long as nobody strikes it.</summary>
    /// <param name="size">Of the sign, which stands on its object.</param>
    public static ParticleSystem Moths(SceneObject sign, Vector3 size)
    {
        var moths = new ParticleSystem
        {
            glows = true, playOnStart = false, rate = 2.5f, most = 12, life = (2.5f, 5), speed = (0.3f, 1.1f), size = (0.05f, 0.09f), spread = 180,
            radius = size.X * 0.4f, drag = 0.2f,
            startColour = new(0.9f, 0.8f, 0.7f, 0.7f), endColour = new(0.9f, 0.7f, 0.6f, 0),
        };
        sign.Add(new SceneObject("moths", moths) { LocalPosition = new(0, size.Y / 2, 0.3f) });
        return moths;
    }

    private static Quaternion Up => Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2);
}
