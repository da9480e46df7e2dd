namespace LastOrders;

/// <summary>What the sound components of loose things share: a clip, from the thing's own source or from the pool.</summary>
public abstract class PropSounds : Component
{
    /// <summary>Plays on the thing's own source, so that a new sound ends the last.</summary>
    public bool useLocalAudioSource;

    protected AudioSource? localAudioSource { get; private set; }

    protected override void OnStart()
    {
        localAudioSource = Get<AudioSource>();
        if (localAudioSource is not null) localAudioSource.SpatialBlend = 1;
    }

    /// <summary>Plays one of the clips and tells its length; 0 when there is nothing to play or nothing to play it on.</summary>
    protected float PlayAny(IReadOnlyList<AudioClip> clips, float volume)
    {
        if (clips.Count == 0) return 0;
        var clip = Takes.Another(clips);
        volume = Math.Clamp(volume, 0, 1);
        if (!useLocalAudioSource)
        {
            if (!SoundManager.instance.Exists()) return 0;
            SoundManager.instance.playSound(clip, Object.Position, volume);
            return clip.Seconds;
        }
        if (!localAudioSource.Exists()) return 0;
        (localAudioSource.Clip, localAudioSource.Volume) = (clip, volume);
        localAudioSource.Play();
        return clip.Seconds;
    }
}
