using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>
    /// Catches up to four loose things that nobody holds. On a back it hangs down, and goes along; whoever sees it coming has it on his nose.
    /// </summary>
    public static readonly Template FlyPaper = new Thing("FlyPaper", 0.2f, Stuff.Soft)
    {
        Hurt = 2,
        Parts = static it =>
        {
            var glue = new Glue();
            NewTriggerDetectionComponent strip =
                new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 20, layers = Things | Patrons, sendNetworkEvents = true };
            strip.manualEvent.Add(glue.Meet);
            Feel(it, "marker.tip", 0.5f, strip);
            var loose = new ItemComponentTargetFilter { targetableLayers = Things };
            var onBack = new AttacherComponent
            {
                activationEventList = [OnCustomActionOne], deactivationEventList = [OnGrab], enemyCanBreakJointToMove = false, timeForReattach = 4,
                useRotation = true, useOffsetPosition = true, offsetPosition = new(0, 0.7f, -0.5f),
                conectedJointMass = 10, // with a mallet on it, it would fling him through the room
            };
            onBack.activateEvents.Add(() => it.Get<GrabbableEntity>()!.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true));
            return
            [
                glue, loose, onBack, new AttacherComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], targetFilter = loose, maxConnectedBodies = 4, dontAttachOnGrabbledItens = true,
                    timeForReattach = 4, breakForce = 260,
                    snapToPosition = true, snappingType = AttacherComponent.SnappingType.Offset, snapOffset = new(0, -1.1f, 0),
                },
                new GetNPCBodyPartComponent
                {
                    activationEventList = [OnCustomActionTwo], deactivationEventList = [OnGrab], targetBodyPart = BodyParts.nosePoint,
                    eventToCall = OnCustomActionThree,
                },
                new AttachAsChildComponent { activationEventList = [OnCustomActionThree], deactivationEventList = [OnGrab], snapToTransform = true },
                Sound(it, Sounds.SoftThuds[1], OnAttacherJoin), Sound(it, Sounds.SoftThuds[1], OnCustomActionThree),
            ];
        },
    };

    /// <summary>Tells a back from a front.</summary>
    private sealed class Glue : Component
    {
        private const float Rest = 1.5f; // seconds in which a hand gets it off somebody

        private float restsUntil;

        protected override void OnStart() => Get<BaseItem>()!.Event(OnGrab).Add(_ => restsUntil = Time.Now + Rest);

        public void Meet(SceneObject met)
        {
            if (met.Name != "torso" || Time.Now < restsUntil || Get<Clinging>() is { IsStuck: true }
                || met.Get<CWRigidBody>()?.ownerBipedal is not EnemyBip { animator: { } body }) return;
            bool isSeen = Vector3.Dot(Object.Position - met.Position, body.Object.Forward) > 0;
            if (isSeen) Object.SetPose(Object.Position, body.Object.Rotation); // however it flew, it hangs down
            Get<BaseItem>()!.InvokeItemAction(isSeen ? OnCustomActionTwo : OnCustomActionOne, new[] { met });
        }
    }
}
