namespace LastOrders.Content;

/// <summary>Honest tools in the wrong hands. They run as long as the button is down, and burn out when that is too long.</summary>
public static class Motors
{
    private static readonly Material dust = new("dust ring") { Colour = new(0.85f, 0.78f, 0.66f, 1), IsGlass = true, Roughness = 1 };

    /// <summary>Nobody sees it, everybody feels it.</summary>
    private static readonly Template bite = new("Bite", static () =>
        new SceneObject("", new SphereCollider { Radius = 0.12f }, new RigidBody { UseGravity = false }, new ProjectileBehavior { lifetime = 0.12f })
        {
            Layer = Layers.PropsLayer,
        });

    public static readonly Template WeedWhacker = new Thing("WeedWhacker", 3, Stuff.Metal)
    {
        Use = ItemUse.Run, Punch = 4, Hurt = 14,
        Parts = static it =>
        {
            var (one, two) = (Ring(it), Ring(it));
            Run(it, new(1.1f, 0.4f, 1.2f), new WeedWhackerLogic { rotorObject = it.Below("part.rotor"), dustShockwaveOne = one, dustShockwaveTwo = two },
                "Whacker", 165, 0.25f, new(0.4f, 0.55f, 0.15f, 1));
            return [];
        },
    };

    public static readonly Template HedgeTrimmer = new Thing("HedgeTrimmer", 3, Stuff.Metal)
    {
        Use = ItemUse.Run, Punch = 4, Hurt = 14,
        Parts = static it =>
        {
            var breaks = new BreakThingsOnCollision { minHitForce = 0.2f };
            // it is for hedges
            Run(it, new(0.5f, 0.35f, 1.1f), new HedgeTrimmerLogic { blade = it.Below("part.blade"), bt = breaks }, "Trimmer", 105, 0.5f,
                new(0.25f, 0.2f, 0.16f, 1), costs: 5);
            return [breaks];
        },
    };

    /// <summary>Ten seconds, and whoever was rough is smooth.</summary>
    public static readonly Template BeltSander = new Thing("BeltSander", 3.5f, Stuff.Metal)
    {
        Use = ItemUse.Run, Punch = 4, Hurt = 16,
        Parts = static it =>
        {
            Run(it, new(0.5f, 0.5f, 1.2f), new BeltSanderLogic { usageDuration = 10, rollers = [it.Below("part.roller.1")!, it.Below("part.roller.2")!] },
                "Sander", 240, 0.2f, new(0.75f, 0.6f, 0.4f, 1));
            return [];
        },
    };

    /// <summary>Manners, and a breeze that takes hats.</summary>
    public static readonly Template HandFan = new Thing("HandFan", 0.4f, Stuff.Soft)
    {
        Punch = 1,
        Parts = static it =>
        {
            var wind = new ParticleSystem
            {
                shape = ParticleShape.Smoke, playOnStart = false, rate = 26, life = (0.3f, 0.6f), speed = (6, 10), size = (0.08f, 0.2f), spread = 24,
                radius = 0.3f, growth = 4, drag = 1.5f,
                startColour = new(1, 1, 1, 0), endColour = new(1, 1, 1, 0),
            };
            var gust = new ParticleSystem
            {
                playOnStart = false, rate = 40, life = (0.4f, 0.5f), speed = (11, 14), size = (0, 0), spread = 16, startColour = default, endColour = default,
                collides = true, diesOnHit = true, collidesWith = Layers.Mask(Layers.PropsLayer, Layers.EnemyRole, Layers.Debris, Layers.WornHats),
            };
            var muzzle = it.Below("marker.muzzle")!;
            muzzle.Add(new SceneObject("wind", wind));
            muzzle.Add(new SceneObject("gust", gust, new HandFanController { windParticleSystem = wind, rb = it.Get<RigidBody>() }));
            return [];
        },
    };

    /// <summary>The part that all motors have in common: a volume before the muzzle, what flies out of it, and how it sounds.</summary>
    /// <param name="reach">Of the volume.</param>
    /// <param name="hertz">Of the motor.</param>
    /// <param name="every">Seconds from bite to bite.</param>
    private static void Run(SceneObject it, Vector3 reach, PowerTool tool, string name, double hertz, float every, Vector4 chips, float costs = 10)
    {
        var muzzle = it.Below("marker.muzzle")!;
        (tool.startAudioClip, tool.idleAudioClip, tool.hitAudioClip, tool.hitPropAudioClip, tool.stopAudioClip) =
            (Whirr(name + "Start", hertz, 0.35, 1), Hum(name + "Idle", hertz, 0.4, -20),
                Hum(name + "Cuts", hertz * 0.78, 1.3, -14), Hum(name + "Grinds", hertz * 0.7, 2, -14), Whirr(name + "Stop", hertz, 1, 0.2));
        (tool.idleParticle, tool.hitParticle, tool.hitPropParticle) =
            (Flying(chips with { W = 0.5f }, 14), Flying(new(0.95f, 0.75f, 0.6f, 0.9f), 70), Flying(chips, 110));
        foreach (var flying in (ParticleSystem[])[tool.idleParticle, tool.hitParticle, tool.hitPropParticle]) muzzle.Add(new SceneObject("chips", flying));
        tool.simpleShooterLogic =
            new SimpleRigidbodyShooterLogic { prefabToShoot = bite, shootForce = 16, shootInterval = every, prefabMass = 1, damage = costs };
        muzzle.Add(new SceneObject("shooter", tool.simpleShooterLogic));
        muzzle.Add(new SceneObject("volume", new BoxCollider { Size = reach, IsTrigger = true }, new AudioSource { SpatialBlend = 1, MinDistance = 5 }, tool));
    }

    private static ParticleSystem Flying(Vector4 colour, float rate) => new()
    {
        shape = ParticleShape.Shard, playOnStart = false, rate = rate, life = (0.3f, 0.8f), speed = (2, 7),
        size = (0.02f, 0.07f), spread = 70, gravity = 0.8f, drag = 1, startColour = colour, endColour = colour with { W = 0 },
    };

    private static SceneObject Ring(SceneObject it)
    {
        var ring = it.Below("part.rotor")!.Parent!.Add(new SceneObject("ring",
            new MeshView(Shapes.Turned(dust, 28, (0, 0.72f), (0.015f, 0.8f), (0, 0.88f), (-0.015f, 0.8f), (0, 0.72f)))));
        ring.LocalPosition = it.Below("part.rotor")!.LocalPosition - Vector3.UnitY * 0.16f;
        ring.SetActive(false);
        return ring;
    }

    private static AudioClip Hum(string name, double hertz, double rough, double loud) => new(name, 0.8f, () =>
    {
        var s = new Sketch(1.1).Burst(0, hertz * 9, 0.6, 0.01, 30, 0.25 * rough).Burst(0, hertz * 22, 0.7, 0.01, 30, 0.12 * rough);
        for (int overtone = 1; overtone < 8; overtone++) s.Sine(0, hertz * overtone, hertz * overtone, 1, 0.005, 30, 0.7 / overtone);
        return s.Driven(1.4 + rough).Looped(0.3).Loud(loud).Samples;
    });

    private static AudioClip Whirr(string name, double hertz, double from, double to) => new(name, 0.6f, () =>
    {
        var s = new Sketch(0.6).Burst(0, hertz * 9, 0.6, 0.02, 0.5, 0.2);
        for (int overtone = 1; overtone < 8; overtone++) s.Sine(0, hertz * overtone * from, hertz * overtone * to, 0.5, 0.02, 1.2, 0.7 / overtone);
        return s.Driven(1.6).Faded().Loud(-19).Samples;
    });
}
