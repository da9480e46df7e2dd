namespace LastOrders.Content;

/// <summary>Muzzle flashes, what shots tear off, and what goes off with a bang.</summary>
internal static class Blasts
{
    private static readonly Vector4 Grey = new(0.75f, 0.73f, 0.7f, 0.45f), Gone = new(0.8f, 0.78f, 0.75f, 0);

    /// <summary>Fire, smoke, an empty case, and light on the walls for a moment.</summary>
    public static readonly Template MuzzleFlash = new("MuzzleFlash", static () => With(new SceneObject("",
        Once(ParticleShape.Spark, 14, (0.03f, 0.09f), (4, 16), (0.10f, 0.34f), 16, new(1, 0.85f, 0.45f, 1), new(1, 0.35f, 0.05f, 0), glows: true,
            stretch: 0.03f),
        new Flash { colour = new(1, 0.72f, 0.35f), strength = 2.2f, reach = 16, seconds = 0.09f }),
        Smoke(9, (0.5f, 1.1f), (1, 4), (0.10f, 0.22f), 14, Grey, Gone), Case));

    public static readonly Template PuffOfAir = new("PuffOfAir", static () => Smoke(6, (0.2f, 0.5f), (2, 5), (0.05f, 0.12f), 12, Grey with { W = 0.3f }, Gone));

    public static readonly Template Mist =
        new("Mist", static () => Smoke(26, (0.3f, 0.8f), (5, 10), (0.04f, 0.10f), 14, new(0.85f, 0.95f, 1, 0.4f), new(0.85f, 0.95f, 1, 0)));

    /// <summary>Air that bursts: at the tip of a whip.</summary>
    public static readonly Template Crack = new("Crack", static () => With(new SceneObject("",
        Once(ParticleShape.Star, 1, (0.08f, 0.1f), (0, 0), (0.9f, 1.1f), 0, new(0.95f, 0.97f, 1, 1), new(0.7f, 0.8f, 1, 0), glows: true),
        new AutoDeleteParticleEmitter()),
        new SceneObject("ring",
            Growing(Once(ParticleShape.Ring, 1, (0.18f, 0.18f), (0, 0), (0.25f, 0.25f), 0, new(0.8f, 0.9f, 1, 0.6f), new(0.7f, 0.8f, 1, 0), glows: true), 7)),
        Smoke(7, (0.25f, 0.5f), (1, 3), (0.12f, 0.25f), 180, new(0.9f, 0.88f, 0.85f, 0.35f), new(0.9f, 0.88f, 0.85f, 0))));

    /// <summary>Whiter than anything else in the room.</summary>
    public static readonly Template FlashBulb = new("FlashBulb", static () => new SceneObject("",
        Once(ParticleShape.Star, 3, (0.08f, 0.18f), (0, 0.1f), (1.4f, 2.6f), 10, new(1, 1, 1, 1), new(0.7f, 0.85f, 1, 0), glows: true),
        new Flash { colour = new(0.85f, 0.93f, 1), strength = 9, reach = 40, seconds = 0.35f }));

    private static readonly Template dust = Debris("Dust", ParticleShape.Smoke, 12, new(0.72f, 0.68f, 0.62f, 0.7f), grows: 3);
    private static readonly Template splinters = Debris("Splinters", ParticleShape.Shard, 16, new(0.62f, 0.40f, 0.2f, 1));
    private static readonly Template shards = Debris("Shards", ParticleShape.Shard, 16, new(0.8f, 0.92f, 0.95f, 0.7f));
    private static readonly Template sparks = new("Sparks", static () => new SceneObject("",
        Once(ParticleShape.Spark, 22, (0.12f, 0.45f), (4, 14), (0.02f, 0.05f), 60, new(1, 0.85f, 0.5f, 1), new(1, 0.3f, 0.05f, 0), glows: true, gravity: 0.8f,
            stretch: 0.03f),
        new AutoDeleteParticleEmitter()));

    /// <summary>What flies off a surface that is shot at.</summary>
    public static Template Impact(Surface of) =>
        of == Stuff.Metal.Surface ? sparks : of == Stuff.Wood.Surface ? splinters : of == Stuff.Glass.Surface ? shards : dust;

    /// <summary>The ball of fire, its smoke, and the light of it.</summary>
    public static Template Bang(string name, float size, Vector4 colour) => new(name, () => With(new SceneObject("",
        Once(ParticleShape.Soft, 26, (0.12f, 0.4f), (1 * size, 9 * size), (0.5f * size, 1.3f * size), 180, new(1, 0.82f, 0.5f, 1), colour with { W = 0 },
            glows: true, drag: 5),
        new Flash { colour = new(colour.X, colour.Y, colour.Z), strength = 6, reach = 14 + 14 * size, seconds = 0.35f }),
        new SceneObject("stars", Once(ParticleShape.Spark, 90, (0.3f, 1.1f), (6 * size, 22 * size), (0.04f, 0.12f), 180,
            colour, colour with { W = 0 }, glows: true, drag: 2.5f, gravity: 0.5f, stretch: 0.04f)),
        Smoke(34, (0.9f, 2.4f), (1, 6 * size), (0.5f * size, 1.2f * size), 180, new(0.3f, 0.27f, 0.25f, 0.65f), new(0.45f, 0.42f, 0.4f, 0))));

    /// <summary>What there is in balls and bombs: each has one of them.</summary>
    public static readonly Vector4[] Paints =
        [new(0.95f, 0.08f, 0.3f, 1), new(0.05f, 0.55f, 0.95f, 1), new(0.35f, 0.85f, 0.05f, 1), new(1, 0.6f, 0.02f, 1), new(0.55f, 0.1f, 0.8f, 1)];

    /// <summary>Its splash, for a ball of paint.</summary>
    public static Template Paint(Vector4 colour) => new("Paint", () => new SceneObject("",
        Once(ParticleShape.Drop, 34, (0.3f, 0.7f), (2, 8), (0.03f, 0.10f), 75, colour, colour, gravity: 0.9f, stretch: 0.03f),
            new AutoDeleteParticleEmitter()));

    /// <summary>Out of a can: thick enough for the eye to follow it from the nozzle to a face.</summary>
    public static ParticleSystem Spray(Vector4 colour) => new()
    {
        shape = ParticleShape.Smoke, playOnStart = false, rate = 300, life = (0.3f, 0.5f), speed = (10, 13), size = (0.07f, 0.11f), spread = 4, growth = 4,
        drag = 1.3f, startColour = colour, endColour = colour with { W = 0 },
    };

    public static ParticleSystem Once(ParticleShape shape, int burst, (float, float) life, (float, float) speed, (float, float) size, float spread,
        Vector4 from, Vector4 to,
        bool glows = false, float drag = 0, float gravity = 0, float stretch = 0) => new()
        {
            shape = shape, loop = false, rate = 0, duration = 0.05f, burst = burst, life = life, speed = speed, size = size, spread = spread,
            startColour = from, endColour = to,
            glows = glows, drag = drag, gravity = gravity, stretch = stretch,
        };

    private static SceneObject With(SceneObject whole, params ReadOnlySpan<SceneObject> parts)
    {
        foreach (var part in parts) whole.Add(part);
        return whole;
    }

    private static SceneObject Smoke(int count, (float, float) life, (float, float) speed, (float, float) size, float spread, Vector4 from, Vector4 to) =>
        new("smoke", Growing(Once(ParticleShape.Smoke, count, life, speed, size, spread, from, to, drag: 3), 3.5f), new AutoDeleteParticleEmitter());

    private static ParticleSystem Growing(ParticleSystem effect, float growth)
    {
        effect.growth = growth;
        return effect;
    }

    private static SceneObject Case
    {
        get
        {
            var brass = Once(ParticleShape.Shard, 1, (1.2f, 1.6f), (3, 4.5f), (0.07f, 0.08f), 12, new(0.9f, 0.62f, 0.2f, 1), new(0.9f, 0.62f, 0.2f, 1),
                gravity: 1);
            (brass.collides, brass.collidesWith, brass.bounce) = (true, Layers.Mask(Layers.Scene), 0.4f);
            return new SceneObject("case", brass) { LocalRotation = Quaternion.CreateFromYawPitchRoll(1.3f, -0.9f, 0) };
        }
    }

    private static Template Debris(string name, ParticleShape shape, int count, Vector4 colour, float grows = 1) => new(name, () =>
    {
        var bits = Once(shape, count, (0.3f, 0.9f), (1, 6), (0.05f, 0.14f), 50, colour, colour with { W = 0 },
            drag: shape == ParticleShape.Smoke ? 3 : 0.5f, gravity: shape == ParticleShape.Smoke ? 0 : 0.8f);
        bits.growth = grows;
        return new SceneObject("", bits, new AutoDeleteParticleEmitter());
    });
}
