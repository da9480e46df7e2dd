namespace LastOrders;

/// <summary>The sound and the dust of a thing that meets a body, another thing or the floor, and its rattle when it is shaken.</summary>
public sealed class ObjectSoundController : PropSounds
{
    private const float HardOnBodies = 8, HardOnGround = 2;
    private const float EffectSeconds = 2.2f;

    /// <summary>A hand whose own player makes no sound.</summary>
    public EntityGrabber? entityGrabber;

    public AudioClip[] enemyHitSounds = [], enemyHeadHitSounds = [], propHitSounds = [], groundHitSounds = [], shakingSounds = [];
    public ParticleSystem? enemyFX, headFX, propFX, groundFX;
    public float propVolume = 1, shakeSoundVolume = 1;

    /// <summary>It rattles when it moves faster than this.</summary>
    public float minimumShakeForce;

    /// <summary>Rattles only while nothing else of it sounds, and again after <see cref="delayShakeSound"/>.</summary>
    public bool shakeSoundOverlap;
    public float delayShakeSound;
    public bool noShakeSoundInKinematic = true;

    /// <summary>Share of a clip's length for which a head or body stays silent afterwards.</summary>
    public float delaySoundPercent = 1;

    private float bodyUntil, headUntil, propUntil, groundUntil, shakeUntil;
    private RigidBody? rb;
    private Vector3? last;

    protected override void OnStart()
    {
        base.OnStart();
        rb = Get<RigidBody>();
        RouseWith(Object);
    }

    protected override void OnContactBegin(Contact contact)
    {
        float speed = contact.RelativeVelocity.Length();
        var other = contact.Other.Object;
        if (other.IsTrunk)
        {
            if (speed > HardOnBodies && other.Get<CWRigidBody>() is { } segment && !MeetBody(segment)) return;
        }
        if (other.IsProp && !other.Has<ProjectileBehavior>())
        {
            Show(propFX);
            Sound(propHitSounds, propVolume, ref propUntil, delaySoundPercent);
        }
        if (other.Layer == Layers.Scene && other.IsGround && speed > HardOnGround)
        {
            Show(groundFX);
            Sound(groundHitSounds, 1, ref groundUntil, 1);
        }
    }

    protected override void OnFrame()
    {
        float speed = last is { } before && Time.Delta > 0 ? Vector3.Distance(Object.Position, before) / Time.Delta : 0;
        last = Object.Position; // also while it is silent: else the whole way since would count as that of one frame
        if (shakingSounds.Length == 0 || Time.Now < shakeUntil || (noShakeSoundInKinematic && rb is { IsKinematic: true })) return;
        if (shakeSoundOverlap && Time.Now < Math.Max(Math.Max(bodyUntil, headUntil), Math.Max(propUntil, groundUntil))) return;
        if (speed == 0) Doze();
        if (speed <= minimumShakeForce) return;
        float length = PlayAny(shakingSounds, shakeSoundVolume);
        shakeUntil = Time.Now + (shakeSoundOverlap ? delayShakeSound : length);
    }

    /// <summary>False when it is the holder's own body: then nothing more is to be heard of this contact.</summary>
    private bool MeetBody(CWRigidBody segment)
    {
        var owner = segment.Object.Root.GetBelow<Bipedal>(inactive: true);
        if (owner is null) return true;
        if (owner is PlayerBip && entityGrabber.OrNull()?.playerBip == owner) return false;
        if (segment.Object.Name == "head")
        {
            Show(headFX);
            if (Time.Now >= headUntil) Sound(enemyHeadHitSounds, 1, ref headUntil, delaySoundPercent);
        }
        else
        {
            Show(enemyFX);
            Sound(enemyHitSounds, 1, ref bodyUntil, delaySoundPercent);
        }
        return true;
    }

    private void Sound(AudioClip[] clips, float volume, ref float silentUntil, float share)
    {
        float length = PlayAny(clips, volume);
        if (length > 0) silentUntil = Time.Now + length * share;
    }

    private void Show(ParticleSystem? effect)
    {
        if (!effect.Exists()) return;
        effect.Play();
        After(EffectSeconds, effect.Stop);
    }
}
