namespace LastOrders;

/// <summary>What a blow does to him, and whom he blames for it.</summary>
public partial class EnemyBip
{
    /// <summary>The room has booed for her once.</summary>
    private bool calledCrowdBoo;

    /// <summary>Something has only brushed him, or met him by accident, and he knows it.</summary>
    public bool isNudged { get; private set; }

    /// <summary>She got into the way of a blow that was for somebody else, which no room boos at.</summary>
    private bool isGrazed;

    /// <summary>Whose the last blow was; nobody's, if a machine or another patron gave it.</summary>
    private PlayerBip? striker;

    /// <summary>His knock-out stands on the board.</summary>
    private bool isCountedOut;

    /// <summary>Who cries at every blow isn't heard any more.</summary>
    private float nextCry;

    private const int AsManyBlows = 2; // into the air, as a knock by chance

    /// <summary>Not while a reaction protects him, and of one explosion only the first limb that it meets.</summary>
    protected override bool Minds(Blow blow)
    {
        if (reactionSystem is { IsReacting: true, ShouldTakeDamage: false })
        {
            reactionSystem.DelegateOnEnemyIsHurt(blow.Hit);
            return false;
        }
        if (blow.Kind == BlowKind.Limb && isGuarding && Cover.Catches(this, blow))
        {
            OnCaught.Invoke();
            return false;
        }
        if (blow.Kind != BlowKind.Blast) return true;
        bool isFirst = watchdog.MindsBlasts;
        watchdog.SetMindsBlasts(false);
        return isFirst;
    }

    protected override void Blame(Blow blow)
    {
        var boxer = blow.By is null ? PlayerBip.Local : blow.By as PlayerBip; // what nobody has thrown flies about in the player's fight
        isGrazed = isFemale && (blow.IsReplayed ? blow.IsAccident : boxer.OrNull()?.MeansSomebodyElse(this, blow.Kind) == true || IsInTheThickOfIt(boxer));
        Excuse(blow.IsAccident || isGrazed);
        punchPlayer = striker = blow.By.OrNull() as PlayerBip ?? blow.Culprit.OrNull();
        if (punchPlayer is not null) SetTargetPlayer(punchPlayer, true);
    }

    /// <summary>Whoever still reels or lies there from a blow that was meant for him doesn't forget it over what falls on him now.</summary>
    private void Excuse(bool isAccident) =>
        isNudged = isAccident && State == EnemyState.Hangingout && (isNudged || !isHurting && !isFallDown);

    private float struckFrom = float.NegativeInfinity;

    /// <summary>In a brawl anybody gets a knock: nobody holds the first one against him, nor what he couldn't stop at once.</summary>
    private bool IsInTheThickOfIt(PlayerBip? boxer)
    {
        const float CantStop = 1.5f, Forgets = 20, Unhurt = 60; // seconds, seconds, of her life
        if (boxer.OrNull() is not { } player || !Fray.IsSought(player)) return false;
        if (Time.Now > struckFrom + Forgets) struckFrom = Time.Now;
        return Time.Now < struckFrom + CantStop && life > Unhurt;
    }

    private const float Braced = 0.15f; // of what a fist costs him otherwise

    /// <summary>
    /// Whoever has begun to strike takes a fist and strikes all the same, unless it is the last that he can take. Once his blow was caught he is
    /// open: that is when one hits back.
    /// </summary>
    protected override bool GoesOn(Blow blow)
    {
        if (!blow.IsReplayed && strikes.CanLand && !isDead && blow is { Met: not null, Answer: BlowAnswer.Reel })
            (blow.IsBorne, blow.IsMuffled, blow.Damage) = (true, true, blow.Damage * Braced);
        if (!blow.IsBorne) return false;
        ShowFace(emotionSystem?.expression.inPainEmotionID);
        return true;
    }

    /// <summary>Tells the other peers of the blow. Only the host is told by a guest what it costs: the others only show it.</summary>
    protected override void Tell(Blow blow)
    {
        var told = blow.Hit.Copy();
        told.force = blow.Impulse;
        if (isNetworked) told.damage = blow.Damage;
        BodyDeeds.sendEnemyStartHurt(this, blow.Segment.bodyName, told, blow.At, blow.Answer == BlowAnswer.Fall, blow.IsAccident || isGrazed, blow.IsBorne);
        if (blow is { Kind: BlowKind.Limb, By: PlayerBip }) AnalyticsManager.Instance.OrNull()?.SendEnemyEvent(EnemyEventType.PunchEnemy, this);
    }

    /// <summary>Every hit ends here. One who is already beaten goes down by it, everybody else reels.</summary>
    public override void startHurt(HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange)
    {
        if (controller is null) return; // he is only just being put together
        hurtFeedback = feedback;
        isAttacking = isDefense = false;
        currWalkDirection = DefenseWalkDirection.none;
        if (!targetPlayer.Exists()) TargetClosestPlayer();
        if (IsProtectedByReaction(feedback)) return;
        if (isFreezen) Manager.Pause.HoldBreath();
        BooForWomen();
        if (marionette is { Mode: MarionetteMode.Kinematic })
        {
            base.startHurt(feedback, false, null, reactionSystem.IsReacting); // comes back one step later, with muscles
            return;
        }

        if (isDead || State == EnemyState.ChangingSpot)
        {
            LoseHat(feedback);
            GoDown();
        }
        else Reel(feedback);
        if (!isNetworked) Manager.StartCombat();
        if (isDead && !isNetworked && !isNudged && striker.Exists() && role != EnemyRole.Extra) Manager.Quarrel.StandUpForHim();
        AnalyticsManager.Instance.OrNull()?.SendEnemyEvent(EnemyEventType.HitEnemy, this);
        OnStartHurt.Invoke();
    }

    /// <summary>Brushed by a thing, he catches himself and goes on with his evening. It only tries his patience.</summary>
    public void Stumble(HitFeedback feedback, PlayerBip? clumsy)
    {
        Excuse(true);
        if (clumsy.Exists()) patience.Notice(clumsy, Manager, AsManyBlows);
        startHurt(feedback, false, null, false);
    }

    /// <summary>Air has taken him along. He may have been pushed into it; else it was nobody's fault.</summary>
    public void BeBlownAway()
    {
        Excuse(true);
        FallDown();
    }

    private bool IsProtectedByReaction(HitFeedback feedback)
    {
        if (!reactionSystem.IsReacting) return false;
        if (reactionSystem.DelegateOnEnemyIsHurt(feedback)) return false;
        if (!reactionSystem.ShouldTakeDamage) return true;
        if (reactionSystem.InterruptOnDamage || reactionSystem.InterruptOnDeath && isDead) reactionSystem.StopReacting(false);
        return false;
    }

    private void BooForWomen()
    {
        if (!isFemale || calledCrowdBoo || isNudged || isGrazed || punchPlayer.OrNull() is not { } brute) return; // or nobody has struck her
        if (State is not (EnemyState.Hangingout or EnemyState.Combat or EnemyState.Coming)) return;
        calledCrowdBoo = isHurting = true; // she calls others to help, not herself
        if (!Manager.IsEndless) Manager.Quarrel.OnPlayerHitFemaleEnemy(brute);
    }

    private void Reel(HitFeedback feedback)
    {
        if (isWalkToAim) base.walkToAimEnd();
        base.startHurt(feedback, false, null, reactionSystem.IsReacting);
        weariness.Remember(feedback);
        if (feedback.damage > 0)
        {
            ShowFace(emotionSystem?.expression.inPainEmotionID);
            if (Time.Now > nextCry)
            {
                nextCry = Time.Now + Chance.Range(1.5f, 4f);
                company.DrawLooks(Manager.currentSceneEnemies);
                if (!isNetworked) words.Say(DialogType.BeingHit);
            }
        }
        ShowBruises();
        if (!isNetworked && punchPlayer.Exists()) company.CallFriend(Manager);
        if (isInAir && striker.Exists()) DiscoveryManager.DiscoveryFound(DiscoveryID.Comboz, whose: striker);
    }

    /// <summary>That was the last one: he goes down, and out.</summary>
    private void GoDown()
    {
        ShowFace(emotionSystem?.expression.inPainEmotionID);
        if (!isNetworked)
        {
            if (isWalkToAim) base.walkToAimEnd();
            femaleCombatTimer?.Stop();
            femaleCombatTimer = null;
            if (State is EnemyState.Hangingout or EnemyState.Combat or EnemyState.Coming)
            {
                SetState(Manager.nearTheDoorPos.Exists() ? EnemyState.GoingToBarExit : EnemyState.LeavingLevel, false);
                Manager.FightArea.updateEnemyZoneID();
                StopLooking();
                CountKnockOut();
                company.DrawLooks(Manager.currentSceneEnemies);
            }
            else if (role == EnemyRole.Extra && !isCountedOut) CountKnockOut(); // he was on his way home already
            Manager.After(0.1f, () => Manager.checkBarisFinished(false)); // this blow has yet to be counted, a guest's when he tells
        }
        FallDown();
        endHurt();
        After(1, enableDrag);
    }

    /// <summary>For the board, for whoever counts, and for how he looks when he comes again.</summary>
    public void CountKnockOut()
    {
        isCountedOut = true;
        TellKnockOut();
        Manager._scoreManager.OrNull()?.AddKO();
        int count = Manager.KnockOuts[Object.Root.Name] = Manager.KnockOuts.GetValueOrDefault(Object.Root.Name) + 1;
        network.OrNull()?.SetKnockOuts(count);
        AnalyticsManager.Instance.OrNull()?.SendEnemyEvent(EnemyEventType.DefeatEnemy, this);
    }

    /// <summary>What it brings; and who isn't one of those whom one has to beat, as everybody else brings the night's end nearer.</summary>
    private void TellKnockOut()
    {
        Scenes.Find<KnockOutMarks>()?.Show(this);
        if (!Manager.EnemyCountsScore(this)) Scenes.Find<Tally>()?.Count(this);
    }

    public override void updateWhenHurting()
    {
        const float Dazed = 0.3f; // seconds
        base.updateWhenHurting();
        if (targetPlayer.Exists()) LookAt(targetPlayer);
        if (isHurting && !isFallDown && hurtTimer > Dazed && targetPlayer.Exists() && State == EnemyState.Combat)
            controller!.setDesiredHeading(targetPlayer.getPlayerHeadPosition());
        else controller!.isFreeHeading = true;
        if (!isNetworked && controller?.head is { contactPoints: [var first, ..] }
            && first.collider2.OrNull()?.Body.OrNull()?.Get<CWRigidBody>()?.IsHead == true)
            DiscoveryManager.DiscoveryFound(DiscoveryID.Coconutz, whose: striker);
    }

    /// <summary>He has caught himself. Who was only hanging out is now angry, if there is room in the ring.</summary>
    public override void endHurt()
    {
        StopLooking();
        if (marionette.Exists()) marionette.BlendTime = defaultBlendTime;
        hurtFeedback = null;
        isHurting = false;
        if (isNetworked || isFallDown) return;
        if (femaleRunningAway)
        {
            if (agent.Exists()) agent.Acceleration *= 2;
            After(0.25f, RunToExit);
            return;
        }
        switch (State)
        {
            case EnemyState.Hangingout or EnemyState.Coming: JoinOrSettle(); break;
            case EnemyState.Combat: ReturnToTheFight(); break;
            case EnemyState.LeavingLevel when !isWalkToAim: RunToExit(); break;
        }
        OnEndHurt.Invoke();
    }

    /// <summary>A woman whom the player hasn't struck lets him alone, whatever else has met her: he who strikes back mustn't be booed for it.</summary>
    private bool HasNoQuarrel => isNudged || isFemale && role != EnemyRole.Extra && !calledCrowdBoo;

    private void JoinOrSettle()
    {
        if (HasNoQuarrel) startHangingout();
        else if (Manager.Quarrel.getFightingEnemyCount() < GameGlobeData.limitFightingCharacterCount) CheckToTurnAgressive();
        else if (Manager.hasSpecialEnemySpawn)
        {
            CheckToTurnAgressive();
            var player = Manager.playerBip;
            if (Manager.Quarrel.agressiveEnemies.Where(static e => e.Exists()).MaxBy(e => e.DistanceFrom(player)) is not { } farthest) return;
            Log.Info("Patron", $"<color=green>Vai resetar o mais distante que eh o </color>{farthest.Object.Root.Name}");
            farthest.ReturnToSpot();
        }
        else startHangingout();
    }

    private float DistanceFrom(PlayerBip? player) =>
        player.Exists() ? Vector3.Distance(GetRootPosition(), player.GetRootPosition()) : 0;

    /// <summary>As if nobody had ever beaten him.</summary>
    public void resetEnemy()
    {
        Manager.KnockOuts.Remove(Object.Root.Name);
        SetBruises(0);
    }

    public void TestBruises() => SetBruises(1);

    /// <summary>As bad as his life is low. A copy hears of that a moment after the blow.</summary>
    /// <param name="comesBack">He has washed his face.</param>
    public void ShowBruises(bool comesBack = false)
    {
        if (comesBack) SetBruises(0);
        else if (life is > 0 and < 70) SetBruises(life < 30 ? 2 : 1);
    }

    /// <summary>0 none, 1 a black eye, 2 worse.</summary>
    private void SetBruises(int stage)
    {
        stage = Math.Clamp(Manager.KnockOuts.GetValueOrDefault(Object.Root.Name), stage, 2);
        foreach (var view in Object.Root.GetAllBelow<SkinView>(inactive: true)) view.Bruises = stage;
    }
}
