using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Hiss = new("SpiderHiss", 0.5f, static () => new Sketch(0.45).Burst(0, 5200, 0.7, 0.05, 0.35, 1).Burst(0.02, 3000, 1.2, 0.03, 0.2, 0.4).Faded().Loud(-23).Samples);

    /// <summary>Nobody whom it touches asks whether it is real.</summary>
    public static readonly Template Spider = new Thing("Spider", 0.3f, Stuff.Soft)
    {
        Hurt = 2,
        Parts = static it =>
        [
            new ItemComponentTargetFilter { targetableLayers = Patrons },
            new CollisionDetectionComponent { activationEventList = [OnStart], collisionLayers = Patrons },
            new EnemyRunAwayComponent { activationEventList = [OnCollisionEnter] },
            Sound(it, Hiss, OnCollisionEnter),
        ],
    };
}
