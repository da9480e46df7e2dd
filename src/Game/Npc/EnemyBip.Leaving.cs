namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>She has had enough, and doesn't come back.</summary>
    public bool femaleRunningAway;

    /// <summary>Degrees a second in which a runner turns.</summary>
    public float runningAngularSpeed = 1000;

    private Routine? femaleCombatTimer;

    /// <summary>Seconds without a step.</summary>
    private float standsInTheWay;

    public override void StartWalkToAim(Vector3 destination, string animation)
    {
        if (agent.Exists())
        {
            agent.Radius = animation == "Crawl" ? agentCrawlRadius : agentCombatRadius;
            agent.StoppingDistance = animation == "Crawl" ? 0.6f : 0.5f;
        }
        reactionSystem.DelegateOnEnemyStartToWalk(destination, animation);
        base.StartWalkToAim(destination, animation);
        ThreateningIsPlaying = false;
    }

    public void RunToExit()
    {
        if (Manager.outTheBarPos.OrNull() is { } outside) RunToPosition(outside.Position);
    }

    public void RunToPosition(Vector3 position)
    {
        StopCombatWalk();
        StartWalkToAim(position, "Run");
        if (agent.Exists()) agent.AngularSpeed = runningAngularSpeed;
    }

    public void StartRunAway()
    {
        SetState(EnemyState.GoingToBarExit, false);
        StopLooking();
        Manager.updateEnemyZoneID();
        femaleRunningAway = true;
        RunToExit();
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
        Manager.UpdateAggressionString();
        StartWalkToAim(OriginalPosition, "Run");
    }

    public void WalkToCrawPosition()
    {
        Log.Info("Patron", $"Enemy {Object.Parent?.Name} WalkToCrawlPosition with state {State}");
        if ((Manager.nearTheDoorPos ?? Manager.outTheBarPos).OrNull() is { } door) StartWalkToAim(door.Position, "Crawl");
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
                    startDefenseWalk(DefenseWalkDirection.defense_forward, false, false);
                else startHangingout();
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

    /// <summary>On his way out, and going nowhere for longer than it takes to stand up.</summary>
    private bool IsStuckOnHisWayOut()
    {
        bool stands = (isRunningAway || isDead || femaleRunningAway) && !isHurting && !isFallDown && !isDragging
            && State is EnemyState.GoingToBarExit or EnemyState.LeavingLevel
            && agent is { IsRunning: true, HasPath: false, PathPending: false } && agent.Velocity.Length() < 0.2f;
        standsInTheWay = stands ? standsInTheWay + Time.Delta : 0;
        return standsInTheWay > 3;
    }

    private void ForceWayOut()
    {
        standsInTheWay = 0;
        SetState(EnemyState.LeavingLevel, false);
        RunToExit();
    }

    public override void OnReturnFromPhysicsControl()
    {
        base.OnReturnFromPhysicsControl();
        if (State == EnemyState.ChangingSpot && !isFallDown) RunToNextPosition();
    }
}
