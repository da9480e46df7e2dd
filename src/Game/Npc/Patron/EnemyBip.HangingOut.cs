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

    // What the others make of it.

    /// <summary>Heads turn when somebody goes down, and few of them are sorry.</summary>
    private void DrawLooks()
    {
        foreach (var other in Manager.currentAliveEnemies)
            if (other.Exists() && other != this && other.State == EnemyState.Hangingout) other.Stare(headTransform);
    }

    private void Stare(SceneObject? at)
    {
        if (!lookik.Exists() || lookik.Target.Exists()) return;
        lookik.Enabled = true;
        (lookik.Target, lookik.Weight) = (at, 1);
        ShowFace(emotionSystem?.expression.mildAmusementID);
        Tween.Value(animator!.Object, 1, 0, Chance.Range(3f, 5f), left =>
        {
            if (left <= 0 && lookik.Target == at) StopLookingAtPartner();
        });
    }

    // Where a venue gives its patrons several places, each beating moves them on to the next; only the last one counts.

    public event Action? OnMoveToNextSpot;

    private readonly List<CharacterSpot> spotList = [];

    public List<CharacterSpot> GetSpotList() => spotList;
    public void AddSpot(CharacterSpot place) => spotList.Add(place);

    /// <summary>The last one stays his.</summary>
    public void RemoveSpot(CharacterSpot place)
    {
        if (spotList.Count < 2) return;
        spotList.Remove(place);
        spotList.RemoveAll(static s => !s.Exists());
    }

    public void UpdateOriginalSpot()
    {
        if (ClosestSpot() is not { } closest) return;
        spot = closest;
        SetOriginalTransform(closest.Object.Position, closest.Object.Rotation, PositionOnGround.snapTo);
    }

    /// <summary>He sets off as soon as he is up again.</summary>
    public void MoveToNextSpot()
    {
        femaleRunningAway = false;
        stopCombat = true;
        if (ClosestSpot() is { } lost) RemoveSpot(lost);
        UpdateOriginalSpot();
        Manager.specialSpawnDefeatedEnemies++;
        Manager.UpdateAggressionString();
        StopAll();
        SetState(EnemyState.ChangingSpot, false);
        OnMoveToNextSpot?.Invoke();
        SetHealthToFull();
    }

    private CharacterSpot? ClosestSpot() =>
        spotList.Where(static s => s.Exists()).MinBy(s => Vector3.Distance(s.Object.Position, animator!.Object.Position));

    public string[] Threatening = [];

    /// <summary>A taunt is playing; he has shown one in this fight.</summary>
    private bool ThreateningIsPlaying, TreateningIsPlayed;

    public void startThreatening()
    {
        if (isNetworked || ThreateningIsPlaying || Threatening.Length == 0) return;
        ThreateningIsPlaying = TreateningIsPlayed = true;
        currWalkDirection = DefenseWalkDirection.none;
        switchAnimationFixedFade(Chance.Pick(Threatening), (int)BipedalActions.stand_defense, true, 0, 0);
        controller?.gotoState(BipedalActions.stand_defense, true);
        if (isFreezen || emotionSystem.OrNull() is not { } face) return;
        face.startEmotion(face.expression.enthralledID);
        face.startDialog(DialogType.Taunts, 0, -1, true);
    }

    private void UpdateThreatening()
    {
        if (targetPlayer.Exists())
        {
            setDirectionWithTargetPosition(targetPlayer.getPlayerHeadPosition());
            LookAt(targetPlayer);
        }
        if (!IsAnimationOver())
        {
            if (animator!.NormalizedTime > 0.4f && emotionSystem.OrNull() is { expression.currentEmotionID: >= 0 } face) face.resetEmotions();
            return;
        }
        ThreateningIsPlaying = false;
        emotionSystem.OrNull()?.resetEmotions();
        startDefenseWalk(distanceToTargetPlayer > Middle ? DefenseWalkDirection.defense_forward : DefenseWalkDirection.defense_forward_half, true, false);
        Run(StepIn());
    }

    /// <summary>After his words come his steps, until he is close enough to mean them.</summary>
    private IEnumerator<Wait> StepIn()
    {
        while (distanceToTargetPlayer > Middle && State == EnemyState.Combat) yield return Wait.Frame;
        if (currWalkDirection == DefenseWalkDirection.defense_forward) startDefenseWalk(DefenseWalkDirection.defense_forward_half, true, false);
        yield return Wait.Seconds(0.5f);
        if (!isFallDown && !isAttacking) startDefenseWalk(DefenseWalkDirection.defense_stop, false, false);
    }

    public void PlayReaction(ReactionData data, params object[] args)
    {
        if ((isDead || isFallDown) && !data.canStartReactionWhileDead) return;
        if (data.startCombat)
        {
            if (GameGlobeData.multiPlayerRole == MultiPlayerRole.server) Manager.StartCombat();
            if (isWalkToAim) base.walkToAimEnd();
            deadTimerCount = 0;
        }
        reactionSystem.PlayReaction(data, switchAnimation, args);
    }

    public void StopReaction() => reactionSystem.StopReacting(false);

    // What is asked of anybody who can be fought
    bool IEnemy.isNewAI => false;
    Bipedal IEnemy.bipedal => this;
    bool IEnemy.isNetworked { get => isNetworked; set => isNetworked = value; }
    EmotionSystem? IEnemy.emotionSystem { get => emotionSystem; set => emotionSystem = value; }
    bool IEnemy.isNoPin { get => actingThroughPhysics; set => actingThroughPhysics = value; }
    int IEnemy.level { get => level; set => level = value; }
    Character? IEnemy.getCharacter() => character;
    IKVMCController? IEnemy.getController() => controller;
    void IEnemy.startHurt(HitFeedback feedback, SceneObject? source, bool reset, bool ignoreAnimChange) =>
        startHurt(feedback, reset, source, false);
}
