using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>What leaves marks, and what makes itself heard.</summary>
public static partial class Gadgets
{
    private static readonly AudioClip Thump = new("StampThump", 0.3f, static () => new Sketch(0.3)
        .Strike(0, [140, 310, 520], 0.05, 1, 0.1).Burst(0, 900, 0.9, 0.0005, 0.03, 0.7).InRoom(0.2, 0.1, 0.1).Faded().Loud(-12).Samples);

    private static readonly AudioClip Swish =
        new("Mopping", 0.9f, static () => new Sketch(1.1).Burst(0, 1400, 0.5, 0.15, 0.5, 1).Burst(0.45, 1000, 0.5, 0.15, 0.5, 0.8).Looped(0.2)
            .Loud(-24).Samples);

    private static readonly AudioClip Hum =
        new("MegaphoneHum", 1, static () => new Sketch(1.2).Sine(0, 100, 100, 0, 0.01, 30, 0.7).Sine(0, 300, 300, 0, 0.01, 30, 0.2)
            .Burst(0, 3200, 0.8, 0.01, 30, 0.15).Looped(0.2).Loud(-32).Samples);

    /// <summary>For foreheads.</summary>
    public static readonly Template RubberStamp =
        new Thing("RubberStamp", 0.6f, Stuff.Wood) { Use = ItemUse.Touch, Punch = 4, Hurt = 10, Parts = static _ => [new Stamp { SoundClip = Thump }] };

    /// <summary>Somebody sleeps. Somebody else has a pencil.</summary>
    public static readonly Template Pencil = new Thing("Pencil", 0.3f, Stuff.Wood) { Use = ItemUse.Touch, Hurt = 8, Parts = static _ => [new Pencil()] };

    /// <summary>Carried about it wipes the floor, and whoever comes along gets it in the face.</summary>
    public static readonly Template Mop = new Thing("Mop", 1.6f, Stuff.Wood)
    {
        BreaksAt = 9, Knocks = 6, Punch = 7, Hurt = 12,
        Parts = static it =>
        {
            var swish = Toys.Sound(it, Swish);
            return [new MopTrailRenderer
            {
                activationEventList = [OnGrab], deactivationEventList = [OnDrop], mopPosition = it.Child("marker.tip")!, _soundEffect = swish,
                ignoreGroundTag = true, // tables, too
            }, swish];
        },
    };

    private static readonly AudioClip Tug = new("GlueTug", 0.35f, static () => new Sketch(0.35)
        .Sine(0, 240, 520, 0.12, 0.004, 0.10, 0.6).Burst(0.02, 900, 0.6, 0.004, 0.12, 0.8).Burst(0.13, 2200, 0.8, 0.001, 0.03, 0.5).Faded().Loud(-16).Samples);

    /// <summary>On every drop of it.</summary>
    internal const string Glue = "glue";

    public static readonly Template GlueGlob = new("GlueGlob", static () =>
    {
        var drop = new SceneObject("GlueGlob", new SphereCollider { Radius = 0.07f, Surface = Stuff.Soft.Surface },
            new RigidBody { Mass = 0.15f, IsContinuous = true, RollingResistance = 40 },
            new SuperGlueGlobLogic { tug = Tug })
        { Layer = Layers.PropsLayer, Tag = Glue };
        drop.Add(Model.Load("things/Paintball.glb").Build().Child("whole")!);
        foreach (var view in drop.GetAllBelow<MeshView>()) view.OwnMaterial().Colour = new(0.9f, 0.95f, 0.7f, 1);
        return drop;
    });

    /// <summary>Holds a thing to the next one.</summary>
    public static readonly Template SuperGlue = new Thing("SuperGlue", 0.5f, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Hurt = 6,
        Logic = static () =>
            new SquirtableCondimentController
            {
                bulletCount = 12, firePower = 4, kick = 0.08f, fireSound = Bangs.Squirt, emptySound = Bangs.Click, bulletPrefab = GlueGlob,
            },
    };

    private static readonly SimpleReactionData HandsOverEars = new()
    {
        name = "Deafened", AnimationName = "Cover", AnimationDuration = 1.6f, canOverrideItself = false, dialogType = DialogType.BeingHit,
    };

    /// <summary>An "o" that slides into an "i", through a horn.</summary>
    private static readonly AudioClip Oi = new("Oi", 0.75f, static () =>
    {
        var s = new Sketch(0.75);
        for (int overtone = 1; overtone < 22; overtone++)
        {
            double hertz = 165 * overtone;
            double Near(double formant, double wide) => Math.Exp(-Math.Pow((hertz - formant) / wide, 2));
            double o = Near(480, 170) + 0.6 * Near(860, 190) + 0.1 * Near(2400, 400), i = Near(300, 120) + 0.7 * Near(2250, 300) + 0.5 * Near(3000, 350);
            if (o > 0.02) s.Sine(0.02, hertz * 0.94, hertz * 1.12, 0.14, 0.03, 0.30, o);
            if (i > 0.02) s.Sine(0.24, hertz * 1.12, hertz * 0.98, 0.12, 0.05, 0.34, i);
        }
        return s.Driven(3).InRoom(0.3, 0.15, 0.25).Faded().Loud(-9).Samples;
    });

    /// <summary>Whoever speaks into it is heard, and has made no friends.</summary>
    public static readonly Template Megaphone = new Thing("Megaphone", 1.5f, Stuff.Plastic)
    {
        Belongs = ItemPlace.BeforeTheLips, BreaksAt = 12, Knocks = 3, Punch = 6, Hurt = 12,
        Secret = ("ID_HINT_MEGAPHONE", "Hold {1}, then {0}: shout at them"),
        Parts = static it =>
        {
            it.Child("marker.muzzle")!.Add(new SceneObject("cone", new CapsuleCollider { Radius = 2.2f, Height = 15, IsTrigger = true },
                new EnemyCheckCollider())
            {
                LocalPosition = new(0, 0, 8), LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2),
            });
            return [new Megaphone { reaction = HandsOverEars, hum = Hum, shout = Oi }];
        },
    };
}
