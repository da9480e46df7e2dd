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
        volume = Math.Clamp(volume, 0, 1);
        if (!useLocalAudioSource) return Takes.Play(clips, Object.Position, volume);
        if (clips.Count == 0 || !localAudioSource.Exists()) return 0;
        var clip = Takes.Another(clips);
        (localAudioSource.Clip, localAudioSource.Volume) = (clip, volume);
        localAudioSource.Play();
        return clip.Seconds;
    }
}

/// <summary>Sounds whenever the thing hits something that isn't a person.</summary>
public sealed class ObjectHitSounds : PropSounds
{
    public AudioClip[] sounds = [];
    public float hitSoundVolume = 1;

    private objectController? controller;

    protected override void OnCreated() => controller = Get<objectController>();

    protected override void OnEnabled()
    {
        if (controller is not null) controller.OnObjectHit += Sound;
    }

    protected override void OnDisabled()
    {
        if (controller is not null) controller.OnObjectHit -= Sound;
    }

    private void Sound() => PlayAny(sounds, hitSoundVolume);
}

/// <summary>A whoosh when a thing is swung, or a rattle when it is stopped short.</summary>
public sealed class ObjectMovementShakeSounds : PropSounds
{
    public enum SoundCondition { swing, shake }

    public SoundCondition soundCondition;
    public AudioClip[] sounds = [];
    public float shakeSoundVolume = 1;
    public float minimumSwingForce;

    /// <summary>It rattles when it loses more speed than this within a frame.</summary>
    public float shakeSensitivity = 1;

    private RigidBody? rb;
    private float previousSpeed, silentUntil;

    protected override void OnCreated() => rb = Get<RigidBody>();

    protected override void OnFrame()
    {
        if (!rb.Exists()) return;
        float speed = rb.Velocity.Length();
        bool isLoud = soundCondition == SoundCondition.swing ? speed > minimumSwingForce : previousSpeed - speed > shakeSensitivity;
        if (isLoud && Time.Now >= silentUntil) silentUntil = Time.Now + PlayAny(sounds, shakeSoundVolume);
        previousSpeed = speed;
    }
}

/// <summary>A sound at the moment a held thing is let go.</summary>
public sealed class SimpleThrowSoundEffectLogic : Component
{
    public AudioClip[] throwAudioSFX = [];

    /// <summary>The thing that it belongs to; else the one on the same object.</summary>
    public objectController? objectControllerLogic;

    private AudioSource? throwAudioSource;
    private bool hasBeenGrabbed;

    protected override void OnStart()
    {
        throwAudioSource = Get<AudioSource>();
        objectControllerLogic ??= Get<objectController>();
        if (objectControllerLogic is not null) RouseWith(objectControllerLogic.Object); // nobody takes it without moving it
    }

    protected override void OnFrame()
    {
        if (objectControllerLogic is null || !hasBeenGrabbed && !objectControllerLogic.isGrabbed)
        {
            Doze();
            return;
        }
        if (hasBeenGrabbed && !objectControllerLogic.isGrabbed && throwAudioSource.Exists() && throwAudioSFX.Length > 0)
        {
            throwAudioSource.Clip = Takes.Another(throwAudioSFX);
            throwAudioSource.Loop = false;
            throwAudioSource.Play();
        }
        hasBeenGrabbed = objectControllerLogic.isGrabbed;
    }
}

/// <summary>A coin that clinks where it lands, on a floor or on somebody, and then it is gone: somebody always finds them.</summary>
public sealed class coinCollisionSound : Component
{
    private const float Lies = 2; // seconds

    public AudioClip[] propHitSounds = [];

    private AudioSource? localAudioSource;

    protected override void OnStart() => localAudioSource = Get<AudioSource>();

    protected override void OnContactBegin(Contact contact)
    {
        var other = contact.Other.Object;
        if (!other.IsEnemyTrunk && !(other.Layer == Layers.Scene && other.IsGround)) return;
        if (localAudioSource.Exists() && propHitSounds.Length > 0)
        {
            (localAudioSource.Clip, localAudioSource.Volume) = (Takes.Another(propHitSounds), 1);
            localAudioSource.Play();
        }
        Object.Destroy(after: Lies);
    }
}
