namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>Counters that were tuned in ticks: they grow by this much a second.</summary>
    private const float Ticks = 50;

    /// <summary>The state at the beginning of the frame; what happens during it may change <see cref="State"/>.</summary>
    private EnemyState enemyState;

    /// <summary>The combat decision ran in this frame.</summary>
    private bool isAIWorking;

    /// <summary>At the player who lies there.</summary>
    private bool hasLaughed;

    /// <summary>Seconds that he has been lying about beaten.</summary>
    private float deadTimerCount;

    /// <summary>Every frame, after everybody has moved. The order is the priority: whatever holds further up keeps him from all below.</summary>
    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (GameGlobeData.isGamePaused || !GameManager.instance.Exists()) return;
        UpdateLocomotion();
        if (State != EnemyState.Hangingout && !targetPlayer.Exists()) TargetClosestPlayer();
        enemyState = State;
        if (targetPlayer.Exists()) PassArms(targetPlayer);
        if (IsHeldByReaction() || !characterIsReady || isDragging) return;

        if (IsStuckOnHisWayOut()) ForceWayOut();
        isAIWorking = false;
        UpdateBump();
        if (spot.OrNull()?.Object is { ActiveSelf: true } place) place.SetActive(false);
        if (State == EnemyState.Hangingout && Manager.GameState <= GameState.Fighting) UpdateHangingout();
        if (isNetworked)
        {
            UpdateMirror();
            return;
        }

        if (EndStandUp()) return;
        if (isDead)
        {
            isDefense = ThreateningIsPlaying = false;
            deadTimerCount += Time.Delta;
            if (deadTimerCount > 20) SetDead();
            return;
        }
        if (ThreateningIsPlaying) UpdateThreatening();
        if (isAttacking && !isDefense) checkFighting();
        if (isDefense && IsAnimationOver())
        {
            isDefense = false;
            startDefenseStand(true);
        }
        if (targetPlayer.Exists() && !isFallDown && !isHurting && !isWalkToAim && !ThreateningIsPlaying && !isFreezen) Fight(targetPlayer);
    }

    private void Fight(PlayerBip target)
    {
        if (State == EnemyState.Combat) distanceToTargetPlayer = DistanceTo(target);
        hasLaughed &= target.isFallDown;
        if (currWalkDirection == DefenseWalkDirection.defense_jump_backward)
        {
            UpdateBackstep();
            return;
        }
        var state = Manager.GameState;
        if (isDefense) return;
        if (isAttacking) UpdateAttack(target);
        else if (State == EnemyState.Combat && !target.isFallDown && state is GameState.Starting or GameState.Fighting) DecideCombat(target);
        else if (State != EnemyState.Hangingout && target.isFallDown && state is GameState.Fighting or GameState.WaitingFight or GameState.PlayerKO) Gloat(target);
        else if (State == EnemyState.Combat && state == GameState.GameEnd) startHangingout();
    }

    /// <summary>That's what you get: he has a good laugh, then stands over the player.</summary>
    private void Gloat(PlayerBip target)
    {
        ShowFace(emotionSystem?.expression.enthralledID);
        setDirectionWithTargetPosition(target.getPlayerHeadPosition());
        LookAt(target);
        if (!hasLaughed && Threatening.Length > 0)
        {
            hasLaughed = true;
            switchAnimationFixedFade("TauntPointLaugh", (int)BipedalActions.stand_defense, true, 0, 0);
            emotionSystem.OrNull()?.startDialog(DialogType.Taunts, 0, -1, true);
        }
        else if (!IsPlaying("TauntPointLaugh") || IsAnimationOver()) startDefenseStand(true);
    }

    /// <summary>A reaction holds him, unless it ends with his life.</summary>
    private bool IsHeldByReaction()
    {
        if (!reactionSystem.IsReacting) return false;
        if (life > 0 || !reactionSystem.InterruptOnDeath) return true;
        reactionSystem.StopReacting(false);
        return false;
    }

    /// <summary>The clip on the base layer has been played to its end.</summary>
    private bool IsAnimationOver() => animator!.NormalizedTime > 0.98f;

    private bool IsPlaying(string state) => animator!.IsInState(state);
}
