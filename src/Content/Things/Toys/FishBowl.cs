using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Flop =
        new("Flop", 0.3f, static () => new Sketch(0.2).Burst(0, 700, 0.7, 0.001, 0.03, 1).Bubble(0.02, 400, 0.5, 0.3).Faded().Loud(-22).Samples);

    /// <summary>Whenever it has come to rest it tries again, until its time is over. It darts off from whatever flies past.</summary>
    public static readonly Template Goldfish = new Thing("Goldfish", 0.2f, Stuff.Soft)
    {
        Hurt = 6, IsWet = true,
        Parts = static it =>
        {
            it.Add(new SceneObject("eyes", new SphereCollider { Radius = 1.1f, IsTrigger = true }, new ApplyForceToObjectComponent
            {
                setDirectionByImpact = true, setForceByImpact = true, detectCollisionUsingTrigger = true,
                selfActivationOnCollisionOrTriggerEnter = true, forceMode = ForceMode.Impulse, targetObject = it.Get<RigidBody>(), mostByImpact = 1.2f,
            })
            { Layer = Layers.PropsLayer });
            return
            [
            new CollisionDetectionComponent
            {
                activationEventList = [OnStart, OnDrop], deactivationEventList = [OnCollisionEnter], minimumCollisionVelocity = 0.9f,
            },
            new TimeCounterComponent { activationEventList = [OnCollisionEnter], deactivationEventList = [OnGrab], timeThresholds = [25] },
            new MovementComponent
            {
                activationEventList = [OnCollisionEnter], deactivationEventList = [OnFirstTimeThreshold, OnGrab], forceBegin = 2, forceEnd = 0.4f,
            },
            new ApplyForceToSelfComponent
            {
                activationEventList = [OnMovementEnd], forceDirectionType = ApplyForceToSelfComponent.ForceDirectionType.Absolute,
                forceMode = ForceMode.Impulse, force = new(0.15f, 0.8f, 0.1f),
            },
            Sound(it, Flop, OnMovementEnd),
            ];
        },
    };

    /// <summary>Two steps wide, and nobody keeps his feet in it.</summary>
    private static readonly Template Puddle = new("Puddle", static () => new SceneObject("Puddle", new PuddleController { slipForce = 60 }, new ParticleSystem
    {
        shape = ParticleShape.Drop, rate = 40, duration = 8, life = (0.5f, 0.9f), speed = (0.5f, 1.6f), size = (0.04f, 0.1f), spread = 70, radius = 1.3f,
        gravity = 0.5f,
        startColour = new(0.6f, 0.8f, 0.95f, 0.7f), endColour = new(0.6f, 0.8f, 0.95f, 0.2f), collides = true, diesOnHit = true, collidesWith = Patrons,
    }));

    /// <summary>Breaks when it falls. The floor is wet then, and somebody is angry.</summary>
    public static readonly Template FishBowl = new Thing("FishBowl", 2, Stuff.Glass)
    {
        BreaksAt = 5, Hurt = 32, IsWet = true,
        Parts = static _ => [new BreakOnHitFloor { minVelocityToDestroy = 3 }, new InstantiateOnExplode { templates = [Puddle, Goldfish], adjust = 0.4f }],
    };
}
