using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Pop = new("Pop", 0.25f, static () => new Sketch(0.16)
        .Sine(0, 900, 260, 0.012, 0.0005, 0.05, 1).Burst(0, 1800, 0.8, 0.0003, 0.02, 0.7).Burst(0.005, 500, 0.7, 0.002, 0.05, 0.5).InRoom(0.3, 0.12, 0.1)
        .Faded().Loud(-15).Samples);

    public static readonly Template FoamBall = new Thing("FoamBall", 0.4f, Stuff.Soft) { Punch = 6, Hurt = 5 };

    /// <summary>Out of a barrel: soon there would be too many of them.</summary>
    private static readonly Template shotFoam = new("FoamBall", static () =>
    {
        var shot = FoamBall!.Build();
        shot.Add(new ObjectLimiterDestroyer());
        return shot;
    });

    /// <summary>Twelve balls of foam. The last shot is a coin.</summary>
    public static readonly Template CapGun = new Thing("CapGun", 0.9f, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Hurt = 8,
        Parts = static it =>
        [
            new GunTriggerComponent { uses = 12 },
            new SetProjectileComponent { activationEventList = [OnAmmoEnd], projectile = spentCoin, targetEmitter = Barrel(it) },
            new MovableGunMagazineComponent
            {
                activationEventList = [OnGunTriggerStart], magazineObject = it.Child("part.magazine"), wayToEmpty = new(0, 0.13f, 0), MovementTime = 0.08f,
            },
            new ParticleEmitterComponent
            {
                activationEventList = [OnGunTriggerStart], particles = Burst(it, "marker.muzzle", new()
                {
                    shape = ParticleShape.Smoke, burst = 10, life = (0.2f, 0.5f), speed = (1, 4), size = (0.06f, 0.14f), growth = 2.5f, drag = 3,
                    startColour = new(0.9f, 0.9f, 0.95f, 0.5f), endColour = new(0.9f, 0.9f, 0.95f, 0),
                }),
            },
            new VibrationComponent { activationEventList = [OnGunTriggerStart], loop = false, duration = 0.08f },
            Sound(it, Pop, OnGunTriggerStart),
        ],
    };

    private static ProjectileEmitterComponent Barrel(SceneObject it) => it.Child("marker.muzzle")!.Add(
        new ProjectileEmitterComponent { activationEventList = [OnGunTriggerStart], projectiles = [shotFoam], speed = 22, recoil = 1.2f });
}
