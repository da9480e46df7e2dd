using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Chatter = new("Chatter", 1, static () =>
    {
        var s = new Sketch(1.2);
        for (int i = 0; i < 14; i++) s.Strike(i / 12.0, [1900, 3300, 5200], 0.02, 0.5, 0.1).Burst(i / 12.0, 2400, 1, 0.0002, 0.008, 0.6);
        return s.Looped(0.2).Loud(-21).Samples;
    });

    /// <summary>Let go, they hop to whoever is nearest and bite his leg. After three bites the spring is broken.</summary>
    public static readonly Template ChatteringTeeth = new Thing("ChatteringTeeth", 0.8f, Stuff.Plastic)
    {
        BreaksAt = 20, Knocks = 3, Hurt = 14,
        Parts = static it =>
        [
            new TimeCounterComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab], timeThresholds = [0.7f, 12] },
            new ColliderControlComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab], damageSelfOnHitEnemy = true,
            },
            new LoopComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab], loopDelayToActive = 0.17f,
                loopDelayToDeactivate = 0.17f,
                onBeginActivationEventList = [OnCustomActionOne],
            },
            new Snapping { activationEventList = [OnCustomActionOne] },
            new RotateAnimationByCurveComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab], targetObject = it.Child("part.jaw"),
                timeScaleMovement = 0.08f, xAxis = static way => way * -32,
            },
            Hum(it, Chatter, OnFirstTimeThreshold, OnSecondTimeThreshold, OnGrab),
        ],
    };

    /// <summary>One hop, to the nearest foot; or a bite, if it is there already.</summary>
    private sealed class Snapping : ItemComponent
    {
        private const float Sight = 10, Reach = 0.75f, Again = 1.3f;    // units, seconds
        private const float High = 2.8f, Far = 3;                       // units a second
        private const float Snap = 40, Hurt = 14;                       // N·s, life

        private float hungry;

        public override void ActivateComponent(bool fromNetwork)
        {
            base.ActivateComponent(fromNetwork);
            if (rb.OrNull() is not { } body) return;
            var foot = NearestFoot();
            var way = foot is null ? Object.Forward : foot.Object.Position - Object.Position;
            way = Vector3.Normalize(way with { Y = 0 } + Object.Forward * 0.001f);
            if (foot is not null && Time.Now > hungry && Vector3.Distance(foot.Object.Position, Object.Position) < Reach) Bite(foot, way);
            body.Object.Rotation = Yaw.Turn(Yaw.Of(way));
            (body.Velocity, body.AngularVelocity) = (way * (Time.Now < hungry ? -Far / 2 : Far) + Vector3.UnitY * High, default);
        }

        private void Bite(CWRigidBody foot, Vector3 way)
        {
            hungry = Time.Now + Again;
            var leg = foot.ownerBipedal!.getBodyByName(foot.bodyName[0] + "LowerLeg") ?? foot;
            var bite = new Blow(leg, Object.Position, (way + Vector3.UnitY) * Snap, Hurt)
            {
                By = baseItem.OrNull()?.grabbableEntity.OrNull()?.GetLastEntityGrabber().OrNull()?.playerBip, Kind = BlowKind.Thing,
            };
            if (bite.Land()) baseItem.OrNull()?.ReceiveDamage(1, Damage.SourceType.Everything);
        }

        private CWRigidBody? NearestFoot() => Bipedal.Known
            .Where(static who => who is not PlayerBip and { isFallDown: false, isDead: false, Object.IsActive: true })
            .SelectMany(static who => who.cwRigidBodies).Where(part => part.IsFoot && Vector3.Distance(part.Object.Position, Object.Position) < Sight)
            .MinBy(part => Vector3.DistanceSquared(part.Object.Position, Object.Position));
    }
}
