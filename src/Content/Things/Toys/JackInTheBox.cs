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

    /// <summary>Waits until it lands. Then it jumps out, and the box with it, however it lies; whom he hits flies as a whole.</summary>
    public static readonly Template JackInTheBox = new Thing("JackInTheBox", 1.8f, Stuff.Wood)
    {
        Hurt = 16,
        Parts = static it =>
        {
            const float Far = 6, Push = 14; // units, and how hard he flies there
            var (lid, jack) = (it.Child("part.lid")!, it.Child("part.jack")!);
            var (shut, open) = (lid.LocalPosition, Quaternion.CreateFromAxisAngle(Vector3.UnitX, -2));
            var leaf = new SetTransformPosRotComponent
            {
                activationEventList = [OnCustomActionOne, OnGrab], targetTransform = lid, steps = [new(shut, open), new(shut, Quaternion.Identity)],
            };
            var spring = new SetTransformPosRotComponent
            {
                activationEventList = [OnCustomActionOne, OnGrab], targetTransform = jack,
                steps = [new(Above, Quaternion.Identity, 9), new(Below, Quaternion.Identity, 4)],
            };
            var (jumps, hides) =
                (new GenericItemComponentActivator { activationEventList = [OnCustomActionOne] },
                    new GenericItemComponentActivator { activationEventList = [OnGrab] });
            jumps.activateEvents.Add(() => Choose(0));
            hides.activateEvents.Add(() => Choose(1));
            var body = it.Add(new SceneObject("coil",
                new CapsuleCollider { Radius = 0.11f, Height = 0.3f, Center = new(0, 0.22f, 0), Surface = Stuff.Soft.Surface })
            { Layer = Layers.PropsLayer });
            var goals = Enumerable.Range(0, 3)
                .Select(i => it.Add(new SceneObject("goal")
                {
                    LocalPosition = new(Far * MathF.Cos(MathF.Tau * i / 3), 2.5f,
                Far * MathF.Sin(MathF.Tau * i / 3))
                })).ToArray();
            Feel(it, "reach", 0.75f,
                new()
                {
                    activationEventList = [OnCustomActionOne], deactivationEventList = [OnDelayFinished, OnGrab], maxActivations = 0,
                    collidersSize = 4, layers = Patrons,
                });
            return
            [
                jumps, hides, leaf, spring,
                new CollisionDetectionComponent
                {
                    activationEventList = [OnDrop, OnTimerReset], deactivationEventList = [OnGrab, OnCollisionEnter], minimumCollisionVelocity = 3,
                },
                // all the rest begins with this one: it is heard of also where a friend's box has landed earlier than the own
                new DelayComponent { activationEventList = [OnCollisionEnter], invokeItemAction = false, activationEventType = OnCustomActionOne },
                new ColliderControlComponent
                {
                    activationEventList = [OnCustomActionOne], deactivationEventList = [OnGrab], controlDamageDealer = false,
                    capsulesOnActivated = [(body.Get<CapsuleCollider>()!, 0.11f, 0.75f, new(0, 0.45f, 0))],
                },
                new CreateDamageComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnGrab], canActivateWhileActivated = false, throwAssist = true,
                    randomTransforms = goals, damage = Written(8, Element.None, new(0, Push, 0)),
                },
                new MoveAnimationByCurveComponent
                {
                    activationEventList = [OnDelayFinished], deactivationEventList = [OnGrab], targetObject = it.Child("whole"), timeScaleMovement = 0.07f,
                    xAxis = static way => way * 0.02f,
                },
                new DelayComponent { activationEventList = [OnCustomActionOne], delay = 0.4f },
                new ApplyForceToObjectComponent
                {
                    activationEventList = [OnCustomActionOne], direction = Vector3.UnitY, useWorldDirection = true, force = 4.5f,
                    forceMode = ForceMode.VelocityChange,
                },
                Sound(it, Boing, OnCustomActionOne),
            ];

            void Choose(int step)
            {
                leaf.SetStep(step);
                spring.SetStep(step);
            }
        },
    };
}
