namespace LastOrders;

/// <summary>Answers what the current state leaves open: he has arrived, was thrown back, has floored somebody, or sees nobody any more.</summary>
public sealed class FallbackState(AIAgent agent)
{
    /// <summary>On to the fight if he means somebody, else back to what he does all day.</summary>
    public void OnArriveAtTarget() => agent.setState(agent.bipedal.targetPlayer.Exists() || agent.idleState is null ? agent.combatState : agent.idleState);

    /// <summary>He turns to where it came from, and reels; or that was the last he could bear.</summary>
    public void OnKnockbackStart(Vector3 from)
    {
        agent.bipedal.Walk.Stop();
        if (!agent.bipedal.isFallDown) agent.bipedal.setDirectionWithTargetPosition(from);
        agent.setState(agent.actionController.shouldDie() ? agent.dyingState ?? agent.knockDownState : agent.damagedState);
    }

    /// <summary>He has struck the player, and that is enough for him: he goes back to his place.</summary>
    public void OnDamagePlayer() => GoHome();

    public void OnLoseSight() => GoHome();

    private void GoHome()
    {
        if (agent.idleState is null) return;
        agent.bipedal.targetPlayer = null;
        agent.setState(agent.walkInState);
    }
}
