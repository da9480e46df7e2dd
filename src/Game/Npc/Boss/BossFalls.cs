namespace LastOrders;

/// <summary>Floored, limp and quiet.</summary>
public sealed record FallDownStateData(float maxFalldownTime) : GlobalStateData
{
    public override void initStateFromData(AIAgent agent) => agent.fallDownState = new FallDownState(this);
}

public sealed class FallDownState(FallDownStateData data) : AgentState<FallDownStateData>(data)
{
    public override void StartState()
    {
        base.StartState();
        body.Walk.Stop();
        ((BossBip)body).GoLimp();
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (currentTimer >= data.maxFalldownTime) agent.setState(agent.getUpState);
    }

    public override void OnHit(HitWeight weight) { }
}

/// <summary>Onto his feet, or as far as he still gets.</summary>
public sealed record GetUpStateData(string fromBack, string fromFront) : GlobalStateData
{
    public override void initStateFromData(AIAgent agent) => agent.getUpState = new GetUpState(this);
}

public sealed class GetUpState(GetUpStateData data) : AgentState<GetUpStateData>(data)
{
    private const float LeastSeconds = 0.5f;

    public override void StartState()
    {
        base.StartState();
        ((BossBip)body).GetUp(data.fromBack, data.fromFront);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (currentTimer >= LeastSeconds && body.currentAnimationOver) agent.setState(agent.combatState);
    }

    public override void End() => ((BossBip)body).Rise();

    public override void OnHit(HitWeight weight) { }
}
