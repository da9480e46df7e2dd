namespace LastOrders.Content;

/// <summary>Lit at a candle, a lighter, a flare, or at each other.</summary>
public static class Fireworks
{
    private const float CatchesAt = 0.6f;   // units from a flame: nobody aims better with a cracker in his fist

    private static readonly (string, string) unlit = ("ID_HINT_FUSE", "It needs a flame at its fuse.");

    private static readonly Template crackerBang = Blasts.Bang("CrackerBang", 1, new(1, 0.45f, 0.12f, 1)),
        rocketBang = Blasts.Bang("RocketBang", 1.2f, new(0.3f, 0.6f, 1, 1)),
        ballBang = Blasts.Bang("BallBang", 0.45f, new(1, 0.3f, 0.75f, 1)), grenadeBang = Blasts.Bang("GrenadeBang", 1.6f, new(1, 0.5f, 0.15f, 1));

    /// <summary>Three seconds after it has been lit it clears the table it stands on.</summary>
    public static readonly Template Firecracker = new Thing("Firecracker", 0.4f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Secret = unlit, BreaksAt = 60, Hurt = 4,
        Logic = static () => new Explosive { bang = crackerBang, explodeSoundClip = Bangs.Cracker },
        Parts = static it =>
        {
            Range(it, radius: 5, force: 230);
            return [new Firework { type = FireworksType.Firecracker, burnParticles = Burning(it), burnClip = Bangs.Fuse }];
        },
    };

    /// <summary>Flies where it points when its fuse has burnt down.</summary>
    public static readonly Template BottleRocket = new Thing("BottleRocket", 0.5f, Stuff.Soft)
    {
        Use = ItemUse.Aim, Secret = unlit, BreaksAt = 60, Hurt = 4,
        Logic = static () => new Explosive { bang = rocketBang, explodeSoundClip = Bangs.Cracker },
        Parts = static it =>
        {
            Range(it, radius: 5, force: 200);
            var flame = new ParticleSystem
            {
                shape = ParticleShape.Spark, playOnStart = false, rate = 260, life = (0.1f, 0.45f), speed = (3, 9), size = (0.06f, 0.18f), spread = 10,
                drag = 1, glows = true, stretch = 0.03f,
                startColour = new(1, 0.8f, 0.4f, 1), endColour = new(1, 0.25f, 0.05f, 0),
            };
            it.Below("marker.thrust")!.Add(new SceneObject("thrust", flame));
            return [new Firework
            {
                type = FireworksType.Rocket, burnParticles = Burning(it), shootParticles = flame, burnClip = Bangs.Fuse, shootClip = Bangs.Whistle,
            }];
        },
    };

    private static readonly Template ballRange =
        new("ball", static () => new SceneObject("", new SphereCollider { Radius = 2.6f, Enabled = false }, new ExploderRange { force = 130 }));

    /// <summary>Ten balls, each with a bang of its own.</summary>
    public static readonly Template RomanCandle = new Thing("RomanCandle", 0.6f, Stuff.Soft)
    {
        Use = ItemUse.Aim, Secret = unlit, BreaksAt = 60, Hurt = 4,
        Parts = static it =>
        {
            var balls = new ParticleSystem
            {
                shape = ParticleShape.Soft, playOnStart = false, rate = 1.6f, life = (1.6f, 1.7f), speed = (19, 21), size = (0.9f, 1.1f), spread = 1.5f,
                gravity = 0.25f, glows = true,
                collides = true, bounce = 0, collidesWith = Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.EnemyRole, Layers.Character),
                startColour = new(1, 0.45f, 0.8f, 1), endColour = new(1, 0.7f, 0.3f, 1),
            };
            it.Below("marker.muzzle")!.Add(new SceneObject("balls", balls));
            return
            [
                new Firework
                {
                    type = FireworksType.RomanCandle, burnParticles = Burning(it), shootParticles = balls, burnClip = Bangs.Fuse, shootClip = Bangs.Pop,
                    explodClip = Bangs.Ball,
                    explodeRangePrefeb = ballRange, explosion = ballBang,
                },
            ];
        },
    };

    /// <summary>Sparks where the pin was, and a curl of smoke.</summary>
    private static readonly Template fuse = new("fuse", static () =>
    {
        var sparks = new SceneObject("", new AutoDeleteParticleEmitter(),
            Blasts.Once(ParticleShape.Spark, 14, (0.1f, 0.35f), (1.5f, 5), (0.015f, 0.035f), 70, new(1, 0.85f, 0.5f, 1), new(1, 0.35f, 0.05f, 0), glows: true,
                gravity: 0.6f, stretch: 0.03f));
        sparks.Add(new SceneObject("smoke",
            Blasts.Once(ParticleShape.Smoke, 7, (0.8f, 1.6f), (0.2f, 0.7f), (0.08f, 0.18f), 20, new(0.85f, 0.85f, 0.85f, 0.5f), new(0.9f, 0.9f, 0.9f, 0),
                drag: 0.5f, gravity: -0.05f)));
        return sparks;
    });

    private static readonly Template splinter = new Thing("Pellet", 0.15f, Stuff.Metal) { Hurt = 32, Logic = static () => new Shrapnel() };

    /// <summary>The pin is for the free hand.</summary>
    public static readonly Template Grenade = new Thing("Grenade", 0.9f, Stuff.Metal)
    {
        Use = ItemUse.Throw, BreaksAt = 4, Punch = 4, Hurt = 10,
        Logic = static () => new GrenadeController
        {
            bang = grenadeBang, splinter = splinter, splinters = 40, explodeSoundClip = Bangs.Grenade, pinSound = Bangs.Pin, pinParticles = fuse,
        },
        Parts = static it =>
        {
            Range(it, radius: 8, force: 290);
            return [];
        },
    };

    /// <summary>Its flame lights whatever it touches.</summary>
    public static readonly Template StormLighter = new Thing("StormLighter", 0.4f, Stuff.Metal)
    {
        Use = ItemUse.Touch, Hurt = 8,
        Parts = static it =>
        {
            var fire = it.Below("part.flame")!;
            fire.Add(new SceneObject("flame", new SphereCollider { Radius = 0.16f, IsTrigger = true }, new Flame(), new SimpleTriggerCollisionHurtLogic(),
                new LightCone { angle = 360, haze = 0, colour = new(1, 0.6f, 0.25f), strength = 0.8f, reach = 9 }));
            Flames.Small.Make(fire);
            return [new StormLighter { fire = fire, open = Bangs.LidOpen, close = Bangs.LidClosed, light = Bangs.Lit }];
        },
    };

    public static readonly Template Flashlight = new Thing("Flashlight", 1.4f, Stuff.Metal)
    {
        Use = ItemUse.Aim, Punch = 7, Hurt = 14,
        Parts = static it =>
        {
            var light = it.Below("marker.light")!.Add(new SceneObject("beam",
                new LightCone { angle = 38, colour = new(1, 0.93f, 0.78f), strength = 2.6f, reach = 34 }));
            return [new FlashLight { lighting = light, click = Bangs.Click }];
        },
    };

    private static void Range(SceneObject it, float radius, float force) =>
        it.Add(new SceneObject("blast", new SphereCollider { Radius = radius, Enabled = false }, new ExploderRange { force = force })
        {
            Layer = Layers.TouchPoint,
        });

    private static ParticleSystem Burning(SceneObject it)
    {
        var sparks = new ParticleSystem
        {
            shape = ParticleShape.Spark, playOnStart = false, rate = 90, life = (0.08f, 0.3f), speed = (1, 4), size = (0.02f, 0.06f), spread = 70,
            gravity = 0.4f, glows = true, stretch = 0.03f,
            startColour = new(1, 0.85f, 0.5f, 1), endColour = new(1, 0.3f, 0.05f, 0),
        };
        it.Below("marker.fuse")!.Add(new SceneObject("fuse", sparks, new SphereCollider { Radius = CatchesAt, IsTrigger = true })
        {
            Layer = Layers.TouchPoint,
        });
        return sparks;
    }
}
