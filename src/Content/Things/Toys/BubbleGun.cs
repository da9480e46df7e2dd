using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private const string Soap = "soap"; // a tag: bubbles don't burst each other

    private static readonly AudioClip BubblePop = new("BubblePop", 0.12f, static () => new Sketch(0.1)
        .Bubble(0, 1500, 0.8, 0.5).Burst(0, 4200, 0.8, 0.0003, 0.012, 0.5).Faded().Loud(-30).Samples);

    private static readonly AudioClip Whirr =
        new("Whirr", 1, static () => new Sketch(1.3).Draw(0, 1.3, static t => 0.5 * Math.Sin(2 * Math.PI * 180 * t + 2 * Math.Sin(2 * Math.PI * 30 * t)))
        .Burst(0, 2600, 0.6, 0.02, 30, 0.25).Looped(0.25).Loud(-30).Samples);

    private static readonly Template burst = new("soap", static () => new SceneObject("", new AutoDeleteParticleEmitter(), new ParticleSystem
    {
        shape = ParticleShape.Drop, loop = false, rate = 0, burst = 12, duration = 0.1f, life = (0.15f, 0.35f), speed = (0.6f, 2), size = (0.012f, 0.03f),
        spread = 180, radius = 0.14f,
        gravity = 0.4f, drag = 3, startColour = new(0.85f, 0.93f, 1, 0.6f), endColour = new(0.85f, 0.93f, 1, 0),
    }));

    /// <summary>Sails off on the breath that it got, each its own way, until it meets something or is tired.</summary>
    private static readonly Template bubble = new("SoapBubble", static () =>
    {
        var it = Model.Load("things/SoapBubble.glb").Build();
        (it.Name, it.Tag, it.Layer) = ("SoapBubble", Soap, Layers.PropsLayer);
        it.Add(new RigidBody { Mass = 0.03f, IsKinematic = true, UseGravity = false, Damping = 1.7f });
        it.Add(new BaseItem());
        var others = it.Add(new ItemComponentTargetFilter { nonTargetableTags = [Soap] });
        it.Add(new CollisionDetectionComponent { activationEventList = [OnStart], targetingFilter = others });
        it.Add(new ApplyForceToSelfComponent
        {
            activationEventList = [OnStart], forceMode = ForceMode.Acceleration, force = new(0, 0.5f, 4.4f), randomAngle = 44,
        });
        it.Add(new ScaleModifierComponent { activationEventList = [OnStart], scaleModifierFactor = Whim.Range(2.6f, 4.6f), speedTransition = 9 });
        it.Add(new NPCExpressionComponent { activationEventList = [OnCollisionEnter], overrideEmotional = true, emotionType = EmotionType.MildAmusement });
        it.Add(new DelayComponent { activationEventList = [OnStart], delay = Whim.Range(4f, 7f) });
        var end = it.Add(new GenericItemComponentActivator { activationEventList = [OnCollisionEnter, OnDelayFinished], activationLimit = 1 });
        end.activateEvents.Add(() => SoundManager.instance.OrNull()?.playSound(BubblePop, it.Position, 1));
        it.Add(new PlayEffectAtPositionComponent { activationEventList = [OnCollisionEnter, OnDelayFinished], effectToInstantiate = burst });
        it.Add(new DestroyObjectComponent { activationEventList = [OnCollisionEnter, OnDelayFinished], targetsToDestroy = [it] });
        it.LocalScale = new(0.3f);
        return it;
    });

    /// <summary>A whale that has swallowed soap. One bubble always hangs at its mouth, until the next one comes.</summary>
    public static readonly Template BubbleGun = new Thing("BubbleGun", 0.8f, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Hurt = 8, BreaksAt = 9, Knocks = 3,
        Parts = static it =>
        {
            it.Child("marker.muzzle")!.Add(new ProjectileEmitterComponent
            {
                activationEventList = [OnGunTriggerStart], deactivationEventList = [OnGunTriggerEnd, OnDrop], projectiles = [bubble],
                projectileShouldBeChild = true, useContinuosSpawn = true, timeBetweenShots = 0.16f,
            });
            return [new GunTriggerComponent { uses = 240 }, Hum(it, Whirr, OnGunTriggerStart, OnGunTriggerEnd, OnDrop)];
        },
    };
}
