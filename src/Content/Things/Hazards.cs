using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>Places that nobody should stand in.</summary>
public static class Hazards
{
    private static readonly AudioClip Sizzle = new("Sizzle", 0.9f, static () => new Sketch(0.9)
        .Burst(0, 5200, 0.6, 0.002, 0.35, 1).Burst(0.05, 2600, 0.7, 0.02, 0.25, 0.5).Burst(0.2, 7400, 0.8, 0.01, 0.3, 0.4).Faded().Loud(-14).Samples);

    /// <summary>Whoever sits down in it gets up again at once.</summary>
    private static readonly SimpleReactionData Singed = new()
    {
        name = "Singed", AnimationName = "LoopShock", AnimationDuration = 1.1f, canOverrideItself = false, dialogType = DialogType.BeingHit,
        emotionType = EmotionType.Sad,
    };

    /// <summary>
    /// An open fire as wide as a drum. People who are thrown into it hop out again; the player is warned three times by his own sleeves, and then
    /// lies beside it.
    /// </summary>
    public static SceneObject Fire(Vector3 at, float radius)
    {
        var fire = new SceneObject("Fire") { LocalPosition = at };
        var patrons = fire.Add(new SceneObject("for patrons"));
        Toys.Feel(patrons, "heat", radius, new()
        {
            activationEventList = [OnStart], maxActivations = 0, collidersSize = 12, layers = Toys.Patrons, tags = ["enemyTrunk"], // hands may warm themselves
        });
        Put(patrons, new CreateDamageComponent
        {
            activationEventList = [OnCollisionTriggerEnter], delayToSameCharacter = 2, disableMaxVelocity = true,
            damage = Toys.Written(10, Element.Fire, new(0, 90, 0)),
        },
            new ReactionCallerComponent { activationEventList = [OnCollisionTriggerEnter], reaction = Singed, hostAuthority = true },
            Toys.Sound(patrons, Sizzle, OnCollisionTriggerEnter));

        // No trigger: but for his hands, the player's body passes whatever only stands there.
        const ItemComponent.ActivationEventType Burns = OnCustomActionOne;
        const float Higher = 0.6f, Hotter = 1.4f; // his fists are over it before he is in it
        var player = fire.Add(new SceneObject("for the player") { LocalPosition = new(0, Higher, 0) });
        Put(player, new DeprecatedTriggerDetectionComponent
        {
            activationEventList = [OnStart], triggerRadius = radius * Hotter, collisionMask = Layers.Mask(Layers.PlayerRole), IgnoreRemotePlayers = true,
            maxTriggerOverlaps = 20,
        },
            // one sees it on his limbs
            new CreateDamageComponent { activationEventList = [OnCollisionTriggerEnter], damage = Toys.Written(0, Element.Fire, new(0, 2, 0)) },
            new PlayerDamageComponent
            {
                activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnCollisionTriggerExit], timeBetweenHits = 1.2f,
                onHitActivationType = Burns,
            },
            Toys.Sound(player, Sizzle, Burns));
        return fire;
    }

    private static void Put(SceneObject item, params ReadOnlySpan<Component> parts)
    {
        item.Add(new BaseItem());
        foreach (var part in parts) item.Add(part);
    }
}
