namespace LastOrders;

/// <summary>Which slot of the agent a state fills, and by what friends are told what he is about.</summary>
public enum AIStateType { walkIn, idle, transition = 4, stun, combat, blocking, hitStun, dying, taunting = 12, overheat = 19 }

public enum FacialStates { none, idle, agressive, defense, attackWindup, attack, hurt, stun, dead }

/// <summary>Whether somebody's chest follows the player before his feet do; locked, one knows where the blow will go.</summary>
public enum AimState { off, locked, on }

/// <summary>What a state is made from. Content lists them; each puts its state into the slot that belongs to its kind.</summary>
public abstract record GlobalStateData
{
    public FacialStates stateExpressionChange { get; init; }
    public SoundType voiceSoundType { get; init; }
    public SoundType bodySoundType { get; init; }

    /// <summary>A blow that is caught makes him stagger.</summary>
    public bool canBlockReact { get; init; } = true;

    /// <summary>What his chest does meanwhile.</summary>
    public AimState torso { get; init; }

    /// <summary>From how hard a hit on he breaks off what he is doing.</summary>
    public HitWeight interruptedBy { get; init; } = HitWeight.Light;

    /// <summary>The blows that he may strike in this state.</summary>
    public virtual IEnumerable<BaseEnemyAttackData> Blows => [];

    public abstract void initStateFromData(AIAgent agent);
}

/// <summary>One way to behave. The same object is entered again and again. What it has no answer to, <see cref="FallbackState"/> has.</summary>
public abstract class AgentState
{
    public float currentTimer;

    protected AIAgent agent { get; private set; } = null!;
    protected AIActionController actions => agent.actionController;
    protected AIBip body => agent.bipedal;

    public abstract GlobalStateData data { get; }

    /// <summary>As friends are told it.</summary>
    public virtual AIStateType Kind => AIStateType.walkIn;

    /// <summary>He means somebody.</summary>
    public virtual bool IsFight => false;

    public virtual void AwakeState(AIAgent owner) => (agent, currentTimer) = (owner, 0);

    public virtual void StartState()
    {
        actions.SetFacialExpression(data.stateExpressionChange);
        actions.PlaySound(data.voiceSoundType);
        actions.PlayBodySound(data.bodySoundType);
        actions.Aim(data.torso);
    }

    public virtual void UpdateState() => currentTimer += body.Delta;

    /// <summary>The agent already reports the state that follows.</summary>
    public virtual void End() { }

    public virtual void OnHit(HitWeight weight)
    {
        if (weight >= data.interruptedBy) agent.setState(agent.damagedState);
    }

    /// <summary>His blow ended on a raised arm.</summary>
    public virtual void OnBlock()
    {
        if (data.canBlockReact) agent.setState(agent.blockState);
    }

    /// <returns>He has an answer to it; so do the following.</returns>
    public virtual bool OnArriveAtTarget() => false;

    /// <summary>Somebody is shown to him.</summary>
    public virtual bool OnSeeEnemy(PlayerBip player) => false;

    /// <summary>Whom he means lies on the floor.</summary>
    public virtual bool OnDamagePlayer() => false;

    public virtual bool OnLoseSight() => false;
}

/// <summary>A state whose record says more than every other's.</summary>
public abstract class AgentState<T>(T data) : AgentState where T : GlobalStateData
{
    public override T data { get; } = data;
}
