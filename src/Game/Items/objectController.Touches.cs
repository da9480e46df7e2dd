namespace LastOrders;

/// <summary>What happens when it touches something: first sounds, then hits, then its own breaking.</summary>
public partial class objectController
{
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
    private bool isTouched;
    private protected bool isHittingCharacter;
    private float groundSoundUntil, enemyHitSoundUntil, swingSoundUntil;

    public event Action<Contact>? collisionGameplayEvent;
    public event Action? OnObjectHit;

    /// <summary>One landing sounds once, however many pieces it has.</summary>
    public bool groundHitSoundPlaying => Time.Now < groundSoundUntil;

    /// <summary>A part of it that isn't solid has met somebody.</summary>
    internal void Meet(Contact contact) => OnContactBegin(contact);

    protected override void OnContactBegin(Contact contact)
    {
        if (GameGlobeData.isGamePaused || !GameGlobeData.isSettled || !Enabled || !Object.IsActive) return;
        if (ignoreCollisionsWith.Contains(contact.OtherObject)) return;
        var other = contact.Other.Object;
        if (other.IsGround) SetEnableFullUpdate();
        collisionGameplayEvent?.Invoke(contact);
        if (!Object.IsActive) return;       // that was its last

        float speed = contact.RelativeVelocity.Length();
        bool isBody = other.IsTrunk;
        if (speed > minimumSoundHitForce) Sound(contact, other, isBody);

        if (IsClink(contact)) return;
        bool isHitEnemy = false;
        if (enableHit && !isHittingCharacter && grabbableEntity.OrNull() is not { IsHeldGently: true } && !Offering.IsOffered(grabbableEntity, contact)
            && !MeetsByChance(contact))
        {
            float hitv = isFallHit ? 1 : IsSpentOn(contact) ? float.PositiveInfinity : 6;
            if (isBody)
            {
                if (OnCollideWithEnemyTrukOrPlayerTrunk(contact, hitv, ref isHitEnemy)) return;
            }
            else if (other.Layer == Layers.Character) isHitEnemy = OnCollideWithCharacter(contact, hitv, isHitEnemy);
            else if (other.Layer == Layers.PropsLayer) OnCollideWithProp(contact, hitv);
        }

        TakeKnock(contact, speed, isHitEnemy);
        if (!isGrabbed && other.IsGround && contact.Own.Object.Tag != "propsbt")
        {
            isFallHit = false;
            if (!shouldDestroyNotLook && Object.IsActive) LieAbout(); // or it broke
        }
    }

    /// <summary>
    /// Friends touch glasses: neither steps and turns nor a jab break them, only a hard swing does. Whoever swings it tells the others.
    /// </summary>
    private bool IsClink(Contact contact) =>
        entityGrabber.OrNull() is { playerBip: { } mine } hand
        && contact.OtherObject.Get<objectController>()?.entityGrabber.OrNull() is { playerBip: { } other } met
        && mine != other && !Smashes(hand) && !Smashes(met);

    /// <summary>Who swings or throws a chair past what he has in his other hand breaks neither: it shall break on whom he means.</summary>
    private bool SweepsTheOtherHand(Contact contact) =>
        Thrower is { playerBip: { } mine } hand && contact.OtherObject.Get<objectController>()?.Thrower is { } other
        && other != hand && other.playerBip == mine && (isGrabbed || other.GetCurrentGrabbableEntity() is not null);

    private static bool Smashes(EntityGrabber hand) =>
        hand is { playerBip.isNetworked: false } && hand.GetHandPoint() is { Swings: true, isJab: false };

    private void Sound(Contact contact, SceneObject other, bool isBody)
    {
        bool isScene = other.Layer == Layers.Scene || other.IsGround, isNews = !isTouched; // whoever listens hears of the floor, too
        if (groundHitSounds.Length > 0 && !groundHitSoundPlaying && isScene && !isGrabbed) OnCollideWithScene(contact);
        if (enemyHitSounds.Length > 0 && other.Layer == Layers.EnemyRole)
        {
            SetIsTouched(true);
            KnockOnBody(contact);
        }
        else if (isNews && !isBody) OnCollideWithAnythingExceptEnemyAndPlayer(contact);
    }

    protected virtual void OnCollideWithScene(Contact contact)
    {
        SetIsTouched(true);
        groundSoundUntil = Time.Now + Takes.Play(groundHitSounds, Object.Position, LoudnessOf(contact));
    }

    protected virtual void OnCollideWithEnemy(Contact contact)
    {
        SetIsTouched(true);
        KnockOnBody(contact);
    }

    /// <summary>Sounds once for a blow, however many limbs it meets.</summary>
    private void KnockOnBody(Contact contact)
    {
        if (enemyHitSounds.Length == 0 || Time.Now < enemyHitSoundUntil) return;
        enemyHitSoundUntil = Time.Now + Takes.Play(enemyHitSounds, Object.Position, LoudnessOf(contact));
    }

    protected virtual void OnCollideWithAnythingExceptEnemyAndPlayer(Contact contact)
    {
        SetIsTouched(true);
        createHitParticle();
        OnObjectHit?.Invoke();
        if (!groundHitSoundPlaying)
            SoundManager.instance.OrNull()?.playSound(groundHitSounds.Length > 0 ? Takes.Another(groundHitSounds) : hitSoundClip, Object.Position,
                LoudnessOf(contact));
    }

    /// <summary>Things that no hand can take are woken by a touch.</summary>
    public void SetIsTouched(bool value)
    {
        isTouched = value;
        if (value && grabbableEntity is null) SetEnableFullUpdate();
    }

    private void createHitParticle() => hitParticles?.Make(Object.Position, Object.Rotation);

    private void playHitSound()
    {
        if (kind.HasFlag(ThingKind.Ball)) SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.BallHit, Object.Position);
    }

    private void UpdateSwingSound()
    {
        if (shakingSounds.Length == 0 || Time.Now < swingSoundUntil || rb.OrNull() is not { } body || body.Velocity.Length() <= minimumSwingForce) return;
        swingSoundUntil = Time.Now + Takes.Play(shakingSounds, Object.Position, Math.Clamp(shakeSoundVolume, 0, 1));
    }

    private void UpdateWindows()
    {
        isHitTimer = isHittingCharacter || isExploding ? isHitTimer + World.StepSeconds : 0;
        if (isHitTimer > HitWindow) isHittingCharacter = isExploding = false;
        isTouchedTimer = isTouched ? isTouchedTimer + Time.Delta : 0;
        if (isTouchedTimer > TouchWindow) SetIsTouched(false);
    }

    internal static float LoudnessOf(Contact contact) => Math.Clamp(contact.RelativeVelocity.Length() / 10, 0, 1);
}
