using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Blow = new("Blow", 0.4f, static () => new Sketch(0.35).Burst(0, 900, 0.8, 0.03, 0.25, 1, glideTo: 2200).Sine(0, 160, 260, 0.1, 0.02, 0.2, 0.5).Faded().Loud(-20).Samples);

    /// <summary>Every knock makes it bigger. There is an end to that.</summary>
    public static readonly Template PufferFish = new Thing("PufferFish", 0.8f, Stuff.Soft)
    {
        Hurt = 12,
        Parts = static it =>
        [
            new CollisionDetectionComponent { activationEventList = [OnStart], minimumCollisionVelocity = 3 },
            new ScaleModifierComponent { activationEventList = [OnCollisionEnter], target = it.Child("whole"), scaleModifierFactor = 1.22f, maxScale = 2.1f },
            new BreakingComponent { activationEventList = [OnCustomActionOne], fragmentContainer = it.Child("fragments"), explosionForce = 1.5f },
            new PlayEffectAtPositionComponent { activationEventList = [OnCustomActionOne], effectToInstantiate = Flames.Puff },
            Sound(it, Blow, OnCollisionEnter),
        ],
    };
}
