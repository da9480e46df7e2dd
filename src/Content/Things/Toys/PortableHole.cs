using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Gone =
        new("Gone", 0.9f, static () => new Sketch(0.8).Sine(0, 1500, 90, 0.18, 0.01, 0.6, 1).Sine(0, 1510, 95, 0.18, 0.01, 0.6, 0.5)
            .Burst(0.5, 300, 0.6, 0.01, 0.2, 0.7).InRoom(0.5, 0.3, 0.3).Faded().Loud(-18).Samples);

    /// <summary>Lies where it falls. Who steps into it is gone, and so is what is thrown there.</summary>
    public static readonly Template PortableHole = new Thing("PortableHole", 1, Stuff.Soft)
    {
        Grip = 30,
        Parts = static it =>
        {
            Feel(it, "marker.depth", 0.9f, new()
            {
                activationEventList = [OnCollisionEnter], deactivationEventList = [OnGrab], maxActivations = 0, collidersSize = 8, layers = Patrons | Things,
            });
            return
            [
                new CollisionDetectionComponent
                {
                    activationEventList = [OnDrop], deactivationEventList = [OnGrab], collisionLayers = Layers.Mask(Layers.Scene),
                },
                new KinematicOnLayerCollisionComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab] },
                new EnemyRemoverComponent { activationEventList = [OnCollisionTriggerEnter], timerToDestroyEnemy = 0.6f },
                new WaitToDestroyItemComponent { activationEventList = [OnCollisionTriggerEnter], destroyAnotherObject = true, delayBeforeDestroying = 0.2f },
                new PlayEffectAtPositionComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], effectToInstantiate = Flames.Puff, useReceivedTargetPosition = true,
                },
                new ChangeCollidersToTriggerWhenGrabbed { bodyColliders = it.GetAllBelow<Collider>() },
                Sound(it, Gone, OnCollisionTriggerEnter),
            ];
        },
    };
}
