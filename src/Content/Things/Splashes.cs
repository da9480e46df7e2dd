using System.Collections.Concurrent;

namespace LastOrders.Content;

/// <summary>Beer in the air.</summary>
internal static class Splashes
{
    private static readonly uint Ground = Layers.Mask(Layers.Scene, Layers.PropsLayer);

    private static readonly ConcurrentDictionary<Liquid, (Template Pour, Template Burst)> drinks = new();

    /// <summary>Whose mouth it finds has a drink.</summary>
    public static Template Pour(Liquid drink) => Of(drink).Pour;
    public static Template Burst(Liquid drink) => Of(drink).Burst;

    private static (Template Pour, Template Burst) Of(Liquid drink) => drinks.GetOrAdd(drink, static drink =>
    (
        new("Pour", () => new SceneObject("", new ParticleSystem
        {
            playOnStart = false, rate = 110, life = (0.9f, 1), speed = (1, 1.1f), size = (0.085f, 0.1f), spread = 2, gravity = 0.6f, stretch = 0.045f,
            most = 700, diesOnHit = true,
            collidesWith = Ground | Layers.Mask(Layers.PlayerRole, Layers.EnemyRole), liesOn = Ground, lies = 9,
        }, new ParticleRenderer { liquid = drink }, new Stains { shape = DecalShape.Puddle }, new ParticleFoamGenerator(),
            new ParticlePlaneSetter())
        { Tag = "alcoholParticles" }),
        new("Splash", () => new SceneObject("", new ParticleSystemAutoDestroy(), new ParticleSystem
        {
            playOnStart = false, loop = false, rate = 0, burst = 260, duration = 0.1f, life = (0.8f, 1.2f), speed = (0.3f, 5.5f), size = (0.02f, 0.09f),
            spread = 180, radius = 0.22f,
            gravity = 0.8f, drag = 1, stretch = 0.075f, collides = true, diesOnHit = true, collidesWith = Ground, liesOn = Ground, lies = 7,
        }, new ParticleRenderer { liquid = drink }, new Stains { every = 0.09f }, new ParticleFoamGenerator(), new ParticlePlaneSetter()))
    ));

    /// <summary>In the order of <see cref="VomitType"/>.</summary>
    public static readonly Template[] Sick =
        [Vomit("Vomit", new(0.4f, 0.38f, 0.14f), new(0.13f, 0.14f, 0.03f, 0.85f)),
            Vomit("Vomit HotDog", new(0.6f, 0.22f, 0.05f), new(0.2f, 0.07f, 0.02f, 0.85f))];

    /// <summary>What was bitten off and didn't find its way.</summary>
    public static Template Crumbs(Vector3 colour, int number = 14) =>
        new("Crumbs", () => new SceneObject("", new AutoDeleteParticleEmitter(), new ParticleSystem
        {
            shape = ParticleShape.Shard, loop = false, rate = 0, burst = number, duration = 0.1f, life = (0.5f, 1.1f), speed = (0.6f, 2.4f),
            size = (0.03f, 0.08f), spread = 180, radius = 0.1f, gravity = 0.8f, drag = 1,
            startColour = new(colour, 1), endColour = new(colour, 0.8f), collides = true, collidesWith = Layers.Mask(Layers.Scene),
        }));

    /// <summary>Out of a large cake: it lands in blobs, and lies there.</summary>
    public static readonly Template Cream = CreamOf("Cream", 320, (0.6f, 6), 0.6f, every: 0.07f);

    /// <summary>Out of a pie that has met somebody.</summary>
    public static readonly Template DabsOfCream = CreamOf("Dabs", 70, (0.6f, 3.5f), 0.25f, every: 0.3f);

    private static Template CreamOf(string name, int blobs, (float, float) speed, float radius, float every) =>
        new(name, () => new SceneObject("", new ParticleSystemAutoDestroy(), new ParticleSystem
        {
            playOnStart = false, loop = false, rate = 0, burst = blobs, duration = 0.1f, life = (0.9f, 1.3f), speed = speed, size = (0.05f, 0.16f),
            spread = 180, radius = radius,
            gravity = 0.8f, drag = 1, stretch = 0.04f, collides = true, diesOnHit = true, collidesWith = Ground, liesOn = Ground, lies = 20,
        }, new ParticleRenderer { liquid = Liquid.Foam }, new Stains { every = every, colour = new(0.92f, 0.87f, 0.76f, 1) }, new ParticlePlaneSetter()));

    public static readonly Template Sponge = new("Sponge", static () => new SceneObject("", new ParticleSystemAutoDestroy(), new ParticleSystem
    {
        playOnStart = false, shape = ParticleShape.Shard, loop = false, rate = 0, burst = 60, duration = 0.1f, life = (2, 4), speed = (0.6f, 4),
        size = (0.04f, 0.13f), spread = 180, radius = 0.6f, gravity = 0.8f, drag = 1,
        startColour = new(0.62f, 0.34f, 0.15f, 1), endColour = new(0.62f, 0.34f, 0.15f, 0.8f), collides = true, collidesWith = Layers.Mask(Layers.Scene),
    }));

    private static Template Vomit(string name, Vector3 colour, Vector4 stain) => new(name, () => new SceneObject("", new ParticleSystem
    {
        playOnStart = false, loop = false, rate = 95, duration = 1.6f, life = (0.9f, 1), speed = (3.6f, 6.7f), size = (0.045f, 0.135f), spread = 11,
        gravity = 0.8f, stretch = 0.05f,
        collides = true, diesOnHit = true, collidesWith = Ground | Layers.Mask(Layers.EnemyRole, Layers.Character), liesOn = Ground, lies = 20,
    }, new ParticleRenderer { liquid = new(new(3, 3, 20), colour, 30) }, new Stains { colour = stain, every = 0.15f }, new ParticlePlaneSetter()));
}
