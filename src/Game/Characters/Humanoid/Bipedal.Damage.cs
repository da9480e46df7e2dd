namespace LastOrders;

/// <summary>What a hit takes from him.</summary>
public partial class Bipedal
{
    private const float EnableDamageDelay = 0.5f; // seconds
    private const float MostPerKilo = 15;         // N·s: faster than this the speed limit would swallow the rest
    private const float PressureFelt = 0.25f;
    private const float LastBlow = 1.7f, LastBlowLift = 0.25f;

    public float life = 100, maxLife = 100;
    public bool hasScored;
    private bool _canBeDamaged = true;

    /// <summary>Knocked out.</summary>
    public bool isDead { get; set; }

    public float getLifeFraction() => life / maxLife;

    /// <summary>From the segment that was struck, whose receiver has let it through.</summary>
    public virtual void OnReceiveDamage(Damage damage, CWRigidBody hitBodyPart)
    {
        if (!_canBeDamaged) damage.damageValue = 0;
        var hit = new HitFeedback { feedbackARB = hitBodyPart, damage = damage.damageValue, force = damage.force * damage.mass };
        var blow = new Blow(hit, damage.position)
        {
            Stops = false, IsSilent = true, IsAccident = damage.isAccident, Stunts = IsBelow(hitBodyPart, damage.position) ? [DiscoveryID.Nutz] : [],
        };
        if (damage.dealerSourceType == Damage.SourceType.Item) (blow.Kind, blow.IsSilent, blow.IsMuffled) = (BlowKind.Thing, false, true);
        if (damage.bowlsOver) blow.Answer = BlowAnswer.Fall;
        if (damage.damageType == Damage.DamageType.Explosion)
        {
            blow.Impulse = Pressure(damage, hitBodyPart) * hit.force.Length();
            (blow.Kind, blow.Answer) = (BlowKind.Blast, BlowAnswer.Fall); // a push that lifts floors nobody by itself
            if (damage.damageValue > 0) blow.Stunts = [DiscoveryID.Boomz, .. blow.Stunts];
        }
        else if (damage.damageType != Damage.DamageType.Hit)
        {
            Blow.Weigh(hit);
            blow.Impulse = default;
        }
        if (blow.Land()) CloseDamageWindow();
    }

    /// <summary>Below the belt, and not in his back.</summary>
    public bool IsBelow(CWRigidBody segment, Vector3 at) => (segment == controller?.root || segment == controller?.belly)
        && animator is { } body && Vector3.Dot(at - segment.Object.Position, body.Object.Forward) > 0;

    /// <summary>Away from its centre, less towards the rim, and lifted.</summary>
    private static Vector3 Pressure(Damage blast, CWRigidBody segment)
    {
        var at = segment.Object.Position;
        float share = blast.radius <= 0 ? 1 : MathF.Max(0, 1 - Vector3.Distance(at, blast.position) / blast.radius);
        return MathLib.Direction(at - blast.position + SimGlobals.upAxis * blast.upwardsModifier) * share;
    }

    /// <summary>
    /// Strikes a segment. What a light one can't take in without flying off goes on to the one that it hangs on: otherwise no blow
    /// to the head would ever floor anybody. The last blow sends him flying, by the hips: by the head he would turn over.
    /// </summary>
    public void Push(CWRigidBody segment, Vector3 impulse, Vector3 point)
    {
        if (isDead) controller!.root.body!.AddImpulse(impulse * (LastBlow - 1) + SimGlobals.upAxis * (impulse.Length() * LastBlowLift * LastBlow));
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

    /// <summary>A blast takes him along as a whole. Most of its pressure goes past him.</summary>
    private void BlowAway(Vector3 impulse)
    {
        var speed = impulse * PressureFelt / cwRigidBodies.Sum(static part => part.mass);
        Fling(speed * Math.Min(1, MostPerKilo / speed.Length()));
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
        GameManager.instance.OrNull()?.Quarrel.UpdateAggressionString();
    }

    private void AddScoreForDefeatIfNotScored()
    {
        if (!hasScored) AddScoreForDefeat();
    }

    /// <summary>Once for each character. A player's own defeat helps nobody to win the place.</summary>
    public virtual void AddScoreForDefeat()
    {
        if (hasScored || characterType == CharacterType.player) return;
        hasScored = true;
        if (!Conduit.IsGuest && GameManager.instance.OrNull() is { } level) level.defeatedEnemies++; // the host tells his guests
    }

    // Reeling from a hit.

    private const float FadeToHurt = 0.2f, HatShare = 0.6f;
    private const float LongestHurt = 100, SecondsPerForce = 0.05f;

    public HitFeedback? hurtFeedback;
    public float hurtTimer;

    /// <summary>Seconds after which even a hard hit is over, and after which a fallen body may get up.</summary>
    public float maximumHitStunTime = 1.5f;

    public virtual void startHurt(HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange)
    {
        isFallDown = false;
        controller!.gotoState(BipedalActions.hurt, true);
        if (marionette!.Mode == MarionetteMode.Kinematic)
        {
            Run(WakeMuscles(() => startHurt(feedback, reset, source, ignoreAnimChange)));
            return;
        }
        hurtFeedback = feedback.Copy();
        hurtTimer = 0;
        isHurting = true;
        marionette.BlendTime = startHurtBlendTime;
        LoseHold();
        if (!ignoreAnimChange)
        {
            currentAnimation = "GetHit08";
            animator!.CrossFadeFixed(currentAnimation, FadeToHurt);
        }
        LoseHat(feedback);
    }

    /// <summary>A body that is carried or just woken can't be pushed: it gets its muscles back, and the blow one step later.</summary>
    private IEnumerator<Wait> WakeMuscles(Action blow)
    {
        marionette!.BlendTime = 0;
        marionette.Mode = MarionetteMode.Active;
        do yield return Wait.Step;
        while (!marionette.IsSetUp);
        blow();
    }

    /// <summary>At once: held for one step longer, the pose would swallow most of the blow.</summary>
    private void LoseHold()
    {
        if (characterType == CharacterType.player || isPropped) return;
        actingThroughPhysics = true;
        marionette!.PinWeight = 0;
        marionette.MuscleWeight = 1;
        marionette.InternalCollisions = true;
    }

    /// <summary>He comes with it.</summary>
    public void addHat(OwnHat own) => hat = own;

    /// <summary>If the blow met his head.</summary>
    protected void LoseHat(HitFeedback hit)
    {
        if (hit.feedbackARB == controller!.head && controller.head is not null) LoseHat(hit.force);
    }

    /// <summary>Whatever he has on his head flies off.</summary>
    protected void LoseHat(Vector3 force)
    {
        foreach (var worn in BaseWearable.Of(this).ToArray()) KnockOff(worn, force * HatShare);
        if (hat?.ComeOff() is { } own) SendFlying(own, force * HatShare);
    }

    /// <summary>Only his hats: a gust leaves him his glasses.</summary>
    public void removeHat(Vector3 force)
    {
        foreach (var hat in BaseWearable.Of(this).OfType<HatProp>().ToArray()) KnockOff(hat, force);
        if (hat?.ComeOff() is { } own) SendFlying(own, force);
    }

    private void KnockOff(BaseWearable worn, Vector3 force)
    {
        worn.TakeItOff();
        SendFlying(worn, force);
    }

    private void SendFlying(BaseWearable worn, Vector3 force)
    {
        if (worn.Get<RigidBody>() is { IsKinematic: false } thing) thing.AddImpulse(force);
        if (worn is HatProp) worn.Object.Add(new FliesOff());
        if (worn is HatProp && characterType != CharacterType.player) DiscoveryManager.DiscoveryFound(DiscoveryID.Hatz, whose: (this as EnemyBip)?.punchPlayer);
    }

    /// <summary>Each frame while he reels.</summary>
    public virtual void updateWhenHurting()
    {
        if (isInAir || hurtFeedback is not { } hit || isKeepHurting) return;
        if (hit.rootExternalForceKp > 0) behaviour!.rootExternalForceKp = hit.rootExternalForceKp;
        if (hit.rootExternalForceKd > 0) behaviour!.rootExternalForceKd = hit.rootExternalForceKd;
        if (hit.rootExternalTorqueKp > 0) behaviour!.rootExternalTorqueKp = hit.rootExternalTorqueKp;
        if (hit.rootExternalTorqueKd > 0) behaviour!.rootExternalTorqueKd = hit.rootExternalTorqueKd;
        if (!enableAutoEndHurt || isNetworked) return;

        hurtTimer += Time.Delta;
        bool isOver = hurtTimer > maximumHitStunTime;
        if (hit.damage > 0)
        {
            if (isOver || hurtTimer > SecondsPerForce * hit.force.Length() && isStableStanding) endHurt();
            else if (hurtTimer > LongestHurt && !isFallDown) endHurt();
        }
        else if (isOver && !isFallDown) endHurt();
    }

    public virtual void endHurt()
    {
        if (hurtFeedback is { isLookHit: true }) setLookState(HeadLookState.none, null, default);
        hurtFeedback = null;
        hurtTimer = 0;
        isHurting = false;
        marionette!.BlendTime = defaultBlendTime;
        emotionSystem.OrNull()?.resetEmotions();
        if (!isFallDown) startStand(true);
    }
}
