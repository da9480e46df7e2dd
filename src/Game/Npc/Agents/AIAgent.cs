namespace LastOrders;

/// <summary>A jab dents him; a swing or a bottle shakes him; a chair, a blast or the loss of a part does so thoroughly.</summary>
public enum HitWeight { Light = 1, Hard, Heavy }

/// <summary>From this share of unbroken parts on, other states take the places of the old ones.</summary>
public sealed record BattleStage(float healthThreshhold, params GlobalStateData[] states);

/// <summary>
/// The will of somebody whose behaviour is a list. Each entry fills a slot; a later one for the same slot replaces it, and so does each
/// stage of the fight.
/// </summary>
public sealed class AIAgent : Component
{
    public GlobalStateData[] states = [];
    public BattleStage[] battleStages = [];

    /// <summary>Hits that he takes in a daze before he pulls himself together.</summary>
    public int maxStunCycleHits = 9;

    public AgentState? walkInState, tauntState, combatState, damagedState, stunState, overheatState, blockState, transitionState, dyingState,
        fallDownState, getUpState;

    /// <summary>Struck hard while he drew back: what follows is a daze.</summary>
    public bool stunned;

    public bool hasTaunted;

    /// <summary>Over a player who lies there; once will do.</summary>
    public bool hasGloated;

    public int currentStunCycleHits, attacksWithoutStun;

    /// <summary>Moment from which on he may strike again. No hit puts it off, or somebody with quick fists would never see a blow.</summary>
    public float readyAt;

    private readonly List<GlobalStateData> habits = [];
    private bool isBeaten;

    public AIBip bipedal { get; private set; } = null!;
    public BossActionController actionController { get; private set; } = null!;
    public AgentState? currentState { get; private set; }
    public AgentState? previousState { get; private set; }

    /// <summary>Index of the stage entered last; -1 before the first.</summary>
    public int currentBattleStage { get; private set; } = -1;

    public AIBattleStage battleStage => (AIBattleStage)currentBattleStage;
    public bool aiEnabled { get; private set; }
    public bool IsDying => currentState == dyingState && dyingState is not null;

    protected override void OnCreated()
    {
        bipedal = Object.GetBelow<AIBip>(inactive: true)!;
        actionController = Get<BossActionController>()!;
        AddStatesToAI(states);
    }

    public void AddStatesToAI(IEnumerable<GlobalStateData> added)
    {
        foreach (var state in added) state.initStateFromData(this);
    }

    /// <summary>Ways that the loss of a part forces on him: they outlast every stage.</summary>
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

    protected override void OnFrame()
    {
        if (!aiEnabled || GameGlobeData.isGamePaused || isBeaten || !bipedal.characterIsReady || bipedal.isNetworked) return;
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
        if (next is null || IsDying || next != getUpState && ChangeBattleStages()) return;
        (previousState, currentState) = (currentState, next);
        previousState?.End();
        if (currentState == next) next.AwakeState(this);
        if (currentState == next) next.StartState();
    }

    /// <summary>Counted in parts, not in life: that is topped up until the last part has gone.</summary>
    private bool ChangeBattleStages()
    {
        if (currentBattleStage + 1 >= battleStages.Length) return false;
        var stage = battleStages[currentBattleStage + 1];
        if (actionController.PartsLeft > stage.healthThreshhold) return false;
        currentBattleStage++;
        actionController.OnBattleStageChange();
        BossManager.instance.OrNull()?.onBattleStageChange.Invoke(currentBattleStage);
        AddStatesToAI(stage.states);
        AddStatesToAI(habits);
        setState(transitionState);
        return true;
    }

    /// <summary>Somebody has come near.</summary>
    public void SeeEnemy(PlayerBip player) => bipedal.targetPlayer = player;

    /// <summary>A fist or a thing has met him, and its dent is made.</summary>
    public void OnHit(HitWeight weight)
    {
        if (!aiEnabled || isBeaten || IsDying) return;
        bool lies = currentState == fallDownState || currentState == getUpState; // nobody shall miss his last salute
        if (actionController.shouldDie() && !lies) setState(dyingState);
        else currentState?.OnHit(weight);
    }

    public void OnBlock() => currentState?.OnBlock();

    /// <summary>His legs have gone from under him.</summary>
    public void OnStartFallDown()
    {
        for (int i = 0; i <= battleStages.Length && currentState != fallDownState && !IsDying; i++) setState(fallDownState); // a stage that begins now comes first
    }

    /// <summary>The last thing that worked has stopped working.</summary>
    public void OnDeath()
    {
        if (isBeaten) return;
        isBeaten = true;
        actionController.FallApart();
        (GameManager.instance.OrNull() as Component ?? this).After(1, End); // it outlives him

        void End()
        {
            if (this.Exists()) Object.Destroy();
            BossManager.instance.OrNull()?.CallBossDefeat();
        }
    }
}
