using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Party = new("PartyPopper", 0.7f, static () => new Sketch(0.5)
        .Burst(0, 1400, 0.5, 0.0002, 0.04, 1.5).Sine(0, 300, 90, 0.02, 0.001, 0.09, 1).Burst(0.03, 5000, 0.6, 0.02, 0.4, 0.25).Driven(1.8).InRoom(0.4, 0.2, 0.2)
        .Faded().Loud(-12).Samples);

    /// <summary>One pull, one party: pressed, the cord is taut, and one has time to aim; let go, it bangs.</summary>
    public static readonly Template PartyPopper = new Thing("PartyPopper", 0.3f, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Hurt = 3,
        Parts = static it =>
        {
            ParticleSystem[] colours =
            [
                Burst(it, "marker.muzzle", Confetti(1, 0.15f, 0.3f)), Burst(it, "marker.muzzle", Confetti(0.05f, 0.7f, 0.9f)),
                Burst(it, "marker.muzzle", Confetti(1, 0.75f, 0.1f)),
            ];
            var bang = new GenericItemComponentActivator { activationEventList = [OnAmmoEnd], activationLimit = 1 }; // empty, it ends again with each press
            foreach (var colour in colours) bang.activateEvents.Add(colour.Play);
            bang.activateEvents.Add(() => SoundManager.instance.OrNull()?.playSound(Party, it.Position, 1));
            return
            [
                new GunTriggerComponent { uses = 1, consumeAmmoOnTriggerUp = true }, bang, Sound(it, Sounds.Buttons[0], OnGunTriggerStart),
                new VibrationComponent { activationEventList = [OnGunTriggerStart], deactivationEventList = [OnGunTriggerEnd] },
            ];
        },
    };

    private static ParticleSystem Confetti(float red, float green, float blue) => new()
    {
        shape = ParticleShape.Shard, burst = 60, life = (1.5f, 3.5f), speed = (6, 17), size = (0.05f, 0.09f), spread = 24, drag = 2.6f, gravity = 0.12f,
        startColour = new(red, green, blue, 1), endColour = new(red, green, blue, 0.6f),
    };
}
