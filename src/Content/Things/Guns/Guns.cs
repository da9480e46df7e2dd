namespace LastOrders.Content;

/// <summary>Rare, loud and soon empty. Whoever is hit turns on the shooter.</summary>
public static class Guns
{
    /// <summary>Six shots that send anybody over a table.</summary>
    public static readonly Template Revolver = new Thing("Revolver", 1.6f, Stuff.Metal)
    {
        Use = ItemUse.Aim, Punch = 6, Hurt = 14,
        Logic = static () => new RevolverController
        {
            bulletCount = 6, force = -520, damage = 34, floors = true, kick = 1.2f,
            fireSound = Bangs.Revolver, emptySound = Bangs.Click, firePrefab = Blasts.MuzzleFlash, sceneImpact = Blasts.Impact,
        },
    };

    /// <summary>Thirty shots in three seconds. Each is a slap.</summary>
    public static readonly Template AutoPistol = new Thing("AutoPistol", 1.4f, Stuff.Metal)
    {
        Use = ItemUse.Run, Punch = 6, Hurt = 14,
        Logic = static () => new UziController
        {
            bulletCount = 31, force = -150, damage = 7, kick = 0.45f, boltWay = 0.12f,
            fireSound = Bangs.Pistol, emptySound = Bangs.Click, firePrefab = Blasts.MuzzleFlash, sceneImpact = Blasts.Impact,
        },
    };

    private static readonly Template pellet = new Thing("Pellet", 1, Stuff.Metal) { Logic = static () => new Buckshot() };

    /// <summary>Four shells. Near by it clears a doorway, and the shooter's view.</summary>
    public static readonly Template Shotgun = new Thing("Shotgun", 3, Stuff.Wood)
    {
        Use = ItemUse.Aim, Punch = 5, Hurt = 14,
        Logic = static () => new ShotGunController
        {
            bulletCount = 4, firePower = 40, kick = 2.2f, timeToDestroy = 10, boltWay = 0.3f,
            fireSound = Bangs.Shotgun, emptySound = Bangs.Click, firePrefab = Blasts.MuzzleFlash, bulletPrefab = pellet,
        },
    };

    private static readonly Template bead =
        new("Bead", static () => Small("Pellet", 0.1f, new Material("bead") { Colour = new(1, 0.95f, 0.3f, 1), Roughness = 0.3f },
        new ProjectileBehavior { hitSounds = Sounds.Slaps }));

    /// <summary>Stings, bounces and annoys.</summary>
    public static readonly Template AirsoftGun = new Thing("AirsoftGun", 0.9f, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Punch = 5, Hurt = 10,
        Logic = static () => new PhysicalGunController
        {
            bulletCount = 24, firePower = 5, force = 90, reactionData = Stung, kick = 0.3f, boltWay = 0.1f,
            fireSound = Bangs.Pop, emptySound = Bangs.Click, firePrefab = Blasts.PuffOfAir, bulletPrefab = bead,
        },
    };

    private static readonly Template paint =
        new("Paintball", static () => Small("Paintball", 0.2f, null, new ProjectileBehavior { hitSounds = [Bangs.Splat] }, new Paintball
        {
            colors = Blasts.Paints, spatter = Blasts.Paint,
        }));

    public static readonly Template PaintballGun = new Thing("PaintballGun", 1.8f, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Punch = 5, Hurt = 12,
        Logic = static () => new PhysicalGunController
        {
            bulletCount = 20, firePower = 9, force = 120, reactionData = Stung, kick = 0.4f, fireSound = Bangs.Pop, emptySound = Bangs.Click,
            firePrefab = Blasts.PuffOfAir, bulletPrefab = paint,
        },
    };

    public static readonly Template Nail = new Thing("Nail", 0.5f, Stuff.Metal) { Hurt = 6, Parts = static _ => [new DartGrab { depth = 0.12f }] };

    /// <summary>Its nails stay in walls, tables and people.</summary>
    public static readonly Template NailGun = new Thing("NailGun", 2.2f, Stuff.Metal)
    {
        Use = ItemUse.Aim, Punch = 5, Hurt = 14,
        Logic = static () => new PhysicalGunController
        {
            bulletCount = 16, firePower = 25, kick = 0.6f, fireSound = Bangs.Nail, emptySound = Bangs.Click, firePrefab = Blasts.PuffOfAir, bulletPrefab = Nail,
        },
    };

    public static readonly Template FlashGun = new Thing("FlashGun", 1.2f, Stuff.Metal)
    {
        Use = ItemUse.Aim, Punch = 5, Hurt = 12,
        Logic = static () =>
            new FlashController { bulletCount = 12, kick = 0.2f, fireSound = Bangs.Bulb, emptySound = Bangs.Click, firePrefab = Blasts.FlashBulb },
        Parts = static it =>
        {
            var sight = new LivePicture("viewfinder", 160, 100) { pause = 0.2f };
            it.Below("marker.eye")!.Add(new SceneObject("lens", new Camera { fieldOfView = 40, into = sight }));
            it.Below("part.screen")!.Add(new SceneObject("viewfinder", new PictureView { picture = sight, size = new(0.24f, 0.15f) })
            {
                LocalPosition = new(0, 0, -0.0135f),
            });
            return [new CameraFlash { reactionData = Dazzled }];
        },
    };

    private static readonly Template flare = new("Flare", static () =>
    {
        var shot = Small("Flare", 0.5f, null, new FlareProjectileLogic(), new ProjectileBehavior { lifetime = 20 });
        var fire = shot.Add(new SceneObject("fire", new SphereCollider { Radius = 0.4f, IsTrigger = true }, new Flame(),
            new LightCone { angle = 360, haze = 0, colour = new(1, 0.12f, 0.06f), strength = 3, reach = 22 },
            new ParticleSystem
            {
                shape = ParticleShape.Spark, rate = 130, life = (0.2f, 0.6f), speed = (1, 5), size = (0.04f, 0.12f), spread = 180, gravity = -0.1f, drag = 2,
                glows = true, stretch = 0.03f,
                startColour = new(1, 0.3f, 0.2f, 1), endColour = new(1, 0.05f, 0.02f, 0),
            }));
        fire.Add(new SceneObject("smoke", new ParticleSystem
        {
            shape = ParticleShape.Smoke, rate = 16, life = (1.5f, 3), speed = (0.5f, 1.5f), size = (0.2f, 0.4f), spread = 40, gravity = -0.06f, growth = 4,
            startColour = new(0.9f, 0.35f, 0.3f, 0.4f), endColour = new(0.6f, 0.4f, 0.4f, 0),
        }));
        fire.SetActive(false);
        shot.Get<FlareProjectileLogic>()!.flareParticleObject = fire;
        return shot;
    });

    /// <summary>Three red suns. Each burns for fifteen seconds, and lights what can burn.</summary>
    public static readonly Template FlareGun = new Thing("FlareGun", 1, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Punch = 5, Hurt = 12,
        Logic = static () => new PhysicalGunController
        {
            bulletCount = 3, firePower = 16, force = 260, kick = 0.9f, fireSound = Bangs.Flare, emptySound = Bangs.Click, firePrefab = Blasts.MuzzleFlash,
            bulletPrefab = flare,
        },
    };

    /// <summary>Gas, a small flame that never goes out, and whoever stands before it.</summary>
    public static readonly Template Flamethrower = new Thing("Flamethrower", 3, Stuff.Metal)
    {
        Use = ItemUse.Run, Punch = 5, Hurt = 14,
        Logic = static () => new FlamethrowerController { bulletCount = 120, fireSound = Bangs.Gas, emptySound = Bangs.Click, firePrefab = spark },
        Parts = static it =>
        {
            it.Below("part.pilot")!.Add(new SceneObject("pilot", new SphereCollider { Radius = 0.15f, IsTrigger = true }, new Flame()));
            var muzzle = it.Below("marker.muzzle")!;
            var fire = new ParticleSystem
            {
                shape = ParticleShape.Soft, playOnStart = false, rate = 130, life = (0.25f, 0.55f),
                speed = (13, 19), size = (0.16f, 0.3f), spread = 5, growth = 5, drag = 2, gravity = -0.25f, glows = true,
                startColour = new(1, 0.6f, 0.2f, 0.75f), endColour = new(1, 0.12f, 0.01f, 0),
            };
            var gas = new ParticleSystem
            {
                shape = ParticleShape.Smoke, playOnStart = false, rate = 40, life = (0.3f, 0.6f), speed = (8, 12), size = (0.06f, 0.12f), spread = 6,
                growth = 4, drag = 2,
                startColour = new(0.7f, 0.85f, 1, 0.25f), endColour = new(0.7f, 0.85f, 1, 0),
            };
            var shooter = new SimpleRigidbodyShooterLogic { prefabToShoot = flameBlob, shootForce = 26, shootInterval = 0.35f, prefabMass = 1.5f };
            muzzle.Add(new SceneObject("gas", gas));
            muzzle.Add(new SceneObject("fire", fire));
            var light = muzzle.Add(new SceneObject("light",
                new LightCone { angle = 360, haze = 0, colour = new(1, 0.5f, 0.15f), strength = 2.5f, reach = 18 }));
            muzzle.Add(new SceneObject("cloud", new SphereCollider { Radius = 0.5f, IsTrigger = true }, shooter,
                new FlammableGasLogic
                {
                    gasParticles = gas, fireParticles = fire, light = light, fireClip = Bangs.Roar, shooterLogic = shooter, hasPilot = true,
                    waitForActivation = true,
                }));
            return [];
        },
    };

    /// <summary>Lends a hand, two units longer than one's own.</summary>
    public static readonly Template GrapplingHook = new Thing("GrapplingHook", 1.8f, Stuff.Metal)
    {
        Use = ItemUse.Aim, Punch = 5, Hurt = 14, Grip = 6, // held tighter, it would leave the hand as soon as something is in its shaft's way
        Logic = static () => new grapplingHook { bulletCount = 6, emptySound = Bangs.Click },
        Parts = static it =>
        [
            new hookControll
            {
                claw = it.Child("part.claw")!, shaft = it.Child("part.shaft")!, hold = it.Below("marker.catch")!,
                fingers = [.. Enumerable.Range(1, 3).Select(i => it.Below($"part.finger.{i}")!)],
                extension = Bangs.ClawOut, retractionEmpty = Bangs.ClawBack, retractionFull = Bangs.ClawPulls,
            },
        ],
    };

    private static readonly Template spark =
        new("spark", static () => new SceneObject("", new FlammableGasActivatorProjectileLogic(), new AutoDeleteParticleEmitter(),
        Blasts.Once(ParticleShape.Spark, 12, (0.05f, 0.2f), (2, 6), (0.02f, 0.05f), 50, new(1, 0.8f, 0.4f, 1), new(1, 0.3f, 0.05f, 0), glows: true,
            stretch: 0.03f)));

    /// <summary>Nobody sees it in the flames: it burns whom it meets, and lights what can burn.</summary>
    private static readonly Template flameBlob = new("flame", static () =>
    {
        var blob = new SceneObject("", new SphereCollider { Radius = 0.15f }, new RigidBody { UseGravity = false },
            new ProjectileBehavior { lifetime = 0.5f }, new SimpleSolidCollisionHurtLogic { damage = 0 })
        { Layer = Layers.PropsLayer };
        blob.Add(new SceneObject("heat", new SphereCollider { Radius = 0.4f, IsTrigger = true }, new Flame()));
        return blob;
    });

    private static readonly Template spray = new("Spray", static () => new SceneObject("", Blasts.Spray(new(1, 0.05f, 0.4f, 1))));

    /// <summary>It paints, until something lights it.</summary>
    public static readonly Template GraffitiSpray = new Thing("GraffitiSpray", 0.5f, Stuff.Metal)
    {
        Use = ItemUse.Run, Punch = 4, Hurt = 10, BreaksAt = 20,
        Parts = static it =>
        {
            Gas.In(it);
            return [];
        },
        Logic = static () =>
            new GraffitySprayController
            {
                bulletCount = 150, fireSound = Bangs.Gas, emptySound = Bangs.Click, firePrefab = spray,
            },
    };

    public static readonly Template MistSpray = new Thing("MistSpray", 0.5f, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Punch = 4, Hurt = 8,
        Logic = static () =>
            new MistSprayController { bulletCount = 40, range = 5, kick = 0.1f, fireSound = Bangs.Squirt, emptySound = Bangs.Click, firePrefab = Blasts.Mist },
    };

    /// <summary>In the face: his hands go there.</summary>
    private static readonly SimpleReactionData Stung = new() { name = "Stung in the face", AnimationName = "Cover", AnimationDuration = 0.8f };

    private static readonly SimpleReactionData Dazzled = new()
    {
        name = "Dazzled ReactionCausingParticle", AnimationName = "LoopBlind", AnimationDuration = 4, stuns = true, canOverrideItself = false,
        dialogType = DialogType.BeingHit,
    };

    /// <summary>A shot that is no thing of the bar: nobody takes it, nobody breaks it.</summary>
    internal static SceneObject Small(string model, float mass, Material? paint, params ReadOnlySpan<Component> logic)
    {
        var shot = Model.Load($"things/{model}.glb").Build();
        (shot.Name, shot.Layer) = (model, Layers.PropsLayer);
        foreach (var part in shot.GetAllBelow<Collider>()) (part.Object.Layer, part.Surface) = (Layers.PropsLayer, Stuff.Soft.Surface);
        if (paint is not null) foreach (var view in shot.GetAllBelow<View>()) view.OwnMaterial().Colour = paint.Colour;
        shot.Add(new RigidBody { Mass = mass, IsContinuous = true });
        foreach (var component in logic) shot.Add(component);
        return shot;
    }
}
