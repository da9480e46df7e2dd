using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly Thing sweet = new("Sweet", 0.2f, Stuff.Soft) { Hurt = 2 };

    public static readonly Template Sweet = sweet;

    private static readonly Template burstingOut = sweet with
    {
        Parts = static _ => [new ApplyForceOnEnable { minPercentOfForce = 250, maxPercentOfForce = 600, conifyAngle = 180, randomizeDirection = true }],
    };

    /// <summary>Stands five blows: by a hand, by a heavy thing, by somebody who flies into it.</summary>
    public static readonly Template Pinata = new Thing("Pinata", 2.5f, Stuff.Soft)
    {
        BreaksAt = 4, Knocks = 5, Hurt = 10,
        Parts = static it =>
        [
            new DamageOnHandHit { minVelocityForDamage = 4 }, new DamageOnItemHit { minMassForBreak = 0.4f, minVelocityForDamage = 4 },
            new DamageOnPuppetHit { minVelocityForDamage = 3 },
            new ProjectileEmitterComponent
            {
                activationEventList = [OnBreak, OnBreak, OnBreak, OnBreak, OnBreak, OnBreak, OnBreak, OnBreak, OnBreak], projectiles = [burstingOut],
            },
            new ParticleEmitterComponent { activationEventList = [OnTakeDamage], particles = Burst(it, "whole", Confetti(1, 0.3f, 0.5f)) },
        ],
    };
}
