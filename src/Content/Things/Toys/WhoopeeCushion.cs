using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Raspberry = new("Raspberry", 1, static () =>
    {
        double phase = 0;
        var lips = new Filter(Band.Pass, 480, 1.2);
        var noise = new Noise(5);
        return new Sketch(0.9).Draw(0, 0.9, t =>
        {
            phase += (92 - 38 * t + 14 * Math.Sin(t * 21) + 9 * noise.White()) / Sketch.Rate;
            double flap = Math.Pow(Math.Max(0, Math.Sin(2 * Math.PI * phase)), 5);
            return lips.Next(flap * (1 + 0.5 * noise.White())) * Math.Min(1, t * 40) * Math.Clamp((0.9 - t) * 6, 0, 1) * (0.75 + 0.25 * Math.Sin(t * 17));
        }).Driven(2.2).InRoom(0.3, 0.12, 0.1).Loud(-14).Samples;
    });

    /// <summary>Whoever sits, steps or falls on it is heard.</summary>
    public static readonly Template WhoopeeCushion = new Thing("WhoopeeCushion", 0.5f, Stuff.Soft)
    {
        Hurt = 4,
        Parts = static it =>
        [
            new CollisionDetectionComponent { activationEventList = [OnStart], useVelocityOfColliderAgent = true, minimumCollisionVelocity = 0.5f },
            new CollisionDetectionComponent { activationEventList = [OnStart], minimumCollisionVelocity = 4 },
            new ParticleEmitterComponent
            {
                activationEventList = [OnCollisionEnter], particles = Burst(it, "marker.mouth", new()
                {
                    shape = ParticleShape.Smoke, burst = 14, life = (0.5f, 1.2f), speed = (1, 3), size = (0.1f, 0.2f), growth = 3, drag = 2,
                    startColour = new(0.6f, 0.75f, 0.25f, 0.45f), endColour = new(0.6f, 0.75f, 0.25f, 0),
                }),
            },
            Breath(Sound(it, Raspberry, OnCollisionEnter)),
        ],
    };

    /// <summary>It has to fill again.</summary>
    private static SoundEffectComponent Breath(SoundEffectComponent voice)
    {
        voice.nextActivationDelay = 1.3f;
        return voice;
    }
}
