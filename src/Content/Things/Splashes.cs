namespace LastOrders.Content;

/// <summary>Beer in the air.</summary>
internal static class Splashes
{
    private static readonly Vector4 Beer = new(0.9f, 0.66f, 0.28f, 0.75f), Gone = new(0.95f, 0.7f, 0.3f, 0);

    /// <summary>Whose mouth it finds has a drink.</summary>
    public static readonly Template Pour = new("Pour", static () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Drop, playOnStart = false, rate = 90, life = (0.5f, 0.7f), speed = (0.8f, 1.2f), size = (0.05f, 0.09f), spread = 5,
        gravity = 0.6f, stretch = 0.06f, startColour = Beer, endColour = Beer, diesOnHit = true,
        collidesWith = Layers.Mask(Layers.PlayerRole, Layers.EnemyRole, Layers.Scene),
    }, new Stains { shape = DecalShape.Puddle }) { Tag = "alcoholParticles" });

    public static readonly Template Burst = new("Splash", static () => new SceneObject("", new ParticleSystemAutoDestroy(), new ParticleSystem
    {
        shape = ParticleShape.Drop, playOnStart = false, loop = false, rate = 0, burst = 110, duration = 0.1f, life = (0.4f, 0.9f), speed = (1, 6.5f),
        size = (0.02f, 0.08f), spread = 180, gravity = 0.8f, drag = 1, stretch = 0.05f, startColour = Beer, endColour = Gone,
    }, new Stains { every = 0.05f }));

    /// <summary>In the order of <see cref="VomitType"/>.</summary>
    public static readonly Template[] Sick = [Vomit("Vomit", new(0.4f, 0.42f, 0.1f, 1), new(0.13f, 0.14f, 0.03f, 0.85f)), Vomit("Vomit HotDog", new(0.5f, 0.17f, 0.04f, 1), new(0.2f, 0.07f, 0.02f, 0.85f))];

    /// <summary>What was bitten off and didn't find its way.</summary>
    public static Template Crumbs(Vector3 colour, int number = 14) => new("Crumbs", () => new SceneObject("", new AutoDeleteParticleEmitter(), new ParticleSystem
    {
        shape = ParticleShape.Shard, loop = false, rate = 0, burst = number, duration = 0.1f, life = (0.5f, 1.1f), speed = (0.6f, 2.4f), size = (0.03f, 0.08f), spread = 180, radius = 0.1f,
        gravity = 0.8f, drag = 1, startColour = new(colour, 1), endColour = new(colour, 0.8f), collides = true, collidesWith = Layers.Mask(Layers.Scene),
    }));

    private static Template Vomit(string name, Vector4 colour, Vector4 stain) => new(name, () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Drop, playOnStart = false, loop = false, rate = 120, duration = 1.6f, life = (0.6f, 1), speed = (3, 5), size = (0.08f, 0.2f),
        spread = 12, gravity = 0.7f, stretch = 0.05f, startColour = colour, endColour = colour * 0.85f,
        collides = true, diesOnHit = true, collidesWith = Layers.Mask(Layers.EnemyRole, Layers.Character, Layers.Scene),
    }, new Stains { colour = stain, every = 0.15f }));
}
