namespace LastOrders;

/// <summary>A blow, from the moment in which he draws back: how it gets to the player, whom it meets, and what stops it. It lands once.</summary>
public sealed class Strikes(EnemyBip whose, LeapsBack leapsBack) : Doing(whose)
{
    private const float LeastSpeed = 3;                        // units a second: an arm that is drawn back strikes nobody
    private const float FollowsThrough = 0.18f;                // seconds after it should have met somebody
    private const float BlockedTime = 0.5f, BlockedPin = 0.7f; // seconds in which a blow that was caught softens him, and how far
    private const float CanStop = 0.2f, CanBeCaught = 0.3f;    // of its movement

    private readonly Reach reach = new(whose);

    private AIAnimation? blow;
    private Movement? swing;
    private HitFeedback? hit;
    private float overFor; // seconds

    /// <summary>When he last began one, or a fight.</summary>
    public float Since { get; set; }

    /// <summary>He is in the middle of it.</summary>
    public bool IsUnderWay => whose.IsStriking && whose.animator!.NormalizedTime < 1;

    /// <summary>And it hasn't met anybody yet.</summary>
    public bool CanLand => IsUnderWay && hit is { hasHit: false };

    /// <summary>It is past its end, and nobody was there.</summary>
    public bool HasMissed => hit is { hasHit: false } && Played > swing!.ImpactSeconds + FollowsThrough;

    /// <inheritdoc cref="Bipedal.Striking"/>
    public CWRigidBody? Limb
    {
        get
        {
            const float SeenBefore = 0.4f; // seconds
            return whose.isAttacking && hit is { hasHit: false } && Played is { } played && swing!.ImpactSeconds - played is > -0.1f and < SeenBefore
                ? whose.getBodyByName(swing.Tip) : null;
        }
    }

    /// <inheritdoc cref="Bipedal.BlowComing"/>
    public float Coming => whose.IsStriking && hit is { hasHit: false } && Played / swing?.ImpactSeconds is <= 1 and var way ? way : 0;

    /// <summary>Seconds of its movement; none when another one has taken its place.</summary>
    private float? Played => swing is not null && whose.IsPlaying(swing.Name) ? whose.animator!.NormalizedTime * swing.Seconds : null;

    /// <summary>In each frame, whatever he does: his own arms and the player's don't get caught in one another.</summary>
    public void PassArms(PlayerBip target) => reach.GoFor(target, IsUnderWay, feelsFists: true);

    /// <summary>See <see cref="BipedalActionController.startPunch"/>.</summary>
    public void Start(AIAnimation attack)
    {
        whose.StopLooking();
        whose.currWalkDirection = DefenseWalkDirection.none;
        (blow, swing, hit) = (attack, Movements.All.Find(attack.name), new HitFeedback());
        (Since, overFor) = (Time.Now, 0);
        whose.controller?.gotoState(BipedalActions.punch1, true);
        whose.isAttacking = true;
        whose.targetPlayer.OrNull()?.turns.Take(whose);
        whose.emotionSystem.OrNull()?.stopDialog(false);
        if (!whose.HasCalled && !whose.isNetworked) whose.words.SayWhileStriking(); // who hears it has half a second
        whose.animator!.CrossFadeFixed(attack.name, 0.12f);
    }

    public override bool Has(PlayerBip target) => whose.IsStriking;

    public override bool Update(PlayerBip target)
    {
        Follow();
        if (!whose.isAttacking) return false;
        whose.StopLooking();
        if (swing is null) return true;
        reach.Turn(swing, target);
        if (whose.animator!.NormalizedTime < CanStop && leapsBack.IsNeeded) whose.Go(DefenseWalkDirection.defense_jump_backward);
        else
        {
            if (Limb is not null) whose.agent.OrNull()?.SlipThrough(0.1f); // or a head and a short arm end before the player's chest
            reach.Lunge(swing, target);
        }
        return true;
    }

    /// <summary>What the striking limb touches. A guest's copy asks only that.</summary>
    public void Follow()
    {
        if (whose.animator!.NormalizedTime >= 1)
        {
            Finish();
            return;
        }
        if (hit is not { hasHit: false } || blow is null || swing is null) return;
        bool canBeCaught = whose.animator.NormalizedTime > CanBeCaught;
        if (canBeCaught && whose.targetPlayer.Exists() && reach.FindGuard(swing, whose.targetPlayer) is { } guard)
        {
            whose.Run(BeBlocked(guard, guard.Object.Position));
            return;
        }
        if (reach.FirstTouch(blow.body) is not { } touch) return;
        if (touch.collider2.OrNull()?.Body.OrNull()?.Get<CWRigidBody>() is not { } segment) return;
        switch (segment.Object.Tag)
        {
            case "playerTrunk" when segment.bodyName is "head" or "torso" or "waist" && touch.v.Length() > LeastSpeed:
                Land(segment, touch, default);
                break;
            case "enemyTrunk":
                Land(segment, touch, -60 * touch.n);
                break;
            case "playerTrunk_Hand" when canBeCaught:
                whose.Run(BeBlocked(segment, touch.cp));
                break;
        }
    }

    private void Finish()
    {
        bool leapt = blow is { range: 2 } && !whose.isNetworked && whose.targetPlayer.Exists();
        overFor += Time.Delta;
        if (leapt || overFor > 1) // a copy stays as it is until its host tells more
        {
            whose.isAttacking = false;
            whose.emotionSystem.OrNull()?.resetEmotions();
        }
        if (!leapt) whose.startDefenseStand(true);
        else // at the player, past others: now he makes room again
            whose.startDefenseWalk(whose.distanceToTargetPlayer < Ring.OthersKeepOff ? DefenseWalkDirection.defense_jump_backward
                : DefenseWalkDirection.defense_stop, true, false);
    }

    private void Land(CWRigidBody segment, ContactPointInfo touch, Vector3 force)
    {
        (hit!.feedbackARB, hit.force, hit.damage) = (segment, force, Blow.Cost(force, Blow.ByFist));
        whose.ResponseHitOthersFeedback(hit, touch);
    }

    /// <summary>Caught on an arm: his own goes soft for a moment, which is the player's chance.</summary>
    private IEnumerator<Wait> BeBlocked(CWRigidBody arm, Vector3 point)
    {
        (arm.ownerBipedal as PlayerBip)?.Block(arm);
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.blockArm, point);
        hit!.hasHit = true;
        whose.startDefenseStand(false);
        if (whose.marionette.OrNull() is { } body) (body.PinWeight, body.MuscleWeight) = (BlockedPin, BlockedPin);
        yield return Wait.Seconds(BlockedTime);
        whose.isAttacking = false;
        // or he has been struck since
        if (whose.marionette is { PinWeight: BlockedPin } soft) (soft.PinWeight, soft.MuscleWeight) = (GameGlobeData.maxPinWeight, 1);
    }
}
