namespace LastOrders;

/// <summary>Comes in, or back, to where he belongs.</summary>
public sealed record WalkInStateData(string animName, float walkInSpeed) : GlobalStateData
{
    /// <summary>Units that he comes before he stops for anybody: a doorway is no place for a fight.</summary>
    public float comesOut { get; init; }

    public override void initStateFromData(AIAgent agent) => agent.walkInState = new WalkInState(this);
}

public sealed class WalkInState(WalkInStateData data) : AgentState<WalkInStateData>(data)
{
    private const float Meets = 5; // units: he passes nobody without a word, and then strikes from behind

    private Vector3 start;

    public override AIStateType Kind => AIStateType.walkIn;

    public override void StartState()
    {
        base.StartState();
        start = body.Walk.Place;
    }

    public override void UpdateState()
    {
        base.UpdateState();
        // if something stands in his way, the fight comes to him
        body.Walk.SeekTarget(agent.hangOutTransform.OrNull()?.Position ?? body.Walk.Place, data.animName, data.walkInSpeed);
        if (agent.currentState != this || body.targetPlayer.OrNull() is not { } player || body.DistanceTo(player) > Meets) return;
        if (Vector3.Distance(start, body.Walk.Place) >= data.comesOut) agent.setState(agent.combatState);
    }
}

/// <summary>Has his say first.</summary>
/// <param name="animName">Without one he threatens as his <see cref="EnemyGeneralData"/> says.</param>
public sealed record TauntStateData(string? animName = null) : GlobalStateData
{
    public override void initStateFromData(AIAgent agent) => agent.tauntState = new TauntState(this);
}

public sealed class TauntState(TauntStateData data) : AgentState<TauntStateData>(data)
{
    private const float FirstBlow = 4.5f; // seconds from his first word: time to turn round and put the guard up

    public override AIStateType Kind => AIStateType.taunting;
    public override bool IsFight => true;

    public override void StartState()
    {
        base.StartState();
        agent.hasTaunted = true;
        agent.readyAt = Time.Now + FirstBlow;
        body.Walk.Stop();
        body.Play(data.animName ?? agent.enemyData.threateningAnim);
        actions.OnSingleActionState(Kind, 0);
    }

    public override void UpdateState()
    {
        body.Walk.FaceTarget();
        if (body.currentAnimationOver) agent.setState(agent.combatState);
    }

    public override void End() => actions.OnSingleActionEnd(Kind);
}

/// <summary>Struck: he staggers until he stands again. Further hits cost him what they cost, but no time.</summary>
/// <param name="animName">Empty for whoever reels by himself.</param>
public sealed record HurtStateData(string animName, float maxDamageTime) : GlobalStateData
{
    /// <summary>So many hits in a row, and he pulls himself together.</summary>
    public int takes { get; init; } = int.MaxValue;

    public override void initStateFromData(AIAgent agent) => agent.damagedState = new HurtState(this);
}

public sealed class HurtState(HurtStateData data) : AgentState<HurtStateData>(data)
{
    public override AIStateType Kind => AIStateType.hitStun;
    public override bool IsFight => true;

    private int taken;

    public override void StartState()
    {
        base.StartState();
        taken = 1;
        body.Walk.Stop();
        if (data.animName != "") body.Play(data.animName, restart: true);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (!body.IsReeling(currentTimer, data.maxDamageTime)) agent.setState(agent.stunned ? agent.stunState : agent.combatState);
    }

    public override void OnHit(HitWeight weight)
    {
        if (++taken < data.takes || body.isFallDown) return;
        body.endHurt();
        agent.setState(agent.combatState);
    }
}

/// <summary>One movement for some seconds: a caught blow, a daze, overheating, the change between two stages, death.</summary>
/// <param name="time">0 lasts as long as the clip.</param>
public sealed record SingleActionStateData(AIStateType stateType, string animName, float time = 0) : GlobalStateData
{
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

    public override AIStateType Kind => data.stateType;
    public override bool IsFight => true;

    private bool IsDaze => data.stateType is AIStateType.stun or AIStateType.overheat;
    private Vector3? refuge;
    private float lasts; // seconds, as his face shows them

    public override void StartState()
    {
        base.StartState();
        (agent.stunned, agent.currentStunCycleHits) = (false, 0);
        body.Walk.Stop();
        refuge = data.reelAnimName != "" && body.targetPlayer.OrNull() is { } player && body.DistanceTo(player) < Room
            ? AwayFrom(player.getPlayerHeadPosition()) : null;
        lasts = data.time + (refuge is null ? 0 : ReelSeconds);
        actions.OnSingleActionState(data.stateType, lasts);
        if (refuge is null) body.Play(data.animName, restart: true);
    }

    private Vector3 AwayFrom(Vector3 head) => head + MathLib.Direction((body.Walk.Place - head) with { Y = 0 }) * Room;

    public override void UpdateState()
    {
        base.UpdateState();
        if (refuge is { } place)
        {
            if (currentTimer < ReelSeconds && !body.Walk.To(place, data.reelAnimName, ReelSpeed, looksAt: true)) return;
            refuge = null;
            body.Walk.Stop();
            body.Play(data.animName, restart: true);
        }
        if (data.time > 0 ? currentTimer < lasts : !body.currentAnimationOver) return;
        if (data.stateType == AIStateType.dying) agent.OnDeath();
        else agent.setState(agent.combatState);
    }

    public override void End() => actions.OnSingleActionEnd(data.stateType);

    public override void OnHit(HitWeight weight)
    {
        if (IsDaze && ++agent.currentStunCycleHits > agent.maxStunCycleHits) agent.setState(agent.transitionState);
    }
}

/// <summary>Several movements one after the other. Nothing interrupts them, and no hit costs him anything.</summary>
public sealed record ActionSequenceStateData(AIStateType stateType, params string[] animNames) : GlobalStateData
{
    public override void initStateFromData(AIAgent agent)
    {
        var state = new ActionSequenceState(this);
        switch (stateType)
        {
            case AIStateType.stun: agent.stunState = state; break;
            case AIStateType.transition: agent.transitionState = state; break;
            case AIStateType.blocking: agent.blockState = state; break;
            case AIStateType.dying: agent.dyingState = state; break;
            default: throw new ArgumentException($"Nobody does several things in a row while he is {stateType}.");
        }
    }
}

public sealed class ActionSequenceState(ActionSequenceStateData data) : AgentState<ActionSequenceStateData>(data)
{
    private int next;

    public override AIStateType Kind => data.stateType;
    public override bool IsFight => true;

    public override void StartState()
    {
        base.StartState();
        (agent.stunned, next) = (false, 0);
        body.Walk.Stop();
        actions.OnSingleActionState(data.stateType, 0);
        GoOn();
    }

    private void GoOn() => body.Play(data.animNames[next++], restart: true);

    public override void UpdateState()
    {
        if (!body.currentAnimationOver) return;
        if (next < data.animNames.Length) GoOn();
        else if (data.stateType == AIStateType.dying) agent.OnDeath();
        else agent.setState(agent.combatState);
    }

    public override void End() => actions.OnSingleActionEnd(data.stateType);
    public override void OnHit(HitWeight weight) { }
    public override void OnBlock() { }
}
