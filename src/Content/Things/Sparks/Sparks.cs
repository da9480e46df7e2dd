namespace LastOrders.Content;

/// <summary>Things that shock people.</summary>
public static class Sparks
{
    private static readonly Material wire = new("wire") { Colour = new(0.75f, 0.45f, 0.02f, 1), Roughness = 0.4f };
    private static readonly Material rubber = new("cable") { Colour = new(0.02f, 0.02f, 0.025f, 1), Roughness = 0.6f };

    /// <summary>Four charges. Whoever is on its wires dances until one lets go.</summary>
    public static readonly Template Taser = new Thing("Taser", 0.9f, Stuff.Plastic)
    {
        Use = ItemUse.Run, Punch = 5, Hurt = 10,
        Logic = static () => new TaserController
        {
            bulletCount = 4, taserDistance = 8, fireSound = Currents.Buzz, emptySound = Bangs.Click, firePrefab = Currents.Arc, wire = wire,
            reactionData = Currents.Shocked("Taser", 3),
        },
    };

    /// <summary>One of two in a case on the wall. It gives everything at the first touch, and takes it back near its case.</summary>
    public static readonly Template Defibrillator = new Thing("Defibrillator", 1, Stuff.Plastic)
    {
        Use = ItemUse.Touch, Punch = 4, Hurt = 6,
        Parts = static it => [new AudioSource { SpatialBlend = 1, MinDistance = 5 }, Paddle(it)],
    };

    /// <summary>Bare copper. It takes nobody's side.</summary>
    public static readonly Template LiveWire = new Thing("LiveWire", 0.8f, Stuff.Plastic)
    {
        Use = ItemUse.Touch, Punch = 2,
        Parts = static it =>
        {
            var sparks = it.Below("marker.muzzle")!.Add(new SceneObject("sparks", Currents.Crackle(9), new AudioSource
            {
                SpatialBlend = 1, Clip = Currents.Buzz, Loop = true, PlayOnStart = true, Volume = 0.25f, MinDistance = 3,
            },
                new SphereCollider { Radius = 0.2f, IsTrigger = true }, new DamageVisualEffectDealer { element = Element.Electric }));
            return [new LiveWire
            {
                lightningFX = Currents.Arc, smokeFX = Currents.Smoke, shockedReaction = Currents.Shocked("LiveWire", 3, holds: true),
                shockSounds = Currents.Zaps,
                timeOfLightningEffect = 3, sparkParticleObject = sparks,
            }];
        },
    };

    /// <summary>Behind glass, to be broken with whatever is at hand.</summary>
    /// <param name="yaw">Which way it looks, in radians.</param>
    public static SceneObject[] Case(Vector3 at, float yaw)
    {
        var (box, glass) = Panes.Case("DefibrillatorCase", at, yaw, new(1.02f, 1.03f, 0.06f), middle: 0.6f);
        var exploder = glass.Get<ExploderObject>()!;
        return [box, glass, .. new[] { "left", "right" }.Select(side => Hang(box.Below("marker.paddle." + side)!, box, exploder))];
    }

    private static SceneObject Hang(SceneObject hook, SceneObject box, ExploderObject glass)
    {
        var paddle = Defibrillator.Build();
        paddle.SetPose(hook.Position, hook.Rotation);
        var shock = paddle.Get<Defibrillator>()!;
        (shock.exploder, shock.defibrillatorBox) = (glass, box);
        var hold = paddle.Add(new FixedJoint());
        paddle.Add(new DestroyComponentOnGrab { components = [hold] });
        return paddle;
    }

    /// <summary>Hangs from a ceiling, at the height of hands.</summary>
    public static SceneObject[] TornCable(Vector3 ceiling, float length)
    {
        var end = LiveWire.Build();
        end.SetPose(ceiling - Vector3.UnitY * (length - 0.1f), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI));
        var place = new SceneObject("cable") { LocalPosition = ceiling };
        var rope = new Rope
        {
            from = new Pin(place), to = new Pin(end, end.Child("marker.cable")!.LocalPosition), Length = length, points = 8 + 2 * (int)length,
            thickness = 0.05f, bending = 0.2f, Strength = 6000,
            layers = Hangings.Loose, material = rubber, look = new Tube.Look(0.045f, Cuts: 3),
        };
        place.Add(new SceneObject("rope", rope));
        end.Get<LiveWire>()!.kordRope = rope;
        end.Add(new Cord { rope = rope });
        return [place, end];
    }

    /// <summary>Doesn't like water.</summary>
    public static SceneObject FuseBox(Vector3 at, float yaw)
    {
        var box = Fittings.Of("FuseBox", at, yaw);
        box.Add(new RigidBody { IsKinematic = true });
        var bang = box.Add(new AudioSource { SpatialBlend = 1, Clip = Bangs.Cracker, MinDistance = 12 });
        box.Add(new EletricExplosion
        {
            explosionForce = 260, explosionRadius = 9, explosionFX = Blasts.Bang("FuseBang", 0.7f, new(0.5f, 0.7f, 1, 1)), soundFX = bang,
        });
        return box;
    }

    private static Defibrillator Paddle(SceneObject it) => new()
    {
        chargingSFX = Currents.Charging, dischargingSFX = Currents.Zaps[0], shockSounds = Currents.Zaps, emptySound = Bangs.Click,
        lightningFX = Currents.Arc, distanceRequiredToCharge = 2.5f,
        shockedReaction = Currents.Shocked("Defibrillator", 1.6f), lamp = it.Below("part.lamp"),
    };
}
