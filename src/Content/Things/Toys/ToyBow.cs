using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>Flies cup first, thrown as well as shot. It stays on whose head it meets: three times, then the cup is dry.</summary>
    public static readonly Template ToyArrow = new Thing("ToyArrow", 0.3f, Stuff.Wood)
    {
        Hurt = 10,
        Parts = static it =>
        {
            it.Child("marker.tip")!.Add(new DeprecatedTriggerDetectionComponent // a trigger would brake it: what flies fast sweeps with all that it has
            {
                activationEventList = [OnDrop], deactivationEventList = [OnGrab], triggerRadius = 0.4f, collisionMask = Patrons, maxTriggerOverlaps = 6,
                waitUntilNoOverlapsForReset = false, sendNetworkEvents = true,
            });
            return
            [
                new SnappableGrabbableItem(), new CollisionDetectionComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab] },
                new DirectionBySpeedComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab, OnCollisionEnter] },
                new AttacherComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnGrab], placeToAttach = AttacherComponent.AttachEnum.Head,
                    enemyCanBreakJointToMove = false,
                    cantBeActivatedAfterDeactivated = true, attachedTimesToConsider = 3, snapToPosition = true,
                    snappingType = AttacherComponent.SnappingType.TriggerPosition,
                    syncAttachedPosition = true, syncAttachOption = AttacherComponent.SyncAttachOption.Both,
                    blockDisappearWhileAttached = true, hasTimeLimit = true, timeToBreakJoint = 40, timeForReattach = 1,
                },
                Sound(it, Suck, OnAttacherJoin), Sound(it, Plop, OnAttacherBreak),
            ];
        },
    };

    /// <summary>One hand holds it, the other lays on an arrow and draws.</summary>
    public static readonly Template ToyBow = new Thing("ToyBow", 0.8f, Stuff.Wood)
    {
        Use = ItemUse.Aim, BreaksAt = 9, Knocks = 4, Hurt = 10,
        Parts = static it =>
        {
            var nock = it.Child("marker.nock")!;
            Feel(it, "marker.nock", 0.25f,
                new() { activationEventList = [OnGrab], deactivationEventList = [OnDrop], maxActivations = 0, collidersSize = 2, layers = Things });
            var (socket, held) = (At(nock, "socket"), At(nock, "held"));
            it.Add(new Bowstring(it.Child("marker.top")!, held, it.Child("marker.bottom")!));
            socket.Add(new RigidBody { IsKinematic = true });
            var (arrows, hold) =
                (new ItemComponentTargetFilter { names = [ToyArrow.Name] },
                    new JointControlComponent { joint = socket.Add(new FixedJoint { Enabled = false }) });
            return
            [
                arrows, hold, new SnapGrabbableItemComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], targetFilter = arrows, jointControl = hold, socket = socket,
                    pointToLookAt = it.Child("marker.rest"), backPoint = held, resetBackPointOnDetach = true, forceOnDetach = 5.2f, angleToDetach = 130,
                },
                Sound(it, Ropes.Stretch, OnSnapBegin), Sound(it, Ropes.Twangs[0], OnSnapEnd),
            ];

            SceneObject At(SceneObject place, string name) =>
                it.Add(new SceneObject(name) { LocalPosition = place.LocalPosition, LocalRotation = place.LocalRotation });
        },
    };

    /// <summary>From one tip over the hand to the other.</summary>
    private sealed class Bowstring(SceneObject top, SceneObject held, SceneObject bottom) : Component
    {
        private readonly LineView line =
            new() { startWidth = 0.02f, endWidth = 0.02f, startColour = new(0.9f, 0.87f, 0.8f, 1), endColour = new(0.9f, 0.87f, 0.8f, 1) };

        protected override void OnCreated() => Object.Add(line);

        protected override void OnLateFrame()
        {
            line.Points.Clear();
            line.Points.Add(top.Position);
            line.Points.Add(held.Position);
            line.Points.Add(bottom.Position);
        }
    }
}
