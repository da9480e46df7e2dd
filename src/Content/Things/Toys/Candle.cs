using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly ElementOverrideEffect Burning = new() { InteractiveProperties = [Thing.Inflammable], element = Element.Fire, particles = Flames.OnThings, canApplyWhileGrabbed = true, persistAfterEffectRemoved = true, timeToPersist = 8 };

    /// <summary>Lights fuses and gas; and what is of wood burns for a while, which makes it a better club.</summary>
    public static readonly Template Candle = new Thing("Candle", 0.8f, Stuff.Metal)
    {
        Hurt = 14,
        Parts = static it =>
        {
            Flames.Small.Make(it.Child("marker.flame")!);
            Feel(it, "marker.flame", 0.14f, new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 3, layers = Things });
            it.Child("marker.flame")!.Add(new Flame());
            return
            [
                new EffectApplier { _modifierData = Burning },
                new EffectApplierComponent { activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnCollisionTriggerExit], removeEffectOnDeactivation = true },
            ];
        },
    };
}
