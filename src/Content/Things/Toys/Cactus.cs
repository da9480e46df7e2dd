using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Prick =
        new("Prick", 0.15f, static () => new Sketch(0.12).Strike(0, [5200, 7900], 0.03, 0.5).Burst(0, 6000, 1, 0.0002, 0.01, 0.8).Faded().Loud(-22).Samples);

    internal static readonly Template Spine = new("Spine", static () =>
    {
        var needle = Model.Load("things/Nail.glb").Build();
        needle.Name = "Spine"; // by which friends know it, also those who come later
        needle.Layer = Layers.PropsLayer;
        foreach (var view in needle.GetAllBelow<MeshView>()) view.OwnMaterial().Colour = new(0.75f, 0.72f, 0.45f, 1);
        needle.Add(new RigidBody { Mass = 0.1f });
        needle.Add(new StickInPlayer());
        needle.Add(new ObjectLimiterDestroyer());
        return needle;
    });

    /// <summary>Costs everybody who touches it, also the one who threw it.</summary>
    public static readonly Template Cactus = new Thing("Cactus", 1.6f, Stuff.Wood)
    {
        BreaksAt = 6, Knocks = 2, Hurt = 12,
        Parts = static it =>
        [
            new CollisionDetectionComponent { activationEventList = [OnStart], collisionLayers = Layers.Mask(Layers.EnemyRole, Layers.PlayerRole) },
            new CreateDamageComponent
            {
                activationEventList = [OnCollisionEnter], delayToSameCharacter = 1, damage = Written(8, Element.Plant, new(0, 4, 0)),
            },
            new PlayerDamageComponent
            {
                activationEventList = [OnCollisionEnter], damageSystem = PlayerDamageComponent.DamageSystem.SingleHit, canKillPlayer = false,
            },
            new ProjectileEmitterComponent { activationEventList = [OnBreak, OnBreak, OnBreak, OnBreak], projectiles = [Spine], nozzle = it, speed = 3 },
            Sound(it, Prick, OnCollisionEnter),
        ],
    };

    /// <summary>What a thing does to people by itself, however gently it touches them.</summary>
    internal static Damage Written(int life, Element element, Vector3 push) =>
        new(push, life, Damage.DamageType.Hit, Damage.SourceType.Item, Damage.SourceType.Enemy, default, element, default);
}
