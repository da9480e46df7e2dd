using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly MagneticEffectData Pull = new() { InteractiveProperties = [Thing.Magnetic], force = 8, maxAttractionForce = 30 };
    private static readonly MagneticEffectData Push =
        new() { InteractiveProperties = [Thing.Magnetic], polarity = MagneticEffectData.PolarityType.Push, force = 20 };

    private const float Reach = 9; // units

    private static readonly AudioClip Field = new("Magnet", 1, static () => new Sketch(1.3)
        .Sine(0, 62, 62, 1, 0.01, 30, 0.6).Sine(0, 93, 94, 1, 0.01, 30, 0.4).Burst(0, 260, 3, 0.01, 30, 0.25).Looped(0.3).Loud(-28).Samples);

    /// <summary>Everything of metal comes flying, for as long as it is held. Its button turns the poles: everything flies off again.</summary>
    public static readonly Template Magnet = new Thing("Magnet", 1.4f, Stuff.Plastic)
    {
        Use = ItemUse.Aim, Hurt = 16, Secret = ("ID_HINT_MAGNET", "Hold {0}: fling it all away"),
        Parts = static it =>
        {
            var metal = new ItemComponentTargetFilter { targetableLayers = Things, requiredProperty = Thing.Magnetic };
            Feel(it, "marker.pull", Reach,
                new()
                {
                    activationEventList = [OnGrab, OnGunTriggerEnd], deactivationEventList = [OnDrop, OnGunTriggerStart], maxActivations = 0,
                    collidersSize = 30, filter = metal,
                });
            Feel(it, "marker.push", Reach,
                new()
                {
                    activationEventList = [OnGunTriggerStart], deactivationEventList = [OnDrop, OnGunTriggerEnd], maxActivations = 0,
                    collidersSize = 30, filter = metal, onCollisionTriggerEnter = OnCustomActionOne,
                });
            var push = new EffectApplier { _modifierData = Push };
            it.Add(new SceneObject("push", push));
            var voice = it.Add(new AudioSource { SpatialBlend = 1, MinDistance = 3, Clip = Field, Loop = true });
            return
            [
                metal, new EffectApplier { _modifierData = Pull }, new EffectApplierComponent { activationEventList = [OnCollisionTriggerEnter] },
                new DyingHum(voice),
                new GunTriggerComponent { uses = float.MaxValue },
                new EffectApplierComponent { activationEventList = [OnCustomActionOne], effectApplier = push },
                Sound(it, Boing, OnGunTriggerStart),
            ];
        },
    };

    /// <summary>Dies away in the second after it was let go. Taken again, it hums on.</summary>
    private sealed class DyingHum(AudioSource voice) : Component
    {
        private const float Dies = 1; // seconds

        private float loud;
        private bool isHeld;

        protected override void OnStart()
        {
            var (item, field) = (Get<BaseItem>()!, Get<EffectApplier>()!);
            field.OnDropModifierApplier += voice.Stop;
            item.Event(OnGrab).Add(_ =>
            {
                (isHeld, loud) = (true, 1);
                field.ResetDropRoutine();
                if (!voice.IsPlaying) voice.Play();
            });
            item.Event(OnGunTriggerStart).Add(_ => field.EndAll());
            item.Event(OnDrop).Add(_ =>
            {
                isHeld = false;
                field.OnDrop(Dies);
            });
        }

        protected override void OnFrame()
        {
            if (!isHeld && loud > 0) loud = Math.Max(0, loud - Time.Delta / Dies);
            voice.Volume = loud;
        }
    }
}
