namespace LastOrders;

/// <summary>How a sound gets a source, and gives it back.</summary>
public sealed partial class SoundManager
{
    private const float NearDistance = 4;   // an arm's length in this world: nearer is no louder

    /// <summary>Plays a clip on an object of this name below a parent, and follows it. Returns the clip's length.</summary>
    public float PlaySound(SoundType type, SceneObject parent, string nm)
    {
        var clip = getClip(type);
        PlaySound(clip, parent, nm);
        return clip?.Seconds ?? 0;
    }

    /// <inheritdoc cref="PlaySound(SoundType, SceneObject, string)"/>
    public void PlaySound(AudioClip? clip, SceneObject parent, string nm, bool isLoop = false)
    {
        if (clip is not null) Run(PlayBelow(clip, parent, nm, isLoop));
    }

    public void stopSound(SceneObject parent, string nm) => parent.OrNull()?.Child(nm)?.Destroy();

    /// <summary>Holds a source's volume for a while, then moves it evenly to another.</summary>
    public IEnumerator<Wait> AudioFade(AudioSource source, float delay, float duration, float targetVolume)
    {
        float start = source.Volume;
        yield return Wait.Seconds(delay);
        for (float passed = 0; passed < duration;)
        {
            passed += Time.Delta;
            source.Volume = float.Lerp(start, targetVolume, Math.Min(1, passed / duration));
            yield return Wait.Frame;
        }
    }

    private void PlayAt(AudioClip? clip, Vector3 pos, float volume, float delay = 0, float spatialBlend = 1, float maxDistance = 50, float pitchOffset = 0)
    {
        if (clip is not null) Run(PlayClipAt(clip, pos, volume, delay, spatialBlend, maxDistance, pitchOffset));
    }

    private IEnumerator<Wait> PlayClipAt(AudioClip clip, Vector3 pos, float volume, float delay, float spatialBlend, float maxDistance, float pitchOffset)
    {
        int free = audioSourcesObjectsList.FindIndex(static o => !o.IsActive);
        if (free < 0) yield break;
        var place = audioSourcesObjectsList[free];
        var source = audioSourcesComponentsList[free];
        place.SetActive(true);
        place.Position = pos;
        source.Clip = clip;
        source.Volume = volume;
        source.SpatialBlend = spatialBlend;
        source.MaxDistance = maxDistance;
        source.Pitch = 1 + Chance.Range(-pitchOffset, pitchOffset);

        if (delay > 0) yield return Wait.Seconds(delay);
        source.Play();
        // the fade belongs to this play: it must not reach into the next sound on the same source
        var fade = clip.Name == "Crowd_Boo" ? Run(AudioFade(source, crowdBooDelay, 2, 0)) : null;
        yield return Wait.Seconds(clip.Seconds);
        fade?.Stop();
        place.SetActive(false);
    }

    private static IEnumerator<Wait> PlayBelow(AudioClip clip, SceneObject parent, string nm, bool isLoop)
    {
        yield return Wait.Frame;
        if (!parent.Exists()) yield break;
        var place = parent.Child(nm) ?? parent.Add(new SceneObject(nm));
        place.LocalPosition = Vector3.Zero;
        place.Add(new AudioSource
        {
            Clip = clip, Loop = isLoop, SpatialBlend = 1, MinDistance = NearDistance, MaxDistance = 10, Falloff = Falloff.Linear,
        }).Play();
        if (isLoop) yield break;
        yield return Wait.Seconds(clip.Seconds);
        if (place.Exists()) place.Destroy();
    }
}
