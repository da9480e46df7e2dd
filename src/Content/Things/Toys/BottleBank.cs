using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private const int Bottles = 3;
    private const float OneBottle = 0.15f;  // seconds in which all of its parts go in

    private static readonly AudioClip Crunch = new("Crunch", 0.9f, static () =>
    {
        var s = new Sketch(0.9).Burst(0, 700, 0.7, 0.01, 0.3, 0.6);
        for (int i = 0; i < 40; i++)
            s.Strike(s.Noise.Range(0, 0.55), [s.Noise.Pitch(1500, 6000)], 0.05,
                s.Noise.Range(0.1, 0.4)).Burst(s.Noise.Range(0, 0.55), s.Noise.Pitch(1800, 7000), 1, 0.0002, 0.01, s.Noise.Range(0.2, 0.6));
        return s.Driven(1.4).InRoom(0.3, 0.1, 0.1).Faded().Loud(-17).Samples;
    });

    private static readonly AudioClip Refusal = new("Refusal", 0.5f, static () => new Sketch(0.45)
        .Sine(0, 196, 190, 0.1, 0.004, 0.4, 1).Sine(0, 392, 380, 0.1, 0.004, 0.3, 0.5).Sine(0, 588, 570, 0.1, 0.004, 0.3, 0.4).Driven(3).Faded()
        .Loud(-20).Samples);

    /// <summary>Takes glass and nothing else, and pays a coin for every third bottle.</summary>
    public static readonly Template BottleBank = new Thing("BottleBank", 90, Stuff.Metal)
    {
        Use = ItemUse.Carry, Grip = 4, Hurt = 10,
        Parts = static it =>
        {
            Gullet(it, new() { physicMaterials = [Stuff.Glass.Surface], onCollisionTriggerEnter = OnCustomActionOne });
            var others = Gullet(it, new() { onCollisionTriggerEnter = OnCustomActionTwo });
            others.physicMaterials = [Stuff.Wood.Surface, Stuff.Metal.Surface, Stuff.Plastic.Surface, Stuff.Soft.Surface];
            var paid = new CounterComponent
            {
                activationEventList = [OnCustomActionOne], targetCount = Bottles, minimumTimeBetweenCounts = OneBottle,
                alwaysInvokeThisActionOnClientSide = true,
            };
            paid.OnCounterReached.Add(paid.ResetCount);
            paid.OnCounterReached.Add(() => it.Get<BaseItem>()!.InvokeItemAction(OnCustomActionThree));
            return
            [
                new WaitToDestroyItemComponent
                {
                    activationEventList = [OnCustomActionOne], destroyAnotherObject = true, destroyRoots = false, ignoreSameRoot = true,
                    delayBeforeDestroying = 0.1f,
                },
                new ApplyForceToObjectComponent
                {
                    activationEventList = [OnCustomActionTwo], useReceivedActivationTarget = true, direction = new(0, 0.35f, -1), force = 7,
                    onlyReceived = true,
                },
                paid, new ProjectileEmitterComponent
                {
                    activationEventList = [OnCustomActionThree], projectiles = [Coin!], speed = 2.5f,
                },
                Sound(it, Crunch, OnCustomActionOne), Sound(it, Refusal, OnCustomActionTwo), Sound(it, Jingle!, OnCustomActionThree),
            ];
        },
    };

    private static NewTriggerDetectionComponent Gullet(SceneObject it, NewTriggerDetectionComponent how)
    {
        var mouth = it.Child("marker.mouth")!.Add(new SceneObject("gullet", new SphereCollider { Radius = 0.42f, IsTrigger = true }));
        (how.activationEventList, how.maxActivations, how.collidersSize) = ([OnStart], 0, 12);
        (how.onlyGrabbableEntities, how.waitsForHands, how.enableColliderWithActivation, how.IgnoreRemotePlayers) = (true, true, false, true);
        (how.rbIgnorelayers, how.rbIgnoreTags) = (Patrons, [Flame.Fire]);
        mouth.Add(how);
        return how;
    }
}
