using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Chatter = new("Chatter", 1, static () =>
    {
        var s = new Sketch(1.2);
        for (int i = 0; i < 14; i++) s.Strike(i / 12.0, [1900, 3300, 5200], 0.02, 0.5, 0.1).Burst(i / 12.0, 2400, 1, 0.0002, 0.008, 0.6);
        return s.Looped(0.2).Loud(-21).Samples;
    });

    /// <summary>Let go, they hop about and bite whom they meet. After three bites the spring is broken.</summary>
    public static readonly Template ChatteringTeeth = new Thing("ChatteringTeeth", 0.8f, Stuff.Plastic)
    {
        BreaksAt = 20, Knocks = 3, Hurt = 14,
        Parts = static it =>
        [
            new TimeCounterComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab], timeThresholds = [0.7f, 12] },
            new ColliderControlComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab], damageSelfOnHitEnemy = true,
            },
            new LoopComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab], loopDelayToActive = 0.25f,
                loopDelayToDeactivate = 0.25f,
                onBeginActivationEventList = [OnCustomActionOne],
            },
            new ApplyForceToSelfComponent
            {
                activationEventList = [OnCustomActionOne], forceDirectionType = ApplyForceToSelfComponent.ForceDirectionType.RelativeContinuous,
                forceMode = ForceMode.Impulse, force = new(0, 2.2f, 2),
            },
            new RotateAnimationByCurveComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab], targetObject = it.Child("part.jaw"),
                timeScaleMovement = 0.08f, xAxis = static way => way * -32,
            },
            Hum(it, Chatter, OnFirstTimeThreshold, OnSecondTimeThreshold, OnGrab),
        ],
    };
}
