using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>
/// As long as a forearm. The player has ten puffs of it, and whoever stands in his smoke coughs. Offered to somebody else, it turns out to be
/// one of those.
/// </summary>
public static class BigCigars
{
    private const int Fuse = 5; // seconds

    private static readonly AudioClip Inhale =
        new("Inhale", 0.8f, static () => new Sketch(0.9).Burst(0, 1800, 0.6, 0.3, 0.3, 0.7, glideTo: 3200).Faded().Loud(-26).Samples);
    private static readonly AudioClip Puff =
        new("Puff", 0.7f, static () => new Sketch(0.8).Burst(0, 900, 0.6, 0.05, 0.3, 1, glideTo: 500).Faded().Loud(-22).Samples);

    private static readonly SmokeReaction Coughing = new()
    {
        name = "Coughing", AnimationName = "LoopChoke", AnimationDuration = 2.5f, canOverrideItself = false, startCombat = false,
        combatOnEnd = false,
    };

    private static readonly Template Smoke = new("Cigar smoke", static () =>
    {
        var cloud = new CigarSmoke();
        cloud._event.Add(static targets =>
        {
            var met = ((IReadOnlyList<SceneObject>)targets!)[0];
            if (met.Get<CWRigidBody>()?.ownerBipedal is Bipedal { isNetworked: false, IsReacting: false } enemy and not PlayerBip) enemy.PlayReaction(Coughing);
        });
        return new SceneObject("", cloud, new AutoDeleteParticleEmitter(), new ParticleSystem
        {
            shape = ParticleShape.Smoke, loop = false, rate = 40, duration = 0.7f, life = (1.6f, 3), speed = (1.6f, 2.8f), size = (0.12f, 0.25f), growth = 5,
            spread = 9, drag = 0.7f, gravity = -0.02f,
            startColour = new(0.8f, 0.8f, 0.82f, 0.4f), endColour = new(0.75f, 0.75f, 0.8f, 0), collides = true, collidesWith = Layers.Mask(Layers.EnemyRole),
        });
    });

    private static readonly Template Bang = new("Cigar bang", static () =>
    {
        var bang = new SceneObject("", new SphereCollider { Radius = 1.3f, Enabled = false }, new ExploderRange { force = 150 }, new AtOnce());
        bang.Add(Blasts.Bang("CigarBang", 0.6f, new(1, 0.5f, 0.15f, 1)).Build());
        return bang;
    });

    public static readonly Template Cigar = new Thing("BigCigar", 0.3f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Mouth,
        Parts = static it =>
        {
            var worn = new WearableComponent
            {
                _playerLocation = PropLocation.LocationEnum.Mouth, _enemyLocation = PropLocation.LocationEnum.Mouth,
                playerLocationMultiplayer = PropLocation.LocationEnum.Mouth,
            };
            var cigar = new BigCigar
            {
                _weareableComponent = worn, _particleSystem = Smoke, _explosionParticles = Bang, _inhaleSound = Inhale, _puffSound = Puff,
                _timeUntilExplode = Fuse,
            };
            worn.PlayerWearEvents.Add(() => cigar.PuffSmoke());
            worn.PlayerRemoveEvents.Add(cigar.RemoveCigar);
            worn.EnemyWearEvents.Add(() => cigar.PuffSmoke());
            worn.EnemyWearEvents.Add(cigar.ExplodeOnMouth);
            var wisp = new ParticleSystem
            {
                shape = ParticleShape.Smoke, playOnStart = false, rate = 8, life = (1, 2), speed = (0.15f, 0.3f), size = (0.03f, 0.06f), growth = 4,
                spread = 12, gravity = -0.04f,
                startColour = new(0.8f, 0.8f, 0.85f, 0.35f), endColour = new(0.8f, 0.8f, 0.85f, 0),
            };
            it.Child("marker.tip")!.Add(new SceneObject("wisp", wisp));
            return [worn, cigar, new ParticleEmitterComponent { activationEventList = [OnStart], particles = wisp }];
        },
    };

    private sealed class AtOnce : Component
    {
        protected override void OnStart()
        {
            SoundManager.instance.OrNull()?.playSound(Bangs.Cracker, Object.Position, 0.8f);
            Get<ExploderRange>()!.explode();
        }
    }
}
