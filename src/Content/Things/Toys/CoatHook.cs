using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>Part of a wall, and no thing to be taken. Whoever is thrown against it hangs there by the collar until it lets him go, or somebody takes him down.</summary>
    public static readonly Template CoatHook = new Thing("CoatHook", 5, Stuff.Metal)
    {
        Parts = static it =>
        {
            it.Get<RigidBody>()!.StaysKinematic = true;
            Feel(it, "marker.hook", 1.5f, new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 20, layers = Patrons, sendNetworkEvents = true });
            return
            [
                new AttacherComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], objectToCreateJoint = AttacherComponent.AttachType.OnBaseItemRigidbody, snappingTransform = it.Child("marker.hook"),
                    onlyWhoeverIsOffHisFeet = true, dontAttachOnAlreadyAttachedEnemies = true, enemyAlwaysDragging = true, makeEnemyRagdoll = true, disableEnemyStuckCheck = true,
                    hasTimeLimitOnEnemy = true, timeToBreakJoint = 8, timeForReattach = 3,
                },
                new KickingComponent { activationEventList = [OnAttacherJoin], deactivationEventList = [OnAttacherBreak] }, Sound(it, Sounds.SoftThuds[0], OnAttacherJoin),
            ];
        },
    };
}
