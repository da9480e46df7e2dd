namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>The state at the beginning of the frame; what happens during it may change <see cref="State"/>.</summary>
    private EnemyState enemyState;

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
        if (marionette.Exists())
        {
            marionette.IsAtEase = State is EnemyState.Hangingout or EnemyState.Coming && !isHurting;
            marionette.IsOnABench = SitsInABooth && !isWalkToAim;
        }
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
}
