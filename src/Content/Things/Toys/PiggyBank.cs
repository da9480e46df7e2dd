using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Jingle = new("Jingle", 0.7f, static () =>
    {
        var s = new Sketch(0.6);
        foreach (double at in new[] { 0, 0.07, 0.16, 0.21, 0.34 })
            s.Strike(at, [3900, 5230, 7100, 8800], 0.16, 0.2, 0.12).Burst(at, 5000, 1, 0.0002, 0.005, 0.4);
        return s.Faded().Loud(-20).Samples;
    });

    public static readonly Template Coin = new Thing("Coin", 0.3f, Stuff.Metal) { IsShot = true, Hurt = 12 };

    /// <summary>Out of a barrel: nobody gets that one back.</summary>
    private static readonly Template spentCoin = new Thing("Coin", 0.3f, Stuff.Metal)
    {
        Punch = 4, Hurt = 12,
        Parts = static _ => [new AudioSource { SpatialBlend = 1, MinDistance = 4 }, new coinCollisionSound { propHitSounds = Sounds.Change }],
    };

    /// <summary>Gives a coin when it is shaken upside down, and the rest when it breaks.</summary>
    public static readonly Template PiggyBank = new Thing("PiggyBank", 1.2f, Stuff.Glass) { BreaksAt = 6, Hurt = 32, Parts = Savings };

    /// <summary>For a good cause. It gives back no less than a pig does, and is harder.</summary>
    public static readonly Template CharityBox = new Thing("CharityBox", 1.4f, Stuff.Metal) { BreaksAt = 8, Knocks = 3, Punch = 8, Hurt = 16, Parts = Savings };

    private static Component[] Savings(SceneObject it) =>
    [
        new AngleDetectorComponent { activationEventList = [OnStart], currentAxis = AngleDetectorComponent.RotationAxis.Y, detectionRange = 200 },
        new ShakeDetectionComponent { activationEventList = [OnGrab], deactivationEventList = [OnDrop], shakeAmount = 1, thresholdInSeconds = 0.15f },
        new ConditionComponent
        {
            activationEventList = [OnStart], onConditionValid = OnCustomActionOne, onConditionNotValid = OnCustomActionTwo,
            conditions =
            [
                new() { positiveEventList = [OnActivationAngleExit], negativeEventList = [OnActivationAngleEnter] },
                new() { positiveEventList = [OnShakeObjectBegin], negativeEventList = [OnShakeObjectEnd] },
            ],
        },
        new ProjectileEmitterComponent
        {
            activationEventList = [OnCustomActionOne, OnBreak, OnBreak, OnBreak, OnBreak], projectiles = [Coin], speed = 2,
        },
        new AchievementsCallerComponent { activationEventList = [OnCustomActionOne], discoveries = [DiscoveryID.Cheapz] },
        Sound(it, Jingle, OnShakeObjectBegin, OnCustomActionOne),
    ];
}
