using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Sizzle = new("Sizzle", 1, static () =>
    {
        var s = new Sketch(1.3).Burst(0, 6200, 0.6, 0.01, 30, 0.5);
        for (int i = 0; i < 90; i++) s.Burst(s.Noise.Next() * 1.2, s.Noise.Pitch(3000, 9000), 1.5, 0.0002, 0.006, s.Noise.Range(0.3, 1.2));
        return s.Looped(0.3).Loud(-24).Samples;
    });

    private const float Burns = 30; // seconds, in all

    /// <summary>Burns while the button is held, and draws in the air: its stars trail behind the hand.</summary>
    public static readonly Template Sparkler = new Thing("Sparkler", 0.2f, Stuff.Metal)
    {
        Use = ItemUse.Run, Hurt = 3,
        Parts = static it =>
        {
            var tip = it.Child("marker.flame")!;
            var stars = tip.Add(new SceneObject("stars", new ParticleSystem
            {
                shape = ParticleShape.Spark, playOnStart = false, loop = false, duration = Burns, rate = 160,
                life = (0.1f, 0.35f), speed = (2, 7), size = (0.02f, 0.05f), spread = 75, drag = 2, gravity = 0.3f,
                stretch = 0.03f, glows = true, startColour = new(1, 0.85f, 0.5f, 1), endColour = new(1, 0.4f, 0.1f, 0),
            })).Get<ParticleSystem>();
            var flame = tip.Add(new SceneObject("flame", new SphereCollider { Radius = 0.12f, IsTrigger = true }, new Flame()));
            return
            [
                new GunTriggerComponent { isTimeLimited = true, uses = Burns },
                new ParticleEmitterComponent
                {
                    activationEventList = [OnGunTriggerStart], deactivationEventList = [OnGunTriggerEnd], particles = stars, isContinuous = true,
                    emitOnVelocityDirection = true,
                },
                new ObjectActivatorComponent { activationEventList = [OnGunTriggerStart], deactivationEventList = [OnGunTriggerEnd], objectToActivate = flame },
                new TrailRendererComponent
                {
                    activationEventList = [OnGunTriggerStart], deactivationEventList = [OnGunTriggerEnd],
                    _trailRenderer = tip.Add(new TrailView { seconds = 0.6f, width = 0.05f, colour = new(1, 0.7f, 0.35f, 0.9f) }),
                },
                Hum(it, Sizzle, OnGunTriggerStart, OnGunTriggerEnd),
            ];
        },
    };
}
