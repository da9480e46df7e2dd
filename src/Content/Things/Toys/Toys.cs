using static LastOrders.ItemComponent;

namespace LastOrders.Content;

/// <summary>What a joke shop sells. Each is put together from parts, and each part is seen at work in one of them.</summary>
public static partial class Toys
{
    internal static readonly uint Patrons = Layers.Mask(Layers.EnemyRole), Things = Layers.Mask(Layers.PropsLayer);

    /// <summary>Heard from the thing itself.</summary>
    internal static SoundEffectComponent Sound(SceneObject it, AudioClip clip, params ActivationEventType[] when) => new()
    {
        activationEventList = [.. when], clips = [clip], canSpam = true, audioSource = it.Add(new AudioSource { SpatialBlend = 1, MinDistance = 3 }),
    };

    /// <summary>Heard until it is switched off.</summary>
    private static SoundEffectComponent Hum(SceneObject it, AudioClip loop, ActivationEventType from, params ActivationEventType[] until) => new()
    {
        soundEffectType = SoundEffectComponent.SoundEffectType.PlayLoop, activationEventList = [from], deactivationEventList = [.. until], clips = [loop],
        audioSource = it.Add(new AudioSource { SpatialBlend = 1, MinDistance = 3 }),
    };

    /// <summary>Feels in a ball round one of the model's markers.</summary>
    internal static void Feel(SceneObject it, string marker, float radius, NewTriggerDetectionComponent how)
    {
        var place = it.Child(marker) ?? it.Add(new SceneObject(marker));
        place.Add(new SphereCollider { Radius = radius, IsTrigger = true });
        place.Add(how);
    }

    private static ParticleSystem Burst(SceneObject it, string marker, ParticleSystem how)
    {
        (how.playOnStart, how.rate, how.loop, how.duration) = (false, 0, false, 0.1f);
        (it.Child(marker) ?? it).Add(new SceneObject("burst", how));
        return how;
    }
}
