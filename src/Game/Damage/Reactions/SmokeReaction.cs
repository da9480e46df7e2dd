namespace LastOrders;

/// <summary>Smoke bites: he can't see until it is over.</summary>
public sealed class SmokeReaction : ReactionData
{
    public override void OnReactionStart(EnemyBip _enemy, object[] args) => SetEyesShut(_enemy, true);

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        if (_enemy.emotionSystem.OrNull()?.expression.meshRender is null) return;
        SetEyesShut(_enemy, false);
        CheckFallAfterReaction(_enemy);
    }
}
