namespace LastOrders;

/// <summary>Stuck in a ring, he can be pulled about.</summary>
public sealed class LifebuoyReactionData : ReactionData
{
    public override void OnReactionStart(EnemyBip _enemy, object[] args) => _enemy.enableDrag();
    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd) => _enemy.disenableDrag();
}
