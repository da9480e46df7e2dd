namespace LastOrders;

/// <summary>How much it stands, and what is left of it.</summary>
public partial class objectController
{
    /// <summary>It can break, also by other things that strike it.</summary>
    public bool breakable, breakableByObject = true;

    /// <summary>m/s above which a knock counts, and how many it takes.</summary>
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

    public virtual bool CanExplode() => true;

    /// <summary>Damage of any kind that has no record of its own breaks it.</summary>
    public void ReceiveDamage(int val) => exploderObj.OrNull()?.Explode();

    public void ReceiveDamage(Vector3 force, int damage) => exploderObj.OrNull()?.Explode(force);
    public void ReceiveDamage(Damage damage) { }
    public void ReceiveDamage(int damage, EffectInstance modifierData) { }

    /// <summary>Bursts, by a blow or without one.</summary>
    public void ExplodeActivate(Contact? contact)
    {
        if (!CanExplode() || !exploderObj.Exists()) return;
        if (drinkSoundClip is not null) SoundManager.instance.OrNull()?.stopSound(Object, PourSound);
        GameManager.instance.OrNull()?.sendExplodeObjectEvent(this);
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
        ManageDestroyParticles();
    }

    public void OnObjectBroken() => BreakItem();

    /// <summary>In a hand, blows against players don't count.</summary>
    protected virtual void ExplodeGrabbedObject(Contact contact, bool isHitEnemy)
    {
        if (contact.RelativeVelocity.Length() > exploderSpeed && !contact.Other.Object.Tag.Contains("playerTrunk")) Wear(contact, isHitEnemy);
    }

    private void TakeKnock(Contact contact, float speed, bool isHitEnemy)
    {
        if (isExploding || !breakable || isSnapTurning || !canExplode) return;
        if (shieldMax >= 2 && GameGlobeData.GetWeaponsModeOn()) return;
        if (isGrabbed) ExplodeGrabbedObject(contact, isHitEnemy);
        else if (speed > exploderSpeed) Wear(contact, isHitEnemy);
    }

    private void Wear(Contact contact, bool isHitEnemy)
    {
        isExploding = true;
        if (currentShield < shieldMax)
        {
            currentShield++;
            return;
        }
        if (isHitEnemy) DiscoveryManager.DiscoveryFound(DiscoveryID.Splinterz);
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
