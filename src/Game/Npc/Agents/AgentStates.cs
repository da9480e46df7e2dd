namespace LastOrders;

/// <summary>Comes in to where the fight shall be.</summary>
public sealed record WalkInStateData(string animName, float walkInSpeed) : GlobalStateData
{
    public override void initStateFromData(AIAgent agent) => agent.walkInState = new WalkInState(this);
}

public sealed class WalkInState(WalkInStateData data) : AgentState<WalkInStateData>(data)
{
    private const float Patience = 12; // seconds: if something stands in his way, the fight comes to him
    private const float Meets = 5;     // units: he passes nobody without a word, and then strikes from behind

    public override void UpdateState()
    {
        base.UpdateState();
        bool isThere = body.Walk.To(BossManager.instance.OrNull()?.bossInitialWalkPos.OrNull()?.Position ?? body.Walk.Place, data.animName, data.walkInSpeed);
        bool meets = body.targetPlayer.OrNull() is { } player && body.DistanceTo(player) < Meets;
        if (isThere || meets || currentTimer > Patience) agent.setState(agent.combatState);
    }
}

/// <summary>Has his say first.</summary>
public sealed record TauntStateData(string animName) : GlobalStateData
{
    public override void initStateFromData(AIAgent agent) => agent.tauntState = new TauntState(this);
}

public sealed class TauntState(TauntStateData data) : AgentState<TauntStateData>(data)
{
    private const float FirstBlow = 4.5f; // seconds from his first word: time to turn round and put the guard up

    public override void StartState()
    {
        base.StartState();
        agent.hasTaunted = true;
        agent.readyAt = Time.Now + FirstBlow;
        body.Walk.Stop();
        body.Play(data.animName);
    }

    public override void UpdateState()
    {
        body.Walk.FaceTarget();
        if (body.currentAnimationOver) agent.setState(agent.combatState);
    }
}

/// <summary>Struck: he staggers for a moment. Further hits cost him parts, but no time.</summary>
public sealed record HurtStateData(string animName, float maxDamageTime) : GlobalStateData
{
    public override void initStateFromData(AIAgent agent) => agent.damagedState = new HurtState(this);
}

public sealed class HurtState(HurtStateData data) : AgentState<HurtStateData>(data)
{
    public override void StartState()
    {
        base.StartState();
        body.Walk.Stop();
        body.Play(data.animName, restart: true);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (currentTimer >= data.maxDamageTime) agent.setState(agent.stunned ? agent.stunState : agent.combatState);
    }

    public override void OnHit(HitWeight weight) { }
}

/// <summary>One movement for some seconds: a caught blow, a daze, overheating, the change between two stages, death.</summary>
/// <param name="time">0 lasts as long as the clip.</param>
public sealed record SingleActionStateData(AIStateType stateType, string animName, float time = 0) : GlobalStateData
{
    /// <summary>Played before it: from the floor he gets up first.</summary>
    public string windUpAnimName { get; init; } = "";

    /// <summary>How he walks out of the player's face before: bent over he would fill the whole view.</summary>
    public string reelAnimName { get; init; } = "";

    public override void initStateFromData(AIAgent agent)
    {
        var state = new SingleActionState(this);
        switch (stateType)
        {
            case AIStateType.stun: agent.stunState = state; break;
            case AIStateType.overheat: agent.overheatState = state; break;
            case AIStateType.transition: agent.transitionState = state; break;
            case AIStateType.blocking: agent.blockState = state; break;
            case AIStateType.dying: agent.dyingState = state; break;
        }
    }
}

public sealed class SingleActionState(SingleActionStateData data) : AgentState<SingleActionStateData>(data)
{
    private const float Room = 4.4f, ReelSpeed = 5, ReelSeconds = 0.8f; // units from the player's head

    private bool IsDaze => data.stateType is AIStateType.stun or AIStateType.overheat;
    private bool isPrepared;
    private Vector3? refuge;

    public override void StartState()
    {
        base.StartState();
        (isPrepared, agent.stunned, agent.currentStunCycleHits) = (data.windUpAnimName == "", false, 0);
        body.Walk.Stop();
        actions.OnSingleActionState(data.stateType);
        refuge = data.reelAnimName != "" && body.targetPlayer.OrNull() is { } player && body.DistanceTo(player) < Room ? AwayFrom(player.getPlayerHeadPosition()) : null;
        if (refuge is null) body.Play(isPrepared ? data.animName : data.windUpAnimName, restart: true);
    }

    private Vector3 AwayFrom(Vector3 head) => head + MathLib.Direction((body.Walk.Place - head) with { Y = 0 }) * Room;

    public override void UpdateState()
    {
        if (refuge is { } place)
        {
            currentTimer += Time.Delta;
            if (currentTimer < ReelSeconds && !body.Walk.To(place, data.reelAnimName, ReelSpeed, looksAt: true)) return;
            (refuge, currentTimer) = (null, 0);
            body.Walk.Stop();
            body.Play(data.animName, restart: true);
        }
        if (!isPrepared)
        {
            if (!body.currentAnimationOver) return;
            isPrepared = true;
            body.Play(data.animName, restart: true);
            return;
        }
        base.UpdateState();
        if (data.time > 0 ? currentTimer < data.time : !body.currentAnimationOver) return;
        if (data.stateType == AIStateType.dying) agent.OnDeath();
        else agent.setState(agent.combatState);
    }

    public override void End() => actions.OnSingleActionEnd(data.stateType);

    public override void OnHit(HitWeight weight)
    {
        if (IsDaze && ++agent.currentStunCycleHits > agent.maxStunCycleHits) agent.setState(agent.transitionState);
    }
}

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
        body.GoLimp();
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
        body.GetUp(data.fromBack, data.fromFront);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (currentTimer >= LeastSeconds && body.currentAnimationOver) agent.setState(agent.combatState);
    }

    public override void End() => body.Rise();

    public override void OnHit(HitWeight weight) { }
}
