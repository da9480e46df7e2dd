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
    private bool alreadyExploded;

    public bool IsBroken => alreadyExploded;

    public virtual bool CanExplode() => true;

    /// <summary>Damage of any kind that has no record of its own breaks it.</summary>
    public void ReceiveDamage(int val) => Burst();

    public void ReceiveDamage(Vector3 force, int damage) => Burst();
    public void ReceiveDamage(Damage damage) { }
    public void ReceiveDamage(int damage, EffectInstance modifierData) => modifierData.TakeHoldOf(this);

    protected override void OnParticleHit(SceneObject other)
    {
        if (other.IsWater) Water.Wets(this);
    }

    /// <summary>Breaks and bursts for everybody, by a blow or without one, if it may.</summary>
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
        Burst(contact);
    }

    /// <summary>First it breaks, then its pieces fly.</summary>
    public void Burst(Contact? contact = null)
    {
        if (!exploderObj.Exists()) return;
        BreakItem();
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
        if (speed > exploderSpeed && !contact.Other.Object.IsPlayerTrunk) Weaken(contact, isHitEnemy);
    }

    private void TakeKnock(Contact contact, float speed, bool isHitEnemy)
    {
        if (isExploding || !breakable || isSnapTurning || !canExplode || SweepsTheOtherHand(contact)) return;
        if (shieldMax >= 2 && GameGlobeData.GetWeaponsModeOn()) return;
        if (isGrabbed) ExplodeGrabbedObject(contact, isHitEnemy);
        else if (speed > exploderSpeed) Weaken(contact, isHitEnemy);
    }

    private bool IsLastKnock(float speed) => breakable && canExplode && !isExploding && !isSnapTurning && currentShield >= shieldMax && speed > exploderSpeed;

    /// <summary>One knock less until it breaks, whatever it was.</summary>
    protected void CountKnock() => currentShield = Math.Min(currentShield + 1, shieldMax);

    /// <summary>A knock that no contact tells of: a whip's.</summary>
    public virtual void Knock()
    {
        if (breakable && !isExploding && exploderObj.Exists()) Weaken(null, isHitEnemy: false);
    }

    protected virtual void Weaken(Contact? contact, bool isHitEnemy)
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
}
