namespace LastOrders;

/// <summary>Which slot of the agent a state fills that is nothing but one movement for some seconds.</summary>
public enum AIStateType { transition = 4, stun = 5, blocking = 7, dying = 9, overheat = 19 }

public enum FacialStates { none, idle, agressive, defense, attackWindup, attack, hurt, stun, dead }

/// <summary>What a state is made from. Content lists them; each puts its state into the slot that belongs to its kind.</summary>
public abstract record GlobalStateData
{
    public FacialStates stateExpressionChange { get; init; }
    public SoundType voiceSoundType { get; init; }
    public SoundType bodySoundType { get; init; }

    /// <summary>A blow that is caught makes him stagger.</summary>
    public bool canBlockReact { get; init; } = true;

    /// <summary>What his chest does meanwhile.</summary>
    public BossAimTorso.State torso { get; init; }

    /// <summary>From how hard a hit on he breaks off what he is doing.</summary>
    public HitWeight interruptedBy { get; init; } = HitWeight.Light;

    public abstract void initStateFromData(AIAgent agent);
}

/// <summary>One way to behave. The same object is entered again and again.</summary>
public abstract class AgentState
{
    public float currentTimer;

    protected AIAgent agent { get; private set; } = null!;
    protected BossActionController actions => agent.actionController;
    protected AIBip body => agent.bipedal;

    public abstract GlobalStateData data { get; }

    public virtual void AwakeState(AIAgent owner) => (agent, currentTimer) = (owner, 0);

    public virtual void StartState()
    {
        actions.SetFacialExpression(data.stateExpressionChange);
        actions.PlaySound(data.voiceSoundType);
        actions.PlayBodySound(data.bodySoundType);
        actions.torsoControl.SetAimingEnabled(data.torso);
    }

    public virtual void UpdateState() => currentTimer += Time.Delta;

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
}

/// <summary>A state whose record says more than every other's.</summary>
public abstract class AgentState<T>(T data) : AgentState where T : GlobalStateData
{
    public override T data { get; } = data;
}
