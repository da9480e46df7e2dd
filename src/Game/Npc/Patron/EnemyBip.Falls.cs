namespace LastOrders;

/// <summary>Down, and by which clips he gets up again.</summary>
public partial class EnemyBip
{
    public override void startFallDown(string targetAnimation, bool sendEvent, BipedalActions bipState)
    {
        if (!reactionSystem.CanFallDown(isDead)) return;
        if (isWalkToAim) base.walkToAimEnd();
        reactionSystem.DelegateOnEnemyFalldown();
        base.startFallDown(targetAnimation, sendEvent, bipState);
        if (!(reactionSystem.IsReacting && reactionSystem.MantainDialogueOnFalldown)) emotionSystem.OrNull()?.stopDialog(false);
        isHurting = actingThroughPhysics = true;
        ShowFace(emotionSystem?.expression.inPainEmotionID);
        if (sendEvent && !isNetworked) BodyDeeds.EnemyStartFalldown(this);
        OnStartFallDown.Invoke();
    }

    private bool isShownOut;

    /// <summary>Whoever is out has his eyes shut until he crawls, and in somebody's hands: others on the floor get up and go on.</summary>
    private void ShowWhetherHeIsOut()
    {
        if (isShownOut == (isDead && (isFallDown || isDragging))) return;
        isShownOut = !isShownOut;
        ReactionData.SetEyesShut(this, isShownOut);
    }

    /// <summary>Scenery has knocked him down.</summary>
    /// <param name="isAccident">He has nobody to blame for it.</param>
    public void ScenarioHitFallDown(HitFeedback? feedback, bool isAccident = false)
    {
        Excuse(isAccident);
        feedback ??= new HitFeedback();
        feedback.hasHit = true;
        startHurt(feedback, false, null, false);
        FallDown();
    }

    public override bool ShouldFallDownFromAir() =>
        !(reactionSystem.IsReacting && !reactionSystem.CanFallDownFromAir) && base.ShouldFallDownFromAir();

    public override bool ShouldFallDownFromAngle() =>
        !(reactionSystem.IsReacting && !reactionSystem.CanFallDownFromAngle) && base.ShouldFallDownFromAngle();

    /// <summary>On his spot he stands where he was put, be it a chair.</summary>
    public override void CheckInAir()
    {
        bool isOnSeat = groundPositioning == PositionOnGround.Ignore || seating is { IsSitting: true };
        if (!isPropped && (State != EnemyState.Hangingout || !isOnSeat || isHurting)) base.CheckInAir();
        else isInAir = false;
    }

    public override float GetFloorHeight() => enemyState == EnemyState.Hangingout ? OriginalPosition.Y : base.GetFloorHeight();

    /// <summary>Watches for the end of the clips by which he gets up. True when nothing else shall happen in this frame.</summary>
    private bool EndStandUp()
    {
        if (IsPlaying("Knockdown01GetUp") || IsPlaying("Knockdown02GetUp"))
        {
            if (!isFallDown || !IsAnimationOver()) return false;
            isFallDown = false;
            if (femaleRunningAway) RunToExit();
            else GoOnStanding();
            return femaleRunningAway;
        }
        if (IsPlaying("downToCrawl") || IsPlaying("downToCrawlUp"))
        {
            if (isFallDown && IsAnimationOver()) GoOnCrawling();
            return false;
        }
        if (IsPlaying("crawlToStand"))
        {
            if (!IsAnimationOver()) return false;
            if (State == EnemyState.GoingToBarExit && GameGlobeData.GetEndlessModeOn())
            {
                BeAPatronAgain();
                return true;
            }
            isFallDown = false;
            SetState(EnemyState.LeavingLevel, false);
            RunToExit();
            return false;
        }
        return enemyState == EnemyState.ChangingSpot;
    }

    private void GoOnStanding()
    {
        switch (State)
        {
            case EnemyState.Hangingout:
                if (stopCombat || HasNoQuarrel || Manager.Quarrel.getFightingEnemyCount() >= GameGlobeData.limitFightingCharacterCount) startHangingout();
                else startCombat(true);
                stopCombat = false;
                break;
            case EnemyState.Coming when HasNoQuarrel: startHangingout(); break;
            case EnemyState.Coming: startCombat(true); break;
            case EnemyState.Combat:
                dazedUntil = Time.Now + FindsHimself;
                ReturnToTheFight();
                break;
            case EnemyState.ChangingSpot: RunToNextPosition(); break;
            default: RunToExit(); break;
        }
    }
}
