using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Theremin = new("Theremin", 2, static () =>
    {
        double phase = 0;
        return new Sketch(2.4).Draw(0, 2.4, t =>
        {
            phase += (640 + 190 * Math.Sin(t * Math.PI) + 14 * Math.Sin(t * 38)) / Sketch.Rate;
            return Math.Sin(2 * Math.PI * phase) + 0.2 * Math.Sin(4 * Math.PI * phase);
        }).Looped(0.4).Loud(-25).Samples;
    });

    /// <summary>
    /// Let go, it rises as high as it was thrown hard, looks for somebody, hovers over his head and takes a closer look. After a while it has seen enough.
    /// </summary>
    public static readonly Template Saucer = new Thing("Saucer", 1, Stuff.Metal)
    {
        BreaksAt = 7, Knocks = 2, Hurt = 16, Use = ItemUse.Throw,
        Parts = static it =>
        {
            var beam = it.Add(new SceneObject("beam", new LightCone { colour = new(0.5f, 1, 0.6f), angle = 34, reach = 9, strength = 2.2f, haze = 0.3f })
            {
                LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2),
            });
            beam.SetActive(false);
            var looks = new RaycastComponent
            {
                activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnSecondTimeThreshold, OnGrab], direction = -Vector3.UnitY,
                useWorldDirection = true, maxDistance = 8, layerMask = Patrons,
            };
            looks.onHitBegin.Add(() => beam.SetActive(true));
            looks.onHitEnd.Add(() => beam.SetActive(false));
            looks.deactivateEvents.Add(() => beam.SetActive(false));
            var hum = Hum(it, Theremin, OnFirstTimeThreshold, OnSecondTimeThreshold, OnGrab);
            return
            [
            looks,
            new ApplyForceToSelfComponent
            {
                activationEventList = [OnFirstTimeThreshold], useRigidBodyVelocityAsForce = true,
                forceDirectionType = ApplyForceToSelfComponent.ForceDirectionType.Absolute, forceMode = ForceMode.Impulse, force = new(0, 0.22f, 0),
            },
            new TimeCounterComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab], timeThresholds = [0.3f, 14] },
            new BodyGravityControlComponent
            {
                enableOnComponentActivate = false, activationEventList = [OnFirstTimeThreshold],
                deactivationEventList = [OnSecondTimeThreshold, OnGrab],
            },
            new DeprecatedTriggerDetectionComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnGrab, OnCollisionTriggerEnter], triggerRadius = 14,
                collisionMask = Patrons,
            },
            new MoveToTargetComponent
            {
                activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnSecondTimeThreshold, OnGrab], ClearTargetOnDisable = true,
                targetPositionOffset = new(0, 3, 0), keepAboveTarget = true,
                MovementForceMode = ForceMode.Acceleration, MovementForce = 16, velocityLerp = 0.6f, velocityLimit = 4, KeepRotationStable = true,
            },
            new RotateAnimationByCurveComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab],
                targetObject = it.Child("part.ring"), repeatInverted = false, yAxis = static way => 360 * way,
            },
            hum,
            new SoundEffectComponent
            {
                soundEffectType = SoundEffectComponent.SoundEffectType.PitchController, activationEventList = [OnFirstTimeThreshold],
                deactivationEventList = [OnSecondTimeThreshold, OnGrab],
                // units a second: in a hurry it sings higher
                audioSource = hum.audioSource, magnitudeInterpolation = new(0, 5), pitchInterpolation = new(0.75f, 1.5f),
            },
            ];
        },
    };
}
