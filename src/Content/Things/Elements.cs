using static LastOrders.DamageElementReactionTable;

namespace LastOrders.Content;

/// <summary>What one sees when fire, current, water or thorns strike somebody or something.</summary>
internal static class Elements
{
    /// <summary>Things are of what they are made of; everybody and everything else is of none.</summary>
    private const Element Wood = Element.Plant, Metal = Element.Electric, Wet = Element.Water;

    private static readonly Vector4 Hot = new(1, 0.8f, 0.45f, 1), Blue = new(0.6f, 0.78f, 1, 1), Clear = new(0.7f, 0.85f, 0.95f, 0.7f),
        Green = new(0.16f, 0.42f, 0.06f, 1);

    public static DamageElementReactionTable Table() => new()
    {
        ElementInteractions =
        [
            new(Element.Fire, Element.None, new(Catches(1.5f), IsAttached: true), new(Smoke)),
            new(Element.Fire, Wood, new DamageEffect(Catches(3), IsAttached: true)),
            new(Element.Fire, Metal, new DamageEffect(Sparks(Hot))),
            new(Element.Fire, Wet, new DamageEffect(Steam)),
            new(Element.Electric, Element.None, new(Sparks(Blue)), new(Arc(0.7f), IsAttached: true)),
            new(Element.Electric, Wood, new DamageEffect(Smoke)),
            new(Element.Electric, Metal, new(Sparks(Blue)), new(Arc(0.7f), IsAttached: true)),
            new(Element.Electric, Wet, new DamageEffect(Arc(1), IsAttached: true)),
            new(Element.Water, Element.None, new DamageEffect(Drops(16))),
            new(Element.Water, Wood, new DamageEffect(Drops(16))),
            new(Element.Water, Metal, new DamageEffect(Sparks(Blue))),
            new(Element.Water, Wet, new DamageEffect(Drops(60))),
            .. new[] { Element.None, Wood, Metal, Wet }.Select(static met => new Reaction(Element.Plant, met, new DamageEffect(Leaves))),
        ],
    };

    /// <summary>Wood, for as long as a flame touches it and some seconds more. It strikes no harder for that.</summary>
    public static ElementOverrideEffect Burning() => new()
    {
        InteractiveProperties = [Thing.Inflammable], element = Element.Fire, particles = Flames.OnThings, most = 8, canApplyWhileGrabbed = true,
        persistAfterEffectRemoved = true, timeToPersist = 8,
    };

    private static Template Catches(float seconds) =>
        new("catches fire",
            () => new SceneObject("", new BurnSmokeRotation(), new SimpleTimedObjectRemoverLogic { secondsToWaitUntilDestruction = seconds + 0.5f },
            new ParticleSystem
            {
                shape = ParticleShape.Soft, loop = false, duration = seconds, rate = 110, life = (0.25f, 0.5f),
                speed = (0.6f, 1.6f), size = (0.2f, 0.42f), spread = 18, radius = 0.25f, growth = 0.3f, gravity = -0.2f, glows = true,
                startColour = new(1, 0.5f, 0.12f, 0.8f), endColour = new(1, 0.12f, 0.02f, 0),
            }));

    private static readonly Template Smoke =
        Once("smoke", ParticleShape.Smoke, 9, (0.8f, 1.8f), (0.3f, 1.1f), (0.14f, 0.3f), new(0.22f, 0.2f, 0.19f, 0.45f), gravity: -0.08f, growth: 3);
    private static readonly Template Steam =
        Once("steam", ParticleShape.Smoke, 16, (0.5f, 1.3f), (0.6f, 2), (0.15f, 0.35f), new(0.95f, 0.97f, 1, 0.5f), gravity: -0.1f, growth: 3.5f);
    private static readonly Template Leaves =
        Once("leaves", ParticleShape.Shard, 12, (0.7f, 1.5f), (0.8f, 3), (0.06f, 0.13f), Green, gravity: 0.18f, drag: 2.5f);

    private static Template Sparks(Vector4 colour) =>
        Once("sparks", ParticleShape.Spark, 22, (0.12f, 0.45f), (3, 9), (0.02f, 0.045f), colour, gravity: 0.8f, stretch: 0.03f, glows: true);
    private static Template Drops(int number) =>
        Once("drops", ParticleShape.Drop, number, (0.3f, 0.7f), (1.5f, 5), (0.025f, 0.07f), Clear, gravity: 0.9f, stretch: 0.035f);

    /// <summary>Over the struck spot and back, for a moment.</summary>
    private static Template Arc(float wide) => new("arc", () =>
    {
        const float Seconds = 0.3f;
        var arc = new SceneObject("", new SimpleTimedObjectRemoverLogic { secondsToWaitUntilDestruction = Seconds });
        foreach (int side in (int[])[-1, 1])
        {
            var strand = arc.Add(new SceneObject("strand") { LocalPosition = new(side * wide / 2, -side * wide / 4, 0) });
            strand.Add(new SceneObject("end") { LocalPosition = new(-side * wide, side * wide / 2, 0) });
            strand.Add(new LightningConduit { strands = 1, width = 0.035f, strays = 0.25f });
        }
        return arc;
    });

    private static Template Once(string name, ParticleShape shape, int number, (float, float) life, (float, float) speed, (float, float) size,
        Vector4 colour, float gravity, float growth = 1, float drag = 0.6f, float stretch = 0, bool glows = false) =>
        new(name, () => new SceneObject("", new AutoDeleteParticleEmitter(), new ParticleSystem
        {
            shape = shape, loop = false, rate = 0, burst = number, duration = 0.1f, life = life, speed = speed,
            size = size, spread = 180, radius = 0.08f, startColour = colour, endColour = colour with { W = 0 },
            gravity = gravity, growth = growth, drag = drag, stretch = stretch, glows = glows,
        }));
}
