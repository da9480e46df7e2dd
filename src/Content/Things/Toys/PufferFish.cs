using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Blow =
        new("Blow", 0.4f, static () => new Sketch(0.35).Burst(0, 900, 0.8, 0.03, 0.25, 1, glideTo: 2200).Sine(0, 160, 260, 0.1, 0.02, 0.2, 0.5).Faded()
            .Loud(-20).Samples);

    /// <summary>
    /// Every knock blows it up, broader or higher by turns, and shoves away whoever it met. There is an end to that; but left alone, it calms down.
    /// </summary>
    public static readonly Template PufferFish = new Thing("PufferFish", 0.8f, Stuff.Soft)
    {
        Hurt = 12, Punch = 4,
        Parts = static it =>
        {
            const float Grows = 1.8f, Largest = 2.1f, Breath = 0.35f, Calms = 6; // seconds
            var size = new ScaleModifierComponent { target = it.Child("whole"), speedTransition = 14 };
            var calm = new DelayComponent { delay = Calms, breakDelayOnDisabled = false };
            var knocks = new CollisionDetectionComponent { activationEventList = [OnStart], minimumCollisionVelocity = 3 };
            bool isBroad = false;
            float ready = 0;
            knocks.CallOnCollision.Add(() =>
            {
                if (knocks.IsParting || Time.Now < ready) return;
                ready = Time.Now + Breath;
                if (size.target!.LocalScale.X > Largest) it.Get<BaseItem>()!.InvokeItemAction(OnCustomActionOne);
                else if (isBroad) size.ChangeYScale(Grows);
                else size.ChangeXScale(Grows);
                isBroad = !isBroad;
                calm.BreakRoutine();
                calm.ActivateComponent();
            });
            calm.onDelayFinishedEvents.Add(size.ResetScale);
            return
            [
                knocks, size, calm,
                new BreakingComponent { activationEventList = [OnCustomActionOne], fragmentContainer = it.Child("fragments"), explosionForce = 1.5f },
                new PlayEffectAtPositionComponent { activationEventList = [OnCustomActionOne], effectToInstantiate = Flames.Puff },
                Sound(it, Blow, OnCollisionEnter),
            ];
        },
    };
}
