namespace LastOrders;

/// <summary>A jab dents him; a swing or a bottle shakes him; a chair, a blast or the loss of a part does so thoroughly.</summary>
public enum HitWeight { Light = 1, Hard, Heavy }

/// <summary>From this share of his life on, other states take the places of the old ones.</summary>
public sealed record BattleStage(float healthThreshhold, params GlobalStateData[] states);

/// <summary>
/// The will of somebody whose behaviour is a list. Each entry fills a slot; a later one for the same slot replaces it, and so does each
/// stage of the fight.
/// </summary>
public sealed class AIAgent : Component
{
    public GlobalStateData[] states = [];
    public BattleStage[] battleStages = [];
    public EnemyGeneralData enemyData = new();

    /// <summary>Hits that he takes in a daze before he pulls himself together.</summary>
    public int maxStunCycleHits = 9;

    public AgentState? walkInState, idleState, tauntState, combatState, damagedState, stunState, overheatState, blockState, transitionState, dyingState,
        fallDownState, getUpState, knockDownState, runAwayState;

    /// <summary>Where he belongs.</summary>
    public SceneObject? hangOutTransform;

    /// <summary>What he looks after: whoever takes one of these away, and is seen, has a quarrel with him.</summary>
    public List<SceneObject> guards = [];

    /// <summary>False on a stand: wherever he should go, he is there at once.</summary>
    public bool canMove = true;

    /// <summary>Struck hard while he drew back: what follows is a daze.</summary>
    public bool stunned;

    public bool hasTaunted;

    /// <summary>Over a player who lies there; once will do.</summary>
    public bool hasGloated;

    public int currentStunCycleHits, attacksWithoutStun;

    /// <summary>Moment from which on he may strike again. No hit puts it off, or somebody with quick fists would never see a blow.</summary>
    public float readyAt;

    private readonly List<GlobalStateData> habits = [];
    private FallbackState globalState = null!;
    private bool isBeaten;
    private float mindsAgain;

    public AIBip bipedal { get; private set; } = null!;
    public AIActionController actionController { get; private set; } = null!;
    public AgentState? currentState { get; private set; }
    public AgentState? previousState { get; private set; }

    /// <summary>Index of the stage entered last; -1 before the first.</summary>
    public int currentBattleStage { get; private set; } = -1;

    public AIBattleStage battleStage => (AIBattleStage)currentBattleStage;
    public bool aiEnabled { get; private set; }
    public bool IsDazed => currentState is { Kind: AIStateType.stun };
    public bool IsDying => currentState == dyingState && dyingState is not null;
    public bool IsFighting => aiEnabled && !IsLeaving && currentState is { IsFight: true } && bipedal.targetPlayer.Exists();

    /// <summary>He has had enough.</summary>
    public bool IsLeaving => currentState is not null && (currentState == knockDownState || currentState == runAwayState);

    protected override void OnCreated()
    {
        bipedal = Object.GetBelow<AIBip>(inactive: true)!;
        actionController = Get<AIActionController>()!;
        globalState = new FallbackState(this);
        AddStatesToAI(states);
    }

    public void AddStatesToAI(IEnumerable<GlobalStateData> added)
    {
        foreach (var state in added) state.initStateFromData(this);
    }

    /// <summary>Ways that something forces on him: they outlast every stage.</summary>
    public void TakeTo(GlobalStateData[] states)
    {
        habits.AddRange(states);
        AddStatesToAI(states);
    }

    public void EnableAI()
    {
        if (aiEnabled) return;
        aiEnabled = true;
        actionController.OnAIEnabled();
    }

    /// <summary>Switches him off and on; he stands where he is meanwhile.</summary>
    public void SetEnabled(bool isOn)
    {
        if (!isOn) bipedal.Walk.Stop();
        Enabled = isOn;
    }

    protected override void OnFrame()
    {
        if (!aiEnabled || GameGlobeData.isGamePaused || bipedal.Pace == 0 || isBeaten || !bipedal.characterIsReady || bipedal.isNetworked) return;
        if (currentState is null) setState(walkInState);
        bipedal.KeepInPlace();
        currentState!.UpdateState();
    }

    /// <summary>
    /// A state may switch on from inside its own start: then the newer one stands, and is started once. Whoever lies gets up before his
    /// next stage begins, or he would lie there for ever.
    /// </summary>
    public void setState(AgentState? next)
    {
        if (next is null || IsDying || IsLeaving && next != runAwayState || next != getUpState && ChangeBattleStages()) return;
        (previousState, currentState) = (currentState, next);
        previousState?.End();
        if (currentState == next) next.AwakeState(this);
        if (currentState == next) next.StartState();
    }

    private bool ChangeBattleStages()
    {
        if (currentBattleStage + 1 >= battleStages.Length) return false;
        var stage = battleStages[currentBattleStage + 1];
        if (actionController.ShareLeft > stage.healthThreshhold) return false;
        SetBattleStage(stage);
        setState(transitionState);
        return transitionState is not null;
    }

    private void SetBattleStage(BattleStage stage)
    {
        currentBattleStage++;
        actionController.OnBattleStageChange(currentBattleStage);
        AddStatesToAI(stage.states);
        AddStatesToAI(habits);
    }

    // ---- what happens to him

    /// <summary>Somebody is shown to him.</summary>
    public void SeeEnemy(PlayerBip player)
    {
        bipedal.targetPlayer = player;
        currentState?.OnSeeEnemy(player);
    }

    /// <summary>A fist or a thing has met him, and its dent is made.</summary>
    public void OnHit(HitWeight weight)
    {
        if (!aiEnabled || isBeaten || IsDying || IsLeaving) return;
        bool lies = currentState is not null && (currentState == fallDownState || currentState == getUpState); // nobody shall miss his last salute
        if (actionController.shouldDie() && !lies) setState(dyingState ?? knockDownState);
        else currentState?.OnHit(weight);
    }

    /// <summary>A blast, a chair or somebody who flies has thrown him back.</summary>
    /// <param name="from">Where it came from.</param>
    public void OnKnockbackStart(Vector3 from)
    {
        if (aiEnabled && !isBeaten && !IsDying && !IsLeaving) globalState.OnKnockbackStart(from);
    }

    /// <summary>
    /// Something is done to him that is no blow: a current, a flash, something in his eyes. He loses some seconds by it, and minds nothing of the
    /// kind for a while afterwards, or it would be all that one needs.
    /// </summary>
    public void OnDazed(ReactionData by)
    {
        const float Longest = 3, Rests = 9; // seconds
        if (!aiEnabled || isBeaten || IsDying || IsLeaving || bipedal.isFallDown || Time.Now < mindsAgain) return;
        mindsAgain = Time.Now + Rests;
        float lasts = by.AnimationDuration > 0 ? MathF.Min(by.AnimationDuration, Longest) : Longest;
        setState(stunState
            ?? new SingleActionState(new(AIStateType.stun, by.AnimationName, lasts)
            {
                stateExpressionChange = FacialStates.stun, voiceSoundType = SoundType.damageDialogue,
            }));
    }

    public void OnBlock() => currentState?.OnBlock();

    /// <summary>His legs have gone from under him.</summary>
    public void OnStartFallDown()
    {
        var falls = fallDownState ?? damagedState;
        // a stage that begins now comes first
        for (int i = 0; i <= battleStages.Length && currentState != falls && !IsDying && !IsLeaving; i++) setState(falls);
    }

    public void OnArriveAtTarget()
    {
        if (currentState?.OnArriveAtTarget() != true) globalState.OnArriveAtTarget();
    }

    public void OnDamagePlayer()
    {
        if (currentState?.OnDamagePlayer() != true) globalState.OnDamagePlayer();
    }

    public void OnLoseSight()
    {
        if (currentState?.OnLoseSight() != true) globalState.OnLoseSight();
    }

    /// <summary>He wants nothing to do with it.</summary>
    /// <param name="words">What he says to that.</param>
    public void Flee(AudioClip? words = null)
    {
        if (!aiEnabled || bipedal.isNetworked || IsLeaving || runAwayState is null) return;
        if (words is not null) actionController.soundsController.OrNull()?.Say(words);
        bipedal.WakeUp();
        setState(runAwayState);
    }

    /// <summary>The last thing that worked has stopped working.</summary>
    public void OnDeath()
    {
        if (isBeaten) return;
        isBeaten = true;
        var actions = actionController;
        actions.OnDefeated();
        (GameManager.instance.OrNull() as Component ?? this).After(1, End); // it outlives him

        void End()
        {
            if (this.Exists()) Object.Destroy();
            actions.OnGone();
        }
    }

    // ---- in company: the host's decides, and copies show it

    public AIStateType GetStateType() => currentState?.Kind ?? AIStateType.walkIn;

    /// <summary>Shows the state of the host's agent; this copy decides nothing.</summary>
    public void SetStateFromNetwork(AIStateType kind)
    {
        actionController.SetFacialExpression(kind switch
        {
            AIStateType.combat => FacialStates.agressive,
            AIStateType.hitStun => FacialStates.hurt,
            AIStateType.stun or AIStateType.overheat => FacialStates.stun,
            AIStateType.dying => FacialStates.dead,
            _ => FacialStates.idle,
        });
    }

    public void SetBattleStageFromNetwork(int stage)
    {
        while (currentBattleStage < stage && currentBattleStage + 1 < battleStages.Length) SetBattleStage(battleStages[currentBattleStage + 1]);
    }
}
