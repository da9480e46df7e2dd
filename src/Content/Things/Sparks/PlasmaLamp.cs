using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>
/// Its lightning wanders under the glass and bends towards whoever comes near. It leaves only for him who takes it in the hand: he lets go as soon as he can.
/// </summary>
public static class PlasmaLamp
{
    private const int Arcs = 5, Idle = 4;
    private const float Glass = 0.285f; // units from its core
    private const float Reach = 3.2f; // units
    private const float Reaction = 0.8f; // seconds until his hand obeys him again
    private const float Farthest = 8; // units a second

    private static readonly uint People = Layers.Mask(Layers.PlayerRole, Layers.EnemyRole);

    public static readonly Template Lamp = new Thing("PlasmaLamp", 1.5f, Stuff.Glass)
    {
        BreaksAt = 9, Hurt = 20, // whoever lets go of it, and nobody can help that, drops it on the counter whole
        Parts = static it =>
        {
            var core = it.Child("marker.core")!;
            Toys.Feel(it, "marker.core", Reach, new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 30, layers = People });
            var strikes = Arc(core, width: 0.07f);
            for (int i = 0; i < Idle; i++)
                core.Add(new SceneObject("idle", new PlasmaThread { radius = Glass, number = i, arc = Arc(core, width: 0.013f, isCalm: true) }));
            core.Add(new SceneObject("glow", new GlowCard { colour = new(0.42f, 0.12f, 1), radius = 0.85f, strength = 0.6f }));
            var shock = new ConductionShockComponent
            {
                activationEventList = [OnGrab], requiredReceiverElement = Element.Electric, spreadingDistance = 1.5f,
                layerMask = People | Layers.Mask(Layers.PropsLayer), lightningConduit = strikes,
            };
            shock.onPlayerShock += _ => Startle(it);
            return
            [
                new DamageReceiver { element = Element.Electric }, shock,
                new LightingEffectControllerComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], maxEffectDistance = Reach, reachOfArcs = Glass, hasLimitPerBipedal = true,
                    limitPerBipedal = 2,
                    effects = [.. Enumerable.Range(0, Arcs)
                        .Select(_ => new LightingEffectControllerComponent.LightingEffect { lightningConduit = Arc(core, width: 0.02f, isCalm: true) })],
                },
            ];
        },
    };

    private static LightningConduit Arc(SceneObject core, float width, bool isCalm = false)
    {
        var end = new SceneObject("end");
        var conduit =
            new LightningConduit
            {
                end = end, strands = 2, width = width, colour = new(0.5f, 0.1f, 1, 1), isCalm = isCalm, strays = isCalm ? 0.16f : 0.11f,
                Enabled = false,
            };
        core.Add(new SceneObject("arc", conduit)).Add(end);
        return conduit;
    }

    private static void Startle(SceneObject lamp)
    {
        SoundManager.instance.OrNull()?.playSound(Whim.Pick(Currents.Zaps), lamp.Position, 0.8f);
        lamp.Get<GrabbableEntity>()?.GetCurrentEntityGrabber()?.Recoil(2);
        var stood = lamp.Position;
        if (GameManager.instance.OrNull() is { } level) level.After(Reaction, () => PutBack(lamp, stood));
    }

    /// <summary>He pushes it away, to where it was: dropped before his feet it would be gone.</summary>
    private static void PutBack(SceneObject lamp, Vector3 stood)
    {
        const float Flies = 0.35f; // seconds
        if (!lamp.Exists() || PlayerBip.Local is not { } player || lamp.Get<GrabbableEntity>()?.GetCurrentEntityGrabber()?.playerBip != player) return;
        player.ReleaseObject(lamp);
        if (lamp.Get<RigidBody>() is not { IsKinematic: false } body) return;
        body.Velocity = ((stood - lamp.Position) / Flies).AtMost(Farthest) + Vector3.UnitY * (Physics.Gravity * Flies / 2);
        body.AngularVelocity = default;
    }
}
