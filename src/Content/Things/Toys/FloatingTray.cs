using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private const float BelowCeiling = 1, Highest = 20;

    /// <summary>
    /// Stays in the air where one lets go of it, and brings a round of drinks. With three things glued to it it rises to the ceiling; a drop
    /// of glue on its underside, and it never comes down again.
    /// </summary>
    public static readonly Template FloatingTray = new Thing("FloatingTray", 1.2f, Stuff.Metal)
    {
        Hurt = 18, Grip = 4, Serves = true,
        Parts = static it =>
        {
            foreach (var hand in it.Children.Where(static part => part.IsGrabPoint))
                hand.LocalPosition = (hand.LocalPosition * 0.9f) with { Y = -0.15f }; // it carries from below
            Serve(it);
            var hangs = new GluePhysicsControlComponent
            {
                enableOnComponentActivate = false, activationEventList = [OnStart, OnDrop], deactivationEventList = [OnGrab],
            };
            var rises = new MoveToTargetComponent { deactivationEventList = [OnGrab], UsePhysicsToMove = false, MovementForce = 0.5f };
            var load = new CountFixedJointComponent
            {
                activationEventList = [OnDrop], deactivationEventList = [OnGrab], targetCount = 3, castRadius = 0.05f, castLayers = Things,
                clearCountEventAfterActivation = false,
            };
            load.OnCountReached.Add(() =>
            {
                rises.TargetPosition = Physics.Ray(it.Position, Vector3.UnitY, Highest, out var ceiling, Layers.Mask(Layers.Scene))
                    ? ceiling.Point - Vector3.UnitY * BelowCeiling : it.Position;
                rises.ActivateComponent();
            });
            var below = it.Add(new SceneObject("underside", new BoxCollider { Size = new(0.7f, 0.22f, 0.7f), IsTrigger = true })
            {
                LocalPosition = new(0, -0.13f, 0),
            });
            var glued = below.Add(new NewTriggerDetectionComponent
            {
                activationEventList = [OnDrop], tags = [Gadgets.Glue], sendNetworkEvents = true, onCollisionTriggerEnter = OnCustomActionOne,
            });
            glued.manualEvent.Add(_ => hangs.SetPermanentlyAttached());
            glued.fromNetworkScenario.Add(hangs.ReceiveNetworkPosition);
            glued.fromNetworkScenario.Add(hangs.SetPermanentlyAttached);
            return [hangs, rises, load];
        },
    };

    /// <summary>Three different ones: each place takes the next.</summary>
    private static void Serve(SceneObject tray)
    {
        var waiter = new ObjectSpawner { spawnOnStart = false, spawnPrefabs = [] };
        tray.Add(new SceneObject("waiter", waiter));
        Template[] round = [Barware.Pint, Barware.WhiskeyBottle, Barware.BeerBottle];
        for (int i = 0; i < round.Length; i++)
        {
            float angle = MathF.Tau * i / round.Length;
            tray.Add(new SceneObject("place", new ObjectSpawner
            {
                spawnPrefabs = [.. round.Select(static drink => new ObjectSpawner.SpawnPrefab(drink))], dontDoRandomSpawn = true, isGroup = true,
                objectSpawnerParent = waiter,
            })
            {
                LocalPosition = new(0.27f * MathF.Cos(angle), 0.05f, 0.27f * MathF.Sin(angle)),
            });
        }
    }
}
