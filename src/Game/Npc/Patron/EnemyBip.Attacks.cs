namespace LastOrders;

/// <summary>His blows and dodges, and whom they meet.</summary>
public partial class EnemyBip
{
    /// <summary>Units a second: an arm that is drawn back strikes nobody.</summary>
    private const float LeastSpeed = 3;

    public AIAnimation[] Offense = [];

    private const float FollowsThrough = 0.18f; // seconds

    private AIAnimation? currPunch;
    private Movement? swing;
    private HitFeedback? hitFeedback;

    /// <summary>Seconds since the blow's clip was over, and the moment in which he last began one.</summary>
    private float fightingTimer, lastAttack;

    /// <summary>A blow that fits the distance; too near for any he jumps back.</summary>
    public void StartAttack()
    {
        if (targetPlayer.Exists()) distanceToTargetPlayer = DistanceTo(targetPlayer);
        float d = distanceToTargetPlayer;
        if (NeedsRoom(d))
        {
            Go(DefenseWalkDirection.defense_jump_backward);
            return;
        }
        int band = d < Near || Inside(middleHitDistance) ? 1 : Inside(farHitDistance) ? 2 : 0;
        StartAttack(a => a.range == band);

        bool Inside(Vector2 distance) => d > distance.X && d < distance.Y;
    }

    /// <summary>Any of his blows that is meant, if he has one.</summary>
    public void StartAttack(Predicate<AIAnimation> isMeant)
    {
        var choices = Array.FindAll(Offense, attack => isMeant(attack) && actions.IsFreeFor(attack));
        if (choices.Length == 0) return;
        var attack = Chance.Pick(choices);
        if (actions.startPunch(attack, false)) network.OrNull()?.SendStartPunch(attack.name, attack.range, attack.body);
    }

    /// <summary>See <see cref="BipedalActionController.startPunch"/>.</summary>
    internal void BeginPunch(AIAnimation attack)
    {
        StopTaunting(); // it would go on turning him after whoever steps aside
        StopLooking();
        currWalkDirection = DefenseWalkDirection.none;
        hitFeedback = new HitFeedback();
        fightingTimer = 0;
        lastAttack = Time.Now;
        (currPunch, swing) = (attack, Movements.All.Find(attack.name));
        controller?.gotoState(BipedalActions.punch1, true);
        isAttacking = true;
        targetPlayer.OrNull()?.turns.Take(this);
        emotionSystem.OrNull()?.stopDialog(false);
        if (!HasCalled && !isNetworked) words.SayWhileStriking(); // who hears it has half a second
        animator!.CrossFadeFixed(attack.name, 0.12f);
    }

    private bool IsInHisBlow => IsStriking && animator!.NormalizedTime < 1;

    /// <summary>His blow is past its end, and nobody was there.</summary>
    public bool HasMissed => swing is not null && hitFeedback is { hasHit: false } && IsPlaying(swing.Name)
        && animator!.NormalizedTime * swing.Seconds > swing.ImpactSeconds + FollowsThrough;

    /// <inheritdoc/>
    public override CWRigidBody? Striking
    {
        get
        {
            const float SeenBefore = 0.4f; // seconds
            if (!isAttacking || hitFeedback is not { hasHit: false } || swing is null || !IsPlaying(swing.Name)) return null;
            float left = swing.ImpactSeconds - animator!.NormalizedTime * swing.Seconds;
            return left is > -0.1f and < SeenBefore ? getBodyByName(swing.Tip) : null;
        }
    }

    public override float BlowComing
    {
        get
        {
            if (!IsStriking || swing is not { ImpactSeconds: > 0 } || hitFeedback is not { hasHit: false } || !IsPlaying(swing.Name)) return 0;
            float way = animator!.NormalizedTime * swing.Seconds / swing.ImpactSeconds;
            return way <= 1 ? way : 0;
        }
    }

    /// <inheritdoc/>
    public override bool MeansToStrike => IsReadyToStrike && !isAttacking && !isDefense
        && MathF.Max(stepsUp, words.CalledOut) is var since && since > lastAttack && Time.Now < since + Forgotten;

    private bool isAttackPlaying() => Array.Exists(Offense, a => IsPlaying(a.name));

    private void UpdateAttack(PlayerBip target)
    {
        StopLooking();
        if (swing is null) return;
        reach.Turn(swing, target);
        if (animator!.NormalizedTime < 0.2f && NeedsRoom(distanceToTargetPlayer))
            Go(DefenseWalkDirection.defense_jump_backward);
        else reach.Lunge(swing, target);
    }

    /// <summary>Looks every frame at what the striking limb touches.</summary>
    private void checkFighting()
    {
        if (animator!.NormalizedTime >= 1)
        {
            if (currPunch is { range: 2 } && targetPlayer.Exists() && !isNetworked)
            {
                StepBackFrom(targetPlayer);
                return;
            }
            fightingTimer += Time.Delta;
            if (fightingTimer > 1)
            {
                isAttacking = false;
                emotionSystem.OrNull()?.resetEmotions();
            }
            startDefenseStand(true);
            return;
        }
        if (hitFeedback is not { hasHit: false } || currPunch is null || swing is null) return;
        if (animator.NormalizedTime > 0.3f && targetPlayer.Exists() && reach.FindGuard(swing, targetPlayer) is { } guard)
        {
            Run(BeBlocked(guard, guard.Object.Position));
            return;
        }
        if (reach.FirstTouch(currPunch.body) is not { } touch) return;
        if (touch.collider2.OrNull()?.Body.OrNull()?.Get<CWRigidBody>() is not { } segment) return;
        switch (segment.Object.Tag)
        {
            case "playerTrunk" when segment.bodyName is "head" or "torso" or "waist" && touch.v.Length() > LeastSpeed:
                Land(segment, touch, default);
                break;
            case "enemyTrunk":
                Land(segment, touch, -60 * touch.n);
                break;
            case "playerTrunk_Hand" when animator.NormalizedTime > 0.3f:
                Run(BeBlocked(segment, touch.cp));
                break;
        }
    }

    /// <summary>He has thrown himself at the player, past others: now he makes room again.</summary>
    private void StepBackFrom(PlayerBip target)
    {
        isAttacking = false;
        emotionSystem.OrNull()?.resetEmotions();
        distanceToTargetPlayer = DistanceTo(target);
        startDefenseWalk(distanceToTargetPlayer < OthersKeepOff ? DefenseWalkDirection.defense_jump_backward : DefenseWalkDirection.defense_stop, true, false);
    }

    private void Land(CWRigidBody segment, ContactPointInfo touch, Vector3 force)
    {
        (hitFeedback!.feedbackARB, hitFeedback.force, hitFeedback.damage) = (segment, force, Blow.Cost(force, Blow.ByFist));
        ResponseHitOthersFeedback(hitFeedback, touch);
    }

    /// <summary>A blow arrives: a player is knocked out by it at once, another patron takes it badly.</summary>
    public override void ResponseHitOthersFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        base.ResponseHitOthersFeedback(feedback, cp);
        if (feedback.hasHit || cp.collider2.OrNull()?.Body.OrNull()?.Get<CWRigidBody>() is not { ownerBipedal: { } victim }) return;
        if (victim == this) return;
        new Blow(feedback, cp.cp)
        {
            By = this, Damage = 0, Sound = SoundManager.SoundType.Body, Stunts = victim is PlayerBip ? [] : [DiscoveryID.Tossz],
        }.Land();
        feedback.hasHit = true;
    }

    /// <summary>A blow that is caught softens him for this long.</summary>
    private const float BlockedTime = 0.5f, BlockedPin = 0.7f;

    /// <summary>Caught on an arm: his own goes soft for a moment, which is the player's chance.</summary>
    private IEnumerator<Wait> BeBlocked(CWRigidBody arm, Vector3 point)
    {
        (arm.ownerBipedal as PlayerBip)?.Block(arm);
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.blockArm, point);
        hitFeedback!.hasHit = true;
        startDefenseStand(false);
        if (marionette.Exists()) (marionette.PinWeight, marionette.MuscleWeight) = (BlockedPin, BlockedPin);
        yield return Wait.Seconds(BlockedTime);
        isAttacking = false;
        // or he has been struck since
        if (marionette is { PinWeight: BlockedPin }) (marionette.PinWeight, marionette.MuscleWeight) = (GameGlobeData.maxPinWeight, 1);
    }

    public AIDodge[] Defense = [];

    /// <summary>While he plays a clip in which his arms are before his face.</summary>
    public override bool isGuarding =>
        !isFallDown && Movements.All.Find(animator!.State) is { Guards: true } && animator.NormalizedTime is > 0.08f and < 0.88f;

    /// <summary>No help in aiming finds somebody who is just slipping away.</summary>
    public override (CWRigidBody Part, float Radius)[] AimPoints =>
        isDefense && !isGuarding || currWalkDirection == DefenseWalkDirection.defense_jump_backward ? [] : base.AimPoints;

    /// <summary>See <see cref="BipedalActionController.startDodge"/>.</summary>
    internal void BeginDodge(string clip)
    {
        currWalkDirection = DefenseWalkDirection.none;
        StopTaunting();
        isDefense = true;
        controller?.gotoState(BipedalActions.punch1, true);
        if (clip != "") switchAnimation(clip, (int)BipedalActions.punch1, true, 0, 0);
    }
}
