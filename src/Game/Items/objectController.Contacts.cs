namespace LastOrders;

/// <summary>What happens when it touches something: first sounds, then hits, then its own breaking.</summary>
public partial class objectController
{
    private const float CalmAtStart = 2;                        // seconds in which everything falls into place

    // In these seconds further hits and touches are one with the first. The first is counted in physics steps, one a frame.
    private const float HitWindow = 0.5f, TouchWindow = 0.4f;

    /// <summary>Contact speeds above which it sounds, and above which a swing does.</summary>
    public float minimumSoundHitForce = 1, minimumSwingForce;

    public AudioClip[] groundHitSounds = [], enemyHitSounds = [], shakingSounds = [];
    public AudioClip? hitSoundClip;
    public float shakeSoundVolume = 1;

    /// <summary>What flies up where it strikes.</summary>
    public Template? hitParticles;

    private float isHitTimer, isTouchedTimer;
    private bool isTouched, isHittingCharacter;
    private bool groundSoundPlaying, enemyHitSoundPlaying, swingSoundPlaying;

    public event Action<Contact>? collisionGameplayEvent;
    public event Action? OnObjectHit;

    /// <summary>One landing sounds once, however many pieces it has.</summary>
    public bool groundHitSoundPlaying => groundSoundPlaying;

    protected override void OnContactBegin(Contact contact)
    {
        if (GameGlobeData.isGamePaused || Time.SinceSceneLoad <= CalmAtStart || !Enabled || !Object.IsActive) return;
        if (ignoreCollisionsWith.Contains(contact.OtherObject)) return;
        var other = contact.Other.Object;
        if (other.Tag == "ground") SetEnableFullUpdate();
        collisionGameplayEvent?.Invoke(contact);

        float speed = contact.RelativeVelocity.Length();
        bool isBody = IsTrunk(other);
        if (speed > minimumSoundHitForce) Sound(contact, other, isBody);

        bool isHitEnemy = false;
        if (enableHit && !isHittingCharacter)
        {
            float hitv = isFallHit ? 1 : 6;
            if (isBody)
            {
                if (OnCollideWithEnemyTrukOrPlayerTrunk(contact, hitv, ref isHitEnemy)) return;
            }
            else if (other.Layer == Layers.Character) isHitEnemy = OnCollideWithCharacter(contact, hitv, isHitEnemy);
            else if (other.Layer == Layers.PropsLayer) OnCollideWithProp(contact, hitv);
        }

        TakeKnock(contact, speed, isHitEnemy);
        if (!isGrabbed && other.Tag == "ground" && contact.Own.Object.Tag != "propsbt")
        {
            isFallHit = false;
            shouldDestroyNotLook = true;
        }
    }

    private void Sound(Contact contact, SceneObject other, bool isBody)
    {
        bool isScene = other.Layer == Layers.Scene || other.Tag.Contains("ground");
        if (groundHitSounds.Length > 0 && !groundSoundPlaying && isScene && !isGrabbed) OnCollideWithScene(contact);
        if (enemyHitSounds.Length > 0 && !enemyHitSoundPlaying && other.Layer == Layers.EnemyRole) OnCollideWithEnemy(contact);
        else if (!isTouched && !isBody) OnCollideWithAnythingExceptEnemyAndPlayer(contact);
    }

    protected virtual void OnCollideWithScene(Contact contact)
    {
        SetIsTouched(true);
        groundSoundPlaying = true;
        After(PlayAny(groundHitSounds, LoudnessOf(contact)), () => groundSoundPlaying = false);
    }

    protected virtual void OnCollideWithEnemy(Contact contact)
    {
        SetIsTouched(true);
        if (enemyHitSounds.Length == 0) return;
        enemyHitSoundPlaying = true;
        After(PlayAny(enemyHitSounds, LoudnessOf(contact)), () => enemyHitSoundPlaying = false);
    }

    protected virtual void OnCollideWithAnythingExceptEnemyAndPlayer(Contact contact)
    {
        SetIsTouched(true);
        createHitParticle();
        OnObjectHit?.Invoke();
        SoundManager.instance.OrNull()?.playSound(hitSoundClip, Object.Position, LoudnessOf(contact));
    }

    /// <summary>What no hand can take wakes by being touched.</summary>
    public void SetIsTouched(bool value)
    {
        isTouched = value;
        if (value && grabbableEntity is null) SetEnableFullUpdate();
    }

    private void createHitParticle() => hitParticles?.Make(Object.Position, Object.Rotation);

    private void playHitSound()
    {
        if (Object.Name.Contains("Ball")) SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.BallHit, Object.Position);
    }

    private void UpdateSwingSound()
    {
        if (shakingSounds.Length == 0 || swingSoundPlaying || rb.OrNull() is not { } body || body.Velocity.Length() <= minimumSwingForce) return;
        swingSoundPlaying = true;
        After(PlayAny(shakingSounds, Math.Clamp(shakeSoundVolume, 0, 1)), () => swingSoundPlaying = false);
    }

    private void UpdateWindows()
    {
        isHitTimer = isHittingCharacter || isExploding ? isHitTimer + World.StepSeconds : 0;
        if (isHitTimer > HitWindow) isHittingCharacter = isExploding = false;
        isTouchedTimer = isTouched ? isTouchedTimer + Time.Delta : 0;
        if (isTouchedTimer > TouchWindow) SetIsTouched(false);
    }

    /// <returns>Seconds that the sound lasts.</returns>
    private float PlayAny(AudioClip[] clips, float volume)
    {
        var clip = Chance.Pick(clips);
        SoundManager.instance.OrNull()?.playSound(clip, Object.Position, volume);
        return clip.Seconds;
    }

    private static float LoudnessOf(Contact contact) => Math.Clamp(contact.RelativeVelocity.Length() / 10, 0, 1);
    private static bool IsTrunk(SceneObject other) => other.Tag.Contains("enemyTrunk") || other.Tag.Contains("playerTrunk");
}
