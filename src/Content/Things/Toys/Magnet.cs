using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly MagneticEffectData Pull = new() { InteractiveProperties = [Thing.Magnetic], force = 8, maxAttractionForce = 30 };

    private static readonly AudioClip Field = new("Magnet", 1, static () => new Sketch(1.3)
        .Sine(0, 62, 62, 1, 0.01, 30, 0.6).Sine(0, 93, 94, 1, 0.01, 30, 0.4).Burst(0, 260, 3, 0.01, 30, 0.25).Looped(0.3).Loud(-28).Samples);

    /// <summary>Everything of metal comes flying, for as long as it is held.</summary>
    public static readonly Template Magnet = new Thing("Magnet", 1.4f, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Hurt = 16,
        Parts = static it =>
        {
            var metal = new ItemComponentTargetFilter { targetableLayers = Things, requiredProperty = Thing.Magnetic };
            Feel(it, "marker.pull", 9, new() { activationEventList = [OnGrab], deactivationEventList = [OnDrop], maxActivations = 0, collidersSize = 30, filter = metal });
            return [metal, new EffectApplier { _modifierData = Pull }, new EffectApplierComponent { activationEventList = [OnCollisionTriggerEnter] }, Hum(it, Field, OnGrab, OnDrop)];
        },
    };
}
