namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>Counters that were tuned in ticks: they grow by this much a second.</summary>
    private const float Ticks = 50;

    /// <summary>The state at the beginning of the frame; what happens during it may change <see cref="State"/>.</summary>
    private EnemyState enemyState;

    /// <summary>Seconds that he has been lying about beaten.</summary>
    private float deadTimerCount;

    /// <summary>Every frame, after everybody has moved. The order is the priority: whatever holds further up keeps him from all below.</summary>
    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        UpdateHands();
        ShowWhetherHeIsOut();
        if (GameGlobeData.isGamePaused || animator is { Speed: 0 } || !GameManager.instance.Exists()) return;
        gait.Update();
        JumpOverWhatLies();
        ChooseWhomHeMeans();
        enemyState = State;
        if (marionette.Exists()) marionette.IsAtEase = State is EnemyState.Hangingout or EnemyState.Coming && !isHurting;
        if (characterIsReady && !isDragging && !isNetworked && stranded.IsLost())
        {
            Manager.RemoveAliveEnemy(this);
            Object.Root.Destroy();
            return;
        }
        if (IsHeldByReaction() || !characterIsReady || isDragging || stranded.SendOn()) return;

        if (spot.OrNull()?.Object is { ActiveSelf: true } place) place.SetActive(false);
        if (State == EnemyState.Hangingout && Manager.GameState <= GameState.Fighting) UpdateHangingout();
        else company.LeaveOff();
        if (isNetworked) UpdateMirror();
        else if (!EndStandUp())
        {
            if (isDead) LieBeaten();
            else Fight();
        }
    }

    private void ChooseWhomHeMeans()
    {
        if (State != EnemyState.Hangingout && !targetPlayer.Exists()) TargetClosestPlayer();
        if (isNetworked && State == EnemyState.Combat) MeanWhomHeFaces();
        if (targetPlayer.Exists()) strikes.PassArms(targetPlayer);
    }

    /// <summary>What he does there is said in <see cref="Doings"/>.</summary>
    private void Fight()
    {
        elbowroom.Keep();
        if (State == EnemyState.Combat && targetPlayer.Exists()) distanceToTargetPlayer = DistanceTo(targetPlayer);
        if (!targetPlayer.Exists() || !IsInControl || isFreezen || stranded.IsClimbing) doings.LeaveOff();
        else if (!doings.Update(targetPlayer) && State == EnemyState.Combat && Manager.GameState == GameState.GameEnd) startHangingout();
    }

    private void LieBeaten()
    {
        const float Longest = 20; // seconds
        // bees or a dustbin have taken his last: no blow has floored him
        if (State is EnemyState.Hangingout or EnemyState.Combat or EnemyState.Coming && (isFallDown || !isHurting)) GoDown();
        isDefense = false;
        deadTimerCount += Time.Delta;
        if (deadTimerCount > Longest) SetDead();
    }

    public override void PlayReaction(ReactionData data, params object[] args)
    {
        if ((isDead || isFallDown) && !data.canStartReactionWhileDead) return;
        if (data.startCombat)
        {
            if (!Conduit.IsGuest) Manager.StartCombat();
            if (isWalkToAim) base.walkToAimEnd();
            deadTimerCount = 0;
        }
        reactionSystem.PlayReaction(data, switchAnimation, args);
    }

    public override bool IsReacting => reactionSystem.IsReacting;
    protected override bool KeepsStrength => IsReacting;

    public override void StopReaction() => reactionSystem.StopReacting(false);

    /// <summary>A reaction holds him, unless it ends with his life.</summary>
    private bool IsHeldByReaction()
    {
        if (!reactionSystem.IsReacting) return false;
        if (life > 0 || !reactionSystem.InterruptOnDeath) return true;
        reactionSystem.StopReacting(false);
        return false;
    }

    /// <summary>The clip on the base layer has been played to its end.</summary>
    internal bool IsAnimationOver() => animator!.NormalizedTime > 0.98f;

    internal bool IsPlaying(string state) => animator!.IsInState(state);

    /// <summary>From farther away a spray is only wet.</summary>
    private const float SprayRange = 8;

    /// <summary>Somebody who flies into others at this speed hurts them.</summary>
    private const float ThrownSpeed = 5, Floors = 7; // units a second: nobody stays on his feet when a whole man flies at him

    private const uint Scenery = 1u << Layers.Default | 1u << Layers.Scene;

    /// <summary>He has hit the floor once, audibly.</summary>
    private bool isHitGround;

    public override void ResponsParticleCollision(CWRigidBody hitBody, SceneObject particles)
    {
        if (!Object.IsActive) WakeUp();
        if (particles.IsWater) watchdog.SweepLimbs(5);
        if (Hurts(particles, hitBody))
        {
            bool extinguisher = particles.IsExtinguisher;
            if (IsInControl && (extinguisher || Vector3.Distance(particles.Position, hitBody.Object.Position) < SprayRange))
                BeSprayed(hitBody, particles);
        }
        else if (!isNetworked && particles.IsIrritant
            && particles.Get<ReactionContainer>()?.reactionData is { } reaction)
        {
            punchPlayer = SenderOf(particles) ?? punchPlayer;
            PlayReaction(reaction, particles.Parent!);
        }
        reactionSystem.DelegateOnParticleCollision(hitBody, particles);
    }

    private static bool Hurts(SceneObject particles, CWRigidBody hitBody) => particles.Tag == "HitCausingParticle"
        || particles.IsExtinguisher || particles.IsVomit || particles.Name.Contains("Leaf")
        || particles.Name.Contains("HairSpray") && !hitBody.IsLeg;

    private void BeSprayed(CWRigidBody hitBody, SceneObject particles)
    {
        Manager.StartCombat();
        if (particles.IsVomit && !isNetworked && role == EnemyRole.Bride) DiscoveryManager.DiscoveryFound(DiscoveryID.Bluez, whose: SenderOf(particles));
        if (SenderOf(particles) is { } sender)
        {
            punchPlayer = striker = sender;
            isGrazed = isFemale && (sender.MeansSomebodyElse(this, BlowKind.Thing) || IsInTheThickOfIt(sender));
            isNudged = isGrazed && State == EnemyState.Hangingout;
            SetTargetPlayer(sender, true);
        }
        startHurt(new HitFeedback { feedbackARB = hitBody, hasHit = true }, false, null, false);
    }

    /// <summary>Whoever holds what it comes out of, or whose mouth that is.</summary>
    private static PlayerBip? SenderOf(SceneObject particles) =>
        particles.GetAbove<GrabbableEntity>()?.GetCurrentEntityGrabber().OrNull()?.playerBip.OrNull() ?? particles.Root.GetBelow<PlayerBip>();

    public override void ResponseHitLimbsFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        base.ResponseHitLimbsFeedback(feedback, cp);
        if (feedback.feedbackARB is { } limb && !limb.IsFoot && cp.collider2.OrNull() is { } other)
        {
            if (other.Object.IsGround) HitGround(feedback);
            else if ((Scenery >> other.Object.Layer & 1) != 0 && doings.Now == circles) circles.Bump();
            else if (!isHurting && other.Body.OrNull()?.Get<CWRigidBody>() is { ownerBipedal: EnemyBip { hitenable: true } thrown } segment
                && thrown != this && cp.v.Length() > ThrownSpeed) BeHitBy(thrown, segment, limb, cp);
        }
        reactionSystem.DelegateOnPuppetCollisionEnter(feedback, cp);
    }

    private void HitGround(HitFeedback feedback)
    {
        if (isHitGround || !isFallDown || !actingThroughPhysics || feedback.force.Length() <= 5) return;
        isHitGround = true;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.BodyFalling, (nearCollider ?? Object).Position);
    }

    private void BeHitBy(EnemyBip thrown, CWRigidBody segment, CWRigidBody limb, ContactPointInfo cp)
    {
        var force = cp.v * (segment.body?.Mass ?? 1);
        float cost = Blow.Cost(force, Blow.ByBody);
        new Blow(limb, cp.cp, force, cost)
        {
            Sound = SoundManager.SoundType.Body, Damage = thrown.isDragging ? cost : 0,
            Answer = !thrown.isDragging && cp.v.Length() > Floors ? BlowAnswer.Fall : BlowAnswer.Reel,
        }.Land();
    }
}
