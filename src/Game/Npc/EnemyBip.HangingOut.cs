namespace LastOrders;

public partial class EnemyBip
{
    private const float SpotRadius = 1.5f;

    /// <summary>Seconds on his spot with nobody near until he is parked.</summary>
    private const float SettleTime = 2;

    public string Hangingout = "Stand_Idle_01";
    public EnemyBip? talkingTarget;
    public readonly List<EnemyBip> nearEnemies = [];

    private ColliderArea targetArea;
    private float emotionSwitchTimer, backTimer, settled;
    private bool _characterSpotRepositionFallBack = true;

    public ColliderArea getTargetArea() => targetArea;
    public void setTargetArea(ColliderArea area) => targetArea = area;

    /// <summary>Pushed off his spot, he walks back to it.</summary>
    public void SetCharacterSpotRepositionFallBack(bool value) => _characterSpotRepositionFallBack = value;

    public bool isInSpot() => animator.Exists() && Flat(animator!.Object.Position - OriginalPosition).Length() < SpotRadius;

    public void startHangingout()
    {
        if (agent.Exists()) (agent.Radius, agent.Priority) = (agentIdleRadius, 0);
        setLookState(HeadLookState.none, null, default);
        targetArea = ColliderArea.none;
        settled = 0;
        SetState(EnemyState.Hangingout, false);
        emotionSystem.OrNull()?.resetEmotions();
        Manager.updateEnemyZoneID();
        currWalkDirection = DefenseWalkDirection.none;
        switchAnimationFixedFade(Hangingout, (int)BipedalActions.stand_normal, true, 0, Chance.Value); // neighbours don't sway in step
        controller?.gotoState(BipedalActions.stand_normal, true);
        SetHealthToFull();
        ResetRotation();
        disenableDrag();
        if (controller?.currentState is { } standing) standing.doIPBelence = false;
        Manager.UpdateAggressionString();
        Manager.RemoveEnemyToAgressiveEnemyList(this);
    }

    private void UpdateHangingout()
    {
        if (!isHurting && !isFallDown && !isWalkToAim && !actingThroughPhysics) ChangeFaceNowAndThen();
        if (targetArea == ColliderArea.nearArea && targetPlayer.Exists())
        {
            if (lookState == HeadLookState.none) LookAt(targetPlayer);
        }
        else if (lookState == HeadLookState.lookTarget) setLookState(HeadLookState.none, null, default);

        if (isInSpot())
        {
            backTimer = 0;
            bool calm = !isFallDown && !isHurting && !actingThroughPhysics && !reactionSystem.IsReacting && targetArea != ColliderArea.nearArea;
            settled = calm ? settled + Time.Delta : 0;
            if (settled > SettleTime) TryDeactivateEnemy();
        }
        else if (_characterSpotRepositionFallBack) WalkBackToSpot();
    }

    private void WalkBackToSpot()
    {
        settled = 0;
        if (isNetworked || isHurting || isFallDown || isWalkToAim || actingThroughPhysics)
        {
            backTimer = 0;
            return;
        }
        backTimer += Ticks * Time.Delta;
        if (backTimer <= Ticks) return;
        StartWalkToAim(OriginalPosition, "Walk");
        backTimer = Ticks + 1;
    }

    private void ChangeFaceNowAndThen()
    {
        if (emotionSystem.OrNull() is not { } face) return;
        emotionSwitchTimer += Time.Delta;
        if (emotionSwitchTimer <= 3 || !Chance.Of(0.02f)) return;
        int next = face.GetNextEmotionID();
        if (next == face.expression.currentEmotionID) return;
        face.startEmotion(next);
        emotionSwitchTimer = 0;
    }

    public void addNearEnemy(EnemyBip npc)
    {
        if (!nearEnemies.Contains(npc)) nearEnemies.Add(npc);
    }

    public void removeNearEnemy(EnemyBip npc)
    {
        if (!nearEnemies.Remove(npc) || talkingTarget != npc) return;
        StopLookingAtPartner();
        npc.StopLookingAtPartner();
        talkingTarget = null;
    }

    /// <summary>Turns to a neighbour and he to him.</summary>
    public void startTalking()
    {
        if (getTalkingTarget() is not { } partner) return;
        talkingTarget = partner;
        lookIKWeightUpdateCallBack(0);
        if (lookik.Exists()) lookik.Target = partner.headTransform;
        if (partner.lookik.Exists()) partner.lookik.Target = headTransform;
        var awake = disabledCharacterColliderObject is { IsActive: true } standIn ? standIn : Object;
        Tween.Value(awake, 0, 1, 1, lookIKWeightUpdateCallBack);
    }

    public EnemyBip? getTalkingTarget()
    {
        var idle = nearEnemies.Where(static e => e.Exists() && e.State == EnemyState.Hangingout).ToList();
        return characterIsReady && idle.Count > 0 ? Chance.Pick(idle) : null;
    }

    public void lookIKWeightUpdateCallBack(float value)
    {
        if (lookik.Exists()) lookik.Weight = value;
        if (talkingTarget.OrNull()?.lookik is { } other) other.Weight = value;
    }

    private void StopLookingAtPartner()
    {
        if (lookik.Exists()) (lookik.Weight, lookik.Target) = (0, null);
    }

    private static Vector3 Flat(Vector3 v) => v with { Y = 0 };
}
