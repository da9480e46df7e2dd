namespace LastOrders.Engine;

public enum AudioGroup { SFX, Voice, Environmental, Music }
public enum Falloff { Logarithmic, Linear }

/// <summary>A place that sounds come from.</summary>
public sealed class AudioSource : Component
{
    private double startedAt = -1;

    public AudioClip? Clip { get; set; }
    public AudioGroup Group { get; set; }
    public float Volume { get; set; } = 1;
    public float Pitch { get; set; } = 1;
    public bool Loop { get; set; }
    public bool PlayOnStart { get; set; }

    /// <summary>0 is heard everywhere alike, 1 comes from where the object is.</summary>
    public float SpatialBlend { get; set; }

    public float MinDistance { get; set; } = 3;
    public float MaxDistance { get; set; } = 100;
    public Falloff Falloff { get; set; }

    /// <summary>Where in the clip it is, in seconds.</summary>
    public float Position { get; set; }

    public bool IsPlaying => startedAt >= 0 && Clip is not null && (Loop || Time.Now - startedAt < Clip.Seconds / Math.Max(0.01f, Pitch));

    public void Play() => startedAt = Time.Now;
    public void Stop() => startedAt = -1;
    public void PauseSound() => startedAt = -1;
    public void Resume() => startedAt = Time.Now;

    /// <summary>Plays a clip over whatever else this source plays.</summary>
    public void PlayOneShot(AudioClip clip, float volume = 1) { }

    protected override void OnStart()
    {
        if (PlayOnStart) Play();
    }
}
