using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Theremin = new("Theremin", 2, static () =>
    {
        double phase = 0;
        return new Sketch(2.4).Draw(0, 2.4, t =>
        {
            phase += (640 + 190 * Math.Sin(t * Math.PI) + 14 * Math.Sin(t * 38)) / Sketch.Rate;
            return Math.Sin(2 * Math.PI * phase) + 0.2 * Math.Sin(4 * Math.PI * phase);
        }).Looped(0.4).Loud(-25).Samples;
    });

    /// <summary>Let go, it looks for somebody, hovers over his head and takes a closer look. After a while it has seen enough.</summary>
    public static readonly Template Saucer = new Thing("Saucer", 1, Stuff.Metal)
    {
        BreaksAt = 7, Knocks = 2, Hurt = 16, Use = ItemUse.Throw,
        Parts = static it =>
        [
            new TimeCounterComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab], timeThresholds = [0.3f, 14] },
            new BodyGravityControlComponent { enableOnComponentActivate = false, activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab] },
            new DeprecatedTriggerDetectionComponent { activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnGrab, OnCollisionTriggerEnter], triggerRadius = 14, collisionMask = Patrons },
            new MoveToTargetComponent
            {
                activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnSecondTimeThreshold, OnGrab], ClearTargetOnDisable = true, targetPositionOffset = new(0, 3, 0),
                MovementForceMode = ForceMode.Acceleration, MovementForce = 16, velocityLimit = 4, KeepRotationStable = true,
            },
            new RotateAnimationByCurveComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab],
                targetObject = it.Child("part.ring"), repeatInverted = false, yAxis = static way => 360 * way,
            },
            Hum(it, Theremin, OnFirstTimeThreshold, OnSecondTimeThreshold, OnGrab),
        ],
    };
}
