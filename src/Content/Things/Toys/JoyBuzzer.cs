using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Bzzt = new("Bzzt", 0.5f, static () =>
    {
        double phase = 0;
        var noise = new Noise(3);
        return new Sketch(0.45).Draw(0, 0.45, t =>
        {
            phase += (118 + 20 * noise.White()) / Sketch.Rate;
            return Math.Tanh(6 * Math.Sin(2 * Math.PI * phase)) * (0.6 + 0.4 * noise.White()) * Math.Clamp((0.45 - t) * 12, 0, 1);
        }).Through(Band.High, 700).Loud(-16).Samples;
    });

    /// <summary>For three handshakes; then the battery is flat.</summary>
    public static readonly Template JoyBuzzer = new Thing("JoyBuzzer", 0.4f, Stuff.Metal)
    {
        Use = ItemUse.Touch, Hurt = 4,
        Parts = static it =>
        {
            Feel(it, "marker.tip", 0.22f, new() { activationEventList = [OnGrab], deactivationEventList = [OnDrop], maxActivations = 0, layers = Patrons });
            var shock = new CreateDamageComponent
            {
                activationEventList = [OnCollisionTriggerEnter], delayToSameCharacter = 1.5f, damage = Written(15, Element.Electric, new(0, 25, 0)),
            };
            var (buzz, shake) = (Sound(it, Bzzt, OnCollisionTriggerEnter),
                new VibrationComponent { activationEventList = [OnCollisionTriggerEnter], loop = false, duration = 0.4f });
            var flat = new DisableComponentsComponent { activationEventList = [OnCustomActionOne], components = [shock, buzz, shake] };
            var shocks = new CounterComponent { activationEventList = [OnCollisionTriggerEnter], targetCount = 3, minimumTimeBetweenCounts = 1.5f };
            shocks.OnCounterReached.Add(flat.ActivateComponent);
            return [shock, buzz, shake, shocks, flat];
        },
    };
}
