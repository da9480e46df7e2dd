using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>What does something as long as its button is held, and no harm that lasts.</summary>
public static partial class Gadgets
{
    private static readonly AudioClip Hiss =
        new("Hiss", 1.2f, static () => new Sketch(1.6).Burst(0, 5200, 0.5, 0.02, 30, 1).Burst(0, 900, 0.6, 0.02, 30, 0.5).Looped(0.3).Loud(-16).Samples);
    private static readonly AudioClip Fizz = new("Fizz", 0.8f, static () => new Sketch(1.1).Burst(0, 6800, 0.6, 0.01, 30, 1).Looped(0.3).Loud(-22).Samples);

    private static readonly Template Powder = new("Fire_Extinguisher", static () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Smoke, playOnStart = false, rate = 130, life = (0.8f, 1.7f), speed = (10, 17), size = (0.2f, 0.4f), growth = 7, spread = 9,
        drag = 1.6f, gravity = 0.03f,
        startColour = new(0.92f, 0.94f, 0.96f, 0.8f), endColour = new(0.9f, 0.92f, 0.95f, 0),
        collides = true, bounce = 0.1f, collidesWith = Layers.Mask(Layers.Scene, Layers.EnemyRole, Layers.Character),
    }));

    /// <summary>Whoever stands in the cloud staggers out of it, and hats fly.</summary>
    public static readonly Template Extinguisher = new Thing("Extinguisher", 4, Stuff.Metal)
    {
        Use = ItemUse.Run, Punch = 4, Hurt = 32, Grip = 60,
        Logic = static () =>
            new ParticleEmitterObject { jetParticles = Powder, jetDuration = 14, jetParticlesAudioDelay = 0.05f, jetSoundClip = Hiss, wind = 60 },
    };

    private static readonly ReactionData Burning = new SimpleReactionData
    {
        name = "Pepper ReactionCausingParticle", AnimationName = "LoopBlind", AnimationDuration = 4.5f, canOverrideItself = false,
        dialogType = DialogType.BeingHit, chanceToFallDownAfterReaction = 2,
    };

    private static readonly Template Pepper = new("Pepper", static () =>
    {
        var jet = Blasts.Spray(new(0.95f, 0.42f, 0.08f, 1));
        (jet.collides, jet.collidesWith, jet.bounce) = (true, Layers.Mask(Layers.Scene, Layers.EnemyRole, Layers.Character), 0);
        return new SceneObject("", new ReactionContainer { reactionData = Burning }, jet) { Tag = "PepperSpray" };
    });

    /// <summary>Into the eyes, and he sees nothing for a while. Lit, it is a small flamethrower.</summary>
    public static readonly Template PepperSpray = new Thing("PepperSpray", 0.4f, Stuff.Metal)
    {
        Use = ItemUse.Run, Punch = 4, Hurt = 8, BreaksAt = 20,
        Parts = static it =>
        {
            Gas.In(it);
            return [];
        },
        Logic = static () => new ParticleEmitterObject { jetParticles = Pepper, jetDuration = 6, jetParticlesAudioDelay = 0.02f, jetSoundClip = Fizz },
    };

    /// <summary>A water bomb without water in it: it colours where it bursts.</summary>
    public static readonly Template PaintBomb = new Thing("PaintBomb", 0.5f, Stuff.Soft)
    {
        Use = ItemUse.Throw, Hurt = 4,
        Parts = static it =>
        [
            new CollisionDetectionComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab, OnBreak], minimumCollisionVelocity = 5 },
            new PaintballComponent
            {
                activationEventList = [OnCollisionEnter], splatter = Blasts.Paint, sound = Bangs.Splat,
                colors = Blasts.Paints,
            },
            new DestroyObjectComponent { activationEventList = [OnCollisionEnter], targetsToDestroy = [it] },
        ],
    };
}
