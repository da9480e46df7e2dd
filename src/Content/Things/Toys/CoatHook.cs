using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>
    /// Part of a wall, and no thing to be taken. Whoever is thrown against it hangs there by the collar until it lets him go, or somebody takes him down.
    /// </summary>
    public static readonly Template CoatHook = new Thing("CoatHook", 5, Stuff.Metal)
    {
        Parts = static it =>
        {
            it.Get<RigidBody>()!.StaysKinematic = true;
            return Collar(it);
        },
    };

    /// <summary>The same without a wall: it hangs wherever one lets go of it, and so does whoever is thrown against it there.</summary>
    public static readonly Template SkyHook = new Thing("SkyHook", 1.6f, Stuff.Metal)
    {
        Hovers = true, Punch = 6, Hurt = 14, Parts = Collar,
        Secret = ("ID_HINT_SKYHOOK", "It stays in the air where you let go.<br>Throw somebody against it, and he does, too."),
    };

    private static Component[] Collar(SceneObject it)
    {
        Feel(it, "marker.hook", 1.5f,
            new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 20, layers = Patrons, sendNetworkEvents = true });
        return
        [
            new AttacherComponent
            {
                activationEventList = [OnCollisionTriggerEnter], objectToCreateJoint = AttacherComponent.AttachType.OnBaseItemRigidbody,
                snappingTransform = it.Child("marker.hook"),
                onlyWhoeverIsOffHisFeet = true, dontAttachOnAlreadyAttachedEnemies = true, enemyAlwaysDragging = true, makeEnemyRagdoll = true,
                disableEnemyStuckCheck = true,
                hasTimeLimitOnEnemy = true, timeToBreakJoint = 8, timeForReattach = 3,
            },
            new KickingComponent { activationEventList = [OnAttacherJoin], deactivationEventList = [OnAttacherBreak] },
            Sound(it, Sounds.SoftThuds[0], OnAttacherJoin),
        ];
    }
}
