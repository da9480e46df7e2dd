namespace LastOrders;

/// <summary>At his post: has a word now and then, and an eye on what he looks after.</summary>
public sealed record IdleStateData : GlobalStateData
{
    /// <summary>Units within which he sees who takes something, and seconds in which it may be put back.</summary>
    public float sees { get; init; } = 15;

    /// <inheritdoc cref="sees"/>
    public float lets { get; init; } = 3;

    /// <summary>What he says to that, and to whoever thinks better of it.</summary>
    public AudioClip? warning { get; init; }

    /// <inheritdoc cref="warning"/>
    public AudioClip? thanks { get; init; }

    public override void initStateFromData(AIAgent agent) => agent.idleState = new IdleState(this);
}

public sealed class IdleState(IdleStateData data) : AgentState<IdleStateData>(data)
{
    private const float Least = 20, Most = 40;      // seconds from one word to the next
    private const float Strays = 2, Company = 9;    // units: from his place, and near enough to keep him awake
    private const float Settles = 2;                // seconds

    private float nextWord;
    private (PlayerBip Who, GrabbableEntity What, float Since)? thief;

    public override AIStateType Kind => AIStateType.idle;

    public override void StartState()
    {
        base.StartState();
        (thief, agent.hasTaunted, body.targetPlayer, nextWord) = (null, false, null, Time.Now + Chance.Range(Least, Most));
        body.Walk.Stop();
        body.Play(agent.enemyData.idleAnim);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (agent.hangOutTransform.OrNull() is { } post)
        {
            if (agent.canMove && ((body.Walk.Place - post.Position) with { Y = 0 }).Length() > Strays)
            {
                agent.setState(agent.walkInState);
                return;
            }
            body.Walk.Face(body.Walk.Place + post.Forward);
        }
        if (Time.Now > nextWord)
        {
            nextWord = Time.Now + Chance.Range(Least, Most);
            actions.PlaySound(SoundType.idleDialogue);
        }
        if (body.Parking.IsAwake && currentTimer > Settles && agent.canMove && !HasCompany()) body.Parking.Park();
        Watch();
    }

    private bool HasCompany() => GameManager.instance.OrNull()?.players.Exists(player => player.Exists() && body.DistanceTo(player) < Company) == true;

    /// <summary>Whoever puts it back in time is let off.</summary>
    private void Watch()
    {
        if (thief is { } caught)
        {
            if (!caught.Who.Exists() || HolderOf(caught.What) != caught.Who)
            {
                thief = null;
                Say(data.thanks);
            }
            else if (Time.Now > caught.Since + data.lets) agent.SeeEnemy(caught.Who);
            return;
        }
        foreach (var thing in agent.guards)
            if (thing.OrNull()?.Get<GrabbableEntity>() is { } kept && HolderOf(kept) is { } player && body.DistanceTo(player) < data.sees && body.Sees(player))
            {
                thief = (player, kept, Time.Now);
                Say(data.warning);
                return;
            }
    }

    private void Say(AudioClip? words)
    {
        if (words is not null) actions.soundsController.OrNull()?.Say(words);
    }

    private static PlayerBip? HolderOf(GrabbableEntity thing) => thing.Exists() ? thing.GetCurrentEntityGrabber().OrNull()?.playerBip.OrNull() : null;

    /// <summary>The first one he is shown is whom he fights.</summary>
    public override bool OnSeeEnemy(PlayerBip player)
    {
        body.WakeUp();
        agent.setState(agent.combatState);
        return true;
    }

    public override bool OnDamagePlayer() => true;
    public override bool OnLoseSight() => true;
}

/// <summary>That was the last he could bear: he falls, and gets up to run.</summary>
public sealed record KnockDownStateData : GlobalStateData
{
    public override void initStateFromData(AIAgent agent) => agent.knockDownState = new KnockDownState(this);
}

public sealed class KnockDownState(KnockDownStateData data) : AgentState<KnockDownStateData>(data)
{
    private const float Lies = 1; // seconds at least

    public override AIStateType Kind => AIStateType.hitStun;

    public override void StartState()
    {
        base.StartState();
        body.Walk.Stop();
        body.FallDown();
    }

    public override void UpdateState()
    {
        base.UpdateState();
        if (currentTimer > Lies && body.IsSteady) agent.setState(agent.runAwayState);
    }

    public override void OnHit(HitWeight weight) { }
}

/// <summary>Out by the exit, and gone.</summary>
public sealed record RunAwayStateData : GlobalStateData
{
    public override void initStateFromData(AIAgent agent) => agent.runAwayState = new RunAwayState(this);
}

public sealed class RunAwayState(RunAwayStateData data) : AgentState<RunAwayStateData>(data)
{
    private const float Longest = 30; // seconds

    public override void UpdateState()
    {
        base.UpdateState();
        if (currentTimer > Longest) OnArriveAtTarget();
        else if (!body.IsSteady) body.Walk.Stop();
        else if (GameManager.instance.OrNull()?.outTheBarPos.OrNull() is { } exit)
            body.Walk.SeekTarget(exit.Position, agent.enemyData.runAnimation, agent.enemyData.runSpeed);
        else if (body.targetPlayer.OrNull() is { } player)
            body.Walk.RunAway(player.getPlayerHeadPosition(), agent.enemyData.runAnimation, agent.enemyData.runSpeed);
    }

    public override bool OnArriveAtTarget()
    {
        agent.Object.Root.Destroy();
        return true;
    }

    public override void OnHit(HitWeight weight) { }
}
