namespace LastOrders;

/// <summary>Gives an item a sound of its own, when its events switch it on: a clip, a loop, or a pitch that follows its speed.</summary>
public sealed class SoundEffectComponent : ItemComponent
{
    public enum SoundEffectType { PlaySound, PitchController, PlayLoop }

    public SoundEffectType soundEffectType;
    public AudioSource? audioSource;
    public AudioClip[] clips = [];

    /// <summary>Speeds, and the pitches that they mean; beyond them it goes on in a straight line.</summary>
    public Vector2 magnitudeInterpolation, pitchInterpolation;

    /// <summary>Plays over what still sounds, instead of in its place.</summary>
    public bool playOneShot = true;
    public bool canSpam, canOverrideItself, playOnce;

    /// <summary>All items of one controller play the same one of their clips.</summary>
    public bool useClipIndexFromEventController;

    public bool randomizePitch = true;
    public float pitchVariation = 0.15f;

    /// <summary>Seconds in which nothing more can be started.</summary>
    public float nextActivationDelay;

    /// <summary>Goes on by itself after <see cref="repeatDelay"/>, with a chance in percent.</summary>
    public bool loop;
    public float repeatDelay;
    public int repeatSuccessChance = 100;

    public bool canActivateFromNetwork = true;

    /// <summary>A loop that sounds when one leaves the place goes on in the next one: the item comes along, once.</summary>
    public bool mustPlayAsync;

    private float basePitch = 1, silentUntil;
    private bool hasPlayed;
    private Routine? repeating, following;

    public override void ActivateComponent(bool fromNetwork)
    {
        if ((fromNetwork && !canActivateFromNetwork) || !audioSource.Exists()) return;
        if (soundEffectType == SoundEffectType.PlayLoop)
        {
            if (!audioSource.IsPlaying) PlayLoop();
            return;
        }
        if (soundEffectType == SoundEffectType.PlaySound && playOnce && hasPlayed) return;
        base.ActivateComponent(fromNetwork);
        if (soundEffectType == SoundEffectType.PlaySound) PlayAudio();
        else if (following is not { IsDone: false }) following = Run(FollowSpeed());
    }

    internal override void FindOn()
    {
        if (soundEffectType == SoundEffectType.PlaySound && !loop) SetComponentActivated(true); // it has sounded
        else base.FindOn();
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (fromNetwork && !canActivateFromNetwork) return;
        base.DeactivateComponent(fromNetwork);
        following?.Stop();
        if (!audioSource.Exists()) return;
        if (soundEffectType == SoundEffectType.PlayLoop) StopLoop();
        else if (soundEffectType == SoundEffectType.PlaySound && !(canSpam && playOneShot)) audioSource.Stop();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (soundEffectType == SoundEffectType.PlaySound && audioSource is not null) basePitch = audioSource.Pitch;
        if (mustPlayAsync) Scenes.SceneLoaded += ComeAlong;
    }

    /// <summary>A last note may ring out; a loop would never end.</summary>
    protected override void OnDestroyed()
    {
        Scenes.SceneLoaded -= ComeAlong;
        if (soundEffectType == SoundEffectType.PlayLoop) audioSource.OrNull()?.Stop();
    }

    private void PlayLoop()
    {
        if (clips.Length == 0) return;
        audioSource!.Clip = AnyClip();
        audioSource.Loop = true;
        audioSource.Play();
        isSounding = true;
        if (mustPlayAsync && !hasBeenPlayed) Scenes.KeepAcrossScenes(baseItem!.Object);
    }

    private void StopLoop()
    {
        if (mustPlayAsync && isSounding && baseItem.Exists()) Scenes.Add(baseItem.Object);
        isSounding = false;
        audioSource!.Hold();
    }

    // Somebody has left the place while it sounded.

    private const float Arrives = 0.3f; // seconds after the place has opened: by then the player stands where he begins

    private bool hasBeenPlayed, isSounding; // the place itself falls silent before it goes

    private void ComeAlong(Scene next)
    {
        if (hasBeenPlayed || !isSounding || baseItem.OrNull()?.Object is not { } thing) return;
        thing.SetActive(false);
        if (next.Name == SceneLoader.Instance.LoadingSceneName) return;
        hasBeenPlayed = true;
        next.Add(thing); // and there it stays
        SceneLoader.Instance.After(Arrives, () => PutDown(thing));
    }

    private void PutDown(SceneObject thing)
    {
        if (!thing.Exists() || CameraRigs.cameraTransform.OrNull() is not { } eye) return;
        thing.SetPose((eye.Position + eye.Forward * 2 + eye.Right) with { Y = GameGlobeData.planeLevel + 0.4f }, Quaternion.Identity);
        thing.SetActive(true);
        audioSource!.Play();
    }

    private void PlayAudio()
    {
        if (!canSpam && audioSource!.IsHeard) return;
        VaryPitch();
        if (playOneShot) hasPlayed = true;
        if (Time.Now >= silentUntil && clips.Length > 0)
        {
            if (playOneShot) audioSource!.PlayOneShot(AnyClip());
            else if (canOverrideItself || !audioSource!.IsPlaying) Play();
            silentUntil = Time.Now + nextActivationDelay;
        }
        // one chain is enough, however often it is switched on
        if (loop && repeating is not { IsDone: false }) repeating = Run(Repeat());
    }

    private void Play()
    {
        audioSource!.Clip = AnyClip();
        audioSource.Play();
    }

    private AudioClip AnyClip()
    {
        int chosen = useClipIndexFromEventController && baseItem.OrNull() is { } item
            ? GameManager.instance.OrNull()?.ItemControllers.GetRandomIndexFromController(item.controllerId) ?? -1 : -1;
        return chosen >= 0 && chosen < clips.Length ? clips[chosen] : Takes.Another(clips);
    }

    private void VaryPitch()
    {
        if (randomizePitch) audioSource!.Pitch = basePitch + Whim.Range(-pitchVariation, pitchVariation);
    }

    private IEnumerator<Wait> Repeat()
    {
        Func<bool> isSilent = () => audioSource.OrNull()?.IsHeard != true;
        while (audioSource.Exists())
        {
            yield return Wait.Until(isSilent);
            yield return Wait.Seconds(repeatDelay);
            if (!Enabled || !audioSource.Exists() || clips.Length == 0 || Whim.Range(0, 100) > repeatSuccessChance) continue;
            VaryPitch();
            Play();
        }
    }

    private IEnumerator<Wait> FollowSpeed()
    {
        var body = Object.GetAbove<RigidBody>();
        while (body.Exists() && audioSource.Exists())
        {
            audioSource.Pitch = ZUPUtils.Remap(body.Velocity.Length(),
                magnitudeInterpolation.X, magnitudeInterpolation.Y, pitchInterpolation.X, pitchInterpolation.Y);
            yield return Wait.Frame;
        }
    }
}
