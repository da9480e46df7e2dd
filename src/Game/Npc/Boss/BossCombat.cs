using static LastOrders.DestructibleBodyPartType;

namespace LastOrders;

/// <summary>A blow in two clips, drawn back and struck, and the parts that it needs.</summary>
/// <param name="animName">The blow; its wind-up is called the same with "WindUp" behind.</param>
/// <param name="range">How far from the player it can begin.</param>
public sealed record BossEnemyAttackData(string animName, float range) : BaseEnemyAttackData(animName, range)
{
    /// <summary>Seconds in which one can see, hear and answer it.</summary>
    public float windUpTime { get; init; } = 1.1f;

    /// <summary>An officer says what he is about to do, and what one had better do about it.</summary>
    public AudioClip? warning { get; init; }

    /// <summary>Seconds after the blow in which he stands open.</summary>
    public float windDownTime { get; init; } = 0.5f;

    /// <summary>Seconds before its impact from which on it strikes: whoever charges meets one on his way.</summary>
    public float sweepTime { get; init; } = 0.14f;

    /// <summary>The claw flies on its rope.</summary>
    public bool effectOnAttack { get; init; }

    /// <summary>Units a second with which he stamps on towards the player while he draws back: two at most.</summary>
    public float followSpeed { get; init; }

    /// <summary>Units ahead that he throws himself beyond the clip's own way, until it strikes.</summary>
    public float attackMovement { get; init; }

    /// <summary>Everybody who stands this near to where it lands goes down.</summary>
    public float shakes { get; init; }

    public DestructibleBodyPartType[] requiredBodyParts { get; init; } = [];
    public DestructibleBodyPartType[] requiredBrokenBodyParts { get; init; } = [];

    public override AgentState MakeState() => new BossAttackState(this);
}

public sealed record BossCombatStateData(params BossEnemyAttackData[] attackList) : GlobalStateData
{
    public string standAnimName { get; init; } = "BossStand";
    public string walkingAnimName { get; init; } = "BossWalk";
    public float combatSpeed { get; init; } = 3.4f;

    /// <summary>Seconds from the beginning of one blow to the next.</summary>
    public float minDelayTime { get; init; } = 4.2f;

    /// <inheritdoc cref="minDelayTime"/>
    public float maxDelayTime { get; init; } = 5.6f;

    /// <summary>How often he uses the time between two blows to walk round the player, out of his arms' reach.</summary>
    public float strafeChance { get; init; }

    /// <summary>Blows until he has to cool down; 0 never.</summary>
    public int maxAttacksUntilStun { get; init; }

    public override IEnumerable<BaseEnemyAttackData> Blows => attackList;

    public override void initStateFromData(AIAgent agent) => agent.combatState = new BossCombatState(this);
}

/// <summary>Keeps at the player, circles him, strikes.</summary>
public sealed class BossCombatState(BossCombatStateData data) : AgentState<BossCombatStateData>(data)
{
    private BossActionController machine => (BossActionController)actions;

    private const float Circle = 5.3f, Least = 0.7f, Most = 1.4f;  // units from the player; radians round him
    private const float Strides = 5.2f;                            // units a second at least, on that way
    private const float LeastSeconds = 0.9f, TurnsBack = 0.2f;
    private const float StepsUp = 2;                               // seconds beyond his time, for a blow that he has to be nearer for
    private const float Retreats = 4, Bored = 8; // units after the loss of a part; seconds without a blow

    private readonly int sense = Chance.Of(0.5f) ? 1 : -1; // always the same way round, or he would come back to where he was
    private bool isRetreating;

    private Vector3? goal;

    public override void StartState()
    {
        body.TargetClosestPlayer();
        if (!agent.hasTaunted && agent.tauntState is { } taunt) agent.setState(taunt);
        else if (data.maxAttacksUntilStun > 0
            && agent.attacksWithoutStun >= data.maxAttacksUntilStun - (machine[DestructibleBodyPartType.body].isBroken ? 1 : 0))
        {
            agent.attacksWithoutStun = 0;
            agent.setState(agent.overheatState);
        }
        else
        {
            base.StartState();
            body.Play(data.standAnimName);
            isRetreating = machine.TakesStepBack;
            if (isRetreating && body.targetPlayer.OrNull() is { } foe)
                goal = body.Walk.Place + MathLib.Direction((body.Walk.Place - foe.getPlayerHeadPosition()) with { Y = 0 }) * Retreats;
            else goal = machine.GetsAbout && Chance.Of(data.strafeChance) ? getNewDestination() : null;
            if (goal is not null) agent.readyAt = MathF.Max(agent.readyAt, Time.Now + LeastSeconds + TurnsBack);
        }
    }

    private Vector3? getNewDestination()
    {
        if (body.targetPlayer.OrNull()?.getPlayerHeadPosition() is not { } player) return null;
        float turn = Chance.Range(Least, Most) * sense;
        return player + Vector3.Transform(MathLib.Direction((body.Walk.Place - player) with { Y = 0 }), Yaw.Turn(turn)) * Circle;
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (body.targetPlayer.OrNull() is not { isFallDown: false } player)
        {
            if (!agent.hasGloated && body.targetPlayer.Exists() && agent.tauntState is { } taunt)
            {
                agent.hasGloated = true;
                agent.setState(taunt);
                return;
            }
            body.Walk.Stop();
            body.Play(data.standAnimName);
            body.TargetClosestPlayer();
            return;
        }
        if (currentTimer > Bored)
        {
            currentTimer = 0;
            actions.PlaySound(SoundType.idleDialogue);
        }
        if (goal is { } place && (isRetreating ? currentTimer < LeastSeconds : Time.Now < agent.readyAt - TurnsBack)
            && !body.Walk.To(place, data.walkingAnimName, MathF.Max(data.combatSpeed, Strides) * Haste, looksAt: true)) return;
        goal = null;
        float distance = body.DistanceTo(player);
        var possible = body.Sees(player) ? Array.FindAll(data.attackList, blow => actions.CanDoAttack(blow, distance)) : [];
        if (possible.Length == 0 || StepsNearer(possible, distance))
        {
            body.Walk.To(player.getPlayerHeadPosition(), data.walkingAnimName, data.combatSpeed * Haste);
            return;
        }
        body.Walk.Stop();
        body.Walk.FaceTarget();
        body.Play(data.standAnimName);
        if (Time.Now < agent.readyAt || !body.Walk.IsFacingTarget && !machine.torsoControl.playerInSights) return;
        agent.readyAt = Time.Now + Chance.Range(data.minDelayTime, data.maxDelayTime);
        machine.lastBlow = Another(possible);
        agent.setState(machine.lastBlow.MakeState());
    }

    /// <summary>From here he could only do the same again, and nearer he knows another.</summary>
    private bool StepsNearer(BossEnemyAttackData[] possible, float distance) => Time.Now < agent.readyAt + StepsUp
        && Array.TrueForAll(possible, IsLast)
        && Array.Exists(data.attackList, blow => blow.range < distance && !IsLast(blow) && actions.CanDoAttack(blow, blow.range));

    private bool IsLast(BossEnemyAttackData blow) => blow.animName == machine.lastBlow?.animName;

    /// <summary>Never the same twice running while he has a choice.</summary>
    private BossEnemyAttackData Another(BossEnemyAttackData[] possible)
    {
        var others = Array.FindAll(possible, blow => !IsLast(blow));
        return Chance.Pick(others.Length > 0 ? others : possible);
    }

    /// <summary>Without a siren nobody makes way for him, and on dented legs he limps.</summary>
    private float Haste => (machine[siren].isBroken ? 0.8f : 1) * (machine[legs] is { isBroken: false, currentDamageLevel: > 0 } ? 0.75f : 1);

    public override void OnBlock() => agent.setState(agent.blockState);
}

/// <summary>Made anew for each blow: drawn back, struck, and the moment after it that belongs to the player.</summary>
public sealed class BossAttackState(BossEnemyAttackData data) : AgentState<BossEnemyAttackData>(data)
{
    public enum Substate { windUp, attacking, windDown }

    private BossActionController machine => (BossActionController)actions;

    public Substate substate { get; private set; }

    private const float MostSteps = 2, Near = 3.4f; // units: on the way to a player while he draws back, and from him
    private float stepped;

    /// <summary>Share of the wind-up in which he turns after the player: then one can step aside. Without eyes it is less.</summary>
    private float Follows => 0.75f - (machine[head].isBroken ? 0.2f : 0) - (machine[camera].isBroken ? 0.2f : 0);

    public override void StartState()
    {
        base.StartState();
        agent.attacksWithoutStun++;
        body.Walk.Stop();
        actions.OnAttackAnticipation(data.windUpTime);
        body.PlayFor(data.animName + "WindUp", data.windUpTime);
        if (data.warning is { } words) actions.soundsController!.Say(words);
        actions.Aim(AimState.on);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        switch (substate)
        {
            case Substate.windUp:
                if (currentTimer < data.windUpTime * Follows) body.Walk.FaceTarget();
                else actions.Aim(AimState.locked);
                StampOn();
                if (data.effectOnAttack) machine.AimClaw(currentTimer / data.windUpTime);
                if (currentTimer < data.windUpTime) break;
                substate = Substate.attacking;
                actions.SetFacialExpression(FacialStates.attack);
                body.Blow.Start(data);
                if (data.effectOnAttack) machine.hook.StartHook();
                break;
            case Substate.attacking:
                body.Blow.Check();
                if (data.attackMovement > 0 && body.Blow.SecondsLeft > 0)
                    body.agent!.Move(body.animator!.Object.Forward * (data.attackMovement / Movements.All[data.animName].ImpactSeconds * body.Delta));
                if (agent.currentState == this && body.currentAnimationOver) (substate, currentTimer) = (Substate.windDown, 0);
                break;
            default:
                if (data.effectOnAttack) machine.AimClaw(1 - currentTimer / data.windDownTime);
                if (currentTimer >= data.windDownTime) agent.setState(agent.combatState);
                break;
        }
    }

    private void StampOn()
    {
        if (data.followSpeed <= 0 || stepped >= MostSteps || body.targetPlayer.OrNull() is not { } player || body.DistanceTo(player) < Near) return;
        float step = data.followSpeed * body.Delta;
        stepped += step;
        body.agent!.Move(body.animator!.Object.Forward * step);
    }

    public override void End()
    {
        body.Blow.End();
        if (data.effectOnAttack)
        {
            machine.hook.EndHook();
            machine.AimClaw(0);
        }
        actions.OnAttackEnd();
    }

    /// <summary>A swing or a chair into the wind-up breaks it off and leaves him dazed; a blow that flies is too heavy to be stopped.</summary>
    public override void OnHit(HitWeight weight)
    {
        if (substate == Substate.attacking || weight < data.interruptedBy) return;
        agent.stunned = substate == Substate.windUp;
        base.OnHit(weight);
    }

    public override void OnBlock()
    {
        if (data.canReactBlock) agent.setState(agent.blockState);
    }
}
