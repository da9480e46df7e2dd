namespace LastOrders;

/// <summary>A fight as a list of chances. Whatever its numbers are, one can see each blow coming, and answer it.</summary>
public sealed record CombatStateData(params BaseEnemyAttackData[] attackList) : GlobalStateData
{
    /// <summary>Chances of what he does next, as weights.</summary>
    public int waitChance { get; init; } = 30;

    /// <inheritdoc cref="waitChance"/>
    public int strafeChance { get; init; } = 30;

    /// <inheritdoc cref="waitChance"/>
    public int attackChance { get; init; } = 40;

    /// <summary>So many rounds without a blow, and then one is due.</summary>
    public int maxCyclesWithoutAttack { get; init; } = 3;

    /// <summary>Seconds that a round lasts.</summary>
    public float minDelayTime { get; init; } = 0.7f;

    /// <inheritdoc cref="minDelayTime"/>
    public float maxDelayTime { get; init; } = 1.4f;

    /// <summary>Seconds from one blow to the next.</summary>
    public (float Least, float Most) between { get; init; } = (2.5f, 4);

    /// <summary>Units from the player that he keeps.</summary>
    public float idealRange { get; init; } = 3;

    /// <summary>Units a second.</summary>
    public float combatSpeed { get; init; } = 3.5f;

    /// <summary>While he waits he may have his arms before his face, so often.</summary>
    public bool canBlock { get; init; }

    /// <inheritdoc cref="canBlock"/>
    public float blockChance { get; init; } = 0.7f;

    /// <summary>Whoever comes too near makes him slip aside or step back.</summary>
    public bool evades { get; init; }

    /// <summary>Units, and units a second, of a dodge and a step back.</summary>
    public float backStepDistance { get; init; } = 2.4f;

    /// <inheritdoc cref="backStepDistance"/>
    public float backStepSpeed { get; init; } = 6;

    public override IEnumerable<BaseEnemyAttackData> Blows => attackList;

    public override void initStateFromData(AIAgent agent) => agent.combatState = new CombatState(this);
}

/// <summary>Waits, circles, evades and strikes, with his eyes on one player.</summary>
public sealed class CombatState(CombatStateData data) : AgentState<CombatStateData>(data)
{
    public enum Substate { waiting, movingToPosition, strafing, dodging, backStepping }

    private const float TooNear = 0.7f;             // of the distance that he keeps
    private const float Circles = 0.35f;            // radians ahead of him, round the player
    private const float LooksRound = 3, Blink = 0.6f; // seconds

    private int cyclesSinceAttack;
    private float waitTime, circling, lostAt, restsUntil;
    private Vector3 lastSeen;

    public Substate substate { get; private set; }

    public override AIStateType Kind => AIStateType.combat;
    public override bool IsFight => true;

    public override void StartState()
    {
        if (!body.targetPlayer.Exists()) body.TargetClosestPlayer();
        if (!agent.hasTaunted && agent.tauntState is { } taunt)
        {
            agent.setState(taunt);
            return;
        }
        base.StartState();
        lostAt = 0;
        bool wasStruck = agent.previousState == agent.damagedState;
        ChangeSubstate(wasStruck && data.evades ? Substate.backStepping : Substate.waiting, wasStruck && data.canBlock);
    }

    /// <param name="forceBlock">His arms go up for sure.</param>
    private void ChangeSubstate(Substate next, bool forceBlock = false)
    {
        (substate, currentTimer, waitTime) = (next, 0, Chance.Range(data.minDelayTime, data.maxDelayTime));
        body.blocking = next == Substate.waiting && data.canBlock && (forceBlock || Chance.Of(data.blockChance));
        cyclesSinceAttack++;
        if (next == Substate.strafing) circling = Chance.Of(0.5f) ? Circles : -Circles;
        bool toTheLeft = Chance.Of(0.5f);
        string[] clips = agent.enemyData.dodges;
        if (next == Substate.dodging)
            body.Walk.Dash(new(toTheLeft ? -data.backStepDistance : data.backStepDistance, 0), data.backStepSpeed, clips[toTheLeft ? 0 : 1]);
        else if (next == Substate.backStepping) body.Walk.Dash(new(0, -data.backStepDistance), data.backStepSpeed, clips[2]);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (body.targetPlayer.OrNull() is not { isFallDown: false } player)
        {
            agent.OnDamagePlayer();
            return;
        }
        if (body.Sees(player)) (lostAt, lastSeen) = (0, player.getPlayerHeadPosition());
        else if (lostAt == 0) lostAt = Time.Now;
        if (lostAt > 0 && Time.Now > lostAt + Blink)
        {
            Search();
            return;
        }
        if (body.Walk.IsDashing || substate is Substate.dodging or Substate.backStepping)
        {
            body.Walk.FaceTarget();
            body.Walk.GoOnDashing();
            return;
        }
        float distance = body.DistanceTo(player);
        var blow = actions.GetAttackForDistance(distance, data.attackList);
        float wanted = substate == Substate.movingToPosition ? data.attackList.Max(static one => one.range) - 0.4f : data.idealRange;
        body.Walk.MantainDistanceFrom(player, wanted, data.combatSpeed, substate == Substate.strafing ? circling : 0);
        body.Steps.Step(body.blocking);
        if (data.evades && distance < data.idealRange * TooNear && Time.Now > restsUntil) Evade();
        else if (substate == Substate.movingToPosition && blow is not null && Strikes(player)) StartAttack(blow);
        else if (currentTimer > waitTime) GetNewSubstate(player, blow);
    }

    private void Evade()
    {
        restsUntil = Time.Now + Chance.Range(0.8f, 2f);
        ChangeSubstate(Chance.Of(0.5f) ? Substate.dodging : Substate.backStepping);
    }

    private void GetNewSubstate(PlayerBip player, BaseEnemyAttackData? blow)
    {
        bool isDue = cyclesSinceAttack > data.maxCyclesWithoutAttack && Time.Now >= agent.readyAt;
        int drawn = Chance.Range(0, data.waitChance + data.strafeChance + data.attackChance);
        if (!isDue && drawn < data.waitChance) ChangeSubstate(Substate.waiting);
        else if (!isDue && drawn < data.waitChance + data.strafeChance) ChangeSubstate(Substate.strafing);
        else if (blow is not null && Strikes(player)) StartAttack(blow);
        else ChangeSubstate(Time.Now >= agent.readyAt ? Substate.movingToPosition : Substate.waiting);
    }

    /// <summary>Not before it is time, nor into somebody else's blow.</summary>
    private bool Strikes(PlayerBip player) => Time.Now >= agent.readyAt && player.turns.IsOpen && body.Walk.IsFacingTarget;

    private void StartAttack(BaseEnemyAttackData blow)
    {
        cyclesSinceAttack = 0;
        agent.readyAt = Time.Now + Chance.Range(data.between.Least, data.between.Most);
        agent.setState(blow.MakeState());
    }

    /// <summary>Goes to where he last saw him, looks round, and goes home.</summary>
    private void Search()
    {
        bool isThere = body.Walk.To(lastSeen, agent.enemyData.walkInAnimation, agent.enemyData.walkInSpeed) || body.Walk.IsStuck;
        if (!isThere) currentTimer = 0;
        else
        {
            body.Walk.Stop();
            body.Steps.Step(guards: false);
            body.Walk.Face(body.Walk.Place + Vector3.Transform(body.animator!.Object.Forward, Yaw.Turn(1)));
            if (currentTimer > LooksRound) agent.OnLoseSight();
        }
    }

    /// <summary>His dodge is over.</summary>
    public override bool OnArriveAtTarget()
    {
        ChangeSubstate(Substate.waiting);
        return true;
    }

    public override void End() => body.blocking = false;
}

/// <summary>Made anew for each blow.</summary>
public sealed class AttackState(BaseEnemyAttackData data) : AgentState<BaseEnemyAttackData>(data)
{
    private const float Back = 3, BackSpeed = 6; // units, units a second

    private bool isOver;

    public override AIStateType Kind => AIStateType.combat;
    public override bool IsFight => true;

    public override void StartState()
    {
        base.StartState();
        body.Walk.Stop();
        body.targetPlayer.OrNull()?.turns.Take(null);
        actions.PlaySound(SoundType.attackDialogue);
        body.Blow.Start(data);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (isOver)
        {
            body.Walk.GoOnDashing();
            return;
        }
        body.Blow.Check();
        if (agent.currentState != this || !body.currentAnimationOver) return;
        body.Blow.End();
        isOver = true;
        if (data.stepsBack) body.Walk.Dash(new(0, -Back), BackSpeed, agent.enemyData.dodges[2]);
        else agent.setState(agent.combatState);
    }

    public override bool OnArriveAtTarget()
    {
        agent.setState(agent.combatState);
        return true;
    }

    public override void End() => body.Blow.End();

    public override void OnBlock()
    {
        if (data.canReactBlock) agent.setState(agent.blockState ?? agent.combatState);
    }
}
