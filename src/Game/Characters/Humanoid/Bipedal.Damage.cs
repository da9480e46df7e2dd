namespace LastOrders;

/// <summary>What a hit takes from him.</summary>
public partial class Bipedal
{
    private const float EnableDamageDelay = 0.5f; // seconds
    private const float MostPerKilo = 15;         // N·s: faster than this the speed limit would swallow the rest
    private const float LastBlow = 1.7f, LastBlowLift = 0.25f;

    public float life = 100, maxLife = 100;
    public bool hasScored;
    private bool _canBeDamaged = true;

    /// <summary>Knocked out.</summary>
    public bool isDead { get; set; }

    public float getLifeFraction() => life / maxLife;

    /// <summary>From the segment that was struck.</summary>
    public virtual void OnReceiveDamage(Damage damage, CWRigidBody hitBodyPart)
    {
        if (characterType == CharacterType.player && !GameGlobeData.PlayerCanBeDamaged()) return;
        if (!_canBeDamaged) damage.damageValue = 0;
        if (!isNetworked) setLife(-damage.damageValue, true);
        controller!.gotoState(BipedalActions.hurt, true);
        if (marionette!.Mode == MarionetteMode.Kinematic) Run(WakeMuscles(() => Suffer(damage, hitBodyPart)));
        else Suffer(damage, hitBodyPart);
        CloseDamageWindow();
    }

    private void Suffer(Damage damage, CWRigidBody segment)
    {
        var hit = new HitFeedback { feedbackARB = segment, damage = damage.damageValue, force = damage.force * damage.mass };
        LoseHold();
        switch (damage.damageType)
        {
            case Damage.DamageType.Hit: Push(segment, hit.force, damage.position); break;
            case Damage.DamageType.Explosion:
                segment.body!.AddExplosion(hit.force.Length(), damage.position, damage.radius, damage.upwardsModifier);
                break;
            default: AdjustForcePerBodyPart(hit, segment.partType); break;
        }
        if (segment == controller!.root || segment == controller.belly) DiscoveryManager.DiscoveryFound(DiscoveryID.Nutz);
        startHurtFromDamage(false, hit, false, null, false);
    }

    /// <summary>
    /// Strikes a segment. What a light one can't take in without flying off goes on to the one that it hangs on: otherwise no blow
    /// to the head would ever floor anybody. The last blow sends him flying.
    /// </summary>
    public void Push(CWRigidBody segment, Vector3 impulse, Vector3 point)
    {
        if (isDead) impulse = (impulse + SimGlobals.upAxis * (impulse.Length() * LastBlowLift)) * LastBlow;
        while (segment.pJoint?.parent is { } above)
        {
            float most = segment.mass * MostPerKilo, size = impulse.Length();
            if (size <= most) break;
            segment.body!.AddImpulseAt(impulse * (most / size), point);
            impulse *= 1 - most / size;
            (segment, point) = (above, segment.Object.Position);
        }
        segment.body!.AddImpulseAt(impulse, point);
    }

    /// <summary>
    /// Until half a second after a hit others push and hurt, but take nothing; what touches in the very same frame still counts.
    /// The level manager counts, for he may be switched off meanwhile.
    /// </summary>
    private void CloseDamageWindow()
    {
        (GameManager.instance.OrNull() as Component ?? this).Run(CloseAndOpen());

        IEnumerator<Wait> CloseAndOpen()
        {
            yield return Wait.Frame;
            _canBeDamaged = false;
            yield return Wait.RealSeconds(EnableDamageDelay - Time.RealDelta);
            _canBeDamaged = true;
        }
    }

    /// <summary>Fire and pressure push without a fist: how much depends on where.</summary>
    public void AdjustForcePerBodyPart(HitFeedback feedback, BodyPartType part)
    {
        switch (part)
        {
            case BodyPartType.Body: feedback.force *= 1.5f; (feedback.bodySpringKp, feedback.bodySpringKd) = (600, 30); break;
            case BodyPartType.Head: (feedback.bodySpringKp, feedback.bodySpringKd) = (25, 5); break;
            case BodyPartType.Arm: (feedback.bodySpringKp, feedback.bodySpringKd) = (100, 10); break;
            case BodyPartType.Leg:
                feedback.force *= 2;
                (feedback.bodySpringKp, feedback.bodySpringKd) = (200, 20);
                feedback.rootExternalForceKp = feedback.rootExternalForceKd = feedback.rootExternalTorqueKp = feedback.rootExternalTorqueKd = 0.01f;
                break;
        }
    }

    public virtual void setLife(float num, bool add)
    {
        life = Math.Clamp(add ? life + num : num, 0, maxLife);
        if (isDead) isRunningAway = true;
        if (life > 0) isDead = false;
        else SetDead();
    }

    public void SetDead()
    {
        AddScoreForDefeatIfNotScored();
        isDead = true;
        GameManager.instance.OrNull()?.UpdateAggressionString();
    }

    public void AddScoreForDefeatIfNotScored()
    {
        if (!hasScored) AddScoreForDefeat();
    }

    /// <summary>Once for each character. A player's own defeat helps nobody to win the place.</summary>
    public virtual void AddScoreForDefeat()
    {
        if (hasScored || characterType == CharacterType.player) return;
        hasScored = true;
        if (GameManager.instance.OrNull() is { } level) level.defeatedEnemies++;
    }
}
