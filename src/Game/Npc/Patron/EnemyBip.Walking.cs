namespace LastOrders;

/// <summary>Where he walks to by himself, and what he does when he is there.</summary>
public partial class EnemyBip
{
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

    public override void OnReturnFromPhysicsControl()
    {
        base.OnReturnFromPhysicsControl();
        if (!isFallDown && isInCombat() && targetPlayer.Exists()) setDirectionWithTargetPosition(targetPlayer.getPlayerHeadPosition());
        if (State == EnemyState.ChangingSpot && !isFallDown) RunToNextPosition();
    }
}
