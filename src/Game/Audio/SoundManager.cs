using System.Runtime.CompilerServices;

namespace LastOrders;

/// <summary>
/// Plays every one-shot sound of the game: at a place from a fixed pool of sources, or on a named object that follows a parent.
/// </summary>
public sealed class SoundManager : Component
{
    public static SoundManager? instance;

    static SoundManager() => World.Renews(typeof(SoundManager));

    /// <summary>How many sounds can play at a place at once; one more is dropped.</summary>
    public int maxAudioSources = 15;

    public AudioClip[] GulpSounds = [], BodyPunchSounds = [], FacePunchSounds = [], ReactionSounds = [], ButtonSounds = [];
    public AudioClip[] BodyFalling = [], Pouring = [], BallHit = [], TwoHeads = [], CrowdReaction = [], BlockArm = [];
    public AudioClip? CrowdBoo, PlayerHit, PlayerKO, PickUpTip, DrinkStronger, MagicOn, MagicOff;

    /// <summary>The random volume of sounds that ask for none.</summary>
    public float minVolume = 0.75f, maxVolume = 1;

    /// <summary>Switched on by a radio when it starts.</summary>
    public bool canMusicPlay;

    private float crowdUntil;

    /// <summary>Everybody has something to say about what has just happened.</summary>
    public bool IsCrowdCalling => Time.Now < crowdUntil;

    /// <summary>Seconds after which the crowd's boo begins to fade.</summary>
    public float crowdBooDelay = 2;

    public readonly List<SceneObject> audioSourcesObjectsList = [];
    public readonly List<AudioSource> audioSourcesComponentsList = [];

    public enum SoundType
    {
        None, Gulp, Body, Face, Reaction, Button, BodyFalling, Pouring, BallHit, TwoHeads, CrowdReaction, CrowdBoo,
        PlayerHit, PlayerKO, PickUpTip, blockArm, DrinkStronger, MagicOn, MagicOff,
    }

    protected override void OnCreated()
    {
        instance = this;
        MenuVolumeControlLogic.Restore();
        for (int i = 0; i < maxAudioSources; i++)
        {
            var source = new AudioSource { MinDistance = NearDistance };
            var place = new SceneObject("Sound " + i, source);
            place.SetActive(false);
            Object.Add(place);
            audioSourcesObjectsList.Add(place);
            audioSourcesComponentsList.Add(source);
        }
        plays = new Play[maxAudioSources];
    }

    public void playSound(AudioClip? clip, Vector3 pos, float volume, float delay = 0) => PlayAt(clip, pos, volume, delay);

    public void PlaySound(AudioClip? clip, Vector3 pos) => PlayAt(clip, pos, Whim.Range(minVolume, maxVolume));

    public void PlaySound(AudioClip? clip, Vector3 pos, float volume, float spatialBlend, float maxDistance, float pitchOffset) =>
        PlayAt(clip, pos, volume, 0, spatialBlend, maxDistance, pitchOffset);

    public void PlaySound(SoundType type, Vector3 pos) => PlaySound(type, pos, Whim.Range(minVolume, maxVolume));

    public void PlaySound(SoundType type, Vector3 pos, float volume, float delay = 0, float spatialBlend = 1)
    {
        if (getClip(type) is not { } clip) return;
        if (type is SoundType.CrowdReaction or SoundType.CrowdBoo) crowdUntil = Time.Now + delay + clip.Seconds;
        PlayAt(clip, pos, volume, delay, spatialBlend);
        if (type == SoundType.PlayerKO) After(clip.Seconds, CheerForTheLoser);
    }

    /// <summary>Everything fades within these seconds; then it stops, and no radio begins another song.</summary>
    public IEnumerator<Wait> StopMusicDelay(float seconds)
    {
        AudioMixer.Master.Fade(0, seconds);
        yield return Wait.RealSeconds(seconds);
        stopAllAudio();
        canMusicPlay = false;
        AudioMixer.Master.Fade(1, seconds);
    }

    public void stopAllAudio()
    {
        foreach (var source in Scenes.FindAll<AudioSource>()) source.Stop();
    }

    private static AudioClip? AnyOf(AudioClip[] clips) => clips.Length == 0 ? null : Takes.Another(clips);

    private AudioClip? getClip(SoundType type)
    {
        switch (type)
        {
            case SoundType.Gulp: return AnyOf(GulpSounds);
            case SoundType.Body: return AnyOf(BodyPunchSounds);
            case SoundType.Face: return AnyOf(FacePunchSounds);
            case SoundType.Reaction: return AnyOf(ReactionSounds);
            case SoundType.Button: return AnyOf(ButtonSounds);
            case SoundType.BodyFalling: return AnyOf(BodyFalling);
            case SoundType.Pouring: return AnyOf(Pouring);
            case SoundType.BallHit: return AnyOf(BallHit);
            case SoundType.TwoHeads: return AnyOf(TwoHeads);
            case SoundType.CrowdReaction: return AnyOf(CrowdReaction);
            case SoundType.blockArm: return AnyOf(BlockArm);
            case SoundType.CrowdBoo: return CrowdBoo;
            case SoundType.PlayerHit: return PlayerHit;
            case SoundType.PlayerKO: return PlayerKO;
            case SoundType.PickUpTip: return PickUpTip;
            case SoundType.DrinkStronger: return DrinkStronger;
            case SoundType.MagicOn: return MagicOn;
            case SoundType.MagicOff: return MagicOff;
            default:
                Log.Info("Sound", "No Sounds Available");
                return null;
        }
    }

    /// <summary>The room cheers. Beside the count, not in place of it: a count that has begun is heard to its end.</summary>
    private static void CheerForTheLoser()
    {
        if (GameManager.instance.OrNull() is not { } night) return;
        const GameManager.BGAudioClips Cheer = GameManager.BGAudioClips.cheer;
        if (night.bgAudioSource.OrNull() is { IsPlaying: true } counts && (int)Cheer < night.bgAudioClips.Length)
            counts.PlayOneShot(night.bgAudioClips[(int)Cheer], 0.5f);
        else night.PlayBGSound(Cheer);
    }

    // How a sound gets a source, and gives it back.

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
        if (clip is null) return;
        beginning.Add((parent, nm));
        Run(PlayBelow(clip, parent, nm, isLoop));
    }

    /// <summary>Also one that would only begin in the next frame.</summary>
    public void stopSound(SceneObject parent, string nm)
    {
        beginning.RemoveAll(one => one == (parent, nm));
        parent.OrNull()?.Child(nm)?.Destroy();
    }

    private readonly List<(SceneObject Parent, string Name)> beginning = [];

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
        int free = audioSourcesObjectsList.FindIndex(static o => !o.IsActive);
        if (clip is null || free < 0) return;
        var place = audioSourcesObjectsList[free];
        var source = audioSourcesComponentsList[free];
        place.SetActive(true);
        place.Position = pos;
        source.Clip = clip;
        source.Volume = volume;
        source.SpatialBlend = spatialBlend;
        source.MaxDistance = maxDistance;
        source.Pitch = 1 + Whim.Range(-pitchOffset, pitchOffset);
        plays[free] = new(Time.Now + delay, Time.Now + delay + clip.Seconds);
        if (delay <= 0) Begin(free);
    }

    /// <summary>What a source of the pool is busy with: from when, until when, and how it fades.</summary>
    private record struct Play(float Begins, float Ends, bool HasBegun = false, Routine? Fade = null);

    private Play[] plays = [];

    protected override void OnFrame()
    {
        for (int i = 0; i < plays.Length; i++)
        {
            if (!audioSourcesObjectsList[i].IsActive) continue;
            if (!plays[i].HasBegun && Time.Now >= plays[i].Begins) Begin(i);
            if (Time.Now < plays[i].Ends) continue;
            plays[i].Fade?.Stop(); // it belongs to this play: it must not reach into the next sound on the same source
            audioSourcesObjectsList[i].SetActive(false);
        }
    }

    private void Begin(int at)
    {
        var source = audioSourcesComponentsList[at];
        source.Play();
        plays[at].HasBegun = true;
        if (source.Clip!.Name == "Crowd_Boo") plays[at].Fade = Run(AudioFade(source, crowdBooDelay, 2, 0));
    }

    private IEnumerator<Wait> PlayBelow(AudioClip clip, SceneObject parent, string nm, bool isLoop)
    {
        yield return Wait.Frame;
        if (!beginning.Remove((parent, nm)) || !parent.Exists()) yield break;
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

/// <summary>The same sound recorded several times, so that no blow sounds like the last.</summary>
public static class Takes
{
    private static readonly ConditionalWeakTable<AudioClip, AudioClip> last = [];

    static Takes() => World.OnFresh(last.Clear);

    /// <summary>Any of them, but not the one that was heard before.</summary>
    public static AudioClip Another(IReadOnlyList<AudioClip> takes)
    {
        var take = Whim.Pick(takes);
        if (takes.Count > 1 && last.TryGetValue(takes[0], out var before) && take == before)
            take = takes[(IndexOf(takes, take) + Whim.Range(1, takes.Count)) % takes.Count];
        last.AddOrUpdate(takes[0], take);
        return take;
    }

    /// <returns>Seconds that it is heard; 0 where there is nothing to be heard.</returns>
    public static float Play(IReadOnlyList<AudioClip> takes, Vector3 at, float volume)
    {
        if (takes.Count == 0 || SoundManager.instance.OrNull() is not { } sounds) return 0;
        var take = Another(takes);
        sounds.playSound(take, at, volume);
        return take.Seconds;
    }

    private static int IndexOf(IReadOnlyList<AudioClip> takes, AudioClip take)
    {
        int at = 0;
        while (takes[at] != take) at++;
        return at;
    }
}
