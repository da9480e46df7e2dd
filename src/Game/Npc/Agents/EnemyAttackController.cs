namespace LastOrders;

/// <summary>Makes an agent do one thing at once, whatever he would rather do: for whoever wants to look at it.</summary>
public sealed class EnemyAttackController(AIAgent agent)
{
    /// <summary>Every blow that he will ever know, by name.</summary>
    public IEnumerable<BaseEnemyAttackData> Offense =>
        agent.states.Concat(agent.battleStages.SelectMany(static stage => stage.states)).SelectMany(static state => state.Blows)
            .DistinctBy(static blow => blow.animName);

    /// <summary>His other ways to be, by name.</summary>
    public IEnumerable<(string Name, AgentState State)> States => new (string, AgentState?)[]
    {
        ("idle", agent.idleState), ("taunt", agent.tauntState), ("hurt", agent.damagedState), ("dazed", agent.stunState), ("overheated", agent.overheatState),
        ("caught", agent.blockState), ("next stage", agent.transitionState), ("dying", agent.dyingState),
    }.Where(static one => one.Item2 is not null).Select(static one => (one.Item1, one.Item2!));

    public void Attack(BaseEnemyAttackData blow)
    {
        agent.bipedal.TargetClosestPlayer();
        agent.setState(blow.MakeState());
    }

    public void Enter(AgentState state) => agent.setState(state);

    public void EnterNextStage() => agent.SetBattleStageFromNetwork(agent.currentBattleStage + 1);

    public void Show(FacialStates face) => agent.actionController.SetFacialExpression(face);
}
