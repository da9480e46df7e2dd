namespace LastOrders;

/// <summary>Beaten or fed up, he goes home.</summary>
public partial class EnemyBip
{
    /// <summary>She has had enough, and doesn't come back.</summary>
    public bool femaleRunningAway;

    /// <summary>Degrees a second in which a runner turns.</summary>
    private const float runningAngularSpeed = 1000;

    private Routine? femaleCombatTimer;

    public override void StartWalkToAim(Vector3 destination, string animation)
    {
        if (booth.SlideOut(animation, () => StartWalkToAim(destination, animation))) return;
        if (agent.Exists())
        {
            agent.Radius = animation == "Crawl" ? agentCrawlRadius : agentCombatRadius;
            agent.StoppingDistance = animation == "Crawl" ? 0.6f : 0.5f;
        }
        if (seating.Exists() && destination == OriginalPosition) destination = seating.Beside;
        reactionSystem.DelegateOnEnemyStartToWalk(destination, animation);
        base.StartWalkToAim(destination, animation);
    }

    /// <summary>Beaten, on all fours, and still in the room.</summary>
    public bool IsCrawlingAway => this is
    {
        isDead: true, isNetworked: false, isFallDown: false, isDragging: false,
        isFreezen: false, isWalkToAim: true, walkToAimAnimation: "Crawl", State: EnemyState.GoingToBarExit
    };

    /// <summary>Beaten, and not up again yet.</summary>
    public bool IsLyingBeaten =>
        this is
        {
            isDead: true, isNetworked: false, isFallDown: true, isDragging: false, isFreezen: false, isKeepFalldown: false,
            State: EnemyState.GoingToBarExit,
        };

    /// <inheritdoc cref="Hideout.IsHiding"/>
    public bool IsHiding => hideout.IsHiding;

    /// <summary>Once more, and this time he means it.</summary>
    public void Harden()
    {
        if (level < 3) (level, maxLife) = (level + 1, maxLife + 50);
    }

    /// <summary>He thinks better of it, catches his breath on the floor, and gets up to fight.</summary>
    public void ComeBack()
    {
        const float Breath = 0.7f; // seconds
        (isDead, isRunningAway, hasScored) = (false, false, false);
        Harden();
        SetHealthToFull();
        SetBruises(0);
        disenableDrag();
        SetState(EnemyState.Combat, false);
        Manager.Quarrel.AddEnemyToAgressiveEnemyList(this);
        startFallDown(IsOnBack ? "LieOnBack" : "LieOnFront", true, BipedalActions.fall_down); // he may have begun to crawl
        After(Breath, () =>
        {
            if (this is { isFallDown: true, isDead: false, isDragging: false } && controller!.currentStateID == (int)BipedalActions.fall_down)
                startStandUp((int)(IsOnBack ? BipedalActions.standup3 : BipedalActions.standup4)); // he has lain long enough
        });
    }

    public void RunToExit()
    {
        if (Manager.outTheBarPos.OrNull() is { } outside) RunToPosition(outside.Position);
    }

    private void RunToPosition(Vector3 position)
    {
        walks.Stop();
        StartWalkToAim(position, "Run");
        if (agent.Exists()) agent.AngularSpeed = runningAngularSpeed;
    }

    public void StartRunAway()
    {
        SetState(EnemyState.GoingToBarExit, false);
        StopLooking();
        Manager.FightArea.updateEnemyZoneID();
        femaleRunningAway = true;
        if (!isFallDown && !isDragging) RunToExit(); // else as soon as he is up
    }

    /// <summary>Beaten without a blow: he runs.</summary>
    public void GiveUp()
    {
        if (reactionSystem.IsReacting) StopReaction();
        CountKnockOut();
        StartRunAway();
        words.Say(DialogType.CrawlingBack);
    }

    public void ReturnToSpot()
    {
        if (isNetworked) return;
        StopLooking();
        SetState(EnemyState.ChangingSpot, false);
        StartWalkToAim(OriginalPosition, "Walk");
    }

    public void RunToNextPosition()
    {
        if (isNetworked) return;
        Manager.Quarrel.UpdateAggressionString();
        StartWalkToAim(OriginalPosition, "Run");
    }

    private void WalkToCrawPosition()
    {
        Log.Info("Patron", $"Enemy {Object.Parent?.Name} WalkToCrawlPosition with state {State}");
        if (GameGlobeData.GetEndlessModeOn()) StartWalkToAim(OriginalPosition, "Crawl");
        else if (hideout.Find() is { } corner) StartWalkToAim(corner, "Crawl");
        else if ((IsBesideTheWayOut ? Manager.outTheBarPos : Manager.nearTheDoorPos ?? Manager.outTheBarPos).OrNull() is { } door)
            StartWalkToAim(door.Position, "Crawl");
    }

    /// <summary>He needn't crawl back into the room first.</summary>
    private bool IsBesideTheWayOut => VenueRules.Here.crawlsAllTheWay && Manager is { nearTheDoorPos: { } inside, outTheBarPos: { } outside }
        && GetRootPosition() is var here && Vector3.Distance(here, outside.Position) < Vector3.Distance(here, inside.Position);

    /// <summary>In a night without end everybody comes again.</summary>
    private void BeAPatronAgain()
    {
        (isDead, isRunningAway, femaleRunningAway, hasScored, isFallDown, deadTimerCount) = (false, false, false, false, false, 0);
        hat?.PutOnAgain();
        startHangingout();
    }

    /// <summary>Ends a walk without anything following from it.</summary>
    public void EndWalkToAim() => base.walkToAimEnd();

    public override void walkToAimEnd()
    {
        if (isNetworked || isFreezen) return;
        base.walkToAimEnd();
        switch (State)
        {
            case EnemyState.Combat:
                if (targetPlayer is { isFallDown: false } && Manager.GameState == GameState.Fighting)
                    Go(DefenseWalkDirection.defense_forward);
                else startHangingout();
                break;
            case EnemyState.GoingToBarExit when hideout.closestCrawPosition is not null:
                SetState(EnemyState.LeavingLevel, false);
                Manager.Run(hideout.Hide());
                break;
            case EnemyState.GoingToBarExit when GameGlobeData.GetEndlessModeOn():
                controller!.gotoState(BipedalActions.standup1, true);
                animator!.Play(currentAnimation = "crawlToStand");
                break;
            case EnemyState.GoingToBarExit:
                SetState(EnemyState.LeavingLevel, false);
                startStandUp((int)BipedalActions.standup1);
                break;
            case EnemyState.LeavingLevel: SetDead(); break;
            case EnemyState.ChangingSpot when !isInSpot(): break;
            default: startHangingout(); break;
        }
    }

    /// <summary>Five seconds into a fight a woman has had enough.</summary>
    private IEnumerator<Wait> FleeAfterAWhile()
    {
        yield return Wait.Seconds(5);
        if (isFemale && State == EnemyState.Combat) StartRunAway();
    }

    public override void OnReturnFromPhysicsControl()
    {
        base.OnReturnFromPhysicsControl();
        if (!isFallDown && isInCombat() && targetPlayer.Exists()) setDirectionWithTargetPosition(targetPlayer.getPlayerHeadPosition());
        if (State == EnemyState.ChangingSpot && !isFallDown) RunToNextPosition();
    }
}
