namespace LastOrders.Engine;

public enum AudioGroup { SFX, Voice, Environmental, Music }
public enum Falloff { Logarithmic, Linear }

/// <summary>
/// A place that sounds come from. Where it is in its clip follows the game's own clock, so a clip also ends where nothing
/// can be heard.
/// </summary>
public sealed class AudioSource : Component
{
    private Voice? voice;
    private double position;
    private readonly List<Voice> oneShots = [];

    public AudioClip? Clip { get; set; }
    public AudioGroup Group { get; set; }
    public float Volume { get; set; } = 1;
    public float Pitch { get; set; } = 1;
    public bool Loop { get; set; }
    public bool PlayOnStart { get; set; }

    /// <summary>0 is heard everywhere alike, 1 comes from where the object is.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Nearer than this it is no louder.</summary>
    public float MinDistance { get; set; } = 3;

    public float MaxDistance { get; set; } = 500;
    public Falloff Falloff { get; set; }

    /// <summary>0 is clear, 1 as if behind a wall.</summary>
    public float Muffled { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Where in the clip it is, in seconds.</summary>
    public float Position
    {
        get => (float)position;
        set
        {
            position = value;
            if (IsPlaying) StartVoice();
        }
    }

    /// <summary>It plays its clip, or one over it.</summary>
    public bool IsHeard => IsPlaying || oneShots.Count > 0;

    /// <summary>From the beginning, whether it played or not.</summary>
    public void Play()
    {
        if (Clip is null || IsDestroyed) return;
        position = 0;
        StartVoice();
    }

    public void Stop()
    {
        position = 0;
        Hush();
    }

    public void Hold() => Hush();

    /// <summary>Goes on where <see cref="Hold"/> interrupted it.</summary>
    public void Resume()
    {
        if (Clip is not null && !IsPlaying) StartVoice();
    }

    /// <summary>Plays a clip over whatever else this source plays.</summary>
    public void PlayOneShot(AudioClip clip, float volume = 1)
    {
        var shot = World.Current.Sound.Take(clip);
        shot.Share = volume;
        Place(shot);
        oneShots.Add(shot);
        World.Current.Sound.Play(this, shot);
    }

    protected override void OnStart()
    {
        if (PlayOnStart) Play();
    }

    protected override void OnDisabled()
    {
        Stop();
        foreach (var shot in oneShots)
        {
            shot.Stop();
            World.Current.Sound.GiveBack(shot);
        }
        oneShots.Clear();
    }

    /// <summary>Lets time pass for it; true as long as there is something to hear.</summary>
    internal bool Advance(float seconds)
    {
        if (IsPlaying && Clip is { } clip)
        {
            position += seconds * Pitch;
            if (position >= clip.Seconds)
            {
                if (Loop && clip.Seconds > 0) position %= clip.Seconds;
                else Stop();
            }
            if (voice is not null) Place(voice);
        }
        for (int i = oneShots.Count - 1; i >= 0; i--)
        {
            Place(oneShots[i]);
            if (!oneShots[i].Outlived(seconds)) continue;
            World.Current.Sound.GiveBack(oneShots[i]);
            oneShots.RemoveAt(i);
        }
        return IsHeard;
    }

    private void StartVoice()
    {
        Hush();
        IsPlaying = true;
        voice = World.Current.Sound.Take(Clip!, position);
        voice.Loop = Loop;
        Place(voice);
        World.Current.Sound.Play(this, voice);
    }

    private void Hush()
    {
        IsPlaying = false;
        if (voice is null) return;
        voice.Stop();
        World.Current.Sound.GiveBack(voice);
        voice = null;
    }

    private void Place(Voice heard)
    {
        heard.Group = Group;
        heard.Volume = Volume * heard.Share;
        heard.Pitch = Pitch;
        heard.SpatialBlend = SpatialBlend;
        heard.MinDistance = MinDistance;
        heard.MaxDistance = MaxDistance;
        heard.Falloff = Falloff;
        heard.Muffled = Muffled;
        heard.Place = Object.Position;
    }
}

/// <summary>The ears: sounds are placed around this object. The last one enabled counts.</summary>
public sealed class AudioListener : Component
{
    protected override void OnEnabled() => World.Current.Sound.Listener = this;
}

/// <summary>The sounds of a world: which sources play, and where the ears are.</summary>
internal sealed class SoundStage
{
    private const int MostSpare = 64;

    private readonly List<AudioSource> playing = [];
    private readonly List<Voice> spare = new(MostSpare);

    public AudioMixer Mixer { get; } = new();
    public AudioListener? Listener { get; set; }

    /// <summary>A voice for a sound: one that has fallen silent, if there is one.</summary>
    public Voice Take(AudioClip clip, double fromSeconds = 0)
    {
        for (int i = spare.Count - 1; i >= 0; i--)
        {
            if (spare[i].IsMixed) continue;
            var voice = spare[i];
            spare.RemoveAt(i);
            voice.Begin(clip, fromSeconds);
            return voice;
        }
        return new Voice(clip, fromSeconds);
    }

    /// <summary>Its source needs it no longer; it may still fade away in the mixer.</summary>
    public void GiveBack(Voice voice)
    {
        if (spare.Count < MostSpare) spare.Add(voice);
    }

    public void Play(AudioSource source, Voice voice)
    {
        if (!playing.Contains(source)) playing.Add(source);
        if (Mixer.IsHeard) Mixer.Play(voice);
    }

    public void Advance()
    {
        if (Listener.Exists())
            Mixer.Hear(Listener.Object.Position, Listener.Object.Right, Listener.Object.Forward);
        for (int i = playing.Count - 1; i >= 0; i--)
            if (!playing[i].Exists() || !playing[i].Advance(Time.RealDelta)) playing.RemoveAt(i);
    }
}
