using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>Its lightning reaches for whoever comes near. Whoever takes it in the hand lets go of it as soon as he can.</summary>
public static class PlasmaLamp
{
    private const int Arcs = 5;
    private const float Reach = 3.2f; // units
    private const float Reaction = 0.8f; // seconds until his hand obeys him again

    private static readonly uint People = Layers.Mask(Layers.PlayerRole, Layers.EnemyRole);

    public static readonly Template Lamp = new Thing("PlasmaLamp", 1.5f, Stuff.Glass)
    {
        BreaksAt = 6, Hurt = 10,
        Parts = static it =>
        {
            var core = it.Child("marker.core")!;
            Toys.Feel(it, "marker.core", Reach, new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 30, layers = People });
            var strikes = Arc(core, width: 0.12f);
            var shock = new ConductionShockComponent { activationEventList = [OnGrab], requiredReceiverElement = Element.Electric, spreadingDistance = 1.5f, layerMask = People | Layers.Mask(Layers.PropsLayer), lightningConduit = strikes };
            shock.onPlayerShock += _ => Startle(it);
            return
            [
                new DamageReceiver { element = Element.Electric }, shock,
                new LightingEffectControllerComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], maxEffectDistance = Reach, hasLimitPerBipedal = true, limitPerBipedal = 2,
                    effects = [.. Enumerable.Range(0, Arcs).Select(_ => new LightingEffectControllerComponent.LightingEffect { lightningConduit = Arc(core, width: 0.035f) })],
                },
            ];
        },
    };

    private static LightningConduit Arc(SceneObject core, float width)
    {
        var end = new SceneObject("end");
        var conduit = new LightningConduit { end = end, strands = 2, width = width, colour = new(0.7f, 0.35f, 1, 1), Enabled = false };
        core.Add(new SceneObject("arc", conduit)).Add(end);
        return conduit;
    }

    private static void Startle(SceneObject lamp)
    {
        SoundManager.instance.OrNull()?.playSound(Whim.Pick(Currents.Zaps), lamp.Position, 0.8f);
        CameraRigs.instance.OrNull()?.FakeDamageFade();
        if (GameManager.instance.OrNull() is { } level) level.After(Reaction, () => level.playerBip.OrNull()?.ReleaseObject(lamp));
    }
}
