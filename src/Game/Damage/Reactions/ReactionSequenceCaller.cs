namespace LastOrders;

/// <summary>One thing leads to another: being hit, falling, or getting through it starts the next reaction.</summary>
public sealed class ReactionSequenceCaller : ReactionData
{
    public ReactionData? reactionOnEnd, reactionOnDamage, reactionOnFallDown;

    public override void OnReactionStart(EnemyBip _enemy, object[] args) { }

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        if (naturalEnd && reactionOnEnd is not null) _enemy.PlayReaction(reactionOnEnd);
    }

    public override void OnReactionEnemyIsHurt(EnemyBip enemy, HitFeedback feedback)
    {
        var system = enemy.reactionSystem;
        if (reactionOnDamage is null || system.GetCurrentReactionTime < 0.1f || system.compareWithCurrentReaction(reactionOnDamage)) return;
        if (feedback.hasHit) system.Reacting = false; // so that it lets itself be replaced
        enemy.PlayReaction(reactionOnDamage);
    }

    public override void OnReactionEnemyFallDown(EnemyBip enemy)
    {
        if (reactionOnFallDown is not null) enemy.PlayReaction(reactionOnFallDown);
    }
}
