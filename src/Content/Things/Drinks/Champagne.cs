namespace LastOrders.Content;

/// <summary>Swung about long enough, it goes off by itself: the cork first.</summary>
public static class Champagne
{
    private static readonly Liquid Wine = new(new(0.3f, 0.7f, 3), new(1, 0.9f, 0.6f), 2, 1.5f);

    private static readonly AudioClip Bang = new("Champagne", 0.5f, static () => new Sketch(0.5)
        .Burst(0, 520, 0.7, 0.0003, 0.04, 1.6).Sine(0, 300, 900, 0.03, 0.001, 0.06, 1).Burst(0.02, 4200, 0.5, 0.01, 0.2, 0.4).Driven(1.6).Faded()
        .Loud(-11).Samples);

    private static readonly AudioClip Hiss =
        new("ChampagneFoam", 0.9f, static () => new Sketch(1.2).Burst(0, 3400, 0.5, 0.01, 30, 1).Looped(0.3).Loud(-22).Samples);

    /// <summary>White, and one sees through its rim: anything denser looks like dough.</summary>
    private static readonly Liquid Froth = new(new(0.1f, 0.15f, 0.3f), new(1, 0.99f, 0.95f), 14);

    private static readonly Template Foam = new("ChampagneFoam", static () => new SceneObject("", new ParticleSystem
    {
        playOnStart = false, rate = 300, most = 700, life = (0.6f, 1), speed = (4.5f, 9.5f), size = (0.03f, 0.13f),
        spread = 11, gravity = 0.7f, drag = 0.5f, collides = true, diesOnHit = true,
        collidesWith = Layers.Mask(Layers.EnemyRole, Layers.Scene, Layers.PropsLayer), liesOn = Layers.Mask(Layers.Scene), lies = 6,
    }, new ParticleRenderer { liquid = Froth }, new Stains { every = 0.08f })
    { Tag = "HitCausingParticle" });

    public static readonly Template Bottle = new Thing("ChampagneBottle", 1, Stuff.Glass)
    {
        BreaksAt = 7, Punch = 10, Hurt = 30, Drink = 8, Juice = Wine,
        Logic = static () => new objectController
        {
            shouldJetDrinkParticles = true, jetParticles = Foam, jetDuration = 4, jetParticlesAudioDelay = 0.15f, jetStartSoundClip = Bang,
            jetSoundClip = Hiss,
        },
        Parts = static it =>
        {
            it.Child("jatBullet")!.Add(new BoxCollider { Size = new(0.11f, 0.14f, 0.11f), Center = new(0, 0.02f, 0) });
            return [];
        },
    };
}
