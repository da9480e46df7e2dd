using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Hiss =
        new("SpiderHiss", 0.5f, static () => new Sketch(0.45).Burst(0, 5200, 0.7, 0.05, 0.35, 1).Burst(0.02, 3000, 1.2, 0.03, 0.2, 0.4).Faded()
            .Loud(-23).Samples);

    /// <summary>
    /// Nobody whom it touches asks whether it is real: it sits on his head, and he runs. Where it finds itself in the air it hangs on its thread,
    /// up and down, until somebody takes it.
    /// </summary>
    public static readonly Template Spider = new Thing("Spider", 0.3f, Stuff.Soft)
    {
        Hurt = 2,
        Parts = static it =>
        {
            const float Hair = 0.78f, Sits = 10; // units above where a head turns; and seconds
            var feet = new AttacherComponent
            {
                activationEventList = [OnCustomActionTwo], deactivationEventList = [OnGrab], baseItemSnapToTarget = true, enemyCanBreakJointToMove = false,
                dontAttachOnAlreadyAttachedEnemies = true, hasTimeLimit = true, timeToBreakJoint = Sits,
            };
            feet.activateEvents.Add(() => it.Get<GrabbableEntity>()!.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true));
            it.Add(new SceneObject("feet") { LocalPosition = new(0, -Hair, 0) }).Add(feet);
            return
            [
                new ItemComponentTargetFilter { targetableLayers = Patrons },
                new CollisionDetectionComponent { activationEventList = [OnStart], collisionLayers = Patrons, sendNetworkEvents = true },
                new GetNPCBodyPartComponent
                {
                    activationEventList = [OnCollisionEnter], deactivationEventList = [OnGrab], targetBodyPart = BodyParts.head,
                    eventToCall = OnCustomActionTwo,
                },
                new EnemyRunAwayComponent { activationEventList = [OnCollisionEnter] },
                new MoveAnimationByCurveComponent
                {
                    activationEventList = [OnCustomActionOne], deactivationEventList = [OnGrab], targetObject = it,
                    useGlobalPosition = true, useNetworkTime = true, timeScaleMovement = 4, yAxis = static way => 0.7f * (MathF.Cos(way * MathF.PI) - 1),
                },
                new Thread(), Sound(it, Hiss, OnCollisionEnter),
            ];
        },
    };

    /// <summary>From whatever is above it. Without a floor right below, it holds.</summary>
    private sealed class Thread : Component
    {
        private const float Floor = 1, Longest = 14; // units

        private readonly LineView silk =
            new() { startWidth = 0.012f, endWidth = 0.012f, startColour = new(0.85f, 0.87f, 0.9f, 0.7f), endColour = new(0.85f, 0.87f, 0.9f, 0.7f) };
        private Vector3? from;

        protected override void OnStart()
        {
            if (Get<BaseItem>() is not { } spider || spider.IsGrabbed() || Physics.Ray(Object.Position, -Vector3.UnitY, Floor, out _)
                || !Physics.Ray(Object.Position, Vector3.UnitY, Longest, out var above, Layers.Mask(Layers.Scene))) return;
            from = above.Point;
            Object.Add(silk);
            Get<RigidBody>()!.IsKinematic = true;
            spider.Event(OnGrab).Add(_ => Cut());
            spider.Event(OnTakeDamage).Add(_ => Cut());
            spider.Event(OnAttacherJoin).Add(_ => Cut());
            spider.InvokeItemAction(OnCustomActionOne);
        }

        protected override void OnLateFrame()
        {
            if (from is not { } above) return;
            silk.Points.Clear();
            silk.Points.Add(above);
            silk.Points.Add(Object.Position);
        }

        private void Cut()
        {
            if (from is null) return;
            from = null;
            silk.Points.Clear();
            Get<RigidBody>()!.IsKinematic = false;
            foreach (var sways in Object.GetAllBelow<MoveAnimationByCurveComponent>()) sways.DeactivateComponent();
        }
    }
}
