using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>Luck: whatever peg it flies over, it drops onto that.</summary>
    public static readonly Template Horseshoe = new Thing("Horseshoe", 1.2f, Stuff.Metal)
    {
        Use = ItemUse.Throw, Hurt = 18,
        Parts = static _ =>
        [
            new ThrowAssistComponent
            {
                directionTowardsTarget = Direction.Down, useGlobalDirection = true, originDiferential = Vector3.UnitY, sphereRadius = 1.1f, maxDistance = 6,
                layerMask = Layers.Mask(Layers.Scene), minForce = 5, multiplyFactor = 1400, upForce = 0.4f,
            },
        ],
    };

    /// <summary>Part of the floor, and no thing to be taken. Whatever horseshoe gets there, thrown or by hand, lies round it until a hand takes it.</summary>
    public static readonly Template HorseshoePeg = new Thing("HorseshoePeg", 20, Stuff.Wood)
    {
        Parts = static it =>
        {
            it.Get<RigidBody>()!.StaysKinematic = true;
            foreach (var part in it.GetAllBelow<Collider>()) part.Object.Layer = Layers.Scene;
            NewTriggerDetectionComponent air = new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 20, layers = Things };
            air.onCollisionTriggerEnter = OnCustomActionOne;
            air.manualEvent.Add(static thing => thing.GetAbove<RigidBody>()?.Get<ThrowAssistComponent>()?.ActivateComponent());
            it.Add(new SceneObject("air", new SphereCollider { Radius = 1.5f, IsTrigger = true }, air) { LocalPosition = new(0, 2.5f, 0) });
            Feel(it, "marker.ring", 0.9f,
                new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 20, layers = Things, sendNetworkEvents = true });
            var shoes = new ItemComponentTargetFilter { names = ["Horseshoe"] };
            return
            [
                new ThrowTargetComponent(), shoes, new AttacherComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], targetFilter = shoes, dropItemOnAttach = true,
                    objectToCreateJoint = AttacherComponent.AttachType.OnBaseItemRigidbody,
                    snapToPosition = true, snappingType = AttacherComponent.SnappingType.TransformObject, snappingTransform = it.Child("marker.ring"),
                    timeForReattach = 1,
                },
                Sound(it, Sounds.MetalKnocks[0], OnAttacherJoin), Sound(it, Sounds.Applause, OnAttacherJoin),
            ];
        },
    };
}
