namespace LastOrders;

/// <summary>Whom it strikes, and how badly. The harder and heavier, the worse.</summary>
public partial class objectController
{
    /// <summary>It may hit now; off again as soon as it lies still.</summary>
    public bool enableHit;

    /// <summary>Meant to fall on heads: hurts from creation on and at low speed, until it has landed.</summary>
    public bool isFallHit;

    /// <summary>A projectile or a flying splinter: strikes five times as hard.</summary>
    public bool shootable;

    public float massMultiplierOnHit = 1;

    /// <summary>From 1 on it multiplies what a struck body feels.</summary>
    public int extraForceOnHit;

    public int extraDamageOnHit;

    /// <summary>A bat that burns, a bell that is live.</summary>
    public Element damageElement { get; set; }

    /// <summary>Thrown at a mark, and at nobody, until it is taken again: whom it meets on its way there or back, it doesn't hurt.</summary>
    internal bool isAtPlay;

    /// <summary>A bystander only looks up. Who sits there to be thrown at is struck.</summary>
    private bool MeetsByChance(Contact contact)
    {
        if (!isAtPlay || Blow.SegmentOf(contact.Other)?.ownerBipedal.OrNull() is not EnemyBip { State: EnemyState.Hangingout } bystander) return false;
        if (bystander.IsReacting) return false;
        if (Thrower is { playerBip: { } player }) bystander.patience.Forgive(player);
        return true;
    }

    private const float Flies = 2; // units a second: what is slower only lies or tumbles about

    private Bipedal? struck; // since it was let go

    /// <summary>One throw strikes a man once, and nobody who moves into what has nearly come to rest.</summary>
    private bool IsSpentOn(Contact contact) => !isGrabbed
        && (rb.OrNull()?.VelocityBeforeStep.Length() < Flies || struck.Exists() && Blow.SegmentOf(contact.Other)?.ownerBipedal == struck);

    /// <summary>Whose hand it is in, or was in last.</summary>
    internal EntityGrabber? Thrower => entityGrabber.OrNull() ?? grabbableEntity.OrNull()?.GetLastEntityGrabber();

    internal float EffectiveMass => rb.OrNull()?.Mass * massMultiplierOnHit ?? 0;

    /// <summary>What the blow does to a thing that it meets.</summary>
    public float GetCollisionDamageVal(Contact contact) =>
        Math.Clamp(contact.RelativeVelocity.Length() * EffectiveMass * Math.Max(1, extraForceOnHit) * 0.1f, 1, 30);

    /// <summary>Meets a limb or a trunk.</summary>
    /// <returns>Nothing more is to be done about this contact.</returns>
    protected virtual bool OnCollideWithEnemyTrukOrPlayerTrunk(Contact contact, float hitv, ref bool isHitEnemy)
    {
        var way = -contact.RelativeVelocity;
        if (contact.OtherObject.Get<CWRigidBody>() is { } segment)
        {
            if (way.Length() > hitv)
            {
                if (Thrower is { playerBip: { } own } && segment.ownerBipedal == own) return true; // a chair brushes whoever swings or throws it
                SetEnableFullUpdate();
                isHittingCharacter = true;
                if (segment.ownerBipedal.OrNull() is PlayerBip)
                {
                    StartHit();
                    return true;    // things don't hurt players
                }
                if (segment.ownerBipedal.OrNull() is { } victim)
                {
                    StartHit();
                    (isHitEnemy, struck) = (true, victim);
                    Strike(contact, victim, segment, way);
                }
            }
            else if (segment.ownerBipedal.OrNull() is { canFallDown: true } somebody and not PlayerBip)
            {
                if (BreaksOnHim(contact)) Land(BlowOf(somebody, Feedback(segment, way), contact.Point));
                else Nudge(somebody, segment);
            }
        }
        if (!breakable) playHitSound();
        return false;
    }

    /// <summary>Meets somebody who is parked on his spot: it wakes him, and strikes his head.</summary>
    protected virtual bool OnCollideWithCharacter(Contact contact, float hitv, bool isHitEnemy)
    {
        if (Bipedal.Behind(contact.Other) is not { } enemy) return isHitEnemy;
        var way = -contact.RelativeVelocity;
        bool isTouch = way.Length() <= hitv && !BreaksOnHim(contact);
        if (!isTouch || GameManager.instance.OrNull()?.Quarrel.MoreMayWake == true) enemy.WakeUp();
        if (isTouch || enemy.controller?.head is not { } head) return isHitEnemy;

        SetEnableFullUpdate();
        StartHit();
        (isHittingCharacter, struck) = (true, enemy);
        var feedback = Feedback(head, way * (shootable ? 30 : 10));
        if (CanHurtCollidedCharacter(enemy)) HurtCollidedCharacter(contact, enemy, feedback);
        else
        {
            var blow = BlowOf(enemy, feedback, contact.Point);
            (blow.Answer, blow.Impulse) = (BlowAnswer.Nothing, default);
            Land(blow);
        }
        return true;
    }

    /// <summary>However gently it came: whoever has a player's glass or cake broken on him isn't only brushed by it.</summary>
    private bool BreaksOnHim(Contact contact) => Thrower.Exists() && IsLastKnock(contact.RelativeVelocity.Length());

    protected virtual bool CanHurtCollidedCharacter(Bipedal enemy) => Thrower.Exists() && !enemy.isFallDown;

    protected virtual void HurtCollidedCharacter(Contact contact, Bipedal enemy, HitFeedback feedback) =>
        Land(BlowOf(enemy, feedback, contact.Point));

    private void Land(Blow blow)
    {
        if (blow.Land() && blow.Victim is not PlayerBip) AnalyticsManager.Instance.OrNull()?.SendItemEvent(ItemEventType.HitEnemy, this);
    }

    /// <summary>Meets another thing that can be damaged.</summary>
    protected void OnCollideWithProp(Contact contact, float hitv)
    {
        var way = -contact.RelativeVelocity;
        if (way.Length() <= hitv || contact.Other.Object.Get<DamageReceiver>() is not { } receiver) return;
        if (receiver.GetOnlyGrabbedItems() && !isGrabbed) return;
        createHitParticle();
        var damage = new Damage(way * (rb.OrNull()?.Mass ?? 0), 20, Damage.DamageType.Hit, Damage.SourceType.Item,
            receiver.sourceType, contact.Point, damageElement, contact.RelativeVelocity);
        if (receiver.TryReceiveDamage(damage) == Damage.DamageResult.Success) receiver.SendSuccessEvent(Object);
    }

    private const float Floors = 500;       // N·s: nobody stands up to a chair, and glides over the floor
    private const float ArmBehindIt = 1.6f; // what is swung pushes harder than what was thrown, and costs no more
    private const float Shoved = 0.25f;     // of the extra damage: with a table in both arms nobody can strike out

    private void Strike(Contact contact, Bipedal victim, CWRigidBody segment, Vector3 way)
    {
        bool isSwung = entityGrabber.OrNull()?.GetHandPoint() is { Wields: true };
        if (isSwung && !victim.isGuarding) segment = Blow.BehindArm(segment);
        var feedback = Feedback(segment, way * EffectiveMass * (shootable ? 5 : 1) * Math.Max(1, extraForceOnHit), isWeighed: true);

        var blow = BlowOf(victim, feedback, contact.Point);
        bool isShoved = entityGrabber.Exists() && grabbableEntity.OrNull()?.itemGrabData is { use: ItemUse.Carry };
        blow.Damage += isShoved ? Shoved * extraDamageOnHit : extraDamageOnHit;
        if (isSwung) blow.Impulse *= ArmBehindIt;
        if (isSwung ? blow.Impulse.Length() > Floors : Blow.BowlsOver(rb)) blow.Answer = BlowAnswer.Fall;
        if (segment.IsHead && (kind & (ThingKind.Bottle | ThingKind.Beer)) != 0) blow.Stunts = [DiscoveryID.Stitchz, .. blow.Stunts];
        Land(blow);
        if (entityGrabber.OrNull() is { playerBip.isNetworked: false } hand) hand.GetHandPoint()?.Feel(contact, feedback);
        OnCollideWithEnemy(contact);
    }

    /// <summary>Too slow to hurt, but it makes a patron stumble.</summary>
    private void Nudge(Bipedal enemy, CWRigidBody segment)
    {
        if (enemy.isNetworked || segment.bodyName is not ("pelvis" or "waist" or "torso") && !segment.IsLeg) return;
        var feedback = new HitFeedback { feedbackARB = segment };
        if (segment.bodyName.Contains("LowerLeg")) feedback.LoseFooting();
        if (enemy is EnemyBip { State: EnemyState.Hangingout } calm) calm.Stumble(feedback, Thrower.OrNull()?.playerBip);
        else enemy.startHurt(feedback, false, null, false);
    }

    protected virtual Blow BlowOf(Bipedal victim, HitFeedback feedback, Vector3 at) => new(feedback, at)
    {
        By = Thrower.OrNull()?.playerBip, Kind = BlowKind.Thing, Stops = false, IsMuffled = enemyHitSounds.Length > 0, Element = damageElement,
        Scores = true, Stunts = [.. CallHitEnemyAchievements(victim)],
    };

    private static HitFeedback Feedback(CWRigidBody segment, Vector3 force, bool isWeighed = false)
    {
        var feedback = new HitFeedback { feedbackARB = segment, force = force };
        if (isWeighed) Blow.Weigh(feedback);
        feedback.damage = Blow.Cost(feedback.force, least: 1);
        return feedback;
    }

    private void StartHit()
    {
        createHitParticle();
        isHitTimer = 0;
    }

    private List<DiscoveryID> CallHitEnemyAchievements(Bipedal victim)
    {
        List<DiscoveryID> stunts = [];
        if (victim is EnemyBip { State: EnemyState.Hangingout }) stunts.Add(DiscoveryID.Collateralz);
        if (isGrabbed && kind.HasFlag(ThingKind.Beer)) stunts.Add(DiscoveryID.Skillz);
        if (kind.HasFlag(ThingKind.Ball) && Thrower.Exists()) stunts.Add(DiscoveryID.Ballz);
        if (kind.HasFlag(ThingKind.Cork)) stunts.Add(DiscoveryID.Bubbliez);
        if (kind.HasFlag(ThingKind.Bat)) stunts.Add(DiscoveryID.Batz);
        if (kind.HasFlag(ThingKind.Chandelier)) stunts.Add(DiscoveryID.Lightz);
        return stunts;
    }

    /// <summary>Lying still it hurts nobody who walks into it.</summary>
    protected virtual void CheckIdleObject()
    {
        if (!isFallHit && !isGrabbed && IsResting) enableHit = false;
    }
}
