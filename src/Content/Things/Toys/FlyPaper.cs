using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>Catches up to four loose things that nobody holds. On a back it hangs down, and goes along.</summary>
    public static readonly Template FlyPaper = new Thing("FlyPaper", 0.2f, Stuff.Soft)
    {
        Hurt = 2,
        Parts = static it =>
        {
            Feel(it, "marker.tip", 0.5f, new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 20, layers = Things | Patrons, sendNetworkEvents = true });
            var (loose, backs) = (new ItemComponentTargetFilter { targetableLayers = Things }, new ItemComponentTargetFilter { targetableLayers = Patrons, names = ["torso"] });
            var onBack = new AttacherComponent
            {
                activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnGrab], targetFilter = backs, enemyCanBreakJointToMove = false, timeForReattach = 4,
                useRotation = true, useOffsetPosition = true, offsetPosition = new(0, 0.7f, -0.5f),
            };
            onBack.activateEvents.Add(() => it.Get<GrabbableEntity>()!.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true));
            return
            [
                loose, backs, onBack, new AttacherComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], targetFilter = loose, maxConnectedBodies = 4, dontAttachOnGrabbledItens = true, timeForReattach = 4, breakForce = 260,
                    snapToPosition = true, snappingType = AttacherComponent.SnappingType.Offset, snapOffset = new(0, -1.1f, 0),
                },
                Sound(it, Sounds.SoftThuds[1], OnAttacherJoin),
            ];
        },
    };
}
