namespace LastOrders;

/// <summary>Beaten or fed up, he goes home.</summary>
public partial class EnemyBip
{
    /// <summary>She has had enough, and doesn't come back.</summary>
    public bool femaleRunningAway;

    /// <summary>Degrees a second in which a runner turns.</summary>
    private const float runningAngularSpeed = 1000;

    private Routine? femaleCombatTimer;

    /// <summary>Seconds that he has been lying about beaten.</summary>
    private float deadTimerCount;

    private void LieBeaten()
    {
        const float Longest = 20; // seconds
        // bees or a dustbin have taken his last: no blow has floored him
        if (State is EnemyState.Hangingout or EnemyState.Combat or EnemyState.Coming && (isFallDown || !isHurting)) GoDown();
        isDefense = false;
        deadTimerCount += Time.Delta;
        if (deadTimerCount > Longest) SetDead();
    }

    private void GoOnCrawling()
    {
        isFallDown = false;
        if (State != EnemyState.LeavingLevel)
        {
            WalkToCrawPosition();
            if (State != EnemyState.GoingToBarExit || isFreezen) return;
            ShowFace(emotionSystem?.expression.totallyDefeatedEmotionID);
            if (!actingThroughPhysics) words.Say(DialogType.CrawlingBack, delay: 0.3f);
        }
        else if (Manager.nearTheDoorPos.Exists()) startStandUp((int)BipedalActions.standup1);
        else if (Manager.outTheBarPos.OrNull() is { } outside) StartWalkToAim(outside.Position, "Crawl");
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
            if (this is { isFallDown: true, isDead: false, isDragging: false, isKeepHurting: false } && controller!.currentStateID == (int)BipedalActions.fall_down)
                startStandUp((int)(IsOnBack ? BipedalActions.standup3 : BipedalActions.standup4)); // he has lain long enough
        });
    }

    /// <summary>Once more, and this time he means it.</summary>
    public void Harden()
    {
        if (level < 3) (level, maxLife) = (level + 1, maxLife + 50);
    }

    /// <summary>In a night without end everybody comes again.</summary>
    private void BeAPatronAgain()
    {
        (isDead, isRunningAway, femaleRunningAway, hasScored, isFallDown, deadTimerCount) = (false, false, false, false, false, 0);
        hat?.PutOnAgain();
        startHangingout();
    }

    /// <summary>Five seconds into a fight a woman has had enough.</summary>
    private IEnumerator<Wait> FleeAfterAWhile()
    {
        yield return Wait.Seconds(5);
        if (isFemale && State == EnemyState.Combat) StartRunAway();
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
}
