namespace LastOrders;

/// <summary>
/// What somebody is in the middle of when one comes in: he sleeps, or has had too much. A blow ends it, something stronger does, and so
/// does his turn to fight.
/// </summary>
public sealed class PlayReactionOnStart : EnemyBehaviourModifier
{
    public required ReactionData reactionToPlay;

    private bool IsAtIt => enemy!.reactionSystem is { IsReacting: true } busy && busy.compareWithCurrentReaction(reactionToPlay);

    /// <summary>A copy shows what the host's does. Whoever only comes in has to get to his place first, and is awake then.</summary>
    protected override void OnCharacterInit()
    {
        if (enemy is { isNetworked: false, State: not EnemyState.Coming }) enemy.PlayReaction(reactionToPlay);
    }

    protected override void OnFrame()
    {
        if (GameManager.instance.OrNull()?.Quarrel.agressiveEnemies.Contains(enemy!) != true || !IsAtIt) return;
        enemy!.StopReaction();
        enemy.startCombat(true);
    }

    protected override void OnStartHurt() { }
    protected override void OnEndHurt() { }
}
