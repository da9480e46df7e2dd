using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly Vector3 Below = new(0, 0.135f, 0), Above = new(0, 0.54f, 0);

    private static readonly AudioClip Boing = new("Boing", 0.9f, static () =>
    {
        double phase = 0;
        return new Sketch(0.8).Draw(0, 0.8, t =>
        {
            phase += (210 + 190 * Math.Exp(-t * 3) * Math.Sin(t * 58)) / Sketch.Rate;
            return (Math.Sin(2 * Math.PI * phase) + 0.4 * Math.Sin(6.1 * Math.PI * phase) + 0.2 * Math.Sin(10.3 * Math.PI * phase)) * Math.Exp(-t * 4.5);
        }).Driven(1.3).InRoom(0.3, 0.1, 0.1).Loud(-15).Samples;
    });

    /// <summary>Waits until it lands. Then it jumps out, and the box with it.</summary>
    public static readonly Template JackInTheBox = new Thing("JackInTheBox", 1.8f, Stuff.Wood)
    {
        Hurt = 16,
        Parts = static it =>
        {
            var (lid, jack) = (it.Child("part.lid")!, it.Child("part.jack")!);
            var (shut, open) = (lid.LocalPosition, Quaternion.CreateFromAxisAngle(Vector3.UnitX, -2));
            return
            [
                new CollisionDetectionComponent { activationEventList = [OnDrop, OnTimerReset], deactivationEventList = [OnGrab, OnCollisionEnter], minimumCollisionVelocity = 3 },
                new SetTransformPosRotComponent { activationEventList = [OnCollisionEnter], targetTransform = lid, steps = [new(shut, open)] },
                new SetTransformPosRotComponent { activationEventList = [OnCollisionEnter], targetTransform = jack, steps = [new(Above, Quaternion.Identity, 9)] },
                new MoveAnimationByCurveComponent
                {
                    activationEventList = [OnDelayFinished], deactivationEventList = [OnGrab], targetObject = it.Child("whole"), timeScaleMovement = 0.07f, xAxis = static way => way * 0.02f,
                },
                new DelayComponent { activationEventList = [OnCollisionEnter], delay = 0.4f },
                new ApplyForceToObjectComponent { activationEventList = [OnCollisionEnter], direction = Vector3.UnitY, force = 4.5f, forceMode = ForceMode.VelocityChange },
                new SetTransformPosRotComponent { activationEventList = [OnGrab], targetTransform = jack, steps = [new(Below, Quaternion.Identity, 4)] },
                new SetTransformPosRotComponent { activationEventList = [OnGrab], targetTransform = lid, steps = [new(shut, Quaternion.Identity)] },
                Sound(it, Boing, OnCollisionEnter),
            ];
        },
    };
}
