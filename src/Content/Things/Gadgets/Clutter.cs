using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>What stands about in alleys and stores until somebody has an idea.</summary>
public static partial class Gadgets
{
    internal static readonly AudioClip[] Bongs = Sounds.Takes("Bong", 3, 1.1f, static take => new Sketch(1.1, take)
        .Strike(0, [190 + 12 * take, 437, 702, 1130, 1894], 0.38, 1, 0.12).Burst(0, 1500, 1, 0.0005, 0.03, 0.8).InRoom(0.3, 0.15, 0.2).Loud(-12).Samples);

    private static readonly AudioClip Rattle = new("Wheels", 0.9f, static () =>
    {
        var s = new Sketch(1.1);
        for (int i = 0; i < 12; i++) s.Strike(i / 11.0, [820 + 90 * (i % 3), 2100, 3900], 0.03, 0.3, 0.1).Burst(i / 11.0, 700, 0.8, 0.002, 0.05, 0.5);
        return s.Looped(0.2).Loud(-24).Samples;
    });

    private static readonly AudioClip Snap = new("JawSnap", 0.4f, static () => new Sketch(0.4)
        .Strike(0, [620, 1500, 2800], 0.03, 1, 0.1).Burst(0, 1900, 1, 0.0005, 0.02, 0.9).Burst(0.05, 350, 0.7, 0.03, 0.2, 0.6).Faded().Loud(-14).Samples);

    /// <summary>Wheels take the friction from whatever rolls on them.</summary>
    private static readonly Stuff onWheels = new(new Surface("metal", 0.03f, 0.1f), Sounds.MetalKnocks, Sounds.MetalBreaks, Sounds.MetalGrips);

    /// <summary>He sees nothing, and hears himself.</summary>
    private static readonly TrashCanReactionData UnderTheCan = new()
    {
        name = "TrashCan", AnimationName = "LoopBlind", AnimationDuration = 7, canOverrideItself = false, hasDamageInvincibility = true,
        dialogType = DialogType.BeingHit, hitSound = Bongs,
    };

    /// <summary>Fits over most heads. What is in it falls out before.</summary>
    public static readonly Template TrashCan = new Thing("TrashCan", 3, Stuff.Metal)
    {
        Use = ItemUse.Touch, Punch = 4, Hurt = 28, Grip = 40,
        Parts = static it =>
        {
            it.Add(new SceneObject("mouth", new SphereCollider { Radius = 0.4f, IsTrigger = true }) { LocalPosition = new(0, 1.25f, 0) });
            return
            [
                new ActivatePhysicsLookingAt
                {
                    objects = [.. it.Children.Where(static part => part.Name.StartsWith("part.trash", StringComparison.Ordinal))],
                    groundHitSounds = Sounds.SoftThuds,
                },
                new TrashCan { reaction = UnderTheCan },
                new OverSideCollider(),
            ];
        },
    };

    /// <summary>Pushed into people it takes them along.</summary>
    public static readonly Template ShoppingCart = Pushed("ShoppingCart"), LuggageTrolley = Pushed("LuggageTrolley");

    private static Thing Pushed(string name) => new(name, 12, onWheels)
    {
        Use = ItemUse.Carry, Punch = 3, Hurt = 10, Grip = 12,
        Parts = static _ => [new Wheels(), new MovementSoundController { shakingSounds = [Rattle] }, new ShoppingCartLogic()],
    };

    /// <summary>Rolls on by itself. Nobody here can ride it, as whoever treads on it finds out.</summary>
    public static readonly Template Skateboard = new Thing("Skateboard", 1.5f, onWheels)
    {
        BreaksAt = 11, Knocks = 5, Punch = 6, Hurt = 12,
        Parts = static _ => [new Wheels(), new MovementSoundController { shakingSounds = [Rattle] }, new Slippery()],
    };

    /// <summary>For one face.</summary>
    public static readonly Template CreamPie = new Thing("CreamPie", 0.5f, Stuff.Soft)
    {
        Hurt = 2,
        Parts = static it =>
        {
            it.Child("marker.tip")!.Add(new SphereCollider { Radius = 0.25f, IsTrigger = true });
            return
            [
                new SimpleModelSwapLogic
                {
                    originalObject = it.Child("part.full")!, objectToSwitchTo = it.Child("part.squashed")!, swapSound = Bangs.Splat,
                    stain = new(0.92f, 0.87f, 0.76f, 1), burst = Splashes.DabsOfCream,
                },
                new BurstsWhenThrown(),
            ];
        },
    };

    /// <summary>Somebody's pet. Whom it has bitten remembers an appointment.</summary>
    public static readonly Template Alligator = new Thing("Alligator", 1.8f, Stuff.Soft)
    {
        Punch = 4, Hurt = 8,
        Parts = static it =>
        {
            var flight = new EnemyRunAwayComponent { activationEventList = [OnCollisionEnter] };
            return
            [
                new CollisionDetectionComponent { activationEventList = [OnStart], collisionLayers = Toys.Patrons },
                new AligatorControlller { _enemyRunAwayComponent = flight },
                flight,
                Jaw(it, "part.jaw.upper", -26), Jaw(it, "part.jaw.lower", 20),
                Toys.Sound(it, Snap, OnCollisionEnter),
            ];
        },
    };

    /// <summary>It opens while it is held, and is shut on somebody.</summary>
    private static RotateAnimationByCurveComponent Jaw(SceneObject it, string part, float degrees) => new()
    {
        activationEventList = [OnGrab], deactivationEventList = [OnDrop], targetObject = it.Child(part), timeScaleMovement = 0.45f,
        xAxis = way => degrees * MathF.Sqrt(way),
    };
}
