namespace LastOrders;

/// <summary>How much it stands, and what is left of it.</summary>
public partial class objectController
{
    /// <summary>It can break, also by other things that strike it.</summary>
    public bool breakable, breakableByObject = true;

    /// <summary>Units a second above which a knock counts, and how many it takes.</summary>
    public float exploderSpeed;

    public int shieldMax = 1;

    /// <summary>Knocks count now.</summary>
    public bool canExplode;

    /// <summary>A knock has just counted; those right after it are part of it.</summary>
    public bool isExploding;

    /// <summary>Splashes and dust. Each shows a <see cref="ParticleSystemAutoDestroy"/>.</summary>
    public Template[] explodeParticles = [];

    public AudioClip? explodeSoundClip, particleSoundClip;

    /// <summary>Heard in the whole room.</summary>
    public bool explodeSoundClipMaxDistanceOverride;

    private readonly List<ParticleSystemAutoDestroy> explodeParticleSystem = [];
    private ExploderObject? exploderObj;
    private int currentShield = 1;
    private bool _initialBreakableValue, alreadyExploded;

    public bool IsBroken => alreadyExploded;

    public virtual bool CanExplode() => true;

    /// <summary>Damage of any kind that has no record of its own breaks it.</summary>
    public void ReceiveDamage(int val) => exploderObj.OrNull()?.Explode();

    public void ReceiveDamage(Vector3 force, int damage) => exploderObj.OrNull()?.Explode(force);
    public void ReceiveDamage(Damage damage) { }
    public void ReceiveDamage(int damage, EffectInstance modifierData) => modifierData.TakeHoldOf(this);

    protected override void OnParticleHit(SceneObject other)
    {
        if (other.IsWater) Water.Wets(this);
    }

    /// <summary>Bursts, by a blow or without one.</summary>
    public void ExplodeActivate(Contact? contact)
    {
        if (!CanExplode() || !exploderObj.Exists()) return;
        // the host says what else breaks
        if (Conduit.IsGuest && GameManager.instance.OrNull() is { } night && !ThingDeeds.MayBreak(night.playerBip, exploderObj, farAt: 0.75f)) return;
        if (drinkSoundClip is not null) SoundManager.instance.OrNull()?.stopSound(Object, PourSound);
        ThingDeeds.sendExplodeObjectEvent(this);
        enableHit = false;
        EndGrab();
        playHitSound();
        exploderObj.Explode(contact);
    }

    /// <summary>The end of it, once.</summary>
    public void BreakItem()
    {
        if (alreadyExploded) return;
        alreadyExploded = true;
        EndGrab();
        if (!Conduit.IsGuest) AnalyticsManager.Instance.OrNull()?.SendItemEvent(ItemEventType.Break, this);
        ManageDestroyParticles();
        StopAndRemoveParticles();
        Outcries.Remark(Object);
        if (Object.GetBelow<ExploderRange>() is not { } blast) return;
        blast.EntityGrabber ??= Thrower;
        blast.explode();    // on every peer: each decides for those who live there
    }

    public void OnObjectBroken() => BreakItem();

    /// <summary>
    /// In a hand, blows against players don't count, nor does what it brushes while it is only carried. On its way to somebody a counter's
    /// edge isn't the end of it: it shall break on him, or a bare fist arrives there.
    /// </summary>
    protected virtual void ExplodeGrabbedObject(Contact contact, bool isHitEnemy)
    {
        float speed = contact.RelativeVelocity.Length();
        if (contact.Other.Object.Layer is Layers.Scene or Layers.Default or Layers.PropsLayer
            && (grabbableEntity.OrNull() is { IsOnlyCarried: true }
                || IsLastKnock(speed) && entityGrabber.OrNull()?.GetHandPoint() is { IsAwaited: true })) return;
        if (speed > exploderSpeed && !contact.Other.Object.IsPlayerTrunk) Wear(contact, isHitEnemy);
    }

    private void TakeKnock(Contact contact, float speed, bool isHitEnemy)
    {
        if (isExploding || !breakable || isSnapTurning || !canExplode || SweepsTheOtherHand(contact)) return;
        if (shieldMax >= 2 && GameGlobeData.GetWeaponsModeOn()) return;
        if (isGrabbed) ExplodeGrabbedObject(contact, isHitEnemy);
        else if (speed > exploderSpeed) Wear(contact, isHitEnemy);
    }

    private bool IsLastKnock(float speed) => breakable && canExplode && !isExploding && !isSnapTurning && currentShield >= shieldMax && speed > exploderSpeed;

    /// <summary>One knock less until it breaks, whatever it was.</summary>
    protected void CountKnock() => currentShield = Math.Min(currentShield + 1, shieldMax);

    /// <summary>A knock that no contact tells of: a whip's.</summary>
    public virtual void Knock()
    {
        if (breakable && !isExploding && exploderObj.Exists()) Wear(null, isHitEnemy: false);
    }

    protected virtual void Wear(Contact? contact, bool isHitEnemy)
    {
        isExploding = true;
        if (currentShield < shieldMax)
        {
            currentShield++;
            return;
        }
        if (isHitEnemy) DiscoveryManager.DiscoveryFound(DiscoveryID.Splinterz, whose: PlayerBip.WhoMoved(Object));
        ExplodeActivate(contact);
    }

    private void createExplodeParticles()
    {
        foreach (var template in explodeParticles)
            if (template.Make(Object).Get<ParticleSystemAutoDestroy>() is { } effect) explodeParticleSystem.Add(effect);
    }

    private void ManageDestroyParticles()
    {
        if (explodeParticleSystem.Count > 0 && (!shouldCreateDrinkParticles || DrinkLeft > 0))
            foreach (var effect in explodeParticleSystem) PlayExplodeParticles(shouldCreateDrinkParticles ? DrinkLeft : 1, effect);
        var sounds = SoundManager.instance.OrNull();
        sounds?.playSound(explodeSoundClip, Object.Position, explodeSoundClipMaxDistanceOverride ? 1 : 0.6f);
        sounds?.playSound(particleSoundClip, Object.Position, 1, 0.6f);
    }

    /// <param name="share">Of the usual number of drops: a half-empty glass splashes half as much.</param>
    protected virtual void PlayExplodeParticles(float share, ParticleSystemAutoDestroy effect)
    {
        if (effect.Exists()) effect.Burst(share);
    }

    // What happens when it touches something: first sounds, then hits, then its own breaking.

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
        groundSoundUntil = Time.Now + PlayAny(groundHitSounds, LoudnessOf(contact));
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
        enemyHitSoundUntil = Time.Now + PlayAny(enemyHitSounds, LoudnessOf(contact));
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
        swingSoundUntil = Time.Now + PlayAny(shakingSounds, Math.Clamp(shakeSoundVolume, 0, 1));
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
        var clip = Takes.Another(clips);
        SoundManager.instance.OrNull()?.playSound(clip, Object.Position, volume);
        return clip.Seconds;
    }

    internal static float LoudnessOf(Contact contact) => Math.Clamp(contact.RelativeVelocity.Length() / 10, 0, 1);
}
