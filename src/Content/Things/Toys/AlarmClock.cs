using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Tick =
        new("Tick", 0.08f, static () => new Sketch(0.08).Strike(0, [2900, 4700], 0.02, 0.5).Burst(0, 3500, 1, 0.0002, 0.006, 0.5).Faded().Loud(-27).Samples);

    private static readonly AudioClip Ring = new("Ring", 1, static () =>
    {
        var s = new Sketch(1.2);
        for (int i = 0; i < 34; i++) s.Strike(i * 0.0353, i % 2 == 0 ? [1850, 3120, 4870, 6900] : [1930, 3290, 5040, 7100], 0.35, 0.16, 0.002);
        return s.Looped(0.2).Loud(-15).Samples;
    });

    private static readonly SimpleReactionData Startled =
        new() { name = "Startled", AnimationName = "Cover", AnimationDuration = 1.4f, canOverrideItself = false, dialogType = DialogType.BeingHit };

    /// <summary>
    /// Ticks as soon as it is let go, and some seconds later it wakes the whole bar, and the next one if somebody leaves meanwhile. A good knock ends it.
    /// </summary>
    public static readonly Template AlarmClock = new Thing("AlarmClock", 1.1f, Stuff.Metal)
    {
        BreaksAt = 8, Knocks = 3, Hurt = 16,
        Parts = static it =>
        {
            Feel(it, "marker.reach", 9, new()
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab, OnTakeDamage], maxActivations = 0,
                collidersSize = 200,
                layers = Patrons | Layers.Mask(Layers.Character),
            });
            var ring = Hum(it, Ring, OnFirstTimeThreshold, OnSecondTimeThreshold, OnGrab, OnTakeDamage);
            ring.mustPlayAsync = true;
            return
            [
                new TimeCounterComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab], timeThresholds = [4, 10] },
                new LoopComponent
                {
                    activationEventList = [OnDrop], deactivationEventList = [OnGrab, OnFirstTimeThreshold, OnTakeDamage], loopDelayToActive = 0.5f,
                    loopDelayToDeactivate = 0.5f,
                    onBeginActivationEventList = [OnCustomActionOne], onFinishActivationEventList = [OnCustomActionOne],
                },
                new RotateAnimationByCurveComponent
                {
                    activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab, OnTakeDamage],
                    targetObject = it.Child("part.hammer"),
                    timeScaleMovement = 0.03f, zAxis = static way => way * 50 - 25,
                },
                Sound(it, Tick, OnCustomActionOne),
                ring,
                new ActivateEnemyComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnSecondTimeThreshold, OnGrab, OnTakeDamage],
                },
                new ReactionCallerComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], reaction = Startled, hostAuthority = true,
                    stopReactionOnDisableDestroy = false, // whoever smashes it sees them take their hands down
                },
            ];
        },
    };
}
