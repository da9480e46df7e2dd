using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Phew =
        new("Phew", 1.2f, static () => new Sketch(1).Burst(0, 2600, 0.6, 0.01, 0.5, 0.8).Bubble(0.05, 500, 0.8, 0.4).Faded().Loud(-19).Samples);

    private static readonly SmokeReaction Choking = new() { name = "Choking", AnimationName = "LoopChoke", AnimationDuration = 3 };

    /// <summary>At first one only smells it.</summary>
    private static readonly ReactionSequenceCaller Stench = new()
    {
        name = "Stench", AnimationName = "LoopChoke", AnimationDuration = 0.6f, combatOnEnd = true, reactionOnEnd = Choking,
        reactionOnDamage = Patron.TooMuch,
    };

    /// <summary>It opens where it lands, and whoever stands there has other worries for a while.</summary>
    public static readonly Template StinkBomb = new Thing("StinkBomb", 0.6f, Stuff.Plastic)
    {
        Use = ItemUse.Throw, Hurt = 10,
        Parts = static it =>
        {
            Feel(it, "marker.mouth", 3.2f, new()
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab], maxActivations = 0,
                collidersSize = 8, layers = Patrons,
            });
            return
            [
                new CollisionDetectionComponent
                {
                    activationEventList = [OnDrop], deactivationEventList = [OnGrab, OnCollisionEnter], minimumCollisionVelocity = 3,
                },
                // also where it has only been told of: a friend sees it land earlier, and then nothing here feels the floor any more
                new TimeCounterComponent { activationEventList = [OnCollisionEnter], deactivationEventList = [OnGrab], timeThresholds = [0.05f, 7] },
                new ReactionCallerComponent { activationEventList = [OnCollisionTriggerEnter], reaction = Stench },
                new DestroyObjectComponent { activationEventList = [OnCollisionEnter], targetsToDestroy = [it.Child("part.cork")!] },
                new SpawnStench(it.Child("marker.mouth")!) { activationEventList = [OnCollisionEnter] },
                Sound(it, Phew, OnCollisionEnter),
            ];
        },
    };

    private static readonly Template Fumes =
        new("Fumes", static () => new SceneObject("Fumes", new SimpleTimedObjectRemoverLogic { secondsToWaitUntilDestruction = 11 }, new ParticleSystem
        {
            shape = ParticleShape.Smoke, rate = 22, loop = false, duration = 7, life = (2, 4), speed = (0.6f, 1.8f), size = (0.5f, 0.9f), growth = 3,
            spread = 85,
            drag = 0.7f,
            startColour = new(0.45f, 0.62f, 0.12f, 0.4f), endColour = new(0.5f, 0.6f, 0.2f, 0),
        }));

    /// <summary>The cloud stays where it came out, even if somebody carries the flask away.</summary>
    private sealed class SpawnStench(SceneObject mouth) : ItemComponent
    {
        public override void ActivateComponent(bool fromNetwork)
        {
            base.ActivateComponent(fromNetwork);
            Fumes.Make(mouth.Position, Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2));
        }
    }
}
