namespace LastOrders.Content;

/// <summary>What one plays with at the fair, and what one takes home. All of it is also good for a fight.</summary>
public static class Fair
{
    private const int Endless = 1_000_000; // corks

    private static readonly Stuff rubber = new(new Surface("rubber", 0.8f, 0.62f), Bangs.Rubber, Bangs.Rubber, Sounds.SoftGrips);

    public static readonly Template Stilt = new Thing("Stilt", 2, Stuff.Wood) { BreaksAt = 10, Knocks = 5, Punch = 8, Hurt = 14 };

    /// <summary>Whole for ever: nobody rings a bell with half a mallet.</summary>
    public static readonly Template Mallet = new Thing("Mallet", 2, Stuff.Wood) { Punch = 8, Hurt = 16, Spin = 0.4f };

    public static readonly Template Basketball = new Thing("FairBasketball", 0.6f, rubber) { Use = ItemUse.Throw, Punch = 6, Hurt = 8 };

    /// <summary>Three for a coin.</summary>
    public static readonly Template Ball = new Thing("FairBall", 0.4f, Stuff.Soft) { Use = ItemUse.Throw, Punch = 5, Hurt = 4 };

    public static readonly Template PitBallRed = PitBall("Red"), PitBallBlue = PitBall("Blue"), PitBallYellow = PitBall("Yellow");

    /// <summary>Corks sting, no more.</summary>
    public static readonly Template CorkRifle = new Thing("CorkRifle", 2, Stuff.Wood)
    {
        Use = ItemUse.Aim, Punch = 6, Hurt = 16,
        Logic = static () => new RevolverController
        {
            bulletCount = Endless, force = -60, damage = 4, kick = 0.35f,
            fireSound = Bangs.Pop, emptySound = Bangs.Click, firePrefab = Blasts.PuffOfAir, sceneImpact = Blasts.Impact,
        },
    };

    public static readonly Template WaterPistol = new Thing("WaterPistol", 0.6f, Stuff.Plastic)
    {
        Use = ItemUse.Run, Hurt = 6,
        Logic = static () => new WaterPistolController
        {
            range = 16, fireSound = Sounds.Pouring[0], jet = new ParticleSystem
            {
                shape = ParticleShape.Drop, playOnStart = false, rate = 130, most = 200, life = (0.30f, 0.34f), speed = (27, 29), size = (0.05f, 0.09f),
                spread = 0.8f, gravity = 0.1f, stretch = 0.035f, collides = true, diesOnHit = true,
                startColour = new(0.6f, 0.85f, 1, 0.8f), endColour = new(0.7f, 0.9f, 1, 0.5f),
            },
        },
    };

    /// <summary>First prize. It has seen things.</summary>
    public static readonly Template PrizeBear = new Thing("PrizeBear", 0.8f, Stuff.Soft) { Punch = 4, Hurt = 6, Parts = Stuffed };

    /// <summary>For whoever has won everywhere. It takes two arms.</summary>
    public static readonly Template GrandBear = new Thing("GrandBear", 7, Stuff.Soft) { Punch = 2, Hurt = 8, Grip = 30 };

    public static readonly Template PrizeRabbit = new Thing("PrizeRabbit", 0.8f, Stuff.Soft) { Punch = 4, Hurt = 6, Parts = Stuffed };

    /// <summary>With every blow it has a little less inside.</summary>
    private static Component[] Stuffed(SceneObject it)
    {
        var fluff = new ParticleSystem
        {
            shape = ParticleShape.Smoke, playOnStart = false, loop = false, rate = 0, burst = 12, duration = 0.1f, life = (1.2f, 2.4f), speed = (0.8f, 3),
            size = (0.06f, 0.15f), spread = 180, radius = 0.3f, drag = 2.5f, gravity = 0.05f,
            startColour = new(0.96f, 0.95f, 0.92f, 0.95f), endColour = new(0.96f, 0.95f, 0.92f, 0),
        };
        it.Add(new SceneObject("fluff", fluff) { LocalPosition = new(0, 0.7f, 0) });
        return [new ObjectSoundController { enemyFX = fluff, headFX = fluff }];
    }

    /// <summary>So many seconds lies a grain about: sixty of them at most.</summary>
    private const float Pops = 0.6f, Swept = 60 * Pops;

    private static readonly Template grain =
        new("Popcorn", static () => Guns.Small("Popcorn", 0.05f, null, new ProjectileBehavior { damage = 0, lifetime = Swept }));

    private static readonly Template steam =
        new("steam", static () =>
            new SceneObject("", new AudioSource { Clip = Bangs.Rubber[0], PlayOnStart = true, SpatialBlend = 1, MinDistance = 3, Volume = 0.35f },
                new ParticleSystem
                {
                    shape = ParticleShape.Smoke, loop = false, rate = 40, duration = 0.5f, life = (0.5f, 1.1f), speed = (0.2f, 0.6f), size = (0.12f, 0.24f),
                    spread = 60, gravity = -0.05f, growth = 2.5f,
                    startColour = new(0.95f, 0.95f, 0.92f, 0.6f), endColour = new(1, 1, 1, 0),
                }));

    /// <summary>Nobody has switched it off since the evening began.</summary>
    public static readonly Template PopcornMachine = new Thing("PopcornMachine", 50, Stuff.Metal)
    {
        Use = ItemUse.Carry, Punch = 3, Hurt = 40, Grip = 4,
        Parts = static it =>
        {
            var pot = it.Add(new SceneObject("pot", new SpinBehaviour { speed = 2.3f }) { LocalPosition = it.Child("marker.muzzle")!.LocalPosition });
            pot.Add(new SceneObject("pops", new SimpleRigidbodyShooterLogic
            {
                prefabToShoot = grain, prefabToAdd = steam, prefabMass = 0.05f, shootForce = 0.4f, shootInterval = Pops, prefabScaleAdjustment = new(1.2f),
                rigidbodyGravityType = SimpleRigidbodyShooterLogic.RigidbodyGravityType.USES_GRAVITY, damage = 0, debug_startShooting = true,
                onlyInSight = true,
            })
            { LocalRotation = Rotations.Facing(Vector3.Normalize(new(0, 2.4f, 1))) });
            return [];
        },
    };

    private static Thing PitBall(string colour) => new("PitBall" + colour, 0.35f, rubber)
    {
        Use = ItemUse.Throw, Punch = 4, Hurt = 2, Logic = static () => new objectController { freezeVelocityWhileIdle = true },
    };
}
