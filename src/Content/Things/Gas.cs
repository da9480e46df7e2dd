namespace LastOrders.Content;

/// <summary>What comes out of a can burns like what a flamethrower is filled with, only less far, and hurts less.</summary>
internal static class Gas
{
    private const float Length = 5;     // units of the flame
    private const float Speed = 17;     // of what it throws, units a second

    /// <summary>Nobody sees it in the flames: it burns whom it meets, and lights what can burn.</summary>
    private static readonly Template tongue = new("flame", static () =>
    {
        var blob = new SceneObject("", new SphereCollider { Radius = 0.12f }, new RigidBody { UseGravity = false },
            new ProjectileBehavior { lifetime = Length / Speed })
        { Layer = Layers.PropsLayer };
        blob.Add(new SceneObject("heat", new SphereCollider { Radius = 0.35f, IsTrigger = true }, new Flame()));
        return blob;
    });

    private static readonly Template ball = new("FireBall", static () =>
    {
        var fire = Blasts.Bang("", 0.8f, new(1, 0.45f, 0.12f, 1)).Build();
        fire.Add(new FireBall());
        return fire;
    });

    /// <summary>For a thing with a muzzle that sprays.</summary>
    public static void In(SceneObject can)
    {
        const float Mass = 1;
        var fire = new ParticleSystem
        {
            shape = ParticleShape.Soft, playOnStart = false, rate = 110, life = (0.22f, 0.46f),
            speed = (9, 14), size = (0.09f, 0.18f), spread = 5, growth = 5, drag = 1.5f, gravity = -0.25f, glows = true,
            startColour = new(1, 0.6f, 0.2f, 0.75f), endColour = new(1, 0.12f, 0.01f, 0),
        };
        var shooter =
            new SimpleRigidbodyShooterLogic { prefabToShoot = tongue, prefabMass = Mass, shootForce = Speed * Mass, shootInterval = 0.35f, damage = 5 };
        var burning = new SceneObject("burning", new LightCone { angle = 360, haze = 0, colour = new(1, 0.5f, 0.15f), strength = 1.8f, reach = 13 });
        burning.Add(new SceneObject("heat", Jet, new Flame()) { LocalPosition = Middle });

        var muzzle = can.Below("marker.muzzle") ?? can;
        muzzle.Add(new SceneObject("fire", fire));
        muzzle.Add(burning);
        muzzle.Add(new SceneObject("cloud", Jet,
            new FlammableGasLogic { fireParticles = fire, light = burning, fireClip = Bangs.Roar, shooterLogic = shooter, burst = ball })
        { LocalPosition = Middle });
        muzzle.Add(new SceneObject("tongues", shooter));
    }

    private static Vector3 Middle => Vector3.UnitZ * (Length / 2);
    private static BoxCollider Jet => new() { Size = new(0.5f, 0.5f, Length), IsTrigger = true };
}
