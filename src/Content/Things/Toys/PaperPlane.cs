using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private const float Glide = 0.62f;   // share of its weight that the air carries

    /// <summary>Sails with its nose ahead until it meets something. Each one was folded a little askew, and keeps to that side.</summary>
    public static readonly Template PaperPlane = new Thing("PaperPlane", 0.15f, Stuff.Soft)
    {
        Use = ItemUse.Throw, Hurt = 2,
        Parts = static it =>
        [
            new ApplyForceToSelfComponent
            {
                activationEventList = [OnDrop], deactivationEventList = [OnGrab, OnCollisionEnter],
                forceDirectionType = ApplyForceToSelfComponent.ForceDirectionType.Absolute,
                force = new(0, Physics.Gravity * Glide, 0), forceMode = ForceMode.Acceleration, randomAngle = 16, stopOnCollision = true,
            },
            new ApplyForceToSelfComponent
            {
                activationEventList = [OnDrop], deactivationEventList = [OnGrab, OnCollisionEnter],
                forceDirectionType = ApplyForceToSelfComponent.ForceDirectionType.TorqueContinuous,
                stopOnCollision = true,
            },
            new DelayComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab], delay = 0.12f },
            new SpeedChangeComponent { activationEventList = [OnDelayFinished], reductionPercentage = 45 }, // nobody throws paper as fast as a bottle
            new CollisionDetectionComponent { activationEventList = [OnStart] },
            new NPCExpressionComponent { activationEventList = [OnCollisionEnter], overrideEmotional = true, emotionType = EmotionType.MildAmusement },
            Sound(it, Bangs.Paper, OnGrab, OnCollisionEnter),
        ],
    };
}
